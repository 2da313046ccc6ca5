namespace Vantorix.Game;

/// <summary>Counters of free rewards.</summary>
public static class FreeRewardCounters
{
    public static int GetFreeRewardsTaken() => Counters.GetStored(SaveKeys.FreeRewardsTaken);

    public static void CountFreeRewardTaken() =>
        Counters.SetStored(SaveKeys.FreeRewardsTaken, GetFreeRewardsTaken() + 1);

    public static int GetFreeRewardClicks() => Counters.GetStored(SaveKeys.FreeRewardClicks);

    public static void CountFreeRewardClick() =>
        Counters.SetStored(SaveKeys.FreeRewardClicks, GetFreeRewardClicks() + 1);

    public static int GetFreeRewardsOpened() => Counters.GetStored(SaveKeys.FreeRewardOffersOpened);

    public static void CountFreeRewardOpened() =>
        Counters.SetStored(SaveKeys.FreeRewardOffersOpened, GetFreeRewardsOpened() + 1);

    public static int GetFreeRewardsToday() => Counters.GetProtected(SaveKeys.DailyFreeRewardsTaken);

    public static void CountFreeRewardToday() =>
        Counters.SetProtected(SaveKeys.DailyFreeRewardsTaken, GetFreeRewardsToday().AddSaturated(1));

    public static void ResetFreeRewardsToday() => Counters.SetProtected(SaveKeys.DailyFreeRewardsTaken, 0);

    public static void SetFreeRewardBonusClaimed(int stage, int value) =>
        Counters.SetProtected(SaveKeys.DailyFreeRewardStageClaimed + stage, value == 0 ? 0 : 1);

    public static int GetFreeRewardsOfKind(int kind) => Counters.GetStored(SaveKeys.FreeTodayGiftsClaimed + kind);

    public static void CountFreeRewardOfKind(int kind) =>
        Counters.SetStored(SaveKeys.FreeTodayGiftsClaimed + kind, GetFreeRewardsOfKind(kind) + 1);

    public static void ResetFreeRewardsOfKind(int kind) => Counters.SetStored(SaveKeys.FreeTodayGiftsClaimed + kind, 0);

    public static int GetFreeRewardsTowardsPrize(int kind) => Counters.GetStored(SaveKeys.FreeTodayGiftProgress + kind);

    public static void CountFreeRewardTowardsPrize(int kind) =>
        Counters.SetStored(SaveKeys.FreeTodayGiftProgress + kind, GetFreeRewardsTowardsPrize(kind) + 1);

    public static void ResetFreeRewardsTowardsPrize(int kind) =>
        Counters.SetStored(SaveKeys.FreeTodayGiftProgress + kind, 0);

    public static int GetFreePackClaims(int pack) => Counters.GetStored(SaveKeys.FreeCrystalPacksTaken + pack);

    public static void CountFreePackClaim(int pack) =>
        Counters.SetStored(SaveKeys.FreeCrystalPacksTaken + pack, GetFreePackClaims(pack).AddSaturated(1));

    public static void ResetFreePackClaims(int pack) => Counters.SetStored(SaveKeys.FreeCrystalPacksTaken + pack, 0);

    public static int GetIgnoredOffers() => Counters.GetStored(SaveKeys.IgnoredFreeRewardOffers);

    public static void AddIgnoredOffers(int value) =>
        Counters.SetStored(SaveKeys.IgnoredFreeRewardOffers, Math.Min(10, GetIgnoredOffers().AddSaturated(value)));

    public static void ResetIgnoredOffers() => Counters.SetStored(SaveKeys.IgnoredFreeRewardOffers, 0);
}
