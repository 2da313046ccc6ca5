namespace Vantorix.Game;

// Looks for a way out when dangers are near.
public sealed partial class PlayerBot
{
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
    Vector2 escapeDirection;
    bool isInDanger;
    float currentEdgeDistanceX = EdgeDistance;
    float currentEdgeDistanceY = EdgeDistance;
    float scanDistance;
    float blockedRatio;

    /// <summary>
    /// Checks 60 directions around the ship. If any of them is blocked, turns towards the middle of the widest gap and
    /// returns true.
    /// </summary>
    bool ScanSurroundings()
    {
        isInDanger = false;
        if (CanIgnoreDangers || ShouldStayClose)
            return false;
        if (scanDistance == 0)
            scanDistance = MaxScanDistance;
        Vector2 ship = ShipPosition;
        bool isBusy = HasTargetPickup || ship.Y > 0;
        float distance = isBusy ? scanDistance * BusyDistanceFactor : scanDistance;
        UpdateEdgeDistances(ship);
        FindDangers(ship);

        Span<bool> exits = stackalloc bool[RayCount];
        int blockedCount = 0;
        for (int ray = 0; ray < RayCount; ray++)
        {
            Vector2 direction = scanDirections[ray];
            if (WouldMeetDanger(direction, distance) || WouldTouchElongatedShape(ship, direction, distance))
                blockedCount++;
            else
                exits[ray] = StaysInField(ship, direction);
        }
        isInDanger = blockedCount > 0;
        blockedRatio = blockedCount / (float)RayCount;
        scanDistance = MinScanDistance + (1 - blockedRatio) * (MaxScanDistance - MinScanDistance);
        if (isInDanger && FindWidestGap(exits) is { } middle)
            escapeDirection +=
                (scanDirections[middle] - escapeDirection) * Math.Clamp(Time.Delta * EscapeTurnRate, 0, 1);
        return isInDanger;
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
