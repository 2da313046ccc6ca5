/*
 * Keeps the counters and claim flags of the match event as plain values in PlayerValues, with no
 * state of its own. Each access builds its key anew from a fixed part and the name of the current
 * run, so the numbers change over by themselves when that name changes. To add, a method reads the
 * value under the current key and writes the sum back to the same key. Numbers of a finished run
 * are not deleted here; they are just no longer read.
 */
namespace Vantorix.Game;

// The numbers of the match event. They exist once for each run of it.
public static partial class MatchRecords
{
    /// <summary>Adds the current run of the event to a key, so that each run starts from zero.</summary>
    static string GetEventKey(string key) => key + EventRuns.GetMiniEventName(MiniEvent.Matches);

    public static int GetEventCoins() => PlayerValues.GetPlain(GetEventKey(SaveKeys.MatchEventCoins));

    public static void AddEventCoins(int value) =>
        PlayerValues.SetPlain(GetEventKey(SaveKeys.MatchEventCoins), GetEventCoins().AddSaturated(value));

    public static int GetEventFreeRewards() => PlayerValues.GetPlain(GetEventKey(SaveKeys.MatchEventFreeRewards));

    public static void AddEventFreeRewards(int value) =>
        PlayerValues.SetPlain(GetEventKey(SaveKeys.MatchEventFreeRewards), GetEventFreeRewards().AddSaturated(value));

    /// <summary>
    /// Clears the count of the current run only, because the key contains its name.
    /// </summary>
    public static void ResetEventFreeRewards() => PlayerValues.SetPlain(GetEventKey(SaveKeys.MatchEventFreeRewards), 0);

    /// <summary>
    /// The offer number ends the key, after the name of the run, so each offer has its own count.
    /// </summary>
    public static int GetEventPurchases(int offer) =>
        PlayerValues.GetPlain(GetEventKey(SaveKeys.MatchEventPurchases) + offer);

    public static void CountEventPurchase(int offer) =>
        PlayerValues.SetPlain(
            GetEventKey(SaveKeys.MatchEventPurchases) + offer,
            GetEventPurchases(offer).AddSaturated(1)
        );

    static string GetEventRewardKey(int mode, int quest) =>
        $"{GetEventKey(SaveKeys.MatchEventRewardClaimed)}{mode}{quest}";

    public static bool IsEventRewardClaimed(int mode, int quest) =>
        PlayerValues.GetPlain(GetEventRewardKey(mode, quest)) == 1;

    public static void SetEventRewardClaimed(int mode, int quest, bool value) =>
        PlayerValues.SetPlain(GetEventRewardKey(mode, quest), value ? 1 : 0);

    public static int GetOpponentsBeatenIn1vs1() => GetBeatenOpponents("1VS1");

    public static void AddOpponentsBeatenIn1vs1(int value) => AddBeatenOpponents("1VS1", value);

    public static int GetOpponentsBeatenIn1vs3() => GetBeatenOpponents("1VS3");

    public static void AddOpponentsBeatenIn1vs3(int value) => AddBeatenOpponents("1VS3", value);

    public static int GetOpponentsBeatenIn2vs2() => GetBeatenOpponents("2VS2");

    public static void AddOpponentsBeatenIn2vs2(int value) => AddBeatenOpponents("2VS2", value);

    public static int GetOpponentsBeatenInSurvival() => GetBeatenOpponents("SURVIVAL");

    public static void AddOpponentsBeatenInSurvival(int value) => AddBeatenOpponents("SURVIVAL", value);

    /// <summary>
    /// The mode text becomes part of the saved key: "1VS3" gives OP_DEFEATED_1VS3, followed by the
    /// name of the run. If a text were changed during a run, its count would start again from zero.
    /// </summary>
    static string GetBeatenOpponentsKey(string mode) => GetEventKey("OP_DEFEATED_" + mode);

    static int GetBeatenOpponents(string mode) => PlayerValues.GetPlain(GetBeatenOpponentsKey(mode));

    static void AddBeatenOpponents(string mode, int value) =>
        PlayerValues.SetPlain(GetBeatenOpponentsKey(mode), GetBeatenOpponents(mode).AddSaturated(value));
}
