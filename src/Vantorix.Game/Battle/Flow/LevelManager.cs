using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The wave sequencer. It preloads the waves of a level and shows and starts them one after another. A wave is over
/// when its object is gone: its spawner destroys it once its enemies are.
/// </summary>
public partial class LevelManager : Component
{
    const float ShowDelay = 1, StartDelay = 2, LoadDoneDelay = 2;
    const float CleanUpEvery = 240, LongUnseen = 40;

    /// <summary>Seconds of a wave after which its enemies grow weary, and in how many more a hit counts once more.</summary>
    const float Fresh = 36, Tiring = 8;

    static LevelManager? instance;

    public static LevelManager Instance => (instance.IsAlive() ? instance : instance = GameObject.FindFirst<LevelManager>())!;

    public static bool instanceExists => instance.IsAlive();

    /// <summary>Raised at every wave of the roguelite mode.</summary>
    public static event Action? SpawnMiniWave;

    // What the level's template says.
    public int waveLength, level, waveNum;
    public string[] levelEvent = [];
    public bool endless;

    // Position i holds the wave of index i; a wave that could not be loaded leaves its place empty.
    public readonly List<GameObject?> levelWaveObjs = [];
    public readonly List<BaseSpawner?> spawners = [];
    public readonly List<string> waveIds = [];

    public int waveIndex;

    /// <summary>The wave as the player counts it, from 1.</summary>
    public int countWave;
    public GameObject? assignedWaveObj;
    public bool enableStartingFirstWave, preloadCompleted, nextWaveSpawned;

    GamePlayMode mPlayMode;

    /// <summary>When the wave began, by the battle's own time: a pause tires nobody.</summary>
    double freshSince;

    /// <summary>The same, or when somebody last looked for who is lost.</summary>
    double wavePlayTime;

    public static int GetWaveIndex() => instanceExists ? Instance.waveIndex : 0;
    public int GetCurrentWave() => waveIndex;
    public int GetWave() => countWave;
    public int GetNumOfWave() => waveNum;

    protected override void Wake()
    {
        instance = this;
        wavePlayTime = freshSince = Time.Now;
        ReadChunkSize();
        mPlayMode = GameManager.Instance.GetGameMode();
        if (mPlayMode == GamePlayMode.Campaign)
            waveIndex = FirstWave();
        StartRoutine(PreloadLevel(mPlayMode, 0, OnLoadDone));
    }

    /// <summary>A battle may be begun at a later wave, to try that one out.</summary>
    int FirstWave() => Math.Clamp(DevBattle.Current is { } wanted && wanted.Level == level ? wanted.Wave : 1, 1, Math.Max(1, waveLength)) - 1;

    /// <summary>True, and the clock starts anew, when so many seconds of battle have passed since the latest wave began.</summary>
    public bool IsWaveTimeLonger(float duration)
    {
        if (Time.Now - wavePlayTime < duration)
            return false;
        wavePlayTime = Time.Now;
        return true;
    }

    protected override void Update()
    {
        if (IsWaveTimeLonger(CleanUpEvery))
            RemoveLongUnseen();
        if (GameManager.IsAtRest)
            return;
        if (!enableStartingFirstWave || !preloadCompleted)
            return;
        if (assignedWaveObj.IsAlive())
            StartAssigned();
        else if (!LoadNextChunk())
            SpawnNextWave();
    }

    /// <summary>How many times a hit counts: whatever the ship, no wave of the campaign drags on. A boss's helpers have their own measure.</summary>
    public static float Weariness => instanceExists && MGBossController.instances.Count == 0 && GameManager.Instance is { isCampaign: true }
        ? 1 + (float)Math.Max(0, Time.Now - Instance.freshSince - Fresh) / Tiring : 1;

    /// <summary>Who flew in and was lost beyond the edge would keep the wave from its end. They leave its count as they go.</summary>
    static void RemoveLongUnseen()
    {
        foreach (Enemy enemy in GameManager.aliveEnemies.ToArray())
        {
            if (enemy.IsAlive() && enemy is { boss: false, enemyOld: false, eFly: not null } && enemy.InvisibleTime() > LongUnseen)
                PoolUtils.Despawn(enemy.Transform, true);
        }
    }

