namespace Vantorix.Game;

// Fixed values of this release.
public partial class GameState
{
    /// <summary>Part of the storage keys of some events, so that a new version starts them afresh.</summary>
    public static int BigEventVersion = 46;

    /// <summary>The campaign level that unlocks matches against other players.</summary>
    public static int PvpUnlockLevel = 12;

    public static int MiniEventVersion = 114;

    /// <summary>
    /// The name of the big event. It is part of every storage key of the event, so that the next one starts empty.
    /// </summary>
    public static string BigEventName => BigEvent.RunName;

    /// <summary>The name of the current run of a mini event, for the same purpose.</summary>
    public static string MiniEventName(MiniEvent kind) => $"minievent{(int)kind}_{MiniEvents.RunNumberOf(kind)}";

    // Days of the month.
    public static int FirstMonthlySaleDay = 9;
    public static int LastMonthlySaleDay = 16;
    public static int FirstEasterEggDay = 17;
    public static int LastEasterEggDay = 25;

    public static bool IsChineseVersion;
    public static bool ShouldStartWithPvpTutorial;

    /// <summary>The chance that the last level of a planet drops a stone.</summary>
    public static float PlanetStoneChance = 0.5f;

    // Each planet has two kinds of stones. These levels grant one of the first or the second kind.
    public static readonly List<int> PlanetFirstStoneLevels = [1, 5, 9];
    public static readonly List<int> PlanetSecondStoneLevels = [3, 7];

    /// <summary>The type of evolution stone for each merged ship.</summary>
    [ByShip(from: Ships.FirstMergedShip)]
    public static readonly List<int> MergedShipStoneKinds = [7, 8, 6, 9, 10];

    /// <summary>The ship offered at each revive, as an index from 0.</summary>
    public static readonly List<int> ReviveShipIndices = [3, 2, 1];

    // The fractions by which talents slow down bullets and enemies, by talent level.
    public static readonly float[] TalentBulletSlowdowns =
    [
        0.02f,
        0.04f,
        0.06f,
        0.07f,
        0.08f,
        0.09f,
        0.1f,
        0.11f,
        0.12f,
        0.13f,
        0.14f,
        0.15f,
    ];
    public static readonly float[] TalentEnemySlowdowns = [.. TalentBulletSlowdowns];

    /// <summary>This game's number in announcements of sales, some of which are only for one kind of device.</summary>
    public static int DeviceKind = 1;
}
