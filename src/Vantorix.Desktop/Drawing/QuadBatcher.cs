using System.Numerics;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>
/// Uploads all quads of a frame at once, and draws them in as few draw calls as their atlas pages and effects allow.
/// </summary>
public sealed unsafe class QuadBatcher
{
    const int Float = 0x1406;
    const int Byte = 0x1401;
    const int One = 1;
    const int OneMinusAlpha = 0x0303;
    const int Add = 0x8006;

    /// <summary>Stands for the texture of the cached layer. No page of the atlas has this number.</summary>
    const int CachedLayerPage = -1;

    /// <summary>What needs the rich shader: dissolve and hue; outline, round clip and slices.</summary>
    const uint RichEffects = 0xFFFF0000;
    const uint RichFlags = 0x00FFFF00 | Quad.Slice;

    /// <summary>Vertex attributes: index, number of components, component type, offset in a Quad.</summary>
    static readonly (uint Index, int Parts, int Kind, int Offset)[] Layout =
    [
        (1, 4, Float, 0),
        (2, 4, Float, 16),
        (3, 4, Float, 32),
        (4, 4, Float, 48),
        (5, 4, Byte, 64),
        (6, 4, Byte, 68),
        (7, 4, Byte, 72),
        (8, 4, Byte, 76),
        (9, 4, Byte, 80),
        (10, 2, Float, 84),
        (11, 4, Byte, 92),
    ];

    readonly QuadProgram bare = new(QuadShader.PlainVertex, QuadShader.BareFragment);
    readonly QuadProgram plain = new(QuadShader.PlainVertex, QuadShader.PlainFragment);
    readonly QuadProgram rich = new(QuadShader.RichVertex, QuadShader.RichFragment);
    readonly uint array;
    uint instances;
    Quad[] sorted = new Quad[8192];
    int[] pages = new int[8192];
    int count,
        instanceCapacity;
    readonly Atlas atlas;
    readonly OcclusionCuller culler;
    readonly StillLayerFinder stillFinder = new();
    readonly CachedLayer cachedLayer = new();
    Quad[] stillQuads = [];
    int[] stillPages = [];

    /// <summary>
    /// Dimmed copies of the quads that fill the view behind everything else, for the space around the view.
    /// </summary>
    readonly Quad[] backdrop = new Quad[8];
    readonly int[] backdropPages = new int[8];
    int backdropCount;

    /// <summary>Dimmed copies of the quads that continue beside the view: left, right.</summary>
    readonly Quad[][] sideQuads = [new Quad[4], new Quad[4]];
    readonly int[][] sidePages = [new int[4], new int[4]];
    readonly int[] sideCounts = new int[2];

    /// <summary>Draw calls of the last frame.</summary>
    public int DrawCalls { get; private set; }

    public QuadBatcher(Atlas atlas)
    {
        (this.atlas, culler) = (atlas, new OcclusionCuller(atlas.IsSolid));
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        float[] square = [-1, -1, 1, -1, 1, 1, -1, 1];
        ushort[] order = [0, 1, 2, 0, 2, 3];
        fixed (float* data = square)
            Rlgl.LoadVertexBuffer(data, square.Length * sizeof(float), false);
        Rlgl.SetVertexAttribute(0, 2, Float, false, 0, 0);
        Rlgl.EnableVertexAttribute(0);
        fixed (ushort* data = order)
            Rlgl.LoadVertexBufferElement(data, order.Length * sizeof(ushort), false);
        Reserve();
        Rlgl.DisableVertexArray();
    }

    void Reserve()
    {
        if (instances != 0)
            Rlgl.UnloadVertexBuffer(instances);
        instanceCapacity = sorted.Length;
        instances = Rlgl.LoadVertexBuffer(null, instanceCapacity * sizeof(Quad), true);
        foreach ((uint index, _, _, _) in Layout)
        {
            Rlgl.EnableVertexAttribute(index);
            Rlgl.SetVertexAttributeDivisor(index, 1);
        }
    }

    /// <summary>Whether some texture of the list is still being made.</summary>
    public static bool IsIncomplete(DrawList list)
    {
        for (int i = 0; i < list.Count; i++)
        {
            if (list.PageOf(i) == 0)
                return true;
        }
        return false;
    }

    /// <summary>
    /// Draws the list. <paramref name="behind"/> is how far the screen lags behind the last update, as a fraction of an
    /// update; everything that moves is drawn that much further back.
    /// </summary>
    public void Draw(DrawList list, float behind)
    {
        SortAndCull(list);
        CacheStillQuads();
        Redraw(behind);
    }

