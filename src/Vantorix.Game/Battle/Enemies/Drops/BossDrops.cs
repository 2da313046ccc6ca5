namespace Vantorix.Game;

/// <summary>Decides what a boss drops during the fight and after its defeat.</summary>
public sealed partial class BossDrops(Enemy boss)
{
    const float SecondsAfterBooster = 1;
    const string StoneKey = "DropStoneBoss";

    public bool CanDropCrystal = true;

    /// <summary>How often the boss has been able to drop something, whether it did or not.</summary>
    int attempts;

    static BattleManager? Battle => BattleManager.Instance;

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
        if (Battle is not { Outcome: BattleOutcome.None } battle || battle.Mode.DropRules.Pickups == PickupDrops.None)
            return;
        if (ActiveBoosters.IsPowerBoosterDue || ActiveBoosters.HasSuperBooster)
        {
            DropBooster();
            // The booster does not replace the boss's regular drop, which follows a moment later.
            boss.CallLater(TryDropPickup, SecondsAfterBooster);
            return;
        }
        DropByChance(battle.Mode.DropRules.BossPickups);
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

    /// <summary>Draws whether the boss drops a ship, or a power-up where these are allowed.</summary>
    void DropByChance(BossPickups pickups)
    {
        int firstRoll = GameRandom.Range(0, 100);
        int secondRoll = GameRandom.Range(0, 100);
        DeveloperLog.Log(Developer.None, $"Drop of a boss: {firstRoll} for a ship, {secondRoll} for a power-up");
        if (pickups == BossPickups.Ships)
        {
            // 70% the first time, 60% the second time, and so on, but never less than 30%.
            int shipChance = Math.Max(30, 70 - 10 * attempts);
            if (secondRoll < shipChance)
                boss.Drops.TryDropShipOrPowerUp();
        }
        else if (pickups == BossPickups.ShipsAndPower)
        {
            const int ShipChance = 20;
            // The more power the player's ship has, the fewer power-ups drop.
            int powerChance = 100 - 10 * (TheShip.Controller?.Power.Level ?? 0);
            if (firstRoll >= 100 - ShipChance)
                boss.Drops.TryDropShipOrPowerUp();
            else if (secondRoll < powerChance)
                boss.Drops.TryDropPowerUp(isSuper: false);
        }
    }

    /// <summary>Hands out everything that the defeated boss is worth, and counts the win.</summary>
    internal void RewardKill()
    {
        Log.Info($"The boss {boss.Name} has been defeated.");
        DropGold();
        AchievementManager.BossesDefeated++;
        QuestManager.Instance.AddWeeklyQuestProgress(WeeklyQuest.DefeatBosses, 1);
        TryDropStone();
        if (Battle is not { } battle)
            return;
        if (
            CanDropCrystal
            && battle.Mode.DropRules.DropsFromKills
            && battle.Crystals.TryGrant(battle.Mode, battle.Boss)
        )
            Pools.Spawn("CrystalDrop", boss.Transform.Position);
        battle.Medals.GrantInBattle(battle);
        battle.Boss.HasDied = true;
    }

    void DropGold()
    {
        bool isTrial = CurrentTrial.Ship != 0 || CurrentTrial.Drone != 0;
        if (!isTrial && Battle is { } battle)
            boss.Drops.DropGold(battle.Mode.DropRules.BossCoins);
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
}
