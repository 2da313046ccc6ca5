/*
 * Receives reports about adverts, gifts, quests, achievements and social links, and discards them.
 * Showing an advert or paying a reward has to happen in the caller, because the empty bodies start
 * nothing and call nothing back.
 */
namespace Vantorix.Game;

// What features report about adverts and engagement.
public partial class AnalysticManager
{
    public void VideoWatched(PlacementName placement) { }
    public void VideoPopupShow(PlacementName placement) { }
    public void VideoPopupClick(PlacementName placement) { }
    /// <summary>
    /// Places are a VideoPlace here and in WatchVideo and WatchInter, but a PlacementName in the
    /// VideoWatched and VideoPopup methods, so check which of the two a caller holds.
    /// </summary>
    public void ShowVideoButton(VideoPlace place, string state) { }
    public void VideoFrozenShow(int level) { }
    public void VideoFrozenClick(int level) { }
    public void VideoFrozenWatched(int level) { }
    public void ShowDoubleGold() { }
    public void ClickDoubleGold() { }
    public void ShowBonus(string kind) { }
    public void ClickBonus(string kind) { }
    public void ClickBonusCrystal() { }
    public void GetRewardMaxVideoIngame(string position, string reward) { }
    public void AdRewardStart() { }
    public void AdRewardFinish() { }
    public void ShowInter() { }
    /// <summary>
    /// The outcome is passed as an int, here and in SpamInter, so the signature does not limit
    /// which values may arrive.
    /// </summary>
    public void LoadInter(int result) { }
    public void SpamInter(int result) { }
    public void NotHaveIronSourceVideo(string where) { }
    public void WatchVideo(VideoPlace place) { }
    public void WatchInter(VideoPlace place) { }
    /// <summary>
    /// Availability is passed as text and not as a bool, so the caller must format it.
    /// </summary>
    public void VideoAdsAvailable(string available) { }
    public void ClaimVideoRewardDaily(int stage) { }
    public void DailyGift(int day) { }

    /// <summary>An event that has no operation of its own.</summary>
    public void LogEvent(string name, string parameter, int value) { }

    /// <summary>
    /// Has the same signature as DailyGift, so the compiler accepts either name in place of the
    /// other.
    /// </summary>
    public void NewDailyGift(int day) { }
    public void WelcomeBack(int days) { }
    public void DoneQuest(int quest) { }
    public void ClaimBattlePass(TypeBattleQuest kind, int number) { }
    public void CollectAwardEvent(int task) { }
    public void LogEvent_UnlockAchievement(string id) { }
    public void Achievement(string key, int count) { }
    public void FriendClaim(int friends) { }
    public void SubMenuAction(int position) { }
    public void SocialShow(TypeSocial network) { }
    public void SocialClick(TypeSocial network) { }
    public void ATTShow() { }
    public void ATTSuccess() { }
    public void DailyTask(int task) { }
    public void DailyTaskDone(int task) { }
    public void DailyTaskCombo(int combo) { }
    public void Get_Online_Quest(int quest, string kind) { }
    public void Claim_Online_Quest(int quest, string kind) { }
    public void AppflyerConversionData(string data) { }
    public void SessionStart() { }
}
