using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Preloads the waves of a level, and shows and starts them one after another. A wave is over when its object is
/// destroyed, which its spawner does once the enemies are gone.
/// </summary>
public partial class LevelManager : Component
{
    const float ShowDelay = 1;
    const float StartDelay = 2;
    const float LoadDoneDelay = 2;
    const float CleanUpInterval = 240;
    const float MaxUnseenSeconds = 40;

    /// <summary>
    /// Seconds after which the enemies of a wave start to take more damage, and seconds in which the damage factor then
    /// rises by 1.
    /// </summary>
    const float LateDamageDelay = 36;
    const float LateDamageStepSeconds = 8;

    static LevelManager? instance;

    public static LevelManager Instance =>
        (instance.IsAlive() ? instance : instance = GameObject.FindFirst<LevelManager>())!;

    public static bool instanceExists => instance.IsAlive();

    /// <summary>Raised at every wave of the Universe X mode.</summary>
    public static event Action? SpawnMiniWave;

    // Set by the level's template.
    public int waveLength;
    public int level;
    public int waveNum;
    public string[] levelEvent = [];
    public bool endless;

    // The waves by index; null for one that could not be loaded.
    public readonly List<GameObject?> levelWaveObjs = [];
    public readonly List<BaseSpawner?> spawners = [];
    public readonly List<string> waveIds = [];

    public int waveIndex;

    /// <summary>The wave as the player counts it, from 1.</summary>
    public int countWave;
    public GameObject? assignedWaveObj;
    public bool enableStartingFirstWave;
    public bool preloadCompleted;
    public bool nextWaveSpawned;

    GamePlayMode mPlayMode;

    /// <summary>
    /// Game time at which the wave began. It stands still during a pause, so that pausing does not weaken the enemies.
    /// </summary>
    double waveStartTime;

    /// <summary>Game time at which the wave began, or at which lost enemies were last searched for.</summary>
    double wavePlayTime;

    public static int GetWaveIndex() => instanceExists ? Instance.waveIndex : 0;

    public int GetCurrentWave() => waveIndex;

    public int GetWave() => countWave;

    public int GetNumOfWave() => waveNum;

    protected override void Wake()
    {
        instance = this;
        wavePlayTime = waveStartTime = Time.Now;
        ReadChunkSize();
        mPlayMode = GameManager.Instance.GetGameMode();
        if (mPlayMode == GamePlayMode.Campaign)
            waveIndex = FirstWave();
        StartRoutine(PreloadLevel(mPlayMode, 0, OnLoadDone));
    }

    /// <summary>Returns the index of the first wave. Developers can start a battle at a later one to test it.</summary>
    int FirstWave()
    {
        int wave = DevBattle.Current is { } devBattle && devBattle.Level == level ? devBattle.Wave : 1;
        return Math.Clamp(wave, 1, Math.Max(1, waveLength)) - 1;
    }

    /// <summary>
    /// Returns true once <paramref name="duration"/> seconds have passed since the latest wave began, and restarts the
    /// timer.
    /// </summary>
    public bool IsWaveTimeLonger(float duration)
    {
        if (Time.Now - wavePlayTime < duration)
            return false;
        wavePlayTime = Time.Now;
        return true;
    }

    protected override void Update()
    {
        if (IsWaveTimeLonger(CleanUpInterval))
            RemoveLostEnemies();
        if (GameManager.IsShipGone)
            return;
        if (!enableStartingFirstWave || !preloadCompleted)
            return;
        if (assignedWaveObj.IsAlive())
            StartAssignedWave();
        else if (!LoadNextChunk())
            SpawnNextWave();
    }

    /// <summary>
    /// Damage factor that grows with the length of a campaign wave, so that no wave drags on even with a weak ship.
    /// Always 1 while a boss is present.
    /// </summary>
    public static float LateDamageFactor =>
        instanceExists && MGBossController.instances.Count == 0 && GameManager.Instance is { isCampaign: true }
            ? 1 + (float)Math.Max(0, Time.Now - Instance.waveStartTime - LateDamageDelay) / LateDamageStepSeconds
            : 1;

    /// <summary>
    /// Removes enemies that got lost outside the screen, because they would keep the wave from ending.
    /// </summary>
    static void RemoveLostEnemies()
    {
        foreach (Enemy enemy in GameManager.aliveEnemies.ToArray())
        {
            if (
                enemy.IsAlive()
                && enemy is { boss: false, enemyOld: false, eFly: not null }
                && enemy.InvisibleTime() > MaxUnseenSeconds
            )
                PoolUtils.Despawn(enemy.Transform, true);
        }
    }

