namespace Vantorix.Game;

/// <summary>The waves of the planets, from data/Levels/Planets.txt.</summary>
public static class PlanetWaves
{
    public const int Count = 10;

    public const string File = "Levels/Planets";
    const int OpeningWaves = 2;
    const int Between = Count - OpeningWaves - 1;
    const int ShiftPerLevel = 2;
    const float AttackerShare = 0.28f;
    const float AttackerSharePerLevel = 0.04f;
    const float AttackerSharePerPlanet = 0.02f;
    const float FirstWaveHealth = 9;
    const float HealthPerWave = 3.5f;
    const float HealthGrowthPerLevel = 0.06f;

    const float SecondsPerLevel = 0.3f;

    static readonly int[] Gifts = [3, 2, 1, 1, 1, 1, 1, 1, 1, 0];

    /// <summary>Levels and waves count from 1.</summary>
    public static WaveData Wave(Planet planet, int level, int wave)
    {
        WavePlan plan = Plan(planet, level, wave);
        plan.ReduceAttackers(
            AttackerShare + AttackerSharePerLevel * (level - 1) + AttackerSharePerPlanet * (planet.Number - 1)
        );
        return WaveBuilder.Build(
            plan,
            HealthOf(planet, level, wave),
            Gifts[wave - 1],
            1000 * planet.Number + 100 * level + wave
        );
    }

    /// <summary>Returns the light enemies that cross the field before a wave.</summary>
    public static WaveData Outriders(Planet planet, int level, int wave) =>
        LevelLibrary.BuildOutriders(level + wave, HealthOf(planet, level, wave), Plan(planet, level, wave).KindsOf(0));

    public static WavePlan Plan(Planet planet, int level, int wave)
    {
        bool isFixed = wave <= OpeningWaves || wave == Count;
        int line = isFixed
            ? wave
            : OpeningWaves + 1 + (wave - OpeningWaves - 1 + ShiftPerLevel * (level - 1)) % Between;
        return WavePlan.Read(WaveFileReader.Read(File)[planet.Mode.ToString()][line - 1]);
    }

    /// <summary>
    /// Returns the time limit in seconds. A player who has just unlocked the level needs about that long; a stronger
    /// one finishes earlier.
    /// </summary>
    public static float TimeLimitOf(Planet planet, int level, int wave) =>
        MathF.Round(Plan(planet, level, wave).Time + SecondsPerLevel * (level - 1));

    static float HealthOf(Planet planet, int level, int wave) =>
        FirstWaveHealth
        + HealthPerWave * (wave - 1)
        + planet.Health
            * (1 + HealthGrowthPerLevel * (level - 1))
            * SpawnEnemy.getHPEnemyInHeroMode(planet.Mode, level, wave - 1);
}
