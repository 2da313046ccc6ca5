namespace Vantorix.Game;

/// <summary>A small picture of a prize with its amount.</summary>
public sealed class PrizeTag : Component
{
    public Image icon = null!;
    public Text amount = null!;

    public void Show(Prize? prize)
    {
        GameObject.SetActive(prize != null);
        if (prize == null)
            return;
        icon.Sprite = prize.Icon;
        amount.Value = prize.AmountText;
    }
}
