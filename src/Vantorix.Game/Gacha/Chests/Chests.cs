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
    /// <param name="SaveReason">The reason for saving the progress after one was opened.</param>
    /// <param name="Quest">The quest for which opening one counts.</param>
    sealed record KindRules(
        string TitleKey,
        string Picture,
        int CrystalPrice,
        int HoursBetweenFreeChests,
        string FreeChestTimeKey,
        string OpenedCountKey,
        SaveUploadReason SaveReason,
        SevenDaysQuestKind? Quest = null
    );

    /// <summary>All kinds, in the order of the page.</summary>
    static readonly OrderedDictionary<ChestType, KindRules> RulesByKind = new()
    {
        [ChestType.NormalChest] = new(
            "chest_normal",
            "icons/chest-silver",
            CrystalPrice: 7,
            HoursBetweenFreeChests: 24,
            SaveKeys.FreeNormalChestCooldownEnd,
            SaveKeys.NormalChestsOpened,
            SaveUploadReason.ChestNormal,
            SevenDaysQuestKind.OpenRareChest
        ),
        [ChestType.EpicChest] = new(
            "chest_epic",
            "icons/chest-royal",
            CrystalPrice: 20,
            HoursBetweenFreeChests: 72,
            SaveKeys.FreeEpicChestCooldownEnd,
            SaveKeys.EpicChestsOpened,
            SaveUploadReason.ChestEpic,
            SevenDaysQuestKind.OpenEpicChest
        ),
        [ChestType.MythicalChest] = new(
            "chest_mythical",
            "icons/chest-mythical",
            CrystalPrice: 50,
            HoursBetweenFreeChests: 168,
            SaveKeys.FreeMythicalChestCooldownEnd,
            SaveKeys.MythicalChestsOpened,
            SaveUploadReason.ChestMyth
        ),
    };

    public static IReadOnlyList<ChestType> Kinds => RulesByKind.Keys;

    public static string GetTitleKey(ChestType kind) => RulesByKind[kind].TitleKey;

    public static string GetPicture(ChestType kind) => RulesByKind[kind].Picture;

    public static int GetPrice(ChestType kind) => RulesByKind[kind].CrystalPrice;

    public static TimeSpan GetTimeUntilFreeChest(ChestType kind)
    {
        DateTime now = TrustedTime.Instance.Now;
        return PlayerValues.ReadTimestamp(RulesByKind[kind].FreeChestTimeKey, now) - now;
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

    public static int GetLevel(ChestType kind) => ItemStock.GetChestLevel(kind);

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
        ChangeStock(kind, 1, token);
    }

    /// <summary>
    /// Adds bought chests, or takes away opened ones. The log has no other source for those than the purchase.
    /// </summary>
    static void ChangeStock(ChestType kind, int amount, string token) =>
        ItemStock.AddChests(kind, amount, ChestSource.Buy, token, TransactionSource.Chest);

    /// <summary>Opens an owned chest. Returns null if there is none.</summary>
    public static RewardList? OpenOwned(ChestType kind)
    {
        if (ItemStock.GetChests(kind) < 1)
            return null;
        RewardList rewards = new();
        ChangeStock(kind, -1, rewards.BindingToken);
        return Open(kind, isFree: false, rewards);
    }

    public static RewardList OpenFree(ChestType kind)
    {
        KindRules rules = RulesByKind[kind];
        PlayerValues.WriteTimestamp(
            rules.FreeChestTimeKey,
            TrustedTime.Instance.Now.AddHours(rules.HoursBetweenFreeChests)
        );
        return Open(kind, isFree: true, new RewardList());
    }

    /// <summary>
    /// Draws the contents of a chest and adds them to the items. Everything is granted at once; the reveal only shows
    /// it.
    /// </summary>
    static RewardList Open(ChestType kind, bool isFree, RewardList rewards)
    {
        KindRules rules = RulesByKind[kind];
        // This chest counts first, so that a level reached with it already applies to its contents.
        ItemStock.CountOpenedChest(kind);
        SaveData.AddInt(rules.OpenedCountKey, 1);
        // In random order, with a slot that holds a single item at the end.
        IEnumerable<ChestItem[]> slots = GetSlots(kind, GetLevel(kind))
            .OrderBy(static slot => slot.Length == 1 ? 2 : GameRandom.Fraction);
        foreach (ChestItem[] slot in slots)
        {
            if (PickItem(slot) is { } item)
                rewards.Grant(item.Id, item.PickAmount(), TransactionSource.Chest);
        }
        ReportOpening(kind, isFree, rewards.BindingToken);
        SaveUploadReason reason = isFree ? SaveUploadReason.ChestVideo : rules.SaveReason;
        ProgressSync.RequestSave(isUrgent: true, reason);
        if (rules.Quest is { } quest)
            MilestoneRewards.AddQuestProgress(quest, 1);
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

    static void ReportOpening(ChestType kind, bool isFree, string token)
    {
        // Free rewards are called videos in the log.
        ChestOpening opening = isFree ? ChestOpening.Video : ChestOpening.Normal;
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogChestOpened(kind, opening, token);
        switch (kind)
        {
            case ChestType.NormalChest:
                AnalyticsManager.Instance.ReportNormalChestOpened();
                break;
            case ChestType.EpicChest:
                AnalyticsManager.Instance.ReportEpicChestOpened();
                break;
            default:
                AnalyticsManager.Instance.ReportMythicalChestOpened();
                break;
        }
    }
}
