namespace Vantorix.Game;

/// <summary>
/// The drops of the first battle. <see cref="TutorialProgress"/> lists after how many kills they come.
/// </summary>
static class TutorialDrops
{
    public static void DropShip(Enemy boss)
    {
        if (!GameContext.Instance.IsTutorial)
            return;
        Pickup? ship = boss.Drops.Drop(Pickup.GetTypeForShip(7));
        boss.Drops.HasDropped = true;
        if (ship != null)
            BattleTutorial.Instance?.PreparePickupLesson(ship);
    }

    /// <summary>Drops a power-up or the super mode, if it is due with this kill.</summary>
    public static void DropPowerUpIfDue(Enemy enemy)
    {
        if (BattleDrops.WaveKillCount != BattleDrops.BonusKillNumber)
            return;
        int wave = LevelManager.CurrentWaveNumber;
        bool isSecondWave = !TutorialProgress.IsFirstWave && wave is not (3 or 5);
        int[] kills = isSecondWave ? TutorialProgress.SecondWaveBonusKills : TutorialProgress.FirstWaveBonusKills;
        bool isFirstDrop = kills[0] == BattleDrops.WaveKillCount;
        Pickup? pickup = enemy.Drops.Drop(isSecondWave && isFirstDrop ? Pickup.SuperMode : Pickup.PowerUp);
        enemy.Drops.HasDropped = true;
        if (isFirstDrop && wave <= 2 && pickup != null)
            BattleTutorial.Instance?.PreparePickupLesson(pickup);
        if (TutorialProgress.NextBonusIndex < kills.Length)
        {
            BattleDrops.BonusKillNumber = kills[TutorialProgress.NextBonusIndex++];
            return;
        }
        TutorialProgress.NextBonusIndex = 0;
        TutorialProgress.IsFirstWave = false;
    }
}
