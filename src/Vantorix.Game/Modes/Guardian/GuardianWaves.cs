namespace Vantorix.Game;

/// <summary>The waves of the guardian levels, from data/Levels/Guardian.txt.</summary>
public static class GuardianWaves
{
    public const string WaveFile = "Levels/Guardian";

    public static int GetWaveCount(int level) => GetLines(level).Length;

    /// <summary>
    /// Returns a wave, counted from 1. No enemy carries a power-up, because the ship gains power with each wave.
    /// </summary>
    public static WaveData BuildWave(int level, int wave) =>
        WaveBuilder.Build(GetPlan(level, wave), GetStrength(level, wave), powerUpCount: 0, seed: 100 * level + wave);

    /// <summary>Returns the enemies that cross the field during a wave.</summary>
    public static WaveData BuildReinforcements(int level, int wave) =>
        LevelLibrary.BuildReinforcements(level + wave, GetStrength(level, wave), GetPlan(level, wave).GetKinds(0));

    static WavePlan GetPlan(int level, int wave) => WavePlan.Read(GetLines(level)[wave - 1]);

    static string[] GetLines(int level) => WaveFileReader.Read(WaveFile).Values.ElementAt(level - 1);

    static float GetStrength(int level, int wave) =>
        LevelLibrary.GetLightStrength(GuardianLevels.GetEquivalentCampaignLevel(level), wave);
}
