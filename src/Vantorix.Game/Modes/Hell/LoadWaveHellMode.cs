using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A map of a hell level. Its waves follow one another without a pause, and the map ends with the last one. A bonus map
/// ends after a fixed time.
/// </summary>
public sealed class LoadWaveHellMode : Component
{
    const float FirstCheck = 0.1f;
    const float CheckEvery = 0.5f;
    const float EndDelay = 1.5f;

    /// <summary>
    /// The waves in order: spawners, or groups of enemies with fixed positions. All are children of the map.
    /// </summary>
    public readonly List<GameObject> listWave = [];

    /// <summary>The enemies that cross the field during each wave. Null for none.</summary>
    public readonly List<WaveData?> riders = [];

    public int currentWave;
    public bool isBonusWave;
    public float timeBonusWave = 60;

    protected override void Start() => StartWave();

    /// <summary>Hides the enemies with fixed positions until their wave starts.</summary>
    public void PrepareLoadMap()
    {
        foreach (GameObject wave in listWave)
            wave.Get<PlacedWave>()?.Hide();
    }

    public void StartWave()
    {
        if (isBonusWave)
            StartRoutine(PlayBonus());
        else if (currentWave < listWave.Count)
        {
            if (riders.ElementAtOrDefault(currentWave) is { } crossing)
                Outriders.Send(crossing, Transform.Parent);
            ActivateWave(listWave[currentWave++]);
        }
        else
            InvokeRepeating(nameof(CheckEndWave), FirstCheck, CheckEvery);
    }

    static void ActivateWave(GameObject wave)
    {
        wave.SetActive(true);
        if (wave.Get<BaseSpawner>() is { } spawner)
        {
            spawner.StartSpawn();
            return;
        }
        wave.Get<PlacedWave>()?.Begin();
    }

    IEnumerator PlayBonus()
    {
        listWave[0].SetActive(true);
        yield return Wait.Seconds(timeBonusWave);
        listWave[0].SetActive(false);
        yield return Wait.Seconds(EndDelay);
        GameObject.Destroy();
    }

    public void CheckEndWave()
    {
        if (Transform.ChildCount == 0)
            GameObject.Destroy();
    }

    /// <summary>Starts the next wave after one has ended.</summary>
    public static void StartNext(Transform? parent)
    {
        if (parent?.GameObject.Get<LoadWaveHellMode>() is { } waves)
            waves.StartWave();
        else
            Log.Error("The parent of the wave has no LoadWaveHellMode component");
    }
}
