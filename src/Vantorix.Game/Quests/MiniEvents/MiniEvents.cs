using System.Globalization;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>The mini events that the server lists, as far as they run. The list is remembered, so that they go on while the server is away.</summary>
public static class MiniEvents
{
    const string ListKey = "MiniEventList";

    static List<EventMiniInfo> All => GAMESTATE.miniEventInfor ??= MGEncryptedData.GetString(ListKey) is { Length: > 0 } list ? JsonSerializer.Deserialize<List<EventMiniInfo>>(list)! : [];

    internal static void Take(List<EventMiniInfo> infos)
    {
        GAMESTATE.miniEventInfor = infos;
        MGEncryptedData.SetString(ListKey, JsonSerializer.Serialize(infos));
    }

    /// <summary>None while that kind does not run, or nobody has told of it.</summary>
    public static EventMiniInfo? Find(MiniEvent kind) =>
        All.Find(info => info.enable && info.type == (int)kind && LeftOf(info) > TimeSpan.Zero);

    /// <summary>Each run of a kind has one of its own.</summary>
    public static string NameOf(MiniEvent kind) => string.Create(CultureInfo.InvariantCulture, $"minievent{Find(kind)?.id ?? 0}_{(int)kind}");

    public static TimeSpan LeftOf(EventMiniInfo info) => DateTime.UnixEpoch.AddMilliseconds(info.endTime) - TimeFromToGoogle.Instance.UtcNow;

    public static string TimeOf(MiniEvent kind) => Find(kind) is { } info
        ? Say("txt_end_in", EventTime.Text(LeftOf(info)))
        : Say("event_over");

    public static TimeSpan LeftOf(MiniEvent kind) => Find(kind) is { } info ? LeftOf(info) : TimeSpan.Zero;
}
