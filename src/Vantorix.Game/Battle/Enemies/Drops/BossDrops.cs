using System.Collections;

namespace Vantorix.Game;

/// <summary>Decides what a boss drops during the fight and after its defeat.</summary>
public sealed class BossDrops(Enemy boss)
{
    const float SecondsAfterBooster = 1;
    const string StoneKey = "DropStoneBoss";

    public bool CanDropCrystal = true;

    /// <summary>How often the boss has been able to drop something, whether it did or not.</summary>
    int attempts;

    /// <summary>Whether the next hit may drop a drone.</summary>
    bool isDroneDropDue;

    static BattleManager? Battle => BattleManager.Instance;

    /// <summary>A random number of seconds before the boss can drop the next drone.</summary>
    static float RollDroneDelay() => GameRandom.Range(1, PilotManager.GetBonus(PilotSkill.DroneDrop) * 0.4f + 40);

    /// <summary>Starts the pickups that drop during the fight.</summary>
    internal void StartPickupDrops()
    {
        int firstDelay = GameRandom.Range(5, 10);
        int interval = GameRandom.Range(10, 15);
        boss.CallRepeatedly(TryDropPickup, firstDelay, interval);
    }

    /// <summary>
    /// Called repeatedly while the boss lives, even behind the result of a lost battle, where nothing may drop.
    /// </summary>
    void TryDropPickup()
    {
        if (Battle is not { Outcome: BattleOutcome.None } battle || battle.Mode.Drops.Pickups == PickupDrops.None)
            return;
        if (ActiveBoosters.IsPowerBoosterDue || ActiveBoosters.HasSuperBooster)
        {
            DropBooster();
            // The booster does not replace the boss's regular drop, which follows a moment later.
            boss.CallLater(TryDropPickup, SecondsAfterBooster);
            return;
        }
        int shipRoll = GameRandom.Range(0, 100);
        int powerRoll = GameRandom.Range(0, 100);
        DeveloperLog.Log(LogChannel.None, $"Drop of a boss: {shipRoll} for a ship, {powerRoll} for a power-up");
        if (battle.Mode.Drops.BossPickups == BossPickups.Ships)
        {
            int fallingChance = Math.Max(30, 70 - 10 * attempts);
            if (powerRoll < fallingChance)
                boss.Drops.TryDropShip();
        }
        else if (battle.Mode.Drops.BossPickups == BossPickups.ShipsAndPower)
        {
            DropShipOrPower(shipRoll, powerRoll);
        }
        attempts++;
    }

    /// <summary>Drops a booster that the player has paid for.</summary>
    void DropBooster()
    {
        if (ActiveBoosters.IsPowerBoosterDue)
        {
            boss.Drops.Drop(Pickup.PowerUp);
            ActiveBoosters.HasPowerBooster = false;
        }
        else
        {
            boss.Drops.Drop(Pickup.SuperMode);
            ActiveBoosters.HasSuperBooster = false;
        }
        AchievementManager.BoostersUsed++;
        AchievementManager.Save();
    }

    /// <summary>
    /// Drops a ship, or a power-up, or nothing. The more power the ship has, the fewer power-ups drop.
    /// </summary>
    /// <param name="shipRoll">Random number from 0 to 99.</param>
    /// <param name="powerRoll">Another random number from 0 to 99.</param>
    void DropShipOrPower(int shipRoll, int powerRoll)
    {
        const int ShipChance = 20;
        int powerChance = 100 - 10 * (TheShip.Controller?.Power.Level ?? 0);
        if (shipRoll >= 100 - ShipChance)
            boss.Drops.TryDropShip();
        else if (powerRoll < powerChance)
            boss.Drops.TryDropPowerUp(isSuper: false);
    }

    /// <summary>Hands out everything that the defeated boss is worth, and counts the win.</summary>
    internal void RewardKill()
    {
        Log.Info($"The boss {boss.Name} has been defeated.");
        DropGold();
        AchievementManager.BossesDefeated++;
        QuestManager.Instance.AddWeeklyQuestProgress(QuestManager.DefeatBosses, 1);
        TryDropStone();
        if (Battle is not { } battle)
            return;
        if (CanDropCrystal && battle.Mode.Drops.KillRewards && battle.Crystals.TryGrant(battle.Mode, battle.Boss))
            Pools.Spawn("BonusCrystal", boss.Transform.Position);
        battle.Medals.GrantInBattle(battle);
        battle.Boss.HasDied = true;
    }

    void DropGold()
    {
        bool isTrial = CurrentTrial.Ship != 0 || CurrentTrial.Drone != 0;
        if (!isTrial && Battle is { } battle)
            boss.Drops.DropGold(battle.Mode.Drops.BossCoins);
    }

    /// <summary>Whether a campaign boss still has the stone that it drops on its first defeat.</summary>
    internal static bool HasStone(int level) => SaveData.GetInt(StoneKey + level) == 0;

    public void TryDropStone()
    {
        if (Battle is not { Mode.CampaignLevel: > 0 and int level })
            return;
        int reachedLevel = ProtectedData.Get(SaveKeys.CampaignLevel);
        if (reachedLevel <= 1 || !HasStone(level))
            return;
        boss.Drops.SpawnStone().GrantAndShow(BossRewards.GetStoneKind(level / BossRecord.LevelsPerBoss));
        SaveData.SetInt(StoneKey + level, 1);
    }

    /// <summary>Starts the drones that drop during the fight, either by themselves or when a part is hit.</summary>
    internal void StartDroneDrops() =>
        boss.StartRoutine(boss.IsBoss ? RepeatDroneDrops() : AllowDroneDropLater(RollDroneDelay()));

    IEnumerator RepeatDroneDrops()
    {
        while (true)
        {
            yield return Wait.Seconds(RollDroneDelay());
            TryDropDrone();
        }
    }

    IEnumerator AllowDroneDropLater(float delay)
    {
        yield return Wait.Seconds(delay);
        isDroneDropDue = true;
    }

    /// <summary>Called after each hit.</summary>
    internal void DropDroneIfDue()
    {
        if (!isDroneDropDue || !boss.GameObject.IsActive)
            return;
        isDroneDropDue = false;
        TryDropDrone();
        boss.StartRoutine(AllowDroneDropLater(RollDroneDelay()));
    }

    /// <summary>Only bosses that are not made of parts drop drones. At present, there are none.</summary>
    void TryDropDrone()
    {
        if (boss is not BossPart && Battle is { } battle && EnemyDrops.CanDropDrone())
            boss.Drops.DropDrone(battle, 0);
    }
}
