namespace Vantorix.Game;

/// <summary>The waves of the guardian levels, from data/Levels/Guardian.txt.</summary>
public static class GuardianWaves
{
    public const string WaveFile = "Levels/Guardian";

    public static int CountOf(int level) => LinesOf(level).Length;

    /// <summary>
    /// Returns a wave, counted from 1. No enemy carries a power-up, because the ship gains power with each wave.
    /// </summary>
    public static WaveData BuildWave(int level, int wave) =>
        WaveBuilder.Build(PlanOf(level, wave), StrengthOf(level, wave), gifts: 0, seed: 100 * level + wave);

    /// <summary>Returns the enemies that cross the field during a wave.</summary>
    public static WaveData BuildReinforcements(int level, int wave) =>
        LevelLibrary.BuildReinforcements(level + wave, StrengthOf(level, wave), PlanOf(level, wave).KindsOf(0));

    static WavePlan PlanOf(int level, int wave) => WavePlan.Read(LinesOf(level)[wave - 1]);

    static string[] LinesOf(int level) => WaveFileReader.Read(WaveFile).Values.ElementAt(level - 1);

    static float StrengthOf(int level, int wave) =>
        LevelLibrary.LightStrength(GuardianLevels.EquivalentCampaignLevel(level), wave);
}
