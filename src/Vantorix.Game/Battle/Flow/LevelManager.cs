namespace Vantorix.Game;

/// <summary>The wave sequencer.</summary>
[Unbuilt("waves")]
public partial class LevelManager : Component
{
    static LevelManager? instance;

    public static LevelManager Instance => (instance.IsAlive() ? instance : instance = GameObject.FindFirst<LevelManager>())!;

    public static bool instanceExists => instance.IsAlive();

    public int waveIndex, coutWave;

    public static int GetWaveIndex() => instanceExists ? Instance.waveIndex : 0;
}
