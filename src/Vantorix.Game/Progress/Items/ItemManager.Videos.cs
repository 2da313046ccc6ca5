namespace Vantorix.Game;

// Adverts: what was watched, and how long until the next one may interrupt.
public partial class ItemManager
{
    public static int GetCountVideoReward() => Kept("CountViewRewardedVideo");
    public static void SetCountVideoReward() => Keep("CountViewRewardedVideo", GetCountVideoReward() + 1);
    public static int GetCountClickVideoReward() => Kept("CountClickRewardedVideo");
    public static void SetCountClickVideoReward() => Keep("CountClickRewardedVideo", GetCountClickVideoReward() + 1);
    public static int GetOpenVideoReward() => Kept("CountOpenRewardedVideo");
    public static void SetOpenVideoReward() => Keep("CountOpenRewardedVideo", GetOpenVideoReward() + 1);

    public static int GetDailyVideoWatched() => Coded("DailyVideoWatched");
    public static void SetDailyVideoWatched(int value) => Code("DailyVideoWatched", Stepped(GetDailyVideoWatched(), value));
    public static int GetDailyVideoClaimed(int stage) => Coded("DailyVideoClaimed" + stage);
    public static void SetDailyVideoClaimed(int stage, int value) => Code("DailyVideoClaimed" + stage, value == 0 ? 0 : 1);
    public static int GetVideoRemainToday(int kind) => Kept("VideoRemainToday" + kind);
    public static void SetVideoRemainToday(int kind, int value) => Keep("VideoRemainToday" + kind, value == 1 ? GetVideoRemainToday(kind) + 1 : 0);
    public static int GetVideoRecordWatched(int kind) => Kept("VideoRecordToday" + kind);

    public static int SetVideoRecordWatched(int kind, int value)
    {
        Keep("VideoRecordToday" + kind, value == 1 ? GetVideoRecordWatched(kind) + 1 : 0);
        return GetVideoRecordWatched(kind);
    }

    public static int GetCrystalVideo(int pack) => Kept("CVideo" + pack);
    public static void SetCrystalVideo(int pack, int value) => Keep("CVideo" + pack, Stepped(GetCrystalVideo(pack), value));
    public static int GetRemainVideoEnergy() => Coded("RemainVideoEnergy", 10);
    public static void SetRemainVideoEnergy(int value) => Code("RemainVideoEnergy", Added(GetRemainVideoEnergy(), value, 10));
    public static int GetTurnDontWatchVideo() => Kept("TurnDontWatchVideo");
    public static void SetTurnDontWatchVideo(int value) => Keep("TurnDontWatchVideo", Math.Min(10, Added(GetTurnDontWatchVideo(), value)));

    static int Remote(RemoteConfigKey key) => FBRemoteConfigManager.Instance.GetIntValue(key);

    public static void StartTimeSpamInter()
    {
        if (Remote(RemoteConfigKey.start_spam_level_inter) >= CampaignLevel())
            return;
        TimeFromToGoogle.Instance.WriteTimeStamp("TimeSpamInter", TimeFromToGoogle.Instance.Now.AddSeconds(-Kept("LastTimeSpam")));
        Keep("LastTimeSpam", 0);
    }

    public static void ResetTimeSpamInter()
    {
        TimeFromToGoogle.Instance.WriteTimeStamp("TimeSpamInter", TimeFromToGoogle.Instance.Now);
        Keep("LastTimeSpam", 0);
    }

    public static bool CheckSpamInter()
    {
        if (Remote(RemoteConfigKey.start_spam_level_inter) >= CampaignLevel() || Coded("VipDC") != 0)
            return false;
        double passed = (TimeFromToGoogle.Instance.Now - TimeFromToGoogle.Instance.ReadTimeStamp("TimeSpamInter", TimeFromToGoogle.Instance.Now)).TotalSeconds;
        if (passed <= Remote(RemoteConfigKey.offset_time_spam_inter) / 100.0 * Remote(RemoteConfigKey.cycle_check_spam_inter)
            || Rng.Range(0, 100) >= Remote(RemoteConfigKey.spam_inter_rate))
            return false;
        ResetTimeSpamInter();
        AnalysticManager.Instance.SpamInter(Remote(RemoteConfigKey.is_accept_spam_show_inter));
        return true;
    }

    public static bool isAllowInter() =>
        (GAMESTATE.CHINA_VERSION && CampaignLevel() > 1) || (CheckSpamInter() && Remote(RemoteConfigKey.is_accept_spam_show_inter) == 1);
}
