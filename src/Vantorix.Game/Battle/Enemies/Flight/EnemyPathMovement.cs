namespace Vantorix.Game;

/// <summary>
/// Flies an object along a series of points, either in one curve or straight from each point to the next. After a
/// curve, it can hunt the ship.
/// </summary>
public class EnemyPathMovement : Component
{
    const float ArrivalDistance = 0.05f;

    /// <summary>Chance in percent that a hunting object flies to the ship twice in a row.</summary>
    const int ShipRepeatPercent = 40;

    /// <summary>
    /// The points, relative to the place where the object appears. Only a curve can have fixed ones, if <see
    /// cref="IsCurveRelative"/> is false.
    /// </summary>
    public Vector2[] Points = [];
    public bool IsCurve;
    public bool IsCurveRelative = true;
    public float CurveSeconds;

    /// <summary>Speed of a flight that is not a curve.</summary>
    public float Speed = 1;

    /// <summary>Whether the object hunts the ship after the curve.</summary>
    public bool ShouldHuntShip;
    public float HuntFlightSeconds;

    /// <summary>The place where the object has appeared; null until <see cref="Origin"/> is asked for it.</summary>
    Vector2? origin;

    /// <summary>The point to which a straight flight leads now.</summary>
    int pointIndex;
    bool wasShipLastTarget;

    /// <summary>False for an object that does not come from a pool, until its first frame.</summary>
    bool hasBegun;
    Tween? curveTween;
    Tween? huntTween;

    /// <summary>Whether a straight flight has reached the last point.</summary>
    public bool HasStopped { get; private set; }

    Vector2 Origin => origin ??= Transform.Position;

    protected override void OnSpawned() => Begin();

    protected override void Start()
    {
        if (!hasBegun)
            Begin();
    }

    void Begin()
    {
        hasBegun = true;
        origin = null;
        wasShipLastTarget = false;
        if (Points.Length > 0 && Points[0] != Vector2.Zero)
            Transform.Position = Origin + Points[0];
        RestartPath();
    }

    /// <summary>Restarts the path from its first point.</summary>
    public void RestartPath()
    {
        CancelCalls(nameof(FlyCurve));
        pointIndex = 0;
        HasStopped = false;
        GameUtilities.KillTween(curveTween);
        GameUtilities.KillTween(huntTween);
        if (IsCurve && Points.Length > 0)
            CallLater(nameof(FlyCurve), 0);
    }

    /// <summary>Moves an object that flies straight from point to point.</summary>
    protected override void Update()
    {
        if (IsCurve || HasStopped || Points.Length == 0)
            return;
        Vector2 target = Origin + Points[pointIndex];
        bool hasArrived = Vector2.DistanceSquared(Transform.Position, target) < ArrivalDistance * ArrivalDistance;
        if (!hasArrived)
            Transform.Position = EnemyMoves.MoveTowards(Transform.Position, target, Speed * Time.Delta);
        else if (pointIndex < Points.Length - 1)
            pointIndex++;
        else
            HasStopped = true;
    }

    public void FlyCurve()
    {
        Vector2 start = IsCurveRelative ? Origin : Vector2.Zero;
        Vector2[] curve = [.. Points.Select(point => start + point)];
        curveTween = Transform.TweenPath(curve, CurveSeconds).Ease(Ease.Linear);
        if (ShouldHuntShip)
            curveTween.OnComplete(HuntShip);
    }

    /// <summary>Hunts continuously: flies to the ship, and now and then to a random place.</summary>
    public void HuntShip()
    {
        if (TheShip.Transform is null)
        {
            CallLater(nameof(HuntShip), 3);
            return;
        }
        Vector2 target = EnemyMoves.PickPointNear(EnemyMoves.PickTarget(ref wasShipLastTarget, ShipRepeatPercent));
        huntTween = EnemyMoves.TurnTowards(Transform, target, 0.3f).OnComplete(() => FlyToTarget(target));
    }

    void FlyToTarget(Vector2 target)
    {
        float seconds = Math.Max(0.1f, HuntFlightSeconds + GameRandom.Range(-0.5f, 0.5f));
        huntTween = Transform.TweenPosition(target, seconds).Ease(Ease.InOutQuad).OnComplete(HuntShip);
    }
}
