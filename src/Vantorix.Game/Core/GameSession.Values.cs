namespace Vantorix.Game;

/// <summary>Values that screens pass to each other. They last until the game is closed, and are never stored.</summary>
public static partial class GameSession
{
    // The current battle.
    public static PvpMode PvpMode;

    public static GamePlayMode CurrentGameMode =>
        BattleManager.HasInstance ? BattleManager.Instance.GetGameMode() : GamePlayMode.Campaign;

    public static int StartShipIndex;
    public static int ActiveBombType;
    public static int ActiveShieldType;
    public static int WingInBattle;
    public static int DroppableDroneCount;

    /// <summary>The number of enemies killed in this wave.</summary>
    public static int WaveKillCount;

    /// <summary>The number of the next kill in this wave that drops a bonus.</summary>
    public static int BonusKillNumber;
    public static float HalfCameraHeight = 6.4f;

    // Slow motion in battle.
    public static float SlowMotionTimeScale = 0.1f;
    public static float SlowMotionFuelOfBooster = 60;

    /// <summary>The fuel at the start of the battle. 0 if the player cannot slow time down.</summary>
    public static float MaxSlowMotionFuelSeconds;

    // The chosen stage of each mode.
    public static int SelectedPlanet = 1;
    public static int SelectedMiniBossStage = 1;
    public static int MissionNumber;
    public static int DroneMissionNumber;
    public static int DroneMissionStep;

    // The daily challenge: its difficulty, its kind of reward, and what has been collected.
    public static int ChallengeDifficulty;
    public static ChallengeGood ChallengeGood;
    public static int ChallengeRewardAmount;
    public static int ChallengeRewardGold;
    public static readonly List<int> ChallengeRewardStones = [];

    /// <summary>The waves of the daily challenge in which a reward can drop.</summary>
    public static readonly List<int> LuckyWaves = [];

    // Ship, skin and drone that the player tries in the next battle; 0 for none.
    public static int TrialShip;
    public static int TrialSkin;
    public static int TrialDrone;

    // What the player gets for another try after a defeat; 0 for none.
    public static int GiftBoosterForRetry;
    public static int GiftShipForRetry;
    public static int GiftSkinForRetry;
    public static int GiftDroneForRetry;
    public static int LossesSinceRetryOffer;

    /// <summary>
    /// Whether the bonus after a battle is neither claimed nor ignored yet. An ignored one makes the next one better.
    /// </summary>
    public static bool IsBonusOfferOpen;
    public static int SkippedEndlessWheels;

    // Where the next screen opens.
    public static int LevelToShowOnMap;
    public static int BossToShowInMenu;
    public static int ShipToShowInHangar;

    /// <summary>Whether the hangar opens at <see cref="RedDotShip"/>, because a red dot led the player there.</summary>
    public static bool ShouldOpenHangarAtRedDot;

    // The ship and the drone that the red dot of the hangar stands for.
    public static int RedDotShip;
    public static int RedDotDrone;

    // The home screen and its notices.
    public static int HomeVisitCount;
    public static int UnreadPersonalMails;
    public static int UnreadGlobalMails;
    public static bool CanShowFriendNotices = true;
    public static bool CanOpenShop = true;

    /// <summary>The name of a mode that has been unlocked but not announced yet.</summary>
    public static string ModeToAnnounce = "";

    /// <summary>
    /// 1 for each reminder that was clicked since the start of the game. Index 0 is for free items, 2 for the spin, and
    /// 4 for achievements.
    /// </summary>
    public static readonly int[] ClickedReminders = new int[5];

    // Time.

    /// <summary>Seconds of play since the start of the game.</summary>
    public static int SecondsPlayed;
    public static int SecondsUntilFreeSpin;
    public static int SpinEventSeason;
    public static DateTime WeeklyQuestEnd;
    public static TimeSpan WeeklyQuestTimeLeft;

    // Matches against other players.
    public static bool HasDoubleWinPoints;
    public static bool HasLossProtection;
    public static int StoredRandomShipIndex = -1;

    // The player's equipment.
    public static int CombatPower;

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

    /// <summary>The type of the evolve stone that each boss carries, starting with boss 1.</summary>
    public static readonly int[] StoneKindsByBoss =
    [
        .. NumbersBetween(1, 4),
        .. NumbersBetween(1, 5),
        .. NumbersBetween(1, 6),
        .. NumbersBetween(1, 7),
        .. NumbersBetween(5, 9),
        .. NumbersBetween(6, 10),
        .. NumbersBetween(7, 10),
        .. NumbersBetween(8, 10),
        .. Enumerable.Repeat(10, 6),
    ];

    static IEnumerable<int> NumbersBetween(int first, int last) => Enumerable.Range(first, last - first + 1);

    /// <summary>Medals for each boss, starting with boss 1.</summary>
    public static readonly int[] MedalsByBoss = [.. Enumerable.Range(0, 45).Select(boss => 10 + 2 * boss)];
}
