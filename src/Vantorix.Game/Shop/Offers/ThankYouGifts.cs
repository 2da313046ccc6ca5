namespace Vantorix.Game;

/// <summary>
/// Gifts for players who have bought something, in three tiers. In each tier, the player chooses one of three gifts.
/// The first purchase unlocks the first tier, and further purchases the others. The gifts are available for a limited
/// time after the player first looks at them.
/// </summary>
public static class ThankYouGifts
{
    /// <summary>Value of <see cref="SaveKeys.FirstPurchaseState"/> after the first purchase.</summary>
    const int BoughtState = 1;
    const string StartedKey = "ShowGrateful";
    const string EndKey = "CountDownGrateful";
    const string StartPointsKey = "SaveVipPoint";

    // States of a tier. While it is open, the player can earn and claim it.
    const int OpenState = 0;
    const int ClaimedState = 1;
    const int LapsedState = 2;

    const int GiftsPerTier = 3;

    /// <summary>
    /// The tiers. Each is unlocked by a number of VIP points since the start of the offer, and has three gifts to
    /// choose from.
    /// </summary>
    public static readonly (int Points, string[] Gifts)[] Tiers =
    [
        (Points: 0, ["GOLD 6000", "CRYSTAL 2", "NORMAL_CHEST 1"]),
        (Points: 5, ["GOLD 30000", "CRYSTAL 10", "EPIC_CHEST 1"]),
        (Points: 15, ["TICKET_MATRIX 2", "TICKET_MINISHIP 10", "PIECE 5"]),
    ];

    static DateTime Now => TrustedTime.Instance.Now;

    static bool HasStarted => SaveData.GetInt(StartedKey) != 0;

    public static DateTime? EndTime => HasStarted ? PlayerValues.ReadTimestamp(EndKey, Now) : null;

    public static bool IsRunning =>
        OperatorSettings.ThankYouOfferSwitch != 0
        && ProtectedData.Get(SaveKeys.FirstPurchaseState) == BoughtState
        && !HasEnded
        && Enumerable.Range(0, Tiers.Length).Any(static tier => !IsClaimed(tier));

    static bool HasEnded => EndTime is { } end && end <= Now;

    public static int EarnedPoints =>
        HasStarted ? ProtectedData.Get(SaveKeys.VipPoints) - SaveData.GetInt(StartPointsKey) : 0;

    public static void StartOffer()
    {
        if (HasStarted)
            return;
        PlayerValues.WriteTimestamp(EndKey, Now.AddHours(OperatorSettings.ThankYouOfferHours));
        SaveData.SetInt(StartPointsKey, ProtectedData.Get(SaveKeys.VipPoints));
        SaveData.SetInt(StartedKey, 1);
    }

    static string GetTierStateKey(int tier) => "ClaimGrateful" + (tier + 1);

    public static bool IsClaimed(int tier) => SaveData.GetInt(GetTierStateKey(tier)) == ClaimedState;

    public static bool CanClaim(int tier) => IsRunning && !IsClaimed(tier) && EarnedPoints >= Tiers[tier].Points;

    public static void Claim(int tier, int gift)
    {
        if (CanClaim(tier))
            RewardPopup.Instance.Show(GrantGift(tier, gift));
    }

    /// <summary>
    /// Grants the last gift of each tier that was earned but not claimed. Purchases after the end unlock nothing more.
    /// </summary>
    internal static void PayLeftoversAfterEnd()
    {
        if (!HasEnded)
            return;
        for (int tier = 0; tier < Tiers.Length; tier++)
        {
            if (SaveData.GetInt(GetTierStateKey(tier)) != OpenState)
                continue;
            if (EarnedPoints >= Tiers[tier].Points)
                UnclaimedRewards.Add(GrantGift(tier, GiftsPerTier - 1));
            else
                SaveData.SetInt(GetTierStateKey(tier), LapsedState);
        }
    }

    static RewardList GrantGift(int tier, int gift)
    {
        SaveData.SetInt(GetTierStateKey(tier), ClaimedState);
        RewardList rewards = PackContents.Parse(Tiers[tier].Gifts[gift]).Grant(null, TransactionSource.Grateful);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogThankYouGift(GiftsPerTier * tier + gift + 1, rewards.BindingToken);
        AnalyticsManager.Instance.ReportThankYouGift(tier + 1, gift + 1);
        return rewards;
    }
}