    void StartAssignedWave()
    {
        if (nextWaveSpawned)
            return;
        StartSpawnNextWave();
        MGPlayerAI.instance?.OnNextWave();
        GameManager.Instance.OnLevelWaveChanged(waveIndex);
    }

    /// <summary>Shows the wave's banner. The mode then starts the wave.</summary>
    public void StartSpawnNextWave()
    {
        const int EnemiesPerWave = 17;
        GameManager battle = GameManager.Instance;
        ItemManager.spawnBonusIndex = LevelDifficultController.GetEnemyNumberToAddPowerOrSuper(
            level,
            waveIndex,
            EnemiesPerWave
        );
        EnemyAttackDesign.instance?.SetInfoNextWave();
        if (!battle.isHeroMode && PowerController.instanceExists)
            PowerController.Instance.HideBossCrawl();
        WaveDisplay.Instance?.HideLoading();
        WaveDisplay.Instance?.ShowWave(waveIndex, waveLength);
        nextWaveSpawned = true;
        battle.Mode.StartAnnouncedWave(this);
    }

    internal void StartSoon(float delay = StartDelay) => StartRoutine(StartWave(delay));

    IEnumerator StartWave(float delay)
    {
        yield return Wait.Seconds(delay);
        if (!assignedWaveObj.IsAlive())
            yield break;
        assignedWaveObj.SetActive(true);
        // A hell map activates its own waves, one after another.
        if (assignedWaveObj.Get<PlacedWave>() is { } placed)
        {
            StarField.Instance?.ApplySky(WaveSky.Plain);
            placed.Begin();
        }
        else if (assignedWaveObj.Get<LoadWaveHellMode>() == null)
        {
            foreach (Transform child in assignedWaveObj.Transform.Children.ToArray())
                child.GameObject.SetActive(true);
        }
        wavePlayTime = waveStartTime = Time.Now;
        if (spawners.ElementAtOrDefault(waveIndex) is { } spawner)
        {
            StarField.Instance?.ApplySky(spawner.Sky);
            spawner.StartSpawn();
        }
        assignedWaveObj.Get<WaveTraps>()?.Begin();
        StartRoutine(CheckBomberman());
    }

    /// <summary>Lets the Bomberman expert item throw a free bomb now and then.</summary>
    IEnumerator CheckBomberman()
    {
        yield return Wait.Seconds(5);
        if (
            Inventory.IsUsingNewExpertItem(ExpertItemId.Bomberman)
            && UIGameplay.instance is { pilotSquadActive: not 0 }
            && Rng.Range(0f, 100) < Inventory.GetValueNewExpertItem(ExpertItemId.Bomberman)
            && Player.Instance is { isDead: false } ship
        )
        {
            ItemInGamePlay.Instance.BoomClick(true);
            GameManager.Instance.PlayEIPopUpEffect(ship.Transform.Position, ExpertItemId.Bomberman, 0.8f, null);
        }
    }

    /// <summary>Whether the last wave has started.</summary>
    public bool IsInLastWave => nextWaveSpawned && waveIndex + 1 >= Math.Max(levelWaveObjs.Count, ChunkLimit);

    /// <summary>Whether there is nothing left to fight in the current wave.</summary>
    public bool IsWaveBeaten => assignedWaveObj is { } wave && (!wave.IsAlive() || MGBossController.AreBeaten);

    /// <summary>Called when a wave is over: shows the next one, or ends the level.</summary>
    public void SpawnNextWave()
    {
        if (!nextWaveSpawned)
            return;
        waveIndex++;
        GameContext.Instance.tutorialWaveIndex = waveIndex;
        nextWaveSpawned = false;
        if (waveIndex != waveLength)
            StartRoutine(ShowNextSoon());
        else if (mPlayMode is not (GamePlayMode.PVP or GamePlayMode.Survival))
            GameManager.Instance.OnFieldCleared();
    }

    IEnumerator ShowNextSoon()
    {
        yield return Wait.Seconds(ShowDelay);
        if (endless)
            ShowEndlessWave();
        else if (mPlayMode is not (GamePlayMode.BossCampaign or GamePlayMode.BossRush))
            GameManager.Instance.Mode.Show(this);
    }
}
