/*
 * Shows the talent selected in the tree, or hides itself if there is none. A talent is owned,
 * closed or for sale, and exactly one of the three matching objects is visible. UIUniverseXTalent
 * handles the unlock button.
 */
namespace Vantorix.Game;

/// <summary>Shows the effect and the price of a talent.</summary>
public sealed class UIUniverseXTalentDetail : Component
{
    public Image icon = null!;
    public Image currency = null!;
    public Image closedCurrency = null!;
    public Text talentName = null!;
    public Text effect = null!;
    public Text price = null!;
    public Text closedPrice = null!;
    public Button unlock = null!;
    public GameObject owned = null!;
    public GameObject closed = null!;

    public void Show(UniverseXTalentSO? talent)
    {
        GameObject.SetActive(talent != null);
        if (talent == null)
            return;
        bool isBought = UniverseXTalent.IsBought(talent);
        bool isOpen = UniverseXTalent.IsOpen(talent);
        icon.Sprite = talent.Icon;
        talentName.Value = talent.Name;
        effect.Value = talent.Effect;
        (TypeRewardAll id, int amount) = talent.Price;
        currency.Sprite = closedCurrency.Sprite = Rewards.Icon(id);
        PlainPrice.Show(price, id, amount);
        // Copies the finished text, so the price has to be filled in first.
        closedPrice.Value = price.Value;
        // Appended to the effect set above, and only while the talent is closed. The player then
        // sees which talent to learn first.
        if (!isBought && !isOpen && UniverseXTalent.Prerequisite(talent) is { } prerequisite)
            effect.Value += $"\n<color=#FFB08A>{Localize("unix_learn_first", prerequisite.Name)}</color>";
        owned.SetActive(isBought);
        closed.SetActive(!isBought && !isOpen);
        unlock.GameObject.SetActive(!isBought && isOpen);
    }
}
