namespace Vantorix.Game;

/// <summary>A map of a hell level. Its waves follow each other without a rest; when the last one is gone, so is the map.</summary>
public sealed class LoadWaveHellMode : Component
{
    const float FirstCheck = 0.1f, CheckEvery = 0.5f;

    /// <summary>In the order in which they come. All are children of the map.</summary>
    public readonly List<BaseSpawner> listWave = [];

    public int currentWave;

    protected override void Start() => StartWave();

    public void StartWave()
    {
        if (currentWave < listWave.Count)
            listWave[currentWave++].StartSpawn();
        else
            InvokeRepeating(nameof(CheckEndWave), FirstCheck, CheckEvery);
    }

    public void CheckEndWave()
    {
        if (Transform.ChildCount == 0)
            GameObject.Destroy();
    }

    /// <summary>After a wave has ended.</summary>
    public static void StartNext(Transform? parent)
    {
        if (parent?.GameObject.Get<LoadWaveHellMode>() is { } waves)
            waves.StartWave();
        else
            Log.Error("Parent need contains Component LoadWaveHellMode");
    }
}
