namespace Vantorix.Game;

/// <summary>
/// Moves a boss by tweens: first in to its start point, then from waypoint to waypoint as chance will have it, or, in the old
/// style, from side to side.
/// </summary>
public partial class BossMove : Component
{
    const float SweepTime = 3, SideTime = 1.5f;

    /// <summary>Without it the boss never moves.</summary>
    public Transform? startPoint;
    public bool hasStartMove = true;

    /// <summary>Seconds to the start point and back to it.</summary>
    public float speed;

    /// <summary>From waypoint to waypoint.</summary>
    public bool NewBossMove;
    public List<Transform> listTransform = [];

    /// <summary>The waypoints' places count as they are at first, whatever becomes of the objects.</summary>
    public bool useListVector = true;
    public List<Vector2> listvector = [];
    public int CountPoint, BeforePoint;

    /// <summary>The move's number is a speed instead of a time.</summary>
    public bool isSpeedBased;
    public float moveMult = 1, moveDurMult = 1, baseSpdMult = 1, buffedSpdMult = 1;

    // The old style: half the width of its sweep, or the corner of the square that a small boss goes round.
    public bool miniboss;
    public float countMove, x1, x2, after_x, after_y;

    /// <summary>Added to every target.</summary>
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
        (x1, x2) = (start.X + countMove, start.X - countMove);
        if (hasStartMove)
            Go(Transform.TweenPosition(start, speed * moveDurMult).Ease(Ease.OutQuint), Arrive);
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

    /// <summary>Makes it the one move under way.</summary>
    protected void Go(Tween move, Action onDone)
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

    /// <summary>On to any other waypoint. With fewer than two there is no other, and it goes to the one it has.</summary>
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
        Go(isSpeedBased ? move.SpeedBased() : move, OnCompleteMove);
    }

    public void Move()
    {
        if (miniboss)
        {
            Transform.Position = new Vector2(after_x, after_y);
            GoRound(0);
        }
        else
        {
            Go(Transform.TweenX(x1 + moveOffset.X, SweepTime * moveDurMult).Ease(Ease.Linear), () => Sweep(x2));
        }
    }

    void Sweep(float to) =>
        Go(Transform.TweenX(to + moveOffset.X, 2 * SweepTime * moveDurMult).Ease(Ease.Linear), () => Sweep(to == x1 ? x2 : x1));

    /// <summary>Right, up, left, down.</summary>
    void GoRound(int side)
    {
        float far = side < 2 ? 1 : 0, time = SideTime * moveDurMult;
        Tween leg = side % 2 == 0
            ? Transform.TweenX(after_x + far + moveOffset.X, time)
            : Transform.TweenY(after_y + far + moveOffset.Y, time);
        Go(leg.Ease(Ease.Linear), () => GoRound((side + 1) % 4));
    }
}
