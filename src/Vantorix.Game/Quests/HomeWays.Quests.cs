/*
 * Describes the buttons that lead from the home screen to tasks, the seven days, the battle pass,
 * missions and events. The lambdas fetch managers and dialogs only when they run, so setting up
 * these fields opens nothing. Tasks leads to a scene, the others to a dialog.
 */
namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay Tasks = new("home_tasks", "icons/quest", HomePlace.Bottom, 20)
    {
        Level = 5,
        Scene = "DailyTask",
        News = static () =>
        {
            // Reading the news count has this side effect. It comes before the sum so that the sum
            // includes whatever the check changes.
            NewQuestManager.instance.CheckPlayTime();
            return NewQuestManager.instance.Waiting + DailyTaskManager.Waiting + AchievementManager.Waiting;
        },
    };

    public static readonly HomeWay SevenDays = new("home_seven_days", "icons/gift", HomePlace.Right, 20)
    {
        Level = 5,
        Introduced = 1,
        Open = static () => UINewbieEvent.Instance.Show(),
        IsWanted = NewbieEventManager.IsNewbieEvent,
        News = static () => NewbieEventManager.Waiting,
        GoesOn = NewbieEventManager.IsNotiNewbieEvent,
        Note = static () => $"{NewbieEventManager.Today}/{NewbieEventManager.LastPlayDay}",
    };

    /// <summary>
    /// News and GoesOn read the same number, so GoesOn is true exactly when News is above zero.
    /// </summary>
    public static readonly HomeWay BattlePass = new("home_pass", "icons/pass", HomePlace.Left, 20)
    {
        Level = 13,
        Open = static () => UIBattlePass.Instance.Show(),
        News = static () => BattlePassManager.Waiting,
        GoesOn = static () => BattlePassManager.Waiting > 0,
        Note = static () => Say("grade_with_value", BattlePassManager.GetBattlePassLevel()),
    };

    public static readonly HomeWay Missions = new("home_missions", "icons/target", HomePlace.Left, 50)
    {
        Level = OnlineQuestManager.FirstLevel,
        Open = static () => UIOnlineQuest.Instance.Show(),
        News = static () => OnlineQuestManager.Waiting,
        Note = static () => EventTime.Text(OnlineQuestManager.TimeLeft),
    };

    /// <summary>
    /// One way can count in both: News adds 1 for each way that calls, while IsNew stops at the
    /// first that is new or ending.
    /// </summary>
    public static readonly HomeWay Events = new("home_events", "icons/festival", HomePlace.Left, 30)
    {
        Level = GameNumbers.LEVEL_EVENT,
        Introduced = 18,
        Open = static () => UIEventList.Instance.Show(),
        News = static () => EventWay.All.Count(static way => way.Calls),
        IsNew = static () => EventWay.All.Any(static way => way.IsNew || way.IsEnding),
        Note = EventWay.Note,
    };
}
