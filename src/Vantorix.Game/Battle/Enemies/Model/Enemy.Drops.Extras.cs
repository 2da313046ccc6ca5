using System.Collections;

namespace Vantorix.Game;

// Drops outside the drop rules: quest items, coins, stones, drones and gold.
public partial class Enemy
{
    public bool isDropCrystal = true;
    public float dropQuestEnemy;
    public float dropQuestBoss;
    public float randomSpawnQuest;
    public float randomMini;
    public float maxRandomMiniByBoss;
    public int bonusMini;

    /// <summary>Whether the next hit may drop a drone.</summary>
    public bool isAllowSpawn;

    Transform SpawnPickup(string pickup) => Pools.Spawn(pickup, mTransform.Position, mTransform.Rotation).Transform;

    void DropGold(int count)
    {
        for (int i = 0; i < count; i++)
            Pools.Spawn("BonusGold", mTransform.Position);
    }

    void DropExtras()
    {
        if (Battle is not { } battle)
            return;
        if (battle.IsAffectDifficulty() && ItemManager.enemyDeathCount == ItemManager.spawnBonusIndex)
        {
            ItemManager.spawnBonusIndex = 0;
            Drop(Rng.Range(0, 100) < 50 ? SuperPowerUp : PowerUp);
            isForceDropBonus = true;
        }
        SpawnQuest();
        SpawnEventCoin();
        if (battle.isDailyChallenge)
        {
            if (ItemManager.isCanDropReward)
                DropDailyChallengeReward();
            if (isDropBonusDailyChallenge)
                DropBonusDailyChallenge();
        }
        else
        {
            SpawnEvolveStone();
        }
        if (isLucky)
            SpawnLucky();
        else
            SpawnMiniship();
    }

    public void SpawnQuest()
    {
        bool isOpen =
            DecodeData.Get(SaveKeys.LEVEL) is >= 11 and <= 199
            && ItemManager.isQuestAvailable
            && GameManager.levelScene != 0;
        bool isModeWithoutQuests =
            Battle
            is { survival: true }
                or { multiPlayer: true }
                or { bossWorld: true }
                or { fourPvP: true }
                or { isHellMode: true };
        if (!isOpen || isModeWithoutQuests)
            return;
        randomSpawnQuest = Rng.Range(0f, boss ? 101f : 100f);
        bool isDropped = boss ? randomSpawnQuest <= dropQuestBoss : randomSpawnQuest < dropQuestEnemy;
        if (!isDropped)
            return;
        SpawnPickup("BonusQuest");
        if (boss && Rng.Range(0, 101) <= 4)
            SpawnPickup("BonusQuest");
    }

    public void SpawnEventCoin()
    {
        if (Battle is { isEvent: true } && Rng.Range(0, 100) <= 3)
            SpawnPickup("BonusEvent");
    }

    /// <summary>May drop an evolve stone, at most one while the battle allows it.</summary>
    public void SpawnEvolveStone()
    {
        if (Battle is not { stateDropStone: GameManager.StoneDrop.Due } battle)
            return;
        int chance = battle.isHellMode ? 30 : 15;
        if (Rng.Range(0, 100) >= chance + (int)(PilotBonus(PilotSkill.INCREASE_STONE_DROP) * chance * 0.01f))
            return;
        battle.typeEvolveDrop = ItemManager.GetTypeStoneDrop(TheShip.Index);
        if (battle.CheckCappingStone(battle.typeEvolveDrop))
            SpawnPickup("BonusEvolve").GameObject.GetOrAdd<ItemEvolveController>().SetInfoStone(false);
        battle.stateDropStone = GameManager.StoneDrop.Dropped;
    }

    const string BossStoneKey = "DropStoneBoss";

    /// <summary>Whether a campaign boss still has the stone that it drops on its first defeat.</summary>
    internal static bool BossHoldsStone(int level) => MGEncryptedData.GetInt(BossStoneKey + level) == 0;

    public void SpawnEvolveStoneByBoss()
    {
        int level = GameManager.levelScene;
        if (
            Battle is not { isCampaign: true }
            || level == 0
            || DecodeData.Get(SaveKeys.LEVEL) <= 1
            || !BossHoldsStone(level)
        )
            return;
        SpawnPickup("BonusEvolve").GameObject.GetOrAdd<ItemEvolveController>().SetInfoStone(true);
        MGEncryptedData.SetInt(BossStoneKey + level, 1, true, true);
    }

    public void SpawnMiniship()
    {
        if (Battle is not { } battle || !CanDropMini(battle) || (boss && !battle.isHellMode))
            return;
        float chance = battle.isHellMode ? 5 : 2;
        randomMini = Rng.Range(0f, 100f);
        if (randomMini < chance + chance * PilotBonus(PilotSkill.INCREASE_DRONE_DROP) * 0.01f)
            DropMini(battle, 0.5f);
    }

    static bool CanDropMini(GameManager battle) =>
        !battle.survival
        && !battle.bossRush
        && !ItemManager.isSpecialDrone
        && ItemManager.countAvailableMini > 0
        && !(battle.isCampaign && GameManager.levelScene == 0)
        && !battle.isDropMini;

    void DropMini(GameManager battle, float offsetY)
    {
        bonusMini = Rng.Range(0, ItemManager.countAvailableMini);
        if (!BonusMiniController.CanDrop(bonusMini))
            return;
        Pools.Spawn<BonusMiniController>("BonusMini", mTransform.Position + new Vector2(0, offsetY)).SetType(bonusMini);
        battle.isDropMini = true;
        battle.ReCheckDropMini();
    }

    /// <summary>Only bosses that consist of a single part drop drones.</summary>
    public void SpawnMiniByBoss()
    {
        if (boss && mMGBaseModule == null && Battle is { isUniverseX: false } battle && CanDropMini(battle))
            DropMini(battle, 0);
    }

    void DropAllowedMini()
    {
        if (!isAllowSpawn || !GameObject.Active)
            return;
        isAllowSpawn = false;
        SpawnMiniByBoss();
        randomMini = Rng.Range(1, maxRandomMiniByBoss);
        StartRoutine(AllowMiniShipByBoss());
    }

    public IEnumerator AllowMiniShipByBoss()
    {
        yield return Wait.Seconds(randomMini);
        isAllowSpawn = true;
    }

    public IEnumerator WaitSpawnMiniBossIrvath()
    {
        while (true)
        {
            randomMini = Rng.Range(1, maxRandomMiniByBoss);
            yield return Wait.Seconds(randomMini);
            SpawnMiniByBoss();
        }
    }

    public void SpawnLucky()
    {
        if (useDefaultExplosion)
            GameManager.PlayOneShotExplosion("ExplosionSpecial", mTransform.Position, false, 1);
        Pools.Spawn("BonusLucky", mTransform.Position + new Vector2(0, 0.5f));
    }
}
