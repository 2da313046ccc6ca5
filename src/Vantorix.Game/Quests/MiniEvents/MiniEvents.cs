using System.Globalization;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>The mini events that the server lists, as far as they run. The list is remembered, so that they go on while the server is away.</summary>
public static class MiniEvents
{
    const string ListKey = "MiniEventList";

    static List<EventMiniInfo> All => GAMESTATE.miniEventInfo ??= MGEncryptedData.GetString(ListKey) is { Length: > 0 } list ? JsonSerializer.Deserialize<List<EventMiniInfo>>(list)! : [];

    internal static void Take(List<EventMiniInfo> infos)
    {
        GAMESTATE.miniEventInfo = infos;
        MGEncryptedData.SetString(ListKey, JsonSerializer.Serialize(infos));
    }

    /// <summary>None while that kind does not run, or nobody has told of it.</summary>
    public static EventMiniInfo? Find(MiniEvent kind) =>
        All.Find(info => info.enable && info.type == (int)kind && LeftOf(info) > TimeSpan.Zero);

    /// <summary>Each run of a kind has one of its own.</summary>
    public static string NameOf(MiniEvent kind) => string.Create(CultureInfo.InvariantCulture, $"minievent{RunOf(kind) ?? 0}_{(int)kind}");

    /// <summary>One that is over, while what it has open is paid.</summary>
    static (MiniEvent Kind, int Run)? past;

    static MiniEvents() => World.OnReset(static () => past = null);

    /// <summary>Its number is part of the names of all that is counted in it.</summary>
    public static int? RunOf(MiniEvent kind) => past is { } over && over.Kind == kind ? over.Run : Find(kind)?.id;

    /// <summary>What costs nothing and was reached is the player's, also if he comes too late for it.</summary>
    static readonly (MiniEvent Kind, Action Pay)[] Free =
    [
        (MiniEvent.INFINITY_STONE, static () =>
        {
            for (int kind = 1; kind <= StoneEvent.Kinds; kind++)
                EarnedBefore.Add(StoneEvent.Claim(kind));
        }),
        (MiniEvent.CONSUME_ENERGY, static () =>
        {
            for (int milestone = 0; milestone < MilestoneTable.All.energy.Count; milestone++)
                EarnedBefore.Add(NewbieEventManager.ClaimConsumeEnergyQuest(milestone));
        }),
    ];

    internal static void EndAll()
    {
        foreach ((MiniEvent kind, Action pay) in Free)
        {
            string key = "MiniEventRun" + (int)kind;
            int last = DecodeData.Get(key), now = Find(kind)?.id ?? 0;
            if (last == now)
                continue;
            DecodeData.Set(key, now);
            if (last == 0)
                continue;
            past = (kind, last);
            pay();
            past = null;
        }
    }

    public static TimeSpan LeftOf(EventMiniInfo info) => TrustedTime.DateOf(info.endTime) - TrustedTime.Instance.UtcNow;

    public static string TimeOf(MiniEvent kind) => Find(kind) is { } info
        ? Say("txt_end_in", EventTime.Text(LeftOf(info)))
        : Say("event_over");

    /// <summary>For what is worth something in the event alone. Its page may stay open beyond the end: then it closes instead.</summary>
    public static void Sell(MiniEvent kind, BasePopup page, Action sell)
    {
        if (Find(kind) == null)
            page.Hide();
        else
            sell();
    }

    public static TimeSpan LeftOf(MiniEvent kind) => Find(kind) is { } info ? LeftOf(info) : TimeSpan.Zero;
}
