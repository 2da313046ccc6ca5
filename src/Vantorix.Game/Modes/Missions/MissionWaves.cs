namespace Vantorix.Game;

/// <summary>The waves of the missions, from data/Levels/Missions.txt.</summary>
static class MissionWaves
{
    public const int Count = 6;

    const string WaveFile = "Levels/Missions";

    /// <summary>Each further step of a drone mission begins this many lines later in the wave file.</summary>
    const int LinesPerStep = 2;

    const float BaseStrength = 0.9f;
    const float StrengthPerMission = 0.04f;
    const float AttackerShare = 0.4f;
    const float AttackerSharePerMission = 0.13f;
    const float RockDensityPerMission = 0.025f;

    /// <summary>
    /// Health factor of the enemies in the last wave of each mission, tuned to the firepower of the ship. If too many
    /// enemies of a long stream survive, they ram the ship.
    /// </summary>
    static readonly Dictionary<MissionKind, float[]> LastWaveStrength = new()
    {
        [MissionKind.Ship] = [1.6f, 1.6f, 1.9f, 3.4f, 5.5f, 4, 6.5f, 4.4f, 5.2f, 10],
        [MissionKind.Skin] = [1.5f, 1.8f, 1.8f, 3.7f, 11, 5, 7, 5, 11, 6.5f],
        [MissionKind.Drone] = [1.4f, 1.25f, 1.45f, 1.4f, 3.2f, 2.2f, 2.6f, 3, 2.6f, 3.2f],
    };

    /// <summary>Returns the full health of an enemy that would have the given health in the campaign.</summary>
    public static float ScaleHealth(Mission mission, float health)
    {
        const float SkinMissionFactor = 1.15f;
        const float GainPerStep = 0.5f;
        if (mission.Kind != MissionKind.Drone)
            return mission.Kind == MissionKind.Skin ? SkinMissionFactor * health : health;
        // With a gain of 1.3, an enemy has 2.3 times its usual health.
        float gainInFirstStep = mission.Number switch
        {
            1 => 1.3f,
            2 or 3 => 1.8f,
            4 or 5 => 2,
            _ => 2.5f,
        };
        float gain = (mission.Step - 1) * GainPerStep + gainInFirstStep;
        return health + health * gain;
    }

    public static GameObject CreateWave(Mission mission, int wave)
    {
        WavePlan plan = GetPlan(mission, wave);
        plan.ReduceAttackers(AttackerShare + AttackerSharePerMission * (mission.Number - 1));
        if (plan.RockCount > 0)
            plan.ScaleRocks(1 + RockDensityPerMission * (mission.Number - 1));
        // More power-ups come early, because the player needs them in the later waves.
        int powerUpCount = wave <= 2 ? 3 : 1;
        int seed = 100 * mission.UnlockLevel + wave;
        WaveData data = WaveBuilder.Build(plan, CalculateStrength(mission, wave), powerUpCount, seed);
        if (plan.Formations.Length == 0)
            return BaseSpawner.CreateHolder<RockSpawner>(mission.Code, data);
        GameObject holder = BaseSpawner.CreateHolder<EnemySpawner>(mission.Code, data);
        WaveTemplates.ApplyOptions(holder.Get<EnemySpawner>()!, plan);
        return holder;
    }

    /// <summary>Returns the enemies that cross the field before a wave.</summary>
    public static WaveData BuildReinforcements(Mission mission, int wave)
    {
        WavePlan plan = GetPlan(mission, wave);
        return LevelLibrary.BuildReinforcements(
            mission.Number + wave,
            CalculateStrength(mission, wave),
            plan.GetKinds(formation: 0)
        );
    }

    /// <summary>Returns a single rock that falls among the enemies.</summary>
    public static WaveData BuildStrayRock(Mission mission, int wave)
    {
        string[] rocks = WaveFileReader.Read(WaveFile)["Stray rocks"];
        return WaveBuilder.Build(
            WavePlan.Read(GameRandom.Pick(rocks)),
            CalculateStrength(mission, wave),
            powerUpCount: 0,
            seed: GameRandom.Range(0, int.MaxValue)
        );
    }

    /// <summary>
    /// Reads a wave, counted from 1. All missions of the same kind share a list of lines, but each begins at another
    /// one. For example, the second step of drone mission 3 begins with the fifth line.
    /// </summary>
    static WavePlan GetPlan(Mission mission, int wave)
    {
        string[] lines = WaveFileReader.Read(WaveFile)[mission.Kind.ToString()];
        int firstIndex = mission.Number - 1 + LinesPerStep * (mission.Step - 1);
        string line = lines[(firstIndex + wave - 1) % lines.Length];
        // The mission's own options come last, so they override those of the wave.
        string options = WaveFileReader.Read(WaveFile)[mission.Kind + " missions"][mission.Number - 1];
        return WavePlan.Read($"{line} {options}");
    }

    /// <summary>Returns the health of an ordinary enemy. It grows evenly from the first wave to the last.</summary>
    static float CalculateStrength(Mission mission, int wave)
    {
        float first =
            mission.Kind == MissionKind.Drone ? BaseStrength : BaseStrength + StrengthPerMission * (mission.Number - 1);
        float last = LastWaveStrength[mission.Kind][mission.Number - 1];
        float factor = first + (last - first) * (wave - 1) / (Count - 1);
        return LevelLibrary.GetLightStrength(mission.UnlockLevel, 1 + wave) * factor;
    }
}
