namespace Vantorix.Game;

/// <summary>The mini events that the server lists, as far as they run.</summary>
public static class MiniEvents
{
    /// <summary>None while that kind does not run, or nobody has told of it.</summary>
    public static EventMiniInfo? Find(MiniEvent kind) =>
        GAMESTATE.miniEventInfor?.Find(info => info.enable && info.type == (int)kind && LeftOf(info) > TimeSpan.Zero);

    public static TimeSpan LeftOf(EventMiniInfo info) => DateTime.UnixEpoch.AddMilliseconds(info.endTime) - TimeFromToGoogle.Instance.UtcNow;

    public static string TimeOf(MiniEvent kind) => Find(kind) is { } info
        ? Say("txt_end_in", EventTime.Text(LeftOf(info)))
        : Say("event_over");

    public static TimeSpan LeftOf(MiniEvent kind) => Find(kind) is { } info ? LeftOf(info) : TimeSpan.Zero;
}
