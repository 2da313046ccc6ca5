namespace Vantorix.Game;

/// <summary>The ship protects a nexus from enemies that fly down at it. Both get stronger with each wave.</summary>
sealed class GuardianMode() : BattleMode(GamePlayMode.Guardian, "Guardian", "LoadingGuardian")
{
    public override int Level => GuardianManager.Level;
    public override object[] ReportedDetails => [Level];
    public override int? Sky => 1 + (Level + 5) % MenuSky.Regions;

    /// <summary>Each level has a different planet.</summary>
    public override Sprite? SkyPlanet => Sprite.Load($"backgrounds/planet-{1 + (Level + 1) % MenuSky.Regions}");
    public override (string, string)? Title => (Localize("guardian"), Localize("title_level_with_value", Level));
    public override (string, string)? Rule => ("icons/nexus", Localize("guardian_" + Level));

    public override void AddSceneObjects()
    {
        Templates.Create("MG/GuardianHud");
        Templates.Create("Guardian/Nexus");
    }

    public override void Load(GameManager battle) =>
        GameManager.CreateWaves(
            GuardianManager.Level,
            GuardianWaves.CountOf(GuardianManager.Level),
            static wave => GuardianWaves.Outriders(GuardianManager.Level, wave)
        );

    public override void Preload(LevelManager waves) =>
        waves.ForEachWave(wave => waves.AddWave(GuardianSpawner.Make(wave), false));

    public override void Show(LevelManager waves) => waves.ShowNext();

    public override void StartAnnouncedWave(LevelManager waves)
    {
        base.StartAnnouncedWave(waves);
        if (waves.waveIndex != 0)
            Strengthen();
    }

    static void Strengthen()
    {
        if (GuardianStageManager.Instance is { } stage)
            stage.NexusHp++;
        PlayerController ship = PlayerController.Instance;
        ship.levelBull++;
        // Pickups build on this value, so it has to grow, too.
        ship.levelBulletSave++;
        PlayerController.RefreshPowerDisplay();
    }

    public override bool HandleWin(GameManager battle) => End(isWon: true, LevelManager.Instance.waveLength);

    public override bool HandleLoss(GameManager battle) => End(isWon: false, GameManager.PassedWaves);

    static bool End(bool isWon, int passed)
    {
        GameManager.goldMake = GuardianManager.Pay(isWon, passed);
        return true;
    }

    public override void Show(BattleResult result, int passed) => result.ShowPictures([Sprite.Load("icons/defence")]);

    /// <summary>Explains that the nexus was lost, because this also ends the battle for an undamaged ship.</summary>
    public override string? DefeatRemark(int passed) =>
        GuardianStageManager.Instance is { NexusHp: < 1 } ? Localize("guardian_fell") : null;

    public override void Next() => GuardianManager.StartNextLevel();
}
