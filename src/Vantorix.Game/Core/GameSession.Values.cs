namespace Vantorix.Game;

/// <summary>Values that screens share. They last until the game is closed, and are never stored.</summary>
public static partial class GameSession
{
    // Values shared by the screens. They last until the game is closed, and are never stored.
    public static int ActiveBombType;
    public static int ActiveShieldType;
    public static int LevelToShowOnMap;
    public static int BossToShowInMenu;
    public static int MissionNumber;
    public static int DroneMissionNumber;
    public static int DroneMissionStep;
    public static int DroppableDroneCount;
    public static int SpinEventSeason;

    /// <summary>The bonus after a battle: 1 while the player can still ignore it, 2 once it is claimed.</summary>
    public static int BonusOfferState;
    public static int LossesSinceRetryOffer;
    public static int SkippedEndlessWheels;
    public static int GiftBoosterForRetry;
    public static int GiftShipForRetry;
    public static int GiftSkinForRetry;
    public static int GiftDroneForRetry;
    public static int HomeVisitCount;
    public static int RedDotShip;
    public static int RedDotDrone;

    /// <summary>1 if the hangar must open with the ship that a red dot stands for. Otherwise 0 or 2.</summary>
    public static int HangarTargetState;
    public static int WaveKillCount;
    public static int BonusKillNumber;
    public static int ChallengeDifficulty;
    public static int ChallengeRewardAmount;
    public static int ChallengeRewardGold;
    public static int UnreadPersonalMails;
    public static int UnreadGlobalMails;
    public static int CombatPower;
    public static int StartShipIndex;
    public static int WingInBattle;
    public static int ShipToShowInHangar;
    public static int TrialSkin;
    public static int TrialShip;
    public static int TrialDrone;

    /// <summary>Seconds of play since the start of the game.</summary>
    public static int SecondsPlayed;
    public static int SecondsUntilFreeSpin;

    /// <summary>A mode that has been unlocked but not announced yet.</summary>
    public static string ModeToAnnounce = "";

    /// <summary>Whether notices from friends may appear.</summary>
    public static bool CanShowFriendNotices = true;

    /// <summary>
    /// Reminders that were clicked since the start of the game: 0 for free items, 2 for the spin, 4 for achievements.
    /// </summary>
    public static readonly int[] ClickedReminders = new int[5];

    public static bool HasDoubleWinPoints;
    public static bool HasLossProtection;

    /// <summary>Selected stage of the mini-boss mode.</summary>
    public static int SelectedMiniBossStage = 1;

    public static float MaxSlowMotionFuelSeconds;
    public static float DamageDealtInBattle;
    public static float SlowMotionFuelOfBooster = 60;
    public static float SlowMotionTimeScale = 0.1f;
    public static float HalfCameraHeight = 6.4f;
    public static DateTime WeeklyQuestEnd;
    public static TimeSpan WeeklyQuestTimeLeft;

    public static int StoredRandomShipIndex = -1;
    public static int SelectedPlanet = 1;
    public static bool CanOpenShop = true;

    public static PvpMode PvpMode;
    public static GamePlayMode CurrentGameMode =>
        BattleManager.HasInstance ? BattleManager.Instance.GetGameMode() : GamePlayMode.Campaign;
    public static ChallengeGood ChallengeGood;

    /// <summary>Evolve stages by ship, as used in battle. Survival races change them for a while.</summary>
    public static readonly int[] BattleEvolveStages = new int[20];

    // The power of each skin, by ship.
    public static readonly int[] Skin1Powers = new int[20];
    public static readonly int[] Skin2Powers = new int[20];
    public static readonly int[] Skin3Powers = new int[20];
    public static readonly int[] Skin4Powers = new int[20];
    public static readonly int[] Skin5Powers = new int[20];
    public static readonly int[] Skin6Powers = new int[20];

    public static readonly int[] DroneSkinsInBattle = new int[10];

    public static readonly List<int> LuckyWaves = [];
    public static readonly List<int> ChallengeRewardStones = [];

    /// <summary>Type of the evolve stone that each boss carries, starting with boss 1.</summary>
    public static readonly int[] StoneKindsByBoss =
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
    public static readonly int[] MedalsByBoss = [.. Enumerable.Range(0, 45).Select(boss => 10 + 2 * boss)];
}
