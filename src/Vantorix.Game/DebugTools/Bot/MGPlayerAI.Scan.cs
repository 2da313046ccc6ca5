namespace Vantorix.Game;

public sealed partial class MGPlayerAI
{
    const int RayCount = 60;
    const float RayRadius = 0.2f;

    /// <summary>Share of the usual distance that is checked while the ship fetches a pickup or is far up.</summary>
    const float BusyDistanceFactor = 0.33f;

    /// <summary>
    /// Closer than this to an edge of the field, the ship does not evade towards it. Once it is there, the wider
    /// distance applies, so that it comes away from the edge.
    /// </summary>
    const float EdgeDistance = 0.2f;
    const float WideEdgeDistance = 1;

    public float surroundDist_min = 0.1f;
    public float surroundDist_max = 2.4f;
    public float escapeLerp = 20;

    readonly Vector2[] surroundDirs =
    [
        .. Enumerable.Range(0, RayCount).Select(ray => Angles.Direction(90 + ray * 360f / RayCount)),
    ];
    Vector2 escapeDir;
    bool inDanger;
    float curEdgeOffsetX = EdgeDistance;
    float curEdgeOffsetY = EdgeDistance;
    float curSDist;
    float dangerRatio;

    /// <summary>
    /// Checks 60 directions around the ship. If any of them is blocked, turns towards the middle of the widest gap and
    /// returns true.
    /// </summary>
    bool ScanSurroundings()
    {
        inDanger = false;
        if (canIgnoreEvade || useMelee)
            return false;
        if (curSDist == 0)
            curSDist = surroundDist_max;
        Vector2 ship = ShipPosition;
        bool isBusy = targetBonus is { IsDestroyed: false, Active: true } || ship.Y > 0;
        float distance = isBusy ? curSDist * BusyDistanceFactor : curSDist;
        bool isNearEdgeY = MathF.Abs(ship.Y) >= Player.MAX_MOVE_Y - curEdgeOffsetY;
        bool isNearEdgeX = MathF.Abs(ship.X) >= Player.MAX_MOVE_X - curEdgeOffsetX;
        curEdgeOffsetY = isNearEdgeY ? WideEdgeDistance : EdgeDistance;
        curEdgeOffsetX = isNearEdgeX ? WideEdgeDistance : EdgeDistance;

        FindDangers(ship);
        Span<bool> exits = stackalloc bool[RayCount];
        int blockedCount = 0;
        for (int ray = 0; ray < RayCount; ray++)
        {
            Vector2 direction = surroundDirs[ray];
            bool isBlocked =
                IsBlocked(direction, distance)
                || (hasOddShapes && Physics.CircleCast(ship, RayRadius, direction, distance, layerDanger) != null);
            if (isBlocked)
                blockedCount++;
            else
                exits[ray] = StaysInField(ship, direction);
        }
        inDanger = blockedCount > 0;
        dangerRatio = blockedCount / (float)RayCount;
        curSDist = surroundDist_min + (1 - dangerRatio) * (surroundDist_max - surroundDist_min);
        if (inDanger && WidestGap(exits) is { } middle)
            escapeDir += (surroundDirs[middle] - escapeDir) * Math.Clamp(Time.Delta * escapeLerp, 0, 1);
        return inDanger;
    }

    /// <summary>
    /// Whether something would hit the ship on its way in that direction, given the movement of both.
    /// </summary>
    bool IsBlocked(Vector2 direction, float distance)
    {
        float seconds = distance * LookAheadPerDistance;
        for (int i = 0; i < dangerCount; i++)
        {
            ref readonly Danger danger = ref dangers[i];
            Vector2 path = danger.Across(direction * distance - danger.Velocity * seconds);
            float nearestShare = Vector2.Dot(danger.Place, path) / Math.Max(1e-6f, path.LengthSquared());
            Vector2 nearestPoint = path * Math.Clamp(nearestShare, 0, 1);
            float contactDistance = RayRadius + danger.Radius;
            if ((danger.Place - nearestPoint).LengthSquared() < contactDistance * contactDistance)
                return true;
        }
        return false;
    }

    bool StaysInField(Vector2 ship, Vector2 direction) =>
        CanMove(ship.X, direction.X, Player.MAX_MOVE_X - curEdgeOffsetX)
        && CanMove(ship.Y, direction.Y, Player.MAX_MOVE_Y - curEdgeOffsetY);

    static bool CanMove(float position, float direction, float limit)
    {
        if (MathF.Abs(direction) < 1e-5f)
            return true;
        return direction > 0 ? position < limit : position > -limit;
    }

    /// <summary>
    /// Returns the middle of the longest run of free directions around the circle, or null if there is none.
    /// </summary>
    internal static int? WidestGap(ReadOnlySpan<bool> exits)
    {
        int longest = 0;
        int middle = 0;
        int length = 0;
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
