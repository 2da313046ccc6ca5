namespace Vantorix.Game;

/// <summary>
/// A wave of an endless run: a wave of the campaign, or one of its bosses with a separate health value.
/// </summary>
public sealed class EndlessWave
{
    public int wave;
    public int level;
    public int hp;
    public bool isBossWave;

    /// <summary>The value by which the waves of a run are sorted.</summary>
    public int SumWaveLevel => wave + level;

    public string LevelName => isBossWave ? $"DataBossCampaign/LevelBoss{level}-{wave}" : $"Level{level}-{wave}";
}
