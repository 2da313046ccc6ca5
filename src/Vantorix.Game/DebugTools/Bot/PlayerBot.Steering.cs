namespace Vantorix.Game;

// Moves the ship towards the planned position and around anything in the way.
public sealed partial class PlayerBot
{
    const float LookAheadSeconds = 0.6f;

    /// <summary>Radius to keep clear around the ship.</summary>
    const float ShipRadius = 0.33f;

    /// <summary>Cost of each second by which a hit comes before the end of <see cref="LookAheadSeconds"/>.</summary>
    const float HitCost = 60;

    /// <summary>Cost of each unit by which the ship enters the strip along the edge of the field.</summary>
    const float EdgeCost = 3;

    /// <summary>Width of the strip along the edge of the field.</summary>
    const float EdgeWidth = 0.5f;

    /// <summary>Cost of each unit per second by which a velocity differs from the planned one.</summary>
    const float DetourCost = 0.1f;

    /// <summary>Seconds to look ahead for the edge of the field.</summary>
    const float EdgeLookAheadSeconds = 0.15f;

    /// <summary>Share of the bot's speed at which it evades.</summary>
    const float EvadeSpeedFactor = 0.6f;

    const int DirectionCount = 24;

    static readonly Vector2[] Directions =
    [
        .. Enumerable.Range(0, DirectionCount).Select(static i => Angles.ToDirection(i * 360f / DirectionCount)),
    ];
    static readonly float[] SpeedFactors = [0.35f, 1];

    /// <summary>
    /// Returns the ship's new velocity. Like a human hand, it cannot start, stop or turn at once, and slows down before
    /// it arrives.
    /// </summary>
    Vector2 Steer()
    {
        Vector2 toTarget = Destination - ShipPosition + ShakeOffset;
        float speed = ShouldStayClose ? (MinSpeed + MaxSpeed) / 2 : MinSpeed + (MaxSpeed - MinSpeed) * blockedRatio;
        Vector2 newVelocity = NormalizeOrZero(toTarget) * Math.Min(speed, toTarget.Length() * SpeedPerDistance);
        if (!CanIgnoreDangers && !ShouldStayClose)
            newVelocity = FindSafestVelocity(newVelocity, speed);
        Vector2 change = newVelocity - velocity;
        float maxChange = MaxAcceleration * Time.Delta;
        if (change.Length() > maxChange)
            change = NormalizeOrZero(change) * maxChange;
        velocity += change;
        return velocity;
    }

    /// <summary>A quick movement from side to side, which removes acid from the ship.</summary>
    static Vector2 ShakeOffset
    {
        get
        {
            if (PlayerShip.Instance.Acid.Amount < 0.15f)
                return Vector2.Zero;
            bool isRightTurn = Math.Sin(Time.Now * 22) > 0;
            return new Vector2(isRightTurn ? 2 : -2, 0);
        }
    }

    Vector2 FindSafestVelocity(Vector2 planned, float speed)
    {
        Vector2 best = planned;
        float lowestCost = CalculateCost(planned, planned);
        if (lowestCost <= 0)
            return planned;
        Try(Vector2.Zero);
        foreach (Vector2 direction in Directions)
        {
            foreach (float factor in SpeedFactors)
                Try(direction * factor * speed * EvadeSpeedFactor);
        }
        return best;

        void Try(Vector2 candidate)
        {
            float cost = CalculateCost(candidate, planned);
            if (cost < lowestCost)
            {
                best = candidate;
                lowestCost = cost;
            }
        }
    }

    /// <summary>
    /// Returns the cost of moving at a given velocity. The sooner it leads to a hit, the higher the cost.
    /// </summary>
    float CalculateCost(Vector2 candidate, Vector2 planned)
    {
        float secondsUntilHit = LookAheadSeconds;
        for (int i = 0; i < dangerCount; i++)
            secondsUntilHit = Math.Min(secondsUntilHit, CalculateSecondsUntilHit(dangers[i], candidate));
        Vector2 end = ShipPosition + candidate * EdgeLookAheadSeconds;
        float depthInEdgeStrip =
            Math.Max(0, MathF.Abs(end.X) - PlayerShip.MaxX + EdgeWidth)
            + Math.Max(0, MathF.Abs(end.Y) - PlayerShip.MaxY + EdgeWidth);
        float detour = (candidate - planned).Length();
        return (LookAheadSeconds - secondsUntilHit) * HitCost + depthInEdgeStrip * EdgeCost + detour * DetourCost;
    }

    /// <summary>
    /// Returns the seconds until the danger touches the ship, or <see cref="LookAheadSeconds"/> if it does not.
    /// </summary>
    static float CalculateSecondsUntilHit(in Danger danger, Vector2 shipVelocity)
    {
        // They touch when the distance equals the sum of both radii: a * t * t + 2 * b * t + c = 0.
        Vector2 relativeVelocity = danger.ProjectAcross(danger.Velocity - shipVelocity);
        float contactDistance = ShipRadius + danger.Radius;
        float a = relativeVelocity.LengthSquared();
        float b = Vector2.Dot(danger.RelativePosition, relativeVelocity);
        float c = danger.RelativePosition.LengthSquared() - contactDistance * contactDistance;
        bool isTouching = c <= 0;
        if (isTouching)
            return b <= 0 ? 0 : LookAheadSeconds;
        bool isMovingAway = b >= 0;
        float discriminant = b * b - a * c;
        if (isMovingAway || discriminant <= 0)
            return LookAheadSeconds;
        return Math.Min(LookAheadSeconds, (-b - MathF.Sqrt(discriminant)) / a);
    }
}
