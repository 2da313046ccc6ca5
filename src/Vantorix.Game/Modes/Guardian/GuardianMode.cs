namespace Vantorix.Game;

/// <summary>The ship protects a nexus from enemies that fly down at it. Both get stronger with each wave.</summary>
sealed class GuardianMode() : BattleMode(BattleModeId.Guardian, "Guardian", "LoadingGuardian")
{
    public override DropRules DropRules { get; } = new() { DropsFromKills = false, DropsQuestItems = false };
    public override int Level => GuardianLevels.CurrentLevel;
    public override object[] ReportedDetails => [Level];

    // Each level has its own planet, in front of the nebula of another region.
    public override int? NebulaNumber => GetRegion(Level + 6);
    public override Sprite? SkyPlanet => Sprite.Load($"backgrounds/planet-{GetRegion(Level + 2)}");

    public override (string, string)? Title => (Localize("guardian_title"), Localize("title_level_with_value", Level));
    public override (string, string)? Rule => ("icons/nexus", Localize("guardian_level_" + Level));

    /// <summary>Returns the number of a region. After the last one, the first one follows again.</summary>
    static int GetRegion(int number) => 1 + (number - 1) % MenuSky.RegionCount;

    public override void AddSceneObjects()
    {
        PowerDisplay.Instance.HasMaximum = false;
        Templates.Create("Battle/NexusHealth");
        Templates.Create("Guardian/Nexus");
    }

    public override void LoadLevel(BattleManager battle) =>
        LevelLoader.CreateGeneratedLevel(
            GuardianLevels.CurrentLevel,
            GuardianWaves.GetWaveCount(GuardianLevels.CurrentLevel),
            static wave => GuardianWaves.BuildReinforcements(GuardianLevels.CurrentLevel, wave)
        );

    public override void CreateWaves(LevelManager waves) =>
        waves.ForEachWave(wave => waves.AddWave(GuardianSpawner.Create(wave), isBoss: false));

    public override void ShowNextWave(LevelManager waves) => waves.ShowNextWave();

    public override void StartAnnouncedWave(LevelManager waves)
    {
        base.StartAnnouncedWave(waves);
        if (waves.WaveNumber > 1)
            StrengthenShipAndNexus();
    }

    static void StrengthenShipAndNexus()
    {
        if (NexusHealth.Instance is { } nexus)
            nexus.Health++;
        PlayerController ship = PlayerController.Instance;
        ship.Power.Level++;
        // Pickups build on this value, so it has to grow, too.
        ship.Power.CollectedLevel++;
        PowerDisplay.Refresh();
    }

    /// <summary>Pays for all waves. <see cref="LevelManager.PassedWaves"/> would leave out the last one.</summary>
    public override void HandleWin(BattleManager battle) => GrantRewards(isWon: true, LevelManager.Instance.WaveCount);

    public override void HandleLoss(BattleManager battle) => GrantRewards(isWon: false, LevelManager.PassedWaves);

    static void GrantRewards(bool isWon, int passedWaves) =>
        BattleEarnings.Gold = GuardianLevels.GrantRewards(isWon, passedWaves);

    public override void ShowResult(BattleResult result, int passedWaves) =>
        result.ShowPictures([Sprite.Load("icons/defence")]);

    /// <summary>Explains that the nexus was lost, because this also ends the battle for an undamaged ship.</summary>
    public override string? GetDefeatRemark(int passedWaves) =>
        NexusHealth.Instance is { Health: < 1 } ? Localize("guardian_crystal_fell") : null;

    public override void ContinueAfterWin() => GuardianLevels.StartNextLevel();
}
