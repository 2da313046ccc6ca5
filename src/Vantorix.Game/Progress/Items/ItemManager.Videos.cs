namespace Vantorix.Game;

// Counters of free rewards, which are called videos here.
public partial class ItemManager
{
    public static int GetCountVideoReward() => GetStored("CountViewRewardedVideo");

    public static void CountVideoReward() => SetStored("CountViewRewardedVideo", GetCountVideoReward() + 1);

    public static int GetCountClickVideoReward() => GetStored("CountClickRewardedVideo");

    public static void CountClickVideoReward() => SetStored("CountClickRewardedVideo", GetCountClickVideoReward() + 1);

    public static int GetOpenVideoReward() => GetStored("CountOpenRewardedVideo");

    public static void CountOpenVideoReward() => SetStored("CountOpenRewardedVideo", GetOpenVideoReward() + 1);

    public static int GetDailyVideoWatched() => GetEncoded("DailyVideoWatched");

    public static void AddDailyVideoWatched() =>
        SetEncoded("DailyVideoWatched", GetDailyVideoWatched().AddSaturated(1));

    public static void ResetDailyVideoWatched() => SetEncoded("DailyVideoWatched", 0);

    public static void SetDailyVideoClaimed(int stage, int value) =>
        SetEncoded("DailyVideoClaimed" + stage, value == 0 ? 0 : 1);

    public static int GetVideoRemainToday(int kind) => GetStored("VideoRemainToday" + kind);

    public static void AddVideoRemainToday(int kind) =>
        SetStored("VideoRemainToday" + kind, GetVideoRemainToday(kind) + 1);

    public static void ResetVideoRemainToday(int kind) => SetStored("VideoRemainToday" + kind, 0);

    public static int GetVideoRecordWatched(int kind) => GetStored("VideoRecordToday" + kind);

    public static void AddVideoRecordWatched(int kind) =>
        SetStored("VideoRecordToday" + kind, GetVideoRecordWatched(kind) + 1);

    public static void ResetVideoRecordWatched(int kind) => SetStored("VideoRecordToday" + kind, 0);

    public static int GetCrystalVideo(int pack) => GetStored("CVideo" + pack);

    public static void AddCrystalVideo(int pack) => SetStored("CVideo" + pack, GetCrystalVideo(pack).AddSaturated(1));

    public static void ResetCrystalVideo(int pack) => SetStored("CVideo" + pack, 0);

    public static int GetTurnDontWatchVideo() => GetStored("TurnDontWatchVideo");

    public static void AddTurnDontWatchVideo(int value) =>
        SetStored("TurnDontWatchVideo", Math.Min(10, GetTurnDontWatchVideo().AddSaturated(value)));

    public static void ResetTurnDontWatchVideo() => SetStored("TurnDontWatchVideo", 0);
}
