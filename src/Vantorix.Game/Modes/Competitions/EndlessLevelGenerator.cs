namespace Vantorix.Game;

/// <summary>A wave of an endless run.</summary>
public sealed class EndlessWave
{
    public int wave, level, hp;
    public bool isBossWave;

    public string LevelName => isBossWave ? $"DataBossCampaign/LevelBoss{level}-{wave}" : $"Level{level}-{wave}";
}

/// <summary>Makes up the waves of an endless run, and knows how far the player ever came.</summary>
[Unbuilt("endless runs")]
public partial class EndlessLevelGenerator : TSingleton<EndlessLevelGenerator>
{
    public readonly List<EndlessWave> levels = [];
    public int waveIndex;

    public static int GetSaveMileStone => Math.Max(1, MGEncryptedData.GetInt("mileStoneWave"));

    /// <summary>The boss waves behind the current one.</summary>
    public static List<EndlessWave> PassedBosses => [.. Instance.levels.Take(Instance.waveIndex).Where(static wave => wave.isBossWave)];

    public static void SaveHighestWave(int wave) { }

    public void SaveEndless() => MGEncryptedData.SetInt("EndlessWaveIndex", waveIndex);

    public void GenerateLevel(int mileStoneIndex, bool fromLastSave) { }

    public EndlessWave GetNextWave(int index)
    {
        waveIndex = index;
        return levels[index];
    }

    public bool ShowSpinEndless(int index) => index < levels.Count && levels[index].isBossWave;

    public bool IsReachMileStone(int mileStoneIndex) => false;

    public void SaveMileStone() { }

    public void ResetHighestWave() { }

    public void ResetWaveIndex() { }

    public void EnableGenerateLevel() { }
}
