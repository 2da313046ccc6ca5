namespace Vantorix.Game;

// Analytics events about free rewards, gifts, quests and menus. Free rewards have replaced video adverts, but their
// events keep the old names, because the server adds up the numbers by name.
public partial class AnalyticsManager
{
    /// <summary>Offers whose button is reported under a name of its own.</summary>
    static readonly Dictionary<FreeRewardPlace, FreeRewardButtonPlace> ReportedPlaceByPlacement = new()
    {
        [FreeRewardPlace.SaveMe] = FreeRewardButtonPlace.Rivive,
        [FreeRewardPlace.DoubleGold] = FreeRewardButtonPlace.XDoubleGold,
        [FreeRewardPlace.BonusGold] = FreeRewardButtonPlace.BonusGold,
        [FreeRewardPlace.SpinEndGame] = FreeRewardButtonPlace.Spin,
        [FreeRewardPlace.SpinEndless] = FreeRewardButtonPlace.Spin,
        [FreeRewardPlace.RetryBooster] = FreeRewardButtonPlace.RetryBooster,
    };

    /// <summary>Offers that the player has seen, but not accepted yet.</summary>
    readonly HashSet<FreeRewardPlace> openOffers = [];

    public void ReportFreeRewardOffer(FreeRewardPlace place)
    {
        openOffers.Add(place);
        FreeRewardInterest.CountOffer();
        SetFreeRewardInterest();
        RecordEvent("Video_Popup_Show", ("Where", place));
        if (ReportedPlaceByPlacement.TryGetValue(place, out FreeRewardButtonPlace buttonPlace))
            ReportFreeRewardButton(buttonPlace, FreeRewards.AreEnabled() ? "Enable" : "Disable");
    }

    public void ReportFreeRewardClick(FreeRewardPlace place) => RecordEvent("Video_Popup_Click", ("Where", place));

    public void ReportFreeRewardButton(FreeRewardButtonPlace place, string state) =>
        RecordEvent("ShowVideoButton", ("VideoPlace", place), ("State", state));

    public void ReportFrozenGiftOffer(int level) => RecordEvent("Video_Frozen_Show", ("Level", level));

    public void ReportFrozenGiftClick(int level) => RecordEvent("Video_Frozen_Click", ("Level", level));

    public void ReportFrozenGiftTaken(int level) => RecordEvent("Video_Frozen_Watched", ("Level", level));

    public void ReportDoubleGoldOffer() => RecordEvent("ShowDoubleGold");

    public void ReportBonusOffer(string kind) => RecordEvent("ShowBonus" + kind);

    public void ReportBonusClick(string kind) => RecordEvent("ClickBonus" + kind);

    public void ReportCrystalBonusClick() => RecordEvent("ClickBonusCrystal");

    public void ReportLastFreeRewardGift(string position, string reward) =>
        RecordEvent("RewardMaxVideoIngame", ("pos", position), ("typeReward", reward));

    public void ReportFreeRewardStart() => RecordEvent("ad_reward_start");

    public void ReportFreeRewardEnd() => RecordEvent("ad_reward_finish");

    public void ReportInterstitialShown() => RecordEvent("ShowInter");

    public void ReportInterstitialLoaded(int result) => RecordEvent("LoadInter", ("result", result));

    public void ReportMissingFreeReward(string where) => RecordEvent("Video_Not_Available", ("Video_Where_Not", where));

    public void ReportFreeRewardByPlace(FreeRewardButtonPlace place) =>
        RecordEvent("WatchVideo", ("VideoPlace", place));

    public void ReportInterstitialWatched(FreeRewardButtonPlace place) =>
        RecordEvent("WatchInter", ("InterPlace", place));

    public void ReportFreeRewardAvailability(string available) =>
        RecordEvent("VideoAdsAvailable", ("available", available));

    public void ReportDailyFreeReward(int stage) => RecordEvent("ClaimVideoRewardDaily", ("stageVideo", stage));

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
