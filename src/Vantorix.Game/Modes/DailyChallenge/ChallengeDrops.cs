namespace Vantorix.Game;

/// <summary>What enemies and rocks drop in the daily challenge, apart from ordinary pickups.</summary>
static class ChallengeDrops
{
    /// <summary>The chance that a rock drops the reward, in waves that have one.</summary>
    const int RockRewardPercent = 60;

    public static void DropFrom(Enemy enemy)
    {
        if (CurrentChallenge.CanDropReward)
            DropReward(enemy);
        if (enemy.Drops.HasExtraChallengeGold)
            DropExtraGold(enemy);
    }

    public static void DropFrom(Rock rock)
    {
        if (!CurrentChallenge.CanDropReward)
            return;
        // Also adds the reward to the log.
        string token = DailyChallengeRewards.GetOrCreateBindingToken();
        if (GameRandom.Range(0, 100) >= RockRewardPercent)
            return;
        CurrentChallenge.CanDropReward = false;
        ChallengePrize kind = CurrentChallenge.Prize;
        if (ChallengeRewards.TryGrantFromRock(kind) is { } gold)
        {
            Pools.Spawn<DailyChallengeDrop>("BonusDailyChalenge", rock.Transform.Position).ShowReward(kind, gold);
            return;
        }
        int stone = PickStone();
        Pools
            .Spawn<EvolveStoneDrop>("BonusEvolve", rock.Transform.Position)
            .GrantAndShow(stone, token, TransactionSource.DailyChalenge);
    }

    /// <summary>Drops the extra gold that some enemies carry.</summary>
    static void DropExtraGold(Enemy enemy)
    {
        int gold = CurrentChallenge.Prize == ChallengePrize.Gold ? 0 : 10;
        DropGold(enemy, gold, pickups: GameRandom.Range(2, 4));
    }

    /// <summary>Drops the challenge's reward, once per battle.</summary>
    internal static void DropReward(Enemy enemy)
    {
        bool isNew = string.IsNullOrEmpty(CurrentChallenge.RewardToken);
        if (isNew)
            CurrentChallenge.RewardToken = BindingTokens.Create();
        CurrentChallenge.CanDropReward = false;
        ChallengePrize kind = CurrentChallenge.Prize;
        DailyChallenge.Of(kind).HasEverDroppedPrize = true;
        AnalyticsManager.Instance.ReportDailyChallengeDrop(kind.ToString());
        if (kind == ChallengePrize.Gold)
            DropGold(enemy, gold: 50 * RollGoldUnits(enemy.IsBossOrPart), pickups: GameRandom.Range(6, 8));
        else if (enemy.IsBossOrPart)
            DropBossReward(enemy, kind);
        else
            GrantReward(enemy, kind);
        if (isNew && ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogDailyChallengeReward(
                kind,
                CurrentChallenge.Difficulty,
                CurrentChallenge.RewardAmount,
                CurrentChallenge.RewardToken
            );
    }

    /// <summary>Returns how many units of gold an enemy drops when gold is the challenge's reward.</summary>
    static int RollGoldUnits(bool isBoss)
    {
        if (!isBoss)
            return GameRandom.Range(3, 6);
        return LevelManager.CurrentOrNextWave > 10 ? GameRandom.Range(20, 25) : GameRandom.Range(10, 20);
    }

    /// <summary>Drops the challenge's reward from a boss, or gold instead of it.</summary>
    static void DropBossReward(Enemy boss, ChallengePrize kind)
    {
        bool isLate = LevelManager.CurrentOrNextWave > 11;
        int roll = GameRandom.Range(0, 10);
        (int early, int late) = DailyChallenge.Of(kind).BossRewardRolls;
        int highestRoll = isLate ? late : early;
        if (roll <= highestRoll)
        {
            GrantReward(boss, kind);
            return;
        }
        int units;
        if (kind == ChallengePrize.Crystal)
            units = GameRandom.Range(3, 5);
        else if (isLate)
            units = GameRandom.Range(10, 15);
        else
            units = GameRandom.Range(5, 10);
        DropGold(boss, gold: 100 * units, pickups: 1);
    }

    static void DropGold(Enemy enemy, int gold, int pickups)
    {
        CurrentChallenge.RewardGold += gold;
        for (int i = 0; i < pickups; i++)
            DropPickup(enemy, ChallengePrize.Gold, gold);
    }

    static void GrantReward(Enemy enemy, ChallengePrize kind)
    {
        if (ChallengeRewards.TryGrant(kind, CurrentChallenge.RewardToken))
        {
            DropPickup(enemy, kind, amount: 0);
            return;
        }
        // The reward is an evolve stone, which has a pickup of its own.
        int stone = PickStone();
        enemy.Drops.SpawnStone().GrantAndShow(stone, CurrentChallenge.RewardToken, TransactionSource.DailyChalenge);
    }

    static int PickStone()
    {
        int kind = StoneStock.PickForBattle(TheShip.Number);
        StoneStock.CountDropped(kind);
        return kind;
    }

    /// <summary>Drops a pickup that only shows a reward. The reward itself is granted separately.</summary>
    static void DropPickup(Enemy enemy, ChallengePrize kind, int amount) =>
        enemy.Drops.Spawn("BonusDailyChalenge").GetOrAdd<DailyChallengeDrop>().ShowReward(kind, amount);
}
