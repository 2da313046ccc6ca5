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

    public static int GetDailyVideoWatched() => GetEncoded(GAMESTATE.DAILY_VIDEO_WATCHED);

    public static void AddDailyVideoWatched() =>
        SetEncoded(GAMESTATE.DAILY_VIDEO_WATCHED, GetDailyVideoWatched().AddSaturated(1));

    public static void ResetDailyVideoWatched() => SetEncoded(GAMESTATE.DAILY_VIDEO_WATCHED, 0);

    public static void SetDailyVideoClaimed(int stage, int value) =>
        SetEncoded(GAMESTATE.DAILY_VIDEO_CLAIMED + stage, value == 0 ? 0 : 1);

    public static int GetVideoRemainToday(int kind) => GetStored(GAMESTATE.VIDEO_REMAIN_TODAY + kind);

    public static void AddVideoRemainToday(int kind) =>
        SetStored(GAMESTATE.VIDEO_REMAIN_TODAY + kind, GetVideoRemainToday(kind) + 1);

    public static void ResetVideoRemainToday(int kind) => SetStored(GAMESTATE.VIDEO_REMAIN_TODAY + kind, 0);

    public static int GetVideoRecordWatched(int kind) => GetStored(GAMESTATE.VIDEO_RECORD_TOTAL + kind);

    public static void AddVideoRecordWatched(int kind) =>
        SetStored(GAMESTATE.VIDEO_RECORD_TOTAL + kind, GetVideoRecordWatched(kind) + 1);

    public static void ResetVideoRecordWatched(int kind) => SetStored(GAMESTATE.VIDEO_RECORD_TOTAL + kind, 0);

    public static int GetCrystalVideo(int pack) => GetStored(GAMESTATE.CRYSTAL_VIDEO + pack);

    public static void AddCrystalVideo(int pack) =>
        SetStored(GAMESTATE.CRYSTAL_VIDEO + pack, GetCrystalVideo(pack).AddSaturated(1));

    public static void ResetCrystalVideo(int pack) => SetStored(GAMESTATE.CRYSTAL_VIDEO + pack, 0);

    public static int GetTurnDontWatchVideo() => GetStored("TurnDontWatchVideo");

    public static void AddTurnDontWatchVideo(int value) =>
        SetStored("TurnDontWatchVideo", Math.Min(10, GetTurnDontWatchVideo().AddSaturated(value)));

    public static void ResetTurnDontWatchVideo() => SetStored("TurnDontWatchVideo", 0);
}
