/*
 * Keeps counts of watched, clicked, opened and ignored videos in the save file, one integer per
 * key. Adding reads the stored value, raises it and writes it back, so there is no copy in memory
 * to keep in step. Nothing here looks at the date: a daily count returns to zero only when a
 * caller runs its reset method.
 */
namespace Vantorix.Game;

// Counters of free rewards, which are called videos here.
public partial class ItemManager
{
    public static int GetCountVideoReward() => GetStored(SaveKeys.COUNT_VIDEO_WATCHED);

    public static void CountVideoReward() => SetStored(SaveKeys.COUNT_VIDEO_WATCHED, GetCountVideoReward() + 1);

    public static int GetCountClickVideoReward() => GetStored(SaveKeys.COUNT_VIDEO_CLICKED);

    public static void CountClickVideoReward() =>
        SetStored(SaveKeys.COUNT_VIDEO_CLICKED, GetCountClickVideoReward() + 1);

    public static int GetOpenVideoReward() => GetStored(SaveKeys.COUNT_VIDEO_OPENED);

    public static void CountOpenVideoReward() => SetStored(SaveKeys.COUNT_VIDEO_OPENED, GetOpenVideoReward() + 1);

    public static int GetDailyVideoWatched() => GetEncoded(SaveKeys.DAILY_VIDEO_WATCHED);

    public static void AddDailyVideoWatched() =>
        SetEncoded(SaveKeys.DAILY_VIDEO_WATCHED, GetDailyVideoWatched().AddSaturated(1));

    /// <summary>
    /// Clears only the count. The marks written by SetDailyVideoClaimed have keys of their own and
    /// stay as they are.
    /// </summary>
    public static void ResetDailyVideoWatched() => SetEncoded(SaveKeys.DAILY_VIDEO_WATCHED, 0);

    /// <summary>
    /// The value is reduced to a mark for the stage: 0 stays 0, and anything else, such as 5, is
    /// stored as 1.
    /// </summary>
    public static void SetDailyVideoClaimed(int stage, int value) =>
        SetEncoded(SaveKeys.DAILY_VIDEO_CLAIMED + stage, value == 0 ? 0 : 1);

    /// <summary>
    /// The kind becomes part of the key, so resetting one kind leaves the others alone. The number
    /// rises with each AddVideoRemainToday.
    /// </summary>
    public static int GetVideoRemainToday(int kind) => GetStored(SaveKeys.VIDEO_REMAIN_TODAY + kind);

    public static void AddVideoRemainToday(int kind) =>
        SetStored(SaveKeys.VIDEO_REMAIN_TODAY + kind, GetVideoRemainToday(kind) + 1);

    public static void ResetVideoRemainToday(int kind) => SetStored(SaveKeys.VIDEO_REMAIN_TODAY + kind, 0);

    public static int GetVideoRecordWatched(int kind) => GetStored(SaveKeys.VIDEO_RECORD_TOTAL + kind);

    public static void AddVideoRecordWatched(int kind) =>
        SetStored(SaveKeys.VIDEO_RECORD_TOTAL + kind, GetVideoRecordWatched(kind) + 1);

    public static void ResetVideoRecordWatched(int kind) => SetStored(SaveKeys.VIDEO_RECORD_TOTAL + kind, 0);

    public static int GetCrystalVideo(int pack) => GetStored(SaveKeys.CRYSTAL_VIDEO + pack);

    public static void AddCrystalVideo(int pack) =>
        SetStored(SaveKeys.CRYSTAL_VIDEO + pack, GetCrystalVideo(pack).AddSaturated(1));

    public static void ResetCrystalVideo(int pack) => SetStored(SaveKeys.CRYSTAL_VIDEO + pack, 0);

    public static int GetTurnDontWatchVideo() => GetStored(SaveKeys.IGNORED_VIDEO_OFFERS);

    /// <summary>
    /// The count stops at 10: 8 plus 5 is stored as 10.
    /// </summary>
    public static void AddTurnDontWatchVideo(int value) =>
        SetStored(SaveKeys.IGNORED_VIDEO_OFFERS, Math.Min(10, GetTurnDontWatchVideo().AddSaturated(value)));

    public static void ResetTurnDontWatchVideo() => SetStored(SaveKeys.IGNORED_VIDEO_OFFERS, 0);
}
