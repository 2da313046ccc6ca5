using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Loads the waves of a level, and shows and starts them one after another. A wave is over when its object is
/// destroyed, which its spawner does once the enemies are gone.
/// </summary>
public partial class LevelManager : Component
{
    const float ShowDelay = 1;
    const float StartDelay = 2;
    const float LoadDoneDelay = 2;

    /// <summary>Seconds between two searches for enemies that got lost.</summary>
    const float CleanUpInterval = 240;

    /// <summary>An enemy that has been outside the screen for so long is lost.</summary>
    const float MaxUnseenSeconds = 40;

    /// <summary>Seconds after which the enemies of a wave start to take more damage.</summary>
    const float LateDamageDelay = 36;

    /// <summary>Seconds in which the factor on that damage rises by 1.</summary>
    const float LateDamageStepSeconds = 8;

    static LevelManager? instance;

    public static LevelManager Instance
    {
        get
        {
            if (!instance.Exists())
                instance = GameObject.FindFirst<LevelManager>();
            return instance!;
        }
    }

    public static bool HasInstance => instance.Exists();

    // Set by whoever creates the level.
    public int WaveCount;
    public int Level;

    /// <summary>The waves of an event level, as its list names them.</summary>
    public string[] ListedWaves = [];

    /// <summary>The waves by index; null for one that could not be loaded.</summary>
    public readonly List<GameObject?> WaveObjects = [];

    /// <summary>The spawners of the waves by index; null for a wave without one, such as a boss.</summary>
    public readonly List<BaseSpawner?> Spawners = [];

    /// <summary>Names of the templates of all waves that could be loaded.</summary>
    public readonly List<string> WaveIds = [];

    // During wave 3, WaveIndex is 2 and WaveNumber is 3. When that wave is over, WaveIndex becomes 3 at once, and
    // WaveNumber becomes 4 a second later, when the next wave is shown.

    /// <summary>The place of the current wave in <see cref="WaveObjects"/> and <see cref="Spawners"/>.</summary>
    public int WaveIndex;

    /// <summary>The wave that was shown last, from 1.</summary>
    public int WaveNumber;

    /// <summary>The <see cref="WaveNumber"/>; 0 outside a battle.</summary>
    internal static int CurrentWaveNumber => HasInstance ? Instance.WaveNumber : 0;

    /// <summary>Number of waves before the one that was shown last.</summary>
    internal static int PassedWaves => Math.Max(0, CurrentWaveNumber - 1);

    /// <summary>
    /// The number of the current wave, or that of the next one as soon as a wave is over. It is 1 outside a battle.
    /// </summary>
    public static int CurrentOrNextWave => HasInstance ? Instance.WaveIndex + 1 : 1;

    public GameObject? CurrentWave;

    /// <summary>Adjusts the boss of the current wave.</summary>
    public readonly WaveBoss Boss;

    /// <summary>Whether a wave has been shown. Until then, other players may still be loading.</summary>
    public bool CanStartWaves;

    /// <summary>Whether all waves that were requested have been loaded. False while more of them are loading.</summary>
    public bool AreWavesLoaded;

    /// <summary>Whether the current wave has been announced. Its enemies come a moment later.</summary>
    public bool HasWaveStarted;

    /// <summary>
    /// Game time at which the wave began. It stands still during a pause, so that pausing does not weaken the enemies.
    /// </summary>
    double waveStartTime;

    /// <summary>Game time at which the wave began, or at which lost enemies were last searched for.</summary>
    double lastCleanUpTime;

    public LevelManager() => Boss = new WaveBoss(this);

    static BattleMode Mode => BattleManager.Instance.Mode;

    protected override void Wake()
    {
        instance = this;
        lastCleanUpTime = waveStartTime = Time.Now;
        ReadEndlessChunkSize();
        SkipToDevWave();
        Mode.LoadWaves(this, areFirst: true);
    }

    /// <summary>Developers can start a campaign level at a later wave to test it.</summary>
    void SkipToDevWave()
    {
        if (DevBattle.Current is { } devBattle && devBattle.Level == Mode.CampaignLevel)
            WaveIndex = Math.Clamp(devBattle.Wave, 1, Math.Max(1, WaveCount)) - 1;
    }

    protected override void Update()
    {
        if (Time.Now - lastCleanUpTime >= CleanUpInterval)
        {
            lastCleanUpTime = Time.Now;
            RemoveLostEnemies();
        }
        if (BattleManager.IsShipGone || !CanStartWaves || !AreWavesLoaded)
            return;
        if (CurrentWave.Exists())
        {
            if (!HasWaveStarted)
                AnnounceWave();
            return;
        }
        bool isLoading = TryLoadNextChunk();
        if (!isLoading)
            FinishWave();
    }

