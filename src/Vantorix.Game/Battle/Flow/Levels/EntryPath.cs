namespace Vantorix.Game;

/// <summary>A path on which enemies fly in. It ends at the enemy's own slot, or is a loop without one.</summary>
public sealed record EntryPath(string Name, bool IsCurve, bool IsLoop, float Seconds, PathPoint[] Points)
{
    /// <summary>
    /// Whether the path's only point is a centre that each enemy circles from its own slot, so that the formation turns
    /// as a whole.
    /// </summary>
    public bool IsOrbit { get; init; }

    public Vector2[] GetPoints(Vector2 slot, bool mirrored)
    {
        if (IsOrbit)
            return CreateCirclePoints(Points[0].GetPosition(slot, mirrored), slot, mirrored);
        List<Vector2> points = [.. Points.Select(point => point.GetPosition(slot, mirrored))];
        if (!IsLoop)
            points.Add(slot);
        return [.. points];
    }

    /// <summary>Returns the points of a full circle that begins and ends at the slot.</summary>
    static Vector2[] CreateCirclePoints(Vector2 center, Vector2 slot, bool mirrored)
    {
        const int Steps = 12;
        Vector2 offset = slot - center;
        float radius = offset.Length();
        float startAngle = Angles.FromDirection(offset);
        float stepAngle = (mirrored ? 360f : -360f) / Steps;
        Vector2[] points = new Vector2[Steps + 1];
        for (int step = 0; step < Steps; step++)
            points[step] = center + Angles.ToDirection(startAngle + step * stepAngle) * radius;
        points[Steps] = points[0];
        return points;
    }
}

/// <summary>A point whose X and Y are either fixed or relative to the enemy's slot.</summary>
public readonly record struct PathPoint(float X, float Y, bool IsXFromSlot, bool IsYFromSlot)
{
    public Vector2 GetPosition(Vector2 slot, bool mirrored)
    {
        float x = mirrored ? -X : X;
        return new Vector2(IsXFromSlot ? slot.X + x : x, IsYFromSlot ? slot.Y + Y : Y);
    }
}
