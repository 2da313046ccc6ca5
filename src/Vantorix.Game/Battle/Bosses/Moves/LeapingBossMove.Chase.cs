namespace Vantorix.Game;

// The boss can chase the ship: it flies where it faces, and leaps when the ship is close in front of it.
public partial class LeapingBossMove
{
    public bool IsChasing;
    public bool CanLeap;
    public bool IsLeaping;
    public float ChaseSpeed = 1;
    public float CurrentChaseSpeed;
    public float ChaseAccelerationSeconds = 0.5f;

    /// <summary>The boss leaps if the ship is inside this angle in front of it, in degrees.</summary>
    public float LeapViewAngle = 15;
    public float LeapRange = 5;
    public float LeapDistance = 4;
    public float LeapDuration = 0.5f;
    public float MaxLeapHeight = 3;
    public string LeapState = "Leap";

    /// <summary>Number of leaps after which the chase ends; 0 for no limit.</summary>
    public int LeapsPerChase = 2;
    public int LeapsLeft;

    Tween? accelerationTween;

    public void SetLeaping(bool isOn)
    {
        IsLeaping = isOn;
        if (Boss != null)
            Boss.IsJumping = isOn;
    }

    public void StartChasing()
    {
        if (IsChasing)
            return;
        StopMoving(shouldMoveOn: false);
        LeapsLeft = LeapsPerChase;
        IsChasing = true;
        CurrentChaseSpeed = 0;
        accelerationTween?.Stop();
        accelerationTween = Tween.Value(
            0,
            ChaseSpeed,
            ChaseAccelerationSeconds,
            speed => CurrentChaseSpeed = speed,
            GameObject
        );
        accelerationTween.SpeedFactor = TotalSpeedFactor;
    }

    void UpdateChase()
    {
        if (!IsChasing || IsLeaping)
            return;
        bool isShipAhead = GetAngleToShip() <= LeapViewAngle / 2;
        // The boss faces downwards.
        Transform.Position -= Transform.Up * (Time.Delta * CurrentChaseSpeed * TotalSpeedFactor);
        bool hasLeapsLeft = LeapsPerChase <= 0 || LeapsLeft >= 1;
        if (CanLeap && hasLeapsLeft && isShipAhead && IsShipInLeapRange())
            StartLeap();
    }

    /// <summary>Returns by how much the boss would have to turn to face the ship; 0 if there is none.</summary>
    float GetAngleToShip()
    {
        if (TheShip.Transform is not { } ship)
            return 0;
        float direction = PatternHelpers.GetAngle(Transform, ship);
        return MathF.Abs(Angles.GetShortestTurn(Transform.Rotation + 180, direction));
    }

    bool IsShipInLeapRange() =>
        TheShip.Transform is { } ship && Vector2.Distance(ship.Position, Transform.Position) <= LeapRange;

    public void StartLeap()
    {
        SetLeaping(true);
        Boss?.BodyAnimator?.Play(LeapState);
    }

    public void Leap()
    {
        IsJumpQueued = false;
        LeapsLeft--;
        PositionBeforeJump = Transform.LocalPosition;
        if (TheShip.Transform == null)
            return;
        // The steeper the leap, the higher its arc. Only a leap straight to the side is flat.
        float height = Transform.Up.Y * LeapDistance;
        if (height != 0 && MathF.Abs(height) < 1)
            height = MathF.Sign(height);
        StartJumpMove(LeapDistance, Math.Clamp(height, -MaxLeapHeight, MaxLeapHeight), LeapDuration);
    }

    public void EndLeap()
    {
        if (!IsLeaping)
            return;
        SetLeaping(false);
        SoundManager.Instance.PlayEffect("boss-lands", side: SoundManager.GetSide(Transform.Position));
        if (LeapsLeft < 1)
            StopChasing();
    }

    public void StopChasing()
    {
        if (!IsChasing)
            return;
        if (IsLeaping)
        {
            // The chase then ends with this leap.
            LeapsLeft = 0;
            return;
        }
        accelerationTween?.Stop();
        CurrentChaseSpeed = 0;
        IsChasing = false;
        if (CurrentMove is not { IsActive: true })
            StartNextMove();
    }
}
