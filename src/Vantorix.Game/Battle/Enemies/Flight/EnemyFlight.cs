namespace Vantorix.Game;

/// <summary>
/// Flies a wave enemy into the field, and then starts the move that its wave has chosen. Registers all moves, so that
/// they slow down and stop with the enemy.
/// </summary>
public partial class EnemyFlight : Component, IHitReceiver
{
    // The moves. A wave chooses one of them for each enemy.

    /// <summary>Jumps at the ship, and back into the formation.</summary>
    public readonly ShipJump Jump;

    /// <summary>Leaves the formation for good, and flies to the ship again and again.</summary>
    public readonly ShipHunt Hunt;

    /// <summary>Leaves the formation for good, and rests near the ship after each move.</summary>
    public readonly ShipLunge Lunge;

    /// <summary>Flies past the ship and out of the field, and returns from above.</summary>
    public readonly FlyPast FlyPast;

    /// <summary>Swaps places with another enemy of the formation.</summary>
    public readonly PositionSwap Swap;

    /// <summary>Moves around a ring together with the others.</summary>
    public readonly RingMove Ring;

    /// <summary>Flies from point to point, and fires at each of them.</summary>
    public readonly WaypointTour Tour;

    public Enemy Enemy = null!;

    /// <summary>The gun that the enemy fires at each point of a tour.</summary>
    public TourEnemyGun? TourGun;

    /// <summary>Aimed gun that a <see cref="Enemy.Sniper"/> starts on arrival.</summary>
    public PatternGun? SniperGun;

    public bool CanBeStunned;

    /// <summary>Local position to return to after an attack.</summary>
    internal Vector2 ReturnPosition;

    Tween? currentMove;
    bool shouldDespawnAfterPath;

    public EnemyFlight()
    {
        Jump = new ShipJump(this);
        Hunt = new ShipHunt(this);
        Lunge = new ShipLunge(this);
        FlyPast = new FlyPast(this);
        Swap = new PositionSwap(this);
        Ring = new RingMove(this);
        Tour = new WaypointTour(this);
    }

    /// <summary>The wave's data on the current flight. It must not be changed during the flight.</summary>
    public FlightData FlightData { get; private set; } = new();

    public bool HasArrived { get; private set; }
    public bool HasCompletedPath { get; private set; }
    public float MoveSpeedFactor { get; private set; } = 1;

    /// <summary>Marks the point one unit in front of the enemy.</summary>
    public Transform? FrontPoint { get; private set; }

    protected override void Wake() => Enemy ??= Get<Enemy>()!;

    /// <param name="secondsBetweenRestlessJumps">See <see cref="ShipJump"/>.</param>
    /// <param name="shouldDespawnAfterPath">Whether the enemy only flies through the field.</param>
    public void StartFlight(
        FlightData flight,
        float secondsBetweenRestlessJumps = 0,
        bool shouldDespawnAfterPath = false
    )
    {
        Tweens.StopAll(GameObject);
        CancelCalls();
        FlightData = flight;
        this.shouldDespawnAfterPath = shouldDespawnAfterPath;
        HasArrived = false;
        HasCompletedPath = false;
        CanBeStunned = false;
        IsStunned = false;
        Jump.Reset(secondsBetweenRestlessJumps);
        FlyPast.Reset();
        Swap.Reset();
        Ring.Reset();
        Tour.Reset();
        MoveToStart();
        FrontPoint ??= new GameObject("Front", parent: Transform)
        {
            Transform = { LocalPosition = new Vector2(0, -1) },
        }.Transform;
        EnterField();
    }

    protected override void Update() => FlyPast.Update();

    /// <summary>
    /// Registers the current move, so that slow effects apply to it. A move that starts during a freeze or stun waits
    /// for its end.
    /// </summary>
    internal Tween TrackMove(Tween move)
    {
        currentMove = move;
        move.SpeedFactor = MoveSpeedFactor;
        if (IsStunned || Enemy.Status.IsFrozen)
            move.Pause();
        return move;
    }

    public void SetMoveSpeedFactor(float factor)
    {
        MoveSpeedFactor = factor;
        if (currentMove is { IsActive: true })
            currentMove.SpeedFactor = factor;
    }

    public void StopMove()
    {
        Jump.IsRunning = false;
        currentMove?.Stop();
    }

    protected override void OnDisable()
    {
        CancelCalls();
        Tweens.StopAll(GameObject);
        IsStunned = false;
        if (FlightData.IsInRing)
            Ring.Leave();
    }
}
