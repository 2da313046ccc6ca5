namespace Vantorix.Game;

// Counters of free rewards, which are called videos here.
public partial class ItemManager
{
    public static int GetCountVideoReward() => Kept("CountViewRewardedVideo");
    public static void CountVideoReward() => Keep("CountViewRewardedVideo", GetCountVideoReward() + 1);
    public static int GetCountClickVideoReward() => Kept("CountClickRewardedVideo");
    public static void CountClickVideoReward() => Keep("CountClickRewardedVideo", GetCountClickVideoReward() + 1);
    public static int GetOpenVideoReward() => Kept("CountOpenRewardedVideo");
    public static void CountOpenVideoReward() => Keep("CountOpenRewardedVideo", GetOpenVideoReward() + 1);

    public static int GetDailyVideoWatched() => Coded("DailyVideoWatched");
    public static void AddDailyVideoWatched() => Code("DailyVideoWatched", GetDailyVideoWatched().AddSaturated(1));
    public static void ResetDailyVideoWatched() => Code("DailyVideoWatched", 0);
    public static void SetDailyVideoClaimed(int stage, int value) => Code("DailyVideoClaimed" + stage, value == 0 ? 0 : 1);
    public static int GetVideoRemainToday(int kind) => Kept("VideoRemainToday" + kind);
    public static void AddVideoRemainToday(int kind) => Keep("VideoRemainToday" + kind, GetVideoRemainToday(kind) + 1);
    public static void ResetVideoRemainToday(int kind) => Keep("VideoRemainToday" + kind, 0);
    public static int GetVideoRecordWatched(int kind) => Kept("VideoRecordToday" + kind);
    public static void AddVideoRecordWatched(int kind) => Keep("VideoRecordToday" + kind, GetVideoRecordWatched(kind) + 1);
    public static void ResetVideoRecordWatched(int kind) => Keep("VideoRecordToday" + kind, 0);
    public static int GetCrystalVideo(int pack) => Kept("CVideo" + pack);
    public static void AddCrystalVideo(int pack) => Keep("CVideo" + pack, GetCrystalVideo(pack).AddSaturated(1));
    public static void ResetCrystalVideo(int pack) => Keep("CVideo" + pack, 0);
    public static int GetTurnDontWatchVideo() => Kept("TurnDontWatchVideo");
    public static void AddTurnDontWatchVideo(int value) => Keep("TurnDontWatchVideo", Math.Min(10, GetTurnDontWatchVideo().AddSaturated(value)));
    public static void ResetTurnDontWatchVideo() => Keep("TurnDontWatchVideo", 0);
}
