using System.Globalization;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// The mini events announced by the server. The list is stored, so that they continue without a connection.
/// </summary>
public static class MiniEvents
{
    const string ListKey = "MiniEventList";

    static List<EventMiniInfo> All =>
        GAMESTATE.miniEventInfo ??= MGEncryptedData.GetString(ListKey) is { Length: > 0 } list
            ? JsonSerializer.Deserialize<List<EventMiniInfo>>(list)!
            : [];

    internal static void StoreEvents(List<EventMiniInfo> infos)
    {
        GAMESTATE.miniEventInfo = infos;
        MGEncryptedData.SetString(ListKey, JsonSerializer.Serialize(infos));
    }

    /// <summary>Returns the running event of this kind; null if there is none.</summary>
    public static EventMiniInfo? Find(MiniEvent kind) =>
        All.Find(info => info.enable && info.type == (int)kind && LeftOf(info) > TimeSpan.Zero);

    /// <summary>Returns a name that is unique for each run of an event.</summary>
    public static string NameOf(MiniEvent kind) =>
        string.Create(CultureInfo.InvariantCulture, $"minievent{RunOf(kind) ?? 0}_{(int)kind}");

    /// <summary>A past run while its unclaimed rewards are paid; null otherwise.</summary>
    static (MiniEvent Kind, int Run)? pastRun;

    static MiniEvents() => World.OnReset(static () => pastRun = null);

    /// <summary>
    /// Returns the number of the current run. It is part of the keys of everything that is counted in it.
    /// </summary>
    public static int? RunOf(MiniEvent kind) => pastRun is { } ended && ended.Kind == kind ? ended.Run : Find(kind)?.id;

    /// <summary>
    /// Events with free rewards. Those that the player has earned but not claimed are paid after the event.
    /// </summary>
    static readonly (MiniEvent Kind, Action Pay)[] UnclaimedPayouts =
    [
        (
            MiniEvent.INFINITY_STONE,
            static () =>
            {
                for (int kind = 1; kind <= StoneEvent.Kinds; kind++)
                    UnclaimedRewards.Add(StoneEvent.Claim(kind));
            }
        ),
        (
            MiniEvent.CONSUME_ENERGY,
            static () =>
            {
                for (int milestone = 0; milestone < MilestoneTable.All.energy.Count; milestone++)
                    UnclaimedRewards.Add(NewbieEventManager.ClaimConsumeEnergyQuest(milestone));
            }
        ),
    ];

    internal static void EndAll()
    {
        foreach ((MiniEvent kind, Action pay) in UnclaimedPayouts)
        {
            string key = "MiniEventRun" + (int)kind;
            int lastRun = DecodeData.Get(key);
            int currentRun = Find(kind)?.id ?? 0;
            if (lastRun == currentRun)
                continue;
            DecodeData.Set(key, currentRun);
            if (lastRun == 0)
                continue;
            pastRun = (kind, lastRun);
            pay();
            pastRun = null;
        }
    }

    public static TimeSpan LeftOf(EventMiniInfo info) => TrustedTime.DateOf(info.endTime) - TrustedTime.Instance.UtcNow;

    public static string TimeLeftText(MiniEvent kind) =>
        Find(kind) is { } info ? Localize("txt_end_in", EventTime.Text(LeftOf(info))) : Localize("event_over");

    /// <summary>
    /// Sells something that is useful only during the event. If the event ended while its screen was open, closes the
    /// screen instead.
    /// </summary>
    public static void SellIfRunning(MiniEvent kind, BasePopup page, Action sell)
    {
        if (Find(kind) == null)
            page.Hide();
        else
            sell();
    }

    public static TimeSpan LeftOf(MiniEvent kind) => Find(kind) is { } info ? LeftOf(info) : TimeSpan.Zero;
}
