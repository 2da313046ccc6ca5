namespace Vantorix.Game;

/// <summary>
/// Subscriptions, which grant goods at once and more on every day of their term. They come in three tiers: a lower one
/// has a longer term, but fewer goods a day. A remote setting chooses the tier, and a running subscription keeps it.
/// </summary>
public static class Subscriptions
{
    /// <summary>Bonus on campaign gold with the gold subscription.</summary>
    public const int GoldBonusPercent = 20;

    /// <summary>Bonus on the experience of every battle with the battle subscription.</summary>
    public const int ExperienceBonusPercent = 20;

    /// <summary>Most crystals that the wheels after battles grant per day with the crystal subscription.</summary>
    public const int MaxDailyWheelCrystals = 5;

    const int BattleTermDays = 7;
    const int LegendaryTermDays = 30;

    /// <summary>For the gold and the crystal subscription.</summary>
    static readonly int[] TermDaysByTier = [30, 10, 7];

    /// <summary>What is different for each subscription.</summary>
    /// <param name="FlagKey">Key that is 1 from the first term on.</param>
    /// <param name="TierKey">Key of the tier of the current term. Empty if the subscription has no tiers.</param>
    /// <param name="PaidDaysKey">Key of the number of days that have been paid out.</param>
    /// <param name="InitialGoods">The goods that a new term grants at once.</param>
    /// <param name="DailyGoodsByTier">
    /// The goods of each day, by tier. If there is only one entry, it is for all tiers.
    /// </param>
    sealed record SubscriptionData(
        string FlagKey,
        string TierKey,
        string PaidDaysKey,
        string InitialGoods,
        string[] DailyGoodsByTier
    );

    static readonly Dictionary<SubscriptionKind, SubscriptionData> DataByKind = new()
    {
        [SubscriptionKind.GoldenSubscription] = new(
            FlagKey: "Golden_Subscription",
            TierKey: "TypeGoldSub",
            PaidDaysKey: "TotalDayInGoldSubscription",
            InitialGoods: "GOLD 20000",
            DailyGoodsByTier:
            [
                "GOLD 3000 ITEM_POWER 1 ITEM_SUPER 1",
                "GOLD 8000 ITEM_POWER 2 ITEM_SUPER 2",
                "GOLD 10000 ITEM_POWER 2 ITEM_SUPER 2",
            ]
        ),
        [SubscriptionKind.CrystalSubscription] = new(
            FlagKey: "Crystal_Subcription", // Saves contain this spelling
            TierKey: "TypeCrystalSub",
            PaidDaysKey: "TotalDayInCrystalSubscription",
            InitialGoods: "CRYSTAL 30",
            DailyGoodsByTier:
            [
                "CRYSTAL 5 ITEM_MISSILE 1 ITEM_SHIELD 1",
                "CRYSTAL 12 ITEM_MISSILE 2 ITEM_SHIELD 2",
                "CRYSTAL 15 ITEM_MISSILE 2 ITEM_SHIELD 2",
            ]
        ),
        [SubscriptionKind.LegendarySubscription] = new(
            FlagKey: "Legendary_Subscription",
            TierKey: "TypeLegendarySub",
            PaidDaysKey: "TotalDayInLegendarySubscription",
            InitialGoods: "MYTHICAL_CHEST 3 EPIC_CHEST 3 NORMAL_CHEST 3",
            DailyGoodsByTier: ["EPIC_CHEST 1 NORMAL_CHEST 1"]
        ),
        [SubscriptionKind.BattleSubscription] = new(
            FlagKey: SaveKeys.BattleSubscription,
            TierKey: "",
            PaidDaysKey: SaveKeys.BattleSubscriptionDays,
            InitialGoods: "",
            DailyGoodsByTier: []
        ),
    };

    /// <summary>The product of the store that starts each subscription.</summary>
    public static readonly IReadOnlyDictionary<SubscriptionKind, string> Products = new Dictionary<
        SubscriptionKind,
        string
    >
    {
        [SubscriptionKind.GoldenSubscription] = "subgold",
        [SubscriptionKind.CrystalSubscription] = "subcrystal",
        [SubscriptionKind.LegendarySubscription] = "sublegendary30",
        [SubscriptionKind.BattleSubscription] = "subbattle",
    };

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>
    /// Returns whether a term is running. The flag stays set after the term. So a clock that is wrong for a moment does
    /// not end a subscription.
    /// </summary>
    public static bool IsActive(SubscriptionKind kind) =>
        SaveData.GetInt(DataByKind[kind].FlagKey) == 1 && GetEndTime(kind) > Now;

    public static DateTime GetEndTime(SubscriptionKind kind) => PlayerValues.ReadTimestamp(GetEndTimeKey(kind), Now);

    static string GetEndTimeKey(SubscriptionKind kind) => StoredNames.Get(kind);

    public static int GetDaysLeft(SubscriptionKind kind) =>
        Math.Max(0, (int)Math.Ceiling((GetEndTime(kind) - Now).TotalDays));

    public static int GetTermDays(SubscriptionKind kind) =>
        kind switch
        {
            SubscriptionKind.BattleSubscription => BattleTermDays,
            SubscriptionKind.LegendarySubscription => LegendaryTermDays,
            _ => TermDaysByTier[GetTier(kind)],
        };

    /// <summary>Returns the tier of the running term, or that of a term that would start now.</summary>
    static int GetTier(SubscriptionKind kind)
    {
        string tierKey = DataByKind[kind].TierKey;
        return IsActive(kind) && tierKey != "" ? ClampTier(ProtectedData.Get(tierKey)) : TierOfNewTerms;
    }

