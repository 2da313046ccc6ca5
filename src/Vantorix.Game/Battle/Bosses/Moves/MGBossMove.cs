namespace Vantorix.Game;

/// <summary>
/// Moves a boss that consists of parts. Between waypoints it may jump down at the ship, or chase it and leap.
/// </summary>
public partial class MGBossMove : BossMove
{
    public MGBossController? owner;
    public BossMinimove? miniMove;
    public List<MGWaypointList> waypointLists = [];
    public Transform? oriPoint;
    public List<Transform> oriPoints = [];
    public bool isMoveEnabled = true;
    public bool isMoveQueued;
    public bool killAllTweensOnStop;

    /// <summary>
    /// Seconds after which a resting boss moves again, in case the animation that should have restarted it was
    /// interrupted.
    /// </summary>
    const float MaxRestSeconds = 2;
    float restSeconds;

    public bool isMoving => currentMove is { IsPlaying: true };

    string PhasePrefix => "P" + (owner?.currentPhase ?? 0);

    protected override void Update()
    {
        if (isJumpQueued || isMoveQueued || HasRestedLong())
            OnCompleteMove();
        Chase();
    }

    bool HasRestedLong()
    {
        bool isBusy =
            startPoint == null
            || isChasingPlayer
            || currentMove is { IsActive: true }
            || seqJump is { IsActive: true }
            || owner is { isUsingBeam: true };
        restSeconds = isBusy ? 0 : restSeconds + Time.Delta;
        return restSeconds > MaxRestSeconds;
    }

    protected override void OnDisable()
    {
        currentMove?.Kill();
        seqJump?.Kill();
    }

    /// <summary>Starts the next move or a jump. If neither is possible yet, it is queued.</summary>
    public override void OnCompleteMove()
    {
        if (!isMoveQueued && (isJumpQueued || WantsToJump()))
            JumpWhenIdle();
        else
            MoveWhenFree();
    }

    void MoveWhenFree()
    {
        isMoveQueued = !isMoveEnabled || owner is { isUsingBeam: true };
        if (!isMoveQueued)
            NewMove();
    }

    public void SwitchWaypointList(int index)
    {
        listTransform = waypointLists[index].waypoints;
        InitWaypoints();
    }

    public void KeepStraight(bool isOn)
    {
        if (miniMove != null)
            miniMove.keepStraight = isOn;
    }

    public void StopMoving(bool complete)
    {
        if (!isMoving)
            return;
        currentMove!.Kill();
        seqJump?.Kill();
        if (killAllTweensOnStop)
            Tweens.KillAll(GameObject);
        if (complete)
            OnCompleteMove();
    }

    /// <summary>Starts moving again after a stop that nothing else ends.</summary>
    public void ResumeMoving()
    {
        if (isMoving || isChasingPlayer || startPoint == null)
            return;
        if (NewBossMove)
            isMoveQueued = true;
        else
            Move();
    }

    public void ReturnToStart(int index)
    {
        StopMoving(true);
        Transform? target = index == 0 || oriPoints.Count == 0 ? oriPoint ?? startPoint : oriPoints[index];
        if (target == null)
            return;
        Tween move = Transform.TweenPosition(target.Position, speed * moveDurMult).Ease(Ease.OutQuint);
        StartMove(move, OnComplete_ReturnToStart);
    }

    public void OnComplete_ReturnToStart() => OnCompleteMove();
}

public sealed class MGWaypointList
{
    public List<Transform> waypoints = [];
}
