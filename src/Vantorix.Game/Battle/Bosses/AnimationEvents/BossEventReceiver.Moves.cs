namespace Vantorix.Game;

// Animation events that move the whole boss.
public partial class BossEventReceiver
{
    /// <summary>The object that slides sideways to follow the ship.</summary>
    public Transform? SlidingPart;

    /// <summary>World units per second.</summary>
    public float SlideSpeed = 2;

    /// <summary>Duration of the present slide; 0 or less if the part does not slide.</summary>
    public float SlideSeconds = -1;
    public float ElapsedSlideSeconds;

    /// <summary>Position at which the sliding part is held; zero when it is free.</summary>
    public Vector2 HeldPosition;

    /// <summary>Whether the part returns to the middle instead of following the ship.</summary>
    public bool IsSlidingBack;

    LeapingBossMove? Mover => Boss?.Mover;

    public void OnSetLeapsAllowed(int isOn) => Mover?.SetCanLeap(isOn > 0);

    public void OnLeap() => Mover?.Leap();

    public void OnFinishLeap() => Mover?.EndLeap();

    public void OnJumpNow() => Mover?.StopAndJump();

    public void OnJumpPrepared() => Mover?.JumpDown();

    public void OnSetStayingUpright(int isOn) => Mover?.SetKeptUpright(isOn > 0);

    public void OnSwitchWaypointList(int index) => Mover?.SwitchWaypointList(index);

    /// <summary>Stops the current move. The boss then begins the next one.</summary>
    public void OnStopMoving() => Mover?.StopMoving(shouldMoveOn: true);

    public void OnSetJumping(int isOn)
    {
        if (Boss != null)
            Boss.IsJumping = isOn > 0;
    }

    public void OnSetChasing(int isOn)
    {
        if (isOn > 0)
            Mover?.StartChasing();
        else
            Mover?.StopChasing();
    }

    public void OnSetChaseSpeed(float speed)
    {
        if (Mover is { } mover)
            mover.ChaseSpeed = speed;
    }

    public void OnStopTurningToShip()
    {
        if (Mover?.Turner is { } turner)
            turner.Enabled = false;
    }

    public void OnSetTurnSpeedFactor(float factor)
    {
        if (Mover?.Turner is { } turner)
            turner.SpeedFactor = factor;
    }

    public void OnSetMoveOffsetY(float y)
    {
        if (Boss?.BossMove is { } mover)
            mover.MoveOffset = new Vector2(0, y);
    }

    /// <summary>Lets the sliding part follow the ship for this long. It then stays where it is.</summary>
    public void OnSlideToShip(float seconds)
    {
        SlideSeconds = seconds;
        ElapsedSlideSeconds = 0;
        IsSlidingBack = false;
    }

    /// <summary>Lets the sliding part return to the middle within this time; at once if it is 0.</summary>
    public void OnSlideBack(float seconds)
    {
        SlideSeconds = seconds;
        ElapsedSlideSeconds = 0;
        IsSlidingBack = seconds > 0;
        if (IsSlidingBack)
            return;
        ReleaseSlidingPart();
        if (SlidingPart != null)
            SlidingPart.LocalPosition = SlidingPart.LocalPosition with { X = 0 };
    }

    public void ReleaseSlidingPart()
    {
        HeldPosition = Vector2.Zero;
        IsSlidingBack = false;
    }

    void UpdateSlidingPart()
    {
        if (SlidingPart == null)
            return;
        if (SlideSeconds > 0)
            MoveSlidingPart(SlidingPart);
        if (HeldPosition != Vector2.Zero)
            SlidingPart.Position = HeldPosition;
    }

    void MoveSlidingPart(Transform target)
    {
        bool isOver = ElapsedSlideSeconds > SlideSeconds;
        if (isOver)
        {
            ElapsedSlideSeconds = 0;
            SlideSeconds = 0;
            if (IsSlidingBack)
                ReleaseSlidingPart();
            return;
        }
        ElapsedSlideSeconds += Time.Delta;
        if (HeldPosition == Vector2.Zero)
            HeldPosition = target.Position;
        float targetX = IsSlidingBack ? 0 : TheShip.Transform?.Position.X ?? 0;
        float maxStep = SlideSpeed * Time.Delta;
        HeldPosition.X += Math.Clamp(targetX - HeldPosition.X, -maxStep, maxStep);
    }
}
