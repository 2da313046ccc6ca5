namespace Vantorix.Game;

/// <summary>Moves a boss by tweens: to its start point first, and then between random waypoints.</summary>
public class BossMove : Component
{
    /// <summary>Usual duration of a move between two waypoints.</summary>
    const float WaypointMoveSeconds = 2;

    /// <summary>Target of the first move. A boss without one never moves.</summary>
    public Transform? StartPoint;
    public bool HasStartMove = true;

    /// <summary>Seconds for the move to the start point, and for the return to it.</summary>
    public float StartMoveSeconds = 3;
    public List<Transform> Waypoints = [];

    /// <summary>Where the waypoints were at first. Later, their objects may move or disappear.</summary>
    public List<Vector2> WaypointPositions = [];
    public int LastWaypoint;

    /// <summary>Added to each waypoint.</summary>
    public Vector2 MoveOffset;

    /// <summary>Factor on the duration of moves between waypoints.</summary>
    public float WaypointDurationFactor = 1;

    /// <summary>Factor on the duration of all moves. It decreases while the boss is angry.</summary>
    public float DurationFactor = 1;
    public float BaseSpeedFactor = 1;

    /// <summary>The part of the speed factor that also affects the move that is under way.</summary>
    public float BuffSpeedFactor = 1;
    public Tween? CurrentMove;

    public float TotalSpeedFactor => BaseSpeedFactor * BuffSpeedFactor;

    public void SetBuffSpeedFactor(float factor)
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
        if (HasStartMove)
            MoveToPoint(StartPoint);
        else
            StartNextMove();
    }

    public void ReadWaypoints() => WaypointPositions = [.. Waypoints.Select(static point => point.Position)];

    /// <summary>Moves to a point other than the waypoints, and goes on from there.</summary>
    protected void MoveToPoint(Transform point)
    {
        float seconds = StartMoveSeconds * DurationFactor;
        StartMove(Transform.TweenPosition(point.Position, seconds).Ease(Ease.OutQuint));
    }

    /// <summary>Moves to a random other waypoint. If there is only one, the boss goes to that.</summary>
    public void MoveToRandomWaypoint()
    {
        int count = WaypointPositions.Count;
        if (count == 0)
            return;
        int next = 0;
        if (count > 1)
        {
            // Draws one of the other waypoints, and skips the one where the boss is.
            next = GameRandom.Range(0, count - 1);
            if (next >= LastWaypoint)
                next++;
        }
        LastWaypoint = next;
        float seconds = WaypointDurationFactor * WaypointMoveSeconds * DurationFactor;
        StartMove(Transform.TweenPosition(WaypointPositions[next] + MoveOffset, seconds).Ease(Ease.OutCubic));
    }

    /// <summary>Replaces the current move, so that only one runs at a time.</summary>
    void StartMove(Tween move)
    {
        CurrentMove?.Stop();
        CurrentMove = move.OnComplete(StartNextMove);
        move.SpeedFactor = TotalSpeedFactor;
    }

    public virtual void StartNextMove() => MoveToRandomWaypoint();
}
