namespace Vantorix.Game;

/// <summary>
/// Rewards for the fifteen levels of match points: one for reaching a level for the first time ever, and one in each
/// season. Season rewards unlock one after the other, every second day.
/// </summary>
public static class MatchLevelRewards
{
    public const int LevelCount = 15;
    const int DaysPerLevel = 2;

    /// <summary>No level unlocks later than on this day.</summary>
    const int LastDay = 28;

    // The numbers of the two kinds of rewards in reports to the server.
    const int OneTimeKind = 0;
    const int SeasonalKind = 1;

    /// <param name="FirstStone">
    /// For a random stone, number of the first of the three kinds from which it is drawn; 0 for all other rewards.
    /// </param>
    sealed record SeasonalReward(RewardType Id, int FirstStone = 0);

    static readonly Prize[] OneTimeRewards =
    [
        new(RewardType.Gold, 2000),
        new(RewardType.Crystal, 1),
        new(RewardType.Gold, 4000),
        new(RewardType.DroneTicket, 2),
        new(RewardType.Crystal, 2),
        new(RewardType.Ship1Skin1, 1),
        new(RewardType.NormalChest, 1),
        new(RewardType.EpicChest, 1),
        new(RewardType.Ship2Skin3, 1),
        new(RewardType.Crystal, 4),
        new(RewardType.EpicChest, 2),
        new(RewardType.MatrixTicket, 2),
        new(RewardType.Wings6, 1),
        new(RewardType.MythicalChest, 1),
        new(RewardType.Ship7Skin3, 1),
    ];

    static readonly SeasonalReward[] SeasonalRewards =
    [
        new(RewardType.PowerBooster),
        new(RewardType.Gold),
        new(RewardType.RandomEvolveStone, FirstStone: 1),
        new(RewardType.SuperBooster),
        new(RewardType.RandomEvolveStone, FirstStone: 4),
        new(RewardType.Shield),
        new(RewardType.Bomb),
        new(RewardType.RandomEvolveStone, FirstStone: 6),
        new(RewardType.ExtraLife),
        new(RewardType.Crystal),
        new(RewardType.RandomEvolveStone, FirstStone: 7),
        new(RewardType.DroneTicket),
        new(RewardType.ShipPiece),
        new(RewardType.RandomEvolveStone, FirstStone: 8),
        new(RewardType.MatrixTicket),
    ];

    static int Points => ProtectedData.Get(SaveKeys.PvpPoints);

    public static int ClaimableCount =>
        Enumerable
            .Range(1, LevelCount)
            .Sum(static level => (CanClaimOneTime(level) ? 1 : 0) + (CanClaimSeasonal(level) ? 1 : 0));

    // One-time rewards. Levels count from 1.

    public static Prize GetOneTimeReward(int level) => OneTimeRewards[level - 1];

    static string GetOneTimeKey(int level) => SaveKeys.PvpStageRewardClaimed + (level - 1);

    public static bool IsOneTimeClaimed(int level) => ProtectedData.Get(GetOneTimeKey(level)) == 1;

    public static bool CanClaimOneTime(int level) =>
        MatchPointLevels.GetLevel(Points) >= level && !IsOneTimeClaimed(level);

    /// <summary>Claims the one-time reward of a level. A new super wing is equipped at once.</summary>
    public static RewardList? ClaimOneTime(int level)
    {
        if (!CanClaimOneTime(level))
            return null;
        RewardList rewards = GrantAndReportOneTime(level);
        // If the player had the wing already, crystals have replaced it.
        bool isNew = !rewards.Replacements.Any();
        if (isNew && GetOneTimeReward(level).Id == RewardType.Wings6)
            EquippedLooks.SetWing(SuperWing.Zorvane);
        return rewards;
    }

    static RewardList GrantAndReportOneTime(int level)
    {
        RewardList rewards = new();
        GrantOneTime(level, rewards);
        ReportClaim(OneTimeKind, level - 1, rewards);
        return rewards;
    }

    static void GrantOneTime(int level, RewardList rewards)
    {
        ProtectedData.Set(GetOneTimeKey(level), 1);
        Prize prize = GetOneTimeReward(level);
        rewards.Grant(prize.Id, prize.Amount, TransactionSource.PVPReward);
    }

    // Seasonal rewards

    public static Prize GetSeasonalReward(int level)
    {
        const int Gold = 1000;
        RewardType id = SeasonalRewards[level - 1].Id;
        return new(id, id == RewardType.Gold ? Gold : 1);
    }

    public static int GetUnlockDay(int level) => Math.Min(1 + DaysPerLevel * (level - 1), LastDay);

    public static bool IsSeasonalClaimed(int level) => MatchRecords.IsSeasonRewardClaimed(level);

    public static bool CanClaimSeasonal(int level) =>
        MatchSeasons.IsRunning
        && MatchPointLevels.GetLevel(Points) >= level
        && MatchSeasons.DayOfSeason >= GetUnlockDay(level)
        && !IsSeasonalClaimed(level);

    public static RewardList? ClaimSeasonal(int level) =>
        CanClaimSeasonal(level) ? GrantAndReportSeasonal(level) : null;

    static RewardList GrantAndReportSeasonal(int level)
    {
        RewardList rewards = new();
        GrantSeasonal(level, rewards);
        ReportClaim(SeasonalKind, level, rewards);
        return rewards;
    }

    static void GrantSeasonal(int level, RewardList rewards)
    {
        MatchRecords.SetSeasonRewardClaimed(level, true);
        (RewardType id, int firstStone) = SeasonalRewards[level - 1];
        bool isRandomStone = firstStone > 0;
        if (isRandomStone)
            id = StoneStock.GetReward(firstStone + GameRandom.Range(0, 3));
        rewards.Grant(id, GetSeasonalReward(level).Amount, TransactionSource.PVPRewardSeason);
    }

    /// <param name="number">Number of the reward: one-time rewards count from 0, seasonal ones from 1.</param>
    static void ReportClaim(int kind, int number, RewardList rewards)
    {
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogMatchReward(kind, number, rewards.BindingToken);
    }

    // Rewards that the player has not claimed in time

    /// <summary>
    /// Pays the unclaimed rewards of the levels that a defeat takes away, including those that would unlock on a later
    /// day.
    /// </summary>
    /// <param name="points">Points left after the defeat.</param>
    internal static void PayBeforeLoss(int points)
    {
        for (int level = MatchPointLevels.GetLevel(points) + 1; level <= MatchPointLevels.GetLevel(Points); level++)
        {
            if (CanClaimOneTime(level))
                UnclaimedRewards.Add(GrantAndReportOneTime(level));
            if (MatchSeasons.IsRunning && !IsSeasonalClaimed(level))
                UnclaimedRewards.Add(GrantAndReportSeasonal(level));
        }
    }

    /// <summary>
    /// Pays all unclaimed rewards of the levels reached, because the player loses some of these levels when the new
    /// season halves the points. They are part of the rewards for the whole season, and are not reported one by one.
    /// </summary>
    internal static void PayUnclaimed(RewardList rewards, int points)
    {
        for (int level = 1; level <= MatchPointLevels.GetLevel(points); level++)
        {
            if (!IsOneTimeClaimed(level))
                GrantOneTime(level, rewards);
            if (!IsSeasonalClaimed(level))
                GrantSeasonal(level, rewards);
        }
    }

    /// <summary>Makes the seasonal rewards of all levels available again.</summary>
    internal static void BeginSeason()
    {
        for (int level = 1; level <= LevelCount; level++)
            MatchRecords.SetSeasonRewardClaimed(level, false);
    }
}
