namespace Vantorix.Game;

/// <summary>Opens chests: owned ones, bought ones, and free ones at fixed intervals.</summary>
public static class Chests
{
    public static readonly ChestType[] Kinds = [ChestType.NormalChest, ChestType.EpicChest, ChestType.MythicalChest];

    /// <summary>In crystals.</summary>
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
        return PlayerState.ReadTimestamp(FreeChestTimeKeys[(int)kind], now) - now;
    }

    /// <summary>The number of chest kinds that can be opened because the player owns one or has a free one.</summary>
    public static int OpenableKindCount =>
        Kinds.Count(static kind => PlayerState.GetChests(kind) > 0 || TimeUntilFreeChest(kind) <= TimeSpan.Zero);

    public static IReadOnlyList<ChestItem[]> SlotsOf(ChestType kind, int level) =>
        kind == ChestType.MythicalChest
            ? ChestOdds.MythicalSlots(level)
            : ChestOdds.SlotsOf(
                kind,
                kind == ChestType.NormalChest ? level : LevelOf(ChestType.NormalChest),
                kind == ChestType.EpicChest ? level : LevelOf(ChestType.EpicChest)
            );

    public static int LevelOf(ChestType kind) => PlayerState.GetChestLevel((int)kind);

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
        Action<int, ChestSource, string?, TransactionSource> add = kind switch
        {
            ChestType.NormalChest => PlayerState.AddNormalChests,
            ChestType.EpicChest => PlayerState.AddEpicChests,
            _ => PlayerState.AddMythicalChests,
        };
        add(amount, ChestSource.Buy, token, TransactionSource.Chest);
    }

    /// <summary>Opens an owned chest. Returns null if there is none.</summary>
    public static RewardList? OpenOwned(ChestType kind)
    {
        if (PlayerState.GetChests(kind) < 1)
            return null;
        RewardList items = new();
        AddToStock(kind, -1, items.BindingToken);
        return Open(kind, ChestOpening.Normal, items);
    }

    public static RewardList OpenFree(ChestType kind)
    {
        PlayerState.WriteTimestamp(
            FreeChestTimeKeys[(int)kind],
            TrustedTime.Instance.Now.AddHours(HoursBetweenFreeChests[(int)kind])
        );
        return Open(kind, ChestOpening.Video, new RewardList());
    }

    /// <summary>
    /// Adds the experience first, so that a new level already applies to this chest. Everything is granted at once; the
    /// reveal only shows it.
    /// </summary>
    static RewardList Open(ChestType kind, ChestOpening openType, RewardList items)
    {
        PlayerState.CountOpenedChest((int)kind);
        SaveData.AddInt(OpenedCountKeys[(int)kind], 1);
        // In random order, with a slot that holds a single item at the end.
        IEnumerable<ChestItem[]> slots = SlotsOf(kind, LevelOf(kind))
            .OrderBy(static slot => slot.Length == 1 ? 2 : GameRandom.Fraction);
        foreach (ChestItem[] slot in slots)
        {
            if (Draw(slot) is { } item)
                items.Grant(item.Id, item.DrawAmount(), TransactionSource.Chest);
        }
        ReportOpening(kind, openType, items.BindingToken);
        return items;
    }

    /// <summary>
    /// Draws the content of a slot. Returns null if the slot holds a single item and the draw misses its chance.
    /// </summary>
    static ChestItem? Draw(ChestItem[] slot)
    {
        float draw = GameRandom.Range(0f, 100f);
        foreach (ChestItem item in slot)
        {
            draw -= item.Percent;
            if (draw < 0)
                return item;
        }
        return slot.Length > 1 ? slot[^1] : null;
    }

    static void ReportOpening(ChestType kind, ChestOpening openType, string token)
    {
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogChestOpened(kind, openType, token);
        AnalyticsManager analytics = AnalyticsManager.Instance;
        Action report = kind switch
        {
            ChestType.NormalChest => analytics.ReportNormalChestOpened,
            ChestType.EpicChest => analytics.ReportEpicChestOpened,
            _ => analytics.ReportMythicalChestOpened,
        };
        report();
        ProgressSync.RequestSaveOfChanges(
            true,
            true,
            openType == ChestOpening.Video ? SaveUploadReason.ChestVideo : SaveUploadReason.ChestNormal + (int)kind
        );
        if (kind != ChestType.MythicalChest)
            NewbieEvents.AddQuestProgress(
                kind == ChestType.NormalChest ? NewbieQuest.Open_Rare_Chest : NewbieQuest.Open_Epic_Chest,
                1
            );
    }
}
