using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The wave sequencer. A wave is over when its object is gone: its spawner destroys it once its enemies are.
/// </summary>
public partial class LevelManager : Component
{
    const float ShowDelay = 1, StartDelay = 2, LoadDoneDelay = 2;
    const float CleanUpEvery = 240, LongUnseen = 40;

    static LevelManager? instance;

    public static LevelManager Instance => (instance.IsAlive() ? instance : instance = GameObject.FindFirst<LevelManager>())!;

    public static bool instanceExists => instance.IsAlive();

    public int waveLength;
    public int level;
    public string[] levelEvent = [];
    public bool endless;
    public int waveNum;

    public readonly List<GameObject?> levelWaveObjs = [];
    public readonly List<BaseSpawner?> spawnEnemys = [];
    public readonly List<string> waveIds = [];
    public string currentLevelPath = "";

    public int lastLoadedIndex;
    public int waveIndex;
    public int coutWave;
    public GameObject? assignedWaveObj;
    public bool enableStartingFirstWave;
    public bool preloadCompleted;
    public bool nextWaveSpawed;

    GamePlayMode mPlayMode;
    double wavePlayTime;

    public static int GetWaveIndex() => instanceExists ? Instance.waveIndex : 0;
    public int GetCurrentWave() => waveIndex;
    public int GetWave() => coutWave;
    public int GetNumOfWave() => waveNum;

    protected override void Wake()
    {
        instance = this;
        wavePlayTime = Time.RealSinceStart;
        mPlayMode = GameManager.Instance.GetGameMode();
        StartRoutine(PreloadLevel(mPlayMode, 0, OnLoadDone));
    }

    /// <summary>True, and the clock starts anew, when that much real time has passed since the latest wave began.</summary>
    public bool IsWaveTimeLonger(float duration)
    {
        if (Time.RealSinceStart - wavePlayTime < duration)
            return false;
        wavePlayTime = Time.RealSinceStart;
        return true;
    }

    protected override void Update()
    {
        if (IsWaveTimeLonger(CleanUpEvery))
            RemoveLongUnseen();
        if (GameManager.state is GameManager.State.GameOver or GameManager.State.Win or GameManager.State.WinMulti
            or GameManager.State.LoseMulti or GameManager.State.Lose4PvP or GameManager.State.Win4Pvp)
            return;
        if (!enableStartingFirstWave || !preloadCompleted)
            return;
        if (!assignedWaveObj.IsAlive())
            SpawnNextWave();
        else if (!nextWaveSpawed)
            StartSpawnNextWave();
    }

    static void RemoveLongUnseen()
    {
        foreach (Enemy enemy in GameManager.aliveEnemies.ToArray())
        {
            if (enemy.IsAlive() && enemy.InvisibleTime() > LongUnseen)
                enemy.Leave();
        }
    }

    /// <summary>Shows the banner, and starts the assigned wave two seconds later.</summary>
    public void StartSpawnNextWave()
    {
        nextWaveSpawed = true;
        WaveDisplay.Instance?.ShowWave(endless, waveIndex, waveLength);
        StartRoutine(StartWave(StartDelay));
    }

    IEnumerator StartWave(float delay)
    {
        yield return Wait.Seconds(delay);
        if (!assignedWaveObj.IsAlive())
            yield break;
        assignedWaveObj.SetActive(true);
        foreach (Transform child in assignedWaveObj.Transform.Children.ToArray())
            child.GameObject.SetActive(true);
        wavePlayTime = Time.RealSinceStart;
        spawnEnemys[waveIndex]?.StartSpawn();
    }

    /// <summary>After a wave ended: the next one, or the end of the level.</summary>
    public void SpawnNextWave()
    {
        if (!nextWaveSpawed)
            return;
        waveIndex++;
        nextWaveSpawed = false;
        if (waveIndex < waveLength)
            StartRoutine(ShowNext());
        else
            GameManager.state = GameManager.State.WaitWin;
    }

    IEnumerator ShowNext()
    {
        enableStartingFirstWave = false;
        yield return Wait.Seconds(ShowDelay);
        ShowWave();
    }
}
