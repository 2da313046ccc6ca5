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
    public GameObject OwnedMark = null!;
    public GameObject LockedMark = null!;

    public void Show(UniverseXTalentNode? talent)
    {
        GameObject.SetActive(talent != null);
        if (talent == null)
            return;
        bool isLearned = UniverseXTalentTree.IsBought(talent);
        bool canBeLearned = UniverseXTalentTree.CanBeBought(talent);
        IconImage.Sprite = talent.Icon;
        TalentNameText.Value = talent.Name;
        EffectText.Value = talent.Effect;
        (RewardType id, int amount) = talent.Price;
        CurrencyImage.Sprite = LockedCurrencyImage.Sprite = Rewards.Icon(id);
        PlainPrice.Show(PriceText, id, amount);
        LockedPriceText.Value = PriceText.Value;
        if (!isLearned && !canBeLearned && UniverseXTalentTree.Prerequisite(talent) is { } prerequisite)
            EffectText.Value += $"\n<color=#FFB08A>{Localize("unix_learn_first", prerequisite.Name)}</color>";
        OwnedMark.SetActive(isLearned);
        LockedMark.SetActive(!isLearned && !canBeLearned);
        LearnButton.GameObject.SetActive(!isLearned && canBeLearned);
    }
}
