namespace Vantorix.Game;

/// <summary>
/// Rewards for the fifteen levels of match points: one for reaching a level for the first time ever, and one in each
/// season. Season rewards unlock one after the other, every second day.
/// </summary>
public static class SeasonTrack
{
    public const int Levels = 15;
    const int DaysPerLevel = 2;
    const int LastDay = 27;

    /// <summary>The two kinds of rewards in reports to the server.</summary>
    const int OneTimeKind = 0;
    const int SeasonalKind = 1;

    static readonly Prize[] OneTimeRewards =
    [
        new(TypeRewardAll.GOLD, 2000),
        new(TypeRewardAll.CRYSTAL, 1),
        new(TypeRewardAll.GOLD, 4000),
        new(TypeRewardAll.TICKET_MINISHIP, 2),
        new(TypeRewardAll.CRYSTAL, 2),
        new(TypeRewardAll.SKIN_SHIP_11, 1),
        new(TypeRewardAll.NORMAL_CHEST, 1),
        new(TypeRewardAll.EPIC_CHEST, 1),
        new(TypeRewardAll.SKIN_SHIP_23, 1),
        new(TypeRewardAll.CRYSTAL, 4),
        new(TypeRewardAll.EPIC_CHEST, 2),
        new(TypeRewardAll.TICKET_MATRIX, 2),
        new(TypeRewardAll.SUPER_WING_6, 1),
        new(TypeRewardAll.MYTHICAL_CHEST, 1),
        new(TypeRewardAll.SKIN_SHIP_73, 1),
    ];

    /// <summary>
    /// Season rewards. Stone is the first of the three possible kinds of stone, or 0 for other rewards.
    /// </summary>
    static readonly (TypeRewardAll Id, int Stone)[] SeasonalRewards =
    [
        (TypeRewardAll.ITEM_POWER, 0),
        (TypeRewardAll.GOLD, 0),
        (TypeRewardAll.RANDOM_EVOLVE_STONE, 1),
        (TypeRewardAll.ITEM_SUPER, 0),
        (TypeRewardAll.RANDOM_EVOLVE_STONE, 4),
        (TypeRewardAll.ITEM_SHIELD, 0),
        (TypeRewardAll.ITEM_BOMB, 0),
        (TypeRewardAll.RANDOM_EVOLVE_STONE, 6),
        (TypeRewardAll.ITEM_LIFE, 0),
        (TypeRewardAll.CRYSTAL, 0),
        (TypeRewardAll.RANDOM_EVOLVE_STONE, 7),
        (TypeRewardAll.TICKET_MINISHIP, 0),
        (TypeRewardAll.PIECE, 0),
        (TypeRewardAll.RANDOM_EVOLVE_STONE, 8),
        (TypeRewardAll.TICKET_MATRIX, 0),
    ];

    static int Points => DecodeData.Get(SaveKeys.PVP_POINT);

    /// <summary>Returns the one-time reward of a level. Levels count from 1.</summary>
    public static Prize OneTimeRewardOf(int level) => OneTimeRewards[level - 1];

    public static Prize SeasonalRewardOf(int level)
    {
        const int Gold = 1000;
        TypeRewardAll id = SeasonalRewards[level - 1].Id;
        return new(id, id == TypeRewardAll.GOLD ? Gold : 1);
    }

    static string OneTimeKey(int level) => SaveKeys.CLAIM_STAGE_PVP_REWARD + (level - 1);

    public static bool IsOneTimeClaimed(int level) => DecodeData.Get(OneTimeKey(level)) == 1;

    public static bool CanClaimOneTime(int level) => MatchLevels.Of(Points) >= level && !IsOneTimeClaimed(level);

    public static int UnlockDayOf(int level) => Math.Min(DaysPerLevel * (level - 1), LastDay);

    public static bool IsSeasonalClaimed(int level) => ItemManager.GetPVPSeasonClaimed(level) == 1;

    public static bool CanClaimSeasonal(int level) =>
        MatchSeasons.IsRunning
        && MatchLevels.Of(Points) >= level
        && MatchSeasons.Day >= UnlockDayOf(level)
        && !IsSeasonalClaimed(level);

    public static int ClaimableCount =>
        Enumerable
            .Range(1, Levels)
            .Sum(static level => (CanClaimOneTime(level) ? 1 : 0) + (CanClaimSeasonal(level) ? 1 : 0));

    /// <summary>Claims the one-time reward of a level. A new super wing is equipped at once.</summary>
    public static RewardList? ClaimOneTime(int level)
    {
        RewardList? rewards = PayOneTime(level);
        if (rewards is { ReplacedItems.Count: 0 } && OneTimeRewardOf(level).Id == TypeRewardAll.SUPER_WING_6)
            ItemManager.SetSuperWingUsing(SuperWing.Zorvane);
        return rewards;
    }

    static RewardList? PayOneTime(int level)
    {
        if (!CanClaimOneTime(level))
            return null;
        RewardList rewards = new();
        GrantOneTime(level, rewards);
        Report(OneTimeKind, level - 1, rewards);
        return rewards;
    }

    public static RewardList? ClaimSeasonal(int level) => CanClaimSeasonal(level) ? PaySeasonal(level) : null;

    static RewardList PaySeasonal(int level)
    {
        RewardList rewards = new();
        GrantSeasonal(level, rewards);
        Report(SeasonalKind, level, rewards);
        return rewards;
    }

    /// <summary>
    /// Pays the unclaimed rewards of the levels that a defeat takes away, including those that would unlock on a later
    /// day.
    /// </summary>
    /// <param name="points">Points left after the defeat.</param>
    internal static void PayBeforeLoss(int points)
    {
        for (int level = MatchLevels.Of(points) + 1; level <= MatchLevels.Of(Points); level++)
        {
            UnclaimedRewards.Add(PayOneTime(level));
            if (MatchSeasons.IsRunning && !IsSeasonalClaimed(level))
                UnclaimedRewards.Add(PaySeasonal(level));
        }
    }

    static void GrantOneTime(int level, RewardList rewards)
    {
        DecodeData.Set(OneTimeKey(level), 1);
        Prize prize = OneTimeRewardOf(level);
        rewards.Grant(prize.Id, prize.Amount, TransactionSource.PVPReward);
    }

    static void GrantSeasonal(int level, RewardList rewards)
    {
        ItemManager.SetPVPSeasonClaimed(level, 1);
        (TypeRewardAll id, int firstStone) = SeasonalRewards[level - 1];
        if (firstStone > 0)
            id = TypeRewardAll.EVOLVE_STONE_1 + firstStone - 1 + Rng.Range(0, 3);
        rewards.Grant(id, SeasonalRewardOf(level).Amount, TransactionSource.PVPRewardSeason);
    }

    static void Report(int kind, int place, RewardList rewards)
    {
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimPVPReward(kind, place, rewards.BindingToken);
    }

    /// <summary>
    /// Pays all unclaimed rewards of the levels reached, because the player loses some of these levels when the new
    /// season halves the points.
    /// </summary>
    internal static void PayUnclaimed(RewardList rewards, int points)
    {
        for (int level = 1; level <= MatchLevels.Of(points); level++)
        {
            if (!IsOneTimeClaimed(level))
                GrantOneTime(level, rewards);
            if (!IsSeasonalClaimed(level))
                GrantSeasonal(level, rewards);
        }
    }

    internal static void BeginSeason()
    {
        for (int level = 1; level <= Levels; level++)
            ItemManager.SetPVPSeasonClaimed(level, 0);
    }
}