    void StartAssigned()
    {
        if (nextWaveSpawned)
            return;
        StartSpawnNextWave();
        MGPlayerAI.instance?.OnNextWave();
        GameManager.Instance.OnLevelWaveChanged(waveIndex);
    }

    /// <summary>Shows the banner; then the mode starts the assigned wave.</summary>
    public void StartSpawnNextWave()
    {
        GameManager battle = GameManager.Instance;
        ItemManager.spawnBonusIndex = LevelDifficultController.GetEnemyNumberToAddPowerOrSuper(level, waveIndex, 17);
        EnemyAttackDesign.instance?.SetInfoNextWave();
        if (!battle.isHeroMode && PowerController.instanceExists)
            PowerController.Instance.HideBossCrawl();
        WaveDisplay.Instance?.HideLoading();
        WaveDisplay.Instance?.ShowWave(waveIndex, waveLength);
        nextWaveSpawned = true;
        battle.Mode.Announced(this);
    }

    internal void StartSoon(float delay = StartDelay) => StartRoutine(StartWave(delay));

    IEnumerator StartWave(float delay)
    {
        yield return Wait.Seconds(delay);
        if (!assignedWaveObj.IsAlive())
            yield break;
        assignedWaveObj.SetActive(true);
        // A map of hell wakes its waves itself, one after the other.
        if (assignedWaveObj.Get<PlacedWave>() is { } placed)
        {
            StarField.Instance?.Become(WaveSky.Plain);
            placed.Begin();
        }
        else if (assignedWaveObj.Get<LoadWaveHellMode>() == null)
        {
            foreach (Transform child in assignedWaveObj.Transform.Children.ToArray())
                child.GameObject.SetActive(true);
        }
        wavePlayTime = freshSince = Time.Now;
        if (spawners.ElementAtOrDefault(waveIndex) is { } spawner)
        {
            StarField.Instance?.Become(spawner.Sky);
            spawner.StartSpawn();
        }
        assignedWaveObj.Get<WaveTraps>()?.Begin();
        StartRoutine(CheckBomberman());
    }

    /// <summary>An expert item that now and then throws a bomb of its own.</summary>
    IEnumerator CheckBomberman()
    {
        yield return Wait.Seconds(5);
        if (Inventory.IsUsingNewExpertItem(ExpertItemId.Bomberman) && UIGameplay.instance is { pilotSquadActive: not 0 }
            && Rng.Range(0f, 100) < Inventory.GetValueNewExpertItem(ExpertItemId.Bomberman) && Player.Instance is { isDead: false } ship)
        {
            ItemInGamePlay.Instance.BoomClick(true);
            GameManager.Instance.PlayEIPopUpEffect(ship.Transform.Position, ExpertItemId.Bomberman, 0.8f, null);
        }
    }

    /// <summary>Nobody waits behind those who are there now.</summary>
    public bool IsInLastWave => nextWaveSpawned && waveIndex + 1 >= Math.Max(levelWaveObjs.Count, ChunkLimit);

    /// <summary>Of those who came last nobody is left to fight.</summary>
    public bool IsWaveBeaten => assignedWaveObj is { } wave && (!wave.IsAlive() || MGBossController.AreBeaten);

    /// <summary>After a wave ended: the next one, or the end of the level.</summary>
    public void SpawnNextWave()
    {
        if (!nextWaveSpawned)
            return;
        waveIndex++;
        GameContext.Instance.tutorialWaveIndex = waveIndex;
        nextWaveSpawned = false;
        if (waveIndex != waveLength)
            StartRoutine(ShowSoon());
        else if (mPlayMode is not (GamePlayMode.PVP or GamePlayMode.Survival))
            GameManager.Instance.ClearField();
    }

    IEnumerator ShowSoon()
    {
        yield return Wait.Seconds(ShowDelay);
        if (endless)
            ShowEndlessWave();
        else if (mPlayMode is not (GamePlayMode.BossCampaign or GamePlayMode.BossRush))
            GameManager.Instance.Mode.Show(this);
    }
}
