namespace Vantorix.Game;

/// <summary>Counters of free rewards.</summary>
public static class FreeRewardCounters
{
    public static int GetTaken() => Counters.GetPlain(SaveKeys.FreeRewardsTaken);

    public static void CountTaken() => Counters.SetPlain(SaveKeys.FreeRewardsTaken, GetTaken() + 1);

    public static int GetClicks() => Counters.GetPlain(SaveKeys.FreeRewardClicks);

    public static void CountClick() => Counters.SetPlain(SaveKeys.FreeRewardClicks, GetClicks() + 1);

    public static int GetOpened() => Counters.GetPlain(SaveKeys.FreeRewardOffersOpened);

    public static void CountOpened() => Counters.SetPlain(SaveKeys.FreeRewardOffersOpened, GetOpened() + 1);

    public static int GetTakenToday() => Counters.GetProtected(SaveKeys.DailyFreeRewardsTaken);

    public static void CountTakenToday() =>
        Counters.SetProtected(SaveKeys.DailyFreeRewardsTaken, GetTakenToday().AddSaturated(1));

    public static void ResetTakenToday() => Counters.SetProtected(SaveKeys.DailyFreeRewardsTaken, 0);

    public static void SetBonusClaimed(int stage, int value) =>
        Counters.SetProtected(SaveKeys.DailyFreeRewardStageClaimed + stage, value == 0 ? 0 : 1);

    public static int GetTakenOfKind(int kind) => Counters.GetPlain(SaveKeys.FreeTodayGiftsClaimed + kind);

    public static void CountTakenOfKind(int kind) =>
        Counters.SetPlain(SaveKeys.FreeTodayGiftsClaimed + kind, GetTakenOfKind(kind) + 1);

    public static void ResetTakenOfKind(int kind) => Counters.SetPlain(SaveKeys.FreeTodayGiftsClaimed + kind, 0);

    public static int GetPrizeProgress(int kind) => Counters.GetPlain(SaveKeys.FreeTodayGiftProgress + kind);

    public static void AdvancePrizeProgress(int kind) =>
        Counters.SetPlain(SaveKeys.FreeTodayGiftProgress + kind, GetPrizeProgress(kind) + 1);

    public static void ResetPrizeProgress(int kind) => Counters.SetPlain(SaveKeys.FreeTodayGiftProgress + kind, 0);

    public static int GetPackClaims(int pack) => Counters.GetPlain(SaveKeys.FreeCrystalPacksTaken + pack);

    public static void CountPackClaim(int pack) =>
        Counters.SetPlain(SaveKeys.FreeCrystalPacksTaken + pack, GetPackClaims(pack).AddSaturated(1));

    public static void ResetPackClaims(int pack) => Counters.SetPlain(SaveKeys.FreeCrystalPacksTaken + pack, 0);

    public static int GetIgnoredOffers() => Counters.GetPlain(SaveKeys.IgnoredFreeRewardOffers);

    public static void AddIgnoredOffers(int value) =>
        Counters.SetPlain(SaveKeys.IgnoredFreeRewardOffers, Math.Min(10, GetIgnoredOffers().AddSaturated(value)));

    public static void ResetIgnoredOffers() => Counters.SetPlain(SaveKeys.IgnoredFreeRewardOffers, 0);
}
