using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The small shop of a mini event. The first bundle is free, the others cost crystals. Each has a daily limit.
/// </summary>
sealed class MiniEventShop
{
    const int SecondsBetweenFreeBundles = 300;

    /// <param name="Limit">How often the bundle can be bought in a day.</param>
    /// <param name="Crystals">The price; 0 for the free bundle.</param>
    /// <param name="Goods">Names and amounts of the goods, such as "CRYSTAL 5 GOLD 1000".</param>
    public sealed record Bundle(int Limit, int Crystals, string Goods)
    {
        /// <summary>
        /// Draws the contents of a bundle that has only one of its goods. Null if a bundle contains all of them.
        /// </summary>
        public Func<string>? PickGoods { get; init; }

        public PackContents CreateContents() => PackContents.Parse(PickGoods?.Invoke() ?? Goods);
    }

    public static readonly MiniEventShop Bosses = new()
    {
        FreeBundlePlace = FreeRewardPlace.MiniEventBoss,
        CooldownKey = SaveKeys.BossEventGiftCooldownEnd,
        GetBoughtToday = OfferCounters.GetBossBundlesBoughtToday,
        CountPurchase = OfferCounters.CountBossBundlePurchase,
        Purpose = PaymentPurpose.BossEvent,
        LogPurchase = static (index, token) => ProfileChangeLog.Instance.LogHunterShopPurchase(index, token),
        Bundles =
        [
            new(Limit: 5, Crystals: 0, "BOSS_MEDAL 30 ENERGY 10"),
            new(Limit: 10, Crystals: 20, "BOSS_MEDAL 120 RANDOM_EVOLVE_STONE 1"),
            new(Limit: 5, Crystals: 50, "BOSS_MEDAL 320 HEXTECH_KEY_PIECE 2"),
            new(Limit: 3, Crystals: 50, "BOSS_MEDAL 320 PIECE 1"),
        ],
    };

    public static readonly MiniEventShop Stones = new()
    {
        FreeBundlePlace = FreeRewardPlace.MiniEventStone,
        CooldownKey = SaveKeys.StoneEventGiftCooldownEnd,
        GetBoughtToday = OfferCounters.GetStoneBundlesBoughtToday,
        CountPurchase = OfferCounters.CountStoneBundlePurchase,
        Purpose = PaymentPurpose.StoneEvent,
        LogPurchase = static (index, token) => ProfileChangeLog.Instance.LogStoneEventExchange(index, token),
        Bundles =
        [
            new(Limit: 7, Crystals: 0, "RANDOM_EVOLVE_STONE 0 CRYSTAL 0 GOLD 0") { PickGoods = PickFreeStoneBundle },
            new(Limit: 6, Crystals: 20, "RANDOM_EVOLVE_STONE 1 TICKET_MATRIX 1"),
            new(Limit: 5, Crystals: 50, "RANDOM_EVOLVE_STONE 2 TICKET_MINISHIP 3"),
            new(Limit: 4, Crystals: 100, "RANDOM_EVOLVE_STONE 4 PIECE 2"),
            new(Limit: 3, Crystals: 150, "RANDOM_EVOLVE_STONE 6 MYTHICAL_CHEST 3"),
        ],
    };

    /// <summary>Where the free bundle is offered, for the statistics.</summary>
    public required FreeRewardPlace FreeBundlePlace { get; init; }

    /// <summary>Key of the time from which the next free bundle is ready.</summary>
    public required string CooldownKey { get; init; }

    /// <summary>Returns how often the bundle with this index was bought today.</summary>
    public required Func<int, int> GetBoughtToday { get; init; }

    public required Action<int> CountPurchase { get; init; }

    public required PaymentPurpose Purpose { get; init; }

    /// <summary>Logs a purchase: the index of the bundle, and the token of the payment.</summary>
    public required Action<int, string?> LogPurchase { get; init; }

    public required IReadOnlyList<Bundle> Bundles { get; init; }

    /// <summary>Draws a stone, crystals or gold.</summary>
    static string PickFreeStoneBundle()
    {
        int percent = GameRandom.Range(0, 100);
        return percent switch
        {
            < 25 => "RANDOM_EVOLVE_STONE 1",
            < 60 => "CRYSTAL " + GameRandom.Range(1, 3),
            _ => "GOLD " + 100 * GameRandom.Range(10, 31),
        };
    }

    public int GetPurchasesLeftToday(int index) => Math.Max(0, Bundles[index].Limit - GetBoughtToday(index));

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>Time until the next free bundle. Setting the clock back does not make it longer.</summary>
    public TimeSpan FreeBundleCooldown
    {
        get
        {
            TimeSpan left = PlayerValues.ReadTimestamp(CooldownKey, Now) - Now;
            bool isWaiting = left > TimeSpan.Zero && left.TotalSeconds <= SecondsBetweenFreeBundles;
            return isWaiting ? left : TimeSpan.Zero;
        }
    }

    public bool HasFreeBundle => GetPurchasesLeftToday(0) > 0 && FreeBundleCooldown == TimeSpan.Zero;

    /// <summary>Reports to analytics that a free bundle was offered. Called when the player opens the shop.</summary>
    public void ReportFreeBundleOffer()
    {
        if (HasFreeBundle)
            AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeBundlePlace);
    }

    /// <summary>Buys a bundle. Tells the player if crystals are missing.</summary>
    public void Buy(int index, Action<RewardList> done)
    {
        if (GetPurchasesLeftToday(index) == 0)
            return;
        int crystals = Bundles[index].Crystals;
        if (crystals == 0)
        {
            if (HasFreeBundle)
                FreeRewards.GrantIfEnabled(GiveFreeBundle(done), FreeBundlePlace);
            return;
        }
        if (Purchase.TryPay(new Price(Crystals: crystals), Purpose) is { } token)
            done(GiveBundle(index, token));
    }

    IEnumerator GiveFreeBundle(Action<RewardList> done)
    {
        if (!HasFreeBundle)
            yield break;
        PlayerValues.WriteTimestamp(CooldownKey, Now.AddSeconds(SecondsBetweenFreeBundles));
        done(GiveBundle(0, BindingTokens.Create()));
    }

    RewardList GiveBundle(int index, string token)
    {
        CountPurchase(index);
        if (ProfileChangeLog.IsEnabled)
            LogPurchase(index, token);
        return Bundles[index].CreateContents().Grant(token, Purpose.Source);
    }
}
