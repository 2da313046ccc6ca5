using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Grants rewards that are free from time to time, each with the place that offers it. Names call them videos, but
/// there is nothing to watch.
/// </summary>
public partial class FreeGifts : PersistentSingleton<FreeGifts>
{
    /// <summary>Developer option that disables free rewards.</summary>
    public static bool IsDisabled;

    public static bool AreOpen() => !IsDisabled;

    /// <summary>Grants a free reward by running the routine.</summary>
    /// <param name="gifts">Number of rewards granted at once. Quests count each of them.</param>
    public static void Give(IEnumerator routine, PlacementName placement, int gifts = 1)
    {
        AnalyticsManager.Instance.VideoPopupClick(placement);
        if (AreOpen())
            Instance.Pay(routine, placement, gifts);
        else
            DialogConfirm.Instance.Show(Localize("msg_video_invalid"));
    }

    /// <summary>
    /// Counts free rewards for the quests that ask for them. Call this when granting one without <see cref="Give"/>.
    /// </summary>
    public static void CountFree(int gifts = 1)
    {
        NewQuestManager.instance.AddDailyQuestProgress(NewQuestManager.WatchVideo, gifts);
        NewbieEventManager.CompleteQuest(NewbieQuest.Watch_Video, gifts);
    }

    void Pay(IEnumerator routine, PlacementName placement, int gifts)
    {
        CountFree(gifts);
        AnalyticsManager.Instance.AdRewardFinish();
        AnalyticsManager.Instance.VideoWatched(placement);
        PlayStatistics.Instance.CountFreeReward();
        ItemManager.CountOpenVideoReward();
        ItemManager.CountVideoReward();
        StartRoutine(routine);
    }
}