    static int TierOfNewTerms => ClampTier(RemoteSettings.Instance.GetInt(RemoteSettingKey.subscription_controller));

    static int ClampTier(int tier) => Math.Clamp(tier, 0, TermDaysByTier.Length - 1);

    public static PackContents GetInitialGoods(SubscriptionKind kind) =>
        PackContents.Parse(DataByKind[kind].InitialGoods);

    public static PackContents GetDailyGoods(SubscriptionKind kind)
    {
        string[] goodsByTier = DataByKind[kind].DailyGoodsByTier;
        if (goodsByTier.Length == 0)
            return PackContents.Parse("");
        return PackContents.Parse(goodsByTier[Math.Min(GetTier(kind), goodsByTier.Length - 1)]);
    }

    /// <summary>Returns everything that a subscription grants until the end of its term.</summary>
    public static PackContents GetTotalGoods(SubscriptionKind kind) =>
        new(
            "",
            [
                .. GetInitialGoods(kind)
                    .Items.Concat(GetDailyGoods(kind).Multiply(GetTermDays(kind)).Items)
                    .GroupBy(static item => item.Name)
                    .Select(static goods => new PackItem(goods.Key, goods.Sum(static item => item.Amount))),
            ]
        );

    /// <summary>Starts a term and grants the goods of its first day.</summary>
    public static void StartTerm(SubscriptionKind kind, RewardList rewards)
    {
        SubscriptionData subscription = DataByKind[kind];
        PlayerValues.WriteTimestamp(GetEndTimeKey(kind), Now.AddDays(GetTermDays(kind)));
        SaveData.SetInt(subscription.FlagKey, 1);
        SaveData.SetInt(subscription.PaidDaysKey, 0);
        if (subscription.TierKey != "")
            ProtectedData.Set(subscription.TierKey, TierOfNewTerms);
        foreach (PackItem item in GetInitialGoods(kind).Items)
            item.Grant(rewards, TransactionSource.Subscription);
        rewards.AppendAll(GrantDailyGoods(kind, rewards.BindingToken));
    }

    static RewardList GrantDailyGoods(SubscriptionKind kind, string token)
    {
        PlayerValues.WriteTimestamp(GetLastPaymentKey(kind), Now);
        SaveData.AddInt(DataByKind[kind].PaidDaysKey, 1);
        return GetDailyGoods(kind).Grant(token, TransactionSource.Subscription);
    }

    static string GetLastPaymentKey(SubscriptionKind kind) => "TimeGet" + StoredNames.Get(kind);

    /// <summary>Grants the goods of the first subscription that has not paid today. Returns null if all have.</summary>
    public static (SubscriptionKind Kind, RewardList Rewards)? ClaimDailyGoods()
    {
        foreach (SubscriptionKind kind in DataByKind.Keys)
        {
            bool isDue =
                kind != SubscriptionKind.BattleSubscription
                && IsActive(kind)
                && PlayerValues.ReadTimestamp(GetLastPaymentKey(kind), Now).Date < Now.Date;
            if (!isDue)
                continue;
            RewardList rewards = GrantDailyGoods(kind, BindingTokens.Create());
            if (ProfileChangeLog.IsEnabled)
                ProfileChangeLog.Instance.LogDailySubscriptionReward((int)kind, rewards.BindingToken);
            return (kind, rewards);
        }
        return null;
    }

    public static string GetIcon(SubscriptionKind kind) =>
        kind switch
        {
            SubscriptionKind.GoldenSubscription => "icons/gold-pile",
            SubscriptionKind.CrystalSubscription => "icons/crystal-pile",
            SubscriptionKind.LegendarySubscription => "icons/chest-royal",
            _ => "icons/wheel",
        };

    /// <summary>
    /// Returns the benefits of a running subscription besides its goods. The gold bonus is left out for players who
    /// have bought doubled gold.
    /// </summary>
    public static IEnumerable<string> GetBenefits(SubscriptionKind kind) =>
        kind switch
        {
            SubscriptionKind.GoldenSubscription => BattleGold.IsDoubled
                ? []
                : [Localize("subscription_more_gold", GoldBonusPercent)],
            SubscriptionKind.CrystalSubscription => [Localize("subscription_wheel_crystals", MaxDailyWheelCrystals)],
            SubscriptionKind.BattleSubscription =>
            [
                Localize("subscription_free_spin"),
                .. ReviveOffers.CanChargeForFirstRevive
                    ? [Localize("subscription_free_revive")]
                    : Array.Empty<string>(),
                Localize("subscription_more_experience", ExperienceBonusPercent),
                Localize("vip_races", SurvivalPricing.SubscriptionFreeRaces),
            ],
            _ => [],
        };

    /// <summary>The subscription to suggest: another inactive one every day.</summary>
    public static SubscriptionKind Recommended
    {
        get
        {
            SubscriptionKind[] order =
            [
                SubscriptionKind.BattleSubscription,
                SubscriptionKind.GoldenSubscription,
                SubscriptionKind.CrystalSubscription,
                SubscriptionKind.LegendarySubscription,
            ];
            SubscriptionKind[] inactive = [.. order.Where(static kind => !IsActive(kind))];
            if (inactive.Length == 0)
                return SubscriptionKind.Nothing;
            return inactive[PlayHistory.GetDaysPlayed() % inactive.Length];
        }
    }
}
