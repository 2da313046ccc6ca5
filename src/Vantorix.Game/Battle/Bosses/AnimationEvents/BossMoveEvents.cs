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

    /// <summary>Position at which the sliding part is held; null when it is free.</summary>
    Vector2? heldPosition;

    /// <summary>Whether the part returns to the middle instead of following the ship.</summary>
    bool isSlidingBack;

    JumpingBossMove? Mover => Boss?.Mover;

    protected override void Wake() => SlidingPart ??= Receiver.ParentReceiver?.Get<BossMoveEvents>()?.SlidingPart;

    public void OnHoldInPlace(int isOn) => Boss?.IsHeldInPlace = isOn > 0;

    public void OnSetJumping(int isOn) => Boss?.IsJumping = isOn > 0;

    public void OnSetLeapsAllowed(int isOn) => Mover?.Chase.CanLeap = isOn > 0;

    public void OnLeap() => Mover?.Chase.Leap();

    public void OnFinishLeap() => Mover?.Chase.EndLeap();

    public void OnJumpNow() => Mover?.StopAndJump();

    public void OnJumpPrepared() => Mover?.JumpDown();

    public void OnSwitchWaypointList(int index) => Mover?.SwitchWaypointList(index);

    public void OnReturnToStart() => Mover?.ReturnToStart();

    /// <summary>Stops the current move. The boss then begins the next one.</summary>
    public void OnStopMoving() => Mover?.StopMoving(shouldMoveOn: true);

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
    public void OnSlideToShip(float seconds)
    {
        slideSeconds = seconds;
        elapsedSlideSeconds = 0;
        isSlidingBack = false;
    }

    /// <summary>Lets the sliding part return to the middle within this time; at once if it is 0.</summary>
    public void OnSlideBack(float seconds)
    {
        slideSeconds = seconds;
        elapsedSlideSeconds = 0;
        isSlidingBack = seconds > 0;
        if (isSlidingBack)
            return;
        ReleaseSlidingPart();
        SlidingPart?.LocalPosition = SlidingPart.LocalPosition with { X = 0 };
    }

    public void ReleaseSlidingPart()
    {
        heldPosition = null;
        isSlidingBack = false;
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
            elapsedSlideSeconds = 0;
            slideSeconds = 0;
            if (isSlidingBack)
                ReleaseSlidingPart();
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
