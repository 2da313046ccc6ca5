/*
 * Counts event coins, slot progress, piggy bank values and Easter eggs, each under a save key that
 * is built anew on every access. When the event name or version in a key changes, the counter
 * reads 0 again while the old entry stays in the save. Counters whose key has no such part, such
 * as those of the piggy bank, go back to zero only through their reset methods. Adding reads the
 * saved number, adds to it and writes it back, and some of these methods also send an entry to the
 * profile log.
 */
namespace Vantorix.Game;

// Counters of temporary events. Their keys contain the event, the version or the month, so that a new event starts from
// zero.
public partial class ItemManager
{
    /// <summary>
    /// Also serves as the name of the currency in the profile log, so changing its form affects
    /// both the saved balance and the log.
    /// </summary>
    internal static string EventCoinKey => "coin" + GAMESTATE.nameEvent;

    public static int GetEventCoin() => GetEncoded(EventCoinKey);

    public static void AddEventCoin(
        int value,
        EventCoinSource source,
        TransactionSource sourceTrans,
        string? bindingToken
    )
    {
        // The key is read once, so that the saved balance and the log entry name the same event.
        string key = EventCoinKey;
        SetEncoded(key, GetEncoded(key).AddSaturated(value));
        Report("OnAddEventCoin EXCEPTION: ", log => log.OnAddEventCoin(value, key, source, sourceTrans, bindingToken));
    }

    public static int GetSubEventCoin() => GetEncoded(SaveKeys.SUB_EVENT_COIN + GAMESTATE.version);

    public static void AddSubEventCoin(int value) =>
        SetEncoded(SaveKeys.SUB_EVENT_COIN + GAMESTATE.version, GetSubEventCoin().AddSaturated(value));

    public static int GetSlotEventProgress(int slot) =>
        GetEncoded($"{SaveKeys.SLOT_EVENT_PROGRESS}{GAMESTATE.version}{slot}");

    public static void AddSlotEventProgress(int value, int slot, TransactionSource sourceTrans, string? bindingToken)
    {
        // The key must be built exactly as in GetSlotEventProgress and ClearSlotEventProgress, or
        // they would work on different counters.
        SetEncoded(
            $"{SaveKeys.SLOT_EVENT_PROGRESS}{GAMESTATE.version}{slot}",
            GetSlotEventProgress(slot).AddSaturated(value)
        );
        Report(
            "OnAddSlotEventProgress EXCEPTION: ",
            log => log.OnAddSlotEventProgress(value, GAMESTATE.version, slot, sourceTrans, bindingToken)
        );
    }

    public static void ClearSlotEventProgress(int slot, TransactionSource sourceTrans)
    {
        SetEncoded($"{SaveKeys.SLOT_EVENT_PROGRESS}{GAMESTATE.version}{slot}", 0);
        UpdateProfileBehaviour.instance.OnClearSlotEventProgress(GAMESTATE.version, slot, sourceTrans);
    }

    /// <summary>
    /// The key holds the mode but no date, so the count runs on until ResetEcoinModeToday is called
    /// for that mode.
    /// </summary>
    public static int GetEcoinModeToday(string mode) => GetEncoded(SaveKeys.EVENT_COIN_TODAY + mode);

    public static void AddEcoinModeToday(string mode, int value) =>
        SetEncoded(SaveKeys.EVENT_COIN_TODAY + mode, GetEcoinModeToday(mode).AddSaturated(value));

    public static void ResetEcoinModeToday(string mode) => SetEncoded(SaveKeys.EVENT_COIN_TODAY + mode, 0);

    /// <summary>
    /// The key uses the name of one fixed event, not of the current one, so a change of event does
    /// not restart this counter.
    /// </summary>
    public static int GetItemWeeklyQuestEvent() =>
        GetStored(SaveKeys.ITEM_WEEKLY_EVENT + GAMESTATE.NameOf(MiniEvent.DRONE_FORCE));

    public static void AddItemWeeklyQuestEvent(int value) =>
        SetStored(
            SaveKeys.ITEM_WEEKLY_EVENT + GAMESTATE.NameOf(MiniEvent.DRONE_FORCE),
            GetItemWeeklyQuestEvent().AddSaturated(value)
        );

    public static int GetCollectLucky() => GetStored(SaveKeys.EVENT_LUCKY_COLLECTED);

    public static void AddCollectLucky(int value) =>
        SetStored(SaveKeys.EVENT_LUCKY_COLLECTED, GetCollectLucky().AddSaturated(value));

