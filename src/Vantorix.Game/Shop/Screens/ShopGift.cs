namespace Vantorix.Game;

/// <summary>
/// A free reward, which may take several claims. <paramref name="Watched"/> counts a claim and returns whether it
/// grants the reward.
/// </summary>
public sealed record ShopGift(string Title, PackGoods Goods, PlacementName Place, Func<bool> Watched)
{
    public Func<TimeSpan> Wait { get; init; } = static () => TimeSpan.Zero;
    public Func<string> Progress { get; init; } = static () => "";

    /// <summary>
    /// The next claim and how many there are; null if one is enough. Only the last one grants the reward.
    /// </summary>
    public Func<(int Next, int Of)?> Step { get; init; } = static () => null;
    public Func<bool> IsLeft { get; init; } = static () => true;

    /// <summary>How often the reward can still be claimed today; null if that is not limited.</summary>
    public Func<int>? Left { get; init; }

    /// <summary>
    /// A short text that says when the reward is available again, or how often it can still be claimed today.
    /// </summary>
    public string AvailabilityText
    {
        get
        {
            if (!IsLeft())
                return UIOffer.TimeText(Now.Date.AddDays(1) - Now);
            TimeSpan wait = Wait();
            if (wait > TimeSpan.Zero)
                return UIOffer.TimeText(wait);
            return Left == null ? "" : Localize("txt_remain_today", Left());
        }
    }

    static DateTime Now => TrustedTime.Instance.Now;

    public bool IsReady => Wait() <= TimeSpan.Zero && IsLeft();
}

/// <summary>
/// Free rewards in the shop: gold twice an hour, two crystals a day, and packs of crystals that take several claims.
/// </summary>
static class ShopGifts
{
    const int GoldCooldownMinutes = 30;
    const int CrystalCooldownMinutes = 60;
    const int CrystalsPerDay = 2;

    /// <summary>Claims that each pack of crystals takes per day. The packs contain 1, 2 and 3 crystals.</summary>
    static readonly int[] ClaimsPerPack = [1, 3, 5];

    static int CrystalsLeft => CrystalsPerDay - ItemManager.GetVideoRemainToday(0);

    /// <summary>False if the server's operator has switched free gold off.</summary>
    public static bool HasGold => ItemManager.on_off_free_gold == 1;

    public static bool IsGoldReady => HasGold && TimeUntil(SaveKeys.SHOP_VIDEO_GOLD_CD) <= TimeSpan.Zero;

    public static int ReadyCrystals => Crystals.Count(static gift => gift.IsReady);

    public static ShopGift Gold =>
        new(
            "shop_free_gold",
            PackGoods.Parse("GOLD " + UIDialogBuyItem.FreeGoldAmount),
            PlacementName.FreeGold,
            static () => StartCooldown(SaveKeys.SHOP_VIDEO_GOLD_CD, GoldCooldownMinutes)
        )
        {
            Wait = static () => TimeUntil(SaveKeys.SHOP_VIDEO_GOLD_CD),
        };

    public static IReadOnlyList<ShopGift> Crystals =>
        [OneCrystal, .. Enumerable.Range(0, ClaimsPerPack.Length).Select(CrystalPack)];

    static ShopGift OneCrystal =>
        new(
            "shop_free_crystal",
            PackGoods.Parse("CRYSTAL 1"),
            PlacementName.FreeCrystal,
            static () =>
            {
                ItemManager.AddVideoRemainToday(0);
                return StartCooldown(SaveKeys.SHOP_VIDEO_CRYSTAL_CD, CrystalCooldownMinutes);
            }
        )
        {
            Wait = static () => TimeUntil(SaveKeys.SHOP_VIDEO_CRYSTAL_CD),
            Progress = static () => $"{CrystalsLeft}/{CrystalsPerDay}",
            IsLeft = static () => CrystalsLeft > 0,
        };

    static ShopGift CrystalPack(int pack) =>
        new(
            "shop_crystals_for_videos",
            PackGoods.Parse($"CRYSTAL {pack + 1}"),
            PlacementName.FreeCrystal,
            () =>
            {
                ItemManager.AddCrystalVideo(pack);
                return ItemManager.GetCrystalVideo(pack) == ClaimsPerPack[pack];
            }
        )
        {
            IsLeft = () => ItemManager.GetCrystalVideo(pack) < ClaimsPerPack[pack],
        };

    public static TimeSpan TimeUntil(string key)
    {
        DateTime now = TrustedTime.Instance.Now;
        return ItemManager.ReadTimestamp(key, now) - now;
    }

    public static bool StartCooldown(string key, double minutes)
    {
        ItemManager.WriteTimestamp(key, TrustedTime.Instance.Now.AddMinutes(minutes));
        return true;
    }
}
