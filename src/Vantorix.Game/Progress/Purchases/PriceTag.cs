namespace Vantorix.Game;

/// <summary>A price on a button: a picture and a number for each kind of money, red where there is too little. What the screen counts nowhere else shows how much of it there is.</summary>
public class PriceTag : Component
{
    const float Gap = 16, Smallest = 0.5f;

    /// <summary>Rather than shrink any further, the price stands there alone.</summary>
    const float Readable = 0.7f;

    public static readonly Color Missing = Color.Hex("#FF9C8C");

    public PricePart[] parts = [];

    /// <summary>Off where the stones are shown beside the button.</summary>
    public bool withStones;

    /// <summary>For what a server's owner may give away: no crystals are a price, too.</summary>
    public bool showsNone;

    /// <summary>Where the price does not stand on it.</summary>
    public Button? button;

    /// <summary>Energy is none: "Start" lies where "Again" did, or a mode's own "Start", and whoever taps on there means to fly.</summary>
    static readonly HashSet<string> Money =
    [
        "gold", "crystal", "piece", "overload-ball", "ticket-drone", "ticket-matrix", "ticket-spin", "key-hextech", "key-piece", "tech-core", "x-coin", "x-sapphire",
        "boss-rush-coin", "boss-medal", "pvp-coin", "event-coin", "sub-event-coin", "clan-gold",
        .. Enumerable.Range(1, 10).Select(static kind => $"stone-{kind:00}"),
    ];

    /// <summary>All kinds of money to be seen on a button itself, whoever put them there. A prize costs nothing.</summary>
    public static string KindsOn(Button button) => string.Join(' ', button.GetAllInChildren<Graphic>()
        .Where(part => part.GameObject.GetInParent<Button>() == button && part.GameObject.GetInParent<PrizeTag>() is null or { isPlain: true }).Select(static part => part switch
    {
        Image { Sprite: { } picture } when Money.Contains(picture.Name.Split('/')[^1]) => picture.Name,
        Text text when text.Value.Contains(PlayMoney.Sign) => PlayMoney.Sign,
        _ => "",
    }).Where(static kind => kind != "").Distinct().Order());

    Price price;
    bool isOpen;

    /// <summary>What there was of each kind of money at the last look.</summary>
    Price purse;

    Price Purse => new(DecodeData.Get(GAMESTATE.GOLD), DecodeData.Get(GAMESTATE.CRYSTAl), ItemManager.GetPiece(), RushState.GetOverloadBall(),
        price.Stones > 0 ? ItemManager.GetEvolveStone(price.StoneKind) : 0, price.StoneKind, ItemManager.GetTicketMiniship());

    /// <param name="isOpen">Off while something else than money is missing.</param>
    public void Show(Price price, bool isOpen = true)
    {
        (this.price, this.isOpen) = (price, isOpen);
        purse = Purse;
        // A button that is too dear can still be pressed: it tells what is missing.
        (button ?? Transform.Parent?.GameObject.Get<Button>())?.Dim(!isOpen || !Purchase.Affords(price));
        (string Icon, int Cost, int Owned, bool IsCounted)[] money =
        [
            ("icons/ticket-drone", price.Tickets, purse.Tickets, true),
            ("icons/gold", price.Gold, purse.Gold, true),
            ("icons/crystal", price.Crystals, purse.Crystals, true),
            ("icons/piece", price.Pieces, purse.Pieces, false),
            ("icons/overload-ball", price.Orbs, purse.Orbs, false),
            ($"icons/stone-{Math.Max(1, price.StoneKind):00}", withStones ? price.Stones : 0, purse.Stones, false),
        ];
        money = [.. money.Where(m => m.Cost > 0 || showsNone && price == default && m.Icon == "icons/crystal")];
        float room = Get<UIRect>()!.Size.X, width = Fill(money, withOwned: true);
        if (room < Readable * width)
            width = Fill(money, withOwned: false);
        Transform.LocalScale = new System.Numerics.Vector2(Math.Clamp(room / Math.Max(1, width), Smallest, 1));
    }

    /// <summary>What was missing may have been bought meanwhile.</summary>
    protected override void Update()
    {
        if (Purse != purse)
            Show(price, isOpen);
    }

    /// <summary>Returns how much room that takes.</summary>
    float Fill((string Icon, int Cost, int Owned, bool IsCounted)[] money, bool withOwned)
    {
        float width = -Gap;
        for (int i = 0; i < parts.Length; i++)
        {
            parts[i].GameObject.SetActive(i < money.Length);
            if (i >= money.Length)
                continue;
            (string icon, int price, int owned, bool isCounted) = money[i];
            parts[i].Show(icon, (withOwned && !isCounted ? Number(owned) + "/" : "") + Number(price), owned >= price);
            width += parts[i].Width + Gap;
        }
        return width;
    }
}

/// <summary>One kind of money in a price.</summary>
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
        cost.Color = isEnough ? Color.White : PriceTag.Missing;
        cost.Rect.SizeDelta = cost.Rect.SizeDelta with { X = cost.PreferredWidth + 4 };
    }
}
