namespace Vantorix.Game;

/// <summary>
/// A level of hell. It consists of three maps with several waves each, which follow one another without a pause, above
/// ground that shoots fire. A bonus map comes before the last one.
/// </summary>
/// <remarks>
/// For the rest of the game, such as <see cref="LevelManager"/> and the wave counter, each map is a single wave.
/// </remarks>
sealed class HellMode() : BattleMode(BattleModeId.HellMode, "Hell", "LoadingHell")
{
    /// <summary>The number of maps without the bonus map.</summary>
    internal const int MapCount = 3;

    /// <summary>The place of the bonus map among all four.</summary>
    const int BonusWave = 3;

    /// <summary>The colour variant of all enemies in hell.</summary>
    const int EnragedLook = 1;
    const float BonusSeconds = 12;
    const float MapDelay = 0.5f;

    // Because there are no pauses, the first level has fewer attackers and weaker enemies than the campaign. From level
    // to level, the enemies get stronger, but even fewer of them attack.
    const float AttackerShare = 0.8f;
    const float AttackerSharePerLevel = -0.012f;
    const float BaseStrength = 0.82f;
    const float StrengthPerLevel = 0.02f;

    /// <summary>
    /// Placed waves during which no other enemies cross the field: one disables the ship's guns, the other is a boss.
    /// </summary>
    static readonly string[] WavesWithoutReinforcements = ["MineGame", "Lord"];

    const int LevelsPerLook = 3;

    /// <summary>
    /// The looks of hell, from the first levels to the last: the number of the nebula, and the palette of the burning
    /// ground.
    /// </summary>
    static readonly (int Sky, string? Fire)[] Looks =
    [
        (8, null),
        (7, "hell-sulphur"),
        (8, "hell-violet"),
        (5, "hell-cold"),
    ];

    static (int Sky, string? Fire) CurrentLook => Looks[(HellLevels.CurrentLevel - 1) / LevelsPerLook];

    public override ShipRules ShipRules { get; } = new() { SendsShieldPulses = false };

    public override DropRules DropRules { get; } =
        new()
        {
            OnlyPowerUps = true,
            DronePercent = 5,
            BossDronePercent = 5,
            StonePercent = 30,
            DropsQuestItems = false,
        };

    public override ReviveRules ReviveRules { get; } = new() { MaxOffers = 2, BringsFleetShip = true };

    public override CrystalRule? FindCrystalRule(BattleBoss boss) => null;

    /// <summary>Levels that were won before bring fewer stones.</summary>
    public override float GetStoneChance(EvolveStoneDrops stones, int roll) =>
        stones.ReduceByRolls(Level <= HellLevels.ClearedLevels ? 3 : 5);

    public override bool CanTakeItems => true;
    public override int? NebulaNumber => CurrentLook.Sky;
    public override Sprite? SkyPlanet => Sprite.Load("backgrounds/inferno", CurrentLook.Fire);
    public override int Level => HellLevels.CurrentLevel;
    public override object[] ReportedDetails => [Level];
    public override (string, string)? Title => (Localize("hell_title"), Localize("title_level_with_value", Level));
    public override (string, string)? Rule => ("icons/fire", Localize("hell_level_" + Level));

    public override string? GetWaveTitle(int wave, int waves) =>
        wave == BonusWave ? Localize("hell_bonus_wave") : base.GetWaveTitle(CountMapsUpToWave(wave), MapCount);

    public override void AddSceneObjects()
    {
        EnemyColors.SetAll(EnragedLook);
        Templates.Create("Battle/PlanetHud");
        Templates.Create("Planets/Hellion");
    }

    public override void LoadLevel(BattleManager battle)
    {
        HellLevels.BonusGold = 0;
        // One more for the bonus map.
        LevelLoader.CreateGeneratedLevel(HellLevels.CurrentLevel, MapCount + 1);
    }

    public override void CreateWaves(LevelManager waves) =>
        waves.ForEachWave(wave =>
            waves.AddWave(
                wave == BonusWave ? CreateBonusMap() : CreateMap(HellLevels.CurrentLevel, CountMapsUpToWave(wave)),
                isBoss: false
            )
        );

    static GameObject CreateBonusMap()
    {
        GameObject mapObject = new("Bonus map", active: false);
        HellMap map = mapObject.Add<HellMap>();
        map.IsBonusMap = true;
        map.BonusSeconds = BonusSeconds;
        map.Waves.Add(Templates.Create("Hell/Treasure", parent: map.Transform, active: false));
        return mapObject;
    }

