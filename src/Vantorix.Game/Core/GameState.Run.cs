namespace Vantorix.Game;

// Values that screens pass to each other during a run. Nothing here is stored. Features with many of them have their
// own file of this class.
public partial class GameState
{
    public static string PlayerId = "";
    public static bool HasClans = true;

    // Friends, and the player's own public record.
    public static List<PlayerProfile> Friends = [];
    public static PlayerProfile OwnProfile = new();
    public static bool IsOnlineNoticeMuted;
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

    // How often and when each ship was dropped in this battle.
    public static readonly List<int> ShipDropCounts = [.. new int[GameNumbers.ShipCount]];
    public static readonly List<float> ShipDropTimes = [.. new float[GameNumbers.ShipCount]];
    public static int ShipDropChanceRow;
    public static float LastShipDropTime;
}