    /// <summary>
    /// Removes enemies that got lost outside the screen, because they would keep the wave from ending.
    /// </summary>
    static void RemoveLostEnemies()
    {
        foreach (Enemy enemy in Battlefield.Enemies.ToArray())
        {
            if (
                enemy.Exists()
                && enemy is { IsBossOrPart: false, IsMiniBoss: false, Flight: not null }
                && enemy.GetSecondsOffScreen() > MaxUnseenSeconds
            )
                BattlePool.Despawn(enemy.Transform);
        }
    }

    /// <summary>Shows the number of the current wave. Then the mode starts it.</summary>
    void AnnounceWave()
    {
        int wave = WaveIndex + 1;
        PrepareWave(wave);
        WaveDisplay.Instance?.HideLoading();
        WaveDisplay.Instance?.ShowWave(wave, WaveCount);
        HasWaveStarted = true;
        Mode.StartAnnouncedWave(this);
        BattleManager.Instance.ExpertItems.OnWaveStarted();
    }

    /// <summary>Chooses the sure drop and the fly attacks of the wave, and ends the bonus for the last boss.</summary>
    void PrepareWave(int wave)
    {
        const int EnemiesPerWave = 17;
        BattleDrops.BonusKillNumber = LosingStreakHelp.PickGuaranteedDropKill(Level, wave, EnemiesPerWave);
        FlyAttackPlanner.Instance?.ApplyWaveSettings();
        BossMasteryBonus.Instance?.End();
    }

    internal void StartWaveSoon(float delay = StartDelay) => StartRoutine(StartWave(delay));

    IEnumerator StartWave(float delay)
    {
        yield return Wait.Seconds(delay);
        if (!CurrentWave.Exists())
            yield break;
        CurrentWave.SetActive(true);
        // A hell map activates its own waves, one after another.
        if (CurrentWave.Get<PlacedWave>() is { } placed)
        {
            StarField.Instance?.ApplySky(WaveSky.Plain);
            placed.SendEnemies();
        }
        else if (CurrentWave.Get<HellMap>() == null)
        {
            foreach (Transform child in CurrentWave.Transform.Children.ToArray())
                child.GameObject.SetActive(true);
        }
        lastCleanUpTime = waveStartTime = Time.Now;
        if (Spawners.ElementAtOrDefault(WaveIndex) is { } spawner)
        {
            StarField.Instance?.ApplySky(spawner.Sky);
            spawner.StartSpawning();
        }
        CurrentWave.Get<WaveTraps>()?.Begin();
        StartRoutine(BombermanBomb.ThrowLater());
    }

    /// <summary>
    /// Damage factor that grows with the length of a campaign wave, so that no wave drags on even with a weak ship.
    /// Always 1 while a boss is present.
    /// </summary>
    public static float LateDamageFactor
    {
        get
        {
            if (
                !HasInstance
                || BossController.AllBosses.Count > 0
                || BattleManager.Instance is not { Mode: { IsTrial: true } or { CampaignLevel: > 0 } }
            )
                return 1;
            double lateSeconds = Math.Max(0, Time.Now - Instance.waveStartTime - LateDamageDelay);
            return 1 + (float)lateSeconds / LateDamageStepSeconds;
        }
    }

    /// <summary>Whether the last wave has started.</summary>
    public bool IsInLastWave => HasWaveStarted && WaveIndex + 1 >= Math.Max(WaveObjects.Count, Mode.ChunkedWaveCount);

    /// <summary>Whether there is nothing left to fight in the current wave.</summary>
    public bool IsWaveBeaten => CurrentWave is { } wave && (!wave.Exists() || BossController.AreAllDefeated);

    /// <summary>Shows the next wave when one is over, or ends the level.</summary>
    public void FinishWave()
    {
        if (!HasWaveStarted)
            return;
        WaveIndex++;
        TutorialProgress.PassedWaves = WaveIndex;
        HasWaveStarted = false;
        if (WaveIndex != WaveCount)
            StartRoutine(ShowNextWaveSoon());
        else if (!Mode.IsLive)
            BattleManager.Instance.OnFieldCleared();
    }

    IEnumerator ShowNextWaveSoon()
    {
        yield return Wait.Seconds(ShowDelay);
        Mode.ShowNextWave(this);
    }
}
