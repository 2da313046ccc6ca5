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
    public List<WaypointList> WaypointLists = [];

    /// <summary>Place to which <see cref="ReturnToStart"/> leads; the start point if it is missing.</summary>
    public Transform? ReturnPoint;

    /// <summary>Other places for it, by index. Entry 0 is not used, as that index means the usual place.</summary>
    public List<Transform> ReturnPoints = [];
    public bool CanMove = true;
    public bool IsMoveQueued;
    public bool ShouldKillTweensOnStop;

    float restSeconds;

    public bool IsMoving => CurrentMove is { IsPlaying: true };

    string PhasePrefix => "P" + (Boss?.CurrentPhase ?? 0);

    protected override void Update()
    {
        if (IsJumpQueued || IsMoveQueued || HasRestedLong())
            StartNextMove();
        UpdateChase();
    }

    /// <summary>Counts the seconds for which the boss has rested. Returns whether they are too many.</summary>
    bool HasRestedLong()
    {
        bool isBusy =
            StartPoint == null
            || IsChasing
            || CurrentMove is { IsActive: true }
            || JumpMove is { IsActive: true }
            || Boss is { IsHeldInPlace: true };
        restSeconds = isBusy ? 0 : restSeconds + Time.Delta;
        return restSeconds > MaxRestSeconds;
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
        IsMoveQueued = !CanMove || Boss is { IsHeldInPlace: true };
        if (!IsMoveQueued)
            MoveToRandomWaypoint();
    }

    public void SwitchWaypointList(int index)
    {
        Waypoints = WaypointLists[index].Waypoints;
        ReadWaypoints();
    }

    public void SetKeptUpright(bool isOn)
    {
        if (Turner != null)
            Turner.IsKeptUpright = isOn;
    }

    /// <summary>Stops the current move, and starts or queues the next one if that is wanted.</summary>
    public void StopMoving(bool shouldMoveOn)
    {
        if (!IsMoving)
            return;
        CurrentMove!.Stop();
        JumpMove?.Stop();
        if (ShouldKillTweensOnStop)
            Tweens.StopAll(GameObject);
        if (shouldMoveOn)
            StartNextMove();
    }

    /// <summary>Starts moving again after a stop that nothing else ends.</summary>
    public void ResumeMoving()
    {
        if (IsMoving || IsChasing || StartPoint == null)
            return;
        if (ShouldUseWaypoints)
            IsMoveQueued = true;
        else
            MoveWithoutWaypoints();
    }

    public void ReturnToStart(int index)
    {
        StopMoving(true);
        bool isUsualPlace = index == 0 || ReturnPoints.Count == 0;
        Transform? target = isUsualPlace ? ReturnPoint ?? StartPoint : ReturnPoints[index];
        if (target == null)
            return;
        Tween move = Transform.TweenPosition(target.Position, StartMoveSeconds * DurationFactor).Ease(Ease.OutQuint);
        StartMove(move, OnReturnedToStart);
    }

    public void OnReturnedToStart() => StartNextMove();
}

public sealed class WaypointList
{
    public List<Transform> Waypoints = [];
}
