namespace Vantorix.Game;

/// <summary>Credits the rewards of the daily challenge as soon as their pickup drops.</summary>
static class ChallengeRewards
{
    /// <summary>Credits one crystal, ticket or piece. Returns false for any other kind of reward.</summary>
    public static bool TryGrant(ChallengePrize kind, string token)
    {
        switch (kind)
        {
            case ChallengePrize.Crystal:
                Wallet.AddOrSpendCrystals(
                    1,
                    CrystalSource.DailyChalenge,
                    description: "",
                    save: true,
                    token,
                    TransactionSource.DailyChalenge
                );
                break;
            case ChallengePrize.Ticket:
                ItemStock.AddDroneTickets(1, isCampaign: false, token, TransactionSource.DailyChalenge);
                break;
            case ChallengePrize.Piece:
                ItemStock.AddOrSpendShipPieces(1, PieceSource.DailyChallenge, token, TransactionSource.DailyChalenge);
                break;
            default:
                return false;
        }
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
