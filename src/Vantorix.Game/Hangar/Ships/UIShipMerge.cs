namespace Vantorix.Game;

/// <summary>Shows in battle which pickup would turn the current ship into a merged one.</summary>
public partial class UIShipMerge : Component
{
    public const int Nothing = -1;

    static readonly Color Missing = Color.Hex("#405080");

    /// <summary>The parts of a merged ship collected so far, by ship index. The current ship is one of them.</summary>
    public static readonly int[] stakingShip = [Nothing, Nothing];

    static UIShipMerge? live;

    public GameObject uiMerge = null!;
    public Image imgShip1 = null!;
    public Image imgShip2 = null!;

    protected override void Wake() => live = this;

    /// <summary>Called after every change of the current ship.</summary>
    public static void ShowUIMerge()
    {
        if (live.IsAlive() && !GameManager.Instance.survival && ItemManager.shipTryNow == 0)
            live.Show(Player.Instance.currentPlayerType);
    }

    void Show(int flown)
    {
        if (Ships.IsMerged(flown + 1))
            Array.Fill(stakingShip, Nothing);
        (int ship, int first, int second) = BonusController.MergeOf(flown);
        uiMerge.SetActive(ship != 0);
        if (ship == 0)
            return;
        (stakingShip[0], stakingShip[1]) = flown == first ? (first, Nothing) : (Nothing, second);
        Show(imgShip1, first, flown);
        Show(imgShip2, second, flown);
    }

    static void Show(Image picture, int index, int flown)
    {
        picture.Sprite = Sprite.Load(ShipLooks.SpriteOf(index + 1));
        picture.Color = index == flown ? Color.White : Missing;
    }
}
