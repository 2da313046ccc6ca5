namespace Vantorix.Game;

/// <summary>The roguelite: a run of 32 waves with a ship of its own.</summary>
sealed class UniverseXMode() : BattleMode(GamePlayMode.UniverseX, "UniverseX", "LoadingUniverseX")
{
    public override string WayOut => "UniverseXHome";

    public override int Revives => 0;

    public override (string, string)? Title => (Say("unix_chapter", UniverseXManager.Instance.ChapterDataSO.Id + 1), UniverseXManager.Instance.ChapterDataSO.PlanetName);

    /// <summary>Each chapter is fought above its planet, under a sky of its own.</summary>
    public override int? Sky => UniverseXManager.Instance.ChapterDataSO.sky;

    public override Sprite? SkyPlanet => UniverseXManager.Instance.ChapterDataSO.planetSprite;

    /// <summary>Its own screen counts the waves; the banner would lie over the box.</summary>
    public override string? WaveTitle(int wave, int waves) => null;

    /// <summary>Not over the cards, nor while a box opens.</summary>
    public override bool CanPause => UniverseXGameplay.instance is { Step: UniverseXGameplay.STEP.Fighting or UniverseXGameplay.STEP.Box or UniverseXGameplay.STEP.Resuming };

    /// <summary>The run may have a box or cards to show first.</summary>
    public override void Announced(LevelManager waves) => UniverseXGameplay.instance?.OnWaveDue(waves.waveIndex);

    /// <summary>A run that is left has its pay.</summary>
    public override void Leave() => Player.Instance.Die(true);

    public override void BreakOff(GameManager battle) => UniverseXManager.Instance.EndGame(false);

    public override void Load(GameManager battle) => GameManager.BringWaves(1, UniverseXTestManager.Running?.endWave ?? LevelPathSO.Waves);

    public override void Preload(LevelManager waves) => waves.PreloadUniverseX();

    public override void Show(LevelManager waves) => waves.ShowAllUniverseXWave();

    public override void Furnish()
    {
        CameraFollow.Instance!.container.GameObject.Add<CameraShaking>();
        ShipStatsManager ship = ShipStatsManager.Instance;
        UniverseXTalent.InvokeTalent();
        ship.BeginRun();
        ShipTransformController.Dress(Player.Instance);
        new GameObject("Spawner").Add<UniverseXEnemySpawner>();
        new GameObject("Effects").Add<EffectManager>();
        new GameObject("Skills").Add<UniverseXCallSkill>();
        new GameObject("Referee").Add<UniverseXGameplay>();
        Templates.Create("UniverseX/RunScreen");
    }
}
