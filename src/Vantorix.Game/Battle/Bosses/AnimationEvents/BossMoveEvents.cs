namespace Vantorix.Game;

/// <summary>Receives the animation events that move a boss, turn it or let it jump.</summary>
public sealed class BossMoveEvents : BossEvents
{
    /// <summary>The object that slides sideways to follow the ship.</summary>
    public Transform? SlidingPart;

    /// <summary>World units per second.</summary>
    public float SlideSpeed = 2;

    /// <summary>Duration of the present slide; 0 or less if the part does not slide.</summary>
    float slideSeconds;
    float elapsedSlideSeconds;

    /// <summary>Whether the part returns to the middle instead of following the ship.</summary>
    bool isSlidingBack;

    /// <summary>
    /// Position at which the sliding part is held, also after the slide; null while it moves with the boss.
    /// </summary>
    Vector2? heldPosition;

    JumpingBossMove? Mover => Boss?.Mover;

    protected override void Wake() => SlidingPart ??= Receiver.ParentReceiver?.Get<BossMoveEvents>()?.SlidingPart;

    public void OnHoldInPlace(int isOn) => Boss?.IsHeldInPlace = isOn > 0;

    public void OnSetJumping(int isOn) => Boss?.IsJumping = isOn > 0;

    public void OnSetLeapsAllowed(int isOn) => Mover?.Chase.CanLeap = isOn > 0;

    /// <summary>Called by the clip of a leap when the boss takes off. It leaps while it chases the ship.</summary>
    public void OnLeap() => Mover?.Chase.Leap();

    /// <summary>Called by the clip of a leap when the boss has landed.</summary>
    public void OnFinishLeap() => Mover?.Chase.EndLeap();

    /// <summary>Lets the boss jump down at the ship and return, after its preparation if it has one.</summary>
    public void OnJumpNow() => Mover?.StopAndJump();

    /// <summary>Called at the end of the clip that prepares a jump.</summary>
    public void OnJumpPrepared() => Mover?.JumpDown();

    public void OnSwitchWaypointList(int index) => Mover?.SwitchWaypointList(index);

    public void OnReturnToStart() => Mover?.ReturnToStart();

    /// <summary>Ends the current move early. The boss then begins the next one.</summary>
    public void OnSkipMove() => Mover?.SkipMove();

    public void OnSetChasing(int isOn)
    {
        if (isOn > 0)
            Mover?.Chase.Start();
        else
            Mover?.Chase.Stop();
    }

    public void OnSetChaseSpeed(float speed) => Mover?.Chase.Speed = speed;

    public void OnSetStayingUpright(int isOn) => Mover?.Turner?.IsKeptUpright = isOn > 0;

    public void OnStopTurningToShip() => Mover?.Turner?.Enabled = false;

    public void OnSetTurnSpeedFactor(float factor) => Mover?.Turner?.SpeedFactor = factor;

    public void OnSetMoveOffsetY(float y) => Boss?.BossMove?.MoveOffset = new Vector2(0, y);

    /// <summary>Lets the sliding part follow the ship for this long. It then stays where it is.</summary>
    public void OnSlideToShip(float seconds) => StartSlide(seconds, isBack: false);

    /// <summary>
    /// Lets the sliding part return to the middle for this long, and then move with the boss again; at once if it is 0.
    /// </summary>
    public void OnSlideBack(float seconds)
    {
        StartSlide(seconds, isBack: true);
        if (seconds > 0)
            return;
        heldPosition = null;
        SlidingPart?.LocalPosition = SlidingPart.LocalPosition with { X = 0 };
    }

    void StartSlide(float seconds, bool isBack)
    {
        slideSeconds = seconds;
        elapsedSlideSeconds = 0;
        isSlidingBack = isBack;
    }

    protected override void Update()
    {
        if (SlidingPart == null)
            return;
        if (slideSeconds > 0)
            Slide(SlidingPart);
        if (heldPosition is { } position)
            SlidingPart.Position = position;
    }

    void Slide(Transform part)
    {
        if (elapsedSlideSeconds > slideSeconds)
        {
            slideSeconds = 0;
            if (isSlidingBack)
                heldPosition = null;
            return;
        }
        elapsedSlideSeconds += Time.Delta;
        Vector2 position = heldPosition ?? part.Position;
        float targetX = isSlidingBack ? 0 : TheShip.Transform?.Position.X ?? 0;
        float maxStep = SlideSpeed * Time.Delta;
        position.X += Math.Clamp(targetX - position.X, -maxStep, maxStep);
        heldPosition = position;
    }
}
