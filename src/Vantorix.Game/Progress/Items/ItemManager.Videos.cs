namespace Vantorix.Game;

// Adverts: what was watched.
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
    public static int GetTurnDontWatchVideo() => Kept("TurnDontWatchVideo");
    public static void SetTurnDontWatchVideo(int value) => Keep("TurnDontWatchVideo", Math.Min(10, Added(GetTurnDontWatchVideo(), value)));
}
