namespace Vantorix.Game;

/// <summary>
/// Lets a boss chase the ship: it flies in the direction that it faces, and leaps when the ship is close in front of
/// it.
/// </summary>
public sealed class BossChase(JumpingBossMove mover)
{
    /// <summary>The boss leaps if the ship is inside this angle in front of it, in degrees.</summary>
    const float LeapViewAngle = 15;
    const float LeapSeconds = 0.5f;
    const float MaxArcHeight = 3;

    public float Speed = 1;
    public float AccelerationSeconds = 0.5f;
    public bool CanLeap;

    /// <summary>Number of leaps after which the chase ends.</summary>
    public int MaxLeaps = 2;

    /// <summary>The boss leaps if the ship is not further away than this.</summary>
    public float LeapRange = 5;
    public float LeapLength = 4;

    /// <summary>The clip of a leap. Its events call <see cref="Leap"/> and <see cref="EndLeap"/>.</summary>
    public string LeapClip = "Leap";

    float currentSpeed;
    int leapsLeft;
    Tween? accelerationTween;

    /// <summary>Whether the boss is chasing the ship.</summary>
    public bool IsActive { get; private set; }

    /// <summary>Whether the clip of a leap is playing.</summary>
    public bool IsLeaping { get; private set; }

    public void Start()
    {
        if (IsActive)
            return;
        mover.StopMoving();
        leapsLeft = MaxLeaps;
        IsActive = true;
        currentSpeed = 0;
        accelerationTween?.Stop();
        accelerationTween = Tween.Value(0, Speed, AccelerationSeconds, speed => currentSpeed = speed, mover.GameObject);
        accelerationTween.SpeedFactor = mover.TotalSpeedFactor;
    }

    /// <summary>Ends the chase, after the current leap if there is one.</summary>
    public void Stop()
    {
        if (!IsActive)
            return;
        if (IsLeaping)
        {
            leapsLeft = 0;
            return;
        }
        accelerationTween?.Stop();
        currentSpeed = 0;
        IsActive = false;
        if (mover.CurrentMove is not { IsActive: true })
            mover.StartNextMove();
    }

    /// <summary>Called in every frame.</summary>
    internal void Update()
    {
        if (!IsActive || IsLeaping)
            return;
        bool isShipAhead = GetAngleToShip() <= LeapViewAngle / 2;
        // The boss faces downwards.
        mover.Transform.Position -= mover.Transform.Up * (Time.Delta * currentSpeed * mover.TotalSpeedFactor);
        if (CanLeap && leapsLeft > 0 && isShipAhead && IsShipInLeapRange())
            PlayLeap();
    }

    /// <summary>Returns by how much the boss would have to turn to face the ship; 0 if there is none.</summary>
    float GetAngleToShip()
    {
        if (TheShip.Transform is not { } ship)
            return 0;
        float direction = PatternHelpers.GetAngle(mover.Transform, ship);
        return MathF.Abs(Angles.GetShortestTurn(mover.Transform.Rotation + 180, direction));
    }

    bool IsShipInLeapRange() =>
        TheShip.Transform is { } ship && Vector2.Distance(ship.Position, mover.Transform.Position) <= LeapRange;

    void PlayLeap()
    {
        SetLeaping(true);
        mover.Boss?.BodyAnimator?.Play(LeapClip);
    }

    /// <summary>Most of the boss's guns are silent during a leap, as they are during a jump.</summary>
    void SetLeaping(bool isOn)
    {
        IsLeaping = isOn;
        mover.Boss?.IsJumping = isOn;
    }

    /// <summary>Called by the clip of the leap when the boss takes off.</summary>
    public void Leap()
    {
        mover.IsJumpQueued = false;
        leapsLeft--;
        if (TheShip.Transform == null)
            return;
        // The steeper the leap, the higher its arc. Only a leap straight to the side is flat.
        float arcHeight = mover.Transform.Up.Y * LeapLength;
        if (arcHeight != 0 && MathF.Abs(arcHeight) < 1)
            arcHeight = MathF.Sign(arcHeight);
        mover.FlyForwardInArc(LeapLength, Math.Clamp(arcHeight, -MaxArcHeight, MaxArcHeight), LeapSeconds);
    }

    /// <summary>Called by the clip of the leap when the boss has landed, and by attacks that end early.</summary>
    public void EndLeap()
    {
        if (!IsLeaping)
            return;
        SetLeaping(false);
        SoundManager.Instance.PlayEffect("boss-lands", side: SoundManager.GetSide(mover.Transform.Position));
        if (leapsLeft < 1)
            Stop();
    }
}
