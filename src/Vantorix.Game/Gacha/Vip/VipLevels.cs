namespace Vantorix.Game;

/// <summary>The one-time gift of each VIP level.</summary>
public static class VipLevels
{
    public const int Last = 12;

    const string StateKey = "CollectVip";

    /// <summary>Stored states of a gift.</summary>
    const int Reached = 1;
    const int Claimed = 2;

    static readonly string[] Gifts =
    [
        "GOLD 2000 TICKET_MINISHIP 5",
        "CRYSTAL 2 ITEM_POWER 2",
        "GOLD 4000 ITEM_SUPER 2",
        "CRYSTAL 5 ITEM_LIFE 5",
        "GOLD 10000 CRYSTAL 10",
        "ITEM_SHIELD 5 TICKET_MATRIX 3",
        "CRYSTAL 30 ITEM_SHIELD 10",
        "GOLD 50000 CRYSTAL 50",
        "CRYSTAL 50 TICKET_MINISHIP 30",
        "NORMAL_CHEST 10 SKIN_SHIP_44 1",
        "EPIC_CHEST 10 TICKET_MATRIX 10",
        "MYTHICAL_CHEST 10 SKIN_SHIP_84 1",
    ];

    public static PackGoods GiftOf(int level) => PackGoods.Parse(Gifts[level - 1]);

    /// <summary>
    /// Whether the player has reached the level and not claimed its gift yet. A player who has lost the level again
    /// keeps the gift.
    /// </summary>
    public static bool CanClaim(int level)
    {
        int state = MGEncryptedData.GetInt(StateKey + level);
        return state == Reached || (state == 0 && ItemManager.vip >= level);
    }

    public static bool IsClaimed(int level) => MGEncryptedData.GetInt(StateKey + level) == Claimed;

    /// <summary>Unlocks the gift, unless it is unlocked or claimed already.</summary>
    public static void MarkReached(int level)
    {
        if (MGEncryptedData.GetInt(StateKey + level) == 0)
            MGEncryptedData.SetInt(StateKey + level, Reached);
    }

    public static void Claim(int level)
    {
        if (!CanClaim(level))
            return;
        MGEncryptedData.SetInt(StateKey + level, Claimed);
        RewardList rewards = GiftOf(level).Grant(null, TransactionSource.VIPreward);
        AnalyticsManager.Instance.VipGet(level);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimVip(level, rewards.BindingToken);
        UIRewardAll.instance.Show(rewards);
    }

    public static bool HasUnclaimedGift => Enumerable.Range(1, Last).Any(CanClaim);

    /// <summary>The first level with an unclaimed gift, otherwise the next one to reach.</summary>
    public static int PageToOpen =>
        Enumerable.Range(1, Last).FirstOrDefault(CanClaim, Math.Min(Last, DecodeData.Get(SaveKeys.VIP) + 1));
}
