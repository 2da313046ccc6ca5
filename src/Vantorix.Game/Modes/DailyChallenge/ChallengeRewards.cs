namespace Vantorix.Game;

/// <summary>Credits the rewards of the daily challenge as soon as their pickup drops.</summary>
static class ChallengeRewards
{
    /// <summary>
    /// Credits one item of the card's prize. Returns false for gold and evolve stones, which are granted together with
    /// their pickups.
    /// </summary>
    public static bool TryGrant(ChallengePrize kind, string token)
    {
        DailyChallenge card = DailyChallenge.Of(kind);
        if (!card.IsPrizeItem)
            return false;
        Rewards.Grant(card.PrizeId, 1, TransactionSource.DailyChalenge, token);
        CurrentChallenge.RewardAmount++;
        return true;
    }

    /// <summary>
    /// Credits the reward from a rock. Returns the gold to show on the pickup, or null if the reward is an evolve stone.
    /// </summary>
    public static int? TryGrantFromRock(ChallengePrize kind)
    {
        if (TryGrant(kind, CurrentChallenge.RewardToken))
            return 0;
        if (kind != ChallengePrize.Gold)
            return null;
        const int GoldPerUnit = 50;
        int gold = GoldPerUnit * GameRandom.Range(3, 6);
        Wallet.AddOrSpendGold(gold, GoldSource.DailyChalenge, MatchKind.PvP1vs1);
        CurrentChallenge.RewardAmount += gold;
        BattleScreen.Instance?.FoundRewards.AddRange(Enumerable.Repeat(RewardType.Gold, gold));
        return gold;
    }
}
