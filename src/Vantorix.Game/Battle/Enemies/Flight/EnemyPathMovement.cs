namespace Vantorix.Game;

/// <summary>
/// Moves an object along points, straight or in a curve, after which it may jump at the ship or hunt it.
/// </summary>
public partial class EnemyPathMovement : Component, IHitReceiver
{
    const float ArrivalDistance = 0.05f;
    const int Endless = 1000;

    public float speedMult = 1;

    /// <summary>Whether each pass of a looping curve starts from the object's current position.</summary>
    public bool curveLoopFromCurrent;

    /// <summary>Whether curve points are relative to the object's original position.</summary>
    public bool useOriPosWithCurve = true;
    public bool dynamicStartPoint;

    /// <summary>Whether to fly one path through all points instead of moving from point to point.</summary>
    public bool curvePath;
    public bool LoopPath = true;
    public Vector2[] paths = [];
    public Vector2[] pathCurves = [];

    /// <summary>Whether the object turns in the direction of its path.</summary>
    public bool pm;
    public PathKind pt = PathKind.CatmullRom;
    public float durationMove;
    public float speed = 1;
    public Vector2 originalPosition;
    public bool originalPositionSet;
    public int pointIndex;
    public bool stopEnd;
    public bool dontMove;
    public float delayTimeStart;
    public bool jumpToChar;
    public float delayJump;
    public bool loopJump;
    public float jumpDuration = 3;
    public bool hitToFly;
    public bool checkHit;
    public bool moveToChar;
    public int rateLookatChar = 40;
    public bool lastLookatChar;
    public float timeMoveToChar;
    public bool newType;
    public Vector2 localPos;

    Tween? curveTween;
    Tween? huntTween;
    Tween? returnTween;

    protected override void Start()
    {
        if (paths.Length == 0)
            return;
        MoveToFirstPoint();
        ReinitStartPoint();
    }

    void MoveToFirstPoint()
    {
        StoreOrigin();
        if (!dynamicStartPoint)
            Transform.Position = originalPosition + paths[pointIndex];
    }

    void StoreOrigin()
    {
        if (!originalPositionSet)
        {
            originalPosition = Transform.Position;
            originalPositionSet = true;
        }
    }

    protected override void OnSpawned()
    {
        originalPositionSet = false;
        ReinitStartPoint();
        // Start only does this for a newly created object, and one frame late.
        if (paths.Length > 0 && paths[0] != Vector2.Zero)
            MoveToFirstPoint();
    }

    /// <summary>Restarts the path from its first point.</summary>
    public void ReinitStartPoint()
    {
        CancelInvoke(nameof(MoveCurvePath));
        pointIndex = 0;
        dontMove = false;
        MGUtils.KillTween(curveTween);
        MGUtils.KillTween(huntTween);
        MGUtils.KillTween(returnTween);
        if (curvePath && paths.Length > 0)
            Invoke(nameof(MoveCurvePath), delayTimeStart);
    }

    protected override void Update()
    {
        if (dontMove || paths.Length == 0)
            return;
        if (delayTimeStart > 0)
        {
            delayTimeStart -= Time.Delta;
            return;
        }
        Vector2 target = originalPosition + paths[pointIndex];
        Vector2 toTarget = target - Transform.Position;
        if (toTarget.LengthSquared() < ArrivalDistance * ArrivalDistance)
            TakeNextPoint();
        else if (!curvePath)
            Transform.Position = EnemyMoves.MoveTowards(Transform.Position, target, speed * speedMult * Time.Delta);
    }

    void TakeNextPoint()
    {
        if (pointIndex < paths.Length - 1)
        {
            pointIndex++;
            return;
        }
        if (LoopPath)
            pointIndex = 0;
        else
            dontMove = true;
        if (stopEnd)
            dontMove = true;
        if (jumpToChar)
            Invoke(nameof(Jump), delayJump);
    }

    public void MoveCurvePath()
    {
        StoreOrigin();
        pathCurves = [.. paths.Select(point => useOriPosWithCurve ? originalPosition + point : point)];
        curveTween = Transform.TweenPath(pathCurves, durationMove, pt, pm).Ease(Ease.Linear);
        if (!LoopPath)
            curveTween.OnComplete(Jump2);
        else if (curveLoopFromCurrent)
            curveTween.OnComplete(MoveCurvePath);
        else
            curveTween.Loops(Endless).OnComplete(Jump2);
    }

    public void Jump2()
    {
        if (moveToChar)
            MoveToChar();
        if (hitToFly)
            checkHit = true;
    }

    protected override void OnContactBegin(Contact contact) => OnGetHit(contact.Object);

    public void OnGetHit(GameObject other)
    {
        if (!checkHit || other.Tag != "bull")
            return;
        checkHit = false;
        jumpToChar = true;
        Jump();
    }

    public void Jump()
    {
        if (!jumpToChar || TheShip.Transform is not { } ship)
            return;
        localPos = Transform.LocalPosition;
        Transform
            .TweenJump(ship.Position, Transform.Position.Y + 1, 1, jumpDuration)
            .Ease(Ease.OutSine)
            .OnComplete(EndJump);
    }

    public void EndJump()
    {
        returnTween = Transform.TweenLocalPosition(localPos, 1).OnComplete(EndMoveLocal);
        if (loopJump)
            Invoke(nameof(Jump), delayJump);
    }

    public void EndMoveLocal()
    {
        if (hitToFly)
            checkHit = true;
    }

    public void MoveToChar()
    {
        if (TheShip.Transform is null)
        {
            Invoke(nameof(MoveToChar), 3);
            return;
        }
        Vector2 target = EnemyMoves.HuntTarget(CheckInsideCamera());
        huntTween = EnemyMoves.TurnFront(Transform, target, 0.3f).OnComplete(() => FlyToPrey(target));
    }

    void FlyToPrey(Vector2 target)
    {
        float seconds = Math.Max(0.1f, timeMoveToChar + Rng.Range(-0.5f, 0.5f));
        Ease ease = newType ? Ease.InOutQuad : Ease.Linear;
        huntTween = Transform.TweenPosition(target, seconds).Ease(ease).OnComplete(MoveToChar);
    }

    public Vector2 CheckInsideCamera() => EnemyMoves.PickHuntPosition(ref lastLookatChar, rateLookatChar);
}
