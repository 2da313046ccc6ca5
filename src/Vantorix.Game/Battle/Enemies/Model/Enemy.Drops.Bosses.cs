namespace Vantorix.Game;

// Drops of bosses during the fight and after their defeat.
public partial class Enemy
{
    const float SecondsAfterBooster = 1;

    public int BossDropCount;

    /// <summary>
    /// Called repeatedly while a boss lives, even behind the result screen of a lost battle, where nothing may drop.
    /// </summary>
    public void TryDropBossPickup()
    {
        if (Battle is not { IsBossRush: false, Outcome: BattleOutcome.None } battle)
            return;
        bool owesPower = PlayerState.IsPowerBoosterDue;
        if (owesPower || PlayerState.HasSuperBooster)
        {
            DropPickup(owesPower ? PowerUp : SuperPowerUp);
            if (owesPower)
                PlayerState.HasPowerBooster = false;
            else
                PlayerState.HasSuperBooster = false;
            AchievementManager.BoostersUsed++;
            AchievementManager.Save();
            // The booster does not replace the boss's regular drop, which follows a moment later.
            CallLater(nameof(TryDropBossPickup), SecondsAfterBooster);
            return;
        }
        int shipRoll = GameRandom.Range(0, 100);
        int powerRoll = GameRandom.Range(0, 100);
        DeveloperLog.Log(LogChannel.NONE, $"check1: {shipRoll} - check: {powerRoll}");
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

    void DropShipOrPower(BattleManager battle, int shipRoll, int powerRoll)
    {
        if (shipRoll >= 80)
            TryDropShip();
        else if (powerRoll < 100 - 10 * battle.GetWeaponPower())
            TryDropOrdinaryPowerUp();
    }

    void RewardBossKill()
    {
        Log.Info("------- BOSS DES ------- " + Name);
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
        if (battle.IsUniverseX && UniverseXShipStats.Instance.ReachedWave == 31)
            UniverseXMiniWaves.Instance?.StopForThisRun();
    }

    public void DropBossGold()
    {
        bool isTrial = PlayerState.TrialShip != 0 || PlayerState.TrialDrone != 0;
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
