namespace Vantorix.Game;

// The rewards of the daily challenge.
public partial class Enemy
{
    /// <summary>
    /// How likely a boss is to drop each reward, in the first waves and in later ones. It draws a number from 0 to 9.
    /// If that is above the number here, it drops gold instead.
    /// </summary>
    static readonly Dictionary<ChallengePrize, (int Early, int Late)> BossRewardRolls = new()
    {
        [ChallengePrize.Crystal] = (3, 5),
        [ChallengePrize.Ticket] = (3, 5),
        [ChallengePrize.Stone] = (2, 4),
        [ChallengePrize.Piece] = (2, 4),
    };

    /// <summary>Drops a pickup that only shows a reward. The reward itself is granted separately.</summary>
    void DropRewardPickup(ChallengePrize kind, int amount) =>
        SpawnPickup("BonusDailyChalenge").GameObject.GetOrAdd<DailyChallengeDrop>().ShowReward(kind, amount);

    /// <summary>Drops the extra gold that some enemies of the daily challenge carry.</summary>
    public void DropExtraChallengeGold()
    {
        int gold = CurrentChallenge.Prize == ChallengePrize.Gold ? 0 : 10;
        CurrentChallenge.RewardGold += gold;
        int pickups = GameRandom.Range(2, 4);
        for (int i = 0; i < pickups; i++)
            DropRewardPickup(ChallengePrize.Gold, gold);
    }

    /// <summary>Drops the daily challenge's reward, once per battle.</summary>
    public void DropDailyChallengeReward()
    {
        if (Battle is not { } battle)
            return;
        bool isNew = string.IsNullOrEmpty(battle.ChallengeRewardToken);
        if (isNew)
            battle.ChallengeRewardToken = GameUtilities.NewBindingToken();
        CurrentChallenge.CanDropReward = false;
        ChallengePrize kind = CurrentChallenge.Prize;
        DailyChallenge.Of(kind).HasEverDroppedPrize = true;
        AnalyticsManager.Instance.ReportDailyChallengeDrop(kind.ToString());
        if (kind == ChallengePrize.Gold)
            DropChallengeGold(units: RollGoldUnits(), goldPerUnit: 50, pickups: GameRandom.Range(6, 8));
        else if (IsBossOrPart)
            DropBossReward(kind, battle);
        else
            GrantChallengeReward(kind, battle);
        if (isNew && ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogDailyChallengeReward(
                kind,
                CurrentChallenge.Difficulty,
                CurrentChallenge.RewardAmount,
                battle.ChallengeRewardToken
            );
    }

    /// <summary>Returns how many units of gold the enemy drops when gold is the challenge's reward.</summary>
    int RollGoldUnits()
    {
        if (!IsBossOrPart)
            return GameRandom.Range(3, 6);
        return LevelManager.GetWaveIndex() >= 10 ? GameRandom.Range(20, 25) : GameRandom.Range(10, 20);
    }

    /// <summary>Drops the challenge's reward from a boss, or gold instead of it.</summary>
    void DropBossReward(ChallengePrize kind, BattleManager battle)
    {
        bool isLate = LevelManager.GetWaveIndex() > 10;
        int roll = GameRandom.Range(0, 10);
        (int early, int late) = BossRewardRolls[kind];
        int highestRoll = isLate ? late : early;
        if (roll <= highestRoll)
        {
            GrantChallengeReward(kind, battle);
            return;
        }
        int units;
        if (kind == ChallengePrize.Crystal)
            units = GameRandom.Range(3, 5);
        else if (isLate)
            units = GameRandom.Range(10, 15);
        else
            units = GameRandom.Range(5, 10);
        DropChallengeGold(units, goldPerUnit: 100, pickups: 1);
    }

    void DropChallengeGold(int units, int goldPerUnit, int pickups)
    {
        int gold = units * goldPerUnit;
        CurrentChallenge.RewardGold += gold;
        for (int i = 0; i < pickups; i++)
            DropRewardPickup(ChallengePrize.Gold, gold);
    }

    void GrantChallengeReward(ChallengePrize kind, BattleManager battle)
    {
        if (ChallengeRewards.GrantOne(kind, battle.ChallengeRewardToken))
        {
            DropRewardPickup(kind, amount: 0);
            return;
        }
        // The reward is an evolve stone, which has a pickup of its own.
        battle.DroppedStoneKind = StoneStock.DrawForBattle(TheShip.Index);
        CurrentChallenge.RewardStones.Add(battle.DroppedStoneKind);
        SpawnPickup("BonusEvolve").GameObject.GetOrAdd<EvolveStoneDrop>().DropOrGrantStone(isDropByBoss: false);
    }
}
