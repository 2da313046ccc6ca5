namespace Vantorix.Game;

/// <summary>Opens chests: owned ones, bought ones, and free ones at fixed intervals.</summary>
public static class Chests
{
    public static readonly TypeChest[] Kinds = [TypeChest.NormalChest, TypeChest.EpicChest, TypeChest.MythicalChest];

    /// <summary>In crystals.</summary>
    static readonly int[] Prices = [7, 20, 50];

    static readonly int[] HoursBetweenVideos = [24, 72, 168];
    static readonly string[] ReadyKeys =
    [
        SaveKeys.TIME_VIDEO_NORMAL_CHEST,
        SaveKeys.TIME_VIDEO_EPIC_CHEST,
        SaveKeys.TIME_VIDEO_MYTHICAL_CHEST,
    ];
    static readonly string[] CountKeys =
    [
        SaveKeys.COUNT_OPEN_NORMAL,
        SaveKeys.COUNT_OPEN_EPIC,
        SaveKeys.COUNT_OPEN_MYTHICAL,
    ];

    public static int PriceOf(TypeChest kind) => Prices[(int)kind];

    public static TimeSpan TimeUntilVideo(TypeChest kind)
    {
        DateTime now = TrustedTime.Instance.Now;
        return ItemManager.ReadTimestamp(ReadyKeys[(int)kind], now) - now;
    }

    /// <summary>The number of chest kinds that can be opened because the player owns one or has a free one.</summary>
    public static int Waiting =>
        Kinds.Count(static kind => ItemManager.GetChest(kind) > 0 || TimeUntilVideo(kind) <= TimeSpan.Zero);

    public static IReadOnlyList<ChestItem[]> SlotsOf(TypeChest kind, int level) =>
        kind == TypeChest.MythicalChest
            ? ChestOdds.MythicalSlots(level)
            : ChestOdds.SlotsOf(
                kind,
                kind == TypeChest.NormalChest ? level : LevelOf(TypeChest.NormalChest),
                kind == TypeChest.EpicChest ? level : LevelOf(TypeChest.EpicChest)
            );

    public static int LevelOf(TypeChest kind) => ItemManager.GetLevelChest((int)kind);

    public static void Buy(TypeChest kind)
    {
        string token = MGUtils.NewId_FromRandomLong();
        if (!Wallet.TryPay(PriceOf(kind), SpendCrystal.BuyChest, token, TransactionSource.Chest))
        {
            UIDialogBuyItem.ShowNotEnoughCrystal(PriceOf(kind));
            return;
        }
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnBuyChest(kind, token);
        Add(kind, 1, token);
    }

    static void Add(TypeChest kind, int amount, string token)
    {
        Action<int, CollectChest, string?, TransactionSource> add = kind switch
        {
            TypeChest.NormalChest => ItemManager.AddNormalChest,
            TypeChest.EpicChest => ItemManager.AddEpicChest,
            _ => ItemManager.AddMythicalChest,
        };
        add(amount, CollectChest.Buy, token, TransactionSource.Chest);
    }

    /// <summary>Opens an owned chest. Returns null if there is none.</summary>
    public static RewardList? OpenOwned(TypeChest kind)
    {
        if (ItemManager.GetChest(kind) < 1)
            return null;
        RewardList items = new();
        Add(kind, -1, items.BindingToken);
        return Open(kind, TypeOpenChest.Normal, items);
    }

    public static RewardList OpenForVideo(TypeChest kind)
    {
        ItemManager.WriteTimestamp(
            ReadyKeys[(int)kind],
            TrustedTime.Instance.Now.AddHours(HoursBetweenVideos[(int)kind])
        );
        return Open(kind, TypeOpenChest.Video, new RewardList());
    }

    /// <summary>
    /// Adds the experience first, so that a new level already applies to this chest. Everything is granted at once; the
    /// reveal only shows it.
    /// </summary>
    static RewardList Open(TypeChest kind, TypeOpenChest openType, RewardList items)
    {
        ItemManager.AddEXPChest((int)kind);
        MGEncryptedData.AddInt(CountKeys[(int)kind], 1);
        // In random order, with a slot that holds a single item at the end.
        IEnumerable<ChestItem[]> slots = SlotsOf(kind, LevelOf(kind))
            .OrderBy(static slot => slot.Length == 1 ? 2 : Rng.Value);
        foreach (ChestItem[] slot in slots)
        {
            if (Draw(slot) is { } item)
                items.Grant(item.Id, item.DrawAmount(), TransactionSource.Chest);
        }
        Report(kind, openType, items.BindingToken);
        return items;
    }

    /// <summary>
    /// Draws the content of a slot. Returns null if the slot holds a single item and the draw misses its chance.
    /// </summary>
    static ChestItem? Draw(ChestItem[] slot)
    {
        float draw = Rng.Range(0f, 100f);
        foreach (ChestItem item in slot)
        {
            draw -= item.Percent;
            if (draw < 0)
                return item;
        }
        return slot.Length > 1 ? slot[^1] : null;
    }

    static void Report(TypeChest kind, TypeOpenChest openType, string token)
    {
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnOpenChest(kind, openType, token);
        AnalyticsManager analytics = AnalyticsManager.Instance;
        Action report = kind switch
        {
            TypeChest.NormalChest => analytics.ChestNormalOpen,
            TypeChest.EpicChest => analytics.ChestEpicOpen,
            _ => analytics.ChestMythicalOpen,
        };
        report();
        SyncGameManager.SaveBatchData(
            true,
            true,
            openType == TypeOpenChest.Video ? SendSaveReason.ChestVideo : SendSaveReason.ChestNormal + (int)kind
        );
        if (kind != TypeChest.MythicalChest)
            NewbieEventManager.CompleteQuest(
                kind == TypeChest.NormalChest ? NewbieQuest.Open_Rare_Chest : NewbieQuest.Open_Epic_Chest,
                1
            );
    }
}
