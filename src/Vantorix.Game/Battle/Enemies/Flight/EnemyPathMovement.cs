namespace Vantorix.Game;

/// <summary>
/// Moves an object along points, straight or in a curve, after which it may jump at the ship or hunt it.
/// </summary>
public partial class EnemyPathMovement : Component, IHitReceiver
{
    const float ArrivalDistance = 0.05f;
    const int EndlessLoops = 1000;

    public float SpeedFactor = 1;

    /// <summary>Whether each pass of a looping curve starts from the object's current position.</summary>
    public bool ShouldLoopFromCurrentPosition;

    /// <summary>Whether curve points are relative to the object's original position.</summary>
    public bool IsCurveRelative = true;
    public bool ShouldStartAtOwnPosition;

    /// <summary>Whether to fly one path through all points instead of moving from point to point.</summary>
    public bool IsCurve;
    public bool IsLooping = true;
    public Vector2[] Points = [];
    public Vector2[] CurvePoints = [];

    /// <summary>Whether the object turns in the direction of its path.</summary>
    public bool ShouldFacePath;
    public PathKind CurveKind = PathKind.CatmullRom;
    public float CurveSeconds;
    public float Speed = 1;
    public Vector2 OriginalPosition;
    public bool HasOriginalPosition;
    public int PointIndex;
    public bool ShouldStopAtEnd;
    public bool HasStopped;
    public float StartDelay;
    public bool ShouldJumpAtShip;
    public float JumpDelay;
    public bool ShouldRepeatJump;
    public float JumpDuration = 3;
    public bool ShouldJumpWhenHit;
    public bool IsWaitingForHit;
    public bool ShouldHuntShip;

    /// <summary>Chance in percent that a hunting object flies to the ship twice in a row.</summary>
    public int ShipRepeatPercent = 40;
    public bool WasShipLastTarget;
    public float HuntFlightSeconds;
    public bool IsHuntSmooth;
    public Vector2 ReturnPosition;

    Tween? curveTween;
    Tween? huntTween;
    Tween? returnTween;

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
        if (!ShouldStartAtOwnPosition)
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
        GameUtilities.KillTween(returnTween);
        if (IsCurve && Points.Length > 0)
            CallLater(nameof(FlyCurve), StartDelay);
    }

    protected override void Update()
    {
        if (HasStopped || Points.Length == 0)
            return;
        if (StartDelay > 0)
        {
            StartDelay -= Time.Delta;
            return;
        }
        Vector2 target = OriginalPosition + Points[PointIndex];
        Vector2 toTarget = target - Transform.Position;
        if (toTarget.LengthSquared() < ArrivalDistance * ArrivalDistance)
            TakeNextPoint();
        else if (!IsCurve)
            Transform.Position = EnemyMoves.MoveTowards(Transform.Position, target, Speed * SpeedFactor * Time.Delta);
    }

    void TakeNextPoint()
    {
        if (PointIndex < Points.Length - 1)
        {
            PointIndex++;
            return;
        }
        if (IsLooping)
            PointIndex = 0;
        HasStopped = !IsLooping || ShouldStopAtEnd;
        if (ShouldJumpAtShip)
            CallLater(nameof(JumpAtShip), JumpDelay);
    }

    public void FlyCurve()
    {
        StoreOrigin();
        CurvePoints = [.. Points.Select(point => IsCurveRelative ? OriginalPosition + point : point)];
        curveTween = Transform.TweenPath(CurvePoints, CurveSeconds, CurveKind, ShouldFacePath).Ease(Ease.Linear);
        if (!IsLooping)
            curveTween.OnComplete(OnCurveEnd);
        else if (ShouldLoopFromCurrentPosition)
            curveTween.OnComplete(FlyCurve);
        else
            curveTween.Loops(EndlessLoops).OnComplete(OnCurveEnd);
    }

    public void OnCurveEnd()
    {
        if (ShouldHuntShip)
            HuntShip();
        if (ShouldJumpWhenHit)
            IsWaitingForHit = true;
    }

    protected override void OnContactBegin(Contact contact) => OnGetHit(contact.Object);

    public void OnGetHit(GameObject other)
    {
        if (!IsWaitingForHit || other.Tag != "bull")
            return;
        IsWaitingForHit = false;
        ShouldJumpAtShip = true;
        JumpAtShip();
    }

    public void JumpAtShip()
    {
        if (!ShouldJumpAtShip || TheShip.Transform is not { } ship)
            return;
        ReturnPosition = Transform.LocalPosition;
        Transform
            .TweenJump(ship.Position, Transform.Position.Y + 1, 1, JumpDuration)
            .Ease(Ease.OutSine)
            .OnComplete(ReturnFromJump);
    }

    public void ReturnFromJump()
    {
        returnTween = Transform.TweenLocalPosition(ReturnPosition, 1).OnComplete(OnReturned);
        if (ShouldRepeatJump)
            CallLater(nameof(JumpAtShip), JumpDelay);
    }

    public void OnReturned()
    {
        if (ShouldJumpWhenHit)
            IsWaitingForHit = true;
    }

    public void HuntShip()
    {
        if (TheShip.Transform is null)
        {
            CallLater(nameof(HuntShip), 3);
            return;
        }
        Vector2 target = EnemyMoves.HuntTarget(PickHuntPosition());
        huntTween = EnemyMoves.TurnFront(Transform, target, 0.3f).OnComplete(() => FlyToPrey(target));
    }

    void FlyToPrey(Vector2 target)
    {
        float seconds = Math.Max(0.1f, HuntFlightSeconds + GameRandom.Range(-0.5f, 0.5f));
        Ease ease = IsHuntSmooth ? Ease.InOutQuad : Ease.Linear;
        huntTween = Transform.TweenPosition(target, seconds).Ease(ease).OnComplete(HuntShip);
    }

    public Vector2 PickHuntPosition() => EnemyMoves.PickHuntPosition(ref WasShipLastTarget, ShipRepeatPercent);
}
