namespace Vantorix.Game;

/// <summary>
/// Moves a boss by tweens. It goes to its start point first, and then to random waypoints, or from side to side if <see
/// cref="ShouldUseWaypoints"/> is off.
/// </summary>
public partial class BossMove : Component
{
    const float SweepSeconds = 3;
    const float SquareSideSeconds = 1.5f;

    /// <summary>Target of the first move. A boss without one never moves.</summary>
    public Transform? StartPoint;
    public bool HasStartMove = true;

    /// <summary>Seconds for the move to the start point, and for the return to it.</summary>
    public float StartMoveSeconds;

    /// <summary>Whether the boss moves between waypoints.</summary>
    public bool ShouldUseWaypoints;
    public List<Transform> Waypoints = [];

    /// <summary>Whether to use the waypoints' initial positions, even if their objects move or disappear.</summary>
    public bool AreWaypointsFixed = true;
    public List<Vector2> FixedWaypoints = [];
    public int WaypointCount;
    public int LastWaypoint;

    /// <summary>Whether <see cref="DurationOrSpeedFactor"/> sets the speed of a move instead of its duration.</summary>
    public bool IsSpeedBased;
    public float DurationOrSpeedFactor = 1;
    public float DurationFactor = 1;
    public float BaseSpeedFactor = 1;
    public float BuffSpeedFactor = 1;

    // Only used without waypoints: whether the boss goes round a square that begins at SquareX and SquareY, or moves by
    // countMove to each side.
    public bool ShouldMoveAlongSquare;
    public float SweepDistance;
    public float RightX;
    public float LeftX;
    public float SquareX;
    public float SquareY;

    /// <summary>Added to the target of every move.</summary>
    public Vector2 MoveOffset;

    public Tween? CurrentMove;
    public float MoveDuration;
    public Vector2 MoveTarget;

    public float TotalSpeedFactor => BaseSpeedFactor * BuffSpeedFactor;

    public virtual void SetBuffSpeedFactor(float spdMult)
    {
        BuffSpeedFactor = spdMult;
        if (CurrentMove is { IsActive: true })
            CurrentMove.SpeedFactor = spdMult;
    }

    protected override void Start()
    {
        ReadWaypoints();
        if (StartPoint == null)
            return;
        if (StartMoveSeconds == 0)
            StartMoveSeconds = 3;
        Vector2 start = StartPoint.Position;
        RightX = start.X + SweepDistance;
        LeftX = start.X - SweepDistance;
        if (HasStartMove)
            StartMove(Transform.TweenPosition(start, StartMoveSeconds * DurationFactor).Ease(Ease.OutQuint), OnArrived);
        else
            OnArrived();
    }

    void OnArrived()
    {
        if (ShouldUseWaypoints)
            StartNextMove();
        else
            MoveWithoutWaypoints();
    }

    /// <summary>Replaces the current move, so that only one runs at a time.</summary>
    protected void StartMove(Tween move, Action onDone)
    {
        CurrentMove?.Stop();
        CurrentMove = move.OnComplete(onDone);
        move.SpeedFactor = TotalSpeedFactor;
    }

    public void ReadWaypoints()
    {
        WaypointCount = Waypoints.Count;
        if (AreWaypointsFixed)
            FixedWaypoints = [.. Waypoints.Select(static point => point.Position)];
    }

    public virtual void StartNextMove() => MoveToRandomWaypoint();

    /// <summary>Moves to a random other waypoint. If there is only one, the boss goes to that.</summary>
    public void MoveToRandomWaypoint()
    {
        if (WaypointCount == 0)
            return;
        int next = 0;
        if (WaypointCount > 1)
        {
            next = GameRandom.Range(0, WaypointCount - 1);
            if (next >= LastWaypoint)
                next++;
        }
        LastWaypoint = next;
        MoveTarget = (AreWaypointsFixed ? FixedWaypoints[next] : Waypoints[next].Position) + MoveOffset;
        MoveDuration = DurationOrSpeedFactor * 2 * (IsSpeedBased ? 1 / DurationFactor : DurationFactor);
        Tween move = Transform.TweenPosition(MoveTarget, MoveDuration).Ease(Ease.OutCubic);
        StartMove(IsSpeedBased ? move.SpeedBased() : move, StartNextMove);
    }

    public void MoveWithoutWaypoints()
    {
        if (ShouldMoveAlongSquare)
        {
            Transform.Position = new Vector2(SquareX, SquareY);
            MoveAlongSquare(0);
        }
        else
        {
            Tween move = Transform.TweenX(RightX + MoveOffset.X, SweepSeconds * DurationFactor).Ease(Ease.Linear);
            StartMove(move, () => SweepTo(LeftX));
        }
    }

    void SweepTo(float targetX)
    {
        Tween move = Transform.TweenX(targetX + MoveOffset.X, 2 * SweepSeconds * DurationFactor).Ease(Ease.Linear);
        StartMove(move, () => SweepTo(targetX == RightX ? LeftX : RightX));
    }

    /// <summary>Moves along one side of a square and continues with the next: right, up, left, down.</summary>
    void MoveAlongSquare(int side)
    {
        float distance = side < 2 ? 1 : 0;
        float duration = SquareSideSeconds * DurationFactor;
        Tween move =
            side % 2 == 0
                ? Transform.TweenX(SquareX + distance + MoveOffset.X, duration)
                : Transform.TweenY(SquareY + distance + MoveOffset.Y, duration);
        StartMove(move.Ease(Ease.Linear), () => MoveAlongSquare((side + 1) % 4));
    }
}
