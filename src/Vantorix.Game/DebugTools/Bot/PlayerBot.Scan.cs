namespace Vantorix.Game;

// Looks for a way out when dangers are near.
public sealed partial class PlayerBot
{
    /// <summary>Share of blocked directions above which the bot gives up its target and escapes.</summary>
    const float EscapeRatio = 0.2f;

    const int RayCount = 60;
    const float RayRadius = 0.2f;

    /// <summary>Share of the usual distance that is checked while the ship fetches a pickup or is far up.</summary>
    const float BusyDistanceFactor = 0.33f;

    /// <summary>Closer than this to an edge of the field, the ship does not evade towards it.</summary>
    const float EdgeDistance = 0.2f;

    /// <summary>
    /// Applies instead of <see cref="EdgeDistance"/> once the ship is at an edge, so that it comes away from there.
    /// </summary>
    const float WideEdgeDistance = 1;

    public float MinScanDistance = 0.1f;
    public float MaxScanDistance = 2.4f;
    public float EscapeTurnRate = 20;

    readonly Vector2[] scanDirections =
    [
        .. Enumerable.Range(0, RayCount).Select(ray => Angles.ToDirection(90 + ray * 360f / RayCount)),
    ];

    /// <summary>Whether a danger blocks any direction.</summary>
    bool isInDanger;

    /// <summary>The share of directions that dangers block. The ship flies faster if it is high.</summary>
    float blockedRatio;

    /// <summary>Leads towards the widest gap between the dangers.</summary>
    Vector2 escapeDirection;

    float currentEdgeDistanceX = EdgeDistance;
    float currentEdgeDistanceY = EdgeDistance;
    float scanDistance;

    /// <summary>
    /// Returns whether dangers block so many directions that the ship must escape. <see cref="escapeDirection"/> then
    /// tells where to.
    /// </summary>
    bool MustEscape()
    {
        isInDanger = false;
        if (CanIgnoreDangers || ShouldStayClose)
            return false;
        Vector2 ship = ShipPosition;
        UpdateEdgeDistances(ship);
        FindDangers(ship);
        Span<bool> exits = stackalloc bool[RayCount];
        int blockedCount = FindExits(ship, exits);
        isInDanger = blockedCount > 0;
        blockedRatio = blockedCount / (float)RayCount;
        // The more is blocked, the closer the gap must be that the bot looks for in the next frame.
        scanDistance = MinScanDistance + (1 - blockedRatio) * (MaxScanDistance - MinScanDistance);
        if (isInDanger && FindWidestGap(exits) is { } middle)
            escapeDirection +=
                (scanDirections[middle] - escapeDirection) * Math.Clamp(Time.Delta * EscapeTurnRate, 0, 1);
        return blockedRatio > EscapeRatio;
    }

    /// <summary>Finds the directions in which the ship can fly. Returns how many others dangers block.</summary>
    int FindExits(Vector2 ship, Span<bool> exits)
    {
        if (scanDistance == 0)
            scanDistance = MaxScanDistance;
        bool isBusy = HasTargetPickup || ship.Y > 0;
        float distance = isBusy ? scanDistance * BusyDistanceFactor : scanDistance;
        int blockedCount = 0;
        for (int ray = 0; ray < RayCount; ray++)
        {
            Vector2 direction = scanDirections[ray];
            if (WouldMeetDanger(direction, distance) || WouldTouchElongatedShape(ship, direction, distance))
                blockedCount++;
            else
                exits[ray] = StaysInField(ship, direction);
        }
        return blockedCount;
    }

    void UpdateEdgeDistances(Vector2 ship)
    {
        bool isNearEdgeX = MathF.Abs(ship.X) >= PlayerShip.MaxX - currentEdgeDistanceX;
        bool isNearEdgeY = MathF.Abs(ship.Y) >= PlayerShip.MaxY - currentEdgeDistanceY;
        currentEdgeDistanceX = isNearEdgeX ? WideEdgeDistance : EdgeDistance;
        currentEdgeDistanceY = isNearEdgeY ? WideEdgeDistance : EdgeDistance;
    }

    bool WouldTouchElongatedShape(Vector2 ship, Vector2 direction, float distance) =>
        hasElongatedShapes && Physics.CircleCast(ship, RayRadius, direction, distance, dangerLayerMask) != null;

    /// <summary>
    /// Whether one of the <see cref="dangers"/> would hit the ship on its way in that direction, given the movement of
    /// both.
    /// </summary>
    bool WouldMeetDanger(Vector2 direction, float distance)
    {
        float seconds = distance * LookAheadPerDistance;
        for (int i = 0; i < dangerCount; i++)
        {
            ref readonly Danger danger = ref dangers[i];
            // The path of the ship as seen from the danger. They collide if the point of the path that is nearest to
            // the danger is too close. Along a beam, the distance does not change, so only movement across it counts.
            Vector2 path = danger.ProjectAcross(direction * distance - danger.Velocity * seconds);
            float nearestShare = Vector2.Dot(danger.RelativePosition, path) / Math.Max(1e-6f, path.LengthSquared());
            Vector2 nearestPoint = path * Math.Clamp(nearestShare, 0, 1);
            float contactDistance = RayRadius + danger.Radius;
            if ((danger.RelativePosition - nearestPoint).LengthSquared() < contactDistance * contactDistance)
                return true;
        }
        return false;
    }

    bool StaysInField(Vector2 ship, Vector2 direction) =>
        CanMove(ship.X, direction.X, PlayerShip.MaxX - currentEdgeDistanceX)
        && CanMove(ship.Y, direction.Y, PlayerShip.MaxY - currentEdgeDistanceY);

    static bool CanMove(float position, float direction, float limit)
    {
        if (MathF.Abs(direction) < 1e-5f)
            return true;
        return direction > 0 ? position < limit : position > -limit;
    }

    /// <summary>
    /// Returns the middle of the longest run of free directions around the circle, or null if there is none.
    /// </summary>
    internal static int? FindWidestGap(ReadOnlySpan<bool> exits)
    {
        int longest = 0;
        int middle = 0;
        int length = 0;
        // Go around twice, because the longest run may begin near the end and continue at the start.
        for (int i = 0; i < exits.Length * 2 && length < exits.Length; i++)
        {
            length = exits[i % exits.Length] ? length + 1 : 0;
            if (length > longest)
            {
                longest = length;
                middle = (i - length / 2) % exits.Length;
            }
        }
        return longest > 0 ? middle : null;
    }
}
