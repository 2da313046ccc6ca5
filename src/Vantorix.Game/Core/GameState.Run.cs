namespace Vantorix.Game;

// Values that screens pass to each other during a run. Nothing here is stored. Features with many of them have their
// own file of this class.
public partial class GameState
{
    public static string PlayerId = "";
    public static bool HasClans = true;

    public static List<PlayerProfile> Friends = [];

    /// <summary>What other players can see of this one.</summary>
    public static PlayerProfile OwnProfile = new();

    public static bool HasAnnouncedOnlineFriends;

    /// <summary>The positions of enemies that change places in a ring, by their slot in it.</summary>
    public static readonly Dictionary<int, Vector2> SwappedEnemyPositions = [];

    public static List<MiniEventInfo>? MiniEventList;

    public static int LastLostLevel;
    public static ChampionRoomTerms ChampionRoomSettings = new();

    public static bool IsWorldBossOpen;

    public static bool IsBestSaleRunning;
    public static DateTime BestSaleStartTime;

    public static int LastPlayedLevel;
    public static int LoadingScreenCount;
    public static bool ShouldScrollToLevel = true;

    /// <summary>
    /// Whether the game is waiting for a server. The back key and some buttons are ignored meanwhile.
    /// </summary>
    public static bool IsWaitingForServer;

    public static bool IsPausedByAdvert;
    public static bool AreDifficultiesRemote;
    public static bool IsUpdateChecked;
    public static float LastBonusDropTime;

    /// <summary>How often each ship was dropped in this battle.</summary>
    public static readonly List<int> ShipDropCounts = [.. new int[GameNumbers.ShipCount]];

    /// <summary>When each ship was last dropped in this battle.</summary>
    public static readonly List<float> ShipDropTimes = [.. new float[GameNumbers.ShipCount]];

    /// <summary>When any ship was last dropped in this battle.</summary>
    public static float LastShipDropTime;

    /// <summary>The number of ships dropped in this battle. The chances of the next one depend on it.</summary>
    public static int DroppedShipCount;
}
