namespace Vantorix.Game;

/// <summary>Credits the prizes of the daily challenge as soon as their pickup drops.</summary>
static class ChallengePrizes
{
    /// <summary>
    /// Credits one item of the card's prize. Returns false for gold and evolve stones, which are granted together with
    /// their pickups.
    /// </summary>
    public static bool TryGrant(ChallengePrize prize)
    {
        DailyChallenge card = DailyChallenge.Of(prize);
        if (!card.DropsSingleItems)
            return false;
        Rewards.Grant(card.PrizeItem, 1, TransactionSource.DailyChalenge, CurrentChallenge.Token);
        CurrentChallenge.GrantedAmount++;
        return true;
    }

    /// <summary>
    /// Credits the prize from a rock. Returns the gold to show on the pickup, or null if the prize is an evolve stone.
    /// </summary>
    public static int? TryGrantFromRock(ChallengePrize prize)
    {
        if (TryGrant(prize))
            return 0;
        if (prize != ChallengePrize.Gold)
            return null;
        const int GoldPerUnit = 50;
        int gold = GoldPerUnit * GameRandom.Range(3, 6);
        Wallet.EarnGold(gold, GoldSource.DailyChalenge, MatchKind.PvP1vs1);
        CurrentChallenge.GrantedAmount += gold;
        BattleScreen.Instance?.FoundRewards.AddRange(Enumerable.Repeat(RewardType.Gold, gold));
        return gold;
    }
}
