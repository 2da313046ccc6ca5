namespace Vantorix.Game;

/// <summary>Credits the rewards of the daily challenge as soon as their pickup drops.</summary>
static class ChallengeRewards
{
    /// <summary>Credits one crystal, ticket or piece. Returns false for any other kind of reward.</summary>
    public static bool GrantOne(TypeChallenge kind, string token)
    {
        switch (kind)
        {
            case TypeChallenge.Crystal:
                Wallet.UpdateCrystal(1, CollectCrystal.DailyChalenge, "", true, token, TransactionSource.DailyChalenge);
                break;
            case TypeChallenge.Ticket:
                ItemManager.AddTicketMiniship(1, false, token, TransactionSource.DailyChalenge);
                break;
            case TypeChallenge.Piece:
                ItemManager.AddPiece(1, PieceSource.DailyChallenge, token, TransactionSource.DailyChalenge);
                break;
            default:
                return false;
        }
        ItemManager.totalReward++;
        return true;
    }

    /// <summary>
    /// Credits the reward from a rock. Returns the gold to show on the pickup, or null if an evolve stone drops
    /// instead.
    /// </summary>
    public static int? GrantByRock(TypeChallenge kind, GameManager battle)
    {
        if (GrantOne(kind, battle.upb_dailyChallengeBT))
            return 0;
        if (kind == TypeChallenge.Gold)
        {
            int gold = 50 * Rng.Range(3, 6);
            Wallet.UpdateGold(gold, CollectGold.DailyChalenge, PVPType.PvP1vs1);
            ItemManager.totalReward += gold;
            UIGameplay.instance?.foundInBattle.AddRange(Enumerable.Repeat(TypeRewardAll.GOLD, gold));
            return gold;
        }
        int stone = ItemManager.GetTypeStoneDrop(TheShip.Index);
        battle.typeEvolveDrop = stone;
        ItemManager.totalReward = stone;
        return null;
    }
}
