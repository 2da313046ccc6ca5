namespace Vantorix.Desktop;

/// <summary>
/// Decides what to draw of a frame: sorts its quads, leaves out what nobody would see, and replaces everything that
/// stays still by a cached picture. Also collects what is shown beside the view in a wide window.
/// </summary>
sealed class FrameComposer
{
    /// <summary>The page of a quad whose texture is still being made.</summary>
    const int NoPage = 0;

    const int UsualQuadCount = 8192;
    const int MaxBackdropQuads = 8;
    const int MaxQuadsBeside = 4;

    readonly TextureAtlas atlas;
    readonly HiddenQuadFinder hiddenQuadFinder;
    readonly StillLayerFinder stillFinder = new();
    readonly CachedLayer cachedLayer = new();
    readonly QuadBatcher batcher;

    /// <summary>What the frame shows in the view.</summary>
    OrderedQuads visible = new(UsualQuadCount);

    /// <summary>Takes the place of the visible quads while the still ones among them are replaced.</summary>
    OrderedQuads spareList = new(UsualQuadCount);

    /// <summary>The quads in the cached layer.</summary>
    readonly OrderedQuads still = new(UsualQuadCount);

    /// <summary>
    /// Dimmed copies of the quads that fill the view behind everything else, for the space around the view.
    /// </summary>
    readonly OrderedQuads backdrop = new(MaxBackdropQuads);

    // Dimmed copies of the quads that continue beside the view.
    readonly OrderedQuads leftOfView = new(MaxQuadsBeside);
    readonly OrderedQuads rightOfView = new(MaxQuadsBeside);

    public FrameComposer(TextureAtlas atlas)
    {
        this.atlas = atlas;
        hiddenQuadFinder = new HiddenQuadFinder(atlas.IsSolid);
        batcher = new QuadBatcher(atlas, cachedLayer, UsualQuadCount);
    }

    /// <summary>Draw calls of the last frame.</summary>
    public int DrawCalls => batcher.DrawCalls;

    /// <summary>Whether some texture of the list is still being made.</summary>
    public static bool IsIncomplete(DrawList list)
    {
        for (int i = 0; i < list.Count; i++)
        {
            if (list.GetPage(i) == NoPage)
                return true;
        }
        return false;
    }

    public void BeginScene() => stillFinder.Reset();

    /// <summary>Drops all quads, because their textures are gone.</summary>
    public void Clear()
    {
        DropQuads();
        stillFinder.Reset();
    }

    void DropQuads()
    {
        visible.Clear();
        backdrop.Clear();
        leftOfView.Clear();
        rightOfView.Clear();
    }

    /// <summary>Draws something invisible, so that the driver compiles the shaders before they are needed.</summary>
    public void CompileShaders(TextureRegion region)
    {
        OrderedQuads invisible = new(capacity: 1);
        invisible.Add(CachedLayer.FullViewQuad with { TextureArea = region.TextureArea, Tint = 0 }, region.Page);
        batcher.Draw(invisible, lag: 0);
    }

    /// <summary>Draws the list. The lag is explained at <see cref="QuadBatcher.Draw"/>.</summary>
    public void Draw(DrawList list, float lag)
    {
        Compose(list);
        CacheStillQuads();
        batcher.Draw(visible, lag);
    }

    /// <summary>Draws the last frame again.</summary>
    public void Redraw() => batcher.Draw(visible, lag: 0);

    /// <summary>Copies the quads of the list in drawing order, except for the parts that nobody would see.</summary>
    void Compose(DrawList list)
    {
        ReadOnlySpan<int> order = list.Sort();
        ReadOnlySpan<Quad> quads = list.Quads;
        DropQuads();
        CollectBackdrop(order, list);
        hiddenQuadFinder.FindPanels(order, list);
        for (int i = 0; i < order.Length; i++)
        {
            ref readonly Quad quad = ref quads[order[i]];
            int page = list.GetPage(order[i]);
            if (page == NoPage)
                continue;
            ContinueBesideView(quad, page);
            if (hiddenQuadFinder.Hides(quad, i))
                continue;
            if (IsWorthDividing(quad))
                AddVisibleParts(quad, page, i);
            else
                visible.Add(quad, page);
        }
    }

    /// <summary>Collects the quads from the back up to the first one that does not fill the view.</summary>
    void CollectBackdrop(ReadOnlySpan<int> order, DrawList list)
    {
        ReadOnlySpan<Quad> quads = list.Quads;
        foreach (int index in order)
        {
            ref readonly Quad quad = ref quads[index];
            int page = list.GetPage(index);
            if (page == NoPage)
                continue;
            if (!FillsView(quad) || HasGaps(quad, page) || backdrop.Count == MaxBackdropQuads)
                return;
            AddDimmed(backdrop, quad, page);
        }
    }

    bool HasGaps(in Quad quad, int page) =>
        IsWorthDividing(quad) && atlas.FindFilledParts(page, quad.TextureArea) != null;

    /// <summary>Whether the quad is large and simple enough for leaving out its empty or covered parts.</summary>
    static bool IsWorthDividing(in Quad quad)
    {
        // In square view units. The whole view has 92.
        const float MinArea = 4;
        return QuadBounds.GetUprightArea(quad) > MinArea
            && quad.CornerOffset == default
            && (quad.Flags & Quad.Gradient) == 0
            && !QuadBatcher.NeedsRichProgram(quad);
    }

    /// <summary>Whether the quad is nearly as large as the view.</summary>
    static bool FillsView(in Quad quad)
    {
        const float MinHalfWidth = 3.5f;
        const float MinHalfHeight = 6;
        return quad.AxisX.X > MinHalfWidth && quad.AxisY.Y > MinHalfHeight;
    }

