namespace Vantorix.Game;

// Values that screens pass to each other during a run. Nothing here is stored. Features with many of them have their
// own file of this class.
public partial class GAMESTATE
{
    public static string user_id = "";
    public static bool isClan = true;

    // Friends, and the player's own public record.
    public static List<User> friend = [];
    public static User Us = new();
    public static bool notiUserOnline;
    public static readonly Dictionary<int, Vector2> listSwapEnemy = [];

    public static List<EventMiniInfo>? miniEventInfo;

    public static int lastLoseLevel;
    public static PvPChampionRoomSetting championRoomSetting = new();

    public static bool isBossWorld;

    public static bool isBestSale;
    public static DateTime timeStartBestSaleInDevice;

    public static int recordlevelPlay;
    public static int countLoading;
    public static bool scrollLevelFirstTime = true;

    /// <summary>
    /// Whether the game is waiting for a server. The back key and some buttons are ignored meanwhile.
    /// </summary>
    public static bool isWaiting;

    public static bool isPauseAds;
    public static bool isChangeLevelOfDifficulty;
    public static bool isCheckUpdate;
    public static float LastTimeBuffDrop;

    // How often and when each ship was dropped in this battle.
    public static readonly List<int> turnDropSpaceShip = [.. new int[GameNumbers.MAX_SHIP]];
    public static readonly List<float> listTimeDropShip = [.. new float[GameNumbers.MAX_SHIP]];
    public static int turnPercentDropSpaceShip;
    public static float timePreviousDropShip;
}
