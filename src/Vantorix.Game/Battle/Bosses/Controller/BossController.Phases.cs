namespace Vantorix.Game;

// The phases of the fight. Each ends when all of its parts are destroyed or its time is up.
public partial class BossController
{
    public int CurrentPhase;

    // The parts that appear in each phase.
    public List<BossPart> Phase0Parts = [];
    public List<BossPart> Phase1Parts = [];
    public List<BossPart> Phase2Parts = [];

    // The objects that exist only in that phase.
    public List<GameObject> Phase0OnlyObjects = [];
    public List<GameObject> Phase1OnlyObjects = [];
    public List<GameObject> Phase2OnlyObjects = [];

    /// <summary>Time limit of each phase in seconds; 0 for none.</summary>
    public float[] PhaseTimeLimits = [];

    /// <summary>Seconds until the time limit of the current phase; -1 if it has none.</summary>
    public float PhaseSecondsLeft = -1;

    /// <summary>Phases in which the boss is angry, so that it keeps getting faster.</summary>
    public bool[] IsAngryInPhase = [false, false, false];

    /// <summary>Whether the boss moves through a larger part of the field in its last phase.</summary>
    public bool RoamsInLastPhase;

    bool isChangingPhase;

    public List<BossPart>[] PartsByPhase => field ??= [Phase0Parts, Phase1Parts, Phase2Parts];
    public List<GameObject>[] ObjectsByPhase => field ??= [Phase0OnlyObjects, Phase1OnlyObjects, Phase2OnlyObjects];

    /// <summary>
    /// Kills the remaining parts of the current phase and begins the given one, unless the boss flees or dies instead.
    /// </summary>
    public void StartPhase(int newPhase)
    {
        bool hasParts = newPhase < PartsByPhase.Length && PartsByPhase[newPhase].Count > 0;
        // The death of the last part calls this method again.
        if (isChangingPhase || !hasParts)
            return;
        if (newPhase > 0 && TryFlee())
            return;
        isChangingPhase = true;
        KillPartsOfCurrentPhase(shouldKeepOneHp: false);
        isChangingPhase = false;
        bool hasDiedWithParts = HasFallenApart || IsPlayingDeathAnimation;
        if (!hasDiedWithParts)
            BeginPhase(newPhase);
    }

    void BeginPhase(int newPhase)
    {
        if (newPhase > 0 && Sibling == null)
        {
            BulletSweep.StartAt(Transform.Position);
            Swell();
        }
        MainAttackRounds = 0;
        CurrentPhase = newPhase;
        ActivateCurrentPhase();
        DisableEarlierPhases();
        FillAttackBag();
        ResetPhaseTimer();
        StartPhaseAnger();
        if (RegrowsArms && newPhase > 0)
            StartRoutine(Regrow());
        bool isLastPhase = newPhase == AttackCountByPhase.Count - 1;
        // The first of the mover's other lists has waypoints that are further apart.
        if (RoamsInLastPhase && isLastPhase)
            mover?.SwitchWaypointList(0);
        BodyAnimator?.SetInt("phase", newPhase);
    }

    void ActivateCurrentPhase()
    {
        foreach (BossPart part in PartsByPhase[CurrentPhase])
        {
            part.GameObject.SetActive(true);
            part.IsDormant = false;
        }
        foreach (GameObject gameObject in ObjectsByPhase[CurrentPhase])
            gameObject.SetActive(true);
    }

    /// <summary>Enlarges the boss, so that it does not look smaller after losing its limbs.</summary>
    void Swell()
    {
        const float Growth = 1.22f;
        const float Seconds = 0.9f;
        if (BodyAnimator is { } body)
            body.Transform.TweenScale(body.Transform.LocalScale.X * Growth, Seconds).Ease(Ease.OutBack);
    }

    void DisableEarlierPhases()
    {
        for (int phase = 0; phase < CurrentPhase; phase++)
        {
            ObjectsByPhase[phase].ForEach(static gameObject => gameObject.SetActive(false));
            // Revived arms keep fighting in later phases, so they must remain hittable.
            PartsByPhase[phase]
                .FindAll(part => !RegrowsArms || part.IsDead)
                .ForEach(static part => part.SetHittable(false));
        }
    }

    /// <summary>Takes all health from the active parts of the current phase, or all but one point each.</summary>
    public void KillPartsOfCurrentPhase(bool shouldKeepOneHp)
    {
        foreach (BossPart part in PartsByPhase[CurrentPhase].ToArray())
        {
            if (part.Exists() && part.GameObject.IsActive)
                part.KillOrWeaken(shouldKeepOneHp);
        }
    }

    public bool AreCurrentPartsDead() =>
        PartsByPhase[CurrentPhase].TrueForAll(static part => !part.Exists() || part.IsDead);

    /// <summary>
    /// Sets the time limit of the current phase; -1 if it has none, so that the previous phase's timer does not run on.
    /// </summary>
    public void ResetPhaseTimer()
    {
        float limit = PhaseTimeLimits.ElementAtOrDefault(CurrentPhase);
        PhaseSecondsLeft = limit > 0 ? limit : -1;
    }

    void UpdatePhaseTimer()
    {
        if (PhaseSecondsLeft > 0)
            PhaseSecondsLeft -= Time.Delta;
        bool isTimeUp = PhaseSecondsLeft is <= 0 and > -1;
        if (isTimeUp)
        {
            PhaseSecondsLeft = -1;
            StartPhase(CurrentPhase + 1);
        }
    }

    /// <summary>Starts the next phase, or kills the boss, once the last part of a phase is destroyed.</summary>
    void AdvanceIfPhaseOver()
    {
        if (isChangingPhase || !AreCurrentPartsDead())
            return;
        bool isLastPhase = CurrentPhase >= AttackCountByPhase.Count - 1;
        if (isLastPhase)
            EndBoss();
        else
            StartPhase(CurrentPhase + 1);
    }
}
