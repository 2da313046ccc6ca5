namespace Vantorix.Game;

/// <summary>The one-time gift of each VIP level.</summary>
public static class VipGifts
{
    public const int LastLevel = 12;

    /// <summary>The stored state of a gift.</summary>
    enum GiftState
    {
        Locked,
        Unlocked,
        Claimed,
    }

    /// <summary>The rewards of each level, from level 1: names and amounts, as in the packs of the shop.</summary>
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

    public static PackContents GetGift(int level) => PackContents.Parse(Gifts[level - 1]);

    static string GetStateKey(int level) => "CollectVip" + level;

    static GiftState GetState(int level) => (GiftState)SaveData.GetInt(GetStateKey(level));

    static void SetState(int level, GiftState state) => SaveData.SetInt(GetStateKey(level), (int)state);

    /// <summary>
    /// Whether the player has reached the level and not claimed its gift yet. A player who has lost the level again
    /// keeps the gift.
    /// </summary>
    public static bool CanClaim(int level)
    {
        GiftState state = GetState(level);
        return state == GiftState.Unlocked || (state == GiftState.Locked && VipStatus.Level >= level);
    }

    public static bool IsClaimed(int level) => GetState(level) == GiftState.Claimed;

    /// <summary>Unlocks the gift, unless it is unlocked or claimed already.</summary>
    public static void UnlockGift(int level)
    {
        if (GetState(level) == GiftState.Locked)
            SetState(level, GiftState.Unlocked);
    }

    public static void Claim(int level)
    {
        if (!CanClaim(level))
            return;
        SetState(level, GiftState.Claimed);
        RewardList rewards = GetGift(level).Grant(bindingToken: null, TransactionSource.VIPreward);
        AnalyticsManager.Instance.ReportVipLevelGained(level);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogVipReward(level, rewards.BindingToken);
        RewardPopup.Instance.Show(rewards);
    }

    public static bool HasUnclaimedGift => Enumerable.Range(1, LastLevel).Any(CanClaim);

    /// <summary>The first level with an unclaimed gift, otherwise the next one to reach.</summary>
    public static int LevelToShow =>
        Enumerable
            .Range(1, LastLevel)
            .FirstOrDefault(CanClaim, Math.Min(LastLevel, ProtectedData.Get(SaveKeys.VipLevel) + 1));
}
