namespace Vantorix.Game;

/// <summary>The roguelite mode: a run of 32 waves with a ship of its own.</summary>
sealed class UniverseXMode() : BattleMode(BattleModeId.UniverseX, "UniverseX", "LoadingUniverseX")
{
    /// <summary>The size of enemies, compared with the campaign.</summary>
    const float EnemySize = 0.9f;

    public override DropRules DropRules { get; } =
        new()
        {
            DropsFromKills = false,
            DropsRematchShips = false,
            DronePercent = 0,
            DropsQuestItems = false,
            BossMedals = MedalDrops.Always,
        };

    public override ShipRules ShipRules { get; } = new() { IsReplaced = true, HasCrew = false };

    public override string ExitScene => "UniverseXHub";

    public override ReviveRules ReviveRules { get; } = new() { MaxOffers = 0 };

    public override (string, string)? Title =>
        (
            Localize("universe_x_chapter", UniverseXManager.Instance.Run.ChapterNumber),
            UniverseXManager.Instance.Run.Chapter.PlanetName
        );

    /// <summary>Each chapter has its own background, with its planet.</summary>
    public override int? NebulaNumber => UniverseXManager.Instance.Run.Chapter.NebulaNumber;

    public override Sprite? SkyPlanet => UniverseXManager.Instance.Run.Chapter.PlanetSprite;

    /// <summary>
    /// There is no banner, because it would cover the box that drops before some waves. Players shoot it open to choose
    /// cards with new skills. The mode has a wave counter of its own.
    /// </summary>
    public override string? GetWaveTitle(int wave, int waves) => null;

    /// <summary>The game cannot be paused while a box opens or cards are shown.</summary>
    public override bool CanPause =>
        UniverseXRun.Instance
            is {
                Step: UniverseXRun.RunStep.Fighting or UniverseXRun.RunStep.BoxDropped or UniverseXRun.RunStep.Resuming
            };

    /// <summary>The wave may have to wait until the player has opened a box and taken cards.</summary>
    public override void StartAnnouncedWave(LevelManager waves) =>
        UniverseXRun.Instance?.OnWaveDue(LevelManager.PassedWaves);

    /// <summary>Destroys the ship, so that the run ends and its coins are paid.</summary>
    public override void LeaveBattle() => PlayerShip.Instance.Die(forced: true);

    /// <summary>The ship has health, and a hit only takes some of it.</summary>
    public override bool TryLoseHealthInstead(PlayerShip ship)
    {
        UniverseXShipStats stats = UniverseXShipStats.Instance;
        stats.TakeHit(UniverseXManager.Instance.Run.WaveHitDamage);
        if (stats.CurrentHealth > 0)
            return true;
        ship.PlayDeathExplosion(rewind: false);
        return false;
    }

    public override void HandleWin(BattleManager battle) => EndRun(isWon: true);

    public override void HandleLoss(BattleManager battle) => EndRun(isWon: false);

    public override void SettleUnfinishedBattle(BattleManager battle) => EndRun(isWon: false);

    static void EndRun(bool isWon) => UniverseXManager.Instance.Run.End(isWon);

    /// <summary>A run has a result screen of its own.</summary>
    public override bool HasResult => false;

    public override void LoadLevel(BattleManager battle)
    {
        LevelLoader.CreateGeneratedLevel(1, BalanceTest.RunningOptions?.LastWave ?? UniverseXWaves.WaveCount);
        UniverseXManager.Instance.Run.Begin();
    }

    public override void CreateWaves(LevelManager waves) => UniverseXLevel.LoadWaves(waves);

    public override void ShowNextWave(LevelManager waves) => UniverseXLevel.ShowWave(waves);

    /// <summary>Mini waves are made for this mode. The others come from the campaign.</summary>
    public override void AdaptEnemy(EnemySpawner spawner, EnemyData enemy, FlightData flight)
    {
        if (!spawner.IsExtraWave)
            UniverseXLevel.AdaptEnemy(enemy);
    }

    public override void AdaptRock(RockData rock) =>
        rock.Health = UniverseXManager.Instance.Run.Waves.GetEnemyHealth(LevelManager.CurrentOrNextWave);

    public override void SetUpEnemy(Enemy enemy)
    {
        enemy.Transform.LocalScale *= EnemySize;
        UniverseXManager.Instance.Enemies.ApplyRandomLook(enemy);
    }

    public override void SpawnSpecialEnemy(SpecialEnemy enemy, Transform parent, float strength)
    {
        const float HealthDivisor = 8;
        float health = UniverseXManager.Instance.Run.Waves.GetEnemyHealth(LevelManager.CurrentOrNextWave);
        GameObject spawned = enemy.Spawn(parent, health / HealthDivisor);
        spawned.Transform.LocalScale = new Vector2(EnemySize);
        // Mouths do not spit out others in this mode.
        spawned.Get<MouthEnemy>()?.StopAllRoutines();
    }

    public override bool TryFire(Enemy enemy)
    {
        UniverseXEnemyRules.Fire(enemy);
        return true;
    }

    /// <summary>Ships have no power levels in this mode, so something else takes the place of power-ups.</summary>
    public override void DropPowerUp(Vector2 position)
    {
        string template = UniverseXLuckyItem.PickupTemplates[(int)UniverseXLuckyItem.LuckyItemType.DamageBoost];
        Pools.Spawn<UniverseXLuckyItem>(template, position).Jump(tier: 2);
    }

    public override bool WaitsForFormations => true;

    public override void AddSceneObjects()
    {
        BattleCamera.Instance!.Container.GameObject.Add<CameraShaker>();
        UniverseXShipStats ship = UniverseXShipStats.Instance;
        UniverseXTalentTree.ApplyLearnedTalents();
        ship.BeginRun();
        UniverseXShipLook.ReplaceShipLook(PlayerShip.Instance);
        new GameObject("Spawner").Add<UniverseXMiniWaves>();
        new GameObject("Effects").Add<StatusEffectManager>();
        new GameObject("Skills").Add<UniverseXSkillManager>();
        new GameObject("Referee").Add<UniverseXRun>();
        Templates.Create("UniverseX/RunScreen");
    }
}
