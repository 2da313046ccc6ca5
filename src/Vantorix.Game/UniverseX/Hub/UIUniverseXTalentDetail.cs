namespace Vantorix.Game;

/// <summary>Shows the effect and the price of a talent.</summary>
public sealed class UIUniverseXTalentDetail : Component
{
    public Image icon = null!, currency = null!, closedCurrency = null!;
    public Text talentName = null!, effect = null!, price = null!, closedPrice = null!;
    public Button unlock = null!;
    public GameObject owned = null!, closed = null!;

    public void Show(UniverseXTalentSO? talent)
    {
        GameObject.SetActive(talent != null);
        if (talent == null)
            return;
        bool isBought = UniverseXTalent.IsBought(talent), isOpen = UniverseXTalent.IsOpen(talent);
        icon.Sprite = talent.Icon;
        (talentName.Value, effect.Value) = (talent.Name, talent.Effect);
        (TypeRewardAll id, int amount) = talent.Price;
        currency.Sprite = closedCurrency.Sprite = Rewards.Icon(id);
        PlainPrice.Show(price, id, amount);
        closedPrice.Value = price.Value;
        if (!isBought && !isOpen && UniverseXTalent.Prerequisite(talent) is { } below)
            effect.Value += $"\n<color=#FFB08A>{Localize("unix_learn_first", below.Name)}</color>";
        owned.SetActive(isBought);
        closed.SetActive(!isBought && !isOpen);
        unlock.GameObject.SetActive(!isBought && isOpen);
    }
}
