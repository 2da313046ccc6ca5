namespace Vantorix.Game;

/// <summary>A free reward. The player may have to claim it several times before it is granted.</summary>
/// <param name="CountClaim">Counts a claim. Returns whether it was the last one, so that the reward is granted.</param>
public sealed record ShopFreeReward(string TitleKey, PackContents Goods, FreeRewardPlace Place, Func<bool> CountClaim)
{
    /// <summary>Returns how long the player has to wait until the next claim.</summary>
    public Func<TimeSpan> TimeUntilReady { get; init; } = static () => TimeSpan.Zero;

    /// <summary>Returns how much of today's rewards is left, such as "1/2".</summary>
    public Func<string> ProgressText { get; init; } = static () => "";

    /// <summary>Returns whether the reward can still be claimed today, even if only after a pause.</summary>
    public Func<bool> IsLeftToday { get; init; } = static () => true;

    /// <summary>
    /// The number of the next claim, and of the last one, which grants the reward. Null if a single claim is enough.
    /// </summary>
    public Func<(int Next, int Of)?> NextClaim { get; init; } = static () => null;

    /// <summary>How often the reward can still be claimed today; null if that is not limited.</summary>
    public Func<int>? ClaimsLeftToday { get; init; }

    /// <summary>
    /// A short text that says when the reward is available again, or how often it can still be claimed today.
    /// </summary>
    public string AvailabilityText
    {
        get
        {
            if (!IsLeftToday())
                return OfferPopup.FormatTimeLeft(Now.Date.AddDays(1) - Now);
            TimeSpan wait = TimeUntilReady();
            if (wait > TimeSpan.Zero)
                return OfferPopup.FormatTimeLeft(wait);
            return ClaimsLeftToday == null ? "" : Localize("txt_remain_today", ClaimsLeftToday());
        }
    }

    static DateTime Now => TrustedTime.Instance.Now;

    public bool IsReady => TimeUntilReady() <= TimeSpan.Zero && IsLeftToday();
}

/// <summary>
/// Free rewards in the shop: gold twice an hour, two crystals a day, and packs of crystals that take several claims.
/// </summary>
static class ShopFreeRewards
{
    const int GoldCooldownMinutes = 30;
    const int CrystalCooldownMinutes = 60;
    const int CrystalsPerDay = 2;

    /// <summary>The number of the counter for single crystals; see <see cref="FreeRewardCounters"/>.</summary>
    const int CrystalCounter = 0;

    /// <summary>Claims that each pack of crystals takes per day. The packs contain 1, 2 and 3 crystals.</summary>
    static readonly int[] ClaimsPerPack = [1, 3, 5];

    static int CrystalsLeftToday => CrystalsPerDay - FreeRewardCounters.GetTakenByKind(CrystalCounter);

    /// <summary>False if the server's operator has switched free gold off.</summary>
    public static bool IsFreeGoldEnabled => OperatorSettings.FreeGoldSwitch == 1;

    public static bool IsGoldReady => IsFreeGoldEnabled && GetTimeUntil(SaveKeys.FreeGoldCooldownEnd) <= TimeSpan.Zero;

    public static int ReadyCrystalRewardCount => CrystalRewards.Count(static gift => gift.IsReady);

    public static ShopFreeReward GoldReward =>
        new(
            "shop_free_gold",
            PackContents.Parse("GOLD " + PurchasePopup.FreeGoldAmount),
            FreeRewardPlace.FreeGold,
            static () => StartCooldown(SaveKeys.FreeGoldCooldownEnd, GoldCooldownMinutes)
        )
        {
            TimeUntilReady = static () => GetTimeUntil(SaveKeys.FreeGoldCooldownEnd),
        };

    public static IReadOnlyList<ShopFreeReward> CrystalRewards =>
        [OneCrystalReward, .. Enumerable.Range(0, ClaimsPerPack.Length).Select(CreateCrystalPackReward)];

    static ShopFreeReward OneCrystalReward =>
        new(
            "shop_free_crystal",
            PackContents.Parse("CRYSTAL 1"),
            FreeRewardPlace.FreeCrystal,
            static () =>
            {
                FreeRewardCounters.CountTakenByKind(CrystalCounter);
                return StartCooldown(SaveKeys.FreeCrystalsCooldownEnd, CrystalCooldownMinutes);
            }
        )
        {
            TimeUntilReady = static () => GetTimeUntil(SaveKeys.FreeCrystalsCooldownEnd),
            ProgressText = static () => $"{CrystalsLeftToday}/{CrystalsPerDay}",
            IsLeftToday = static () => CrystalsLeftToday > 0,
        };

    static ShopFreeReward CreateCrystalPackReward(int pack) =>
        new(
            "shop_crystals_for_videos",
            PackContents.Parse($"CRYSTAL {pack + 1}"),
            FreeRewardPlace.FreeCrystal,
            () =>
            {
                FreeRewardCounters.CountPackClaim(pack);
                return FreeRewardCounters.GetPackClaims(pack) == ClaimsPerPack[pack];
            }
        )
        {
            IsLeftToday = () => FreeRewardCounters.GetPackClaims(pack) < ClaimsPerPack[pack],
        };

    /// <summary>Returns how long to wait for the time stored under this key.</summary>
    public static TimeSpan GetTimeUntil(string key)
    {
        DateTime now = TrustedTime.Instance.Now;
        return Counters.ReadTimestamp(key, now) - now;
    }

    /// <summary>Always returns true, so that it can serve as the only claim of a reward.</summary>
    public static bool StartCooldown(string key, double minutes)
    {
        Counters.WriteTimestamp(key, TrustedTime.Instance.Now.AddMinutes(minutes));
        return true;
    }
}
