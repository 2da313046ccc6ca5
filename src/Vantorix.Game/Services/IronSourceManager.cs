using System.Collections;

namespace Vantorix.Game;

/// <summary>Rewarded videos. No network is behind them: a card is shown for about three seconds, then the reward is paid.</summary>
public partial class IronSourceManager : TSingleton<IronSourceManager>
{
    IEnumerator? reward;
    PlacementName place;

    /// <summary>The developers' way to see a game without adverts.</summary>
    public static bool NoVideos;

    static bool SkipsAdverts => DecodeData.Get(GAMESTATE.SKIP_ADS_BUYED) == 1;

    public static bool IsRewardVideoAvailable() => SkipsAdverts || !NoVideos;

    public static bool IsInterAvailable() => false;

    /// <summary>Runs the routine once the video has been watched to its end.</summary>
    public static void ShowVideoAds(IEnumerator routine, PlacementName placement) => Instance.Show(routine, placement);

    public static void ShowInterAd(IEnumerator routine, string where) { }

    void Show(IEnumerator routine, PlacementName placement)
    {
        (reward, place) = (routine, placement);
        AnalysticManager.Instance.VideoPopupClick(place);
        if (SkipsAdverts)
        {
            GetReward();
            return;
        }
        if (!IsRewardVideoAvailable())
        {
            DialogConfirm.Instance.Show(Say("msg_video_invalid"));
            return;
        }
        AnalysticManager.Instance.AdRewardStart();
        ItemManager.SetOpenVideoReward();
        UIVideoCard.Instance.Show(placement, GetReward);
    }

    void GetReward()
    {
        NewQuestManager.instace.SetDailyQuestProgress(NewQuestManager.WatchVideo, 1);
        NewbieEventManager.CompleteQuest(NewbieQuest.Watch_Video, 1);
        AnalysticManager.Instance.AdRewardFinish();
        AnalysticManager.Instance.VideoWatched(place);
        ItemManager.SetCountVideoReward();
        ItemManager.ResetTimeSpamInter();
        IEnumerator? steps = reward;
        reward = null;
        if (steps != null)
            StartRoutine(steps);
    }
}
