namespace Vantorix.Game;

/// <summary>Shows in battle which pickup would turn the current ship into a merged one.</summary>
public partial class ShipMergeHint : Component
{
    public const int NoShip = -1;

    static readonly Color MissingShipColor = Color.FromHex("#405080");

    /// <summary>The parts of a merged ship collected so far, by ship index. The current ship is one of them.</summary>
    public static readonly int[] CollectedShips = [NoShip, NoShip];

    static ShipMergeHint? lastInstance;

    public GameObject HintPanel = null!;
    public Image FirstShipImage = null!;
    public Image SecondShipImage = null!;

    protected override void Wake() => lastInstance = this;

    /// <summary>Called after every change of the current ship.</summary>
    public static void Refresh()
    {
        if (lastInstance.IsAlive() && !BattleManager.Instance.IsSurvival && PlayerState.TrialShip == 0)
            lastInstance.Show(PlayerShip.Instance.ShownShipIndex);
    }

    void Show(int currentShip)
    {
        if (Ships.IsMerged(currentShip + 1))
            Array.Fill(CollectedShips, NoShip);
        (int ship, int first, int second) = Pickup.MergeOf(currentShip);
        HintPanel.SetActive(ship != 0);
        if (ship == 0)
            return;
        CollectedShips[0] = currentShip == first ? first : NoShip;
        CollectedShips[1] = currentShip == first ? NoShip : second;
        Show(FirstShipImage, first, currentShip);
        Show(SecondShipImage, second, currentShip);
    }

    static void Show(Image picture, int index, int currentShip)
    {
        picture.Sprite = Sprite.Load(ShipLooks.SpriteOf(index + 1));
        picture.Color = index == currentShip ? Color.White : MissingShipColor;
    }
}
