namespace Vantorix.Game;

// Values that screens pass to each other during a run. Nothing here is stored. Features with many of them have their
// own file of this class.
public partial class GameState
{
    // The player and the player's friends.
    public static string PlayerId = "";

    /// <summary>What other players can see of this one.</summary>
    public static PlayerProfile OwnProfile = new();

    public static List<PlayerProfile> Friends = [];
    public static bool HasAnnouncedOnlineFriends;

    // What the server has announced at the start.
    public static bool HasClans = true;
    public static bool IsWorldBossOpen;

    /// <summary>Whether the campaign adapts its enemies to the player's skill.</summary>
    public static bool ShouldAdaptToPlayerSkill;
    public static bool IsUpdateChecked;
    public static List<MiniEventInfo>? MiniEventList;
    public static ChampionRoomTerms ChampionRoomSettings = new();
    public static bool IsBestSaleRunning;
    public static DateTime BestSaleStartTime;

    /// <summary>
    /// Whether the game is waiting for a server. The back key and some buttons are ignored meanwhile.
    /// </summary>
    public static bool IsWaitingForServer;

    // The level map and the loading screens.
    public static int LastPlayedLevel;
    public static int LastLostLevel;
    public static bool ShouldScrollToLevel = true;
    public static int LoadingScreenCount;

    // The current battle. Times are seconds since the scene was loaded.
    public static bool IsPausedByAdvert;

    /// <summary>The positions of enemies that change places in a ring, by their slot in it.</summary>
    public static readonly Dictionary<int, Vector2> RingSlotPositions = [];

    /// <summary>How often each ship was dropped in this battle.</summary>
    public static readonly List<int> ShipDropCounts = [.. new int[GameNumbers.ShipCount]];

    /// <summary>When each ship was last dropped in this battle.</summary>
    public static readonly List<float> ShipDropTimes = [.. new float[GameNumbers.ShipCount]];

    /// <summary>When any ship was last dropped in this battle.</summary>
    public static float LastShipDropTime;

    /// <summary>The number of ships dropped in this battle. The chances of the next one depend on it.</summary>
    public static int DroppedShipCount;

    /// <summary>When a power-up was last dropped for a ship that had fallen behind the wave.</summary>
    public static float LastCatchUpDropTime;
}
