namespace Vantorix.Game;

// Animation events that move the whole boss.
public partial class BossEventReceiver
{
    /// <summary>The object that slides sideways to follow the ship.</summary>
    public Transform? SlidingPart;
    public float SlideSpeed = 2;
    public float SlideSeconds = -1;
    public float ElapsedSlideSeconds;

    /// <summary>Position at which the object is held; zero when it is free.</summary>
    public Vector2 HeldPosition;
    public bool IsSlidingBack;

    LeapingBossMove? Mover => Boss?.GetInChildren<LeapingBossMove>();

    public void OnSetLeapsAllowed(int isOn) => Mover?.SetCanLeap(isOn > 0);

    public void OnLeap() => Mover?.Leap();

    public void OnFinishLeap() => Mover?.EndLeap();

    public void OnJumpNow() => Mover?.StopAndJump();

    public void OnJumpPrepared() => Mover?.JumpDown();

    public void OnReturnToStart(int index) => Mover?.ReturnToStart(index);

    public void OnSetStayingUpright(int isOn) => Mover?.SetKeptUpright(isOn > 0);

    public void OnSwitchWaypointList(int index) => Mover?.SwitchWaypointList(index);

    public void OnStopMoving() => Mover?.StopMoving(true);

    public void OnSetJumping(int isOn)
    {
        if (Boss != null)
            Boss.IsJumping = isOn > 0;
    }

    public void OnSetChasing(int isOn)
    {
        if (isOn >= 1)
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
        if (Mover?.Turner is { } miniMove)
            miniMove.Enabled = false;
    }

    public void OnSetTurnSpeedFactor(float mult)
    {
        if (Mover?.Turner is { } miniMove)
            miniMove.SpeedFactor = mult;
    }

    public void OnSetMoveOffsetY(float y)
    {
        if (Boss?.BossMove is { } mover)
            mover.MoveOffset = new Vector2(0, y);
    }

    public void OnSlideToShip(float duration)
    {
        SlideSeconds = duration;
        ElapsedSlideSeconds = 0;
        IsSlidingBack = false;
    }

    public void OnSlideBack(float duration)
    {
        SlideSeconds = duration;
        ElapsedSlideSeconds = 0;
        IsSlidingBack = duration > 0;
        if (duration > 0)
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
        if (ElapsedSlideSeconds <= SlideSeconds)
        {
            ElapsedSlideSeconds += Time.Delta;
            if (HeldPosition == Vector2.Zero)
                HeldPosition = target.Position;
            float targetX = IsSlidingBack ? 0 : TheShip.Transform?.Position.X ?? 0;
            float maxStep = SlideSpeed * Time.Delta;
            HeldPosition.X += Math.Clamp(targetX - HeldPosition.X, -maxStep, maxStep);
            return;
        }
        ElapsedSlideSeconds = 0;
        SlideSeconds = 0;
        if (IsSlidingBack)
            ReleaseSlidingPart();
    }
}
