namespace Vantorix.Game;

/// <summary>
/// Moves a boss by tweens. It goes to its start point first, and then to random waypoints, or from side to side if <see
/// cref="NewBossMove"/> is off.
/// </summary>
public partial class BossMove : Component
{
    const float SweepTime = 3;
    const float SideTime = 1.5f;

    /// <summary>Target of the first move. A boss without one never moves.</summary>
    public Transform? startPoint;
    public bool hasStartMove = true;

    /// <summary>Seconds for the move to the start point, and for the return to it.</summary>
    public float speed;

    /// <summary>Whether the boss moves between waypoints.</summary>
    public bool NewBossMove;
    public List<Transform> listTransform = [];

    /// <summary>Whether to use the waypoints' initial positions, even if their objects move or disappear.</summary>
    public bool useListVector = true;
    public List<Vector2> listvector = [];
    public int CountPoint;
    public int BeforePoint;

    /// <summary>Whether <see cref="moveMult"/> sets the speed of a move instead of its duration.</summary>
    public bool isSpeedBased;
    public float moveMult = 1;
    public float moveDurMult = 1;
    public float baseSpdMult = 1;
    public float buffedSpdMult = 1;

    // Only used without waypoints: whether the boss goes round a square that begins at after_x and after_y, or moves by
    // countMove to each side.
    public bool miniboss;
    public float countMove;
    public float x1;
    public float x2;
    public float after_x;
    public float after_y;

    /// <summary>Added to the target of every move.</summary>
    public Vector2 moveOffset;

    public Tween? currentMove;
    public float moveDur;
    public Vector2 targetMovePos;

    public float moveSpdMult => baseSpdMult * buffedSpdMult;

    public virtual void SetMoveSpeedMult(float spdMult)
    {
        buffedSpdMult = spdMult;
        if (currentMove is { IsActive: true })
            currentMove.TimeScale = spdMult;
    }

    protected override void Start()
    {
        InitWaypoints();
        if (startPoint == null)
            return;
        if (speed == 0)
            speed = 3;
        Vector2 start = startPoint.Position;
        x1 = start.X + countMove;
        x2 = start.X - countMove;
        if (hasStartMove)
            StartMove(Transform.TweenPosition(start, speed * moveDurMult).Ease(Ease.OutQuint), Arrive);
        else
            Arrive();
    }

    void Arrive()
    {
        if (NewBossMove)
            OnCompleteMove();
        else
            Move();
    }

    /// <summary>Replaces the current move, so that only one runs at a time.</summary>
    protected void StartMove(Tween move, Action onDone)
    {
        currentMove?.Kill();
        currentMove = move.OnComplete(onDone);
        move.TimeScale = moveSpdMult;
    }

    public void InitWaypoints()
    {
        CountPoint = listTransform.Count;
        if (useListVector)
            listvector = [.. listTransform.Select(static point => point.Position)];
    }

    public virtual void OnCompleteMove() => NewMove();

    /// <summary>Moves to a random other waypoint. If there is only one, the boss goes to that.</summary>
    public void NewMove()
    {
        if (CountPoint == 0)
            return;
        int next = 0;
        if (CountPoint > 1)
        {
            next = Rng.Range(0, CountPoint - 1);
            if (next >= BeforePoint)
                next++;
        }
        BeforePoint = next;
        targetMovePos = (useListVector ? listvector[next] : listTransform[next].Position) + moveOffset;
        moveDur = moveMult * 2 * (isSpeedBased ? 1 / moveDurMult : moveDurMult);
        Tween move = Transform.TweenPosition(targetMovePos, moveDur).Ease(Ease.OutCubic);
        StartMove(isSpeedBased ? move.SpeedBased() : move, OnCompleteMove);
    }

    public void Move()
    {
        if (miniboss)
        {
            Transform.Position = new Vector2(after_x, after_y);
            MoveAlongSquare(0);
        }
        else
        {
            Tween move = Transform.TweenX(x1 + moveOffset.X, SweepTime * moveDurMult).Ease(Ease.Linear);
            StartMove(move, () => Sweep(x2));
        }
    }

    void Sweep(float targetX)
    {
        Tween move = Transform.TweenX(targetX + moveOffset.X, 2 * SweepTime * moveDurMult).Ease(Ease.Linear);
        StartMove(move, () => Sweep(targetX == x1 ? x2 : x1));
    }

    /// <summary>Moves along one side of a square and continues with the next: right, up, left, down.</summary>
    void MoveAlongSquare(int side)
    {
        float distance = side < 2 ? 1 : 0;
        float duration = SideTime * moveDurMult;
        Tween move =
            side % 2 == 0
                ? Transform.TweenX(after_x + distance + moveOffset.X, duration)
                : Transform.TweenY(after_y + distance + moveOffset.Y, duration);
        StartMove(move.Ease(Ease.Linear), () => MoveAlongSquare((side + 1) % 4));
    }
}
