namespace Vantorix.Game;

/// <summary>The roguelite mode: a run of 32 waves with a ship of its own.</summary>
sealed class UniverseXMode() : BattleMode(GamePlayMode.UniverseX, "UniverseX", "LoadingUniverseX")
{
    public override string ExitScene => "UniverseXHome";

    public override int Revives => 0;

    public override (string, string)? Title =>
        (
            Localize("unix_chapter", UniverseXManager.Instance.ChapterDataSO.Id + 1),
            UniverseXManager.Instance.ChapterDataSO.PlanetName
        );

    /// <summary>Each chapter has its own background, with its planet.</summary>
    public override int? Sky => UniverseXManager.Instance.ChapterDataSO.sky;

    public override Sprite? SkyPlanet => UniverseXManager.Instance.ChapterDataSO.planetSprite;

    /// <summary>The mode has its own wave counter, and the banner would cover the box.</summary>
    public override string? WaveTitle(int wave, int waves) => null;

    /// <summary>The game cannot be paused while a box opens or cards are shown.</summary>
    public override bool CanPause =>
        UniverseXGameplay.instance
            is {
                Step: UniverseXGameplay.STEP.Fighting or UniverseXGameplay.STEP.Box or UniverseXGameplay.STEP.Resuming
            };

    /// <summary>A box or cards may have to come first.</summary>
    public override void StartAnnouncedWave(LevelManager waves) =>
        UniverseXGameplay.instance?.OnWaveDue(waves.waveIndex);

    /// <summary>Destroys the ship, so that the run ends and its coins are paid.</summary>
    public override void Leave() => Player.Instance.Die(true);

    public override void Abandon(GameManager battle) => UniverseXManager.Instance.EndGame(false);

    public override void Load(GameManager battle) =>
        GameManager.CreateWaves(1, UniverseXTestManager.Running?.endWave ?? LevelPathSO.WaveCount);

    public override void Preload(LevelManager waves) => waves.PreloadUniverseX();

    public override void Show(LevelManager waves) => waves.ShowAllUniverseXWave();

    public override void AddSceneObjects()
    {
        CameraFollow.Instance!.container.GameObject.Add<CameraShaking>();
        ShipStatsManager ship = ShipStatsManager.Instance;
        UniverseXTalent.InvokeTalent();
        ship.BeginRun();
        ShipTransformController.ReplaceShipLook(Player.Instance);
        new GameObject("Spawner").Add<UniverseXEnemySpawner>();
        new GameObject("Effects").Add<EffectManager>();
        new GameObject("Skills").Add<UniverseXCallSkill>();
        new GameObject("Referee").Add<UniverseXGameplay>();
        Templates.Create("UniverseX/RunScreen");
    }
}
