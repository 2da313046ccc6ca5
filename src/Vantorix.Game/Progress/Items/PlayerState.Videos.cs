/*
 * Keeps running totals of free rewards as integers in the player's save, one per key or per key
 * with a number appended. Each count method reads its value through the matching getter, adds to
 * it and writes the sum back, so getter and setter must use the same key and the same store. Some
 * totals go through GetStored and SetStored, others through GetProtected and SetProtected. No date
 * is checked here: a daily total covers one day only if the caller resets it in time.
 */
namespace Vantorix.Game;

// Counters of free rewards.
public partial class PlayerState
{
    public static int GetFreeRewardsTaken() => GetStored(SaveKeys.FreeRewardsTaken);

    public static void CountFreeRewardTaken() => SetStored(SaveKeys.FreeRewardsTaken, GetFreeRewardsTaken() + 1);

    public static int GetFreeRewardClicks() => GetStored(SaveKeys.FreeRewardClicks);

    public static void CountFreeRewardClick() => SetStored(SaveKeys.FreeRewardClicks, GetFreeRewardClicks() + 1);

    public static int GetFreeRewardsOpened() => GetStored(SaveKeys.FreeRewardOffersOpened);

    public static void CountFreeRewardOpened() =>
        SetStored(SaveKeys.FreeRewardOffersOpened, GetFreeRewardsOpened() + 1);

    public static int GetFreeRewardsToday() => GetProtected(SaveKeys.DailyFreeRewardsTaken);

    public static void CountFreeRewardToday() =>
        SetProtected(SaveKeys.DailyFreeRewardsTaken, GetFreeRewardsToday().AddSaturated(1));

    public static void ResetFreeRewardsToday() => SetProtected(SaveKeys.DailyFreeRewardsTaken, 0);

    /// <summary>
    /// Stores a flag per stage: 0 stays 0, and any other value, such as 5 or -1, becomes 1.
    /// </summary>
    public static void SetFreeRewardBonusClaimed(int stage, int value) =>
        SetProtected(SaveKeys.DailyFreeRewardStageClaimed + stage, value == 0 ? 0 : 1);

    public static int GetFreeRewardsOfKind(int kind) => GetStored(SaveKeys.FreeTodayGiftsClaimed + kind);

    /// <summary>
    /// The kind becomes part of the key, so counting one kind leaves the others unchanged.
    /// </summary>
    public static void CountFreeRewardOfKind(int kind) =>
        SetStored(SaveKeys.FreeTodayGiftsClaimed + kind, GetFreeRewardsOfKind(kind) + 1);

    public static void ResetFreeRewardsOfKind(int kind) => SetStored(SaveKeys.FreeTodayGiftsClaimed + kind, 0);

    public static int GetFreeRewardsTowardsPrize(int kind) => GetStored(SaveKeys.FreeTodayGiftProgress + kind);

    public static void CountFreeRewardTowardsPrize(int kind) =>
        SetStored(SaveKeys.FreeTodayGiftProgress + kind, GetFreeRewardsTowardsPrize(kind) + 1);

    public static void ResetFreeRewardsTowardsPrize(int kind) => SetStored(SaveKeys.FreeTodayGiftProgress + kind, 0);

    public static int GetFreePackClaims(int pack) => GetStored(SaveKeys.FreeCrystalPacksTaken + pack);

    public static void CountFreePackClaim(int pack) =>
        SetStored(SaveKeys.FreeCrystalPacksTaken + pack, GetFreePackClaims(pack).AddSaturated(1));

    public static void ResetFreePackClaims(int pack) => SetStored(SaveKeys.FreeCrystalPacksTaken + pack, 0);

    public static int GetIgnoredOffers() => GetStored(SaveKeys.IgnoredFreeRewardOffers);

    /// <summary>
    /// Stops at 10: with 8 stored, adding 5 gives 13, which is stored as 10. The sum must saturate
    /// before the cap, because a sum that wrapped to a negative number would pass Math.Min
    /// unchanged.
    /// </summary>
    public static void AddIgnoredOffers(int value) =>
        SetStored(SaveKeys.IgnoredFreeRewardOffers, Math.Min(10, GetIgnoredOffers().AddSaturated(value)));

    public static void ResetIgnoredOffers() => SetStored(SaveKeys.IgnoredFreeRewardOffers, 0);
}
