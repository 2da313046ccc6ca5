namespace Vantorix.Game;

public sealed partial class MGPlayerAI
{
    const int Rays = 60;
    const float RayRadius = 0.2f;

    public float surroundDist_min = 0.1f;
    public float surroundDist_max = 2.4f;
    public float escapeLerp = 20;

    readonly Vector2[] surroundDirs =
    [
        .. Enumerable.Range(0, Rays).Select(ray => Angles.Direction(90 + ray * 360f / Rays)),
    ];
    Vector2 escapeDir;
    bool inDanger;
    float curEdgeOffsetX = 0.2f;
    float curEdgeOffsetY = 0.2f;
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
        float length = isBusy ? curSDist * 0.33f : curSDist;
        curEdgeOffsetY = MathF.Abs(ship.Y) < Player.MAX_MOVE_Y - curEdgeOffsetY ? 0.2f : 1;
        curEdgeOffsetX = MathF.Abs(ship.X) < Player.MAX_MOVE_X - curEdgeOffsetX ? 0.2f : 1;

        FindDangers(ship, length);
        Span<bool> exits = stackalloc bool[Rays];
        int dangers = 0;
        for (int ray = 0; ray < Rays; ray++)
        {
            Vector2 way = surroundDirs[ray];
            if (
                IsBlocked(way, length)
                || (hasOddShapes && Physics.CircleCast(ship, RayRadius, way, length, layerDanger) != null)
            )
                dangers++;
            else
                exits[ray] = StaysInField(ship, way);
        }
        inDanger = dangers > 0;
        dangerRatio = dangers / (float)Rays;
        curSDist = surroundDist_min + (1 - dangerRatio) * (surroundDist_max - surroundDist_min);
        if (inDanger && WidestGap(exits) is { } middle)
            escapeDir += (surroundDirs[middle] - escapeDir) * Math.Clamp(Time.Delta * escapeLerp, 0, 1);
        return inDanger;
    }

    /// <summary>
    /// Whether something would hit the ship on its way in that direction, given the movement of both.
    /// </summary>
    bool IsBlocked(Vector2 way, float length)
    {
        float seconds = length * Foresight;
        for (int i = 0; i < dangerCount; i++)
        {
            ref readonly Danger danger = ref dangers[i];
            Vector2 path = danger.Across(way * length - danger.Velocity * seconds);
            float along = Math.Clamp(Vector2.Dot(danger.Place, path) / Math.Max(1e-6f, path.LengthSquared()), 0, 1);
            float reach = RayRadius + danger.Radius;
            if ((danger.Place - path * along).LengthSquared() < reach * reach)
                return true;
        }
        return false;
    }

    bool StaysInField(Vector2 ship, Vector2 way) =>
        (
            MathF.Abs(way.Y) < 1e-5f
            || (way.Y < 0 ? ship.Y > -Player.MAX_MOVE_Y + curEdgeOffsetY : ship.Y < Player.MAX_MOVE_Y - curEdgeOffsetY)
        )
        && (
            MathF.Abs(way.X) < 1e-5f
            || (way.X > 0 ? ship.X < Player.MAX_MOVE_X - curEdgeOffsetX : ship.X > -Player.MAX_MOVE_X + curEdgeOffsetX)
        );

    /// <summary>
    /// Returns the middle of the longest run of free directions around the circle, or null if there is none.
    /// </summary>
    internal static int? WidestGap(ReadOnlySpan<bool> exits)
    {
        int best = 0;
        int middle = 0;
        int run = 0;
        for (int i = 0; i < exits.Length * 2 && run < exits.Length; i++)
        {
            run = exits[i % exits.Length] ? run + 1 : 0;
            if (run > best)
            {
                best = run;
                middle = (i - run / 2) % exits.Length;
            }
        }
        return best > 0 ? middle : null;
    }
}
