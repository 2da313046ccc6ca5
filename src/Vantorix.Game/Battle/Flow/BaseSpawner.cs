namespace Vantorix.Game;

/// <summary>Sits on a wave's object and fills the wave when the sequencer starts it.</summary>
public abstract class BaseSpawner : Component
{
    const int Interlude = 5;

    /// <summary>The wave's data by name. Read when the wave is preloaded.</summary>
    public string nameData = "";

    protected WaveData data = new();

    /// <summary>A wave that no name stands for, asleep until its turn.</summary>
    internal static GameObject Holding<T>(string name, WaveData wave) where T : BaseSpawner, new()
    {
        GameObject holder = new(name, active: false);
        holder.Add<T>().data = wave;
        return holder;
    }

    /// <summary>Once read, the wave sleeps until its turn.</summary>
    protected override void Start()
    {
        if (nameData == "")
            return;
        data = WaveTemplates.Load(nameData);
        GameObject.SetActive(false);
    }

    public virtual void StartSpawn() { }

    /// <summary>All of the wave have come.</summary>
    public virtual bool IsEnding => false;

    /// <summary>Light ships join once fewer than that are about.</summary>
    public virtual int Fewest => data.Riders;

    /// <summary>The same before it begins. Only what is to come out of the quiet has quiet before it.</summary>
    protected int FewestBefore => data.Sky == WaveSky.Still ? 0 : Math.Max(Interlude, data.Riders);

    public WaveSky Sky => data.Sky;

    /// <summary>Starts at once with what no name stands for.</summary>
    public void StartSpawn(WaveData wave)
    {
        data = wave;
        StartSpawn();
    }
}
