using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The small shop of a mini event. The first bundle costs a video, the others cost crystals. Each has a daily limit.
/// </summary>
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

    /// <summary>Goods is a function, because some goods are drawn again for each purchase.</summary>
    public sealed record Bundle(int Limit, int Crystals, Func<PackGoods> Goods, string Shown)
    {
        public Bundle(int limit, int crystals, string goods)
            : this(limit, crystals, () => PackGoods.Parse(goods), goods) { }

        /// <summary>Whether the bundle contains only one of the goods that it shows.</summary>
        public bool IsRandomPick { get; init; }
    }

    public static readonly MiniEventShop Bosses = new(
        FreeRewardPlace.MiniEventBoss,
        SaveKeys.BossEventGiftCooldownEnd,
        PlayerState.GetHunterExchangesToday,
        PlayerState.CountHunterExchange,
        PaymentPurpose.BossEvent,
        static (entry, token) => ProfileChangeLog.Instance.LogHunterShopPurchase(entry, token),
        [
            new(5, 0, "BOSS_MEDAL 30 ENERGY 10"),
            new(10, 20, "BOSS_MEDAL 120 RANDOM_EVOLVE_STONE 1"),
            new(5, 50, "BOSS_MEDAL 320 HEXTECH_KEY_PIECE 2"),
            new(3, 50, "BOSS_MEDAL 320 PIECE 1"),
        ]
    );

    public static readonly MiniEventShop Stones = new(
        FreeRewardPlace.MiniEventStone,
        SaveKeys.StoneEventGiftCooldownEnd,
        PlayerState.GetStoneExchangesToday,
        PlayerState.CountStoneExchange,
        PaymentPurpose.StoneEvent,
        static (entry, token) => ProfileChangeLog.Instance.LogStoneEventExchange(entry, token),
        [
            new(7, 0, static () => PackGoods.Parse(DrawFreeStoneBundle()), "RANDOM_EVOLVE_STONE 0 CRYSTAL 0 GOLD 0")
            {
                IsRandomPick = true,
            },
            new(6, 20, "RANDOM_EVOLVE_STONE 1 TICKET_MATRIX 1"),
            new(5, 50, "RANDOM_EVOLVE_STONE 2 TICKET_MINISHIP 3"),
            new(4, 100, "RANDOM_EVOLVE_STONE 4 PIECE 2"),
            new(3, 150, "RANDOM_EVOLVE_STONE 6 MYTHICAL_CHEST 3"),
        ]
    );

    static string DrawFreeStoneBundle() =>
        GameRandom.Range(0, 100) switch
        {
            < 25 => "RANDOM_EVOLVE_STONE 1",
            < 60 => "CRYSTAL " + GameRandom.Range(1, 3),
            _ => "GOLD " + 100 * GameRandom.Range(10, 31),
        };

    public IReadOnlyList<Bundle> Bundles => bundles;

    public int PurchasesLeftToday(int entry) => Math.Max(0, bundles[entry].Limit - boughtToday(entry));

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>Time until the next video. Setting the clock back does not make it longer.</summary>
    public TimeSpan FreeBundleCooldown
    {
        get
        {
            TimeSpan left = PlayerState.ReadTimestamp(cooldownKey, Now) - Now;
            bool isWaiting = left > TimeSpan.Zero && left.TotalSeconds <= SecondsBetweenFreeBundles;
            return isWaiting ? left : TimeSpan.Zero;
        }
    }

    public bool HasFreeBundle => PurchasesLeftToday(0) > 0 && FreeBundleCooldown == TimeSpan.Zero;

    /// <summary>Call this when the player opens the shop. It reports to analytics that a video was offered.</summary>
    public void ReportFreeBundleOffer()
    {
        if (HasFreeBundle)
            AnalyticsManager.Instance.ReportFreeRewardOffer(placement);
    }

    /// <summary>Buys a bundle. Tells the player if crystals are missing.</summary>
    public void Buy(int entry, Action<RewardList> done)
    {
        if (PurchasesLeftToday(entry) == 0)
            return;
        if (bundles[entry].Crystals > 0)
        {
            if (Purchase.TryPay(new Price(Crystals: bundles[entry].Crystals), purpose) is { } token)
                done(GiveBundle(entry, token));
        }
        else if (HasFreeBundle)
        {
            FreeRewards.GrantIfEnabled(GiveFreeBundle(done), placement);
        }
    }

    IEnumerator GiveFreeBundle(Action<RewardList> done)
    {
        if (!HasFreeBundle)
            yield break;
        PlayerState.WriteTimestamp(cooldownKey, Now.AddSeconds(SecondsBetweenFreeBundles));
        done(GiveBundle(0, GameUtilities.NewActionToken()));
    }

    RewardList GiveBundle(int entry, string token)
    {
        countPurchase(entry);
        if (ProfileChangeLog.IsEnabled)
            report(entry, token);
        return bundles[entry].Goods().Grant(token, purpose.Source);
    }
}
