namespace Vantorix.Game;

/// <summary>What has been dropped in this battle, and when. The next drops depend on it. Times are seconds since the scene was loaded.</summary>
public static class DropCounters
{
    public static bool CanDropQuestItems;
    public static int DroppableDroneCount;

    /// <summary>The number of enemies killed in this wave.</summary>
    public static int WaveKillCount;

    /// <summary>The number of the next kill in this wave that drops a bonus.</summary>
    public static int BonusKillNumber;

    /// <summary>How often each ship was dropped in this battle.</summary>
    public static readonly List<int> ShipDropCounts = [.. new int[GameNumbers.ShipCount]];

    /// <summary>When each ship was last dropped in this battle.</summary>
    public static readonly List<float> ShipDropTimes = [.. new float[GameNumbers.ShipCount]];

    /// <summary>When any ship was last dropped in this battle.</summary>
    public static float LastShipDropTime;

    /// <summary>The number of ships dropped in this battle. The chances of the next one depend on it.</summary>
    public static int DroppedShipCount;

    // The real time at which a ship, a super mode or any other pickup was last dropped, in seconds.
    public static float LastShipDropRealTime;
    public static float LastSuperDropRealTime;
    public static float LastBonusDropRealTime;

    /// <summary>When a power-up was last dropped for a ship that had fallen behind the wave.</summary>
    public static float LastCatchUpDropTime;
}
