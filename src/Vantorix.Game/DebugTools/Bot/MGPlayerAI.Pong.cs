namespace Vantorix.Game;

// Plays the boss's ball game: keeps the ship's front shield where the ball will arrive, with a random offset from its
// middle.
public sealed partial class MGPlayerAI
{
    public float pong_offsetRefresh = 1;
    public float pong_offset = 1.2f;
    public float pong_limitX = 3;

    float pong_tillNextOffset = -1;
    float pong_cOffset;

    /// <summary>Returns false if there is no ball in play.</summary>
    bool PlayPong()
    {
        if (
            MGPongBall.instance is not { IsDestroyed: false, isMoving: true } ball
            || ball.Get<Body>() is not { } body
            || Ship.frontShield is not { } shield
        )
            return false;
        float impact = Math.Clamp(
            ImpactX(ball.Transform.Position, Normal(body.Velocity), shield.Transform.Position.Y),
            -pong_limitX,
            pong_limitX
        );
        const float FollowSpeed = 3;
        bool isApproaching = body.Velocity.Y < 0;
        float haste = isApproaching ? 1 : 0.3f;
        Vector2 destination = new(impact + pong_cOffset, ShipPosition.Y);
        ShipPosition = Vector2.Lerp(ShipPosition, destination, Math.Clamp(Time.Delta * FollowSpeed * haste, 0, 1));
        pong_tillNextOffset -= Time.Delta;
        if (pong_tillNextOffset <= 0)
        {
            pong_tillNextOffset = pong_offsetRefresh;
            pong_cOffset = Rng.Range(-pong_offset, pong_offset);
        }
        return true;
    }

    /// <summary>Returns the x at which a path reaches the given height, or 0 if it never does.</summary>
    internal static float ImpactX(Vector2 from, Vector2 direction, float height) =>
        direction.Y * direction.Y > 1e-4f ? from.X + direction.X * (height - from.Y) / direction.Y : 0;
}
