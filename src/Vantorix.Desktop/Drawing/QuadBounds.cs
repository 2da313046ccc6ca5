using System.Numerics;

namespace Vantorix.Desktop;

/// <summary>Measures quads. Their axes go from the centre to the edges, so they are half as long as the quad.</summary>
static class QuadBounds
{
    /// <summary>The largest width of an outline.</summary>
    public const float MaxOutlineWidth = 0.35f;

    /// <summary>The bits of a quad's flags that hold the width of its outline.</summary>
    const uint OutlineWidthBits = 0xFF00;

    /// <summary>Returns the smallest upright rectangle around the quad. An outline may go beyond it.</summary>
    public static Bounds GetBounds(in Quad quad)
    {
        Vector2 halfSize = GetHalfSize(quad);
        return new Bounds(quad.Center - halfSize, quad.Center + halfSize);
    }

    /// <summary>Returns a rectangle that contains the quad with its outline, even while the quad turns.</summary>
    public static Bounds GetBoundsWhileTurning(in Quad quad)
    {
        bool isRotated = quad.AxisX.Y != 0;
        Vector2 halfSize = isRotated ? new Vector2(GetRadius(quad)) : GetHalfSize(quad);
        bool hasOutline = (quad.Flags & OutlineWidthBits) != 0;
        if (hasOutline)
            halfSize += new Vector2(MaxOutlineWidth);
        return new Bounds(quad.Center - halfSize, quad.Center + halfSize);
    }

    /// <summary>Returns the distance from the centre to the farthest corner.</summary>
    static float GetRadius(in Quad quad) =>
        MathF.Sqrt(quad.AxisX.LengthSquared() + quad.AxisY.LengthSquared()) + quad.CornerOffset.Length();

    static Vector2 GetHalfSize(in Quad quad) =>
        Vector2.Abs(quad.AxisX) + Vector2.Abs(quad.AxisY) + Vector2.Abs(quad.CornerOffset);

    /// <summary>Returns the area of a quad that is not rotated.</summary>
    public static float GetUprightArea(in Quad quad) => MathF.Abs(quad.AxisX.X * quad.AxisY.Y) * 4;

    /// <summary>Returns the clip rectangle of a quad, which stores it as left, bottom, right, top.</summary>
    public static Bounds GetClip(in Quad quad) => new(new(quad.Clip.X, quad.Clip.Y), new(quad.Clip.Z, quad.Clip.W));
}
