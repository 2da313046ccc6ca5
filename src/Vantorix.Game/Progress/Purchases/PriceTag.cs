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

    public static readonly Color UnaffordableColor = Color.Hex("#FF9C8C");

    public PricePart[] parts = [];

    /// <summary>Whether stones are part of the tag. False where they are shown beside the button.</summary>
    public bool withStones;

    /// <summary>
    /// Whether an empty price is shown as 0 crystals, for offers that a server's owner can make free.
    /// </summary>
    public bool showsZero;

    /// <summary>The button that the price belongs to, if it is not the parent object.</summary>
    public Button? button;

    /// <summary>
    /// Icons that mark a button as costing money, which protects it from accidental taps. Energy is left out: a "Start"
    /// button often replaces "Again", and a player who keeps tapping there does want to start.
    /// </summary>
    static readonly HashSet<string> MoneyIcons =
    [
        "gold",
        "crystal",
        "piece",
        "overload-ball",
        "ticket-drone",
        "ticket-matrix",
        "ticket-spin",
        "key-hextech",
        "key-piece",
        "tech-core",
        "x-coin",
        "x-sapphire",
        "boss-rush-coin",
        "boss-medal",
        "pvp-coin",
        "event-coin",
        "sub-event-coin",
        "clan-gold",
        .. Enumerable.Range(1, 10).Select(static kind => $"stone-{kind:00}"),
    ];

    /// <summary>
    /// Returns all currencies shown on the button itself, whichever component shows them. The icons of prizes do not
    /// count.
    /// </summary>
    public static string CurrenciesOn(Button button)
    {
        IEnumerable<Graphic> ownParts = button
            .GetAllInChildren<Graphic>()
            .Where(part =>
                part.GameObject.GetInParent<Button>() == button
                && part.GameObject.GetInParent<PrizeTag>() is null or { isPlain: true }
            );
        IEnumerable<string> currencies = ownParts.Select(CurrencyOf).Where(static currency => currency != "");
        return string.Join(' ', currencies.Distinct().Order());
    }

    /// <summary>Returns the icon or sign of the currency that the graphic shows; empty if it shows none.</summary>
    static string CurrencyOf(Graphic part) =>
        part switch
        {
            Image { Sprite: { } picture } when MoneyIcons.Contains(picture.Name.Split('/')[^1]) => picture.Name,
            Text text when text.Value.Contains(PlayMoney.Sign) => PlayMoney.Sign,
            _ => "",
        };

    Price price;
    bool isOpen;

    /// <summary>Amounts owned at the last update.</summary>
    Price lastOwned;

    Price OwnedAmounts =>
        new(
            DecodeData.Get(SaveKeys.GOLD),
            DecodeData.Get(SaveKeys.CRYSTAl),
            ItemManager.GetPiece(),
            RushState.GetOverloadBall(),
            price.Stones > 0 ? ItemManager.GetEvolveStone(price.StoneKind) : 0,
            price.StoneKind,
            ItemManager.GetTicketMiniship()
        );

    /// <param name="isOpen">False while something other than money is missing.</param>
    public void Show(Price price, bool isOpen = true)
    {
        this.price = price;
        this.isOpen = isOpen;
        lastOwned = OwnedAmounts;
        // A button with too high a price can still be clicked: it then tells what is missing.
        Button? owner = button ?? Transform.Parent?.GameObject.Get<Button>();
        owner?.Dim(!isOpen || !Purchase.CanAfford(price));
        (string Icon, int Cost, int Owned, bool IsCounted)[] money =
        [
            ("icons/ticket-drone", price.Tickets, lastOwned.Tickets, true),
            ("icons/gold", price.Gold, lastOwned.Gold, true),
            ("icons/crystal", price.Crystals, lastOwned.Crystals, true),
            ("icons/piece", price.Pieces, lastOwned.Pieces, false),
            ("icons/overload-ball", price.Orbs, lastOwned.Orbs, false),
            ($"icons/stone-{Math.Max(1, price.StoneKind):00}", withStones ? price.Stones : 0, lastOwned.Stones, false),
        ];
        bool isShownAsZero = showsZero && price == default;
        money = [.. money.Where(row => row.Cost > 0 || (isShownAsZero && row.Icon == "icons/crystal"))];
        float room = Get<UIRect>()!.Size.X;
        float width = Fill(money, withOwned: true);
        if (room < MinReadableScale * width)
            width = Fill(money, withOwned: false);
        Transform.LocalScale = new System.Numerics.Vector2(Math.Clamp(room / Math.Max(1, width), MinScale, 1));
    }

    /// <summary>The player may have bought the missing amount in the meantime.</summary>
    protected override void Update()
    {
        if (OwnedAmounts != lastOwned)
            Show(price, isOpen);
    }

    /// <summary>Fills the parts and returns the width that they need.</summary>
    float Fill((string Icon, int Cost, int Owned, bool IsCounted)[] money, bool withOwned)
    {
        float width = -Gap;
        for (int i = 0; i < parts.Length; i++)
        {
            parts[i].GameObject.SetActive(i < money.Length);
            if (i >= money.Length)
                continue;
            (string icon, int cost, int owned, bool isCounted) = money[i];
            string ownedText = withOwned && !isCounted ? Number(owned) + "/" : "";
            parts[i].Show(icon, ownedText + Number(cost), isEnough: owned >= cost);
            width += parts[i].Width + Gap;
        }
        return width;
    }
}

/// <summary>One currency of a price.</summary>
public class PricePart : Component
{
    const float Gap = 6;

    public Image icon = null!;
    public Text cost = null!;

    public float Width => icon.Rect.SizeDelta.X + Gap + cost.Rect.SizeDelta.X;

    public void Show(string picture, string number, bool isEnough)
    {
        icon.Sprite = Sprite.Load(picture);
        cost.Value = number;
        cost.Color = isEnough ? Color.White : PriceTag.UnaffordableColor;
        cost.Rect.SizeDelta = cost.Rect.SizeDelta with { X = cost.PreferredWidth + 4 };
    }
}
