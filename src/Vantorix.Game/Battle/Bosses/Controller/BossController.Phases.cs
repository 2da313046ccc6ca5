namespace Vantorix.Game;

// The phases of the fight. Each ends when all of its parts are destroyed or its time is up.
public partial class BossController
{
    /// <summary>Index of the list with waypoints that are further apart than the usual ones.</summary>
    const int DistantWaypoints = 0;

    public List<BossPhase> Phases = [];

    /// <summary>Whether the boss moves through a larger part of the field in its last phase.</summary>
    public bool RoamsInLastPhase;

    bool isChangingPhase;

    /// <summary>The place of the current phase in <see cref="Phases"/>.</summary>
    public int PhaseIndex { get; private set; }

    /// <summary>Seconds until the time limit of the current phase; null if it has none.</summary>
    public float? PhaseSecondsLeft { get; private set; }

    public BossPhase CurrentPhase => Phases[PhaseIndex];
    public bool IsInLastPhase => PhaseIndex >= Phases.Count - 1;

    void AssignPartsToPhases()
    {
        for (int phase = 0; phase < Phases.Count; phase++)
        {
            foreach (BossPart part in Phases[phase].Parts)
            {
                part.OwnPhase = phase;
                part.IsDormant = phase > 0 && part.PhaseEndHealthFraction == 0;
            }
        }
    }

    /// <summary>
    /// Kills the remaining parts of the current phase and begins the given one, unless the boss flees or dies instead.
    /// </summary>
    public void StartPhase(int index)
    {
        // The death of the last part calls this method again.
        if (isChangingPhase || index >= Phases.Count)
            return;
        if (CanFlee && Escape?.TryBegin() == true)
            return;
        isChangingPhase = true;
        KillCurrentPhaseParts(shouldKeepOneHp: false);
        isChangingPhase = false;
        bool hasDiedWithParts = IsDying;
        if (!hasDiedWithParts)
            BeginPhase(index);
    }

    void BeginPhase(int index)
    {
        // Two bosses have no room to grow.
        if (Get<BossPair>() == null)
        {
            BulletSweep.StartAt(Transform.Position);
            Swell();
        }
        PhaseIndex = index;
        ActivateCurrentPhase();
        DisableEarlierPhases();
        Attacks.BeginPhase();
        ResetPhaseTimer();
        if (CurrentPhase.IsAngry)
            Speed.BecomeAngry();
        Get<ArmRegrowth>()?.OnLaterPhase();
        if (RoamsInLastPhase && IsInLastPhase)
            Mover?.SwitchWaypointList(DistantWaypoints);
        BodyAnimator?.SetInt("phase", index);
    }

    void ActivateCurrentPhase()
    {
        foreach (BossPart part in CurrentPhase.Parts)
        {
            part.GameObject.SetActive(true);
            part.IsDormant = false;
        }
        CurrentPhase.Objects.ForEach(static gameObject => gameObject.SetActive(true));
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
        // Revived arms keep fighting in later phases, so they must remain hittable.
        bool canPartsRevive = Get<ArmRegrowth>() != null;
        foreach (BossPhase phase in Phases.Take(PhaseIndex))
        {
            phase.Objects.ForEach(static gameObject => gameObject.SetActive(false));
            phase.Parts.FindAll(part => !canPartsRevive || part.IsDead).ForEach(static part => part.SetHittable(false));
        }
    }

    /// <summary>Takes all health from the active parts of the current phase, or all but one point each.</summary>
    public void KillCurrentPhaseParts(bool shouldKeepOneHp)
    {
        foreach (BossPart part in CurrentPhase.Parts.ToArray())
        {
            if (part.Exists() && part.GameObject.IsActive)
                part.KillOrWeaken(shouldKeepOneHp);
        }
    }

    void ResetPhaseTimer() => PhaseSecondsLeft = CurrentPhase.TimeLimit > 0 ? CurrentPhase.TimeLimit : null;

    /// <summary>Removes the time limits of all phases, including the current one.</summary>
    public void RemoveTimeLimits()
    {
        Phases.ForEach(static phase => phase.TimeLimit = 0);
        PhaseSecondsLeft = null;
    }

    void UpdatePhaseTimer()
    {
        PhaseSecondsLeft -= Time.Delta;
        if (PhaseSecondsLeft <= 0)
        {
            PhaseSecondsLeft = null;
            StartPhase(PhaseIndex + 1);
        }
    }

    /// <summary>Starts the next phase, or kills the boss, once the last part of a phase is destroyed.</summary>
    void AdvanceIfPhaseOver()
    {
        if (isChangingPhase || !CurrentPhase.AreAllPartsDead)
            return;
        if (IsInLastPhase)
            Defeat();
        else
            StartPhase(PhaseIndex + 1);
    }
}
