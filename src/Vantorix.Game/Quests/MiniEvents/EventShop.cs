using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The small shop of a mini event. The first bundle costs a video, the others cost crystals. Each has a daily limit.
/// </summary>
sealed class EventShop(
    PlacementName placement,
    string cooldownKey,
    Func<int, int> boughtToday,
    Action<int> countPurchase,
    PaymentPurpose purpose,
    Action<int, string?> report,
    EventShop.Bundle[] bundles
)
{
    const int SecondsBetweenVideos = 300;

    /// <summary>Goods is a function, because some goods are drawn again for each purchase.</summary>
    public sealed record Bundle(int Limit, int Crystals, Func<PackGoods> Goods, string Shown)
    {
        public Bundle(int limit, int crystals, string goods)
            : this(limit, crystals, () => PackGoods.Parse(goods), goods) { }

        /// <summary>Whether the bundle contains only one of the goods that it shows.</summary>
        public bool IsRandomPick { get; init; }
    }

    public static readonly EventShop Bosses = new(
        PlacementName.MiniEventBoss,
        SaveKeys.VIDEO_EVENT_BOSS_CD,
        ItemManager.GetRemainHunterToday,
        ItemManager.AddRemainHunterToday,
        PaymentPurpose.BossEvent,
        static (entry, token) => UpdateProfileBehaviour.instance.OnBuyHunterShop(entry, token),
        [
            new(5, 0, "BOSS_MEDAL 30 ENERGY 10"),
            new(10, 20, "BOSS_MEDAL 120 RANDOM_EVOLVE_STONE 1"),
            new(5, 50, "BOSS_MEDAL 320 HEXTECH_KEY_PIECE 2"),
            new(3, 50, "BOSS_MEDAL 320 PIECE 1"),
        ]
    );

    public static readonly EventShop Stones = new(
        PlacementName.MiniEventStone,
        SaveKeys.VIDEO_EVENT_STONE_CD,
        ItemManager.GetRemainStoneEventToday,
        ItemManager.AddRemainStoneEventToday,
        PaymentPurpose.StoneEvent,
        static (entry, token) => UpdateProfileBehaviour.instance.OnExchangeEventStone(entry, token),
        [
            new(7, 0, static () => PackGoods.Parse(StoneVideo()), "RANDOM_EVOLVE_STONE 0 CRYSTAL 0 GOLD 0")
            {
                IsRandomPick = true,
            },
            new(6, 20, "RANDOM_EVOLVE_STONE 1 TICKET_MATRIX 1"),
            new(5, 50, "RANDOM_EVOLVE_STONE 2 TICKET_MINISHIP 3"),
            new(4, 100, "RANDOM_EVOLVE_STONE 4 PIECE 2"),
            new(3, 150, "RANDOM_EVOLVE_STONE 6 MYTHICAL_CHEST 3"),
        ]
    );

    static string StoneVideo() =>
        Rng.Range(0, 100) switch
        {
            < 25 => "RANDOM_EVOLVE_STONE 1",
            < 60 => "CRYSTAL " + Rng.Range(1, 3),
            _ => "GOLD " + 100 * Rng.Range(10, 31),
        };

    public IReadOnlyList<Bundle> Bundles => bundles;

    public int LeftToday(int entry) => Math.Max(0, bundles[entry].Limit - boughtToday(entry));

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>Time until the next video. Setting the clock back does not make it longer.</summary>
    public TimeSpan Cooldown
    {
        get
        {
            TimeSpan left = ItemManager.ReadTimestamp(cooldownKey, Now) - Now;
            bool isWaiting = left > TimeSpan.Zero && left.TotalSeconds <= SecondsBetweenVideos;
            return isWaiting ? left : TimeSpan.Zero;
        }
    }

    public bool HasVideo => LeftToday(0) > 0 && Cooldown == TimeSpan.Zero;

    /// <summary>Call this when the player opens the shop. It reports to analytics that a video was offered.</summary>
    public void ReportVideoOffer()
    {
        if (HasVideo)
            AnalyticsManager.Instance.VideoPopupShow(placement);
    }

    /// <summary>Buys a bundle. Tells the player if crystals are missing.</summary>
    public void Buy(int entry, Action<RewardList> done)
    {
        if (LeftToday(entry) == 0)
            return;
        if (bundles[entry].Crystals > 0)
        {
            if (Purchase.TryPay(new Price(Crystals: bundles[entry].Crystals), purpose) is { } token)
                done(Give(entry, token));
        }
        else if (HasVideo)
        {
            FreeGifts.Give(AfterVideo(done), placement);
        }
    }

    IEnumerator AfterVideo(Action<RewardList> done)
    {
        if (!HasVideo)
            yield break;
        ItemManager.WriteTimestamp(cooldownKey, Now.AddSeconds(SecondsBetweenVideos));
        done(Give(0, MGUtils.NewId_FromRandomLong()));
    }

    RewardList Give(int entry, string token)
    {
        countPurchase(entry);
        if (UpdateProfileBehaviour.ENABLED)
            report(entry, token);
        return bundles[entry].Goods().Grant(token, purpose.Source);
    }
}