    /// <param name="number">The number of the map in this level, from 1.</param>
    static GameObject CreateMap(int level, int number)
    {
        GameObject mapObject = new($"Map {number}", active: false);
        HellMap map = mapObject.Add<HellMap>();
        // The maps begin with the strength of waves 1, 4 and 7 of a campaign level.
        int campaignWave = 1 + 3 * (number - 1);
        int powerUpCount = number == 1 ? 2 : 1;
        foreach (string line in HellLevels.GetWaves(level, number))
        {
            AddWave(map, line, level, campaignWave, powerUpCount);
            campaignWave++;
        }
        map.HidePlacedEnemies();
        return mapObject;
    }

    /// <summary>Adds one of the waves inside a map.</summary>
    /// <param name="line">The line of the file that describes the wave.</param>
    /// <param name="campaignWave">The wave of a campaign level that is equally strong.</param>
    /// <param name="powerUpCount">The number of enemies that carry a power-up.</param>
    static void AddWave(HellMap map, string line, int level, int campaignWave, int powerUpCount)
    {
        WavePlan plan = WavePlan.Read(line);
        plan.ReduceAttackers(AttackerShare + AttackerSharePerLevel * (level - 1));
        float strength =
            (BaseStrength + StrengthPerLevel * (level - 1))
            * LevelLibrary.GetStrength(HellLevels.GetEquivalentCampaignLevel(level), campaignWave);
        WaveData data = WaveBuilder.Build(plan, strength, powerUpCount, seed: 1000 * level + campaignWave);
        GameObject waveObject = CreateWaveObject(plan, line, data, strength);
        waveObject.Transform.SetParent(map.Transform);
        map.Waves.Add(waveObject);
        bool hasReinforcements = !WavesWithoutReinforcements.Contains(plan.PlacedGroup);
        map.Reinforcements.Add(
            hasReinforcements
                ? LevelLibrary.BuildReinforcements(level + campaignWave, strength, plan.GetKinds(formation: 0))
                : null
        );
    }

    static GameObject CreateWaveObject(WavePlan plan, string name, WaveData data, float strength)
    {
        if (plan.PlacedGroup != "")
            return PlacedWave.Create(plan.PlacedGroup, strength);
        return plan.RockCount > 0
            ? BaseSpawner.CreateHolder<RockSpawner>(name, data)
            : BaseSpawner.CreateHolder<EnemySpawner>(name, data);
    }

    public override void ShowNextWave(LevelManager waves) => waves.ShowNextWave();

    /// <summary>The first map starts after the usual pause, the others almost at once.</summary>
    public override void StartAnnouncedWave(LevelManager waves)
    {
        if (waves.WaveNumber == 1)
            waves.StartWaveSoon();
        else
            waves.StartWaveSoon(MapDelay);
    }

    public override void HandleWin(BattleManager battle) => GrantRewards(isWon: true, MapCount);

    public override void HandleLoss(BattleManager battle) =>
        GrantRewards(isWon: false, CountMapsUpToWave(LevelManager.PassedWaves));

    /// <summary>A player who leaves keeps the gold from the bonus map.</summary>
    public override void SettleUnfinishedBattle(BattleManager battle) => GrantRewards(isWon: false, maps: 0);

    static void GrantRewards(bool isWon, int maps) => BattleEarnings.Gold = HellLevels.GrantRewards(isWon, maps);

    /// <summary>The number of maps passed does not include the bonus map.</summary>
    public override void ShowResult(BattleResult result, int passedWaves)
    {
        result.ShowPictures([SkyPlanet!]);
        result.WaveText.Value = $"{CountMapsUpToWave(passedWaves)}/{MapCount}";
    }

    public override string? GetDefeatRemark(int passedWaves) => GetNarrowMissRemark(passedWaves);

    /// <summary>Returns the number of maps up to a place among all four, without the bonus map.</summary>
    static int CountMapsUpToWave(int wave) => wave < BonusWave ? wave : wave - 1;

    public override void Replay() => LoadoutPopup.Instance.Show(new HellBattle(HellLevels.CurrentLevel));

    public override void ContinueAfterWin() => HellLevels.OpenNextLevel();
}
