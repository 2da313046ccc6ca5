namespace Vantorix.Game;

/// <summary>
/// Moves a boss by tweens. It goes to its start point first, and then to random waypoints, or from side to side if <see
/// cref="ShouldUseWaypoints"/> is off.
/// </summary>
public partial class BossMove : Component
{
    /// <summary>Time from the middle of a sweep to one of its ends.</summary>
    const float SweepSeconds = 3;
    const float SquareSize = 1;
    const float SquareSideSeconds = 1.5f;

    /// <summary>Target of the first move. A boss without one never moves.</summary>
    public Transform? StartPoint;
    public bool HasStartMove = true;

    /// <summary>Seconds for the move to the start point, and for the return to it.</summary>
    public float StartMoveSeconds;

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

    /// <summary>Whether a boss without waypoints moves along a square. If not, it sweeps from side to side.</summary>
    public bool ShouldMoveAlongSquare;

    // The lower left corner of the square.
    public float SquareX;
    public float SquareY;

    /// <summary>How far a sweep goes to each side of the start point.</summary>
    public float SweepDistance;
    public float RightX;
    public float LeftX;

    /// <summary>Added to the target of every move.</summary>
    public Vector2 MoveOffset;

    public Tween? CurrentMove;

    /// <summary>Duration of the current move, or its speed if the boss is <see cref="IsSpeedBased"/>.</summary>
    public float MoveDurationOrSpeed;
    public Vector2 MoveTarget;

    public float TotalSpeedFactor => BaseSpeedFactor * BuffSpeedFactor;

    public virtual void SetBuffSpeedFactor(float factor)
    {
        BuffSpeedFactor = factor;
        if (CurrentMove is { IsActive: true })
            CurrentMove.SpeedFactor = factor;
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
            // Draws one of the other waypoints, and skips the one where the boss is.
            next = GameRandom.Range(0, WaypointCount - 1);
            if (next >= LastWaypoint)
                next++;
        }
        LastWaypoint = next;
        MoveTarget = (AreWaypointsFixed ? FixedWaypoints[next] : Waypoints[next].Position) + MoveOffset;
        MoveDurationOrSpeed = DurationOrSpeedFactor * 2 * (IsSpeedBased ? 1 / DurationFactor : DurationFactor);
        Tween move = Transform.TweenPosition(MoveTarget, MoveDurationOrSpeed).Ease(Ease.OutCubic);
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

    /// <summary>
    /// Moves along one side of the square and continues with the next. Side 0 leads right, 1 up, 2 left and 3 down.
    /// </summary>
    void MoveAlongSquare(int side)
    {
        bool isHorizontal = side % 2 == 0;
        float distanceFromStart = side < 2 ? SquareSize : 0;
        float duration = SquareSideSeconds * DurationFactor;
        Tween move = isHorizontal
            ? Transform.TweenX(SquareX + distanceFromStart + MoveOffset.X, duration)
            : Transform.TweenY(SquareY + distanceFromStart + MoveOffset.Y, duration);
        StartMove(move.Ease(Ease.Linear), () => MoveAlongSquare((side + 1) % 4));
    }
}
