using System.Collections;

namespace Vantorix.Game;

/// <summary>What is free now and then, by places. Nobody has anything to show before it, so it is paid at once.</summary>
public partial class FreeGifts : TSingleton<FreeGifts>
{
    /// <summary>The developers' way to see a game without free rewards.</summary>
    public static bool NoVideos;

    public static bool AreOpen() => !NoVideos;

    /// <summary>Runs the routine that pays.</summary>
    /// <param name="gifts">How many are taken with it: tasks count each.</param>
    public static void Give(IEnumerator routine, PlacementName placement, int gifts = 1)
    {
        AnalyticsManager.Instance.VideoPopupClick(placement);
        if (AreOpen())
            Instance.Pay(routine, placement, gifts);
        else
            DialogConfirm.Instance.Show(Say("msg_video_invalid"));
    }

    /// <summary>For the tasks that ask for free rewards. Who pays one without asking here tells of it.</summary>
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
        FareTally.Instance.PlayVideo();
        ItemManager.CountOpenVideoReward();
        ItemManager.CountVideoReward();
        StartRoutine(routine);
    }
}
