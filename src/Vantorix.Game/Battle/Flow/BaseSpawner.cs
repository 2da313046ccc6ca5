namespace Vantorix.Game;

/// <summary>Base of the components that spawn the enemies or rocks of a wave when its turn comes.</summary>
public abstract class BaseSpawner : Component
{
    /// <summary>Minimum of <see cref="PreWaveThreshold"/>, except before a quiet wave.</summary>
    const int MinPreWaveThreshold = 5;

    /// <summary>Name of the wave's data, which is read when the wave is preloaded.</summary>
    public string WaveDataName = "";

    protected WaveData Data = new();

    /// <summary>Creates the inactive object of a wave whose data is given directly instead of by name.</summary>
    internal static GameObject CreateHolder<T>(string name, WaveData wave)
        where T : BaseSpawner, new()
    {
        GameObject holder = new(name, active: false);
        holder.Add<T>().Data = wave;
        return holder;
    }

    /// <summary>Reads the wave's data, and then deactivates the object until the wave's turn.</summary>
    protected override void Start()
    {
        if (WaveDataName == "")
            return;
        Data = WaveTemplates.Load(WaveDataName);
        GameObject.SetActive(false);
    }

    /// <summary>Called when it is the wave's turn.</summary>
    public virtual void StartSpawning() { }

    /// <summary>Starts a wave that has not been preloaded.</summary>
    public void SpawnWave(WaveData wave)
    {
        Data = wave;
        StartSpawning();
    }

    /// <summary>Whether all enemies of the wave have been spawned.</summary>
    public virtual bool IsFullySpawned => false;

    /// <summary>
    /// Number of enemies below which light ones join the wave; see <see cref="ReinforcementSender"/>.
    /// </summary>
    public virtual int ReinforcementThreshold => Data.ReinforcementThreshold;

    /// <summary>The same number for the time before the wave begins. It is 0 if that time has to be quiet.</summary>
    protected int PreWaveThreshold =>
        Data.Sky == WaveSky.Still ? 0 : Math.Max(MinPreWaveThreshold, Data.ReinforcementThreshold);

    public WaveSky Sky => Data.Sky;
}
