/*
 * Fills the panel for the talent that UniverseXTalentTab has selected, and hides it when there is
 * none. The talent is either learned, ready to be learned or locked, and just one of the learned
 * mark, the button and the locked mark is shown for it. The tab handles clicks on the button and
 * calls Show again after learning.
 */
namespace Vantorix.Game;

/// <summary>Shows the effect and the price of a talent.</summary>
public sealed class UniverseXTalentView : Component
{
    public Image IconImage = null!;
    public Image CurrencyImage = null!;
    public Image LockedCurrencyImage = null!;
    public Text TalentNameText = null!;
    public Text EffectText = null!;
    public Text PriceText = null!;
    public Text LockedPriceText = null!;
    public Button LearnButton = null!;
    public GameObject LearnedMark = null!;
    public GameObject LockedMark = null!;

    public void Show(UniverseXTalent? talent)
    {
        GameObject.SetActive(talent != null);
        if (talent == null)
            return;
        bool isLearned = UniverseXTalentTree.IsLearned(talent);
        bool canBeLearned = UniverseXTalentTree.IsPrerequisiteLearned(talent);
        IconImage.Sprite = talent.Icon;
        TalentNameText.Value = talent.Name;
        EffectText.Value = talent.Effect;
        (RewardType id, int amount) = talent.Price;
        CurrencyImage.Sprite = LockedCurrencyImage.Sprite = Rewards.FindIcon(id);
        PlainPrice.Show(PriceText, id, amount);
        // Copies the finished text, so PriceText has to be filled first.
        LockedPriceText.Value = PriceText.Value;
        // Appends to the effect, so it must follow the assignment above, which also clears the
        // hint left by the previous talent.
        if (!isLearned && !canBeLearned && UniverseXTalentTree.FindPrerequisite(talent) is { } prerequisite)
            EffectText.Value += $"\n<color=#FFB08A>{Localize("universe_x_learn_first", prerequisite.Name)}</color>";
        LearnedMark.SetActive(isLearned);
        LockedMark.SetActive(!isLearned && !canBeLearned);
        LearnButton.GameObject.SetActive(!isLearned && canBeLearned);
    }
}
