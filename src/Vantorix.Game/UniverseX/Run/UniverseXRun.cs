namespace Vantorix.Game;

/// <summary>
/// Controls the course of a run. Before some waves, the player can take cards with new skills. A box then drops, and
/// once it is shot open, the game pauses for the choice. Then the wave starts. Calls that come in the wrong step are
/// ignored. The choice of cards and the end of the run are in files of their own. <see cref="UniverseXManager.Run"/>
/// says which chapter and wave it is.
/// </summary>
public sealed partial class UniverseXRun : Component
{
    public enum RunStep
    {
        Fighting,

        /// <summary>A box has dropped, and the player has to shoot it open.</summary>
        BoxDropped,

        /// <summary>The box is open, and the cards are about to appear.</summary>
        OpeningBox,
        ChoosingCards,

        /// <summary>All cards are taken, and the next wave is about to start.</summary>
        Resuming,
        Over,
    }

    const float SecondsFromBoxToCards = 1;
    const float SecondsFromCardsToWave = 2;
    static readonly Vector2 BoxPlace = new(0, 9);

    public static UniverseXRun? Instance;

    public RunStep Step { get; private set; }

    /// <summary>Time until the step ends. 0 if it does not end by itself.</summary>
    float stepSecondsLeft;

    /// <summary>Duration of the run in seconds.</summary>
    public int ElapsedSeconds { get; private set; }

    /// <summary>The part of the run's duration that is not a whole second yet.</summary>
    float secondsSinceTick;

    /// <summary>Counted from 1.</summary>
    public int Wave { get; private set; }

    /// <summary>Duration of each wave that is over.</summary>
    readonly List<float> waveSeconds = [];

    /// <summary>When the current wave began, in seconds since the start of the run.</summary>
    int waveStartSeconds;

    static UniverseXManager Mode => UniverseXManager.Instance;
    static UniverseXShipStats Ship => UniverseXShipStats.Instance;
    static UniverseXRunScreen? RunScreen => UniverseXRunScreen.Instance;

    protected override void Wake()
    {
        Instance = this;
        Mode.Run.OnWaveStarted += SetWave;
        Mode.Run.OnEnded += EndRun;
    }

    protected override void OnDestroy()
    {
        // End the run, and cancel everything that its skills have scheduled.
        Mode.Run.Leave();
        TimerManager.Instance.StopAllTimers();
        Mode.Run.OnWaveStarted -= SetWave;
        Mode.Run.OnEnded -= EndRun;
    }

    protected override void Start()
    {
        rerollsLeft = Ship.TryConsumeTalentSkill(UniverseXTypes.TalentSkillId.Refresher) ? RerollCount : 0;
        RunScreen?.ShowRerollsLeft(rerollsLeft);
    }

    protected override void Update()
    {
        if (Step == RunStep.Over || BattleManager.IsDecided)
            return;
        CountSeconds();
        if (stepSecondsLeft <= 0)
            return;
        stepSecondsLeft -= Time.Delta;
        if (stepSecondsLeft <= 0)
            EndStep();
    }

    void CountSeconds()
    {
        secondsSinceTick += Time.Delta;
        if (secondsSinceTick < 1)
            return;
        secondsSinceTick--;
        ElapsedSeconds++;
        RunScreen?.ShowTime(ElapsedSeconds);
    }

    void SetWave(int wave)
    {
        if (wave > 1)
            waveSeconds.Add(ElapsedSeconds - waveStartSeconds);
        Wave = wave;
        waveStartSeconds = ElapsedSeconds;
        RunScreen?.ShowWave(wave);
    }

    void EndStep()
    {
        if (Step == RunStep.OpeningBox)
            StartChoice(LevelManager.PassedWaves);
        else if (Step == RunStep.Resuming)
            BeginWave();
    }

    /// <param name="seconds">Time until the step ends. 0 if it does not end by itself.</param>
    void SetStep(RunStep step, float seconds = 0)
    {
        Step = step;
        stepSecondsLeft = seconds;
    }

    /// <summary>Called when the next wave can start. If the last one brings cards, a box comes first.</summary>
    /// <param name="lastWave">The wave that was beaten last; 0 at the start of the run.</param>
    public void OnWaveDue(int lastWave)
    {
        if (Step == RunStep.Over)
            return;
        int cards = Ship.GetCardCount(lastWave);
        if (cards < 1)
        {
            BeginWave();
            return;
        }
        UniverseXMiniWaves.Instance?.Pause();
        UniverseXSkillBox box = Pools.Spawn<UniverseXSkillBox>(UniverseXSkillBox.Template, BoxPlace);
        box.Drop(cards > 1 ? UniverseXSkillBox.SeveralCardsSprite : UniverseXSkillBox.OneCardSprite);
        SetStep(RunStep.BoxDropped);
        bool isFirstRun = Mode.Chapters[0].HighestWave == 0;
        if (isFirstRun && Wave <= 1)
            ToastManager.Instance.Show(Localize("universe_x_open_box"), 2.5f);
    }

    public void OnBoxOpened()
    {
        if (Step != RunStep.BoxDropped)
            return;
        SetStep(RunStep.OpeningBox, SecondsFromBoxToCards);
        RunScreen?.SetPauseBlocked(true);
    }

    void BeginWave()
    {
        SetStep(RunStep.Fighting);
        UniverseXLevel.StartNextWave(LevelManager.Instance);
    }
}
