namespace Vantorix.Game;

// Moves the ship towards the planned position and around anything in the way.
public sealed partial class MGPlayerAI
{
    /// <summary>
    /// Seconds to look ahead, radius to keep clear around the ship, cost of a hit, and cost of each unit beyond the
    /// edge.
    /// </summary>
    const float LookAheadSeconds = 0.6f;
    const float ShipRadius = 0.33f;
    const float HitCost = 60;
    const float EdgeCost = 3;
    const float EdgeWidth = 0.5f;

    /// <summary>Share of blocked directions above which the bot gives up its target and escapes.</summary>
    const float EscapeRatio = 0.2f;

    const int DirectionCount = 24;

    static readonly Vector2[] Directions =
    [
        .. Enumerable.Range(0, DirectionCount).Select(static way => Angles.Direction(way * 360f / DirectionCount)),
    ];
    static readonly float[] SpeedFactors = [0.35f, 1];

    /// <summary>
    /// Returns the ship's new velocity. Like a human hand, it cannot start, stop or turn at once, and slows down before
    /// it arrives.
    /// </summary>
    Vector2 Steer()
    {
        Vector2 way = targetPos - ShipPosition + Shaking;
        float speed = useMelee
            ? (moveSpeedLinearMin + moveSpeedLinearMax) / 2
            : moveSpeedLinearMin + (moveSpeedLinearMax - moveSpeedLinearMin) * dangerRatio;
        Vector2 wanted = Normal(way) * Math.Min(speed, way.Length() * SpeedPerDistance);
        Vector2 change = (canIgnoreEvade || useMelee ? wanted : SafestVelocity(wanted, speed)) - velocity;
        float most = MaxAcceleration * Time.Delta;
        return velocity += change.Length() <= most ? change : Normal(change) * most;
    }

    /// <summary>A quick movement from side to side, which removes acid from the ship.</summary>
    static Vector2 Shaking =>
        Player.Instance.gooAmount < 0.15f ? Vector2.Zero : new Vector2(Math.Sin(Time.Now * 22) > 0 ? 2 : -2, 0);

    Vector2 SafestVelocity(Vector2 wanted, float speed)
    {
        Vector2 best = wanted;
        float least = Cost(wanted, wanted);
        if (least <= 0)
            return wanted;
        Try(Vector2.Zero);
        foreach (Vector2 way in Directions)
        {
            foreach (float part in SpeedFactors)
                Try(way * part * speed * 0.6f);
        }
        return best;

        void Try(Vector2 candidate)
        {
            float cost = Cost(candidate, wanted);
            if (cost < least)
            {
                best = candidate;
                least = cost;
            }
        }
    }

    /// <summary>
    /// Returns the cost of moving at a given velocity. The sooner it leads to a hit, the higher the cost.
    /// </summary>
    float Cost(Vector2 candidate, Vector2 wanted)
    {
        float first = LookAheadSeconds;
        for (int i = 0; i < dangerCount; i++)
            first = Math.Min(first, SecondsUntilHit(dangers[i], candidate));
        Vector2 end = ShipPosition + candidate * 0.15f;
        float outside =
            Math.Max(0, MathF.Abs(end.X) - Player.MAX_MOVE_X + EdgeWidth)
            + Math.Max(0, MathF.Abs(end.Y) - Player.MAX_MOVE_Y + EdgeWidth);
        return (LookAheadSeconds - first) * HitCost + outside * EdgeCost + (candidate - wanted).Length() * 0.1f;
    }

    /// <summary>
    /// Returns the seconds until the danger touches the ship, or <see cref="LookAheadSeconds"/> if it does not.
    /// </summary>
    static float SecondsUntilHit(in Danger danger, Vector2 ship)
    {
        Vector2 speed = danger.Across(danger.Velocity - ship);
        float reach = ShipRadius + danger.Radius;
        float a = speed.LengthSquared();
        float b = Vector2.Dot(danger.Place, speed);
        float c = danger.Place.LengthSquared() - reach * reach;
        if (c <= 0)
            return b <= 0 ? 0 : LookAheadSeconds;
        float root = b * b - a * c;
        return b >= 0 || root <= 0 ? LookAheadSeconds : Math.Min(LookAheadSeconds, (-b - MathF.Sqrt(root)) / a);
    }
}
