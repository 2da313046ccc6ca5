namespace Vantorix.Game;

/// <summary>
/// Jumps at the ship and back. Some enemies do so again and again, some when they are hit, and restless ones because
/// they have waited in the formation for too long.
/// </summary>
public sealed class ShipJump(EnemyFlight flight) : FlightMove(flight)
{
    /// <summary>A restless enemy waits with its jump while this many enemies are jumping.</summary>
    const int MaxRestlessJumps = 2;

    /// <summary>Seconds until it tries again.</summary>
    const float SecondsBeforeRetry = 1.5f;

    /// <summary>
    /// How far a restless enemy pulls back before it jumps. This shows the player which one is coming.
    /// </summary>
    const float PullBackDistance = 0.4f;
    const float PullBackSeconds = 0.45f;

    /// <summary>
    /// Factor on the duration of a restless enemy's jump. The player cannot expect it, so it comes more slowly.
    /// </summary>
    const float RestlessDurationFactor = 1.35f;

    /// <summary>Whether the next hit makes the enemy jump.</summary>
    internal bool IsWaitingForHit;

    /// <summary>Whether the enemy is jumping, or on its way back.</summary>
    internal bool IsRunning;

    /// <summary>
    /// Seconds in place between two jumps of a restless enemy. Others wait for <see
    /// cref="FlightData.SecondsBetweenJumps"/>.
    /// </summary>
    float secondsBetweenRestlessJumps;

    /// <summary>Whether the enemy jumps only because it has waited for too long.</summary>
    bool IsRestless => Data.SecondsBeforeRestlessJumps > 0 && !Data.ShouldJumpAtShip;

    /// <summary>Whether enemies do not jump yet, as in the first waves of a match.</summary>
    static bool IsDisabled =>
        BeginnerMoveLimits.Current is { } limits && !limits.CanEnemiesJumpAtShip(LevelManager.CurrentWaveNumber);

    internal void Reset(float secondsBetweenRestlessJumps)
    {
        IsRunning = false;
        IsWaitingForHit = false;
        this.secondsBetweenRestlessJumps = secondsBetweenRestlessJumps;
    }

    public override void Start()
    {
        if (IsDisabled)
            return;
        // A second jump would save a position in mid-flight as the one to return to.
        if (IsRunning || TheShip.Transform is null || !Flight.GameObject.IsActive)
            return;
        if (IsRestless && CountJumpingEnemies() >= MaxRestlessJumps)
        {
            StartLater(SecondsBeforeRetry);
            return;
        }
        Flight.ReturnPosition = Transform.LocalPosition;
        Flight.StopMove();
        IsRunning = true;
        if (!IsRestless)
        {
            JumpAtShip();
            return;
        }
        Vector2 pullBackPosition = Flight.ReturnPosition + new Vector2(0, PullBackDistance);
        Tween pullBack = Transform.TweenLocalPosition(pullBackPosition, PullBackSeconds).Ease(Ease.OutQuad);
        Flight.TrackMove(pullBack).OnComplete(JumpAtShip);
    }

    static int CountJumpingEnemies() =>
        Battlefield.Enemies.Count(static enemy => enemy.Flight is { Jump.IsRunning: true });

    void JumpAtShip()
    {
        if (TheShip.Transform is not { } ship)
        {
            Return();
            return;
        }
        float difficultySpeedUp = 0.2f * CurrentBattle.StepsAboveNormal;
        float seconds = Data.JumpSeconds * (1 + SlowdownTalents.TotalJumpSlowdown - difficultySpeedUp);
        if (IsRestless)
            seconds *= RestlessDurationFactor;
        Flight
            .TrackMove(Transform.TweenJump(ship.Position, Transform.Position.Y + 1, 1, seconds).Ease(Ease.OutSine))
            .OnComplete(Return);
    }

    void Return() => Flight.TrackMove(Transform.TweenLocalPosition(Flight.ReturnPosition, 1)).OnComplete(OnReturned);

    void OnReturned()
    {
        IsRunning = false;
        // A wave sets only one of these three.
        if (Data.ShouldJumpAtShip)
            StartLater(Data.SecondsBetweenJumps);
        if (Data.ShouldJumpWhenHit)
            IsWaitingForHit = true;
        if (Data.SecondsBeforeRestlessJumps > 0)
            StartLater(secondsBetweenRestlessJumps);
    }

    /// <summary>Jumps if the enemy was waiting for a hit.</summary>
    internal void ReactToHit()
    {
        if (!IsWaitingForHit)
            return;
        IsWaitingForHit = false;
        Start();
    }
}
