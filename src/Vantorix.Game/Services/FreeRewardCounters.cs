namespace Vantorix.Game;

/// <summary>Counts the free rewards that the player has taken or ignored.</summary>
public static class FreeRewardCounters
{
    const int MaxIgnoredOffers = 10;

    // Since the player's first start.

    public static int GetTaken() => Counters.GetPlain(SaveKeys.FreeRewardsTaken);

    public static void CountTaken() => Counters.SetPlain(SaveKeys.FreeRewardsTaken, GetTaken() + 1);

    public static int GetClicks() => Counters.GetPlain(SaveKeys.FreeRewardClicks);

    public static void CountClick() => Counters.SetPlain(SaveKeys.FreeRewardClicks, GetClicks() + 1);

    public static int GetOpened() => Counters.GetPlain(SaveKeys.FreeRewardOffersOpened);

    public static void CountOpened() => Counters.SetPlain(SaveKeys.FreeRewardOffersOpened, GetOpened() + 1);

    // Today.

    public static int GetTakenToday() => Counters.GetProtected(SaveKeys.DailyFreeRewardsTaken);

    public static void CountTakenToday() =>
        Counters.SetProtected(SaveKeys.DailyFreeRewardsTaken, GetTakenToday().AddSaturated(1));

    public static void ResetTakenToday() => Counters.SetProtected(SaveKeys.DailyFreeRewardsTaken, 0);

    /// <summary>
    /// Stores whether the bonus for taking several free rewards in a day is claimed. <paramref name="value"/> is 0 or
    /// 1.
    /// </summary>
    public static void SetBonusClaimed(int stage, int value) =>
        Counters.SetProtected(SaveKeys.DailyFreeRewardStageClaimed + stage, value == 0 ? 0 : 1);

    // Today, by kind. Kind 0 are the shop's free crystals, the others belong to DailyFreeRewards.

    public static int GetTakenByKind(int kind) => Counters.GetPlain(SaveKeys.FreeRewardsTakenByKind + kind);

    public static void CountTakenByKind(int kind) =>
        Counters.SetPlain(SaveKeys.FreeRewardsTakenByKind + kind, GetTakenByKind(kind) + 1);

    public static void ResetTakenByKind(int kind) => Counters.SetPlain(SaveKeys.FreeRewardsTakenByKind + kind, 0);

    /// <summary>
    /// Returns how often the player has claimed one of the <see cref="DailyFreeRewards"/> since it was last granted.
    /// The larger ones take several claims, also on different days.
    /// </summary>
    public static int GetPrizeProgress(int kind) => Counters.GetPlain(SaveKeys.FreeRewardPrizeProgress + kind);

    public static void AdvancePrizeProgress(int kind) =>
        Counters.SetPlain(SaveKeys.FreeRewardPrizeProgress + kind, GetPrizeProgress(kind) + 1);

    public static void ResetPrizeProgress(int kind) => Counters.SetPlain(SaveKeys.FreeRewardPrizeProgress + kind, 0);

    // Claims of the shop's free packs of crystals, today.

    public static int GetPackClaims(int pack) => Counters.GetPlain(SaveKeys.FreeCrystalPacksTaken + pack);

    public static void CountPackClaim(int pack) =>
        Counters.SetPlain(SaveKeys.FreeCrystalPacksTaken + pack, GetPackClaims(pack).AddSaturated(1));

    public static void ResetPackClaims(int pack) => Counters.SetPlain(SaveKeys.FreeCrystalPacksTaken + pack, 0);

    // Offers that the player has ignored since last taking one. The bonus after a battle grows with them.

    public static int GetIgnoredOffers() => Counters.GetPlain(SaveKeys.IgnoredFreeRewardOffers);

    public static void AddIgnoredOffers(int value) =>
        Counters.SetPlain(
            SaveKeys.IgnoredFreeRewardOffers,
            Math.Min(MaxIgnoredOffers, GetIgnoredOffers().AddSaturated(value))
        );

    public static void ResetIgnoredOffers() => Counters.SetPlain(SaveKeys.IgnoredFreeRewardOffers, 0);
}
