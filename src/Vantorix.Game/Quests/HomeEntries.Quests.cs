namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry Tasks = new("home_tasks", "icons/quest", HomePlace.Bottom, 20)
    {
        Level = 5,
        Scene = "DailyTask",
        NewsCount = static () =>
        {
            NewQuestManager.instance.CheckPlayTime();
            return NewQuestManager.instance.ClaimableCount
                + DailyTaskManager.ClaimableCount
                + AchievementManager.ClaimableCount;
        },
    };

    public static readonly HomeEntry SevenDays = new("home_seven_days", "icons/gift", HomePlace.Right, 20)
    {
        Level = 5,
        AnnounceLevel = 1,
        Open = static () => UINewbieEvent.Instance.Show(),
        IsNeeded = NewbieEventManager.IsNewbieEvent,
        NewsCount = static () => NewbieEventManager.ClaimableCount,
        IsOngoing = NewbieEventManager.IsNotiNewbieEvent,
        Note = static () => $"{NewbieEventManager.Today}/{NewbieEventManager.LastPlayDay}",
    };

    public static readonly HomeEntry BattlePass = new("home_pass", "icons/pass", HomePlace.Left, 20)
    {
        Level = 13,
        Open = static () => UIBattlePass.Instance.Show(),
        NewsCount = static () => BattlePassManager.ClaimableCount,
        IsOngoing = static () => BattlePassManager.ClaimableCount > 0,
        Note = static () => Localize("grade_with_value", BattlePassManager.GetBattlePassLevel()),
    };

    public static readonly HomeEntry Missions = new("home_missions", "icons/target", HomePlace.Left, 50)
    {
        Level = OnlineQuestManager.FirstLevel,
        Open = static () => UIOnlineQuest.Instance.Show(),
        NewsCount = static () => OnlineQuestManager.ClaimableCount,
        Note = static () => EventTime.Text(OnlineQuestManager.TimeLeft),
    };

    public static readonly HomeEntry Events = new("home_events", "icons/festival", HomePlace.Left, 30)
    {
        Level = GameNumbers.LEVEL_EVENT,
        AnnounceLevel = 18,
        Open = static () => UIEventList.Instance.Show(),
        NewsCount = static () => EventListEntry.All.Count(static entry => entry.HasRedDot),
        IsNew = static () => EventListEntry.All.Any(static entry => entry.IsNew || entry.IsEnding),
        Note = EventListEntry.HomeButtonText,
    };
}
