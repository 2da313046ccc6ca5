namespace Vantorix.Game;

/// <summary>The waves of the guardian levels, from data/Levels/Guardian.txt.</summary>
public static class GuardianWaves
{
    public const string File = "Levels/Guardian";

    static string[] Of(int level) => WaveFileReader.Read(File).Values.ElementAt(level - 1);

    public static int CountOf(int level) => Of(level).Length;

    static float Strength(int level, int wave) =>
        LevelLibrary.LightStrength(GuardianManager.EquivalentCampaignLevel(level), wave);

    static WavePlan Plan(int level, int wave) => WavePlan.Read(Of(level)[wave - 1]);

    /// <summary>
    /// Returns a wave, counted from 1. No enemy carries a power-up, because the ship gains power with each wave.
    /// </summary>
    public static WaveData Wave(int level, int wave) =>
        WaveBuilder.Build(Plan(level, wave), Strength(level, wave), gifts: 0, 100 * level + wave);

    /// <summary>Returns the enemies that cross the field during a wave.</summary>
    public static WaveData Outriders(int level, int wave) =>
        LevelLibrary.BuildOutriders(level + wave, Strength(level, wave), Plan(level, wave).KindsOf(0));
}
