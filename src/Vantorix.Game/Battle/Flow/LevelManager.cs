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

    // Set by the level's template.
    public int WaveCount;
    public int Level;
    public int TemplateWaveNumber;
    public string[] ListedWaves = [];

    /// <summary>The waves by index; null for one that could not be loaded.</summary>
    public readonly List<GameObject?> WaveObjects = [];

    /// <summary>The spawners of the waves by index; null for a wave without one, such as a boss.</summary>
    public readonly List<BaseSpawner?> Spawners = [];

    /// <summary>Names of the templates of all waves that could be loaded.</summary>
    public readonly List<string> WaveIds = [];

    /// <summary>
    /// The place of the current wave in <see cref="WaveObjects"/> and <see cref="Spawners"/>. It moves on as soon as
    /// the wave is over.
    /// </summary>
    public int WaveIndex;

    /// <summary>The wave that was shown last, from 1.</summary>
    public int WaveNumber;
    public GameObject? CurrentWave;

    /// <summary>Adjusts the boss of the current wave.</summary>
    public readonly WaveBoss Boss;
    public bool CanStartWaves;
    public bool HasPreloaded;
    public bool HasWaveStarted;

    /// <summary>
    /// Game time at which the wave began. It stands still during a pause, so that pausing does not weaken the enemies.
    /// </summary>
    double waveStartTime;

    /// <summary>Game time at which the wave began, or at which lost enemies were last searched for.</summary>
    double lastCleanUpTime;

    public LevelManager() => Boss = new WaveBoss(this);

    static BattleMode Mode => BattleManager.Instance.Mode;

    /// <summary>Number of waves completed before the current one.</summary>
    internal static int PassedWaves => Math.Max(0, (HasInstance ? Instance.WaveNumber : 0) - 1);

    /// <summary>The <see cref="WaveNumber"/>; 0 outside a battle.</summary>
    internal static int CurrentWaveNumber => HasInstance ? Instance.WaveNumber : 0;

    /// <summary>
    /// The number of the current wave, or that of the next one as soon as a wave is over. It is 1 outside a battle.
    /// </summary>
    public static int CurrentOrNextWave => HasInstance ? Instance.WaveIndex + 1 : 1;

    public int GetWaveNumber() => WaveNumber;

    public int GetTemplateWaveNumber() => TemplateWaveNumber;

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
        if (BattleManager.IsShipGone || !CanStartWaves || !HasPreloaded)
            return;
        if (CurrentWave.Exists())
        {
            AnnounceWaveOnce();
            return;
        }
        bool isLoading = TryLoadNextChunk();
        if (!isLoading)
            FinishWave();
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

    void AnnounceWaveOnce()
    {
        if (HasWaveStarted)
            return;
        AnnounceWave();
        PlayerBot.Instance?.OnNextWave();
        BattleManager.Instance.ExpertItems.OnWaveStarted();
    }

    /// <summary>
    /// Shows the number of the wave, and prepares what applies to it alone. Then the mode starts the wave.
    /// </summary>
    public void AnnounceWave()
    {
        const int EnemiesPerWave = 17;
        BattleManager battle = BattleManager.Instance;
        int wave = WaveIndex + 1;
        DropCounters.BonusKillNumber = LosingStreakHelp.PickGuaranteedDropKill(Level, wave, EnemiesPerWave);
        FlyAttackPlanner.Instance?.ApplyWaveSettings();
        if (PowerDisplay.HasInstance)
            PowerDisplay.Instance.EndBossMasteryBonus();
        WaveDisplay.Instance?.HideLoading();
        WaveDisplay.Instance?.ShowWave(wave, WaveCount);
        HasWaveStarted = true;
        battle.Mode.StartAnnouncedWave(this);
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
        StartRoutine(ThrowBombermanBomb());
    }

    /// <summary>Lets the Bomberman expert item throw a free bomb now and then.</summary>
    IEnumerator ThrowBombermanBomb()
    {
        const float SecondsBeforeBomb = 5;
        yield return Wait.Seconds(SecondsBeforeBomb);
        if (
            Inventory.IsEquippedInBattle(ExpertItemId.Bomberman)
            && BattleScreen.Instance is { ActivePilotSquad: not 0 }
            && GameRandom.Range(0f, 100) < Inventory.GetBattleRuleValue(ExpertItemId.Bomberman)
            && PlayerShip.Instance is { IsDead: false } ship
        )
        {
            BombAndShield.Instance.DetonateBomb(isFree: true);
            BattleManager.Instance.ExpertItems.ShowIcon(ship.Transform.Position, ExpertItemId.Bomberman, scale: 0.8f);
        }
    }

    /// <summary>Whether the last wave has started.</summary>
    public bool IsInLastWave => HasWaveStarted && WaveIndex + 1 >= Math.Max(WaveObjects.Count, StreamedWaveCount);

    /// <summary>Whether there is nothing left to fight in the current wave.</summary>
    public bool IsWaveBeaten => CurrentWave is { } wave && (!wave.Exists() || BossController.AreAllBeaten);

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
