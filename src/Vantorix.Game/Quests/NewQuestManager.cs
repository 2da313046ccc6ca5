namespace Vantorix.Game;

/// <summary>The daily and weekly quests. The whole game reports their progress here.</summary>
public sealed partial class NewQuestManager
{
    /// <summary>Numbers of the daily quests.</summary>
    public const int OpenQuests = 0;
    public const int FlyCampaign = 1;
    public const int FlyMatch = 2;
    public const int FlyEndless = 3;
    public const int FightBoss = 4;
    public const int OpenChest = 5;
    public const int WatchVideo = 6;
    public const int Upgrade = 7;
    public const int Buy = 8;
    public const int FlySpecial = 9;
    public const int PlayMinutes = 10;
    public const int HelpClan = 11;

    /// <summary>Numbers of the weekly quests.</summary>
    public const int WinPoints = 0;
    public const int ShootEnemies = 1;
    public const int DefeatBosses = 2;
    public const int CollectGold = 3;
    public const int CollectCrystals = 4;
    public const int OpenChests = 5;

    static readonly string[] DailyCounts =
    [
        nameof(OpenQuests),
        nameof(FlyCampaign),
        nameof(FlyMatch),
        nameof(FlyEndless),
        nameof(FightBoss),
        nameof(OpenChest),
        nameof(WatchVideo),
        nameof(Upgrade),
        nameof(Buy),
        nameof(FlySpecial),
        nameof(PlayMinutes),
        nameof(HelpClan),
    ];

    static readonly string[] WeeklyCounts =
    [
        nameof(WinPoints),
        nameof(ShootEnemies),
        nameof(DefeatBosses),
        nameof(CollectGold),
        nameof(CollectCrystals),
        nameof(OpenChests),
    ];

    const int FirstLevel = 5;
    const int MaxMinutes = 20;

    public static NewQuestManager instance { get; private set; } = new();

    static NewQuestManager() => World.OnReset(static () => instance = new NewQuestManager());

    public readonly QuestBoard Daily = new(
        "Daily",
        DailyCounts,
        SaveKeys.DAILY_QUEST_PROGRESS,
        SaveKeys.CLAIM_DAILY_QUEST,
        SaveKeys.CLAIM_DAILY_QUEST_STAGE
    );
    public readonly QuestBoard Weekly = new(
        "Weekly",
        WeeklyCounts,
        SaveKeys.WEEKLY_QUEST_PROGRESS,
        SaveKeys.CLAIM_WEEKLY_QUEST,
        SaveKeys.CLAIM_WEEKLY_QUEST_STAGE
    );

    /// <summary>
    /// Flags by which a screen asks the next scene to open a certain tab. The scene clears the flag when it has done
    /// so.
    /// </summary>
    public bool isGoBoss;
    public bool isGoEndless;
    public bool isGoSpin;
    public bool isGoChest;
    public bool isGoMiniship;
    public bool isGoMatrix;
    public bool isGoAchievement;

    /// <summary>Seconds of this session that were credited as play time.</summary>
    internal int saveTime;

    public void AddDailyQuestProgress(int questID, int value) => Daily.AddProgress(questID, value);

    public void AddWeeklyQuestProgress(int questID, int value) => Weekly.AddProgress(questID, value);

    public void RenewDailyQuest() => PayAndReset(Daily);

    const string WeekBackup = "Quests";

    /// <param name="until">End of the last week in which the player played.</param>
    public void RenewWeeklyQuest(DateTime until)
    {
        if (ActivateCurrentWeek())
            return;
        PayUnclaimed(Weekly);
        PeriodBackup.StartNewPeriod(WeekBackup, until, Weekly.Reset);
    }

    internal static bool ActivateCurrentWeek() =>
        PeriodBackup.ActivateCurrentPeriod(WeekBackup, static () => instance.PayUnclaimed(instance.Weekly));

    /// <summary>Number of rewards to claim; 0 until the player has unlocked the quests.</summary>
    public int ClaimableCount =>
        DecodeData.Get(SaveKeys.LEVEL) >= FirstLevel ? Daily.ClaimableCount + Weekly.ClaimableCount : 0;

    /// <summary>Credits the whole minutes since the last check. Time in menus counts, too.</summary>
    public void CheckPlayTime()
    {
        int timePlay = (int)Time.RealSinceStart - saveTime;
        if (timePlay < 60 || Daily.GetProgress(PlayMinutes) >= MaxMinutes)
            return;
        AddDailyQuestProgress(PlayMinutes, timePlay / 60);
        saveTime += timePlay;
    }
}
