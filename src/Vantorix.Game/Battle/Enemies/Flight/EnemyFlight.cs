namespace Vantorix.Game;

/// <summary>Flies a wave enemy: its entry path, and its moves after arrival.</summary>
public partial class EnemyFlight : Component, IHitReceiver
{
    public TourEnemyGun? TourGun;

    /// <summary>Aimed gun that a <see cref="Enemy.Sniper"/> starts on arrival.</summary>
    public PatternGun? SniperGun;
    public Enemy Enemy = null!;

    /// <summary>The wave's data on the current flight. It must not be changed during the flight.</summary>
    public FlightData FlightData { get; private set; } = new();

    public bool ShouldDespawnAfterPath;
    public bool ShouldRepeatFlyPasts;

    /// <summary>Seconds in place between two jumps of a restless enemy.</summary>
    public float RestlessJumpDelay;

    /// <summary>Whether the next hit makes the enemy jump at the ship.</summary>
    public bool IsWaitingForHit;
    public bool CanBeStunned;
    public bool HasCompletedPath;

    /// <summary>Local position to return to after an attack.</summary>
    public Vector2 ReturnPosition;
    public float MoveSpeedFactor = 1;
    public Tween? CurrentMove;

    int clearTrailFramesLeft;

    public bool HasArrived { get; private set; }

    /// <summary>Marks the point one unit in front of the enemy.</summary>
    public Transform? FrontPoint { get; private set; }

    protected override void Wake() => Enemy ??= Get<Enemy>()!;

    /// <param name="shouldDespawnAfterPath">Whether the enemy only flies through the field.</param>
    public void StartFlight(FlightData flight, float restlessJumpDelay = 0, bool shouldDespawnAfterPath = false)
    {
        Tweens.StopAll(GameObject);
        CancelCalls();
        FlightData = flight;
        ShouldRepeatFlyPasts = flight.ShouldRepeatFlyPast;
        RestlessJumpDelay = restlessJumpDelay;
        ShouldDespawnAfterPath = shouldDespawnAfterPath;
        HasArrived = false;
        isJumping = false;
        IsWaitingForHit = false;
        HasCompletedPath = false;
        CanBeStunned = false;
        IsFlyingPast = false;
        IsStunned = false;
        IsSwapping = false;
        RingStep = 0;
        NextTourPoint = 1;
        LastPartnerIndex = -1;
        flyPastSeconds = 0;
        if (!flight.IsTeleporter && flight.EntryPoints.Length > 0)
            Transform.Position = IsCircle ? flight.EntryPoints[0] with { Y = CircleStartY } : flight.EntryPoints[0];
        FrontPoint ??= new GameObject("Front", parent: Transform)
        {
            Transform = { LocalPosition = new Vector2(0, -1) },
        }.Transform;
        EnterField();
    }

    /// <summary>
    /// Registers the current move, so that slow effects apply to it. A move that starts during a freeze or stun waits
    /// for its end.
    /// </summary>
    internal Tween TrackMove(Tween move)
    {
        CurrentMove = move;
        move.SpeedFactor = MoveSpeedFactor;
        if (IsStunned || Enemy.Status.IsFrozen)
            move.Pause();
        return move;
    }

    public void SetMoveSpeedFactor(float factor)
    {
        MoveSpeedFactor = factor;
        if (CurrentMove is { IsActive: true })
            CurrentMove.SpeedFactor = factor;
    }

    public void StopMove()
    {
        isJumping = false;
        CurrentMove?.Stop();
    }

    protected override void LateUpdate()
    {
        if (clearTrailFramesLeft <= 0)
            return;
        clearTrailFramesLeft--;
        Enemy.ElementalTrail?.Clear();
    }

    protected override void OnDisable()
    {
        CancelCalls();
        Tweens.StopAll(GameObject);
        IsStunned = false;
        if (FlightData.IsInRing)
            NamedEvents.RemoveListener(RingMoveEvent, MoveToNextSlot);
    }
}
