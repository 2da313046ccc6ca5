namespace Vantorix.Game;

/// <summary>
/// Moves a boss that consists of parts. Between waypoints it may jump down at the ship, or chase it and leap.
/// </summary>
public partial class LeapingBossMove : BossMove
{
    /// <summary>
    /// Seconds after which a resting boss moves again, in case the animation that should have restarted it was
    /// interrupted.
    /// </summary>
    const float MaxRestSeconds = 2;

    public BossController? Boss;
    public BossTurner? Turner;

    /// <summary>Other waypoints, which the boss can use later in the fight.</summary>
    public List<WaypointList> WaypointLists = [];

    /// <summary>Whether the next move has to wait, because an attack holds the boss in place.</summary>
    public bool IsMoveQueued;

    /// <summary>Seconds since the last move.</summary>
    float restSeconds;

    public bool IsMoving => CurrentMove is { IsPlaying: true };

    string PhasePrefix => "P" + (Boss?.PhaseIndex ?? 0);

    protected override void Update()
    {
        if (IsJumpQueued || IsMoveQueued)
            StartNextMove();
        else
            MoveAfterLongRest();
        UpdateChase();
    }

    void MoveAfterLongRest()
    {
        bool isBusy =
            StartPoint == null
            || IsChasing
            || CurrentMove is { IsActive: true }
            || JumpMove is { IsActive: true }
            || Boss is { IsHeldInPlace: true };
        restSeconds = isBusy ? 0 : restSeconds + Time.Delta;
        if (restSeconds > MaxRestSeconds)
            StartNextMove();
    }

    protected override void OnDisable()
    {
        CurrentMove?.Stop();
        JumpMove?.Stop();
    }

    /// <summary>Starts the next move or a jump. If neither is possible yet, it is queued.</summary>
    public override void StartNextMove()
    {
        if (!IsMoveQueued && (IsJumpQueued || WantsToJump()))
            JumpWhenIdle();
        else
            MoveWhenFree();
    }

    void MoveWhenFree()
    {
        IsMoveQueued = Boss is { IsHeldInPlace: true };
        if (!IsMoveQueued)
            MoveToRandomWaypoint();
    }

    public void SwitchWaypointList(int index)
    {
        Waypoints = WaypointLists[index].Waypoints;
        ReadWaypoints();
    }

    /// <summary>Stops the current move, and starts or queues the next one if that is wanted.</summary>
    public void StopMoving(bool shouldMoveOn)
    {
        if (!IsMoving)
            return;
        CurrentMove!.Stop();
        JumpMove?.Stop();
        if (shouldMoveOn)
            StartNextMove();
    }

    /// <summary>Starts moving again after a stop that nothing else ends.</summary>
    public void ResumeMoving()
    {
        if (!IsMoving && !IsChasing && StartPoint != null)
            IsMoveQueued = true;
    }

    public void ReturnToStart()
    {
        StopMoving(shouldMoveOn: true);
        if (StartPoint != null)
            MoveToPoint(StartPoint);
    }
}

public sealed class WaypointList
{
    public List<Transform> Waypoints = [];
}
