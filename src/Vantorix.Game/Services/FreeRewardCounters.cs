namespace Vantorix.Game;

/// <summary>Counts the free rewards that the player has taken or ignored.</summary>
public static class FreeRewardCounters
{
    const int MaxIgnoredOffers = 10;

    public static int GetTotalTaken() => PlayerValues.GetPlain(SaveKeys.FreeRewardsTaken);

    public static void CountTaken() => PlayerValues.SetPlain(SaveKeys.FreeRewardsTaken, GetTotalTaken() + 1);

    public static int GetTotalClicks() => PlayerValues.GetPlain(SaveKeys.FreeRewardClicks);

    public static void CountClick() => PlayerValues.SetPlain(SaveKeys.FreeRewardClicks, GetTotalClicks() + 1);

    public static int GetTotalOpened() => PlayerValues.GetPlain(SaveKeys.FreeRewardOffersOpened);

    public static void CountOpened() => PlayerValues.SetPlain(SaveKeys.FreeRewardOffersOpened, GetTotalOpened() + 1);

    public static int GetTakenToday() => PlayerValues.GetProtected(SaveKeys.DailyFreeRewardsTaken);

    public static void CountTakenToday() =>
        PlayerValues.SetProtected(SaveKeys.DailyFreeRewardsTaken, GetTakenToday().AddSaturated(1));

    public static void ResetTakenToday() => PlayerValues.SetProtected(SaveKeys.DailyFreeRewardsTaken, 0);

    /// <summary>Kind 0 are the shop's free crystals. The others belong to <see cref="DailyFreeRewards"/>.</summary>
    public const int KindCount = 7;

    public static int GetTakenTodayByKind(int kind) => PlayerValues.GetPlain(SaveKeys.FreeRewardsTakenByKind + kind);

    public static void CountTakenTodayByKind(int kind) =>
        PlayerValues.SetPlain(SaveKeys.FreeRewardsTakenByKind + kind, GetTakenTodayByKind(kind) + 1);

    public static void ResetTakenTodayByKind(int kind) =>
        PlayerValues.SetPlain(SaveKeys.FreeRewardsTakenByKind + kind, 0);

    /// <summary>
    /// Returns how often the player has claimed one of the <see cref="DailyFreeRewards"/> since it was last granted.
    /// The larger ones take several claims, also on different days.
    /// </summary>
    public static int GetClaimsTowardsPrize(int kind) => PlayerValues.GetPlain(SaveKeys.FreeRewardPrizeProgress + kind);

    public static void CountClaimTowardsPrize(int kind) =>
        PlayerValues.SetPlain(SaveKeys.FreeRewardPrizeProgress + kind, GetClaimsTowardsPrize(kind) + 1);

    public static void ResetClaimsTowardsPrize(int kind) =>
        PlayerValues.SetPlain(SaveKeys.FreeRewardPrizeProgress + kind, 0);

    public static int GetCrystalPackClaimsToday(int pack) =>
        PlayerValues.GetPlain(SaveKeys.FreeCrystalPacksTaken + pack);

    public static void CountCrystalPackClaim(int pack) =>
        PlayerValues.SetPlain(SaveKeys.FreeCrystalPacksTaken + pack, GetCrystalPackClaimsToday(pack).AddSaturated(1));

    public static void ResetCrystalPackClaims(int pack) =>
        PlayerValues.SetPlain(SaveKeys.FreeCrystalPacksTaken + pack, 0);

    /// <summary>
    /// Returns how many offers the player has ignored since last taking one. The bonus after a battle grows with them.
    /// </summary>
    public static int GetIgnoredOffers() => PlayerValues.GetPlain(SaveKeys.IgnoredFreeRewardOffers);

    public static void AddIgnoredOffers(int value) =>
        PlayerValues.SetPlain(
            SaveKeys.IgnoredFreeRewardOffers,
            Math.Min(MaxIgnoredOffers, GetIgnoredOffers().AddSaturated(value))
        );

    public static void ResetIgnoredOffers() => PlayerValues.SetPlain(SaveKeys.IgnoredFreeRewardOffers, 0);
}