    public static void ResetCollectLucky() => SetStored(SaveKeys.EVENT_LUCKY_COLLECTED, 0);

    /// <summary>
    /// Each index has its own counter, and a reset clears only the index it is given.
    /// </summary>
    public static int GetPiggyItem(int index) => GetEncoded(SaveKeys.PIGGY_ITEM + index);

    public static void AddPiggyItem(int index) =>
        SetEncoded(SaveKeys.PIGGY_ITEM + index, GetPiggyItem(index).AddSaturated(1));

    public static void ResetPiggyItem(int index) => SetEncoded(SaveKeys.PIGGY_ITEM + index, 0);

    /// <summary>
    /// Separate from the earned experience below: adding to or resetting one leaves the other as it
    /// is, so a caller that wants both to change must call both.
    /// </summary>
    public static int GetPiggyEXP() => GetEncoded(SaveKeys.PIGGY_EXP);

    public static void AddPiggyEXP(int value) => SetEncoded(SaveKeys.PIGGY_EXP, GetPiggyEXP().AddSaturated(value));

    public static void ResetPiggyEXP() => SetEncoded(SaveKeys.PIGGY_EXP, 0);

    /// <summary>
    /// Levels start at 1 without a saved value, so the first AddPiggyLevel saves 2.
    /// </summary>
    public static int GetPiggyLevel() => GetEncoded(SaveKeys.PIGGY_LEVEL, 1);

    /// <summary>
    /// Raises only the level. The experience is not reduced here.
    /// </summary>
    public static void AddPiggyLevel() => SetEncoded(SaveKeys.PIGGY_LEVEL, GetPiggyLevel().AddSaturated(1));

    public static int GetPiggyEXPEarned() => GetEncoded(SaveKeys.PIGGY_EXP_EARN);

    public static void AddPiggyEXPEarned(int value) =>
        SetEncoded(SaveKeys.PIGGY_EXP_EARN, GetPiggyEXPEarned().AddSaturated(value));

    public static void ResetPiggyEXPEarned() => SetEncoded(SaveKeys.PIGGY_EXP_EARN, 0);

    /// <summary>Used after the holiday, too, because the player keeps what is left.</summary>
    const int HolidayMonth = GiftBoxes.MonthOfHoliday;

    /// <summary>
    /// The month in the key is a constant, not the current date, so the eggs stay readable in other
    /// months and are cleared only by ResetTotalEasterEgg.
    /// </summary>
    public static int GetTotalEasterEgg() => GetEncoded(SaveKeys.EASTER_EGG + HolidayMonth);

    public static void AddTotalEasterEgg(int value, string? bindingToken, TransactionSource sourceTrans)
    {
        // Read before the change, because the log entry needs the old balance. With 10 eggs and a
        // value of -3, it reports -3 and 10, and then 7 is saved.
        int before = GetTotalEasterEgg();
        // A change of zero is not logged. Report catches errors, so the eggs are saved even if
        // logging fails.
        if (value != 0)
            Report(
                "",
                log => log.OnObtainSpendResource(TypeRewardAll.EASTER_EGG, value, before, bindingToken, sourceTrans)
            );
        SetEncoded(SaveKeys.EASTER_EGG + HolidayMonth, before.AddSaturated(value));
    }

    /// <summary>
    /// Clears only the eggs in hand; the broken eggs and the claimed stages have their own keys.
    /// </summary>
    public static void ResetTotalEasterEgg() => SetEncoded(SaveKeys.EASTER_EGG + HolidayMonth, 0);

    public static int GetEasterEggBreak() => GetEncoded(SaveKeys.EASTER_EGG_BREAK + HolidayMonth);

    public static void AddEasterEggBreak(int value) =>
        SetEncoded(SaveKeys.EASTER_EGG_BREAK + HolidayMonth, GetEasterEggBreak().AddSaturated(value));

    public static void ResetEasterEggBreak() => SetEncoded(SaveKeys.EASTER_EGG_BREAK + HolidayMonth, 0);

    /// <summary>
    /// Each stage has its own entry, which reads 0 until SetEasterEggClaimed writes it. That method
    /// replaces the value instead of adding to it, so repeating a call does no harm.
    /// </summary>
    public static int GetEasterEggClaimed(int stage) => GetEncoded($"{SaveKeys.EASTER_EGG_STAGE}{HolidayMonth}{stage}");

    public static void SetEasterEggClaimed(int stage, int value) =>
        SetEncoded($"{SaveKeys.EASTER_EGG_STAGE}{HolidayMonth}{stage}", value);
}
