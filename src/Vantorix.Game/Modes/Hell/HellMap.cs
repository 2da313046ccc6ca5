using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A map of a hell level. Each wave starts the next one when its last enemy is gone, and the map removes itself after
/// the last wave. A bonus map ends after a fixed time.
/// </summary>
public sealed class HellMap : Component
{
    const float FirstCheckDelay = 0.1f;
    const float CheckInterval = 0.5f;
    const float BonusEndDelay = 1.5f;

    /// <summary>
    /// The waves in order: spawners, or groups of enemies with fixed positions. All are children of the map.
    /// </summary>
    public readonly List<GameObject> Waves = [];

    /// <summary>The light enemies that cross the field during each wave. Null for none.</summary>
    public readonly List<WaveData?> Reinforcements = [];

    public int NextWaveIndex;
    public bool IsBonusMap;
    public float BonusSeconds = 60;

    protected override void Start() => StartNextWave();

    /// <summary>Hides the enemies with fixed positions until their wave starts.</summary>
    public void HidePlacedEnemies()
    {
        foreach (GameObject wave in Waves)
            wave.Get<PlacedWave>()?.Hide();
    }

    public void StartNextWave()
    {
        if (IsBonusMap)
            StartRoutine(PlayBonus());
        else if (NextWaveIndex < Waves.Count)
            ActivateNextWave();
        else
            CallRepeatedly(nameof(EndWhenEmpty), FirstCheckDelay, CheckInterval);
    }

    void ActivateNextWave()
    {
        GameObject wave = Waves[NextWaveIndex];
        if (Reinforcements.ElementAtOrDefault(NextWaveIndex) is { } reinforcements)
            ReinforcementSender.Send(reinforcements, Transform.Parent);
        NextWaveIndex++;
        wave.SetActive(true);
        if (wave.Get<BaseSpawner>() is { } spawner)
        {
            spawner.StartSpawning();
            return;
        }
        wave.Get<PlacedWave>()?.SendEnemies();
    }

    IEnumerator PlayBonus()
    {
        Waves[0].SetActive(true);
        yield return Wait.Seconds(BonusSeconds);
        Waves[0].SetActive(false);
        yield return Wait.Seconds(BonusEndDelay);
        GameObject.Destroy();
    }

    /// <summary>Ends the map once the last wave has removed itself from it.</summary>
    public void EndWhenEmpty()
    {
        if (Transform.ChildCount == 0)
            GameObject.Destroy();
    }

    /// <summary>Starts the next wave after one has ended. Has no effect on waves that are not part of a map.</summary>
    /// <param name="parent">The parent of the ended wave.</param>
    public static void StartNextWaveIn(Transform? parent) => parent?.GameObject.Get<HellMap>()?.StartNextWave();
}
