namespace Vantorix.Game;

// The phases of the fight. Each ends when all of its parts are destroyed or its time is up.
public partial class MGBossController
{
    public int currentPhase;

    // The parts of each phase, and the objects that exist only in that phase.
    public List<MGBaseModule> phase0Objs = [];
    public List<MGBaseModule> phase1Objs = [];
    public List<MGBaseModule> phase2Objs = [];
    public List<GameObject> phase0OnlyObjs = [];
    public List<GameObject> phase1OnlyObjs = [];
    public List<GameObject> phase2OnlyObjs = [];

    /// <summary>Time limit of each phase in seconds; 0 for none.</summary>
    public float[] phaseDuration = [];
    public float curPhaseDur = -1;

    /// <summary>Phases in which the boss is angry, so that it keeps getting faster.</summary>
    public bool[] phaseAngry = [false, false, false];
    public bool disablePrevPhasesFlashes = true;
    public bool ignoreInactiveKillPhase = true;

    /// <summary>Whether the boss follows a wider path in its last phase.</summary>
    public bool roamsInLastPhase;

    bool isChangingPhase;

    public List<MGBaseModule>[] phaseObjects => field ??= [phase0Objs, phase1Objs, phase2Objs];
    public List<GameObject>[] phaseOnlyObjects => field ??= [phase0OnlyObjs, phase1OnlyObjs, phase2OnlyObjs];

    /// <summary>
    /// Starts the given phase. Killing the parts of the old phase calls this method again, so nested calls are ignored.
    /// </summary>
    public void ChangePhase(int toPhase)
    {
        if (
            isChangingPhase
            || toPhase >= phaseObjects.Length
            || phaseObjects[toPhase].Count == 0
            || (toPhase > 0 && FlyAway())
        )
            return;
        isChangingPhase = true;
        KillCurrentPhase(false);
        isChangingPhase = false;
        if (isBossDestroyed || isPlayingDieAnim)
            return;
        if (toPhase > 0 && sibling == null)
        {
            BulletSweep.StartAt(Transform.Position);
            Swell();
        }
        mainShotCount = 0;
        foreach (MGBaseModule module in allModules.Values)
            module.ReleaseAnimOverride();
        currentPhase = toPhase;
        foreach (MGBaseModule module in phaseObjects[toPhase])
        {
            module.GameObject.SetActive(true);
            module.isDormant = false;
        }
        foreach (GameObject gameObject in phaseOnlyObjects[toPhase])
            gameObject.SetActive(true);
        DisableEarlierPhases(toPhase);
        InitPhaseShotRandom();
        RefreshPhaseDuration();
        StartPhaseAnger();
        if (regrows && toPhase > 0)
            StartRoutine(Regrow());
        if (roamsInLastPhase && toPhase == phaseShots.Count - 1)
            mover?.SwitchWaypointList(0);
        anim?.SetInt("phase", toPhase);
    }

    /// <summary>Enlarges the boss, so that it does not look smaller after losing its limbs.</summary>
    void Swell()
    {
        const float Growth = 1.22f;
        const float Seconds = 0.9f;
        if (anim is { } body)
            body.Transform.TweenScale(body.Transform.LocalScale.X * Growth, Seconds).Ease(Ease.OutBack);
    }

    void DisableEarlierPhases(int newPhase)
    {
        for (int phase = 0; phase < newPhase; phase++)
        {
            phaseOnlyObjects[phase].ForEach(static gameObject => gameObject.SetActive(false));
            // Revived arms keep fighting in later phases, so they must remain hittable.
            if (disablePrevPhasesFlashes)
                phaseObjects[phase]
                    .FindAll(module => !regrows || module.isDead)
                    .ForEach(static module => module.ShowHitBox(false));
        }
    }

    public void KillCurrentPhase(bool to1HP)
    {
        foreach (MGBaseModule module in phaseObjects[currentPhase].ToArray())
        {
            if (module.IsAlive() && (!ignoreInactiveKillPhase || module.GameObject.Active))
                module.Kill(to1HP);
        }
    }

    public bool isAllPhaseChildrenDead() =>
        phaseObjects[currentPhase].TrueForAll(static module => !module.IsAlive() || module.isDead);

    /// <summary>
    /// Sets the time limit of the current phase; -1 if it has none, so that the previous phase's timer does not run on.
    /// </summary>
    public void RefreshPhaseDuration()
    {
        float duration = phaseDuration.ElementAtOrDefault(currentPhase);
        curPhaseDur = duration > 0 ? duration : -1;
    }

    void UpdatePhaseTimer()
    {
        if (curPhaseDur > 0)
            curPhaseDur -= Time.Delta;
        if (curPhaseDur is <= 0 and > -1)
        {
            curPhaseDur = -1;
            ChangePhase(currentPhase + 1);
        }
    }

    /// <summary>Starts the next phase, or kills the boss, once the last part of a phase is destroyed.</summary>
    void CheckPhaseOver()
    {
        if (isChangingPhase || !isAllPhaseChildrenDead())
            return;
        bool isLastPhase = currentPhase >= phaseShots.Count - 1;
        if (isLastPhase)
            BossDes();
        else
            ChangePhase(currentPhase + 1);
    }
}
