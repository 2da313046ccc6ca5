namespace Vantorix.Game;

// Fixed values of this release.
public partial class GameState
{
    /// <summary>The campaign level that unlocks matches against other players.</summary>
    public static int PvpUnlockLevel = 12;

    public static bool IsChineseVersion;

    /// <summary>
    /// Whether the first battle of a new player is the tutorial of matches instead of the campaign's.
    /// </summary>
    public static bool ShouldStartWithPvpTutorial;

    /// <summary>This game's number in announcements of sales, some of which are only for one kind of device.</summary>
    public static int DeviceKind = 1;

    /// <summary>Part of the storage keys of some events, so that a new version starts them afresh.</summary>
    public static int BigEventVersion = 46;

    /// <summary>The version of the mini events that this game requests from the server.</summary>
    public static int MiniEventVersion = 114;

    /// <summary>
    /// The name of the big event. Its storage keys contain this name, so that the next event starts empty.
    /// </summary>
    public static string BigEventName => BigEvent.RunName;

    /// <summary>The name of the current run of a mini event, for the same purpose.</summary>
    public static string MiniEventName(MiniEvent kind) => $"minievent{(int)kind}_{MiniEvents.RunNumberOf(kind)}";

    // Days of the month.
    public static int FirstMonthlySaleDay = 9;
    public static int LastMonthlySaleDay = 16;
    public static int FirstEasterEggDay = 17;
    public static int LastEasterEggDay = 25;

    // Each planet has two kinds of stones. These levels grant one of the first or the second kind.
    public static readonly List<int> PlanetFirstStoneLevels = [1, 5, 9];
    public static readonly List<int> PlanetSecondStoneLevels = [3, 7];

    /// <summary>The chance that the last level of a planet drops a stone of the first kind.</summary>
    public static float PlanetStoneChance = 0.5f;

    /// <summary>The type of evolution stone for each merged ship.</summary>
    [ByShip(from: Ships.FirstMergedShip)]
    public static readonly List<int> MergedShipStoneKinds = [7, 8, 6, 9, 10];

    /// <summary>The ship offered at each revive, as an index from 0.</summary>
    public static readonly List<int> ReviveShipIndices = [3, 2, 1];

    /// <summary>The fraction by which a talent slows down bullets, for its levels 1 to 12.</summary>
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

    /// <summary>The same for the talent that slows down enemies.</summary>
    public static readonly float[] TalentEnemySlowdowns = [.. TalentBulletSlowdowns];
}
