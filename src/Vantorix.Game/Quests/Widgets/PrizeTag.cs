namespace Vantorix.Game;

/// <summary>A small picture of a prize with its amount.</summary>
public sealed class PrizeTag : Component
{
    public Image icon = null!;
    public Text amount = null!;

    public GameObject padlock = null!;

    /// <summary>Prices come whole.</summary>
    public GameObject? piece;

    /// <summary>It can be had once a day.</summary>
    public GameObject? daily;

    /// <summary>A price: the number alone.</summary>
    public bool isPlain;

    public void Show(Prize? prize, bool isLocked = false)
    {
        GameObject.SetActive(prize != null);
        if (prize == null)
            return;
        icon.Sprite = prize.Icon;
        piece?.SetActive(prize.IsPiece);
        Explains.Tell(GameObject, prize.Id, prize.IsPiece);
        icon.Color = Color.White.WithAlpha(isLocked ? 0.5f : 1);
        padlock.SetActive(isLocked);
        amount.Value = isPlain ? Number(prize.Amount) : prize.AmountText;
    }

    /// <summary>Of a list, where there is nothing to hold in one's hands.</summary>
    public void ShowPoints(int points)
    {
        GameObject.SetActive(points > 0);
        padlock.SetActive(false);
        icon.Sprite = Sprite.Load("icons/trophy");
        amount.Value = Number(points);
    }
}
