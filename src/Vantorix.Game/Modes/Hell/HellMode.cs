namespace Vantorix.Game;

/// <summary>Three maps with waves in quick succession, above ground that shoots fire.</summary>
sealed class HellMode() : BattleMode(GamePlayMode.HellMode, "LevelHell", "LoadingHell")
{
    internal const int MapCount = 3;
    const int EnragedLook = 1;
    const int BonusWave = 3;
    const float BonusSeconds = 12;
    const float MapDelay = 0.5f;
    const float AttackerShare = 0.8f;
    const float AttackerSharePerLevel = -0.012f;
    const float BaseStrength = 0.82f;
    const float StrengthPerLevel = 0.02f;

    /// <summary>
    /// Placed waves during which no other enemies cross the field: one disables the ship's guns, the other is a boss.
    /// </summary>
    static readonly string[] WavesWithoutOutriders = ["Circle", "Lord"];

    /// <summary>The nebula and the palette of the burning ground. They change every three levels.</summary>
    static readonly (int Sky, string? Fire)[] Depths =
    [
        (8, null),
        (7, "hell-sulphur"),
        (8, "hell-violet"),
        (5, "hell-cold"),
    ];

    static (int Sky, string? Fire) CurrentDepth => Depths[(HellLevels.CurrentLevel - 1) / 3];

    public override int MaxRevives => 2;
    public override bool CanTakeItems => true;
    public override int? NebulaNumber => CurrentDepth.Sky;
    public override Sprite? SkyPlanet => Sprite.Load("backgrounds/inferno", CurrentDepth.Fire);
    public override int Level => HellLevels.CurrentLevel;
    public override object[] ReportedDetails => [Level];
    public override (string, string)? Title => (Localize("hell"), Localize("title_level_with_value", Level));
    public override (string, string)? Rule => ("icons/fire", Localize("hell_" + Level));

    public override string? WaveTitle(int wave, int waves) =>
        wave == BonusWave ? Localize("wave_bonus") : base.WaveTitle(MapsUpToWave(wave), MapCount);

    public override void AddSceneObjects()
    {
        Array.Fill(BattleManager.Instance.EnemyColorVariants, EnragedLook);
        Templates.Create("MG/PlanetHud");
        Templates.Create("Planets/Hellion");
    }

    /// <summary>Loads one map more than the level has, for the bonus map.</summary>
    public override void LoadLevel(BattleManager battle)
    {
        HellLevels.BonusGold = 0;
        BattleManager.CreateWaves(HellLevels.CurrentLevel, MapCount + 1);
    }

    public override void CreateWaves(LevelManager waves) =>
        waves.ForEachWave(wave =>
            waves.AddWave(
                wave == BonusWave ? CreateBonusMap() : CreateMap(HellLevels.CurrentLevel, MapsUpToWave(wave)),
                false
            )
        );

    static GameObject CreateBonusMap()
    {
        GameObject map = new("Bonus map", active: false);
        HellMap sequence = map.Add<HellMap>();
        sequence.IsBonusMap = true;
        sequence.BonusSeconds = BonusSeconds;
        sequence.Waves.Add(Templates.Create("Hell/Treasure", parent: map.Transform, active: false));
        return map;
    }

    static GameObject CreateMap(int level, int number)
    {
        GameObject map = new($"Map {number}", active: false);
        HellMap sequence = map.Add<HellMap>();
        foreach (string line in HellLevels.WavesOf(level, number))
        {
            // The first wave of each map counts as wave 1, 4 and 7, so that later maps are stronger.
            int wave = 3 * (number - 1) + sequence.Waves.Count + 1;
            WavePlan plan = WavePlan.Read(line);
            plan.ReduceAttackers(AttackerShare + AttackerSharePerLevel * (level - 1));
            float strength =
                (BaseStrength + StrengthPerLevel * (level - 1))
                * LevelLibrary.Strength(HellLevels.EquivalentCampaignLevel(level), wave);
            WaveData data = WaveBuilder.Build(plan, strength, gifts: number == 1 ? 2 : 1, 1000 * level + wave);
            GameObject holder;
            if (plan.HellGroup != "")
                holder = PlacedWave.Create(plan.HellGroup, strength);
            else if (plan.RockCount > 0)
                holder = BaseSpawner.CreateHolder<RockSpawner>(line, data);
            else
                holder = BaseSpawner.CreateHolder<EnemySpawner>(line, data);
            holder.Transform.SetParent(map.Transform);
            sequence.Waves.Add(holder);
            sequence.CrossingEnemies.Add(
                WavesWithoutOutriders.Contains(plan.HellGroup)
                    ? null
                    : LevelLibrary.BuildOutriders(level + wave, strength, plan.KindsOf(0))
            );
        }
        sequence.HidePlacedEnemies();
        return map;
    }

    public override void Show(LevelManager waves) => waves.ShowNextWave();

    /// <summary>The first map starts after the usual pause, the others almost at once.</summary>
    public override void StartAnnouncedWave(LevelManager waves)
    {
        if (waves.WaveIndex == 0)
            waves.StartWaveSoon();
        else
            waves.StartWaveSoon(MapDelay);
    }

    public override bool HandleWin(BattleManager battle) => GrantRewards(isWon: true, MapCount);

    public override bool HandleLoss(BattleManager battle) =>
        GrantRewards(isWon: false, MapsUpToWave(BattleManager.PassedWaves));

    /// <summary>A player who leaves keeps the gold from the bonus map.</summary>
    public override void Abandon(BattleManager battle) => GrantRewards(isWon: false, 0);

    static bool GrantRewards(bool isWon, int maps)
    {
        BattleManager.EarnedGold = HellLevels.GrantRewards(isWon, maps);
        return true;
    }

    /// <summary>The number of maps passed does not include the bonus map.</summary>
    public override void Show(BattleResult result, int passed)
    {
        result.ShowPictures([SkyPlanet!]);
        result.WaveText.Value = $"{MapsUpToWave(passed)}/{MapCount}";
    }

    public override string? DefeatRemark(int passed) => NarrowMissRemark(passed);

    /// <summary>Returns the number of maps up to a wave, without the bonus map.</summary>
    static int MapsUpToWave(int waves) => waves - (waves >= BonusWave ? 1 : 0);

    public override void Replay() => LoadoutPopup.Instance.Show(new HellBattle(HellLevels.CurrentLevel));

    public override void ContinueAfterWin() => HellLevels.OpenNextLevel();
}
