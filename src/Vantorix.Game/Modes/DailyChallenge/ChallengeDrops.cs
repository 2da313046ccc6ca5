namespace Vantorix.Game;

/// <summary>
/// What enemies and rocks drop in the daily challenge, apart from ordinary pickups: the prize of the card, or gold. All
/// of it is granted as soon as it drops, except for gold from enemies, which the result pays.
/// </summary>
static class ChallengeDrops
{
    /// <summary>The chance that a rock drops the prize, in waves that have one.</summary>
    const int RockPrizePercent = 60;

    public static void DropFrom(Enemy enemy)
    {
        if (CurrentChallenge.CanDropPrize)
            DropPrize(enemy);
        if (enemy.Drops.HasExtraChallengeGold)
            DropExtraGold(enemy);
    }

    public static void DropFrom(Rock rock)
    {
        if (!CurrentChallenge.CanDropPrize || GameRandom.Range(0, 100) >= RockPrizePercent)
            return;
        CurrentChallenge.CanDropPrize = false;
        ChallengePrize prize = CurrentChallenge.Prize;
        if (ChallengePrizes.TryGrantFromRock(prize) is { } gold)
        {
            Pools.Spawn<DailyChallengeDrop>("DailyChallengeDrop", rock.Transform.Position).ShowPrize(prize, gold);
            return;
        }
        int stone = PickStone();
        GrantAndShowStone(Pools.Spawn<EvolveStoneDrop>("EvolveStoneDrop", rock.Transform.Position), stone);
    }

    /// <summary>
    /// Drops the extra gold that some enemies carry. If gold is the prize, these coins are only for show, because every
    /// wave brings gold anyway.
    /// </summary>
    static void DropExtraGold(Enemy enemy)
    {
        int gold = CurrentChallenge.Prize == ChallengePrize.Gold ? 0 : 10;
        DropGold(enemy, gold, coins: GameRandom.Range(2, 4));
    }

    /// <summary>Drops the prize of the card, or gold instead of it. This happens at most once in a wave.</summary>
    internal static void DropPrize(Enemy enemy)
    {
        CurrentChallenge.CanDropPrize = false;
        ChallengePrize prize = CurrentChallenge.Prize;
        DailyChallenge.Of(prize).HasEverDroppedPrize = true;
        AnalyticsManager.Instance.ReportDailyChallengeDrop(prize.ToString());
        if (prize == ChallengePrize.Gold)
            DropGold(enemy, RollPrizeGold(enemy.IsBossOrPart), coins: GameRandom.Range(6, 8));
        else if (enemy.IsBossOrPart)
            DropItemOrGold(enemy);
        else
            DropItem(enemy);
    }

    /// <summary>Returns how much gold an enemy drops if gold is the prize.</summary>
    static int RollPrizeGold(bool isBoss)
    {
        const int Unit = 50;
        if (!isBoss)
            return Unit * GameRandom.Range(3, 6);
        return Unit * (ChallengeLevels.IsLastBossReached ? GameRandom.Range(20, 25) : GameRandom.Range(10, 20));
    }

    /// <summary>Lets chance decide whether a boss drops the prize or a lot of gold.</summary>
    static void DropItemOrGold(Enemy boss)
    {
        const int Unit = 100;
        DailyChallenge card = DailyChallenge.Of(CurrentChallenge.Prize);
        bool isLastBoss = ChallengeLevels.IsLastBossReached;
        int prizePercent = isLastBoss ? card.BossPrizePercent.LastBoss : card.BossPrizePercent.FirstBoss;
        if (10 * GameRandom.Range(0, 10) < prizePercent)
        {
            DropItem(boss);
            return;
        }
        int units;
        if (card.Prize == ChallengePrize.Crystal)
            units = GameRandom.Range(3, 5);
        else if (isLastBoss)
            units = GameRandom.Range(10, 15);
        else
            units = GameRandom.Range(5, 10);
        DropGold(boss, Unit * units, coins: 1);
    }

    /// <summary>Adds gold to the result of the battle, and drops coins that only show it.</summary>
    static void DropGold(Enemy enemy, int gold, int coins)
    {
        CurrentChallenge.CollectedGold += gold;
        for (int i = 0; i < coins; i++)
            DropPicture(enemy, ChallengePrize.Gold, gold);
    }

    /// <summary>Grants one item of the card's prize, and drops a pickup that only shows it.</summary>
    static void DropItem(Enemy enemy)
    {
        if (ChallengePrizes.TryGrant(CurrentChallenge.Prize))
        {
            DropPicture(enemy, CurrentChallenge.Prize, gold: 0);
            return;
        }
        // The prize is an evolve stone, which has a pickup of its own.
        int stone = PickStone();
        GrantAndShowStone(enemy.Drops.SpawnStone(), stone);
    }

    static int PickStone()
    {
        int kind = StoneLottery.PickForBattle(TheShip.Number);
        StoneStock.CountDropped(kind);
        return kind;
    }

    static void GrantAndShowStone(EvolveStoneDrop pickup, int stone) =>
        pickup.GrantAndShow(stone, CurrentChallenge.Token, TransactionSource.DailyChalenge);

    /// <summary>Drops a pickup that only shows a prize, which is granted separately.</summary>
    static void DropPicture(Enemy enemy, ChallengePrize prize, int gold) =>
        enemy.Drops.Spawn("DailyChallengeDrop").GetOrAdd<DailyChallengeDrop>().ShowPrize(prize, gold);
}
