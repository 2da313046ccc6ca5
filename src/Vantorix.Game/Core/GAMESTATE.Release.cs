namespace Vantorix.Game;

// Fixed values of this release.
public partial class GAMESTATE
{
    /// <summary>The data version of the game.</summary>
    public static int version = 46;

    /// <summary>The campaign level that unlocks matches against other players.</summary>
    public static int LEVEL_PVP_UNLOCK = 12;

    public static int versionMiniEvent = 114;

    /// <summary>
    /// The name of the big event. It is part of every storage key of the event, so that the next one starts empty.
    /// </summary>
    public static string nameEvent => TimeEvent.Name;

    /// <summary>Returns the corresponding name for the current run of a mini event.</summary>
    public static string NameOf(MiniEvent kind) => $"minievent{(int)kind}_{MiniEvents.RunOf(kind)}";

    // Days of the month.
    public static int dayMonthlySaleMin = 9;
    public static int dayMonthlySaleMax = 16;
    public static int dayEasterEggStart = 17;
    public static int dayEasterEggEnd = 25;

    public static bool CHINA_VERSION;
    public static bool tutPVPFirst;

    public static float heroStoneRate = 0.5f;
    public static readonly List<int> heroStone1Levels = [1, 5, 9];
    public static readonly List<int> heroStone2Levels = [3, 7];

    /// <summary>The type of evolution stone for each of the ships 11 to 15.</summary>
    [ByShip(from: Ships.FirstMerged)]
    public static readonly List<int> stoneMergeShip = [7, 8, 6, 9, 10];

    /// <summary>The ship offered at each revive, as an index from 0.</summary>
    public static readonly List<int> ListShipBackUp = [3, 2, 1];

    public static readonly float[] CARD_SLOW_BULLET_VALUES =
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
    public static readonly float[] CARD_SLOW_ENEMY_VALUES = [.. CARD_SLOW_BULLET_VALUES];

    public static int typeDevice = 1;
}
