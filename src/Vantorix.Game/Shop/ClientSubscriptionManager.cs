namespace Vantorix.Game;

/// <summary>
/// Subscriptions, which grant goods at once and more on every day of the term. The daily goods depend on the tier in
/// the remote settings when the term starts.
/// </summary>
public static class ClientSubscriptionManager
{
    /// <summary>A subscription: its storage keys, the goods granted at once, and the daily goods by tier.</summary>
    sealed record Kind(string Flag, string TierKey, string UsedKey, string AtOnce, params string[] Daily);

    const int BattleDays = 7;
    const int LegendaryDays = 30;

    static readonly int[] DaysByTier = [30, 10, 7];

    static readonly Dictionary<SubscriptionState, Kind> Kinds = new()
    {
        [SubscriptionState.GoldenSubscription] = new(
            "Golden_Subscription",
            "TypeGoldSub",
            "TotalDayInGoldSubscription",
            "GOLD 20000",
            "GOLD 3000 ITEM_POWER 1 ITEM_SUPER 1",
            "GOLD 8000 ITEM_POWER 2 ITEM_SUPER 2",
            "GOLD 10000 ITEM_POWER 2 ITEM_SUPER 2"
        ),
        [SubscriptionState.CrystalSubcription] = new(
            "Crystal_Subcription",
            "TypeCrystalSub",
            "TotalDayInCrystalSubscription",
            "CRYSTAL 30",
            "CRYSTAL 5 ITEM_MISSILE 1 ITEM_SHIELD 1",
            "CRYSTAL 12 ITEM_MISSILE 2 ITEM_SHIELD 2",
            "CRYSTAL 15 ITEM_MISSILE 2 ITEM_SHIELD 2"
        ),
        [SubscriptionState.LegendarySubscription] = new(
            "Legendary_Subscription",
            "TypeLegendarySub",
            "TotalDayInLegendarySubscription",
            "MYTHICAL_CHEST 3 EPIC_CHEST 3 NORMAL_CHEST 3",
            "EPIC_CHEST 1 NORMAL_CHEST 1"
        ),
        [SubscriptionState.BattleSubscription] = new(SaveKeys.SUB_BATTLE, "", SaveKeys.TOTAL_DAY_SUB_BATTLE, ""),
    };

    public static readonly IReadOnlyDictionary<SubscriptionState, string> Products = new Dictionary<
        SubscriptionState,
        string
    >
    {
        [SubscriptionState.GoldenSubscription] = "subgold",
        [SubscriptionState.CrystalSubcription] = "subcrystal",
        [SubscriptionState.LegendarySubscription] = "sublegendary30",
        [SubscriptionState.BattleSubscription] = "subbattle",
    };

    static DateTime Now => TrustedTime.Instance.Now;

    static int Tier => ClampTier(RemoteConfigManager.Instance.GetIntValue(RemoteConfigKey.subscription_controller));

    /// <summary>A running term keeps the tier with which it started.</summary>
    static int TierOf(SubscriptionState kind) =>
        IsActive(kind) && Kinds[kind].TierKey is { Length: > 0 } tierKey ? ClampTier(DecodeData.Get(tierKey)) : Tier;

    static int ClampTier(int tier) => Math.Clamp(tier, 0, DaysByTier.Length - 1);

    static string PaidKey(SubscriptionState kind) => "TimeGet" + kind;

    /// <summary>
    /// Compares the end date only and never clears the flag, so that a clock which is wrong for a moment does not end a
    /// subscription.
    /// </summary>
    public static bool IsActive(SubscriptionState kind) =>
        MGEncryptedData.GetInt(Kinds[kind].Flag) == 1 && EndOf(kind) > Now;

    public static DateTime EndOf(SubscriptionState kind) => ItemManager.ReadTimestamp(kind.ToString(), Now);

    public static int DaysOf(SubscriptionState kind) =>
        kind switch
        {
            SubscriptionState.BattleSubscription => BattleDays,
            SubscriptionState.LegendarySubscription => LegendaryDays,
            _ => DaysByTier[TierOf(kind)],
        };

    public static PackGoods InitialGoods(SubscriptionState kind) => PackGoods.Parse(Kinds[kind].AtOnce);

    public static PackGoods DailyGoods(SubscriptionState kind) => DailyGoodsAt(kind, TierOf(kind));

    /// <summary>Returns everything that a subscription grants until the end of its term.</summary>
    public static PackGoods TotalGoods(SubscriptionState kind) =>
        new(
            "",
            [
                .. InitialGoods(kind)
                    .Goods.Concat(DailyGoods(kind).Multiplied(DaysOf(kind)).Goods)
                    .GroupBy(static good => good.Name)
                    .Select(static goods => new PackItem(goods.Key, goods.Sum(static good => good.Amount))),
            ]
        );

