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

    void Show(int currentShip)
    {
        if (Ships.IsMerged(currentShip + 1))
            Array.Fill(stakingShip, Nothing);
        (int ship, int first, int second) = BonusController.MergeOf(currentShip);
        uiMerge.SetActive(ship != 0);
        if (ship == 0)
            return;
        stakingShip[0] = currentShip == first ? first : Nothing;
        stakingShip[1] = currentShip == first ? Nothing : second;
        Show(imgShip1, first, currentShip);
        Show(imgShip2, second, currentShip);
    }

    static void Show(Image picture, int index, int currentShip)
    {
        picture.Sprite = Sprite.Load(ShipLooks.SpriteOf(index + 1));
        picture.Color = index == currentShip ? Color.White : Missing;
    }
}
