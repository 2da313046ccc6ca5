namespace Vantorix.Game;

/// <summary>A free reward. The player may have to claim it several times before it is granted.</summary>
/// <param name="MakeClaim">
/// Counts a claim, and starts the pause before the next one. Returns whether it was the last claim that the reward
/// needs, so that it has to be granted now.
/// </param>
public sealed record ShopFreeReward(string TitleKey, PackContents Goods, FreeRewardPlace Place, Func<bool> MakeClaim)
{
    /// <summary>Returns how long the player has to wait until the next claim.</summary>
    public Func<TimeSpan> TimeUntilReady { get; init; } = static () => TimeSpan.Zero;

    /// <summary>Returns how much of today's rewards is left, such as "1/2".</summary>
    public Func<string> ProgressText { get; init; } = static () => "";

    /// <summary>Returns whether the reward can still be claimed today, even if only after a pause.</summary>
    public Func<bool> IsLeftToday { get; init; } = static () => true;

    /// <summary>
    /// Returns the number of the next claim, and how many claims the reward needs. The button shows them. Null if a
    /// single click is enough.
    /// </summary>
    public Func<(int Number, int Total)?> NextClaim { get; init; } = static () => null;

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
            return ClaimsLeftToday == null ? "" : Localize("time_left_today", ClaimsLeftToday());
        }
    }

    static DateTime Now => TrustedTime.Instance.Now;

    public bool IsReady => TimeUntilReady() <= TimeSpan.Zero && IsLeftToday();
}

/// <summary>
/// Free rewards in the shop: gold twice an hour, two single crystals a day, and three packs of crystals.
/// </summary>
static class ShopFreeRewards
{
    const int GoldCooldownMinutes = 30;
    const int CrystalCooldownMinutes = 60;
    const int CrystalsPerDay = 2;

    /// <summary>The number of the counter for single crystals; see <see cref="FreeRewardCounters"/>.</summary>
    const int CrystalCounter = 0;

    /// <summary>
    /// Claims that each pack of crystals takes per day. The packs contain 1, 2 and 3 crystals. There is no pause
    /// between the claims, so one click makes all of them.
    /// </summary>
    static readonly int[] ClaimsPerPack = [1, 3, 5];

    public static int CrystalPackCount => ClaimsPerPack.Length;

    static int CrystalsLeftToday => CrystalsPerDay - FreeRewardCounters.GetTakenTodayByKind(CrystalCounter);

    /// <summary>False if the server's operator has switched free gold off.</summary>
    public static bool IsFreeGoldEnabled => OperatorSettings.FreeGoldSwitch == 1;

    public static bool IsGoldReady => IsFreeGoldEnabled && GetTimeUntil(SaveKeys.FreeGoldCooldownEnd) <= TimeSpan.Zero;

    public static int ReadyCrystalRewardCount => CrystalRewards.Count(static gift => gift.IsReady);

    public static ShopFreeReward GoldReward =>
        new(
            "shop_free_gold",
            PackContents.Parse("GOLD " + PurchasePopup.FreeGoldAmount),
            FreeRewardPlace.FreeGold,
            static () =>
            {
                StartCooldown(SaveKeys.FreeGoldCooldownEnd, GoldCooldownMinutes);
                return true;
            }
        )
        {
            TimeUntilReady = static () => GetTimeUntil(SaveKeys.FreeGoldCooldownEnd),
        };

    public static IReadOnlyList<ShopFreeReward> CrystalRewards =>
        [OneCrystalReward, .. Enumerable.Range(0, CrystalPackCount).Select(CreateCrystalPackReward)];

    static ShopFreeReward OneCrystalReward =>
        new(
            "shop_free_crystal",
            PackContents.Parse("CRYSTAL 1"),
            FreeRewardPlace.FreeCrystal,
            static () =>
            {
                FreeRewardCounters.CountTakenTodayByKind(CrystalCounter);
                StartCooldown(SaveKeys.FreeCrystalsCooldownEnd, CrystalCooldownMinutes);
                return true;
            }
        )
        {
            TimeUntilReady = static () => GetTimeUntil(SaveKeys.FreeCrystalsCooldownEnd),
            ProgressText = static () => $"{CrystalsLeftToday}/{CrystalsPerDay}",
            IsLeftToday = static () => CrystalsLeftToday > 0,
        };

    static ShopFreeReward CreateCrystalPackReward(int pack) =>
        new(
            "shop_free_crystals",
            PackContents.Parse($"CRYSTAL {pack + 1}"),
            FreeRewardPlace.FreeCrystal,
            () =>
            {
                FreeRewardCounters.CountCrystalPackClaim(pack);
                return FreeRewardCounters.GetCrystalPackClaimsToday(pack) == ClaimsPerPack[pack];
            }
        )
        {
            IsLeftToday = () => FreeRewardCounters.GetCrystalPackClaimsToday(pack) < ClaimsPerPack[pack],
        };

    /// <summary>Returns how long to wait for the time stored under this key.</summary>
    public static TimeSpan GetTimeUntil(string key)
    {
        DateTime now = TrustedTime.Instance.Now;
        return PlayerValues.ReadTimestamp(key, now) - now;
    }

    public static void StartCooldown(string key, double minutes) =>
        PlayerValues.WriteTimestamp(key, TrustedTime.Instance.Now.AddMinutes(minutes));
}
