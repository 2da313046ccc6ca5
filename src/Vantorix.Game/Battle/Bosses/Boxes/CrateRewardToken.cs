namespace Vantorix.Game;

/// <summary>
/// A reward token that flies to the ship. It is only an effect: the reward itself is credited at once.
/// </summary>
public class CrateRewardToken : Component
{
    /// <summary>Distance at which the token has reached the ship.</summary>
    const float ArrivalDistance = 0.15f;

    public SpriteRenderer IconRenderer = null!;
    public float MaxSpeed = 5;

    /// <summary>Seconds for which the token flies freely before it chases the ship.</summary>
    public float ChaseDelay = 1;
    public float GravityScale = 0.5f;
    public bool IsChasing;

    PhysicsBody body = null!;
    float currentSpeed;

    protected override void Wake() => body = Get<PhysicsBody>()!;

    protected override void OnEnable()
    {
        IsChasing = false;
        body.GravityScale = GravityScale;
        body.Velocity = Vector2.Zero;
        body.ApplyImpulse(new Vector2(GameRandom.Range(-2f, 2f), GameRandom.Range(2f, 4f)));
        CallLater(StartChasing, ChaseDelay);
    }

    protected override void OnDisable() => CancelCalls();

    void StartChasing()
    {
        IsChasing = true;
        currentSpeed = 0;
        body.GravityScale = 0;
        body.Velocity = Vector2.Zero;
    }

    protected override void Update()
    {
        if (!IsChasing || TheShip.Transform is not { } ship)
            return;
        currentSpeed = Math.Min(MaxSpeed, currentSpeed + MaxSpeed * Time.Delta);
        Vector2 toShip = ship.Position - Transform.Position;
        float distance = toShip.Length();
        if (distance < ArrivalDistance)
            Pools.Despawn(GameObject);
        else
            Transform.Position += toShip / distance * Math.Min(distance, currentSpeed * Time.Delta);
    }
}