    /// <summary>Adds a large quad without its empty parts, or without the area that a solid panel covers.</summary>
    /// <param name="position">The position of the quad in the drawing order.</param>
    void AddVisibleParts(in Quad whole, int page, int position)
    {
        bool isUpright = whole.AxisX.Y == 0 && whole.AxisY.X == 0;
        if (atlas.FindFilledParts(page, whole.TextureArea) is { } filledParts)
            AddFilledParts(whole, page, filledParts, position);
        else if (isUpright && hiddenQuadFinder.FindLargestCoveredArea(whole, position) is { } covered)
            AddAround(whole, page, covered);
        else
            visible.Add(whole, page);
    }

    void AddAround(in Quad whole, int page, Bounds hole)
    {
        foreach (Quad part in HiddenQuadFinder.GetPartsAround(whole, hole))
            visible.Add(part, page);
    }

    /// <summary>Adds the filled parts of a quad, except for those outside the view or behind a panel.</summary>
    void AddFilledParts(in Quad whole, int page, SparseTexture filledParts, int position)
    {
        // A little more than half the height of the view, because things move between two updates.
        const float MaxVisibleY = 6.5f;
        bool isUpright = whole.AxisX.Y == 0;
        foreach (Bounds box in filledParts.Boxes)
        {
            Quad part = SparseTexture.GetPartInBox(whole, box);
            bool isOutside = isUpright && MathF.Abs(part.Center.Y) - MathF.Abs(part.AxisY.Y) >= MaxVisibleY;
            if (!isOutside && !hiddenQuadFinder.Hides(part, position))
                visible.Add(part, page);
        }
    }

    /// <summary>If the quad is one that continues beside the view, adds what it shows there.</summary>
    void ContinueBesideView(in Quad quad, int page)
    {
        if ((quad.Flags & Quad.MirroredOutside) != 0)
            AddMirrored(quad, page);
        if ((quad.Flags & Quad.DrawnOutside) != 0)
            AddOutsidePart(quad, page);
    }

    /// <summary>Adds the mirror image of a quad beside the view, on the side where the quad is.</summary>
    void AddMirrored(Quad quad, int page)
    {
        OrderedQuads side = quad.Center.X < 0 ? leftOfView : rightOfView;
        quad.Center.X = -quad.Center.X;
        quad.AxisX.X = -quad.AxisX.X;
        quad.AxisY.X = -quad.AxisY.X;
        quad.Motion.X = -quad.Motion.X;
        AddBeside(side, quad, page);
    }

    /// <summary>Adds a quad beside the view, on each side that it reaches.</summary>
    void AddOutsidePart(Quad quad, int page)
    {
        const float ViewWidth = 2 * Camera.ViewHalfWidth;
        float halfWidth = MathF.Abs(quad.AxisX.X) + MathF.Abs(quad.AxisY.X);
        float middle = quad.Center.X;
        if (middle - halfWidth < -Camera.ViewHalfWidth)
        {
            quad.Center.X = middle + ViewWidth;
            AddBeside(leftOfView, quad, page);
        }
        if (middle + halfWidth > Camera.ViewHalfWidth)
        {
            quad.Center.X = middle - ViewWidth;
            AddBeside(rightOfView, quad, page);
        }
    }

    static void AddBeside(OrderedQuads side, in Quad quad, int page)
    {
        if (side.Count < MaxQuadsBeside)
            AddDimmed(side, quad, page);
    }

    static void AddDimmed(OrderedQuads target, Quad quad, int page)
    {
        quad.Tint = Dim(quad.Tint);
        target.Add(quad, page);
    }

    /// <summary>Darkens a colour for the space outside the view.</summary>
    static uint Dim(uint tint)
    {
        // For each colour channel, the share of its light that remains, out of 255.
        const uint Factors = 0xFF948474;
        uint result = tint & 0xFF000000;
        for (int shift = 0; shift < 24; shift += 8)
        {
            uint channel = tint >> shift & 255;
            uint factor = Factors >> shift & 255;
            result |= channel * factor / 255 << shift;
        }
        return result;
    }

    /// <summary>
    /// Replaces all quads that have been still for a while by one cached layer, which is drawn first.
    /// </summary>
    void CacheStillQuads()
    {
        ReadOnlySpan<Quad> quads = visible.Quads;
        ReadOnlySpan<int> pages = visible.Pages;
        StillLayerFinder.LayerAction action = stillFinder.Update(quads, pages);
        if (action == StillLayerFinder.LayerAction.ShowNoLayer)
            return;
        still.Clear();
        OrderedQuads remaining = spareList;
        remaining.Clear();
        remaining.Add(CachedLayer.FullViewQuad, CachedLayer.PageNumber);
        for (int i = 0; i < quads.Length; i++)
        {
            OrderedQuads target = stillFinder[i] ? still : remaining;
            target.Add(quads[i], pages[i]);
        }
        if (action == StillLayerFinder.LayerAction.DrawNewLayer || !cachedLayer.Fits)
            cachedLayer.Draw(DrawStillQuads);
        (visible, spareList) = (remaining, visible);
    }

    void DrawStillQuads() => batcher.Draw(still, lag: 0);

    /// <summary>Draws only the dimmed background, for the space around the view.</summary>
    public void DrawBackdrop() => batcher.Draw(backdrop, lag: 0);

    /// <summary>Draws what continues beside the view, on its left or its right.</summary>
    public void DrawBeside(bool isLeft) => batcher.Draw(isLeft ? leftOfView : rightOfView, lag: 0);
}
