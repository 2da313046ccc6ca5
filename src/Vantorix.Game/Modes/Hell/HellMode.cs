namespace Vantorix.Game;

/// <summary>Three maps with waves in quick succession, above ground that shoots fire.</summary>
sealed class HellMode() : BattleMode(GamePlayMode.HellMode, "LevelHell", "LoadingHell")
{
    internal const int Maps = 3;
    const int Enraged = 1, BonusPlace = 3;
    const float BonusTime = 12, BetweenMaps = 0.5f, CalmAtFirst = 0.8f, BolderEachLevel = -0.012f, AtFirst = 0.82f, TougherEachLevel = 0.02f;

    /// <summary>Placed waves during which no other enemies cross the field: one disables the ship's guns, the other is a boss.</summary>
    static readonly string[] Alone = ["Circle", "Lord"];

    /// <summary>The nebula and the palette of the burning ground. They change every three levels.</summary>
    static readonly (int Sky, string? Fire)[] Depths = [(8, null), (7, "hell-sulphur"), (8, "hell-violet"), (5, "hell-cold")];

    static (int Sky, string? Fire) Depth => Depths[(HellLevels.Level - 1) / 3];

    public override int Revives => 2;
    public override bool HasItems => true;
    public override int? Sky => Depth.Sky;
    public override Sprite? SkyPlanet => Sprite.Load("backgrounds/inferno", Depth.Fire);
    public override int Level => HellLevels.Level;
    public override object[] Reported => [Level];
    public override (string, string)? Title => (Say("hell"), Say("title_level_with_value", Level));
    public override (string, string)? Rule => ("icons/fire", Say("hell_" + Level));

    public override string? WaveTitle(int wave, int waves) =>
        wave == BonusPlace ? Say("wave_bonus") : base.WaveTitle(wave < BonusPlace ? wave : wave - 1, Maps);

    public override void Furnish()
    {
        Array.Fill(GameManager.Instance.indexSprEnemyPvP, Enraged);
        Templates.Create("MG/PlanetHud");
        Templates.Create("Planets/Hellion");
    }

    /// <summary>Loads one map more than the level has, for the bonus map.</summary>
    public override void Load(GameManager battle)
    {
        HellLevels.Treasure = 0;
        GameManager.BringWaves(HellLevels.Level, Maps + 1);
    }

    public override void Preload(LevelManager waves) =>
        waves.ForEachWave(place => waves.TakeWave(place == BonusPlace ? BonusMap() : MapOf(HellLevels.Level, place < BonusPlace ? place : place - 1), false));

    static GameObject BonusMap()
    {
        GameObject map = new("Bonus map", active: false);
        LoadWaveHellMode order = map.Add<LoadWaveHellMode>();
        (order.isBonusWave, order.timeBonusWave) = (true, BonusTime);
        order.listWave.Add(Templates.Create("Hell/Treasure", parent: map.Transform, active: false));
        return map;
    }

    static GameObject MapOf(int level, int number)
    {
        GameObject map = new($"Map {number}", active: false);
        LoadWaveHellMode order = map.Add<LoadWaveHellMode>();
        foreach (string line in HellLevels.WavesOf(level, number))
        {
            int wave = 3 * number + order.listWave.Count - 2;
            WavePlan plan = WavePlan.Read(line);
            plan.Calm(CalmAtFirst + BolderEachLevel * (level - 1));
            float strength = (AtFirst + TougherEachLevel * (level - 1)) * LevelLibrary.Strength(HellLevels.StrengthOf(level), wave);
            WaveData data = WaveBuilder.Build(plan, strength, gifts: number == 1 ? 2 : 1, 1000 * level + wave);
            GameObject holder = plan.Placed != "" ? PlacedWave.Make(plan.Placed, strength)
                : plan.Rocks > 0 ? BaseSpawner.Holding<SpawnRock>(line, data)
                : BaseSpawner.Holding<SpawnEnemy>(line, data);
            holder.Transform.SetParent(map.Transform);
            order.listWave.Add(holder);
            order.riders.Add(Alone.Contains(plan.Placed) ? null : LevelLibrary.Outriders(level + wave, strength, plan.KindsOf(0)));
        }
        order.PrepareLoadMap();
        return map;
    }

    public override void Show(LevelManager waves) => waves.ShowNext();

    /// <summary>The first map starts after the usual pause, the others almost at once.</summary>
    public override void Announced(LevelManager waves)
    {
        if (waves.waveIndex == 0)
            waves.StartSoon();
        else
            waves.StartSoon(BetweenMaps);
    }
    public override bool Won(GameManager battle) => End(isWon: true, Maps);
    public override bool Lost(GameManager battle) => End(isWon: false, PassedMaps(GameManager.PassedWaves));

    /// <summary>A player who leaves keeps the gold from the bonus map.</summary>
    public override void BreakOff(GameManager battle) => End(isWon: false, 0);

    static bool End(bool isWon, int maps)
    {
        GameManager.goldMake = HellLevels.Pay(isWon, maps);
        return true;
    }

    /// <summary>The number of maps passed does not include the bonus map.</summary>
    public override void Show(BattleResult result, int passed)
    {
        result.ShowCrew([SkyPlanet!]);
        result.wave.Value = $"{PassedMaps(passed)}/{Maps}";
    }

    public override string? Remark(int passed) => HowLittleWasLacking(passed);

    static int PassedMaps(int waves) => waves - (waves >= BonusPlace ? 1 : 0);
    public override void Replay() => UILoadout.Instance.Show(new HellBattle(HellLevels.Level));
    public override void Next() => HellLevels.FlyNext();
}
