using System.Numerics;

namespace Vantorix.Desktop;

/// <summary>
/// Finds solid panels, so that nothing hidden behind them is drawn. An open dialog hides most of its screen, which
/// without a graphics card is most of the cost of a menu. All sizes are in view units.
/// </summary>
public sealed class HiddenQuadFinder(HiddenQuadFinder.SolidityTest isSolid)
{
    /// <summary>Returns whether a part of a texture is fully opaque.</summary>
    /// <param name="page">The number of the texture.</param>
    /// <param name="textureArea">Left, bottom, right, top.</param>
    public delegate bool SolidityTest(int page, Vector4 textureArea);

    const int MaxPanels = 4;

    /// <summary>Smaller panels save too little.</summary>
    const float MinPanelArea = 6;

    /// <summary>A panel hides a little less than its area, because things move between two updates.</summary>
    const float HidingMargin = 0.06f;

    /// <summary>The panels of the frame, with their positions in the drawing order.</summary>
    readonly List<(Bounds Area, int Position)> solidPanels = [];

    /// <summary>Finds the solid panels of a frame, from front to back.</summary>
    public void FindPanels(ReadOnlySpan<int> order, DrawList list)
    {
        solidPanels.Clear();
        ReadOnlySpan<Quad> quads = list.Quads;
        for (int i = order.Length - 1; i > 0 && solidPanels.Count < MaxPanels; i--)
        {
            ref readonly Quad quad = ref quads[order[i]];
            if (!MayBePanel(quad) || !isSolid(list.GetPage(order[i]), quad.TextureArea))
                continue;
            Bounds shownPart = QuadBounds.GetBounds(quad).Intersect(QuadBounds.GetClip(quad));
            // If nothing is shown, the size is negative. Two negative sides would make a positive area.
            bool isVisible = shownPart.Size.X > 0;
            if (isVisible && shownPart.Area > MinPanelArea)
                solidPanels.Add((shownPart.Expand(-HidingMargin), i));
        }
    }

    /// <summary>Whether the quad hides what is behind it, if its texture is opaque.</summary>
    static bool MayBePanel(in Quad quad)
    {
        bool isLarge = QuadBounds.GetUprightArea(quad) > MinPanelArea;
        if (!isLarge)
            return false;
        bool isUpright = quad.AxisX.Y == 0 && quad.AxisY.X == 0 && quad.CornerOffset == default;
        bool isMoving = quad.Motion != default;
        // The highest byte of the tint is its alpha.
        bool isTransparent = quad.Tint >> 24 != 255;
        // Effects can dissolve a quad, and flags can make it add light to what is behind it.
        bool isPlain = quad.Effects == 0 && quad.Flags == 0;
        return isUpright && !isMoving && !isTransparent && isPlain;
    }

    /// <summary>Whether a solid panel hides the whole quad.</summary>
    /// <param name="position">The position of the quad in the drawing order.</param>
    public bool Hides(in Quad quad, int position)
    {
        if (solidPanels.Count == 0)
            return false;
        bool mayHaveOutline = quad.Flags != 0;
        Bounds bounds = QuadBounds.GetBounds(quad).Expand(mayHaveOutline ? QuadBounds.MaxOutlineWidth : 0);
        foreach ((Bounds panel, int panelPosition) in solidPanels)
        {
            bool isBehind = position < panelPosition;
            if (isBehind && panel.Contains(bounds))
                return true;
        }
        return false;
    }

    /// <summary>
    /// Returns the largest area of an upright quad that a solid panel covers, or null where leaving it out would save
    /// little.
    /// </summary>
    /// <param name="position">The position of the quad in the drawing order.</param>
    public Bounds? FindLargestCoveredArea(in Quad quad, int position)
    {
        Bounds bounds = QuadBounds.GetBounds(quad);
        float largestArea = MinPanelArea / 2;
        Bounds? largest = null;
        foreach ((Bounds panel, int panelPosition) in solidPanels)
        {
            bool isCovered = position < panelPosition && bounds.Overlaps(panel);
            if (!isCovered)
                continue;
            Bounds covered = bounds.Intersect(panel);
            if (covered.Area > largestArea)
            {
                largestArea = covered.Area;
                largest = covered;
            }
        }
        return largest;
    }

    /// <summary>Returns the parts of an upright quad around a hole.</summary>
    public static IEnumerable<Quad> GetPartsAround(Quad whole, Bounds hole)
    {
        Bounds bounds = QuadBounds.GetBounds(whole);
        Bounds above = new(new(bounds.Min.X, hole.Max.Y), bounds.Max);
        Bounds below = new(bounds.Min, new(bounds.Max.X, hole.Min.Y));
        Bounds left = new(new(bounds.Min.X, hole.Min.Y), new(hole.Min.X, hole.Max.Y));
        Bounds right = new(new(hole.Max.X, hole.Min.Y), new(bounds.Max.X, hole.Max.Y));
        Bounds[] parts = [above, below, left, right];
        return parts.Where(static part => part.Size is { X: > 0, Y: > 0 }).Select(part => GetPart(whole, part));
    }

    /// <summary>Returns the part of an upright quad that shows an area of the view.</summary>
    static Quad GetPart(in Quad whole, Bounds area)
    {
        Vector2 halfSize = new(whole.AxisX.X, whole.AxisY.Y);
        Vector2 start = ((area.Min - whole.Center) / halfSize + Vector2.One) / 2;
        Vector2 end = ((area.Max - whole.Center) / halfSize + Vector2.One) / 2;
        // The axis of a mirrored quad runs backwards, so its start and end are exchanged.
        return SparseTexture.GetPart(whole, new Bounds(Vector2.Min(start, end), Vector2.Max(start, end)));
    }
}
