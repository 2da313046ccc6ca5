namespace Vantorix.Game;

/// <summary>
/// Sells and opens chests. Each kind is also free once in a while, and has a level that rises with every few openings.
/// </summary>
public static class Chests
{
    /// <param name="TitleKey">Text key of the name.</param>
    /// <param name="Picture">Sprite of the closed chest. The open one has the same name with "-open".</param>
    /// <param name="FreeChestTimeKey">Key of the time at which the next free chest is ready.</param>
    /// <param name="OpenedCountKey">Key of the number of chests opened so far.</param>
    sealed record KindRules(
        string TitleKey,
        string Picture,
        int CrystalPrice,
        int HoursBetweenFreeChests,
        string FreeChestTimeKey,
        string OpenedCountKey
    );

    /// <summary>All kinds, in the order of the page.</summary>
    static readonly OrderedDictionary<ChestType, KindRules> RulesByKind = new()
    {
        [ChestType.NormalChest] = new(
            "txt_normal_chest",
            "icons/chest-silver",
            CrystalPrice: 7,
            HoursBetweenFreeChests: 24,
            SaveKeys.FreeNormalChestTime,
            SaveKeys.NormalChestsOpened
        ),
        [ChestType.EpicChest] = new(
            "txt_epic_chest",
            "icons/chest-royal",
            CrystalPrice: 20,
            HoursBetweenFreeChests: 72,
            SaveKeys.FreeEpicChestTime,
            SaveKeys.EpicChestsOpened
        ),
        [ChestType.MythicalChest] = new(
            "chest_mythical",
            "icons/chest-mythical",
            CrystalPrice: 50,
            HoursBetweenFreeChests: 168,
            SaveKeys.FreeMythicalChestTime,
            SaveKeys.MythicalChestsOpened
        ),
    };

    public static IReadOnlyList<ChestType> Kinds => RulesByKind.Keys;

    public static string GetTitleKey(ChestType kind) => RulesByKind[kind].TitleKey;

    public static string GetPicture(ChestType kind) => RulesByKind[kind].Picture;

    public static int GetPrice(ChestType kind) => RulesByKind[kind].CrystalPrice;

    public static TimeSpan GetTimeUntilFreeChest(ChestType kind)
    {
        DateTime now = TrustedTime.Instance.Now;
        return Counters.ReadTimestamp(RulesByKind[kind].FreeChestTimeKey, now) - now;
    }

    /// <summary>The number of chest kinds that can be opened because the player owns one or has a free one.</summary>
    public static int OpenableKindCount =>
        Kinds.Count(static kind => ItemStock.GetChests(kind) > 0 || GetTimeUntilFreeChest(kind) <= TimeSpan.Zero);

    /// <summary>
    /// Returns the slots that a chest has at that level. Those of normal and epic chests also depend on the current
    /// level of the other one.
    /// </summary>
    public static IReadOnlyList<ChestItem[]> GetSlots(ChestType kind, int level) =>
        kind switch
        {
            ChestType.MythicalChest => ChestOdds.GetMythicalSlots(level),
            ChestType.NormalChest => ChestOdds.GetSlots(kind, level, GetLevel(ChestType.EpicChest)),
            _ => ChestOdds.GetSlots(kind, GetLevel(ChestType.NormalChest), level),
        };

    public static int GetLevel(ChestType kind) => ItemStock.GetChestLevel((int)kind);

    public static void Buy(ChestType kind)
    {
        string token = BindingTokens.Create();
        if (!Wallet.TryPay(GetPrice(kind), CrystalUse.BuyChest, token, TransactionSource.Chest))
        {
            PurchasePopup.OfferMissingCrystals(GetPrice(kind));
            return;
        }
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogChestPurchase(kind, token);
        AddToStock(kind, 1, token);
    }

    static void AddToStock(ChestType kind, int amount, string token) =>
        ItemStock.AddChests(kind, amount, ChestSource.Buy, token, TransactionSource.Chest);

    /// <summary>Opens an owned chest. Returns null if there is none.</summary>
    public static RewardList? OpenOwned(ChestType kind)
    {
        if (ItemStock.GetChests(kind) < 1)
            return null;
        RewardList rewards = new();
        AddToStock(kind, -1, rewards.BindingToken);
        return Open(kind, ChestOpening.Normal, rewards);
    }

    public static RewardList OpenFree(ChestType kind)
    {
        KindRules rules = RulesByKind[kind];
        Counters.WriteTimestamp(
            rules.FreeChestTimeKey,
            TrustedTime.Instance.Now.AddHours(rules.HoursBetweenFreeChests)
        );
        return Open(kind, ChestOpening.Video, new RewardList());
    }

    /// <summary>
    /// Draws the contents of a chest and adds them to the items. Everything is granted at once; the reveal only shows
    /// it.
    /// </summary>
    static RewardList Open(ChestType kind, ChestOpening opening, RewardList rewards)
    {
        // This chest counts first, so that a level reached with it already applies to its contents.
        ItemStock.CountOpenedChest((int)kind);
        SaveData.AddInt(RulesByKind[kind].OpenedCountKey, 1);
        // In random order, with a slot that holds a single item at the end.
        IEnumerable<ChestItem[]> slots = GetSlots(kind, GetLevel(kind))
            .OrderBy(static slot => slot.Length == 1 ? 2 : GameRandom.Fraction);
        foreach (ChestItem[] slot in slots)
        {
            if (PickItem(slot) is { } item)
                rewards.Grant(item.Id, item.PickAmount(), TransactionSource.Chest);
        }
        ReportOpening(kind, opening, rewards.BindingToken);
        return rewards;
    }

    /// <summary>
    /// Draws the content of a slot. Returns null if the slot holds a single item and the draw misses its chance.
    /// </summary>
    static ChestItem? PickItem(ChestItem[] slot)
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
        SevenDaysQuestKind? quest = null;
        switch (kind)
        {
            case ChestType.NormalChest:
                AnalyticsManager.Instance.ReportNormalChestOpened();
                reason = SaveUploadReason.ChestNormal;
                quest = SevenDaysQuestKind.OpenRareChest;
                break;
            case ChestType.EpicChest:
                AnalyticsManager.Instance.ReportEpicChestOpened();
                reason = SaveUploadReason.ChestEpic;
                quest = SevenDaysQuestKind.OpenEpicChest;
                break;
            default:
                AnalyticsManager.Instance.ReportMythicalChestOpened();
                reason = SaveUploadReason.ChestMyth;
                break;
        }
        if (opening == ChestOpening.Video)
            reason = SaveUploadReason.ChestVideo;
        ProgressSync.RequestSave(canWait: true, isForced: true, reason);
        if (quest != null)
            MilestoneRewards.AddQuestProgress(quest.Value, 1);
    }
}
