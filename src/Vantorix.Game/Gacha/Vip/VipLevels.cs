namespace Vantorix.Game;

/// <summary>What each VIP level pays once, and what it changes from then on.</summary>
public static class VipLevels
{
    public const int Last = 12;

    static readonly string[] Gifts =
    [
        "GOLD 2000 TICKET_MINISHIP 5", "CRYSTAL 2 ITEM_POWER 2", "GOLD 4000 ITEM_SUPER 2", "CRYSTAL 5 ITEM_LIFE 5", "GOLD 10000 CRYSTAL 10", "ITEM_SHIELD 5 TICKET_MATRIX 3",
        "CRYSTAL 30 ITEM_SHIELD 10", "GOLD 50000 CRYSTAL 50", "CRYSTAL 50 TICKET_MINISHIP 30", "NORMAL_CHEST 10 SKIN_SHIP_44 1", "EPIC_CHEST 10 TICKET_MATRIX 10", "MYTHICAL_CHEST 10 SKIN_SHIP_84 1",
    ];

    /// <summary>Texts with their number.</summary>
    static readonly (int Level, string Text, object? Value)[] Benefits =
    [
        (1, "msg_receive_gold_daily", "1,000"), (1, "msg_get_spin", 1), (2, "vip_free_wheel", 45), (3, "msg_revice_more_crystal_daily", 1), (3, "vip_extra_ship", null),
        (4, "vip_energy", 110), (4, "msg_bonus_gold_boss_kille", 100), (5, "vip_daily_chest", null), (5, "msg_reduce_cost_spin", 20), (5, "vip_revive", null),
        (6, "vip_energy", 120), (6, "msg_get_more_crystal_achievenment", 1), (7, "vip_daily_ticket", null), (8, "vip_daily_epic", null), (9, "msg_double_daily_reward", null),
        (10, "msg_double_rewards_daily_tasks", null), (10, "vip_more_turns", null), (11, "vip_event_coins", 20), (12, "vip_quests_at_once", null),
    ];

    public static PackGoods GiftOf(int level) => PackGoods.Parse(Gifts[level - 1]);

    public static IEnumerable<string> BenefitsOf(int level) =>
        Benefits.Where(row => row.Level == level).Select(static row => Say(row.Text, row.Value));

    /// <summary>The level is reached and its gift still lies there.</summary>
    public static bool CanClaim(int level) => MGEncryptedData.GetInt("CollectVip" + level) == 1;

    public static bool IsClaimed(int level) => MGEncryptedData.GetInt("CollectVip" + level) == 2;

    public static void Claim(int level)
    {
        if (!CanClaim(level))
            return;
        MGEncryptedData.SetInt("CollectVip" + level, 2);
        RewardList rewards = GiftOf(level).Grant(null, TransactionSource.VIPreward);
        AnalysticManager.Instance.VipGet(level);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimVip(level, rewards.BindingToken);
        UIRewardAll.instance.Show(rewards);
    }

    public static bool IsAnyWaiting => Enumerable.Range(1, Last).Any(CanClaim);

    /// <summary>The first level whose gift waits, else the next one to reach.</summary>
    public static int PageToOpen => Enumerable.Range(1, Last).FirstOrDefault(CanClaim, Math.Min(Last, DecodeData.Get(GAMESTATE.VIP) + 1));
}
