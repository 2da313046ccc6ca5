namespace Vantorix.Game;

/// <summary>A small icon of a prize with its amount.</summary>
public sealed class PrizeTag : Component
{
    public Image Icon = null!;
    public Text AmountText = null!;
    public GameObject Padlock = null!;

    /// <summary>Marks a piece of an item. Null for prices, which never consist of pieces.</summary>
    public GameObject? PieceMark;

    /// <summary>Marks a prize that is available once a day.</summary>
    public GameObject? DailyMark;

    /// <summary>Whether to show only the number, as in a price.</summary>
    public bool IsNumberOnly;

    public void Show(Prize? prize, bool isLocked = false)
    {
        GameObject.SetActive(prize != null);
        if (prize == null)
            return;
        Icon.Sprite = prize.Icon;
        PieceMark?.SetActive(prize.IsPiece);
        TooltipTarget.Attach(GameObject, prize.Id, prize.IsPiece);
        Icon.Color = Color.White.WithAlpha(isLocked ? 0.5f : 1);
        Padlock.SetActive(isLocked);
        AmountText.Value = IsNumberOnly ? FormatNumber(prize.Amount) : prize.AmountText;
    }

    /// <summary>Shows points of a ranking instead of a prize.</summary>
    public void ShowPoints(int points)
    {
        GameObject.SetActive(points > 0);
        Padlock.SetActive(false);
        Icon.Sprite = Sprite.Load("icons/trophy");
        AmountText.Value = FormatNumber(points);
    }
}
