namespace Vantorix.Game;

/// <summary>A wave of an endless run: one of the campaign's waves, or one of its bosses with a health of its own.</summary>
public sealed class EndlessWave
{
    public int wave, level, hp;
    public bool isBossWave;

    /// <summary>By this the waves of a run are ordered.</summary>
    public int SumWaveLevel => wave + level;

    public string LevelName => isBossWave ? $"DataBossCampaign/LevelBoss{level}-{wave}" : $"Level{level}-{wave}";
}
