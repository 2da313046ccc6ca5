using System.Collections;

namespace Vantorix.Game;

// Drops outside the drop rules: quest items, coins, stones, drones and gold.
public partial class Enemy
{
    public bool CanDropCrystal = true;
    public float QuestDropChance;
    public float BossQuestDropChance;
    public float QuestDropRoll;
    public float DroneDropRollOrDelay;
    public float MaxBossDroneDelay;
    public int DroppedDrone;

    /// <summary>Whether the next hit may drop a drone.</summary>
    public bool IsDroneDropDue;

    Transform SpawnPickup(string pickup) => Pools.Spawn(pickup, OwnTransform.Position, OwnTransform.Rotation).Transform;

    void DropGold(int count)
    {
        for (int i = 0; i < count; i++)
            Pools.Spawn("BonusGold", OwnTransform.Position);
    }

    void DropExtras()
    {
        if (Battle is not { } battle)
            return;
        if (battle.ShouldAdjustDifficulty() && PlayerState.KilledEnemyCount == PlayerState.KillsUntilBonus)
        {
            PlayerState.KillsUntilBonus = 0;
            DropPickup(GameRandom.Range(0, 100) < 50 ? SuperPowerUp : PowerUp);
            HasDropped = true;
        }
        TryDropQuestItem();
        TryDropEventCoin();
        if (battle.IsDailyChallenge)
        {
            if (PlayerState.CanDropChallengeReward)
                DropDailyChallengeReward();
            if (HasExtraChallengeGold)
                DropExtraChallengeGold();
        }
        else
        {
            TryDropEvolveStone();
        }
        if (IsPrizeCarrier)
            DropPrize();
        else
            TryDropDrone();
    }

    public void TryDropQuestItem()
    {
        bool isOpen =
            ProtectedData.Get(SaveKeys.CampaignLevel) is >= 11 and <= 199
            && PlayerState.CanDropQuestItems
            && BattleManager.PlayedLevel != 0;
        bool isModeWithoutQuests =
            Battle
            is { IsSurvival: true }
                or { IsTwoPlayerMatch: true }
                or { IsWorldBossMode: true }
                or { IsFourPlayerMatch: true }
                or { IsHellMode: true };
        if (!isOpen || isModeWithoutQuests)
            return;
        QuestDropRoll = GameRandom.Range(0f, IsBossOrPart ? 101f : 100f);
        bool isDropped = IsBossOrPart ? QuestDropRoll <= BossQuestDropChance : QuestDropRoll < QuestDropChance;
        if (!isDropped)
            return;
        SpawnPickup("BonusQuest");
        if (IsBossOrPart && GameRandom.Range(0, 101) <= 4)
            SpawnPickup("BonusQuest");
    }

    public void TryDropEventCoin()
    {
        if (Battle is { IsEvent: true } && GameRandom.Range(0, 100) <= 3)
            SpawnPickup("BonusEvent");
    }

    /// <summary>May drop an evolve stone, at most one while the battle allows it.</summary>
    public void TryDropEvolveStone()
    {
        if (Battle is not { StoneDropState: BattleManager.StoneDrop.Due } battle)
            return;
        int chance = battle.IsHellMode ? 30 : 15;
        if (GameRandom.Range(0, 100) >= chance + (int)(PilotBonus(PilotSkill.INCREASE_STONE_DROP) * chance * 0.01f))
            return;
        battle.DroppedStoneKind = PlayerState.DrawStoneForBattle(TheShip.Index);
        if (battle.RollDailyStoneLimit(battle.DroppedStoneKind))
            SpawnPickup("BonusEvolve").GameObject.GetOrAdd<EvolveStoneDrop>().DropOrGrantStone(false);
        battle.StoneDropState = BattleManager.StoneDrop.Dropped;
    }

    const string BossStoneKey = "DropStoneBoss";

    /// <summary>Whether a campaign boss still has the stone that it drops on its first defeat.</summary>
    internal static bool HasBossStone(int level) => SaveData.GetInt(BossStoneKey + level) == 0;

    public void TryDropBossStone()
    {
        int level = BattleManager.PlayedLevel;
        if (
            Battle is not { IsCampaign: true }
            || level == 0
            || ProtectedData.Get(SaveKeys.CampaignLevel) <= 1
            || !HasBossStone(level)
        )
            return;
        SpawnPickup("BonusEvolve").GameObject.GetOrAdd<EvolveStoneDrop>().DropOrGrantStone(true);
        SaveData.SetInt(BossStoneKey + level, 1, true, true);
    }

    public void TryDropDrone()
    {
        if (Battle is not { } battle || !CanDropDrone(battle) || (IsBossOrPart && !battle.IsHellMode))
            return;
        float chance = battle.IsHellMode ? 5 : 2;
        DroneDropRollOrDelay = GameRandom.Range(0f, 100f);
        if (DroneDropRollOrDelay < chance + chance * PilotBonus(PilotSkill.INCREASE_DRONE_DROP) * 0.01f)
            DropDrone(battle, 0.5f);
    }

    static bool CanDropDrone(BattleManager battle) =>
        !battle.IsSurvival
        && !battle.IsBossRush
        && !PlayerState.IsDroneMission
        && PlayerState.DroppableDroneCount > 0
        && !(battle.IsCampaign && BattleManager.PlayedLevel == 0)
        && !battle.HasDroneJustDropped;

    void DropDrone(BattleManager battle, float offsetY)
    {
        DroppedDrone = GameRandom.Range(0, PlayerState.DroppableDroneCount);
        if (!DronePickup.CanDrop(DroppedDrone))
            return;
        Pools.Spawn<DronePickup>("BonusMini", OwnTransform.Position + new Vector2(0, offsetY)).SetDrone(DroppedDrone);
        battle.HasDroneJustDropped = true;
        battle.AllowNextDroneLater();
    }

    /// <summary>Only bosses that consist of a single part drop drones.</summary>
    public void TryDropBossDrone()
    {
        if (IsBossOrPart && BossPart == null && Battle is { IsUniverseX: false } battle && CanDropDrone(battle))
            DropDrone(battle, 0);
    }

    void DropDueDrone()
    {
        if (!IsDroneDropDue || !GameObject.Active)
            return;
        IsDroneDropDue = false;
        TryDropBossDrone();
        DroneDropRollOrDelay = GameRandom.Range(1, MaxBossDroneDelay);
        StartRoutine(AllowDroneDropLater());
    }

    public IEnumerator AllowDroneDropLater()
    {
        yield return Wait.Seconds(DroneDropRollOrDelay);
        IsDroneDropDue = true;
    }

    public IEnumerator RepeatBossDroneDrops()
    {
        while (true)
        {
            DroneDropRollOrDelay = GameRandom.Range(1, MaxBossDroneDelay);
            yield return Wait.Seconds(DroneDropRollOrDelay);
            TryDropBossDrone();
        }
    }

    public void DropPrize()
    {
        if (HasDefaultExplosion)
            BattleManager.PlayExplosion("ExplosionSpecial", OwnTransform.Position, false, 1);
        Pools.Spawn("BonusLucky", OwnTransform.Position + new Vector2(0, 0.5f));
    }
}
