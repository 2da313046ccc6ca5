namespace Vantorix.Game;

public partial class ItemManager
{
    // Values of this run that the screens share. Never stored.
    public static int
        typeActiveBomb, typeActiveInvi, levelShowRecommend, levelBossQuest,
        levelSpecial, levelDroneSpecial, droneSpecialMode, countAvailableMini,
        spinEventSeason,
        checkWatchVideoBonus, countLoseCampaign, turnSkipEndless, retryBooster, retryShip, retrySkin, retryDrone, countGoHome,
        shipNotiRequire, droneNotiRequire, clickUpgradeHome, enemyDeathCount,
        spawnBonusIndex, numPower, numSuper, numLife, numBoom, numShield,
        numSlowMotion, ChallengeDifficulty, totalReward, totalRewardGold, totalMailUser, totalMailGlobal,
        combatPower, startShip, indexSuperWing, shipRecommend, skinTryNow, shipTryNow,
        miniShipTryNow;

    // Clocks of this run, counted by the second.
    public static int timeGame, secFreeSpin, secProtectSpin = 1;
    static float sec = 1;

    /// <summary>A mode that was unlocked and not announced yet.</summary>
    public static string unlockedMode = "";

    /// <summary>Friends' notices may come.</summary>
    public static bool isReceiptNoti = true;

    /// <summary>Reminders that were clicked in this run: 0 free today, 2 spin, 4 achievement.</summary>
    public static readonly int[] clickNotiPopup = new int[5];

    public static bool boosterX2, boosterZero;

    /// <summary>The mini-boss stage that the player chose.</summary>
    public static int stageMiniSelect = 1;

    public static float maxTimeFuel, totalDamageInTurn;
    public static float timeSlowFuel = 60;
    public static float rate_Slow_Motion = 0.1f;
    public static float sizeYCamera = 6.4f;
    public static DateTime timeRemainQuest;
    public static TimeSpan countDownWeeklyQuest;

    public static int _pvpRandomShip = -1;
    public static int planetHero = 1;
    public static bool allowClickShop = true;

    public static PvPMode pvpMode;
    public static GamePlayMode PlayMode => GameManager.hasInstance ? GameManager.Instance.GetGameMode() : GamePlayMode.Campaign;
    public static TypeChallenge typeChallenge;

    /// <summary>By ship, as the battle reads them.</summary>
    public static readonly int[] evolveLevel = new int[20];

    /// <summary>The power of each skin, by ship.</summary>
    public static readonly int[] upgradeSkin1 = new int[20], upgradeSkin2 = new int[20], upgradeSkin3 = new int[20],
        upgradeSkin4 = new int[20], upgradeSkin5 = new int[20], upgradeSkin6 = new int[20];

    public static readonly int[] indexSkinDrone = new int[10];

    public static readonly List<int> listLuckyWave = [], totalRewardStone = [];

    /// <summary>The evolve stone that each boss carries, boss 1 first.</summary>
    public static readonly int[] typeStoneBoss =
    [
        1, 2, 3, 4, 1, 2, 3, 4, 5, 1, 2, 3, 4, 5, 6, 1, 2, 3, 4, 5, 6, 7, 5, 6, 7, 8, 9, 6, 7, 8, 9, 10, 7, 8, 9, 10, 8, 9,
        10, 10, 10, 10, 10, 10, 10,
    ];

    /// <summary>The medals that each boss pays, boss 1 first.</summary>
    public static readonly int[] bossMedal = [.. Enumerable.Range(0, 45).Select(boss => 10 + 2 * boss)];
}
