namespace Vantorix.Game;

/// <summary>The daily and weekly quests. The whole game reports their progress here.</summary>
public sealed partial class QuestManager
{
    const int MinPlayerLevel = 5;
    const int MaxCreditedMinutes = 20;
    const string WeekBackup = "Quests";

    public static QuestManager Instance { get; private set; } = new();

    static QuestManager() => World.OnReset(static () => Instance = new QuestManager());

    public readonly QuestBoard Daily = new(
        "Daily",
        Enum.GetNames<DailyQuest>(),
        SaveKeys.DailyQuestProgress,
        SaveKeys.DailyQuestClaimed,
        SaveKeys.DailyQuestStageClaimed
    );
    public readonly QuestBoard Weekly = new(
        "Weekly",
        Enum.GetNames<WeeklyQuest>(),
        SaveKeys.WeeklyQuestProgress,
        SaveKeys.WeeklyQuestClaimed,
        SaveKeys.WeeklyQuestStageClaimed
    );

    /// <summary>
    /// Seconds since the launch that are no longer to be credited as play time. If the game restarts in its window, these
    /// are the ones before the restart.
    /// </summary>
    internal int CreditedSeconds = (int)Time.SecondsSinceLaunch;

    public void AddDailyQuestProgress(DailyQuest quest, int amount) => Daily.AddProgress((int)quest, amount);

    public void AddWeeklyQuestProgress(WeeklyQuest quest, int amount) => Weekly.AddProgress((int)quest, amount);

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
        if (newSeconds < SecondsPerMinute || Daily.GetProgress((int)DailyQuest.PlayMinutes) >= MaxCreditedMinutes)
            return;
        AddDailyQuestProgress(DailyQuest.PlayMinutes, newSeconds / SecondsPerMinute);
        CreditedSeconds += newSeconds;
    }
}
