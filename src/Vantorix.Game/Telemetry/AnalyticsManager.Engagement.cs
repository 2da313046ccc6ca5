/*
 * Reports gifts, quests, rewards and menu use, with one RecordEvent call for each method. Values
 * pass through unchecked, except that ReportEarlyDailyGift filters by day. No method calls
 * another, so a caller that wants both daily gift events must make both calls.
 */
namespace Vantorix.Game;

// Analytics events about gifts, quests and menus.
public partial class AnalyticsManager
{
    public void ReportDailyGift(int day) => RecordEvent("DailyGift", ("Day", day));

    public void ReportEarlyDailyGift(int day)
    {
        // Days 3 to 7 get an event of their own, such as "NEW_DAILYGIFT_3"; other days send
        // nothing.
        if (day is >= 3 and <= 7)
            RecordEvent("NEW_DAILYGIFT_" + day);
    }

    /// <summary>Counts the gifts that were granted for a certain day.</summary>
    public void ReportGiftGranted(int day) => RecordEvent("Gift_Day" + day, ("parameter", 0));

    public void ReportReturnGift(int days) => RecordEvent("WelcomeBack", ("day", days));

    public void ReportHuntStepDone(int quest) => RecordEvent("Quest", ("quest", quest));

    public void ReportMissionTrackReward(MissionTrackKind kind, int number) =>
        RecordEvent("ClaimBattlePass", ("typeQuest", kind), ("numQuest", number));

    public void ReportEventReward(int task) => RecordEvent("AwardEvent", ("type", task));

    public void ReportAchievementUnlocked(string id) => RecordEvent("unlock_achievement", ("id", id));

    /// <summary>
    /// The count is sent under the key "Time", and the achievement's key under "Type".
    /// </summary>
    public void ReportAchievementSteps(string key, int count) =>
        RecordEvent("Achievement", ("Type", key), ("Time", count));

    public void ReportFriendReward(int friends) => RecordEvent("Friend_Claim", ("value", friends));

    public void ReportMenuOpened(MenuFeature position) => RecordEvent("SubMenu_Action", ("Where", position));

    public void ReportDailyTaskReward(int task) => RecordEvent("DailyTask", ("Taskid", task));

    /// <param name="stars">How the player has rated the game.</param>
    public void ReportRating(int stars) => RecordEvent("RateGame", ("Star", stars));
}
