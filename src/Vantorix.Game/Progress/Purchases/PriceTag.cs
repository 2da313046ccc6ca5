namespace Vantorix.Game;

/// <summary>
/// A price on a button: an icon and a number for each currency, red where the player has too little. For currencies
/// that the screen does not show elsewhere, the owned amount is shown, too.
/// </summary>
public class PriceTag : Component
{
    const float Gap = 16;
    const float MinScale = 0.5f;

    /// <summary>If the tag had to shrink below this scale, the owned amounts are left out instead.</summary>
    const float MinReadableScale = 0.7f;

    const string CrystalIcon = "icons/crystal";

    public static readonly Color UnaffordableColor = Color.FromHex("#FF9C8C");

    public PricePart[] Parts = [];

    /// <summary>Whether stones are part of the tag. False where they are shown beside the button.</summary>
    public bool ShouldShowStones;

    /// <summary>
    /// Whether an empty price is shown as 0 crystals, for offers that a server's owner can make free.
    /// </summary>
    public bool ShouldShowZero;

    /// <summary>The button that the price belongs to, if it is not the parent object.</summary>
    public Button? Button;

    /// <summary>One currency of the price. The owned amount is left out if the screen shows it elsewhere.</summary>
    readonly record struct Row(string Icon, int Cost, int Owned, bool IsOwnedShownElsewhere = false);

    Price shownPrice;
    bool isOpen;

    /// <summary>Amounts owned at the last update.</summary>
    Price lastOwned;

    Price OwnedAmounts =>
        new(
            ProtectedData.Get(SaveKeys.Gold),
            ProtectedData.Get(SaveKeys.Crystals),
            ItemStock.GetShipPieces(),
            BossRushState.GetOrbs(),
            shownPrice.Stones > 0 ? StoneStock.GetCount(shownPrice.StoneKind) : 0,
            shownPrice.StoneKind,
            ItemStock.GetDroneTickets()
        );

    /// <summary>Shows a price, and shrinks it until it fits into the tag.</summary>
    /// <param name="isOpen">False while something other than money is missing.</param>
    public void Show(Price price, bool isOpen = true)
    {
        shownPrice = price;
        this.isOpen = isOpen;
        lastOwned = OwnedAmounts;
        // A button with too high a price can still be clicked: it then tells what is missing.
        Button? owner = Button ?? Transform.Parent?.GameObject.Get<Button>();
        owner?.Dim(!isOpen || !Purchase.CanAfford(price));

        Row[] rows = GetShownRows();
        float availableWidth = Get<UIRect>()!.Size.X;
        float width = FillParts(rows, withOwned: true);
        if (availableWidth < MinReadableScale * width)
            width = FillParts(rows, withOwned: false);
        float scale = availableWidth / Math.Max(1, width);
        Transform.LocalScale = new Vector2(Math.Clamp(scale, MinScale, 1));
    }

    /// <summary>Returns the currencies that the price contains.</summary>
    Row[] GetShownRows()
    {
        Row[] all =
        [
            new("icons/ticket-drone", shownPrice.Tickets, lastOwned.Tickets, IsOwnedShownElsewhere: true),
            new("icons/gold", shownPrice.Gold, lastOwned.Gold, IsOwnedShownElsewhere: true),
            new(CrystalIcon, shownPrice.Crystals, lastOwned.Crystals, IsOwnedShownElsewhere: true),
            new("icons/piece", shownPrice.Pieces, lastOwned.Pieces),
            new("icons/overload-ball", shownPrice.Orbs, lastOwned.Orbs),
            new(
                $"icons/stone-{Math.Max(1, shownPrice.StoneKind):00}",
                ShouldShowStones ? shownPrice.Stones : 0,
                lastOwned.Stones
            ),
        ];
        bool isShownAsZero = ShouldShowZero && shownPrice == default;
        return [.. all.Where(row => row.Cost > 0 || (isShownAsZero && row.Icon == CrystalIcon))];
    }

    /// <summary>Updates the tag, because the player may have bought the missing amount in the meantime.</summary>
    protected override void Update()
    {
        if (OwnedAmounts != lastOwned)
            Show(shownPrice, isOpen);
    }

    /// <summary>Fills the parts and returns the width that they need.</summary>
    float FillParts(Row[] rows, bool withOwned)
    {
        float width = -Gap;
        for (int i = 0; i < Parts.Length; i++)
        {
            Parts[i].GameObject.SetActive(i < rows.Length);
            if (i >= rows.Length)
                continue;
            Row row = rows[i];
            string ownedText = withOwned && !row.IsOwnedShownElsewhere ? FormatNumber(row.Owned) + "/" : "";
            Parts[i].Show(row.Icon, ownedText + FormatNumber(row.Cost), isEnough: row.Owned >= row.Cost);
            width += Parts[i].Width + Gap;
        }
        return width;
    }
}

/// <summary>One currency of a price.</summary>
public class PricePart : Component
{
    const float Gap = 6;

    public Image IconImage = null!;
    public Text AmountText = null!;

    public float Width => IconImage.Rect.SizeDelta.X + Gap + AmountText.Rect.SizeDelta.X;

    public void Show(string picture, string number, bool isEnough)
    {
        IconImage.Sprite = Sprite.Load(picture);
        AmountText.Value = number;
        AmountText.Color = isEnough ? Color.White : PriceTag.UnaffordableColor;
        AmountText.Rect.SizeDelta = AmountText.Rect.SizeDelta with { X = AmountText.PreferredWidth + 4 };
    }
}
