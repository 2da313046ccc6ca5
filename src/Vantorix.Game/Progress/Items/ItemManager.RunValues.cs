namespace Vantorix.Game;

public partial class ItemManager
{
    // Values shared by the screens. They last until the game is closed, and are never stored.
    public static int typeActiveBomb;
    public static int typeActiveInvi;
    public static int levelShowRecommend;
    public static int levelBossQuest;
    public static int levelSpecial;
    public static int levelDroneSpecial;
    public static int droneSpecialMode;
    public static int countAvailableMini;
    public static int spinEventSeason;
    public static int checkWatchVideoBonus;
    public static int countLoseCampaign;
    public static int turnSkipEndless;
    public static int retryBooster;
    public static int retryShip;
    public static int retrySkin;
    public static int retryDrone;
    public static int countGoHome;
    public static int shipNotiRequire;
    public static int droneNotiRequire;
    public static int clickUpgradeHome;
    public static int enemyDeathCount;
    public static int spawnBonusIndex;
    public static int numPower;
    public static int numSuper;
    public static int numLife;
    public static int numBoom;
    public static int numShield;
    public static int numSlowMotion;
    public static int ChallengeDifficulty;
    public static int totalReward;
    public static int totalRewardGold;
    public static int totalMailUser;
    public static int totalMailGlobal;
    public static int combatPower;
    public static int startShip;
    public static int indexSuperWing;
    public static int shipRecommend;
    public static int skinTryNow;
    public static int shipTryNow;
    public static int miniShipTryNow;

    // Seconds since the start of the game, and until the next free spin.
    public static int timeGame;
    public static int secFreeSpin;
    public static int secProtectSpin = 1;
    static float sec = 1;

    /// <summary>A mode that has been unlocked but not announced yet.</summary>
    public static string unlockedMode = "";

    /// <summary>Whether notices from friends may appear.</summary>
    public static bool isReceiptNoti = true;

    /// <summary>
    /// Reminders that were clicked since the start of the game: 0 for free items, 2 for the spin, 4 for achievements.
    /// </summary>
    public static readonly int[] clickNotiPopup = new int[5];

    public static bool boosterX2;
    public static bool boosterZero;

    /// <summary>Selected stage of the mini-boss mode.</summary>
    public static int stageMiniSelect = 1;

    public static float maxTimeFuel;
    public static float totalDamageInTurn;
    public static float timeSlowFuel = 60;
    public static float rate_Slow_Motion = 0.1f;
    public static float sizeYCamera = 6.4f;
    public static DateTime timeRemainQuest;
    public static TimeSpan countDownWeeklyQuest;

    public static int _pvpRandomShip = -1;
    public static int planetHero = 1;
    public static bool allowClickShop = true;

    public static PvPMode pvpMode;
    public static GamePlayMode PlayMode =>
        GameManager.hasInstance ? GameManager.Instance.GetGameMode() : GamePlayMode.Campaign;
    public static TypeChallenge typeChallenge;

    /// <summary>Evolve levels by ship, as used in battle. Survival races change them for a while.</summary>
    public static readonly int[] evolveLevel = new int[20];

    /// <summary>The power of each skin, by ship.</summary>
    public static readonly int[] upgradeSkin1 = new int[20];
    public static readonly int[] upgradeSkin2 = new int[20];
    public static readonly int[] upgradeSkin3 = new int[20];
    public static readonly int[] upgradeSkin4 = new int[20];
    public static readonly int[] upgradeSkin5 = new int[20];
    public static readonly int[] upgradeSkin6 = new int[20];

    public static readonly int[] indexSkinDrone = new int[10];

    public static readonly List<int> listLuckyWave = [];
    public static readonly List<int> totalRewardStone = [];

    /// <summary>Type of the evolve stone that each boss carries, starting with boss 1.</summary>
    public static readonly int[] typeStoneBoss =
    [
        1,
        2,
        3,
        4,
        1,
        2,
        3,
        4,
        5,
        1,
        2,
        3,
        4,
        5,
        6,
        1,
        2,
        3,
        4,
        5,
        6,
        7,
        5,
        6,
        7,
        8,
        9,
        6,
        7,
        8,
        9,
        10,
        7,
        8,
        9,
        10,
        8,
        9,
        10,
        10,
        10,
        10,
        10,
        10,
        10,
    ];

    /// <summary>Medals for each boss, starting with boss 1.</summary>
    public static readonly int[] bossMedal = [.. Enumerable.Range(0, 45).Select(boss => 10 + 2 * boss)];
}
