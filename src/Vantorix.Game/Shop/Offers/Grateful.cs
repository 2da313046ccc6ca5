namespace Vantorix.Game;

/// <summary>
/// Gifts after the first purchase: one out of three, and two more tiers for further purchases. They are available for a
/// limited time after the player first looks at them.
/// </summary>
public static class Grateful
{
    const int Bought = 1;
    const string StartedKey = "ShowGrateful";
    const string EndKey = "CountDownGrateful";
    const string StartPointsKey = "SaveVipPoint";

    /// <summary>
    /// By tier: the VIP points that unlock it, counted from the start of the offer, and the gifts to choose from.
    /// </summary>
    public static readonly (int Points, string[] Gifts)[] Tiers =
    [
        (0, ["GOLD 6000", "CRYSTAL 2", "NORMAL_CHEST 1"]),
        (5, ["GOLD 30000", "CRYSTAL 10", "EPIC_CHEST 1"]),
        (15, ["TICKET_MATRIX 2", "TICKET_MINISHIP 10", "PIECE 5"]),
    ];

    static DateTime Now => TrustedTime.Instance.Now;

    static bool HasStarted => MGEncryptedData.GetInt(StartedKey) != 0;

    public static DateTime? Ends => HasStarted ? ItemManager.ReadTimestamp(EndKey, Now) : null;

    public static bool IsRunning =>
        ItemManager.on_off_grateful != 0
        && DecodeData.Get(SaveKeys.FIRST_BUY_INAPP) == Bought
        && !HasEnded
        && Enumerable.Range(0, Tiers.Length).Any(static tier => !IsClaimed(tier));

    static bool HasEnded => Ends is { } end && end <= Now;

    public static int Points =>
        HasStarted ? DecodeData.Get(SaveKeys.VIP_POINT) - MGEncryptedData.GetInt(StartPointsKey) : 0;

    public static void Begin()
    {
        if (HasStarted)
            return;
        ItemManager.WriteTimestamp(EndKey, Now.AddHours(ItemManager.time_grateful));
        MGEncryptedData.SetInt(StartPointsKey, DecodeData.Get(SaveKeys.VIP_POINT));
        MGEncryptedData.SetInt(StartedKey, 1);
    }

    const int Claimed = 1;
    const int Lapsed = 2;

    static string KeyOf(int tier) => "ClaimGrateful" + (tier + 1);

    public static bool IsClaimed(int tier) => MGEncryptedData.GetInt(KeyOf(tier)) == Claimed;

    public static bool CanClaim(int tier) => IsRunning && !IsClaimed(tier) && Points >= Tiers[tier].Points;

    public static void Claim(int tier, int gift)
    {
        if (CanClaim(tier))
            UIRewardAll.instance.Show(GrantGift(tier, gift));
    }

    /// <summary>
    /// Grants the last gift of each tier that was earned but not claimed. Purchases after the end unlock nothing more.
    /// </summary>
    internal static void End()
    {
        if (!HasEnded)
            return;
        for (int tier = 0; tier < Tiers.Length; tier++)
        {
            if (MGEncryptedData.GetInt(KeyOf(tier)) != 0)
                continue;
            if (Points >= Tiers[tier].Points)
                UnclaimedRewards.Add(GrantGift(tier, Tiers[tier].Gifts.Length - 1));
            else
                MGEncryptedData.SetInt(KeyOf(tier), Lapsed);
        }
    }

    static RewardList GrantGift(int tier, int gift)
    {
        MGEncryptedData.SetInt(KeyOf(tier), Claimed);
        RewardList rewards = PackGoods.Parse(Tiers[tier].Gifts[gift]).Grant(null, TransactionSource.Grateful);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimGrateful(3 * tier + gift + 1, rewards.BindingToken);
        AnalyticsManager.Instance.GratefulClaimSuccess(tier + 1, gift + 1);
        return rewards;
    }
}
