namespace Vantorix.Game;

/// <summary>The daily and weekly quests. The whole game reports their progress here.</summary>
public sealed partial class QuestManager
{
    // Numbers of the daily quests.
    public const int OpenQuests = 0;
    public const int FlyCampaign = 1;
    public const int FlyMatch = 2;
    public const int FlyEndless = 3;
    public const int FightBoss = 4;
    public const int OpenChest = 5;
    public const int TakeFreeReward = 6;
    public const int Upgrade = 7;
    public const int Buy = 8;
    public const int FlyModeOfTheDay = 9;
    public const int PlayMinutes = 10;
    public const int HelpClan = 11;

    // Numbers of the weekly quests.
    public const int WinPoints = 0;
    public const int ShootEnemies = 1;
    public const int DefeatBosses = 2;
    public const int CollectGold = 3;
    public const int CollectCrystals = 4;
    public const int OpenChests = 5;

    static readonly string[] DailyCounterNames =
    [
        nameof(OpenQuests),
        nameof(FlyCampaign),
        nameof(FlyMatch),
        nameof(FlyEndless),
        nameof(FightBoss),
        nameof(OpenChest),
        nameof(TakeFreeReward),
        nameof(Upgrade),
        nameof(Buy),
        nameof(FlyModeOfTheDay),
        nameof(PlayMinutes),
        nameof(HelpClan),
    ];

    static readonly string[] WeeklyCounterNames =
    [
        nameof(WinPoints),
        nameof(ShootEnemies),
        nameof(DefeatBosses),
        nameof(CollectGold),
        nameof(CollectCrystals),
        nameof(OpenChests),
    ];

    const int MinPlayerLevel = 5;
    const int MaxCreditedMinutes = 20;
    const string WeekBackup = "Quests";

    public static QuestManager Instance { get; private set; } = new();

    static QuestManager() => World.OnReset(static () => Instance = new QuestManager());

    public readonly QuestBoard Daily = new(
        "Daily",
        DailyCounterNames,
        SaveKeys.DailyQuestProgress,
        SaveKeys.DailyQuestClaimed,
        SaveKeys.DailyQuestStageClaimed
    );
    public readonly QuestBoard Weekly = new(
        "Weekly",
        WeeklyCounterNames,
        SaveKeys.WeeklyQuestProgress,
        SaveKeys.WeeklyQuestClaimed,
        SaveKeys.WeeklyQuestStageClaimed
    );

    // A screen sets one of these to let the next scene open a certain tab. That scene then resets it.
    public bool ShouldOpenBosses;
    public bool ShouldOpenEndless;
    public bool ShouldOpenWheel;
    public bool ShouldOpenChests;
    public bool ShouldOpenDrones;
    public bool ShouldOpenMatrix;
    public bool ShouldOpenAchievements;

    /// <summary>Seconds of this session that were credited as play time.</summary>
    internal int CreditedSeconds;

    public void AddDailyQuestProgress(int quest, int amount) => Daily.AddProgress(quest, amount);

    public void AddWeeklyQuestProgress(int quest, int amount) => Weekly.AddProgress(quest, amount);

    public void RenewDailyQuests() => PayAndReset(Daily);

    /// <param name="endOfLastWeek">End of the last week in which the player played.</param>
    public void RenewWeeklyQuests(DateTime endOfLastWeek)
    {
        if (ActivateCurrentWeek())
            return;
        PayUnclaimed(Weekly);
        PeriodBackup.StartNewPeriod(WeekBackup, endOfLastWeek, Weekly.Reset);
    }

    internal static bool ActivateCurrentWeek() =>
        PeriodBackup.ActivateCurrentPeriod(WeekBackup, static () => Instance.PayUnclaimed(Instance.Weekly));

    /// <summary>Number of rewards to claim; 0 until the player has unlocked the quests.</summary>
    public int ClaimableCount =>
        ProtectedData.Get(SaveKeys.CampaignLevel) >= MinPlayerLevel ? Daily.ClaimableCount + Weekly.ClaimableCount : 0;

    /// <summary>Credits the whole minutes since the last check. Time in menus counts, too.</summary>
    public void CreditPlayTime()
    {
        const int SecondsPerMinute = 60;
        int newSeconds = (int)Time.SecondsSinceLaunch - CreditedSeconds;
        if (newSeconds < SecondsPerMinute || Daily.GetProgress(PlayMinutes) >= MaxCreditedMinutes)
            return;
        AddDailyQuestProgress(PlayMinutes, newSeconds / SecondsPerMinute);
        CreditedSeconds += newSeconds;
    }
}
