using System.Globalization;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// The mini events announced by the server. The list is stored, so that they continue without a connection.
/// </summary>
public static class MiniEvents
{
    const string ListKey = "MiniEventList";

    /// <summary>
    /// A past run while <see cref="PayPastRun"/> pays its unclaimed rewards; null otherwise. Meanwhile, <see
    /// cref="FindRunNumber"/> returns this run instead of the current one, so that the claims find its values.
    /// </summary>
    static (MiniEvent Kind, int Run)? pastRun;

    static MiniEvents() => World.OnReset(static () => pastRun = null);

    static List<MiniEventInfo> All => EventRuns.MiniEventList ??= LoadEvents();

    static List<MiniEventInfo> LoadEvents()
    {
        string list = SaveData.GetString(ListKey);
        return list == "" ? [] : JsonSerializer.Deserialize<List<MiniEventInfo>>(list)!;
    }

    internal static void StoreEvents(List<MiniEventInfo> infos)
    {
        EventRuns.MiniEventList = infos;
        SaveData.SetString(ListKey, JsonSerializer.Serialize(infos));
    }

    /// <summary>Returns the running event of this kind; null if there is none.</summary>
    public static MiniEventInfo? FindRunning(MiniEvent kind) =>
        All.Find(info => info.IsEnabled && info.Kind == (int)kind && GetTimeLeft(info) > TimeSpan.Zero);

    public static bool IsRunning(MiniEvent kind) => FindRunning(kind) != null;

    /// <summary>Returns a name that is unique for each run of an event.</summary>
    public static string GetRunName(MiniEvent kind) =>
        string.Create(CultureInfo.InvariantCulture, $"minievent{FindRunNumber(kind) ?? 0}_{(int)kind}");

    /// <summary>
    /// Returns the number of the current run. It is part of the keys of everything that is counted in it.
    /// </summary>
    public static int? FindRunNumber(MiniEvent kind) =>
        pastRun is { } endedRun && endedRun.Kind == kind ? endedRun.Run : FindRunning(kind)?.RunNumber;

    /// <summary>Pays the free rewards that the player has earned in past events, but not claimed.</summary>
    internal static void PayPastRuns()
    {
        PayPastRun(MiniEvent.Stones, PayStoneRewards);
        PayPastRun(MiniEvent.Energy, PayEnergyRewards);
    }

    static void PayPastRun(MiniEvent kind, Action payUnclaimed)
    {
        string key = "MiniEventRun" + (int)kind;
        int lastRun = ProtectedData.Get(key);
        int currentRun = FindRunning(kind)?.RunNumber ?? 0;
        if (lastRun == currentRun)
            return;
        ProtectedData.Set(key, currentRun);
        if (lastRun == 0)
            return;
        pastRun = (kind, lastRun);
        payUnclaimed();
        pastRun = null;
    }

    static void PayStoneRewards()
    {
        for (int kind = 1; kind <= StoneEvent.KindCount; kind++)
            UnclaimedRewards.Add(StoneEvent.Claim(kind));
    }

    static void PayEnergyRewards()
    {
        for (int milestone = 0; milestone < MilestoneTable.All.EnergyMilestones.Count; milestone++)
            UnclaimedRewards.Add(MilestoneRewards.ClaimEnergyRewards(milestone));
    }

    public static TimeSpan GetTimeLeft(MiniEventInfo info) =>
        TrustedTime.ToDate(info.EndTime) - TrustedTime.Instance.UtcNow;

    public static string GetTimeLeftText(MiniEvent kind) =>
        FindRunning(kind) is { } info
            ? Localize("time_ends_in", EventTime.FormatTimeLeft(GetTimeLeft(info)))
            : Localize("event_over");

    /// <summary>
    /// Sells something that is useful only during the event. If the event ended while its screen was open, closes the
    /// screen instead.
    /// </summary>
    public static void SellIfRunning(MiniEvent kind, BasePopup page, Action sell)
    {
        if (FindRunning(kind) == null)
            page.Hide();
        else
            sell();
    }

    public static TimeSpan GetTimeLeft(MiniEvent kind) =>
        FindRunning(kind) is { } info ? GetTimeLeft(info) : TimeSpan.Zero;
}
