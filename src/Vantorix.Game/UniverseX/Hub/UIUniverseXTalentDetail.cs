namespace Vantorix.Game;

/// <summary>What a talent does and costs.</summary>
public sealed class UIUniverseXTalentDetail : Component
{
    public Image icon = null!, currency = null!;
    public Text talentName = null!, effect = null!, price = null!;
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
        (currency.Sprite, price.Value) = (Rewards.Icon(id), $"{amount}");
        owned.SetActive(isBought);
        closed.SetActive(!isBought && !isOpen);
        unlock.GameObject.SetActive(!isBought && isOpen);
    }
}
