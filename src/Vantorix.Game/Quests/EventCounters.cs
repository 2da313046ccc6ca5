namespace Vantorix.Game;

/// <summary>
/// Counters of temporary events. Their keys contain the event, the version or the month, so that a new event starts
/// from zero.
/// </summary>
public static class EventCounters
{
    // The big event: its coins and tokens, and the points on its prize board.
    internal static string CoinKey => "coin" + EventRuns.BigEventName;

    public static int GetCoins() => Counters.GetProtected(CoinKey);

    public static void AddCoins(
        int amount,
        EventCoinSource source,
        TransactionSource transactionSource,
        string? bindingToken
    )
    {
        string key = CoinKey;
        Counters.SetProtected(key, Counters.GetProtected(key).AddSaturated(amount));
        Counters.ReportToProfileLog(
            "Cannot log event coins: ",
            log => log.LogEventCoins(amount, key, source, transactionSource, bindingToken)
        );
    }

    /// <summary>Returns the event tokens. Unlike the coins, they stay for the next event.</summary>
    public static int GetTokens() => Counters.GetProtected(SaveKeys.EventTokens + EventRuns.BigEventVersion);

    public static void AddTokens(int amount) =>
        Counters.SetProtected(SaveKeys.EventTokens + EventRuns.BigEventVersion, GetTokens().AddSaturated(amount));

    /// <param name="place">Number of the place on the prize board.</param>
    static string GetBoardKey(int place) => $"{SaveKeys.EventBoardPoints}{EventRuns.BigEventVersion}{place}";

    public static int GetBoardPoints(int place) => Counters.GetProtected(GetBoardKey(place));

    public static void AddBoardPoints(int amount, int place, TransactionSource transactionSource, string? bindingToken)
    {
        Counters.SetProtected(GetBoardKey(place), GetBoardPoints(place).AddSaturated(amount));
        Counters.ReportToProfileLog(
            "Cannot log event board points: ",
            log => log.LogEventBoardPoints(amount, EventRuns.BigEventVersion, place, transactionSource, bindingToken)
        );
    }

    public static void ResetBoardPoints(int place, TransactionSource transactionSource)
    {
        Counters.SetProtected(GetBoardKey(place), 0);
        ProfileChangeLog.Instance.LogEventBoardReset(EventRuns.BigEventVersion, place, transactionSource);
    }

    /// <summary>Returns the event coins that battles of a mode have paid today.</summary>
    public static int GetModeCoinsToday(string mode) => Counters.GetProtected(SaveKeys.EventCoinsToday + mode);

    public static void AddModeCoinsToday(string mode, int amount) =>
        Counters.SetProtected(SaveKeys.EventCoinsToday + mode, GetModeCoinsToday(mode).AddSaturated(amount));

    public static void ResetModeCoinsToday(string mode) => Counters.SetProtected(SaveKeys.EventCoinsToday + mode, 0);

    // Items that battles drop during other events.
    public static int GetDroneEventItems() =>
        Counters.GetPlain(SaveKeys.DroneEventItems + EventRuns.GetMiniEventName(MiniEvent.DroneForce));

    public static void AddDroneEventItems(int amount) =>
        Counters.SetPlain(
            SaveKeys.DroneEventItems + EventRuns.GetMiniEventName(MiniEvent.DroneForce),
            GetDroneEventItems().AddSaturated(amount)
        );

    public static int GetLuckyItemsToday() => Counters.GetPlain(SaveKeys.EventLuckyItemsToday);

    public static void AddLuckyItemsToday(int amount) =>
        Counters.SetPlain(SaveKeys.EventLuckyItemsToday, GetLuckyItemsToday().AddSaturated(amount));

    public static void ResetLuckyItemsToday() => Counters.SetPlain(SaveKeys.EventLuckyItemsToday, 0);

    // The piggy bank. Experience from battles is first unspent, and then moves into the bank.
    public static int GetPiggyBankItems(int index) => Counters.GetProtected(SaveKeys.PiggyBankItem + index);

    public static void AddPiggyBankItem(int index) =>
        Counters.SetProtected(SaveKeys.PiggyBankItem + index, GetPiggyBankItems(index).AddSaturated(1));

    public static void ResetPiggyBankItems(int index) => Counters.SetProtected(SaveKeys.PiggyBankItem + index, 0);

    public static int GetPiggyBankExperience() => Counters.GetProtected(SaveKeys.PiggyBankExperience);

    public static void AddPiggyBankExperience(int amount) =>
        Counters.SetProtected(SaveKeys.PiggyBankExperience, GetPiggyBankExperience().AddSaturated(amount));

    public static void ResetPiggyBankExperience() => Counters.SetProtected(SaveKeys.PiggyBankExperience, 0);

    public static int GetPiggyBankLevel() => Counters.GetProtected(SaveKeys.PiggyBankLevel, 1);

    public static void RaisePiggyBankLevel() =>
        Counters.SetProtected(SaveKeys.PiggyBankLevel, GetPiggyBankLevel().AddSaturated(1));

    public static int GetUnspentPiggyBankExperience() => Counters.GetProtected(SaveKeys.UnspentPiggyBankExperience);

    public static void AddUnspentPiggyBankExperience(int amount) =>
        Counters.SetProtected(
            SaveKeys.UnspentPiggyBankExperience,
            GetUnspentPiggyBankExperience().AddSaturated(amount)
        );

    public static void ResetUnspentPiggyBankExperience() =>
        Counters.SetProtected(SaveKeys.UnspentPiggyBankExperience, 0);

    /// <summary>
    /// Part of the keys for Easter eggs. It is not the current month, because the player keeps the remaining eggs after
    /// the holiday.
    /// </summary>
    const int HolidayMonth = GiftBoxes.HolidayMonth;

    public static int GetGiftBoxes() => Counters.GetProtected(SaveKeys.GiftBoxes + HolidayMonth);

    public static void AddGiftBoxes(int amount, string? bindingToken, TransactionSource transactionSource)
    {
        int before = GetGiftBoxes();
        if (amount != 0)
            Counters.ReportToProfileLog(
                "",
                log => log.LogResourceChange(RewardType.GiftBox, amount, before, bindingToken, transactionSource)
            );
        Counters.SetProtected(SaveKeys.GiftBoxes + HolidayMonth, before.AddSaturated(amount));
    }

    public static void ResetGiftBoxes() => Counters.SetProtected(SaveKeys.GiftBoxes + HolidayMonth, 0);

    public static int GetOpenedGiftBoxes() => Counters.GetProtected(SaveKeys.OpenedGiftBoxes + HolidayMonth);

    public static void AddOpenedGiftBoxes(int amount) =>
        Counters.SetProtected(SaveKeys.OpenedGiftBoxes + HolidayMonth, GetOpenedGiftBoxes().AddSaturated(amount));

    public static void ResetOpenedGiftBoxes() => Counters.SetProtected(SaveKeys.OpenedGiftBoxes + HolidayMonth, 0);

    public static bool IsGiftBoxPrizeClaimed(int stage) =>
        Counters.GetProtected($"{SaveKeys.GiftBoxPrizeClaimed}{HolidayMonth}{stage}") == 1;

    public static void SetGiftBoxPrizeClaimed(int stage, bool value) =>
        Counters.SetProtected($"{SaveKeys.GiftBoxPrizeClaimed}{HolidayMonth}{stage}", value ? 1 : 0);
}
