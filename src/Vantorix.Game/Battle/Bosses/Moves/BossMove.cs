namespace Vantorix.Game;

/// <summary>Moves a boss by tweens: to its start point first, and then between random waypoints.</summary>
public class BossMove : Component
{
    /// <summary>Usual duration of a move between two waypoints.</summary>
    const float WaypointMoveSeconds = 2;

    /// <summary>Target of the first move. A boss without one never moves.</summary>
    public Transform? StartPoint;

    /// <summary>Whether the boss flies to the start point at first. Otherwise it is there already.</summary>
    public bool HasStartMove = true;
    public List<Transform> Waypoints = [];

    /// <summary>Added to each waypoint.</summary>
    public Vector2 MoveOffset;

    // Two things decide how long a move takes. Its duration is fixed when it begins, and a speed of 2 halves that.

    /// <summary>Seconds for the move to the start point, and for the return to it.</summary>
    public float StartMoveSeconds = 3;

    /// <summary>Factor on the duration of moves between waypoints. It belongs to the template of the boss.</summary>
    public float WaypointDurationFactor = 1;

    /// <summary>
    /// Factor on the duration of all moves. <see cref="BossSpeed"/> lowers it as the boss's animations get faster.
    /// </summary>
    public float DurationFactor = 1;

    /// <summary>How fast the boss moves for the rest of the fight, as a factor.</summary>
    public float BaseSpeedFactor = 1;

    /// <summary>Less than 1 while the boss is slowed.</summary>
    float statusSpeedFactor = 1;

    public Tween? CurrentMove;

    /// <summary>Where the waypoints were at first. Later, their objects may move or disappear.</summary>
    List<Vector2> waypointPositions = [];
    int lastWaypoint;

    public float TotalSpeedFactor => BaseSpeedFactor * statusSpeedFactor;

    /// <summary>
    /// Slows the boss, or ends that. The base factor is left out of the current move, and counts again from the next
    /// one on.
    /// </summary>
    public void SetStatusSpeedFactor(float factor)
    {
        statusSpeedFactor = factor;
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

    protected void ReadWaypoints() => waypointPositions = [.. Waypoints.Select(static point => point.Position)];

    /// <summary>Moves to a point other than the waypoints, and goes on from there.</summary>
    protected void MoveToPoint(Transform point)
    {
        float seconds = StartMoveSeconds * DurationFactor;
        StartMove(Transform.TweenPosition(point.Position, seconds).Ease(Ease.OutQuint));
    }

    /// <summary>Moves to a random other waypoint. If there is only one, the boss goes to that.</summary>
    protected void MoveToRandomWaypoint()
    {
        int count = waypointPositions.Count;
        if (count == 0)
            return;
        int next = 0;
        if (count > 1)
        {
            // Draws one of the other waypoints, and skips the one where the boss is.
            next = GameRandom.Range(0, count - 1);
            if (next >= lastWaypoint)
                next++;
        }
        lastWaypoint = next;
        float seconds = WaypointDurationFactor * WaypointMoveSeconds * DurationFactor;
        StartMove(Transform.TweenPosition(waypointPositions[next] + MoveOffset, seconds).Ease(Ease.OutCubic));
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