    /// <summary>
    /// Replaces all quads that have been still for a while by one cached layer, which is drawn first.
    /// </summary>
    void CacheStillQuads()
    {
        StillLayerFinder.LayerAction answer = stillFinder.Update(sorted.AsSpan(0, count), pages.AsSpan(0, count));
        if (answer == StillLayerFinder.LayerAction.Nothing)
            return;
        if (stillQuads.Length < sorted.Length)
        {
            stillQuads = new Quad[sorted.Length];
            stillPages = new int[sorted.Length];
        }
        int stills = 0;
        int moving = 0;
        for (int i = 0; i < count; i++)
        {
            if (stillFinder[i])
            {
                stillQuads[stills] = sorted[i];
                stillPages[stills++] = pages[i];
            }
            else
            {
                sorted[moving] = sorted[i];
                pages[moving++] = pages[i];
            }
        }
        if (answer == StillLayerFinder.LayerAction.MakeNew || !cachedLayer.Fits)
            DrawCachedLayer(stills);
        // The array has room for one more, because at least one quad was still.
        Array.Copy(sorted, 0, sorted, 1, moving);
        Array.Copy(pages, 0, pages, 1, moving);
        sorted[0] = CachedLayer.FullViewQuad;
        pages[0] = CachedLayerPage;
        count = moving + 1;
    }

    void DrawCachedLayer(int stills) => cachedLayer.Draw(() => DrawOnly(stillQuads, stillPages, stills));

