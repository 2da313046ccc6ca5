namespace Vantorix.Game;

/// <summary>
/// Flies an object along a series of points, in one curve or straight from each to the next. After a curve, it can hunt
/// the ship.
/// </summary>
public class EnemyPathMovement : Component
{
    const float ArrivalDistance = 0.05f;

    /// <summary>Chance in percent that a hunting object flies to the ship twice in a row.</summary>
    const int ShipRepeatPercent = 40;

    /// <summary>The points, relative to the place where the object appears.</summary>
    public Vector2[] Points = [];
    public bool IsCurve;

    /// <summary>Whether the points of a curve are relative. If not, they are places on the field.</summary>
    public bool IsCurveRelative = true;
    public float CurveSeconds;

    /// <summary>Speed of a flight that is not a curve.</summary>
    public float Speed = 1;
    public Vector2 OriginalPosition;
    public bool HasOriginalPosition;
    public int PointIndex;
    public bool HasStopped;

    public bool ShouldHuntShip;
    public float HuntFlightSeconds;
    public bool WasShipLastTarget;

    Tween? curveTween;
    Tween? huntTween;

    protected override void Start()
    {
        if (Points.Length == 0)
            return;
        MoveToFirstPoint();
        RestartPath();
    }

    void MoveToFirstPoint()
    {
        StoreOrigin();
        Transform.Position = OriginalPosition + Points[PointIndex];
    }

    void StoreOrigin()
    {
        if (HasOriginalPosition)
            return;
        OriginalPosition = Transform.Position;
        HasOriginalPosition = true;
    }

    protected override void OnSpawned()
    {
        HasOriginalPosition = false;
        RestartPath();
        // Start only does this for a newly created object, and one frame late.
        if (Points.Length > 0 && Points[0] != Vector2.Zero)
            MoveToFirstPoint();
    }

    /// <summary>Restarts the path from its first point.</summary>
    public void RestartPath()
    {
        CancelCalls(nameof(FlyCurve));
        PointIndex = 0;
        HasStopped = false;
        GameUtilities.KillTween(curveTween);
        GameUtilities.KillTween(huntTween);
        if (IsCurve && Points.Length > 0)
            CallLater(nameof(FlyCurve), 0);
    }

    protected override void Update()
    {
        if (IsCurve || HasStopped || Points.Length == 0)
            return;
        Vector2 target = OriginalPosition + Points[PointIndex];
        bool hasArrived = Vector2.DistanceSquared(Transform.Position, target) < ArrivalDistance * ArrivalDistance;
        if (!hasArrived)
            Transform.Position = EnemyMoves.MoveTowards(Transform.Position, target, Speed * Time.Delta);
        else if (PointIndex < Points.Length - 1)
            PointIndex++;
        else
            HasStopped = true;
    }

    public void FlyCurve()
    {
        StoreOrigin();
        Vector2 origin = IsCurveRelative ? OriginalPosition : Vector2.Zero;
        Vector2[] curve = [.. Points.Select(point => origin + point)];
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
        Vector2 target = EnemyMoves.PickPointNear(EnemyMoves.PickTarget(ref WasShipLastTarget, ShipRepeatPercent));
        huntTween = EnemyMoves.TurnTowards(Transform, target, 0.3f).OnComplete(() => FlyToTarget(target));
    }

    void FlyToTarget(Vector2 target)
    {
        float seconds = Math.Max(0.1f, HuntFlightSeconds + GameRandom.Range(-0.5f, 0.5f));
        huntTween = Transform.TweenPosition(target, seconds).Ease(Ease.InOutQuad).OnComplete(HuntShip);
    }
}
