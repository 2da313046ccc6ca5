namespace Vantorix.Game;

/// <summary>Runs the waves of a hell level.</summary>
[Unbuilt("hell mode")]
public partial class LoadWaveHellMode : Component
{
    public void StartWave() { }

    /// <summary>After a wave of enemies has ended.</summary>
    public static void StartNext(Transform? parent)
    {
        if (parent?.GameObject.Get<LoadWaveHellMode>() is { } waves)
            waves.StartWave();
        else
            Log.Error("Parent need contains Component LoadWaveHellMode");
    }
}
