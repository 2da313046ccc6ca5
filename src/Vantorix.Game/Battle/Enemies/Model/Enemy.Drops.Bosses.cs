namespace Vantorix.Game;

// Drops of bosses during the fight and after their defeat.
public partial class Enemy
{
    const float SecondsAfterBooster = 1;

    /// <summary>Number of times that the boss could drop something.</summary>
    public int BossDropCount;

    /// <summary>
    /// Called repeatedly while a boss lives. It goes on behind the result of a lost battle, where nothing may drop.
    /// </summary>
    public void TryDropBossPickup()
    {
        if (Battle is not { IsBossRush: false, Outcome: BattleOutcome.None } battle)
            return;
        if (GameSession.IsPowerBoosterDue || GameSession.HasSuperBooster)
        {
            DropBossBooster();
            // The booster does not replace the boss's regular drop, which follows a moment later.
            CallLater(nameof(TryDropBossPickup), SecondsAfterBooster);
            return;
        }
        int shipRoll = GameRandom.Range(0, 100);
        int powerRoll = GameRandom.Range(0, 100);
        DeveloperLog.Log(LogChannel.NONE, $"Drop of a boss: {shipRoll} for a ship, {powerRoll} for a power-up");
        if (battle.IsEndless || battle.IsFourPlayerMatch || battle.IsTwoPlayerMatch)
            DropShipOrPower(battle, shipRoll, powerRoll);
        if (battle.IsBossCampaign)
        {
            if (powerRoll < Math.Max(30, 70 - 10 * BossDropCount))
                TryDropShip();
        }
        else if (battle.IsWorldBoss || battle.IsClanBoss)
        {
            DropShipOrPower(battle, shipRoll, powerRoll);
        }
        BossDropCount++;
    }

    /// <summary>Drops a booster that the player has paid for.</summary>
    void DropBossBooster()
    {
        if (GameSession.IsPowerBoosterDue)
        {
            DropPickup(PowerUp);
            GameSession.HasPowerBooster = false;
        }
        else
        {
            DropPickup(SuperPowerUp);
            GameSession.HasSuperBooster = false;
        }
        AchievementManager.BoostersUsed++;
        AchievementManager.Save();
    }

    void DropShipOrPower(BattleManager battle, int shipRoll, int powerRoll)
    {
        if (shipRoll >= 80)
            TryDropShip();
        else if (powerRoll < 100 - 10 * battle.GetWeaponPower())
            TryDropOrdinaryPowerUp();
    }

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
            Pools.Spawn("BonusCrystal", OwnTransform.Position);
        BattleCounts.GrantMedalsInBattle(battle);
        if (battle.IsBossRush)
            battle.HasRushBossDied = true;
        // Waves are counted from 0 here, so this is the last one.
        if (battle.IsUniverseX && UniverseXShipStats.Instance.ReachedWave == UniverseXWaves.WaveCount - 1)
            UniverseXMiniWaves.Instance?.StopForThisRun();
    }

    public void DropBossGold()
    {
        bool isTrial = GameSession.TrialShip != 0 || GameSession.TrialDrone != 0;
        if (isTrial || Battle is not { } battle)
            return;
        bool isWithoutGold =
            battle.IsEvent
            || battle.IsWorldBoss
            || battle.IsClanBoss
            || battle.IsSurvival
            || battle.IsDailyChallenge
            || battle.IsHeroMode;
        if (!isWithoutGold)
            DropGold(battle.IsCampaign || battle.IsBossCampaign ? 10 : 5);
    }
}
