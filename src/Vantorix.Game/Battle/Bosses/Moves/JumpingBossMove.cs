namespace Vantorix.Game;

/// <summary>
/// Moves a boss that consists of parts. Instead of going to the next waypoint, it sometimes jumps down at the ship and
/// returns. Some attacks also let it chase the ship.
/// </summary>
public class JumpingBossMove : BossMove
{
    /// <summary>
    /// Seconds after which a resting boss moves again, in case the animation that should have restarted it was
    /// interrupted.
    /// </summary>
    const float MaxRestSeconds = 2;

    /// <summary>The boss does not jump if it is turned further than this from upright, in degrees.</summary>
    const float MaxJumpTilt = 30;

    /// <summary>Distance from the middle of the screen to its lower edge.</summary>
    const float HalfScreenHeight = 6.4f;

    public BossController? Boss;
    public BossTurner? Turner;

    /// <summary>Other waypoints, which the boss can use later in the fight.</summary>
    public List<WaypointList> WaypointLists = [];

    /// <summary>How often the boss has to play its main attack before it may jump.</summary>
    public int MainAttackRoundsBeforeJump = 1;

    /// <summary>Whether an animation prepares the jump and triggers it by an event.</summary>
    public bool HasJumpPreparation;
    public float JumpDuration = 1;

    /// <summary>How far below the screen's lower edge a jump ends; negative to end above it.</summary>
    public float JumpOffsetFromEdge = -2;

    /// <summary>Whether the boss goes to a waypoint as soon as no attack holds it in place any more.</summary>
    bool isMoveQueued;

    /// <summary>Whether the boss jumps as soon as its main attack allows it.</summary>
    internal bool IsJumpQueued;

    /// <summary>The jump, the return from it, or a leap of the chase.</summary>
    Tween? jumpTween;

    /// <summary>Seconds since the last move.</summary>
    float restSeconds;

    public JumpingBossMove() => Chase = new BossChase(this);

    public BossChase Chase { get; }

    public bool IsMoving => CurrentMove is { IsPlaying: true };

    /// <summary>Clips of the current phase begin with this.</summary>
    string PhasePrefix => "P" + (Boss?.PhaseIndex ?? 0);

    protected override void Update()
    {
        if (IsJumpQueued || isMoveQueued)
            StartNextMove();
        else
            MoveAfterLongRest();
        Chase.Update();
    }

    void MoveAfterLongRest()
    {
        bool isBusy =
            StartPoint == null
            || Chase.IsActive
            || CurrentMove is { IsActive: true }
            || jumpTween is { IsActive: true }
            || Boss is { IsHeldInPlace: true };
        restSeconds = isBusy ? 0 : restSeconds + Time.Delta;
        if (restSeconds > MaxRestSeconds)
            StartNextMove();
    }

    protected override void OnDisable()
    {
        CurrentMove?.Stop();
        jumpTween?.Stop();
    }

    /// <summary>
    /// Begins a jump or a move to a waypoint. If an attack is in the way, it is queued, and each frame tries again.
    /// </summary>
    public override void StartNextMove()
    {
        if (!isMoveQueued && (IsJumpQueued || WantsToJump()))
            JumpOrQueueJump();
        else
            MoveOrQueueMove();
    }

    /// <summary>Goes to a waypoint, unless an attack holds the boss in place.</summary>
    void MoveOrQueueMove()
    {
        isMoveQueued = Boss is { IsHeldInPlace: true };
        if (!isMoveQueued)
            MoveToRandomWaypoint();
    }

    bool WantsToJump()
    {
        if (Boss is not { } boss || TheShip.Transform is not { } ship)
            return false;
        bool isShipBelow = ship.Position.Y < Transform.Position.Y - 1;
        bool isUpright = MathF.Abs(Angles.GetShortestTurn(0, boss.Transform.LocalRotation)) < MaxJumpTilt;
        return isShipBelow && isUpright && boss.CurrentPhase.JumpChance > GameRandom.Fraction;
    }

    /// <summary>Jumps if the boss has played its main attack often enough and is playing it now.</summary>
    void JumpOrQueueJump()
    {
        // The boss may have lost the ability to jump while the jump was queued.
        if (Boss is { CurrentPhase.JumpChance: <= 0 })
        {
            IsJumpQueued = false;
            MoveOrQueueMove();
            return;
        }
        // "S0" is the main attack of each phase.
        bool canJumpNow =
            Boss != null
            && Boss.CurrentClipName.Contains("_S0")
            && Boss.Attacks.MainAttackRounds >= MainAttackRoundsBeforeJump;
        IsJumpQueued = !canJumpNow;
        if (canJumpNow)
            StartJump();
    }

    public void StopAndJump()
    {
        StopMoving();
        StartJump();
    }

    void StartJump()
    {
        // The clip of the preparation calls JumpDown at its end.
        if (HasJumpPreparation)
            Boss?.BodyAnimator?.Play(PhasePrefix + "_JumpPre");
        else
            JumpDown();
    }

    public void JumpDown()
    {
        IsJumpQueued = false;
        if (TheShip.Transform == null)
            return;
        Vector2 start = Transform.LocalPosition;
        // The higher the boss is, the further it jumps, and the higher its arc.
        float y = Transform.Position.Y;
        float distance = Math.Max(0, y + HalfScreenHeight + JumpOffsetFromEdge);
        FlyForwardInArc(distance, arcHeight: y + 1, JumpDuration).OnComplete(() => ReturnFromJump(start));
        Boss?.BodyAnimator?.Play(PhasePrefix + "_Jump");
    }

    /// <summary>Flies in the direction that the boss faces, which is downwards if it is upright.</summary>
    internal Tween FlyForwardInArc(float distance, float arcHeight, float seconds)
    {
        jumpTween?.Stop();
        SoundManager.Instance.PlayEffect("boss-leap", side: SoundManager.GetSide(Transform.Position));
        jumpTween = Transform
            .TweenJump(Transform.Position - Transform.Up * distance, arcHeight, 1, seconds)
            .Ease(Ease.OutSine);
        jumpTween.SpeedFactor = TotalSpeedFactor;
        return jumpTween;
    }

    void ReturnFromJump(Vector2 start)
    {
        SoundManager.Instance.PlayEffect("boss-lands", side: SoundManager.GetSide(Transform.Position));
        jumpTween = Transform.TweenLocalPosition(start, JumpDuration).OnComplete(MoveToRandomWaypoint);
        jumpTween.SpeedFactor = TotalSpeedFactor;
    }

    public void SwitchWaypointList(int index)
    {
        Waypoints = WaypointLists[index].Waypoints;
        ReadWaypoints();
    }

    public void StopMoving()
    {
        if (!IsMoving)
            return;
        CurrentMove!.Stop();
        jumpTween?.Stop();
    }

    /// <summary>Stops the current move, and starts or queues the next one.</summary>
    public void SkipMove()
    {
        if (!IsMoving)
            return;
        StopMoving();
        StartNextMove();
    }

    /// <summary>Lets a boss that was stopped move on, as soon as no attack holds it in place any more.</summary>
    public void ResumeMoving()
    {
        if (!IsMoving && !Chase.IsActive && StartPoint != null)
            isMoveQueued = true;
    }

    public void ReturnToStart()
    {
        SkipMove();
        if (StartPoint != null)
            MoveToPoint(StartPoint);
    }
}

public sealed class WaypointList
{
    public List<Transform> Waypoints = [];
}
