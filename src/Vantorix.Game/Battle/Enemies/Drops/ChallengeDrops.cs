namespace Vantorix.Game;

/// <summary>What enemies drop in the daily challenge, apart from ordinary pickups.</summary>
static class ChallengeDrops
{
    /// <summary>Drops the extra gold that some enemies carry.</summary>
    public static void DropExtraGold(Enemy enemy)
    {
        int gold = CurrentChallenge.Prize == ChallengePrize.Gold ? 0 : 10;
        DropGold(enemy, gold, pickups: GameRandom.Range(2, 4));
    }

    /// <summary>Drops the challenge's reward, once per battle.</summary>
    public static void DropReward(Enemy enemy)
    {
        if (!BattleManager.HasInstance)
            return;
        BattleManager battle = BattleManager.Instance;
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
            DropBossReward(enemy, kind, battle);
        else
            GrantReward(enemy, kind, battle);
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
    static void DropBossReward(Enemy boss, ChallengePrize kind, BattleManager battle)
    {
        bool isLate = LevelManager.CurrentOrNextWave > 11;
        int roll = GameRandom.Range(0, 10);
        (int early, int late) = DailyChallenge.Of(kind).BossRewardRolls;
        int highestRoll = isLate ? late : early;
        if (roll <= highestRoll)
        {
            GrantReward(boss, kind, battle);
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

    static void GrantReward(Enemy enemy, ChallengePrize kind, BattleManager battle)
    {
        if (ChallengeRewards.TryGrant(kind, CurrentChallenge.RewardToken))
        {
            DropPickup(enemy, kind, amount: 0);
            return;
        }
        // The reward is an evolve stone, which has a pickup of its own.
        battle.Stones.DroppedKind = StoneStock.PickForBattle(TheShip.Number);
        CurrentChallenge.RewardStones.Add(battle.Stones.DroppedKind);
        enemy.Drops.DropStone(isDropByBoss: false);
    }

    /// <summary>Drops a pickup that only shows a reward. The reward itself is granted separately.</summary>
    static void DropPickup(Enemy enemy, ChallengePrize kind, int amount) =>
        enemy.Drops.Spawn("BonusDailyChalenge").GetOrAdd<DailyChallengeDrop>().ShowReward(kind, amount);
}
