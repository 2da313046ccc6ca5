namespace Vantorix.Game;

/// <summary>Base of the components that spawn the enemies or rocks of a wave when its turn comes.</summary>
public abstract class BaseSpawner : Component
{
    /// <summary>Name of the wave's data, which is read when the wave is loaded.</summary>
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

    /// <summary>Starts a wave at once, without loading it first.</summary>
    public void SpawnWave(WaveData wave)
    {
        Data = wave;
        StartSpawning();
    }

    /// <summary>Whether all enemies of the wave have been spawned.</summary>
    public virtual bool IsFullySpawned => false;

    /// <summary>How the background looks during the wave. Before a wave with a still sky, no enemies come.</summary>
    public WaveSky Sky => Data.Sky;

    /// <summary>
    /// If fewer enemies than this are present, the <see cref="ReinforcementSender"/> sends light ones. 0 for none.
    /// </summary>
    public virtual int ReinforcementThreshold => Data.ReinforcementThreshold;

    /// <summary>The <see cref="ReinforcementThreshold"/> from the end of the last wave until this one begins.</summary>
    protected int PreWaveThreshold
    {
        get
        {
            const int MinThreshold = 5;
            return Sky == WaveSky.Still ? 0 : Math.Max(MinThreshold, Data.ReinforcementThreshold);
        }
    }
}
