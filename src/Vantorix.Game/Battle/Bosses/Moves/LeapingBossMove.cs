namespace Vantorix.Game;

/// <summary>
/// Moves a boss that consists of parts. Between waypoints it may jump down at the ship, or chase it and leap.
/// </summary>
public partial class LeapingBossMove : BossMove
{
    public BossController? Boss;
    public BossTurner? Turner;
    public List<WaypointList> WaypointLists = [];
    public Transform? ReturnPoint;
    public List<Transform> ReturnPoints = [];
    public bool CanMove = true;
    public bool IsMoveQueued;
    public bool ShouldKillTweensOnStop;

    /// <summary>
    /// Seconds after which a resting boss moves again, in case the animation that should have restarted it was
    /// interrupted.
    /// </summary>
    const float MaxRestSeconds = 2;
    float restSeconds;

    public bool IsMoving => CurrentMove is { IsPlaying: true };

    string PhasePrefix => "P" + (Boss?.CurrentPhase ?? 0);

    protected override void Update()
    {
        if (IsJumpQueued || IsMoveQueued || HasRestedLong())
            StartNextMove();
        UpdateChase();
    }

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

    public void StopMoving(bool complete)
    {
        if (!IsMoving)
            return;
        CurrentMove!.Stop();
        JumpMove?.Stop();
        if (ShouldKillTweensOnStop)
            Tweens.StopAll(GameObject);
        if (complete)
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
        Transform? target = index == 0 || ReturnPoints.Count == 0 ? ReturnPoint ?? StartPoint : ReturnPoints[index];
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
