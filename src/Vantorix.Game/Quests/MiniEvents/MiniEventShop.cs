using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The small shop of a mini event. The first bundle is free, the others cost crystals. Each has a daily limit.
/// </summary>
/// <param name="boughtToday">Returns how often a bundle was bought today.</param>
/// <param name="report">Logs a purchase: the index of the bundle, and the token of the payment.</param>
sealed class MiniEventShop(
    FreeRewardPlace placement,
    string cooldownKey,
    Func<int, int> boughtToday,
    Action<int> countPurchase,
    PaymentPurpose purpose,
    Action<int, string?> report,
    MiniEventShop.Bundle[] bundles
)
{
    const int SecondsBetweenFreeBundles = 300;

    /// <param name="Limit">How often the bundle can be bought in a day.</param>
    /// <param name="Crystals">The price; 0 for the free bundle.</param>
    /// <param name="Goods">Returns the contents. Some are drawn again for each purchase.</param>
    /// <param name="Shown">The goods that the shop shows.</param>
    public sealed record Bundle(int Limit, int Crystals, Func<PackContents> Goods, string Shown)
    {
        public Bundle(int limit, int crystals, string goods)
            : this(limit, crystals, () => PackContents.Parse(goods), goods) { }

        /// <summary>Whether the bundle contains only one of the goods that it shows.</summary>
        public bool IsRandomPick { get; init; }
    }

    public static readonly MiniEventShop Bosses = new(
        FreeRewardPlace.MiniEventBoss,
        SaveKeys.BossEventGiftCooldownEnd,
        OfferCounters.GetBossBundlesBoughtToday,
        OfferCounters.CountBossBundle,
        PaymentPurpose.BossEvent,
        static (entry, token) => ProfileChangeLog.Instance.LogHunterShopPurchase(entry, token),
        [
            new(limit: 5, crystals: 0, "BOSS_MEDAL 30 ENERGY 10"),
            new(limit: 10, crystals: 20, "BOSS_MEDAL 120 RANDOM_EVOLVE_STONE 1"),
            new(limit: 5, crystals: 50, "BOSS_MEDAL 320 HEXTECH_KEY_PIECE 2"),
            new(limit: 3, crystals: 50, "BOSS_MEDAL 320 PIECE 1"),
        ]
    );

    public static readonly MiniEventShop Stones = new(
        FreeRewardPlace.MiniEventStone,
        SaveKeys.StoneEventGiftCooldownEnd,
        OfferCounters.GetStoneBundlesBoughtToday,
        OfferCounters.CountStoneBundle,
        PaymentPurpose.StoneEvent,
        static (entry, token) => ProfileChangeLog.Instance.LogStoneEventExchange(entry, token),
        [
            new(
                Limit: 7,
                Crystals: 0,
                Goods: static () => PackContents.Parse(PickFreeStoneBundle()),
                Shown: "RANDOM_EVOLVE_STONE 0 CRYSTAL 0 GOLD 0"
            )
            {
                IsRandomPick = true,
            },
            new(limit: 6, crystals: 20, "RANDOM_EVOLVE_STONE 1 TICKET_MATRIX 1"),
            new(limit: 5, crystals: 50, "RANDOM_EVOLVE_STONE 2 TICKET_MINISHIP 3"),
            new(limit: 4, crystals: 100, "RANDOM_EVOLVE_STONE 4 PIECE 2"),
            new(limit: 3, crystals: 150, "RANDOM_EVOLVE_STONE 6 MYTHICAL_CHEST 3"),
        ]
    );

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

    public IReadOnlyList<Bundle> Bundles => bundles;

    public int GetPurchasesLeftToday(int index) => Math.Max(0, bundles[index].Limit - boughtToday(index));

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>Time until the next free bundle. Setting the clock back does not make it longer.</summary>
    public TimeSpan FreeBundleCooldown
    {
        get
        {
            TimeSpan left = Counters.ReadTimestamp(cooldownKey, Now) - Now;
            bool isWaiting = left > TimeSpan.Zero && left.TotalSeconds <= SecondsBetweenFreeBundles;
            return isWaiting ? left : TimeSpan.Zero;
        }
    }

    public bool HasFreeBundle => GetPurchasesLeftToday(0) > 0 && FreeBundleCooldown == TimeSpan.Zero;

    /// <summary>Reports to analytics that a free bundle was offered. Called when the player opens the shop.</summary>
    public void ReportFreeBundleOffer()
    {
        if (HasFreeBundle)
            AnalyticsManager.Instance.FreeRewards.ReportOffer(placement);
    }

    /// <summary>Buys a bundle. Tells the player if crystals are missing.</summary>
    public void Buy(int index, Action<RewardList> done)
    {
        if (GetPurchasesLeftToday(index) == 0)
            return;
        int crystals = bundles[index].Crystals;
        if (crystals == 0)
        {
            if (HasFreeBundle)
                FreeRewards.GrantIfEnabled(GiveFreeBundle(done), placement);
            return;
        }
        if (Purchase.TryPay(new Price(Crystals: crystals), purpose) is { } token)
            done(GiveBundle(index, token));
    }

    IEnumerator GiveFreeBundle(Action<RewardList> done)
    {
        if (!HasFreeBundle)
            yield break;
        Counters.WriteTimestamp(cooldownKey, Now.AddSeconds(SecondsBetweenFreeBundles));
        done(GiveBundle(0, BindingTokens.Create()));
    }

    RewardList GiveBundle(int index, string token)
    {
        countPurchase(index);
        if (ProfileChangeLog.IsEnabled)
            report(index, token);
        return bundles[index].Goods().Grant(token, purpose.Source);
    }
}
