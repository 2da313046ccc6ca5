namespace Vantorix.Game;

/// <summary>A price on a button: a picture and a number for each kind of money, red where there is too little. What the screen counts nowhere else shows how much of it there is.</summary>
public class PriceTag : Component
{
    const float Gap = 16, Smallest = 0.5f;

    public static readonly Color Missing = Color.Hex("#FF9C8C");

    public PricePart[] parts = [];

    /// <summary>Off where the stones are shown beside the button.</summary>
    public bool withStones;

    /// <param name="isOpen">Off while something else than money is missing.</param>
    public void Show(Price price, bool isOpen = true)
    {
        // A button that is too dear can still be pressed: it tells what is missing.
        Transform.Parent?.GameObject.Get<Button>()?.Dim(!isOpen || !Purchase.Affords(price));
        (string Icon, int Cost, int Owned, bool IsCounted)[] money =
        [
            ("icons/ticket-drone", price.Tickets, ItemManager.GetTicketMiniship(), true),
            ("icons/gold", price.Gold, DecodeData.Get(GAMESTATE.GOLD), true),
            ("icons/crystal", price.Crystals, DecodeData.Get(GAMESTATE.CRYSTAl), true),
            ("icons/piece", price.Pieces, ItemManager.GetPiece(), false),
            ("icons/overload-ball", price.Orbs, NewbieEventManager.GetOverloadBall(), false),
            ($"icons/stone-{Math.Max(1, price.StoneKind):00}", withStones ? price.Stones : 0, ItemManager.GetEvolveStone(price.StoneKind), false),
        ];
        money = [.. money.Where(static m => m.Cost > 0)];
        float width = -Gap;
        for (int i = 0; i < parts.Length; i++)
        {
            parts[i].GameObject.SetActive(i < money.Length);
            if (i >= money.Length)
                continue;
            parts[i].Show(money[i].Icon, (money[i].IsCounted ? "" : Number(money[i].Owned) + "/") + Number(money[i].Cost), money[i].Owned >= money[i].Cost);
            width += parts[i].Width + Gap;
        }
        Transform.LocalScale = new System.Numerics.Vector2(Math.Clamp(Get<UIRect>()!.Size.X / Math.Max(1, width), Smallest, 1));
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
        const float Widest = 120;
        icon.Sprite = Sprite.Load(picture);
        cost.Value = number;
        cost.Color = isEnough ? Color.White : PriceTag.Missing;
        cost.Rect.SizeDelta = cost.Rect.SizeDelta with { X = Math.Min(cost.PreferredWidth + 4, Widest) };
    }
}
