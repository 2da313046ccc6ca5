namespace Vantorix.Game;

// Analytics events about adverts and engagement.
public partial class AnalyticsManager
{
    /// <summary>Offers whose button is reported under a name of its own.</summary>
    static readonly Dictionary<PlacementName, VideoPlace> VideoButtons = new()
    {
        [PlacementName.SaveMe] = VideoPlace.Rivive,
        [PlacementName.DoubleGold] = VideoPlace.XDoubleGold,
        [PlacementName.BonusGold] = VideoPlace.BonusGold,
        [PlacementName.SpinEndGame] = VideoPlace.Spin,
        [PlacementName.SpinEndless] = VideoPlace.Spin,
        [PlacementName.RetryBooster] = VideoPlace.RetryBooster,
    };

    /// <summary>Offers that were shown but not taken yet.</summary>
    readonly HashSet<PlacementName> offers = [];

    public void VideoPopupShow(PlacementName placement)
    {
        offers.Add(placement);
        WatchVideoSegment.OnVideoPopupShow();
        SetCareVideoProperties();
        Send("Video_Popup_Show", ("Where", placement));
        if (VideoButtons.TryGetValue(placement, out VideoPlace button))
            ShowVideoButton(button, FreeGifts.AreOpen() ? "Enable" : "Disable");
    }

    public void VideoPopupClick(PlacementName placement) => Send("Video_Popup_Click", ("Where", placement));

    public void ShowVideoButton(VideoPlace place, string state) =>
        Send("ShowVideoButton", ("VideoPlace", place), ("State", state));

    public void VideoFrozenShow(int level) => Send("Video_Frozen_Show", ("Level", level));

    public void VideoFrozenClick(int level) => Send("Video_Frozen_Click", ("Level", level));

    public void VideoFrozenWatched(int level) => Send("Video_Frozen_Watched", ("Level", level));

    public void ShowDoubleGold() => Send("ShowDoubleGold");

    public void ShowBonus(string kind) => Send("ShowBonus" + kind);

    public void ClickBonus(string kind) => Send("ClickBonus" + kind);

    public void ClickBonusCrystal() => Send("ClickBonusCrystal");

    public void GetRewardMaxVideoIngame(string position, string reward) =>
        Send("RewardMaxVideoIngame", ("pos", position), ("typeReward", reward));

    public void AdRewardStart() => Send("ad_reward_start");

    public void AdRewardFinish() => Send("ad_reward_finish");

    public void ShowInter() => Send("ShowInter");

    public void LoadInter(int result) => Send("LoadInter", ("result", result));

    public void NotHaveVideo(string where) => Send("Video_Not_Available", ("Video_Where_Not", where));

    public void WatchVideo(VideoPlace place) => Send("WatchVideo", ("VideoPlace", place));

    public void WatchInter(VideoPlace place) => Send("WatchInter", ("InterPlace", place));

    public void VideoAdsAvailable(string available) => Send("VideoAdsAvailable", ("available", available));

    public void ClaimVideoRewardDaily(int stage) => Send("ClaimVideoRewardDaily", ("stageVideo", stage));

    public void DailyGift(int day) => Send("DailyGift", ("Day", day));

    public void NewDailyGift(int day)
    {
        if (day is >= 3 and <= 7)
            Send("NEW_DAILYGIFT_" + day);
    }

    public void WelcomeBack(int days) => Send("WelcomeBack", ("day", days));

    public void DoneQuest(int quest) => Send("Quest", ("quest", quest));

    public void ClaimBattlePass(TypeBattleQuest kind, int number) =>
        Send("ClaimBattlePass", ("typeQuest", kind), ("numQuest", number));

    public void CollectAwardEvent(int task) => Send("AwardEvent", ("type", task));

    public void LogEvent_UnlockAchievement(string id) => Send("unlock_achievement", ("id", id));

    public void Achievement(string key, int count) => Send("Achievement", ("Type", key), ("Time", count));

    public void FriendClaim(int friends) => Send("Friend_Claim", ("value", friends));

    public void SubMenuAction(MenuPlace position) => Send("SubMenu_Action", ("Where", position));

    public void SocialShow(TypeSocial network) => Send("ShowPopupSocial", ("Social", network));

    public void SocialClick(TypeSocial network) => Send("ClickPopupSocial", ("Social", network));

    public void ATTSuccess() => Send("ATTSuccess");

    public void DailyTask(int task) => Send("DailyTask", ("Taskid", task));

    public void DailyTaskCombo(int combo) => Send("DailyTaskCombo", ("Combo", combo));

    public void Get_Online_Quest(int quest, string kind) =>
        Send("GetOnlineQuest", ("quest", quest), ("typeQuest", kind));

    public void Claim_Online_Quest(int quest, string kind) =>
        Send("ClaimOnlineQuest", ("quest", quest), ("typeQuest", kind));

    public void AppflyerConversionData(string data) => Send("AFConData", ("data", data));
}
