namespace Vantorix.Game;

/// <summary>
/// A wave of an endless run: a wave of the campaign, or one of its bosses with a separate health value.
/// </summary>
public sealed class EndlessWave
{
    public int WaveNumber;
    public int CampaignLevel;
    public int BossHealth;
    public bool IsBossWave;

    /// <summary>The value by which the waves of a run are sorted.</summary>
    public int Strength => WaveNumber + CampaignLevel;

    public string LevelName =>
        IsBossWave ? $"BossWaves/LevelBoss{CampaignLevel}-{WaveNumber}" : $"Level{CampaignLevel}-{WaveNumber}";
}
