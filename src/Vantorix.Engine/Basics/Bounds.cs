using System.Numerics;

namespace Vantorix.Engine;

/// <summary>A rectangle with upright sides, from its lowest to its highest coordinates.</summary>
public readonly record struct Bounds(Vector2 Min, Vector2 Max)
{
    public Vector2 Center => (Min + Max) / 2;
    public Vector2 Size => Max - Min;

    public float Area
    {
        get
        {
            Vector2 size = Size;
            return size.X * size.Y;
        }
    }

    public static Bounds Around(Vector2 center, Vector2 size) => new(center - size / 2, center + size / 2);

    public bool Contains(Vector2 point) => point.X >= Min.X && point.X <= Max.X && point.Y >= Min.Y && point.Y <= Max.Y;

    public bool Contains(Bounds other) => Contains(other.Min) && Contains(other.Max);

    /// <summary>Avoids branches, because it runs thousands of times per frame.</summary>
    public bool Overlaps(Bounds other) =>
        (Min.X <= other.Max.X) & (Max.X >= other.Min.X) & (Min.Y <= other.Max.Y) & (Max.Y >= other.Min.Y);

    public Bounds Union(Bounds other) => new(Vector2.Min(Min, other.Min), Vector2.Max(Max, other.Max));

    /// <summary>Returns the part that both have in common. If there is none, its size is negative.</summary>
    public Bounds Intersect(Bounds other) => new(Vector2.Max(Min, other.Min), Vector2.Min(Max, other.Max));

    public Bounds Expand(float margin) => new(Min - new Vector2(margin), Max + new Vector2(margin));
}
