namespace Vantorix.Game;

/// <summary>Tables about merged ships and the ships offered after a defeat.</summary>
public static class FleetTables
{
    /// <summary>The type of evolution stone for each merged ship.</summary>
    [ByShip(from: Ships.FirstMergedShip)]
    public static readonly List<int> MergedShipStoneKinds = [7, 8, 6, 9, 10];

    /// <summary>The ship offered at each revive.</summary>
    public static readonly List<int> ReviveShips = [4, 3, 2];
}
