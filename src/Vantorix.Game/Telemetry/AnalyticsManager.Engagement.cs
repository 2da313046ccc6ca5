namespace Vantorix.Game;

// Analytics events about gifts, quests and menus.
public partial class AnalyticsManager
{
    public void ReportDailyGift(int day) => RecordEvent("DailyGift", ("Day", day));

    public void ReportEarlyDailyGift(int day)
    {
        if (day is >= 3 and <= 7)
            RecordEvent("NEW_DAILYGIFT_" + day);
    }

    public void ReportReturnGift(int days) => RecordEvent("WelcomeBack", ("day", days));

    public void ReportHuntStepDone(int quest) => RecordEvent("Quest", ("quest", quest));

    public void ReportMissionTrackReward(MissionTrackKind kind, int number) =>
        RecordEvent("ClaimBattlePass", ("typeQuest", kind), ("numQuest", number));

    public void ReportEventReward(int task) => RecordEvent("AwardEvent", ("type", task));

    public void ReportAchievementUnlocked(string id) => RecordEvent("unlock_achievement", ("id", id));

    public void ReportAchievementSteps(string key, int count) =>
        RecordEvent("Achievement", ("Type", key), ("Time", count));

    public void ReportFriendReward(int friends) => RecordEvent("Friend_Claim", ("value", friends));

    public void ReportMenuOpened(MenuPlace position) => RecordEvent("SubMenu_Action", ("Where", position));

    public void ReportSocialPopup(SocialNetwork network) => RecordEvent("ShowPopupSocial", ("Social", network));

    public void ReportSocialPopupClick(SocialNetwork network) => RecordEvent("ClickPopupSocial", ("Social", network));

    public void ReportTrackingAllowed() => RecordEvent("ATTSuccess");

    public void ReportDailyTaskReward(int task) => RecordEvent("DailyTask", ("Taskid", task));

    public void ReportDailyTaskCombo(int combo) => RecordEvent("DailyTaskCombo", ("Combo", combo));

    public void ReportOnlineQuestReceived(int quest, string kind) =>
        RecordEvent("GetOnlineQuest", ("quest", quest), ("typeQuest", kind));

    public void ReportOnlineQuestReward(int quest, string kind) =>
        RecordEvent("ClaimOnlineQuest", ("quest", quest), ("typeQuest", kind));

    public void ReportAttributionData(string data) => RecordEvent("AFConData", ("data", data));
}
