namespace Vantorix.Game;

// Drops of bosses during the fight and after their defeat.
public partial class Enemy
{
    const float SecondsAfterBooster = 1;

    /// <summary>How often the boss has been able to drop something, whether it did or not.</summary>
    public int BossDropAttempts;

    /// <summary>
    /// Called repeatedly while a boss lives. It goes on behind the result of a lost battle, where nothing may drop.
    /// </summary>
    public void TryDropBossPickup()
    {
        if (Battle is not { Mode.IsBossRush: false, Outcome: BattleOutcome.None } battle)
            return;
        if (ActiveBoosters.IsPowerBoosterDue || ActiveBoosters.HasSuperBooster)
        {
            DropBossBooster();
            // The booster does not replace the boss's regular drop, which follows a moment later.
            CallLater(nameof(TryDropBossPickup), SecondsAfterBooster);
            return;
        }
        int shipRoll = GameRandom.Range(0, 100);
        int powerRoll = GameRandom.Range(0, 100);
        DeveloperLog.Log(LogChannel.None, $"Drop of a boss: {shipRoll} for a ship, {powerRoll} for a power-up");
        if (battle.Mode.IsBossCampaign)
        {
            int fallingChance = Math.Max(30, 70 - 10 * BossDropAttempts);
            if (powerRoll < fallingChance)
                TryDropShip();
        }
        else if (battle.Mode.IsEndless || battle.Mode.IsWorldBoss || battle.Mode.IsClanBoss)
        {
            DropShipOrPower(battle, shipRoll, powerRoll);
        }
        BossDropAttempts++;
    }

    /// <summary>Drops a booster that the player has paid for.</summary>
    void DropBossBooster()
    {
        if (ActiveBoosters.IsPowerBoosterDue)
        {
            DropPickup(PowerUp);
            ActiveBoosters.HasPowerBooster = false;
        }
        else
        {
            DropPickup(SuperMode);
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
    void DropShipOrPower(BattleManager battle, int shipRoll, int powerRoll)
    {
        const int ShipChance = 20;
        int powerChance = 100 - 10 * battle.GetWeaponPower();
        if (shipRoll >= 100 - ShipChance)
            TryDropShip();
        else if (powerRoll < powerChance)
            TryDropOrdinaryPowerUp();
    }

    /// <summary>Hands out everything that a defeated boss is worth, and counts the win.</summary>
    void RewardBossKill()
    {
        Log.Info($"The boss {Name} has been defeated.");
        DropBossGold();
        AchievementManager.BossesDefeated++;
        QuestManager.Instance.AddWeeklyQuestProgress(QuestManager.DefeatBosses, 1);
        TryDropBossStone();
        if (Battle is not { } battle)
            return;
        if (CanDropCrystal && battle.TryGrantCrystal())
            Pools.Spawn("BonusCrystal", Transform.Position);
        BattleCounts.GrantMedalsInBattle(battle);
        if (battle.Mode.IsBossRush)
            battle.HasRushBossDied = true;
        bool isLastWaveOfRun =
            battle.Mode.IsUniverseX && UniverseXShipStats.Instance.ReachedWave == UniverseXWaves.WaveCount - 1;
        if (isLastWaveOfRun)
            UniverseXMiniWaves.Instance?.StopForThisRun();
    }

    public void DropBossGold()
    {
        bool isTrial = CurrentTrial.Ship != 0 || CurrentTrial.Drone != 0;
        if (isTrial || Battle is not { } battle)
            return;
        bool isWithoutGold =
            battle.Mode.IsEvent
            || battle.Mode.IsWorldBoss
            || battle.Mode.IsClanBoss
            || battle.Mode.IsSurvival
            || battle.Mode.IsDailyChallenge
            || battle.Mode.IsPlanetMode;
        if (!isWithoutGold)
            DropGold(count: battle.Mode.IsCampaign || battle.Mode.IsBossCampaign ? 10 : 5);
    }
}
