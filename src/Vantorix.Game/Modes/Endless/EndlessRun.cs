using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Starts, saves and resumes endless runs. Tournaments start in the same way, but can be neither saved nor resumed.
/// </summary>
static class EndlessRun
{
    const int FullLives = 3;

    // Indices in LoadoutBoosters.All.
    const int PowerBooster = 0;
    const int SuperBooster = 1;
    const int LifeBooster = 2;
    const int BombBooster = 3;
    const int ShieldBooster = 4;
    const int SlowMotionBooster = 5;

    static bool IsResumed(BattleManager battle) => battle.Mode.CanResumeLater && SavedEndlessRun.Exists;

    /// <summary>Loads the level. The run starts a second later.</summary>
    public static void Load(BattleManager battle)
    {
        bool isResumed = IsResumed(battle);
        battle.Lives.Remaining = isResumed ? SavedEndlessRun.Lives : FullLives;
        battle.Revives.OffersMade = isResumed ? SavedEndlessRun.ReviveOfferCount : 0;
        battle.Lives.Show();
        if (!LevelManager.HasInstance)
            LevelLoader.CreateCampaignLevel(1);
        battle.StartRoutine(StartLater(battle));
        AnalyticsManager.Instance.ReportModeChoice(ReportedMode.EndLess);
    }

    static IEnumerator StartLater(BattleManager battle)
    {
        yield return Wait.Seconds(1);
        if (IsResumed(battle))
        {
            Resume(battle);
            SavedEndlessRun.Exists = false;
            LevelManager.Instance.ResumeEndless();
            yield break;
        }
        LevelManager.Instance.StartEndless();
    }

    /// <summary>
    /// Saves a running endless battle, so that it can be resumed another day. Does nothing once a stage is won, or
    /// before the waves are generated.
    /// </summary>
    public static void Save(BattleManager battle)
    {
        if (
            !battle.Mode.CanResumeLater
            || !PlayerShip.HasInstance
            || battle.FlightPhase >= FlightPhase.Outro
            || EndlessLevelGenerator.Instance.Waves.Count == 0
        )
            return;
        LevelManager waves = LevelManager.Instance;
        EndlessLevelGenerator.SaveMostPassedWaves(waves.IsWaveBeaten ? waves.WaveNumber : waves.WaveNumber - 1);
        EndlessLevelGenerator.Instance.SaveWaveIndex(waves.IsWaveBeaten);
        SaveData.SetInt("SaveNumOfWave", waves.GetTemplateWaveNumber());
        SavedEndlessRun.Power = PlayerShip.Instance.GetWeaponPower();
        battle.Lives.ShowAndSave();
        SavedEndlessRun.Ship = PlayerShip.Instance.GetCurrentShip();
        SavedEndlessRun.Exists = true;
        SavedEndlessRun.HasBomb = SessionRunner.HasUnusedBomb;
        SavedEndlessRun.HasShield = SessionRunner.HasUnusedShield;
        SavedEndlessRun.BombKind = ActiveBoosters.BombType;
        SavedEndlessRun.ShieldKind = ActiveBoosters.ShieldType;
        SavedEndlessRun.HasExtraLife = ActiveBoosters.HasExtraLife;
        SavedEndlessRun.HasPowerBooster = ActiveBoosters.HasPowerBooster;
        SavedEndlessRun.HasSuperBooster = ActiveBoosters.HasSuperBooster;
        SavedEndlessRun.SlowMotionFuel = battle.SlowMotion.FuelSeconds;
        SavedEndlessRun.Score = BattleScreen.Instance?.Score?.Points ?? 0;
        SavedEndlessRun.MarkUsedBoosters();
        SaveData.Save();
    }

    /// <summary>Resumes a saved run with its ship, power, lives, score and unused boosters.</summary>
    static void Resume(BattleManager battle)
    {
        battle.Lives.Remaining = SavedEndlessRun.Lives;
        battle.Lives.Show();
        PlayerShip.Instance.SetShipAndPower(SavedEndlessRun.Ship, SavedEndlessRun.Power);
        // Even if the player has changed the ship meanwhile, ship 10 must not get its second life back.
        if (SavedEndlessRun.HasUsedSecondLife)
            PlayerShip.Instance.Ship10Guard?.StartSecondLife();
        PowerDisplay.Refresh();
        RestoreBoosters();
        BattleScreen.Instance?.Score?.AddPoints(SavedEndlessRun.Score);
        RestoreRecentBoosters(battle);
    }

    static void RestoreBoosters()
    {
        bool hasLife = SavedEndlessRun.HasExtraLife;
        bool hasBomb = SavedEndlessRun.HasBomb;
        bool hasShield = SavedEndlessRun.HasShield;
        // If an older version has saved the run, the player may have brought boosters that the run already has. Those
        // return to the stock.
        if (hasLife)
            LoadoutBoosters.All[LifeBooster].ReturnToStock();
        if (hasBomb)
            LoadoutBoosters.All[BombBooster].ReturnToStock();
        if (hasShield)
            LoadoutBoosters.All[ShieldBooster].ReturnToStock();
        if (hasBomb)
        {
            ActiveBoosters.BombType = SavedEndlessRun.BombKind;
            SessionRunner.HasUnusedBomb = true;
        }
        if (hasShield)
        {
            ActiveBoosters.ShieldType = SavedEndlessRun.ShieldKind;
            SessionRunner.HasUnusedShield = true;
        }
        PlayerController.Instance.UpdateBoosterTypes();
        if (hasLife)
            PlayerShip.Instance.SafeZone.GrantExtraLife();
    }

    /// <summary>
    /// Restores the boosters that older versions do not save with the run. What is saved may then come from an earlier
    /// run, so it only counts if the player has brought the booster to this one.
    /// </summary>
    static void RestoreRecentBoosters(BattleManager battle)
    {
        static bool WasBrought(int booster) => CampaignRecords.IsEndlessBoosterUsed(booster);

        ActiveBoosters.HasPowerBooster |= SavedEndlessRun.HasPowerBooster && WasBrought(PowerBooster);
        ActiveBoosters.HasSuperBooster |= SavedEndlessRun.HasSuperBooster && WasBrought(SuperBooster);
        float savedFuel = SavedEndlessRun.SlowMotionFuel;
        if (savedFuel <= 0 || !WasBrought(SlowMotionBooster))
            return;
        SlowMotion.MaxFuelSeconds = SlowMotion.BoosterFuelSeconds;
        battle.SlowMotion.FuelSeconds = savedFuel;
        battle.Hud?.RefreshBoosterButtons();
    }
}
