namespace Vantorix.Game;

/// <summary>
/// Counters of temporary events. Their keys contain the event, the version or the month, so that a new event starts
/// from zero.
/// </summary>
public static class EventCounters
{
    // The big event: its coins and tokens, and the points on its prize board.
    internal static string CoinKey => "coin" + EventRuns.BigEventName;

    public static int GetCoins() => PlayerValues.GetProtected(CoinKey);

    public static void AddCoins(
        int amount,
        EventCoinSource source,
        TransactionSource transactionSource,
        string? bindingToken
    )
    {
        string key = CoinKey;
        PlayerValues.SetProtected(key, PlayerValues.GetProtected(key).AddSaturated(amount));
        ProfileChangeLog.Report(
            "Cannot log event coins: ",
            log => log.LogEventCoins(amount, key, source, transactionSource, bindingToken)
        );
    }

    /// <summary>Returns the event tokens. Unlike the coins, they stay for the next event.</summary>
    public static int GetTokens() => PlayerValues.GetProtected(SaveKeys.EventTokens + EventRuns.BigEventVersion);

    public static void AddTokens(int amount) =>
        PlayerValues.SetProtected(SaveKeys.EventTokens + EventRuns.BigEventVersion, GetTokens().AddSaturated(amount));

    /// <param name="place">Number of the place on the prize board.</param>
    static string GetBoardKey(int place) => $"{SaveKeys.EventBoardPoints}{EventRuns.BigEventVersion}{place}";

    public static int GetBoardPoints(int place) => PlayerValues.GetProtected(GetBoardKey(place));

    public static void AddBoardPoints(int amount, int place, TransactionSource transactionSource, string? bindingToken)
    {
        PlayerValues.SetProtected(GetBoardKey(place), GetBoardPoints(place).AddSaturated(amount));
        ProfileChangeLog.Report(
            "Cannot log event board points: ",
            log => log.LogEventBoardPoints(amount, EventRuns.BigEventVersion, place, transactionSource, bindingToken)
        );
    }

    public static void ResetBoardPoints(int place, TransactionSource transactionSource)
    {
        PlayerValues.SetProtected(GetBoardKey(place), 0);
        ProfileChangeLog.Instance.LogEventBoardReset(EventRuns.BigEventVersion, place, transactionSource);
    }

    /// <summary>Returns the event coins that battles of a mode have paid today.</summary>
    public static int GetModeCoinsToday(string mode) => PlayerValues.GetProtected(SaveKeys.EventCoinsToday + mode);

    public static void AddModeCoinsToday(string mode, int amount) =>
        PlayerValues.SetProtected(SaveKeys.EventCoinsToday + mode, GetModeCoinsToday(mode).AddSaturated(amount));

    public static void ResetModeCoinsToday(string mode) =>
        PlayerValues.SetProtected(SaveKeys.EventCoinsToday + mode, 0);

    // Items that battles drop during other events.
    public static int GetDroneEventItems() =>
        PlayerValues.GetPlain(SaveKeys.DroneEventItems + EventRuns.GetMiniEventName(MiniEvent.Drones));

    public static void AddDroneEventItems(int amount) =>
        PlayerValues.SetPlain(
            SaveKeys.DroneEventItems + EventRuns.GetMiniEventName(MiniEvent.Drones),
            GetDroneEventItems().AddSaturated(amount)
        );

    public static int GetLuckyItemsToday() => PlayerValues.GetPlain(SaveKeys.EventLuckyItemsToday);

    public static void AddLuckyItemsToday(int amount) =>
        PlayerValues.SetPlain(SaveKeys.EventLuckyItemsToday, GetLuckyItemsToday().AddSaturated(amount));

    public static void ResetLuckyItemsToday() => PlayerValues.SetPlain(SaveKeys.EventLuckyItemsToday, 0);

    // The piggy bank. Experience from battles waits until the home screen opens. Then it moves into the bank, where
    // every 50 points add an item.

