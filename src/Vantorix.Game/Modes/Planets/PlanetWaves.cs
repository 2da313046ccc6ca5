namespace Vantorix.Game;

/// <summary>The waves of the planets, from data/Levels/Planets.txt.</summary>
public static class PlanetWaves
{
    public const int Count = 10;
    public const string WaveFile = "Levels/Planets";

    // The first waves and the last one have fixed places. Those in between are in another order at each level.
    const int OpeningWaves = 2;
    const int WavesInBetween = Count - OpeningWaves - 1;
    const int WaveShiftPerLevel = 2;

    /// <summary>Number of waves with the planet's early health gain.</summary>
    const int EarlyWaves = 3;

    // How many of the enemies fire, dive or throw bombs, compared with the numbers in the wave file. The share rises
    // from 28 % at the first level of the first planet to 72 % at the last one.
    const float FirstAttackerShare = 0.28f;
    const float AttackerSharePerLevel = 0.04f;
    const float AttackerSharePerPlanet = 0.02f;

    // What all planets have in common. The rest of the health depends on the planet.
    const float FirstWaveHealth = 9;
    const float HealthPerWave = 3.5f;
    const float HealthGrowthPerLevel = 0.06f;

    /// <summary>How much the time limit of each wave grows from level to level.</summary>
    const float SecondsPerLevel = 0.3f;

    /// <summary>Number of power-ups in each wave.</summary>
    static readonly int[] PowerUpsByWave = [3, 2, 1, 1, 1, 1, 1, 1, 1, 0];

    public static WaveData BuildWave(Planet planet, int level, int wave)
    {
        WavePlan plan = GetPlan(planet, level, wave);
        plan.ReduceAttackers(
            FirstAttackerShare + AttackerSharePerLevel * (level - 1) + AttackerSharePerPlanet * (planet.Number - 1)
        );
        return WaveBuilder.Build(
            plan,
            CalculateHealth(planet, level, wave),
            PowerUpsByWave[wave - 1],
            seed: 1000 * planet.Number + 100 * level + wave
        );
    }

    /// <summary>
    /// Returns the light enemies that cross the field before a wave. They look like those of its first formation.
    /// </summary>
    public static WaveData BuildReinforcements(Planet planet, int level, int wave) =>
        LevelLibrary.BuildReinforcements(
            level + wave,
            CalculateHealth(planet, level, wave),
            GetPlan(planet, level, wave).GetKinds(formation: 0)
        );

    /// <summary>Reads the line of the wave file that defines a wave.</summary>
    public static WavePlan GetPlan(Planet planet, int level, int wave)
    {
        int line = wave;
        bool hasFixedPlace = wave <= OpeningWaves || wave == Count;
        if (!hasFixedPlace)
        {
            int place = wave - OpeningWaves - 1 + WaveShiftPerLevel * (level - 1);
            line = OpeningWaves + 1 + place % WavesInBetween;
        }
        return WavePlan.Read(WaveFileReader.Read(WaveFile)[planet.Mode.ToString()][line - 1]);
    }

    /// <summary>
    /// Returns the time limit in seconds. A player who has just unlocked the level needs about that long; a stronger
    /// one finishes earlier.
    /// </summary>
    public static float GetTimeLimit(Planet planet, int level, int wave) =>
        MathF.Round(GetPlan(planet, level, wave).TimeLimitSeconds + SecondsPerLevel * (level - 1));

    /// <summary>
    /// Returns the health of an ordinary enemy. On the first planet, it is 10 in the first wave of level 1, and 77 in
    /// the last one of level 10. On the fifth planet, these are 15 and 147.
    /// </summary>
    static float CalculateHealth(Planet planet, int level, int wave)
    {
        float commonHealth = FirstWaveHealth + HealthPerWave * (wave - 1);
        float levelFactor = 1 + HealthGrowthPerLevel * (level - 1);
        return commonHealth + planet.EnemyHealthFactor * levelFactor * CalculateBaseHealth(planet, level, wave);
    }

    /// <summary>Returns the health that the planet adds, before its factor.</summary>
    internal static int CalculateBaseHealth(Planet planet, int level, int wave)
    {
        HealthGain gain = wave <= EarlyWaves ? planet.EarlyHealthGain : planet.LateHealthGain;
        return wave - 1 + gain.PerWave * wave + gain.PerLevel * level;
    }
}