    /// <summary>Draws the same quads as the last time.</summary>
    public void Redraw(float behind)
    {
        DrawCalls = 0;
        if (count == 0)
            return;
        // Changing the blend mode also flushes raylib's own batch, which unbinds everything, so do it first.
        Rlgl.SetBlendFactors(One, OneMinusAlpha, Add);
        Rlgl.SetBlendMode(BlendMode.Custom);
        // Mirrored quads show their back.
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableVertexArray(array);
        Upload();
        Rlgl.ActiveTextureSlot(0);
        DrawRuns(behind);
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Rlgl.DisableVertexBuffer();
        Rlgl.DisableVertexArray();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    void DrawRuns(float behind)
    {
        QuadProgram? used = null;
        for (int first = 0; first < count; )
        {
            int page = pages[first];
            QuadProgram program = ProgramFor(sorted[first]);
            int end = first + 1;
            while (end < count && pages[end] == page && ProgramFor(sorted[end]) == program)
                end++;
            if (program != used)
                (used = program).Use(behind);
            Rlgl.EnableTexture(page == CachedLayerPage ? cachedLayer.Texture : atlas.Texture(page));
            DrawRun(first, end - first);
            first = end;
        }
    }

    /// <summary>Draws something invisible, so that the driver compiles the shaders before they are needed.</summary>
    public void WarmUp(Region any) =>
        DrawOnly([CachedLayer.FullViewQuad with { Texture = any.Texture, Tint = 0 }], [any.Page], 1);

    /// <summary>Draws only the dimmed background, for the space around the view.</summary>
    public void DrawBackdrop() => DrawOnly(backdrop, backdropPages, backdropCount);

    /// <summary>Draws what continues beside the view, on its left (0) or right (1).</summary>
    public void DrawBeside(int side) => DrawOnly(sideQuads[side], sidePages[side], sideCounts[side]);

    void DrawOnly(Quad[] some, int[] theirPages, int number)
    {
        Quad[] all = sorted;
        int[] allPages = pages;
        int allCount = count;
        sorted = some;
        pages = theirPages;
        count = number;
        Redraw(0);
        sorted = all;
        pages = allPages;
        count = allCount;
    }

    /// <summary>Darkens everything outside the view, each colour channel by its own factor.</summary>
    const uint DimFactors = 0xFF948474;

    static uint Dim(uint tint)
    {
        uint result = tint & 0xFF000000;
        for (int shift = 0; shift < 24; shift += 8)
            result |= (tint >> shift & 255) * (DimFactors >> shift & 255) / 255 << shift;
        return result;
    }

    void AddMirrored(Quad quad, int page)
    {
        int side = quad.Center.X < 0 ? 0 : 1;
        (quad.Center.X, quad.AxisX.X, quad.AxisY.X, quad.Motion.X) = (
            -quad.Center.X,
            -quad.AxisX.X,
            -quad.AxisY.X,
            -quad.Motion.X
        );
        AddBeside(side, quad, page);
    }

    void AddOutsidePart(Quad quad, int page)
    {
        const float ViewWidth = 7.2f;
        float half = MathF.Abs(quad.AxisX.X) + MathF.Abs(quad.AxisY.X);
        float middle = quad.Center.X;
        for (int side = 0; side < 2; side++)
        {
            int way = 2 * side - 1;
            if (way * middle + half <= ViewWidth / 2)
                continue;
            quad.Center.X = middle - way * ViewWidth;
            AddBeside(side, quad, page);
        }
    }

    void AddBeside(int side, Quad quad, int page)
    {
        ref int number = ref sideCounts[side];
        if (number == sideQuads[side].Length)
            return;
        quad.Tint = Dim(quad.Tint);
        (sideQuads[side][number], sidePages[side][number++]) = (quad, page);
    }

    void AddBackdrop(Quad quad, int page)
    {
        quad.Tint = Dim(quad.Tint);
        backdrop[backdropCount] = quad;
        backdropPages[backdropCount++] = page;
    }

    public void BeginScene() => stillFinder.Reset();

    /// <summary>Drops all quads, because their textures are gone.</summary>
    public void Clear()
    {
        count = backdropCount = sideCounts[0] = sideCounts[1] = 0;
        stillFinder.Reset();
    }

    void SortAndCull(DrawList list)
    {
        ReadOnlySpan<int> order = list.Sort();
        ReadOnlySpan<Quad> quads = list.Quads;
        count = backdropCount = sideCounts[0] = sideCounts[1] = 0;
        bool isBehindAll = true;
        culler.FindPanels(order, list);
        for (int i = 0; i < order.Length; i++)
        {
            ref readonly Quad quad = ref quads[order[i]];
            int page = list.PageOf(order[i]);
            // Its texture is still being made.
            if (page == 0)
                continue;
            bool isLarge = IsLarge(quad);
            SparseTexture? parts = isLarge ? atlas.PartsOf(page, quad.Texture) : null;
            isBehindAll &= FillsView(quad) && parts == null && backdropCount < backdrop.Length;
            if (isBehindAll)
                AddBackdrop(quad, page);
            if ((quad.Flags & Quad.MirroredOutside) != 0)
                AddMirrored(quad, page);
            if ((quad.Flags & Quad.DrawnOutside) != 0)
                AddOutsidePart(quad, page);
            if (culler.Hides(quad, i))
                continue;
            if (parts != null)
                AddParts(quad, page, parts, i);
            else if (
                isLarge
                && quad.AxisX.Y == 0
                && quad.AxisY.X == 0
                && culler.LargestCoveredArea(quad, i) is { } hole
            )
                AddAround(quad, page, hole);
            else
                AddQuad(quad, page);
        }
    }

    /// <summary>Whether the quad is large and simple enough for leaving out its empty or covered parts.</summary>
    static bool IsLarge(in Quad quad) =>
        MathF.Abs(quad.AxisX.X * quad.AxisY.Y) > 1
        && quad.Bend == default
        && (quad.Flags & Quad.Gradient) == 0
        && !IsRich(quad);

    static bool FillsView(in Quad quad) => quad.AxisX.X > 3.5f && quad.AxisY.Y > 6;

    void AddAround(in Quad whole, int page, Vector4 hole)
    {
        foreach (Quad part in OcclusionCuller.PartsAround(whole, hole))
            AddQuad(part, page);
    }

    void AddParts(in Quad whole, int page, SparseTexture parts, int at)
    {
        const float Top = 6.5f;
        bool isUpright = whole.AxisX.Y == 0;
        foreach (Vector4 box in parts.Boxes)
        {
            Quad part = SparseTexture.Cut(whole, box);
            if ((!isUpright || MathF.Abs(part.Center.Y) - MathF.Abs(part.AxisY.Y) < Top) && !culler.Hides(part, at))
                AddQuad(part, page);
        }
    }

    void AddQuad(in Quad quad, int page)
    {
        if (count == sorted.Length)
        {
            Array.Resize(ref sorted, count * 2);
            Array.Resize(ref pages, count * 2);
        }
        pages[count] = page;
        sorted[count++] = quad;
    }

    void Upload()
    {
        if (sorted.Length > instanceCapacity)
            Reserve();
        fixed (Quad* data = sorted)
            Rlgl.UpdateVertexBuffer(instances, data, count * sizeof(Quad), 0);
    }

    void DrawRun(int first, int count)
    {
        Rlgl.EnableVertexBuffer(instances);
        foreach ((uint index, int parts, int kind, int offset) in Layout)
            Rlgl.SetVertexAttribute(index, parts, kind, kind == Byte, sizeof(Quad), first * sizeof(Quad) + offset);
        Rlgl.DrawVertexArrayElementsInstanced(0, 6, null, count);
        DrawCalls++;
    }

    QuadProgram ProgramFor(in Quad quad) =>
        IsRich(quad) ? rich
        : quad.Effects == 0 ? bare
        : plain;

    /// <summary>
    /// Whether the quad needs the rich shader. A clip needs it only where the quad is rotated or bent.
    /// </summary>
    static bool IsRich(in Quad quad) =>
        (quad.Effects & RichEffects) != 0
        || (quad.Flags & RichFlags) != 0
        || ((quad.AxisX.Y != 0 || quad.AxisY.X != 0 || quad.Bend != default) && quad.Clip != Quad.Unclipped);
}
