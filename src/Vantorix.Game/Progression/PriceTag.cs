using System.Globalization;

namespace Vantorix.Game;

/// <summary>A price on a button: a picture and a number for each kind of money, red where there is too little.</summary>
public class PriceTag : Component
{
    public static readonly Color Missing = Color.Hex("#FF8A7A");

    public PricePart[] parts = [];

    public void Show(Price price)
    {
        (string Icon, int Cost, int Owned)[] money =
        [
            ("icons/gold", price.Gold, DecodeData.Get(GAMESTATE.GOLD)),
            ("icons/crystal", price.Crystals, DecodeData.Get(GAMESTATE.CRYSTAl)),
            ("icons/piece", price.Pieces, ItemManager.GetPiece()),
            ("icons/overload-ball", price.Orbs, NewbieEventManager.GetOverloadBall()),
        ];
        money = [.. money.Where(static m => m.Cost > 0)];
        for (int i = 0; i < parts.Length; i++)
        {
            parts[i].GameObject.SetActive(i < money.Length);
            if (i >= money.Length)
                continue;
            parts[i].icon.Sprite = Sprite.Load(money[i].Icon);
            parts[i].cost.Value = money[i].Cost.ToString("N0", CultureInfo.InvariantCulture);
            parts[i].cost.Color = money[i].Owned >= money[i].Cost ? Color.White : Missing;
        }
    }
}

/// <summary>One kind of money in a price.</summary>
public class PricePart : Component
{
    public Image icon = null!;
    public Text cost = null!;
}
