using System.Numerics;

namespace Vantorix.Desktop;

/// <summary>
/// Finds solid panels, so that nothing hidden behind them is drawn. An open dialog hides most of its screen, which
/// without a graphics card is most of the cost of a menu.
/// </summary>
public sealed class HiddenQuadFinder(Func<int, Vector4, bool> isSolid)
{
    const int MaxPanels = 4;

    /// <summary>The bits of a quad's flags that hold the width of its outline.</summary>
    const uint OutlineWidth = 0xFF00;

    /// <summary>Smaller panels, in square view units, save too little.</summary>
    const float MinArea = 6;

    /// <summary>
    /// In view units. A panel hides a little less than its area, because things move between two updates.
    /// </summary>
    const float Rim = 0.06f;

    /// <summary>In view units, the largest width of an outline.</summary>
    const float OutlineRoom = 0.35f;

    /// <summary>The area of each panel (left, bottom, right, top), and its position in the drawing order.</summary>
    readonly List<(Vector4 Box, int Position)> solidPanels = [];

    /// <summary>Finds the solid panels of a frame, from front to back.</summary>
    public void FindPanels(ReadOnlySpan<int> order, DrawList list)
    {
        solidPanels.Clear();
        ReadOnlySpan<Quad> quads = list.Quads;
        for (int i = order.Length - 1; i > 0 && solidPanels.Count < MaxPanels; i--)
        {
            ref readonly Quad quad = ref quads[order[i]];
            if (!MayBePanel(quad) || !isSolid(list.PageOf(order[i]), quad.Texture))
                continue;
            Vector4 box = Intersection(Bounds(quad), quad.Clip);
            float area = (box.Z - box.X) * (box.W - box.Y);
            if (area > MinArea)
                solidPanels.Add((new Vector4(box.X + Rim, box.Y + Rim, box.Z - Rim, box.W - Rim), i));
        }
    }

    /// <summary>Whether the quad is large, upright, at rest, opaque, and shows its picture unchanged.</summary>
    static bool MayBePanel(in Quad quad) =>
        UprightArea(quad) > MinArea
        && quad.AxisX.Y == 0
        && quad.AxisY.X == 0
        && quad.CornerOffset == default
        && quad.Motion == default
        && quad.Tint >> 24 == 255
        && quad.Effects == 0
        && quad.Flags == 0;

    /// <summary>The axes reach from the centre to the edges, so they are half as long as the quad.</summary>
    static float UprightArea(in Quad quad) => MathF.Abs(quad.AxisX.X * quad.AxisY.Y) * 4;

    /// <summary>
    /// Whether a solid panel hides the whole quad. The position is that of the quad in the drawing order.
    /// </summary>
    public bool Hides(in Quad quad, int position)
    {
        if (solidPanels.Count == 0)
            return false;
        Vector4 bounds = Bounds(quad);
        float margin = quad.Flags == 0 ? 0 : OutlineRoom;
        foreach ((Vector4 box, int panelPosition) in solidPanels)
        {
            if (
                position < panelPosition
                && bounds.X - margin >= box.X
                && bounds.Y - margin >= box.Y
                && bounds.Z + margin <= box.Z
                && bounds.W + margin <= box.W
            )
                return true;
        }
        return false;
    }

    /// <summary>
    /// Returns the largest area of an upright quad that a solid panel covers, or null where leaving it out would save
    /// little.
    /// </summary>
    public Vector4? LargestCoveredArea(in Quad quad, int position)
    {
        Vector4 bounds = Bounds(quad);
        float largestArea = MinArea / 2;
        Vector4? largest = null;
        foreach ((Vector4 box, int panelPosition) in solidPanels)
        {
            Vector4 covered = Intersection(bounds, box);
            float area = Math.Max(0, covered.Z - covered.X) * Math.Max(0, covered.W - covered.Y);
            if (position < panelPosition && area > largestArea)
            {
                largestArea = area;
                largest = covered;
            }
        }
        return largest;
    }

    /// <summary>Returns the parts of an upright quad around a hole: above, below, left and right of it.</summary>
    public static IEnumerable<Quad> PartsAround(Quad whole, Vector4 hole)
    {
        Vector4 bounds = Bounds(whole);
        Vector4[] parts =
        [
            new(bounds.X, hole.W, bounds.Z, bounds.W),
            new(bounds.X, bounds.Y, bounds.Z, hole.Y),
            new(bounds.X, hole.Y, hole.X, hole.W),
            new(hole.Z, hole.Y, bounds.Z, hole.W),
        ];
        return parts.Where(static p => p.Z > p.X && p.W > p.Y).Select(p => Part(whole, p));
    }

    static Quad Part(in Quad whole, Vector4 box)
    {
        (float startX, float endX) = ToFractions(box.X, box.Z, whole.Center.X, whole.AxisX.X);
        (float startY, float endY) = ToFractions(box.Y, box.W, whole.Center.Y, whole.AxisY.Y);
        return SparseTexture.Part(whole, startX, endX, startY, endY);
    }

    /// <summary>
    /// Converts two positions in the view to fractions (0 to 1) of a quad's width or height. The axis of a mirrored
    /// quad runs backwards.
    /// </summary>
    static (float Start, float End) ToFractions(float low, float high, float center, float axis)
    {
        float a = ((low - center) / axis + 1) / 2;
        float b = ((high - center) / axis + 1) / 2;
        return (Math.Min(a, b), Math.Max(a, b));
    }

    /// <summary>Returns an area that contains the quad at any rotation, with its outline.</summary>
    internal static Vector4 BoundsWithOutline(in Quad quad)
    {
        Vector2 half = Vector2.Abs(quad.AxisX) + Vector2.Abs(quad.AxisY) + Vector2.Abs(quad.CornerOffset);
        bool isRotated = quad.AxisX.Y != 0;
        if (isRotated)
        {
            float radius = MathF.Sqrt(quad.AxisX.LengthSquared() + quad.AxisY.LengthSquared());
            half = new Vector2(radius + quad.CornerOffset.Length());
        }
        bool hasOutline = (quad.Flags & OutlineWidth) != 0;
        if (hasOutline)
            half += new Vector2(OutlineRoom);
        return new Vector4(quad.Center - half, quad.Center.X + half.X, quad.Center.Y + half.Y);
    }

    static Vector4 Bounds(in Quad quad)
    {
        Vector2 half = Vector2.Abs(quad.AxisX) + Vector2.Abs(quad.AxisY) + Vector2.Abs(quad.CornerOffset);
        return new Vector4(quad.Center - half, quad.Center.X + half.X, quad.Center.Y + half.Y);
    }

    internal static Vector4 Intersection(Vector4 a, Vector4 b) =>
        new(Math.Max(a.X, b.X), Math.Max(a.Y, b.Y), Math.Min(a.Z, b.Z), Math.Min(a.W, b.W));
}
