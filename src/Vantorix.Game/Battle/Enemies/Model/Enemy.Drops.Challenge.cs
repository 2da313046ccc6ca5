namespace Vantorix.Game;

// The rewards of the daily challenge.
public partial class Enemy
{
    /// <summary>
    /// Highest roll, from 0 to 9, at which a boss gives this reward instead of gold: in the early waves, and later.
    /// </summary>
    static readonly Dictionary<TypeChallenge, (int Early, int Late)> BossRewardRolls = new()
    {
        [TypeChallenge.Crystal] = (3, 5),
        [TypeChallenge.Ticket] = (3, 5),
        [TypeChallenge.Stone] = (2, 4),
        [TypeChallenge.Piece] = (2, 4),
    };

    void DropReward(TypeChallenge kind, int amount) =>
        SpawnPickup("BonusDailyChalenge").GameObject.GetOrAdd<ItemDropRewardDailyChallenge>().SetReward(kind, amount);

    public void DropBonusDailyChallenge()
    {
        int gold = ItemManager.typeChallenge == TypeChallenge.Gold ? 0 : 10;
        ItemManager.totalRewardGold += gold;
        for (int count = Rng.Range(2, 4); count > 0; count--)
            DropReward(TypeChallenge.Gold, gold);
    }

    /// <summary>Drops the daily challenge's reward, once per battle.</summary>
    public void DropDailyChallengeReward()
    {
        if (Battle is not { } battle)
            return;
        bool isNew = string.IsNullOrEmpty(battle.upb_dailyChallengeBT);
        if (isNew)
            battle.upb_dailyChallengeBT = MGUtils.NewId_FromRandomLong();
        ItemManager.isCanDropReward = false;
        TypeChallenge kind = ItemManager.typeChallenge;
        DailyChallenge.Of(kind).HasDropped = true;
        AnalyticsManager.Instance.DropDailyChallengeReward(kind.ToString());
        if (kind == TypeChallenge.Gold)
            DropChallengeGold(units: RollGoldUnits(), goldPerUnit: 50, pickups: Rng.Range(6, 8));
        else if (boss)
            DropBossReward(kind, battle);
        else
            Grant(kind, battle);
        if (isNew && UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimDailyChallenge(
                kind,
                ItemManager.ChallengeDifficulty,
                ItemManager.totalReward,
                battle.upb_dailyChallengeBT
            );
    }

    /// <summary>Returns how many units of gold the enemy drops when gold is the challenge's reward.</summary>
    int RollGoldUnits()
    {
        if (!boss)
            return Rng.Range(3, 6);
        return LevelManager.GetWaveIndex() >= 10 ? Rng.Range(20, 25) : Rng.Range(10, 20);
    }

    /// <summary>Drops the challenge's reward from a boss, or gold instead of it.</summary>
    void DropBossReward(TypeChallenge kind, GameManager battle)
    {
        bool isLate = LevelManager.GetWaveIndex() > 10;
        int roll = Rng.Range(0, 10);
        (int early, int late) = BossRewardRolls[kind];
        if (roll <= (isLate ? late : early))
        {
            Grant(kind, battle);
            return;
        }
        int units;
        if (kind == TypeChallenge.Crystal)
            units = Rng.Range(3, 5);
        else if (isLate)
            units = Rng.Range(10, 15);
        else
            units = Rng.Range(5, 10);
        DropChallengeGold(units, goldPerUnit: 100, pickups: 1);
    }

    void DropChallengeGold(int units, int goldPerUnit, int pickups)
    {
        ItemManager.totalRewardGold += units * goldPerUnit;
        for (int i = 0; i < pickups; i++)
            DropReward(TypeChallenge.Gold, units * goldPerUnit);
    }

    void Grant(TypeChallenge kind, GameManager battle)
    {
        if (ChallengeRewards.GrantOne(kind, battle.upb_dailyChallengeBT))
        {
            DropReward(kind, 0);
            return;
        }
        battle.typeEvolveDrop = ItemManager.GetTypeStoneDrop(TheShip.Index);
        ItemManager.totalRewardStone.Add(battle.typeEvolveDrop);
        SpawnPickup("BonusEvolve").GameObject.GetOrAdd<ItemEvolveController>().SetInfoStone(false);
    }
}
