namespace Vantorix.Game;

// Drops of bosses during the fight and after their defeat.
public partial class Enemy
{
    const float SecondsAfterBooster = 1;

    public int countTurnDropForBoss;

    /// <summary>
    /// Called repeatedly while a boss lives, even behind the result screen of a lost battle, where nothing may drop.
    /// </summary>
    public void CheckDropBonusForBoss()
    {
        if (Battle is not { bossRush: false, Outcome: BattleOutcome.None } battle)
            return;
        bool owesPower = ItemManager.isPowerBoosterDue;
        if (owesPower || ItemManager.superPower)
        {
            Drop(owesPower ? PowerUp : SuperPowerUp);
            if (owesPower)
                ItemManager.powerUp = false;
            else
                ItemManager.superPower = false;
            AchievementManager.coutBoosterUse++;
            AchievementManager.UpdateData();
            // The booster does not replace the boss's regular drop, which follows a moment later.
            Invoke(nameof(CheckDropBonusForBoss), SecondsAfterBooster);
            return;
        }
        int shipRoll = Rng.Range(0, 100);
        int powerRoll = Rng.Range(0, 100);
        MGDebug.Log(DevId.NONE, $"check1: {shipRoll} - check: {powerRoll}");
        if (battle.endless || battle.fourPvP || battle.multiPlayer)
            DropShipOrPower(battle, shipRoll, powerRoll);
        if (battle.bossCampaign)
        {
            if (powerRoll < Math.Max(30, 70 - 10 * countTurnDropForBoss))
                CheckDropShip();
        }
        else if (battle.isBossWorld || battle.isClanBoss)
        {
            DropShipOrPower(battle, shipRoll, powerRoll);
        }
        countTurnDropForBoss++;
    }

    void DropShipOrPower(GameManager battle, int shipRoll, int powerRoll)
    {
        if (shipRoll >= 80)
            CheckDropShip();
        else if (powerRoll < 100 - 10 * battle.GetLevelBullPlayer())
            DropPowerItem();
    }

    void RewardBossKill()
    {
        Log.Info("------- BOSS DES ------- " + Name);
        SpawnGoldDrop();
        AchievementManager.timesKillboss++;
        NewQuestManager.instance.AddWeeklyQuestProgress(NewQuestManager.DefeatBosses, 1);
        SpawnEvolveStoneByBoss();
        if (Battle is not { } battle)
            return;
        if (isDropCrystal && battle.DropCrystal())
            Pools.Spawn("BonusCrystal", mTransform.Position);
        BattleCounts.GrantMedalsInBattle(battle);
        if (battle.bossRush)
            battle.bossRushDied = true;
        if (battle.isUniverseX && ShipStatsManager.Instance.Level == 31)
            UniverseXEnemySpawner.Instance?.StopSpawning();
    }

    public void SpawnGoldDrop()
    {
        bool isTrial = ItemManager.shipTryNow != 0 || ItemManager.miniShipTryNow != 0;
        if (isTrial || Battle is not { } battle)
            return;
        bool isWithoutGold =
            battle.isEvent
            || battle.isBossWorld
            || battle.isClanBoss
            || battle.survival
            || battle.isDailyChallenge
            || battle.isHeroMode;
        if (!isWithoutGold)
            DropGold(battle.isCampaign || battle.bossCampaign ? 10 : 5);
    }
}
