namespace Vantorix.Game;

// Counters of temporary events. Their keys contain the event, the version or the month, so that a new event starts from zero.
public partial class ItemManager
{
    public static int GetEventCoin() => Coded("coin" + GAMESTATE.nameEvent);

    public static void AddEventCoin(int value, EventCoinSource source, TransactionSource sourceTrans, string? bindingToken)
    {
        string key = "coin" + GAMESTATE.nameEvent;
        Code(key, Coded(key).AddSaturated(value));
        Report("OnAddEventCoin EXCEPTION: ", log => log.OnAddEventCoin(value, key, source, sourceTrans, bindingToken));
    }

    public static int GetSubEventCoin() => Coded("SEC" + GAMESTATE.version);
    public static void AddSubEventCoin(int value) => Code("SEC" + GAMESTATE.version, GetSubEventCoin().AddSaturated(value));

    public static int GetSlotEventProgress(int slot) => Coded($"SEP{GAMESTATE.version}{slot}");

    public static void AddSlotEventProgress(int value, int slot, TransactionSource sourceTrans, string? bindingToken)
    {
        Code($"SEP{GAMESTATE.version}{slot}", GetSlotEventProgress(slot).AddSaturated(value));
        Report("OnAddSlotEventProgress EXCEPTION: ", log => log.OnAddSlotEventProgress(value, GAMESTATE.version, slot, sourceTrans, bindingToken));
    }

    public static void ClearSlotEventProgress(int slot, TransactionSource sourceTrans)
    {
        Code($"SEP{GAMESTATE.version}{slot}", 0);
        UpdateProfileBehaviour.instance.OnClearSlotEventProgress(GAMESTATE.version, slot, sourceTrans);
    }

    public static int GetEcoinModeToday(string mode) => Coded("Ecoin" + mode);
    public static void AddEcoinModeToday(string mode, int value) => Code("Ecoin" + mode, GetEcoinModeToday(mode).AddSaturated(value));
    public static void ResetEcoinModeToday(string mode) => Code("Ecoin" + mode, 0);
    public static int GetItemWeeklyQuestEvent() => Kept("ItemWeekyQuestEvent" + GAMESTATE.NameOf(MiniEvent.DRONE_FORCE));
    public static void AddItemWeeklyQuestEvent(int value) => Keep("ItemWeekyQuestEvent" + GAMESTATE.NameOf(MiniEvent.DRONE_FORCE), GetItemWeeklyQuestEvent().AddSaturated(value));
    public static int GetCollectLucky() => Kept("Elucy");
    public static void AddCollectLucky(int value) => Keep("Elucy", GetCollectLucky().AddSaturated(value));
    public static void ResetCollectLucky() => Keep("Elucy", 0);

    public static int GetPiggyItem(int index) => Coded("PIGGYITEM" + index);
    public static void AddPiggyItem(int index) => Code("PIGGYITEM" + index, GetPiggyItem(index).AddSaturated(1));
    public static void ResetPiggyItem(int index) => Code("PIGGYITEM" + index, 0);
    public static int GetPiggyEXP() => Coded("PIGGYEXP");
    public static void AddPiggyEXP(int value) => Code("PIGGYEXP", GetPiggyEXP().AddSaturated(value));
    public static void ResetPiggyEXP() => Code("PIGGYEXP", 0);
    public static int GetPiggyLevel() => Coded("PIGGYLEVEL", 1);
    public static void AddPiggyLevel() => Code("PIGGYLEVEL", GetPiggyLevel().AddSaturated(1));
    public static int GetPiggyEXPEarned() => Coded("PIGGYEXPE");
    public static void AddPiggyEXPEarned(int value) => Code("PIGGYEXPE", GetPiggyEXPEarned().AddSaturated(value));
    public static void ResetPiggyEXPEarned() => Code("PIGGYEXPE", 0);

    /// <summary>Used after the holiday, too, because the player keeps what is left.</summary>
    const int Month = GiftBoxes.MonthOfHoliday;

    public static int GetTotalEasterEgg() => Coded("ETEG3" + Month);

    public static void AddTotalEasterEgg(int value, string? bindingToken, TransactionSource sourceTrans)
    {
        int before = GetTotalEasterEgg();
        if (value != 0)
            Report("", log => log.OnObtainSpendResource(TypeRewardAll.EASTER_EGG, value, before, bindingToken, sourceTrans));
        Code("ETEG3" + Month, before.AddSaturated(value));
    }

    public static void ResetTotalEasterEgg() => Code("ETEG3" + Month, 0);

    public static int GetEasterEggBreak() => Coded("ETEGB3" + Month);
    public static void AddEasterEggBreak(int value) => Code("ETEGB3" + Month, GetEasterEggBreak().AddSaturated(value));
    public static void ResetEasterEggBreak() => Code("ETEGB3" + Month, 0);
    public static int GetEasterEggClaimed(int stage) => Coded($"ETEGS3{Month}{stage}");
    public static void SetEasterEggClaimed(int stage, int value) => Code($"ETEGS3{Month}{stage}", value);
}
