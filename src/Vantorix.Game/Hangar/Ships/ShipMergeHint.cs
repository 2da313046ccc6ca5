namespace Vantorix.Game;

/// <summary>Shows in battle which pickup would turn the current ship into a merged one.</summary>
public partial class ShipMergeHint : Component
{
    public const int NoShip = 0;

    static readonly Color MissingShipColor = Color.FromHex("#405080");

    /// <summary>
    /// The two ships that form a merged one, as far as they are collected. The current ship is one of them.
    /// </summary>
    public static readonly int[] CollectedShips = [NoShip, NoShip];

    static ShipMergeHint? lastInstance;

    public GameObject HintPanel = null!;
    public Image FirstShipImage = null!;
    public Image SecondShipImage = null!;

    protected override void Wake() => lastInstance = this;

    /// <summary>Called after every change of the current ship.</summary>
    public static void Refresh()
    {
        if (lastInstance.Exists() && lastInstance.GameObject.IsActiveSelf && CurrentTrial.Ship == 0)
            lastInstance.Show(PlayerShip.Instance.Bodies.ShownShip);
    }

    void Show(int currentShip)
    {
        if (Ships.IsMerged(currentShip))
            Array.Fill(CollectedShips, NoShip);
        (int mergedShip, int first, int second) = Pickup.FindMerge(currentShip);
        HintPanel.SetActive(mergedShip != 0);
        if (mergedShip == 0)
            return;
        bool isFirst = currentShip == first;
        CollectedShips[0] = isFirst ? first : NoShip;
        CollectedShips[1] = isFirst ? NoShip : second;
        Show(FirstShipImage, first, isCollected: isFirst);
        Show(SecondShipImage, second, isCollected: !isFirst);
    }

    static void Show(Image picture, int ship, bool isCollected)
    {
        picture.Sprite = Sprite.Load(ShipLooks.GetSpriteName(ship));
        picture.Color = isCollected ? Color.White : MissingShipColor;
    }
}
