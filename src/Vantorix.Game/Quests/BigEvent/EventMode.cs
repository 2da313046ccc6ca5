namespace Vantorix.Game;

/// <summary>A level of the big event, which pays event coins.</summary>
sealed partial class EventMode() : BattleMode(BattleModeId.Event, "EventBattle", "LoadingEvent")
{
    /// <summary>The chance that an enemy drops a sweet.</summary>
    const int SweetPercent = 4;

    /// <summary>From this level on, enemies are tougher.</summary>
    const int FirstHardLevel = 13;
    const int FestiveSky = 2;
    const int LevelsWithoutTraps = 10;
    const int LastLevelWithSlowBullets = 12;

    public override bool CanTakeItems => EventProgress.HasWonAllLevels;
    public override string ExitScene => "Event";
    public override int? NebulaNumber => FestiveSky;
    public override string EnemyPalette => "costume-festive";
    public override ShipRules ShipRules { get; } = new() { ComesFromLoadout = false };
    public override ReviveRules ReviveRules => new() { GoldPrice = RevivePrices.GetEventPrice(Level) };

    public override DropRules DropRules { get; } =
        new()
        {
            DropsPaidPowerUps = false,
            BossCoins = 0,
            BossMedals = MedalDrops.None,
        };

    public override bool CountsPoints => true;
    public override bool HasGoldReward => false;
    public override int Level => CurrentBattle.Level;
    public override object[] ReportedDetails => [Level];
    public override (string, string)? Title => (Localize("event_title"), Localize("title_level_with_value", Level));

    // The start of a battle.

    public override void PrepareShip(PlayerShip ship)
    {
        if (CanTakeItems)
            LoadoutBoosters.GrantEventShield();
    }

    public override void AddSceneObjects() => Templates.Create("Battle/TrickOrTreat");

    // The waves.

    public override void LoadLevel(BattleManager battle)
    {
        SaveData.SetInt(SaveKeys.HasPlayedEvent, 1);
        LevelLoader.CreateFromTemplate("EventLevels/Level" + CurrentBattle.Level);
    }

    /// <summary>
    /// Loads the waves listed in the level's template. The entry of a wave is "LEVEL-WAVE", and that of the boss at the
    /// end is the campaign level that it comes from.
    /// </summary>
    public override void CreateWaves(LevelManager waves) =>
        waves.ForEachWave(wave =>
        {
            string entry = waves.ListedWaves.ElementAtOrDefault(wave - 1) ?? "";
            bool isBoss = wave == waves.WaveCount;
            string template = isBoss
                ? $"{LevelManager.BossFolder}{entry}-{GetBossDifficulty(ReadBossLevel(entry))}"
                : "Level" + entry;
            waves.LoadWave(template, isBoss);
        });

    static int ReadBossLevel(string entry) => int.TryParse(entry, out int number) ? number : 0;

    /// <summary>Returns the difficulty on which the boss of a campaign level appears in events.</summary>
    static int GetBossDifficulty(int bossLevel) =>
        bossLevel switch
        {
            >= 40 and <= 72 => Difficulties.Crazy,
            > 99 => Difficulties.Normal,
            _ => Difficulties.Hard,
        };

    public override void ShowNextWave(LevelManager waves)
    {
        waves.UpdateWaveNumberAndMusic();
        if (waves.WaveNumber == waves.WaveCount && waves.WaveIndex < waves.ListedWaves.Length)
        {
            int bossLevel = ReadBossLevel(waves.ListedWaves[waves.WaveIndex]);
            LevelManager.AnnounceLevelBoss(bossLevel, GetBossDifficulty(bossLevel));
        }
        waves.UpdateCurrentWave();
        if (waves.CurrentWave?.Get<BossVariant>() is { } boss)
        {
            boss.Palette = EnemyPalette;
            waves.Boss.EaseFight(EventLevels.GetBossFightLength(CurrentBattle.Level));
            boss.CreateOrUpdateBoss();
        }
    }

    public override void StartAnnouncedWave(LevelManager waves)
    {
        base.StartAnnouncedWave(waves);
        TrickOrTreat.Instance?.RollDemand(waves.WaveNumber);
    }

    // The enemies.

    public override void AdaptEnemy(EnemySpawner spawner, EnemyData enemy, FlightData flight) =>
        WaveAdjustments.Apply(EventLevels.EasierEnemies, enemy, flight);

    public override void SetUpEnemy(Enemy enemy) =>
        enemy.SetFullHealth(enemy.MaxHealth * (CurrentBattle.Level < FirstHardLevel ? 1.8f : 2.5f));

    public override int FireRatePercent => EventLevels.EasierEnemies.FiredShotPercent;

    /// <summary>
    /// Only half of the enemies that could fire do so. In the first levels, their bullets are slower.
    /// </summary>
    public override void PrepareFire(EnemyFire fire)
    {
        if (Level <= LastLevelWithSlowBullets)
            fire.BaseBulletSpeed *= 0.9f;
        if (fire.CanFire && GameRandom.Range(0, 2) == 0)
            fire.IsShooter = false;
    }

    public override void PlanFlyAttacks(FlyAttackPlanner planner)
    {
        planner.MaxAttackers = Level < 15 ? Level / 5 + 1 : 3;
        planner.AttackChancePercent = Level / 2 + 4;
        planner.FlightSeconds = 10 - 0.125f * Level;
        planner.SecondsBetweenFlights = GameRandom.Range(2f, 5f);
        planner.SecondsBeforeFirstFlight = GameRandom.Range(1f, 3.5f);
        planner.BulletSpeed = Level / 10f + 3;
        planner.SecondsBetweenBullets = 3 - Level / 20f;
    }

    /// <summary>The second half of the levels has traps, each with one more kind.</summary>
    public override TrapSchedule? Traps =>
        Level > LevelsWithoutTraps
            ? new(MinInterval: 40, MaxInterval: 60, KindCount: 3 + Level - LevelsWithoutTraps, LastWave: 7)
            : null;

    public override void DropExtras(Enemy enemy)
    {
        if (GameRandom.Range(0, 100) < SweetPercent)
            enemy.Drops.Spawn("FlyingSweet");
    }

    // Another battle after this one.

    public override int ReplayEnergy => BigEvent.Status == BigEventStatus.Running ? PlayerEnergy.CampaignCost : 0;

    /// <summary>Costs the same energy as on the event screen. Returns there if the event is over.</summary>
    public override void Replay()
    {
        if (BigEvent.Status != BigEventStatus.Running)
            LoadingOverlay.LoadScene(ExitScene);
        else if (PlayerEnergy.TryPay(PlayerEnergy.CampaignCost))
            base.Replay();
        else
            EnergyOfferPopup.Show();
    }
}
