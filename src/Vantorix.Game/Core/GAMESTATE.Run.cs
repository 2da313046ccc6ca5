namespace Vantorix.Game;

// What screens hand to each other during a run. Nothing here is stored. A feature with records of its own keeps
// them in its own file of this class.
public partial class GAMESTATE
{
    public static string user_id = "";
    public static bool isClan = true;

    // Friends and leaderboards.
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

    public static int recordlevelPlay, countLoading;
    public static bool scrollLevelFirstTime = true;

    /// <summary>A server is being waited for: the back key and some buttons are dead.</summary>
    public static bool isWaiting;

    public static bool isPauseAds, isChangeLevelOfDifficulty, isCheckUpdate;
    public static float LastTimeBuffDrop;

    // Drops of ships in a battle, one entry for each ship.
    public static readonly List<int> turnDropSpaceShip = [.. new int[GameNumbers.MAX_SHIP]];
    public static readonly List<float> listTimeDropShip = [.. new float[GameNumbers.MAX_SHIP]];
    public static int turnPercentDropSpaceShip;
    public static float timePreviousDropShip;
}
