namespace Vantorix.Game;

/// <summary>
/// Analytics events about free rewards. These have replaced video adverts, but their events keep the old names, because
/// the server adds up the numbers by name.
/// </summary>
public sealed class FreeRewardReports(AnalyticsManager analytics)
{
    const string CountKey = "NewTotalVideo";

    static readonly int[] ReportedCounts = [.. Enumerable.Range(7, 14), 25, 30, 35, 40, 45, 50];

    /// <summary>The buttons of some offers are counted, too.</summary>
    static readonly Dictionary<FreeRewardPlace, FreeRewardButton> CountedButtons = new()
    {
        [FreeRewardPlace.SaveMe] = FreeRewardButton.Revive,
        [FreeRewardPlace.DoubleGold] = FreeRewardButton.DoubleGold,
        [FreeRewardPlace.BonusGold] = FreeRewardButton.BonusGold,
        [FreeRewardPlace.SpinEndGame] = FreeRewardButton.BattleWheel,
        [FreeRewardPlace.SpinEndless] = FreeRewardButton.BattleWheel,
        [FreeRewardPlace.RetryBooster] = FreeRewardButton.RetryBooster,
    };

    /// <summary>Offers that the player has seen, but not accepted yet.</summary>
    readonly HashSet<FreeRewardPlace> openOffers = [];

    /// <summary>How many free rewards the player has taken since the installation.</summary>
    public static int TakenCount => SavedValues.GetInt(CountKey);

    // Every free reward is first offered, then clicked, then taken.

    public void ReportOffer(FreeRewardPlace place)
    {
        openOffers.Add(place);
        FreeRewardInterest.CountOffer();
        analytics.PlayerProperties.SetFreeRewardInterest();
        analytics.RecordEvent("Video_Popup_Show", ("Where", place));
        if (CountedButtons.TryGetValue(place, out FreeRewardButton button))
            ReportButton(button, FreeRewards.AreEnabled());
    }

    public void ReportButton(FreeRewardButton button, bool isEnabled) =>
        analytics.RecordEvent("ShowVideoButton", ("VideoPlace", button), ("State", isEnabled ? "Enable" : "Disable"));

    public void ReportClick(FreeRewardPlace place) => analytics.RecordEvent("Video_Popup_Click", ("Where", place));

    public void ReportTaken(FreeRewardPlace place)
    {
        analytics.RecordEvent("ad_reward_finish");
        // Gifts in the shop can be taken without a popup. Those do not count as accepted offers.
        if (openOffers.Remove(place))
            FreeRewardInterest.MarkOfferAccepted();
        if (PlayHistory.GetDaysPlayed() <= 1)
            ProtectedData.Set(
                SaveKeys.FreeRewardsOnFirstDay,
                ProtectedData.Get(SaveKeys.FreeRewardsOnFirstDay).AddSaturated(1)
            );
        analytics.RecordEvent("Video_Done", ("VideoPosDone", place));
        ReportTakenCount(AnalyticsManager.IncrementCount(CountKey));
    }

    void ReportTakenCount(int count)
    {
        if (ReportedCounts.Contains(count))
        {
            analytics.RecordEvent("New_Video_Done_" + count);
            Attribution.Track("new_video_done_" + count);
        }
        analytics.RecordEvent("New_Video_Done_Count", ("NVideo_Count", count));
        analytics.RecordAttributionEvent("new_video_done_count", "af_video_done", count);
    }

    // Some have events of their own in addition.

    public void ReportFrozenGiftOffer(int level) => analytics.RecordEvent("Video_Frozen_Show", ("Level", level));

    public void ReportFrozenGiftClick(int level) => analytics.RecordEvent("Video_Frozen_Click", ("Level", level));

    public void ReportFrozenGiftTaken(int level) => analytics.RecordEvent("Video_Frozen_Watched", ("Level", level));

    public void ReportDoubleGoldOffer() => analytics.RecordEvent("ShowDoubleGold");

    public void ReportGoldBonusClick() => analytics.RecordEvent("ClickBonus");

    /// <summary>Reports the gift that comes with the last bonus of a day.</summary>
    /// <param name="source">What that bonus was, such as "Bonus Gold".</param>
    public void ReportLastGift(string source, string gift) =>
        analytics.RecordEvent("RewardMaxVideoIngame", ("pos", source), ("typeReward", gift));
}
