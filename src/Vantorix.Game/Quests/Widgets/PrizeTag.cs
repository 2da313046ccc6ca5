namespace Vantorix.Game;

/// <summary>A small icon of a prize with its amount.</summary>
public sealed class PrizeTag : Component
{
    public Image icon = null!;
    public Text amount = null!;

    public GameObject padlock = null!;

    /// <summary>Marks a piece of an item. Null for prices, which never consist of pieces.</summary>
    public GameObject? piece;

    /// <summary>Marks a prize that is available once a day.</summary>
    public GameObject? daily;

    /// <summary>Whether to show only the number, as in a price.</summary>
    public bool isPlain;

    public void Show(Prize? prize, bool isLocked = false)
    {
        GameObject.SetActive(prize != null);
        if (prize == null)
            return;
        icon.Sprite = prize.Icon;
        piece?.SetActive(prize.IsPiece);
        TooltipTarget.Attach(GameObject, prize.Id, prize.IsPiece);
        icon.Color = Color.White.WithAlpha(isLocked ? 0.5f : 1);
        padlock.SetActive(isLocked);
        amount.Value = isPlain ? Number(prize.Amount) : prize.AmountText;
    }

    /// <summary>Shows points of a ranking instead of a prize.</summary>
    public void ShowPoints(int points)
    {
        GameObject.SetActive(points > 0);
        padlock.SetActive(false);
        icon.Sprite = Sprite.Load("icons/trophy");
        amount.Value = Number(points);
    }
}
