namespace Vantorix.Game;

// Plays the boss's ball game: keeps the ship's front shield where the ball will arrive, with a random offset from its
// middle.
public sealed partial class PlayerBot
{
    public float PongOffsetSeconds = 1;
    public float MaxPongOffset = 1.2f;
    public float MaxPongX = 3;

    float secondsUntilPongOffset = -1;
    float currentPongOffset;

    /// <summary>Returns false if there is no ball in play.</summary>
    bool PlayPong()
    {
        if (
            PongBall.Instance is not { IsDestroyed: false, IsMoving: true } ball
            || ball.Get<PhysicsBody>() is not { } body
            || Controller.FrontShield is not { } shield
        )
            return false;
        float impactX = Math.Clamp(
            CalculateImpactX(ball.Transform.Position, NormalizeOrZero(body.Velocity), shield.Transform.Position.Y),
            -MaxPongX,
            MaxPongX
        );
        const float FollowSpeed = 3;
        bool isApproaching = body.Velocity.Y < 0;
        float haste = isApproaching ? 1 : 0.3f;
        Vector2 destination = new(impactX + currentPongOffset, ShipPosition.Y);
        ShipPosition = Vector2.Lerp(ShipPosition, destination, Math.Clamp(Time.Delta * FollowSpeed * haste, 0, 1));
        secondsUntilPongOffset -= Time.Delta;
        if (secondsUntilPongOffset <= 0)
        {
            secondsUntilPongOffset = PongOffsetSeconds;
            currentPongOffset = GameRandom.Range(-MaxPongOffset, MaxPongOffset);
        }
        return true;
    }

    /// <summary>Returns the x at which a path reaches the given height, or 0 if it never does.</summary>
    internal static float CalculateImpactX(Vector2 from, Vector2 direction, float height) =>
        direction.Y * direction.Y > 1e-4f ? from.X + direction.X * (height - from.Y) / direction.Y : 0;
}
