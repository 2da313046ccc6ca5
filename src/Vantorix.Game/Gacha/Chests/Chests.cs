namespace Vantorix.Game;

/// <summary>Opens chests: owned ones, bought ones, and free ones at fixed intervals.</summary>
public static class Chests
{
    public static readonly ChestType[] Kinds = [ChestType.NormalChest, ChestType.EpicChest, ChestType.MythicalChest];

    // The tables below have an entry for each of these kinds.

    static readonly int[] CrystalPrices = [7, 20, 50];
    static readonly int[] HoursBetweenFreeChests = [24, 72, 168];
    static readonly string[] FreeChestTimeKeys =
    [
        SaveKeys.FreeNormalChestTime,
        SaveKeys.FreeEpicChestTime,
        SaveKeys.FreeMythicalChestTime,
    ];
    static readonly string[] OpenedCountKeys =
    [
        SaveKeys.NormalChestsOpened,
        SaveKeys.EpicChestsOpened,
        SaveKeys.MythicalChestsOpened,
    ];

    public static int PriceOf(ChestType kind) => CrystalPrices[(int)kind];

    public static TimeSpan TimeUntilFreeChest(ChestType kind)
    {
        DateTime now = TrustedTime.Instance.Now;
        return Counters.ReadTimestamp(FreeChestTimeKeys[(int)kind], now) - now;
    }

    /// <summary>The number of chest kinds that can be opened because the player owns one or has a free one.</summary>
    public static int OpenableKindCount =>
        Kinds.Count(static kind => ItemStock.GetChests(kind) > 0 || TimeUntilFreeChest(kind) <= TimeSpan.Zero);

    /// <summary>Returns the slots that a chest has at that level. The other chests keep their current level.</summary>
    public static IReadOnlyList<ChestItem[]> SlotsOf(ChestType kind, int level) =>
        kind switch
        {
            ChestType.MythicalChest => ChestOdds.MythicalSlots(level),
            ChestType.NormalChest => ChestOdds.SlotsOf(kind, level, LevelOf(ChestType.EpicChest)),
            _ => ChestOdds.SlotsOf(kind, LevelOf(ChestType.NormalChest), level),
        };

    public static int LevelOf(ChestType kind) => ItemStock.GetChestLevel((int)kind);

    public static void Buy(ChestType kind)
    {
        string token = GameUtilities.NewActionToken();
        if (!Wallet.TryPay(PriceOf(kind), CrystalUse.BuyChest, token, TransactionSource.Chest))
        {
            PurchasePopup.OfferMissingCrystals(PriceOf(kind));
            return;
        }
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogChestPurchase(kind, token);
        AddToStock(kind, 1, token);
    }

    static void AddToStock(ChestType kind, int amount, string token)
    {
        switch (kind)
        {
            case ChestType.NormalChest:
                ItemStock.AddNormalChests(amount, ChestSource.Buy, token, TransactionSource.Chest);
                break;
            case ChestType.EpicChest:
                ItemStock.AddEpicChests(amount, ChestSource.Buy, token, TransactionSource.Chest);
                break;
            default:
                ItemStock.AddMythicalChests(amount, ChestSource.Buy, token, TransactionSource.Chest);
                break;
        }
    }

    /// <summary>Opens an owned chest. Returns null if there is none.</summary>
    public static RewardList? OpenOwned(ChestType kind)
    {
        if (ItemStock.GetChests(kind) < 1)
            return null;
        RewardList items = new();
        AddToStock(kind, -1, items.BindingToken);
        return Open(kind, ChestOpening.Normal, items);
    }

    public static RewardList OpenFree(ChestType kind)
    {
        Counters.WriteTimestamp(
            FreeChestTimeKeys[(int)kind],
            TrustedTime.Instance.Now.AddHours(HoursBetweenFreeChests[(int)kind])
        );
        return Open(kind, ChestOpening.Video, new RewardList());
    }

    /// <summary>
    /// Adds the experience first, so that a new level already applies to this chest. Everything is granted at once; the
    /// reveal only shows it.
    /// </summary>
    static RewardList Open(ChestType kind, ChestOpening opening, RewardList items)
    {
        ItemStock.CountOpenedChest((int)kind);
        SaveData.AddInt(OpenedCountKeys[(int)kind], 1);
        // In random order, with a slot that holds a single item at the end.
        IEnumerable<ChestItem[]> slots = SlotsOf(kind, LevelOf(kind))
            .OrderBy(static slot => slot.Length == 1 ? 2 : GameRandom.Fraction);
        foreach (ChestItem[] slot in slots)
        {
            if (Draw(slot) is { } item)
                items.Grant(item.Id, item.DrawAmount(), TransactionSource.Chest);
        }
        ReportOpening(kind, opening, items.BindingToken);
        return items;
    }

    /// <summary>
    /// Draws the content of a slot. Returns null if the slot holds a single item and the draw misses its chance.
    /// </summary>
    static ChestItem? Draw(ChestItem[] slot)
    {
        float roll = GameRandom.Range(0f, 100f);
        foreach (ChestItem item in slot)
        {
            roll -= item.Percent;
            if (roll < 0)
                return item;
        }
        return slot.Length > 1 ? slot[^1] : null;
    }

    static void ReportOpening(ChestType kind, ChestOpening opening, string token)
    {
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogChestOpened(kind, opening, token);
        SaveUploadReason reason;
        NewbieQuest? quest = null;
        switch (kind)
        {
            case ChestType.NormalChest:
                AnalyticsManager.Instance.ReportNormalChestOpened();
                reason = SaveUploadReason.ChestNormal;
                quest = NewbieQuest.Open_Rare_Chest;
                break;
            case ChestType.EpicChest:
                AnalyticsManager.Instance.ReportEpicChestOpened();
                reason = SaveUploadReason.ChestEpic;
                quest = NewbieQuest.Open_Epic_Chest;
                break;
            default:
                AnalyticsManager.Instance.ReportMythicalChestOpened();
                reason = SaveUploadReason.ChestMyth;
                break;
        }
        if (opening == ChestOpening.Video)
            reason = SaveUploadReason.ChestVideo;
        ProgressSync.RequestSaveOfChanges(true, true, reason);
        if (quest != null)
            NewbieEvents.AddQuestProgress(quest.Value, 1);
    }
}
