namespace Vantorix.Game;

// What screens hand to each other during a run. Nothing here is stored. A feature with records of its own keeps
// them in its own file of this class.
public partial class GAMESTATE
{
    public static string user_id = "", name = "", user_email = "";
    public static bool isDeviceLocked;
    public static bool isPushNotification = true, isFirstTimeStart = true, isClan = true;

    /// <summary>Help links: one for each campaign level, the last for the endless mode.</summary>
    public static readonly string[] Url = [.. Enumerable.Repeat("", 161)];

    // Friends and leaderboards.
    public static List<User> friend = [], UScontry = [], USfr = [], USall = [];
    public static User Us = new();
    public static List<string> ListIdFriend = [], sugIds = [], sugName = [], firstTimeInitChat = [];
    public static List<int> sugAvas = [];
    public static string rankGlobal = "", rankCountry = "";
    public static int myScoreRank, rank;
    public static bool notiUserOnline;
    public static readonly Dictionary<int, Vector2> listSwappEne = [];

    // Awards and messages of the servers; the whole numbers serve as flags.
    public static int IsGift;

    public static bool GetEvent;
    public static List<EventMiniInfo>? miniEventInfor;

    public static bool isPvP;
    public static int lastLoseLevel;
    public static PvPChampionRoomSetting championRoomSetting = new();

    public static bool isBossWorld;

    public static bool isBestSale;
    public static DateTime timeStartBestSale, timeStartBestSaleInDevice;

    public static int recordlevelPlay, recordlevelHeroPlay, countLoading, userActive;
    public static bool scrollLevelFirstTime = true, scrollLevelHeroFirstTime = true;

    /// <summary>A server is being waited for: the back key and some buttons are dead.</summary>
    public static bool isWaitting;

    public static bool isPauseAds, isChangeLevelofDefficult, firtTimeRandomUserActive, isCheckUpdate;
    public static float LastTimeBuffDrop;

    // Drops of ships in a battle, one entry for each ship.
    public static readonly List<int> turnDropSpaceShip = [.. new int[SyncDataUtil.MAX_SHIP]];
    public static readonly List<float> listTimeDropShip = [.. new float[SyncDataUtil.MAX_SHIP]];
    public static int turnPercentDropSpaceShip;
    public static float timePreriousDropShip;
    public static float percentLuckyShip = 1;

    public static readonly List<int> contributeClanPoint = [.. new int[9]];
    public static string idLeader = "", nameLeader = "", rankClan = "";
    public static int remainDonateClan, expandCost, freeTurn, resetClanMarketRemain, keyGamePlay;
    public static long mScore;
    public static bool inFirst27Day;
    public static List<string> listOpClanPvP = [];
}
