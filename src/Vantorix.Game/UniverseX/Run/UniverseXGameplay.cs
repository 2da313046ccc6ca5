namespace Vantorix.Game;

/// <summary>
/// Controls the course of a run. If the next wave brings skill points, a box drops before it. Once the box is shot
/// open, the game pauses, and the player takes one card per point; then the wave starts. Calls that come out of order,
/// or after the end, are ignored.
/// </summary>
public sealed partial class UniverseXGameplay : Component
{
    public enum STEP
    {
        Fighting,
        Box,
        Opening,
        Choosing,
        Resuming,
        Over,
    }

    const float BoxToCards = 1;
    const float CardsToWave = 2;
    static readonly Vector2 BoxPlace = new(0, 9);

    public static UniverseXGameplay? instance;

    public STEP Step { get; private set; }

    float left;
    float clock;

    static UniverseXManager Mode => UniverseXManager.Instance;
    static ShipStatsManager Ship => ShipStatsManager.Instance;
    static UIUniverseXGameplay? UI => UIUniverseXGameplay.Instance;

    protected override void Wake()
    {
        instance = this;
        Mode.OnStartWave += SetWave;
        Mode.OnEndGame += EndRun;
        Ship._OnLevelChange += Deal;
    }

    protected override void OnDestroy()
    {
        // End the run, and cancel everything that its skills have scheduled.
        Mode.SetGameState(CONSTANTS.GAMESTATE.NONE);
        TimerManager.Inst.RecallAllSData();
        Mode.OnStartWave -= SetWave;
        Mode.OnEndGame -= EndRun;
        Ship._OnLevelChange -= Deal;
    }

    protected override void Start()
    {
        rerollPoint = Ship.RemoveTalentSkill(CONSTANTS.TALENT_SKILL.REFRESHER) ? RerollCount : 0;
        UI?.ShowReroll(rerollPoint);
    }

    protected override void Update()
    {
        if (Step == STEP.Over || GameManager.IsDecided)
            return;
        clock += Time.Delta;
        if (clock >= 1)
        {
            clock--;
            Seconds++;
            UI?.ShowTime(Seconds);
        }
        if (left <= 0)
            return;
        left -= Time.Delta;
        if (left > 0)
            return;
        if (Step == STEP.Opening)
            Ship.Level = LevelManager.GetWaveIndex();
        else if (Step == STEP.Resuming)
            BeginWave();
    }

    /// <param name="seconds">Time until the step ends; 0 if it does not end by itself.</param>
    void SetStep(STEP step, float seconds = 0)
    {
        Step = step;
        left = seconds;
    }

    /// <summary>Called when the next wave can start. If it brings skill points, a box comes first.</summary>
    public void OnWaveDue(int waveIndex)
    {
        if (Step == STEP.Over)
            return;
        int points = Ship.GetWaveSkillPoint(waveIndex);
        if (points < 1)
        {
            BeginWave();
            return;
        }
        UniverseXEnemySpawner.Instance?.Pause();
        Pools.Spawn<UniverseXSkillBox>(UniverseXSkillBox.Template, BoxPlace).Drop(points > 1 ? 1 : 0);
        SetStep(STEP.Box);
        // Only players who have never beaten a wave need this hint.
        if (Mode.chapterData[0].HighestWave == 0 && Wave <= 1)
            ToastManager.instance.Show(Localize("unix_open_box"), 2.5f);
    }

    public void OnBoxOpened()
    {
        if (Step != STEP.Box)
            return;
        SetStep(STEP.Opening, BoxToCards);
        UI?.SetCardChoosing(true);
        Mode.SetGameState(CONSTANTS.GAMESTATE.CARD_OPENING);
    }

    void BeginWave()
    {
        SetStep(STEP.Fighting);
        LevelManager.Instance.StartSpawnNextWaveUniverseX();
    }
}
