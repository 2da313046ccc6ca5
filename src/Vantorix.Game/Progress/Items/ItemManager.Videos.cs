namespace Vantorix.Game;

// Counters of free rewards, which are called videos here.
public partial class ItemManager
{
    public static int GetCountVideoReward() => GetStored(GAMESTATE.COUNT_VIDEO_WATCHED);

    public static void CountVideoReward() => SetStored(GAMESTATE.COUNT_VIDEO_WATCHED, GetCountVideoReward() + 1);

    public static int GetCountClickVideoReward() => GetStored(GAMESTATE.COUNT_VIDEO_CLICKED);

    public static void CountClickVideoReward() =>
        SetStored(GAMESTATE.COUNT_VIDEO_CLICKED, GetCountClickVideoReward() + 1);

    public static int GetOpenVideoReward() => GetStored(GAMESTATE.COUNT_VIDEO_OPENED);

    public static void CountOpenVideoReward() => SetStored(GAMESTATE.COUNT_VIDEO_OPENED, GetOpenVideoReward() + 1);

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

    public static int GetTurnDontWatchVideo() => GetStored(GAMESTATE.IGNORED_VIDEO_OFFERS);

    public static void AddTurnDontWatchVideo(int value) =>
        SetStored(GAMESTATE.IGNORED_VIDEO_OFFERS, Math.Min(10, GetTurnDontWatchVideo().AddSaturated(value)));

    public static void ResetTurnDontWatchVideo() => SetStored(GAMESTATE.IGNORED_VIDEO_OFFERS, 0);
}