    /// <summary>Returns how many crystals (item 0) or stones of a kind (1 to 10) are in the bank.</summary>
    public static int GetPiggyBankItems(int index) => PlayerValues.GetProtected(SaveKeys.PiggyBankItem + index);

    public static void AddPiggyBankItem(int index) =>
        PlayerValues.SetProtected(SaveKeys.PiggyBankItem + index, GetPiggyBankItems(index).AddSaturated(1));

    public static void ResetPiggyBankItems(int index) => PlayerValues.SetProtected(SaveKeys.PiggyBankItem + index, 0);

    /// <summary>Returns how many points of experience are in the bank. They decide when it is full.</summary>
    public static int GetPiggyBankExperience() => PlayerValues.GetProtected(SaveKeys.PiggyBankExperience);

    public static void AddPiggyBankExperience(int amount) =>
        PlayerValues.SetProtected(SaveKeys.PiggyBankExperience, GetPiggyBankExperience().AddSaturated(amount));

    public static void ResetPiggyBankExperience() => PlayerValues.SetProtected(SaveKeys.PiggyBankExperience, 0);

    public static int GetPiggyBankLevel() => PlayerValues.GetProtected(SaveKeys.PiggyBankLevel, 1);

    public static void RaisePiggyBankLevel() =>
        PlayerValues.SetProtected(SaveKeys.PiggyBankLevel, GetPiggyBankLevel().AddSaturated(1));

    /// <summary>Returns the points of experience that are not in the bank yet.</summary>
    public static int GetWaitingPiggyBankExperience() => PlayerValues.GetProtected(SaveKeys.WaitingPiggyBankExperience);

    public static void AddWaitingPiggyBankExperience(int amount) =>
        PlayerValues.SetProtected(
            SaveKeys.WaitingPiggyBankExperience,
            GetWaitingPiggyBankExperience().AddSaturated(amount)
        );

    public static void ResetWaitingPiggyBankExperience() =>
        PlayerValues.SetProtected(SaveKeys.WaitingPiggyBankExperience, 0);

    /// <summary>
    /// Part of the keys for gift boxes. It is not the current month, because the remaining boxes must still be found
    /// after the holiday.
    /// </summary>
    const int HolidayMonth = GiftBoxes.HolidayMonth;

    public static int GetGiftBoxes() => PlayerValues.GetProtected(SaveKeys.GiftBoxes + HolidayMonth);

    public static void AddGiftBoxes(int amount, string? bindingToken, TransactionSource transactionSource)
    {
        int before = GetGiftBoxes();
        if (amount != 0)
            ProfileChangeLog.Report(
                errorPrefix: "",
                log => log.LogResourceChange(RewardType.GiftBox, amount, before, transactionSource, bindingToken)
            );
        PlayerValues.SetProtected(SaveKeys.GiftBoxes + HolidayMonth, before.AddSaturated(amount));
    }

    public static void ResetGiftBoxes() => PlayerValues.SetProtected(SaveKeys.GiftBoxes + HolidayMonth, 0);

    public static int GetOpenedGiftBoxes() => PlayerValues.GetProtected(SaveKeys.OpenedGiftBoxes + HolidayMonth);

    public static void AddOpenedGiftBoxes(int amount) =>
        PlayerValues.SetProtected(SaveKeys.OpenedGiftBoxes + HolidayMonth, GetOpenedGiftBoxes().AddSaturated(amount));

    public static void ResetOpenedGiftBoxes() => PlayerValues.SetProtected(SaveKeys.OpenedGiftBoxes + HolidayMonth, 0);

    public static bool IsGiftBoxPrizeClaimed(int stage) =>
        PlayerValues.GetProtected($"{SaveKeys.GiftBoxPrizeClaimed}{HolidayMonth}{stage}") == 1;

    public static void SetGiftBoxPrizeClaimed(int stage, bool value) =>
        PlayerValues.SetProtected($"{SaveKeys.GiftBoxPrizeClaimed}{HolidayMonth}{stage}", value ? 1 : 0);
}
