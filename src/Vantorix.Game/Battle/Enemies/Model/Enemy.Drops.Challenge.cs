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
        MGEncryptedData.SetInt("FirstTimeDrop" + kind, 1, true, true);
        AnalyticsManager.Instance.DropDailyChallengeReward(kind.ToString());
        bool isLate = LevelManager.GetWaveIndex() > 10;
        if (kind == TypeChallenge.Gold)
            DropChallengeGold(
                boss
                    ? LevelManager.GetWaveIndex() >= 10
                        ? Rng.Range(20, 25)
                        : Rng.Range(10, 20)
                    : Rng.Range(3, 6),
                50,
                Rng.Range(6, 8)
            );
        else if (boss && Rng.Range(0, 10) > (isLate ? BossRewardRolls[kind].Late : BossRewardRolls[kind].Early))
            DropChallengeGold(
                kind == TypeChallenge.Crystal ? Rng.Range(3, 5)
                    : isLate ? Rng.Range(10, 15)
                    : Rng.Range(5, 10),
                100,
                1
            );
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

    void DropChallengeGold(int units, int each, int pickups)
    {
        ItemManager.totalRewardGold += units * each;
        for (int i = 0; i < pickups; i++)
            DropReward(TypeChallenge.Gold, units * each);
    }

    void Grant(TypeChallenge kind, GameManager battle)
    {
        if (ChallengeRewards.GrantOne(kind, battle.upb_dailyChallengeBT))
        {
            DropReward(kind, 0);
            return;
        }
        battle.typeEvolveDrop = ItemManager.GetTypeStoneDrop(TheShip.Kind);
        ItemManager.totalRewardStone.Add(battle.typeEvolveDrop);
        SpawnPickup("BonusEvolve").GameObject.GetOrAdd<ItemEvolveController>().SetInfoStone(false);
    }
}
