namespace Vantorix.Game;

// The phases of the fight. Each ends when all of its parts are destroyed or its time is up.
public partial class BossController
{
    public int CurrentPhase;

    // The parts of each phase, and the objects that exist only in that phase.
    public List<BossPart> Phase0Parts = [];
    public List<BossPart> Phase1Parts = [];
    public List<BossPart> Phase2Parts = [];
    public List<GameObject> Phase0OnlyObjects = [];
    public List<GameObject> Phase1OnlyObjects = [];
    public List<GameObject> Phase2OnlyObjects = [];

    /// <summary>Time limit of each phase in seconds; 0 for none.</summary>
    public float[] PhaseTimeLimits = [];
    public float PhaseSecondsLeft = -1;

    /// <summary>Phases in which the boss is angry, so that it keeps getting faster.</summary>
    public bool[] IsAngryInPhase = [false, false, false];
    public bool ShouldDisableEarlierHitBoxes = true;
    public bool ShouldSpareInactiveParts = true;

    /// <summary>Whether the boss follows a wider path in its last phase.</summary>
    public bool RoamsInLastPhase;

    bool isChangingPhase;

    public List<BossPart>[] PartsByPhase => field ??= [Phase0Parts, Phase1Parts, Phase2Parts];
    public List<GameObject>[] ObjectsByPhase => field ??= [Phase0OnlyObjects, Phase1OnlyObjects, Phase2OnlyObjects];

    /// <summary>
    /// Starts the given phase. Killing the parts of the old phase calls this method again, so nested calls are ignored.
    /// </summary>
    public void StartPhase(int toPhase)
    {
        if (
            isChangingPhase
            || toPhase >= PartsByPhase.Length
            || PartsByPhase[toPhase].Count == 0
            || (toPhase > 0 && TryFlee())
        )
            return;
        isChangingPhase = true;
        KillPartsOfPhase(false);
        isChangingPhase = false;
        if (HasFallenApart || IsPlayingDeathAnimation)
            return;
        if (toPhase > 0 && Sibling == null)
        {
            BulletSweep.StartAt(Transform.Position);
            Swell();
        }
        MainShotRounds = 0;
        foreach (BossPart module in PartsById.Values)
            module.ReleaseWreck();
        CurrentPhase = toPhase;
        foreach (BossPart module in PartsByPhase[toPhase])
        {
            module.GameObject.SetActive(true);
            module.IsDormant = false;
        }
        foreach (GameObject gameObject in ObjectsByPhase[toPhase])
            gameObject.SetActive(true);
        DisableEarlierPhases(toPhase);
        FillShotBag();
        ResetPhaseTimer();
        StartPhaseAnger();
        if (Regrows && toPhase > 0)
            StartRoutine(Regrow());
        if (RoamsInLastPhase && toPhase == ShotCountByPhase.Count - 1)
            mover?.SwitchWaypointList(0);
        BodyAnimator?.SetInt("phase", toPhase);
    }

    /// <summary>Enlarges the boss, so that it does not look smaller after losing its limbs.</summary>
    void Swell()
    {
        const float Growth = 1.22f;
        const float Seconds = 0.9f;
        if (BodyAnimator is { } body)
            body.Transform.TweenScale(body.Transform.LocalScale.X * Growth, Seconds).Ease(Ease.OutBack);
    }

    void DisableEarlierPhases(int newPhase)
    {
        for (int phase = 0; phase < newPhase; phase++)
        {
            ObjectsByPhase[phase].ForEach(static gameObject => gameObject.SetActive(false));
            // Revived arms keep fighting in later phases, so they must remain hittable.
            if (ShouldDisableEarlierHitBoxes)
                PartsByPhase[phase]
                    .FindAll(module => !Regrows || module.IsDead)
                    .ForEach(static module => module.SetHittable(false));
        }
    }

    public void KillPartsOfPhase(bool to1HP)
    {
        foreach (BossPart module in PartsByPhase[CurrentPhase].ToArray())
        {
            if (module.IsAlive() && (!ShouldSpareInactiveParts || module.GameObject.Active))
                module.KillOrWeaken(to1HP);
        }
    }

    public bool ArePartsOfPhaseDead() =>
        PartsByPhase[CurrentPhase].TrueForAll(static module => !module.IsAlive() || module.IsDead);

    /// <summary>
    /// Sets the time limit of the current phase; -1 if it has none, so that the previous phase's timer does not run on.
    /// </summary>
    public void ResetPhaseTimer()
    {
        float duration = PhaseTimeLimits.ElementAtOrDefault(CurrentPhase);
        PhaseSecondsLeft = duration > 0 ? duration : -1;
    }

    void UpdatePhaseTimer()
    {
        if (PhaseSecondsLeft > 0)
            PhaseSecondsLeft -= Time.Delta;
        if (PhaseSecondsLeft is <= 0 and > -1)
        {
            PhaseSecondsLeft = -1;
            StartPhase(CurrentPhase + 1);
        }
    }

    /// <summary>Starts the next phase, or kills the boss, once the last part of a phase is destroyed.</summary>
    void AdvanceIfPhaseOver()
    {
        if (isChangingPhase || !ArePartsOfPhaseDead())
            return;
        bool isLastPhase = CurrentPhase >= ShotCountByPhase.Count - 1;
        if (isLastPhase)
            EndBoss();
        else
            StartPhase(CurrentPhase + 1);
    }
}
