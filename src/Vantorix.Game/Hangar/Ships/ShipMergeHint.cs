namespace Vantorix.Game;

/// <summary>Shows in battle which pickup would turn the current ship into a merged one.</summary>
public partial class ShipMergeHint : Component
{
    public const int NoShip = -1;

    static readonly Color MissingShipColor = Color.FromHex("#405080");

    /// <summary>
    /// The indexes of the two ships that form a merged one, as far as they are collected. The current ship is one of
    /// them.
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
        if (lastInstance.Exists() && !BattleManager.Instance.Mode.IsSurvival && CurrentTrial.Ship == 0)
            lastInstance.Show(PlayerShip.Instance.Bodies.ShownIndex);
    }

    void Show(int currentIndex)
    {
        if (Ships.IsMerged(currentIndex + 1))
            Array.Fill(CollectedShips, NoShip);
        (int mergedShip, int firstIndex, int secondIndex) = Pickup.FindMerge(currentIndex);
        HintPanel.SetActive(mergedShip != 0);
        if (mergedShip == 0)
            return;
        bool isFirst = currentIndex == firstIndex;
        CollectedShips[0] = isFirst ? firstIndex : NoShip;
        CollectedShips[1] = isFirst ? NoShip : secondIndex;
        Show(FirstShipImage, firstIndex, isCollected: isFirst);
        Show(SecondShipImage, secondIndex, isCollected: !isFirst);
    }

    static void Show(Image picture, int shipIndex, bool isCollected)
    {
        picture.Sprite = Sprite.Load(ShipLooks.GetSpriteName(shipIndex + 1));
        picture.Color = isCollected ? Color.White : MissingShipColor;
    }
}
