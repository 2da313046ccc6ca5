namespace Vantorix.Game;

/// <summary>
/// Analytics events about free rewards. These have replaced video adverts, but their events keep the old names, because
/// the server adds up the numbers by name.
/// </summary>
public sealed class FreeRewardReports(AnalyticsManager analytics)
{
    const string CountKey = "NewTotalVideo";

    static readonly int[] ReportedCounts = [.. Enumerable.Range(7, 14), 25, 30, 35, 40, 45, 50];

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

    /// <summary>How many free rewards the player has taken since the installation.</summary>
    public static int TakenCount => SavedValues.GetInt(CountKey);

    public void ReportOffer(FreeRewardPlace place)
    {
        openOffers.Add(place);
        FreeRewardInterest.CountOffer();
        analytics.PlayerProperties.SetFreeRewardInterest();
        analytics.RecordEvent("Video_Popup_Show", ("Where", place));
        if (ReportedPlaceByPlacement.TryGetValue(place, out FreeRewardButtonPlace buttonPlace))
            ReportButton(buttonPlace, FreeRewards.AreEnabled() ? "Enable" : "Disable");
    }

    public void ReportClick(FreeRewardPlace place) => analytics.RecordEvent("Video_Popup_Click", ("Where", place));

    public void ReportButton(FreeRewardButtonPlace place, string state) =>
        analytics.RecordEvent("ShowVideoButton", ("VideoPlace", place), ("State", state));

    public void ReportFrozenGiftOffer(int level) => analytics.RecordEvent("Video_Frozen_Show", ("Level", level));

    public void ReportFrozenGiftClick(int level) => analytics.RecordEvent("Video_Frozen_Click", ("Level", level));

    public void ReportFrozenGiftTaken(int level) => analytics.RecordEvent("Video_Frozen_Watched", ("Level", level));

    public void ReportDoubleGoldOffer() => analytics.RecordEvent("ShowDoubleGold");

    public void ReportBonusOffer(string kind) => analytics.RecordEvent("ShowBonus" + kind);

    public void ReportBonusClick(string kind) => analytics.RecordEvent("ClickBonus" + kind);

    public void ReportCrystalBonusClick() => analytics.RecordEvent("ClickBonusCrystal");

    public void ReportLastGift(string position, string reward) =>
        analytics.RecordEvent("RewardMaxVideoIngame", ("pos", position), ("typeReward", reward));

    public void ReportStart() => analytics.RecordEvent("ad_reward_start");

    public void ReportEnd() => analytics.RecordEvent("ad_reward_finish");

    public void ReportInterstitialShown() => analytics.RecordEvent("ShowInter");

    public void ReportInterstitialLoaded(int result) => analytics.RecordEvent("LoadInter", ("result", result));

    public void ReportMissing(string where) => analytics.RecordEvent("Video_Not_Available", ("Video_Where_Not", where));

    public void ReportTakenByPlace(FreeRewardButtonPlace place) =>
        analytics.RecordEvent("WatchVideo", ("VideoPlace", place));

    public void ReportInterstitialWatched(FreeRewardButtonPlace place) =>
        analytics.RecordEvent("WatchInter", ("InterPlace", place));

    public void ReportAvailability(string available) =>
        analytics.RecordEvent("VideoAdsAvailable", ("available", available));

    public void ReportDailyReward(int stage) => analytics.RecordEvent("ClaimVideoRewardDaily", ("stageVideo", stage));

    public void ReportTaken(FreeRewardPlace placement)
    {
        // Gifts in the shop can be taken without a popup. Those do not count as accepted offers.
        if (openOffers.Remove(placement))
            FreeRewardInterest.MarkOfferAccepted();
        if (PlayHistory.GetDaysPlayed() <= 1)
            ProtectedData.Set(
                SaveKeys.FreeRewardsOnFirstDay,
                ProtectedData.Get(SaveKeys.FreeRewardsOnFirstDay).AddSaturated(1)
            );
        analytics.RecordEvent("Video_Done", ("VideoPosDone", placement));
        int count = AnalyticsManager.IncrementCount(CountKey);
        if (ReportedCounts.Contains(count))
        {
            analytics.RecordEvent("New_Video_Done_" + count);
            Attribution.Track("new_video_done_" + count);
        }
        analytics.RecordEvent("New_Video_Done_Count", ("NVideo_Count", count));
        analytics.RecordAttributionEvent("new_video_done_count", "af_video_done", count);
    }
}