    static PackGoods DailyGoodsAt(SubscriptionState kind, int tier)
    {
        string[] goodsByTier = Kinds[kind].Daily;
        return PackGoods.Parse(goodsByTier.Length == 0 ? "" : goodsByTier[Math.Min(tier, goodsByTier.Length - 1)]);
    }

    /// <summary>Starts a term and grants the goods of its first day.</summary>
    public static void Start(SubscriptionState kind, RewardList rewards)
    {
        Kind subscription = Kinds[kind];
        ItemManager.WriteTimestamp(kind.ToString(), Now.AddDays(DaysOf(kind)));
        MGEncryptedData.SetInt(subscription.Flag, 1);
        MGEncryptedData.SetInt(subscription.UsedKey, 0);
        if (subscription.TierKey != "")
            DecodeData.Set(subscription.TierKey, Tier);
        foreach (PackItem good in InitialGoods(kind).Goods)
            good.Grant(rewards, TransactionSource.Subscription);
        rewards.Add(GrantDailyGoods(kind, rewards.BindingToken));
    }

    static RewardList GrantDailyGoods(SubscriptionState kind, string token)
    {
        Kind subscription = Kinds[kind];
        ItemManager.WriteTimestamp(PaidKey(kind), Now);
        MGEncryptedData.AddInt(subscription.UsedKey, 1);
        int tier = subscription.TierKey == "" ? 0 : DecodeData.Get(subscription.TierKey);
        return DailyGoodsAt(kind, tier).Grant(token, TransactionSource.Subscription);
    }

    /// <summary>Grants the goods of the first subscription that has not paid today. Returns null if all have.</summary>
    public static (SubscriptionState Kind, RewardList Award)? ClaimDailyGoods()
    {
        foreach (SubscriptionState kind in Kinds.Keys)
        {
            bool isDue =
                kind != SubscriptionState.BattleSubscription
                && IsActive(kind)
                && ItemManager.ReadTimestamp(PaidKey(kind), Now).Date < Now.Date;
            if (!isDue)
                continue;
            RewardList award = GrantDailyGoods(kind, MGUtils.NewId_FromRandomLong());
            if (UpdateProfileBehaviour.ENABLED)
                UpdateProfileBehaviour.instance.OnClaimDailySubscription((int)kind, award.BindingToken);
            return (kind, award);
        }
        return null;
    }

    public static string PictureOf(SubscriptionState kind) =>
        kind switch
        {
            SubscriptionState.GoldenSubscription => "icons/gold-pile",
            SubscriptionState.CrystalSubcription => "icons/crystal-pile",
            SubscriptionState.LegendarySubscription => "icons/chest-royal",
            _ => "icons/wheel",
        };

    /// <summary>
    /// Bonuses in percent: on campaign gold with the gold subscription, and on the experience of every battle with the
    /// battle subscription.
    /// </summary>
    public const int GoldBonusPercent = 20;
    public const int ExperienceBonusPercent = 20;

    /// <summary>Most crystals that the wheels after battles grant per day with the crystal subscription.</summary>
    public const int MaxDailyWheelCrystals = 5;

    /// <summary>
    /// Returns the benefits of a running subscription besides its goods. The gold bonus is left out for players who
    /// have bought doubled gold.
    /// </summary>
    public static IEnumerable<string> BenefitsOf(SubscriptionState kind) =>
        kind switch
        {
            SubscriptionState.GoldenSubscription => GameManager.IsGoldDoubled
                ? []
                : [Localize("sub_more_gold", GoldBonusPercent)],
            SubscriptionState.CrystalSubcription => [Localize("sub_wheel_crystals", MaxDailyWheelCrystals)],
            SubscriptionState.BattleSubscription =>
            [
                Localize("sub_battle_wheel"),
                .. ReviveOffers.CanFirstReviveCost ? [Localize("sub_battle_revive")] : Array.Empty<string>(),
                Localize("sub_battle_experience", ExperienceBonusPercent),
                Localize("vip_races", SurvivalJoinCost.FreeTurnsOfSubscription),
            ],
            _ => [],
        };

    public static int DaysLeft(SubscriptionState kind) => Math.Max(0, (int)Math.Ceiling((EndOf(kind) - Now).TotalDays));

    /// <summary>
    /// The subscription to suggest: another inactive one every day, starting with the battle subscription.
    /// </summary>
    public static SubscriptionState Recommended
    {
        get
        {
            SubscriptionState[] order =
            [
                SubscriptionState.BattleSubscription,
                SubscriptionState.GoldenSubscription,
                SubscriptionState.CrystalSubcription,
                SubscriptionState.LegendarySubscription,
            ];
            SubscriptionState[] inactive = [.. order.Where(static kind => !IsActive(kind))];
            if (inactive.Length == 0)
                return SubscriptionState.Nothing;
            return inactive[ItemManager.GetDayTotalPlay() % inactive.Length];
        }
    }
}
