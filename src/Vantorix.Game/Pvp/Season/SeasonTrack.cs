namespace Vantorix.Game;

/// <summary>
/// Rewards for the fifteen levels of match points: one for reaching a level for the first time ever, and one in each season. Season rewards unlock
/// one after the other, every second day.
/// </summary>
public static class SeasonTrack
{
    public const int Levels = 15;
    const int DaysEach = 2, LastDay = 27;

    static readonly Prize[] Once =
    [
        new(TypeRewardAll.GOLD, 2000), new(TypeRewardAll.CRYSTAL, 1), new(TypeRewardAll.GOLD, 4000), new(TypeRewardAll.TICKET_MINISHIP, 2), new(TypeRewardAll.CRYSTAL, 2),
        new(TypeRewardAll.SKIN_SHIP_11, 1), new(TypeRewardAll.NORMAL_CHEST, 1), new(TypeRewardAll.EPIC_CHEST, 1), new(TypeRewardAll.SKIN_SHIP_23, 1), new(TypeRewardAll.CRYSTAL, 4),
        new(TypeRewardAll.EPIC_CHEST, 2), new(TypeRewardAll.TICKET_MATRIX, 2), new(TypeRewardAll.SUPER_WING_6, 1), new(TypeRewardAll.MYTHICAL_CHEST, 1), new(TypeRewardAll.SKIN_SHIP_73, 1),
    ];

    /// <summary>Season rewards. Stone is the first of the three possible kinds of stone, or 0 for other rewards.</summary>
    static readonly (TypeRewardAll Id, int Stone)[] Each =
    [
        (TypeRewardAll.ITEM_POWER, 0), (TypeRewardAll.GOLD, 0), (TypeRewardAll.RANDOM_EVOLVE_STONE, 1), (TypeRewardAll.ITEM_SUPER, 0), (TypeRewardAll.RANDOM_EVOLVE_STONE, 4),
        (TypeRewardAll.ITEM_SHIELD, 0), (TypeRewardAll.ITEM_BOMB, 0), (TypeRewardAll.RANDOM_EVOLVE_STONE, 6), (TypeRewardAll.ITEM_LIFE, 0), (TypeRewardAll.CRYSTAL, 0),
        (TypeRewardAll.RANDOM_EVOLVE_STONE, 7), (TypeRewardAll.TICKET_MINISHIP, 0), (TypeRewardAll.PIECE, 0), (TypeRewardAll.RANDOM_EVOLVE_STONE, 8), (TypeRewardAll.TICKET_MATRIX, 0),
    ];

    static int Points => DecodeData.Get(GAMESTATE.PVP_POINT);

    /// <summary>Returns the one-time reward of a level. Levels count from 1.</summary>
    public static Prize OnceOf(int level) => Once[level - 1];

    public static Prize EachOf(int level) => new(Each[level - 1].Id, Each[level - 1].Id == TypeRewardAll.GOLD ? 1000 : 1);

    static string OnceKey(int level) => GAMESTATE.CLAIM_STAGE_PVP_REWARD + (level - 1);

    public static bool IsOnceClaimed(int level) => DecodeData.Get(OnceKey(level)) == 1;

    public static bool CanClaimOnce(int level) => MatchLevels.Of(Points) >= level && !IsOnceClaimed(level);

    public static int DayOf(int level) => Math.Min(DaysEach * (level - 1), LastDay);

    public static bool IsEachClaimed(int level) => ItemManager.GetPVPSeasonClaimed(level) == 1;

    public static bool CanClaimEach(int level) => MatchSeasons.IsRunning && MatchLevels.Of(Points) >= level && MatchSeasons.Day >= DayOf(level) && !IsEachClaimed(level);

    public static int Claimable => Enumerable.Range(1, Levels).Sum(static level => (CanClaimOnce(level) ? 1 : 0) + (CanClaimEach(level) ? 1 : 0));

    /// <summary>Claims the one-time reward of a level. A new super wing is equipped at once.</summary>
    public static RewardList? ClaimOnce(int level)
    {
        RewardList? rewards = PayOnce(level);
        if (rewards is { StandsFor.Count: 0 } && OnceOf(level).Id == TypeRewardAll.SUPER_WING_6)
            ItemManager.SetSuperWingUsing(6);
        return rewards;
    }

    static RewardList? PayOnce(int level)
    {
        if (!CanClaimOnce(level))
            return null;
        RewardList rewards = new();
        GrantOnce(level, rewards);
        Report(0, level - 1, rewards);
        return rewards;
    }

    public static RewardList? ClaimEach(int level) => CanClaimEach(level) ? PayEach(level) : null;

    static RewardList PayEach(int level)
    {
        RewardList rewards = new();
        GrantEach(level, rewards);
        Report(1, level, rewards);
        return rewards;
    }

    /// <summary>Pays the unclaimed rewards of the levels that a defeat takes away, including those that would unlock on a later day.</summary>
    /// <param name="points">Points left after the defeat.</param>
    internal static void PayBeforeLoss(int points)
    {
        for (int level = MatchLevels.Of(points) + 1; level <= MatchLevels.Of(Points); level++)
        {
            EarnedBefore.Add(PayOnce(level));
            if (MatchSeasons.IsRunning && !IsEachClaimed(level))
                EarnedBefore.Add(PayEach(level));
        }
    }

    static void GrantOnce(int level, RewardList rewards)
    {
        DecodeData.Set(OnceKey(level), 1);
        rewards.Grant(OnceOf(level).Id, OnceOf(level).Amount, TransactionSource.PVPReward);
    }

    static void GrantEach(int level, RewardList rewards)
    {
        ItemManager.SetPVPSeasonClaimed(level, 1);
        (TypeRewardAll id, int stone) = Each[level - 1];
        rewards.Grant(stone > 0 ? TypeRewardAll.EVOLVE_STONE_1 + stone - 1 + Rng.Range(0, 3) : id, EachOf(level).Amount, TransactionSource.PVPRewardSeason);
    }

    static void Report(int kind, int place, RewardList rewards)
    {
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimPVPReward(kind, place, rewards.BindingToken);
    }

    /// <summary>
    /// Pays all unclaimed rewards of the levels reached, because the player loses some of these levels when the new season halves the points.
    /// </summary>
    internal static void PayWhatWaits(RewardList rewards, int points)
    {
        for (int level = 1; level <= MatchLevels.Of(points); level++)
        {
            if (!IsOnceClaimed(level))
                GrantOnce(level, rewards);
            if (!IsEachClaimed(level))
                GrantEach(level, rewards);
        }
    }

    internal static void BeginSeason()
    {
        for (int level = 1; level <= Levels; level++)
            ItemManager.SetPVPSeasonClaimed(level, 0);
    }
}
