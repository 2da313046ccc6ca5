namespace Vantorix.Game;

/// <summary>A path on which enemies fly in. It ends at the enemy's own slot, or is a loop without one.</summary>
public sealed record EntryPath(string Name, bool IsCurve, bool IsLoop, float Seconds, PathPoint[] Points)
{
    /// <summary>
    /// Whether the path's only point is a centre that each enemy circles from its own slot, so that the formation turns
    /// as a whole.
    /// </summary>
    public bool IsOrbit { get; init; }

    public Vector2[] For(Vector2 slot, bool mirrored)
    {
        if (IsOrbit)
            return Round(Points[0].For(slot, mirrored), slot, mirrored);
        List<Vector2> points = [.. Points.Select(p => p.For(slot, mirrored))];
        if (!IsLoop)
            points.Add(slot);
        return [.. points];
    }

    static Vector2[] Round(Vector2 centre, Vector2 from, bool mirrored)
    {
        const int Steps = 12;
        Vector2 arm = from - centre;
        float angle = Angles.Of(arm);
        float turn = (mirrored ? 360f : -360f) / Steps;
        return
        [
            .. Enumerable.Range(0, Steps).Select(step => centre + Angles.Direction(angle + step * turn) * arm.Length()),
            centre + Angles.Direction(angle) * arm.Length(),
        ];
    }
}

/// <summary>A point whose X and Y are either fixed or relative to the enemy's slot.</summary>
public readonly record struct PathPoint(float X, float Y, bool XFromSlot, bool YFromSlot)
{
    public Vector2 For(Vector2 slot, bool mirrored)
    {
        float x = mirrored ? -X : X;
        return new Vector2(XFromSlot ? slot.X + x : x, YFromSlot ? slot.Y + Y : Y);
    }
}

/// <summary>Enemies that fly in one after another on the same path.</summary>
public sealed record FormationGroup(string Path, bool Mirrored, float Delay, float Gap, Vector2[] Slots)
{
    public FormationGroup Mirror() =>
        this with
        {
            Mirrored = !Mirrored,
            Slots = [.. Slots.Select(static slot => slot with { X = -slot.X })],
        };
}

public sealed record Formation(string Name, FormationGroup[] Groups)
{
    public int Count => Groups.Sum(g => g.Slots.Length);

    /// <summary>Returns the formation mirrored from left to right, named "-NAME".</summary>
    public Formation Mirror() => new("-" + Name, [.. Groups.Select(static group => group.Mirror())]);
}
