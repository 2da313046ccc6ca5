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

    /// <summary>Loads the level and sets the lives. The run starts a second later.</summary>
    public static void Load(BattleManager battle)
    {
        bool isResumed = battle.Mode.CanResumeLater && SavedEndlessRun.Exists;
        battle.Lives.Remaining = isResumed ? SavedEndlessRun.Lives : FullLives;
        battle.Revives.OffersMade = isResumed ? SavedEndlessRun.ReviveOfferCount : 0;
        battle.Lives.Show();
        if (!LevelManager.HasInstance)
            LevelLoader.CreateCampaignLevel(1);
        battle.StartRoutine(StartLater(battle, isResumed));
        AnalyticsManager.Instance.ReportModeChoice(ReportedMode.Endless);
    }

    static IEnumerator StartLater(BattleManager battle, bool isResumed)
    {
        yield return Wait.Seconds(1);
        if (!isResumed)
        {
            LevelManager.Instance.StartEndless();
            yield break;
        }
        RestoreShip(battle);
        SavedEndlessRun.Exists = false;
        LevelManager.Instance.ResumeEndless();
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
        EndlessProgress.SaveMostPassedWaves(waves.IsWaveBeaten ? waves.WaveNumber : waves.WaveNumber - 1);
        EndlessLevelGenerator.Instance.SaveWaveIndex(waves.IsWaveBeaten);
        // Nothing reads this value, but the saved record has it.
        SaveData.SetInt("SaveNumOfWave", 0);
        SavedEndlessRun.Power = PlayerShip.Instance.GetWeaponPower();
        battle.Lives.ShowAndSave();
        SavedEndlessRun.Ship = PlayerShip.Instance.GetCurrentShipNumber();
        SavedEndlessRun.Exists = true;
        SavedEndlessRun.HasBomb = ActiveBoosters.HasBomb;
        SavedEndlessRun.HasShield = ActiveBoosters.HasShield;
        SavedEndlessRun.BombKind = ActiveBoosters.BombType;
        SavedEndlessRun.ShieldKind = ActiveBoosters.ShieldType;
        SavedEndlessRun.HasExtraLife = ActiveBoosters.HasExtraLife;
        SavedEndlessRun.HasPowerBooster = ActiveBoosters.HasPowerBooster;
        SavedEndlessRun.HasSuperBooster = ActiveBoosters.HasSuperBooster;
        SavedEndlessRun.SlowMotionFuel = battle.SlowMotion.FuelSeconds;
        SavedEndlessRun.Score = BattleScreen.Instance?.Score?.Points ?? 0;
        SavedEndlessRun.MarkSelectedBoostersAsUsed();
        SaveData.Save();
    }

    /// <summary>Restores the ship of a saved run, with its power, its unused boosters and the score.</summary>
    static void RestoreShip(BattleManager battle)
    {
        PlayerShip.Instance.ChangeShipAndSetPower(SavedEndlessRun.Ship, SavedEndlessRun.Power);
        // Even if the player has changed the ship meanwhile, ship 10 must not get its second life back.
        if (SavedEndlessRun.HasUsedSecondLife)
            PlayerShip.Instance.Ship10Guard?.StartSecondLife();
        PowerDisplay.Refresh();
        RestoreBombShieldAndLife();
        BattleScreen.Instance?.Score?.AddPoints(SavedEndlessRun.Score);
        RestorePowerAndSlowMotion(battle);
    }

    static void RestoreBombShieldAndLife()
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
            ActiveBoosters.HasBomb = true;
        }
        if (hasShield)
        {
            ActiveBoosters.ShieldType = SavedEndlessRun.ShieldKind;
            ActiveBoosters.HasShield = true;
        }
        PlayerController.Instance.UpdateBoosterTypes();
        if (hasLife)
            PlayerShip.Instance.SafeZone.GrantExtraLife();
    }

    /// <summary>
    /// Restores the boosters for power, super mode and slow motion, but only those that the player has brought to this
    /// run. Older versions of the game save a run without them, so that the saved values are still those of another
    /// run.
    /// </summary>
    static void RestorePowerAndSlowMotion(BattleManager battle)
    {
        static bool WasBrought(int booster) => CampaignRecords.IsEndlessBoosterUsed(booster);

        ActiveBoosters.HasPowerBooster |= SavedEndlessRun.HasPowerBooster && WasBrought(PowerBooster);
        ActiveBoosters.HasSuperBooster |= SavedEndlessRun.HasSuperBooster && WasBrought(SuperBooster);
        float savedFuel = SavedEndlessRun.SlowMotionFuel;
        if (savedFuel <= 0 || !WasBrought(SlowMotionBooster))
            return;
        ActiveBoosters.SlowMotionSeconds = SlowMotion.BoosterFuelSeconds;
        battle.SlowMotion.FuelSeconds = savedFuel;
        battle.Hud?.RefreshBoosterButtons();
    }
}
