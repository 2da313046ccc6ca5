using System.Numerics;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>
/// Uploads all quads of a frame at once, and draws them in as few draw calls as their atlas pages and effects allow.
/// </summary>
public sealed unsafe class QuadBatcher
{
    /// <summary>The space on the left of the view, for <see cref="DrawBeside"/>.</summary>
    public const int Left = 0;

    /// <summary>The space on the right of the view, for <see cref="DrawBeside"/>.</summary>
    public const int Right = 1;

    // OpenGL's numbers for the types of vertex attributes.
    const int FloatType = 0x1406;
    const int ByteType = 0x1401;

    // OpenGL's numbers for adding a colour to what lies behind it.
    const int OneFactor = 1;
    const int OneMinusAlphaFactor = 0x0303;
    const int AddEquation = 0x8006;

    /// <summary>The page of a quad whose texture is still being made.</summary>
    const int NoPage = 0;

    /// <summary>Stands for the texture of the cached layer. No page of the atlas has this number.</summary>
    const int CachedLayerPage = -1;

    /// <summary>The bits of a quad's effects that need the rich shader: dissolve and hue.</summary>
    const uint RichEffects = 0xFFFF0000;

    /// <summary>The bits of a quad's flags that need the rich shader: outline, round clip and sector.</summary>
    const uint RichFlags = 0x00FFFF00 | Quad.Sector;

    /// <summary>
    /// Where the shader finds the fields of a <see cref="Quad"/>. Components is the number of values, Offset the
    /// position in the quad in bytes. Attribute 0 is the corner.
    /// </summary>
    static readonly (uint Index, int Components, int Type, int Offset)[] VertexAttributes =
    [
        (1, 4, FloatType, 0), // Center and AxisX
        (2, 4, FloatType, 16), // AxisY and Motion
        (3, 4, FloatType, 32), // Texture
        (4, 4, FloatType, 48), // Clip
        (5, 4, ByteType, 64), // Tint
        (6, 4, ByteType, 68), // FlashColor
        (7, 4, ByteType, 72), // OutlineColor
        (8, 4, ByteType, 76), // Effects
        (9, 4, ByteType, 80), // Flags
        (10, 2, FloatType, 84), // CornerOffset
        (11, 4, ByteType, 92), // TopTintOrSectorShare
    ];

    readonly QuadProgram bareProgram = new(QuadShader.PlainVertex, QuadShader.BareFragment);
    readonly QuadProgram plainProgram = new(QuadShader.PlainVertex, QuadShader.PlainFragment);
    readonly QuadProgram richProgram = new(QuadShader.RichVertex, QuadShader.RichFragment);

    /// <summary>OpenGL's description of the buffers that a draw call reads.</summary>
    readonly uint vertexArray;

    /// <summary>The buffer with the quads of a frame.</summary>
    uint instanceBuffer;

    /// <summary>The number of quads for which the buffer has room.</summary>
    int instanceCapacity;

    /// <summary>The quads to draw, in drawing order.</summary>
    Quad[] orderedQuads = new Quad[8192];

    /// <summary>The atlas page of each quad to draw.</summary>
    int[] pages = new int[8192];

    /// <summary>The number of quads to draw.</summary>
    int count;

    readonly TextureAtlas atlas;
    readonly HiddenQuadFinder hiddenQuadFinder;
    readonly StillLayerFinder stillFinder = new();
    readonly CachedLayer cachedLayer = new();

    // The quads in the cached layer, and their pages.
    Quad[] stillQuads = [];
    int[] stillPages = [];

    // Dimmed copies of the quads that fill the view behind everything else, for the space around the view.
    readonly Quad[] backdrop = new Quad[8];
    readonly int[] backdropPages = new int[8];
    int backdropCount;

    // Dimmed copies of the quads that continue beside the view, for each side.
    readonly Quad[][] sideQuads = [new Quad[4], new Quad[4]];
    readonly int[][] sidePages = [new int[4], new int[4]];
    readonly int[] sideCounts = new int[2];

    /// <summary>Draw calls of the last frame.</summary>
    public int DrawCalls { get; private set; }

    public QuadBatcher(TextureAtlas atlas)
    {
        this.atlas = atlas;
        hiddenQuadFinder = new HiddenQuadFinder(atlas.IsSolid);
        vertexArray = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(vertexArray);
        CreateCorners();
        CreateInstanceBuffer();
        Rlgl.DisableVertexArray();
    }

    /// <summary>Creates the corners that all quads share, and the two triangles between them.</summary>
    static void CreateCorners()
    {
        float[] corners = [-1, -1, 1, -1, 1, 1, -1, 1];
        ushort[] triangles = [0, 1, 2, 0, 2, 3];
        fixed (float* data = corners)
            Rlgl.LoadVertexBuffer(data, corners.Length * sizeof(float), false);
        Rlgl.SetVertexAttribute(0, 2, FloatType, false, 0, 0);
        Rlgl.EnableVertexAttribute(0);
        fixed (ushort* data = triangles)
            Rlgl.LoadVertexBufferElement(data, triangles.Length * sizeof(ushort), false);
    }

    /// <summary>Creates a buffer with room for all quads.</summary>
    void CreateInstanceBuffer()
    {
        if (instanceBuffer != 0)
            Rlgl.UnloadVertexBuffer(instanceBuffer);
        instanceCapacity = orderedQuads.Length;
        instanceBuffer = Rlgl.LoadVertexBuffer(null, instanceCapacity * sizeof(Quad), true);
        foreach ((uint index, _, _, _) in VertexAttributes)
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
            if (list.PageOf(i) == NoPage)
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
        count = 0;
        backdropCount = 0;
        sideCounts[Left] = 0;
        sideCounts[Right] = 0;
    }

    /// <summary>Draws something invisible, so that the driver compiles the shaders before they are needed.</summary>
    public void CompileShaders(TextureRegion region) =>
        DrawOnly([CachedLayer.FullViewQuad with { Texture = region.Texture, Tint = 0 }], [region.Page], 1);

    /// <summary>
    /// Draws the list. The <paramref name="lag"/> is how far the screen is behind the last update, as a fraction of an
    /// update; everything that moves is drawn that much further back.
    /// </summary>
    public void Draw(DrawList list, float lag)
    {
        SortAndSkipHidden(list);
        CacheStillQuads();
        Redraw(lag);
    }

    /// <summary>Copies the quads of the list in drawing order, except for the parts that nobody would see.</summary>
    void SortAndSkipHidden(DrawList list)
    {
        ReadOnlySpan<int> order = list.Sort();
        ReadOnlySpan<Quad> quads = list.Quads;
        DropQuads();
        // The backdrop is all quads from the back up to the first one that does not fill the view.
        bool isBehindAll = true;
        hiddenQuadFinder.FindPanels(order, list);
        for (int i = 0; i < order.Length; i++)
        {
            ref readonly Quad quad = ref quads[order[i]];
            int page = list.PageOf(order[i]);
            if (page == NoPage)
                continue;
            bool isLarge = IsLarge(quad);
            SparseTexture? filledParts = isLarge ? atlas.FilledPartsOf(page, quad.Texture) : null;
            isBehindAll &= FillsView(quad) && filledParts == null && backdropCount < backdrop.Length;
            if (isBehindAll)
                AddBackdrop(quad, page);
            if ((quad.Flags & Quad.MirroredOutside) != 0)
                AddMirrored(quad, page);
            if ((quad.Flags & Quad.DrawnOutside) != 0)
                AddOutsidePart(quad, page);
            if (hiddenQuadFinder.Hides(quad, i))
                continue;
            if (filledParts != null)
            {
                AddParts(quad, page, filledParts, i);
                continue;
            }
            bool isUpright = quad.AxisX.Y == 0 && quad.AxisY.X == 0;
            if (isLarge && isUpright && hiddenQuadFinder.LargestCoveredArea(quad, i) is { } hole)
                AddAround(quad, page, hole);
            else
                AddQuad(quad, page);
        }
    }

    /// <summary>Whether the quad is large and simple enough for leaving out its empty or covered parts.</summary>
    static bool IsLarge(in Quad quad) =>
        MathF.Abs(quad.AxisX.X * quad.AxisY.Y) > 1
        && quad.CornerOffset == default
        && (quad.Flags & Quad.Gradient) == 0
        && !IsRich(quad);

    /// <summary>Whether the quad is nearly as large as the view.</summary>
    static bool FillsView(in Quad quad) => quad.AxisX.X > 3.5f && quad.AxisY.Y > 6;

    /// <summary>Adds a quad without the area that a solid panel covers.</summary>
    void AddAround(in Quad whole, int page, Vector4 hole)
    {
        foreach (Quad part in HiddenQuadFinder.PartsAround(whole, hole))
            AddQuad(part, page);
    }

    /// <summary>Adds the filled parts of a quad, except for those outside the view or behind a panel.</summary>
    void AddParts(in Quad whole, int page, SparseTexture filledParts, int position)
    {
        // A little more than half the height of the view, because things move between two updates.
        const float MaxVisibleY = 6.5f;
        bool isUpright = whole.AxisX.Y == 0;
        foreach (Vector4 box in filledParts.Boxes)
        {
            Quad part = SparseTexture.PartInBox(whole, box);
            bool isOutside = isUpright && MathF.Abs(part.Center.Y) - MathF.Abs(part.AxisY.Y) >= MaxVisibleY;
            if (!isOutside && !hiddenQuadFinder.Hides(part, position))
                AddQuad(part, page);
        }
    }

    void AddQuad(in Quad quad, int page)
    {
        if (count == orderedQuads.Length)
        {
            Array.Resize(ref orderedQuads, count * 2);
            Array.Resize(ref pages, count * 2);
        }
        pages[count] = page;
        orderedQuads[count++] = quad;
    }

    void AddBackdrop(Quad quad, int page)
    {
        quad.Tint = Dim(quad.Tint);
        backdrop[backdropCount] = quad;
        backdropPages[backdropCount] = page;
        backdropCount++;
    }

    /// <summary>Adds the mirror image of a quad beside the view, on the side where the quad is.</summary>
    void AddMirrored(Quad quad, int page)
    {
        int side = quad.Center.X < 0 ? Left : Right;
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
            AddBeside(Left, quad, page);
        }
        if (middle + halfWidth > Camera.ViewHalfWidth)
        {
            quad.Center.X = middle - ViewWidth;
            AddBeside(Right, quad, page);
        }
    }

    void AddBeside(int side, Quad quad, int page)
    {
        int index = sideCounts[side];
        if (index == sideQuads[side].Length)
            return;
        quad.Tint = Dim(quad.Tint);
        sideQuads[side][index] = quad;
        sidePages[side][index] = page;
        sideCounts[side]++;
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
        StillLayerFinder.LayerAction action = stillFinder.Update(orderedQuads.AsSpan(0, count), pages.AsSpan(0, count));
        if (action == StillLayerFinder.LayerAction.Nothing)
            return;
        if (stillQuads.Length < orderedQuads.Length)
        {
            stillQuads = new Quad[orderedQuads.Length];
            stillPages = new int[orderedQuads.Length];
        }
        int stillCount = 0;
        int movingCount = 0;
        for (int i = 0; i < count; i++)
        {
            if (stillFinder[i])
            {
                stillQuads[stillCount] = orderedQuads[i];
                stillPages[stillCount] = pages[i];
                stillCount++;
            }
            else
            {
                orderedQuads[movingCount] = orderedQuads[i];
                pages[movingCount] = pages[i];
                movingCount++;
            }
        }
        if (action == StillLayerFinder.LayerAction.MakeNew || !cachedLayer.Fits)
            DrawCachedLayer(stillCount);
        // The array has room for one more, because at least one quad was still.
        Array.Copy(orderedQuads, 0, orderedQuads, 1, movingCount);
        Array.Copy(pages, 0, pages, 1, movingCount);
        orderedQuads[0] = CachedLayer.FullViewQuad;
        pages[0] = CachedLayerPage;
        count = movingCount + 1;
    }

    void DrawCachedLayer(int stillCount) => cachedLayer.Draw(() => DrawOnly(stillQuads, stillPages, stillCount));

    /// <summary>Draws the same quads as the last time.</summary>
    public void Redraw(float lag)
    {
        DrawCalls = 0;
        if (count == 0)
            return;
        // Changing the blend mode also flushes raylib's own batch, which unbinds everything, so do it first.
        Rlgl.SetBlendFactors(OneFactor, OneMinusAlphaFactor, AddEquation);
        Rlgl.SetBlendMode(BlendMode.Custom);
        // Mirrored quads show their back.
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableVertexArray(vertexArray);
        Upload();
        Rlgl.ActiveTextureSlot(0);
        DrawRuns(lag);
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Rlgl.DisableVertexBuffer();
        Rlgl.DisableVertexArray();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    void Upload()
    {
        if (orderedQuads.Length > instanceCapacity)
            CreateInstanceBuffer();
        fixed (Quad* data = orderedQuads)
            Rlgl.UpdateVertexBuffer(instanceBuffer, data, count * sizeof(Quad), 0);
    }

    /// <summary>Draws all quads, with one draw call for each run of quads with the same page and shader.</summary>
    void DrawRuns(float lag)
    {
        QuadProgram? activeProgram = null;
        for (int first = 0; first < count; )
        {
            int page = pages[first];
            QuadProgram program = ProgramFor(orderedQuads[first]);
            int end = first + 1;
            while (end < count && pages[end] == page && ProgramFor(orderedQuads[end]) == program)
                end++;
            if (program != activeProgram)
            {
                program.Use(lag);
                activeProgram = program;
            }
            Rlgl.EnableTexture(page == CachedLayerPage ? cachedLayer.Texture : atlas.Texture(page));
            DrawRun(first, end - first);
            first = end;
        }
    }

    void DrawRun(int first, int quadCount)
    {
        const int CornersOfTwoTriangles = 6;
        int start = first * sizeof(Quad);
        Rlgl.EnableVertexBuffer(instanceBuffer);
        foreach ((uint index, int components, int type, int offset) in VertexAttributes)
        {
            // The shader gets bytes as fractions of 255.
            bool isFraction = type == ByteType;
            Rlgl.SetVertexAttribute(index, components, type, isFraction, sizeof(Quad), start + offset);
        }
        Rlgl.DrawVertexArrayElementsInstanced(0, CornersOfTwoTriangles, null, quadCount);
        DrawCalls++;
    }

    QuadProgram ProgramFor(in Quad quad)
    {
        if (IsRich(quad))
            return richProgram;
        return quad.Effects == 0 ? bareProgram : plainProgram;
    }

    /// <summary>
    /// Whether the quad needs the rich shader. A clip needs it only where the quad is rotated or bent.
    /// </summary>
    static bool IsRich(in Quad quad)
    {
        if ((quad.Effects & RichEffects) != 0 || (quad.Flags & RichFlags) != 0)
            return true;
        bool isRotatedOrBent = quad.AxisX.Y != 0 || quad.AxisY.X != 0 || quad.CornerOffset != default;
        return isRotatedOrBent && quad.Clip != Quad.Unclipped;
    }

    /// <summary>Draws only the dimmed background, for the space around the view.</summary>
    public void DrawBackdrop() => DrawOnly(backdrop, backdropPages, backdropCount);

    /// <summary>Draws what continues beside the view, on its left or its right.</summary>
    public void DrawBeside(int side) => DrawOnly(sideQuads[side], sidePages[side], sideCounts[side]);

    /// <summary>Draws the given quads instead of those of the frame.</summary>
    void DrawOnly(Quad[] otherQuads, int[] otherPages, int otherCount)
    {
        Quad[] frameQuads = orderedQuads;
        int[] framePages = pages;
        int frameCount = count;
        orderedQuads = otherQuads;
        pages = otherPages;
        count = otherCount;
        Redraw(0);
        orderedQuads = frameQuads;
        pages = framePages;
        count = frameCount;
    }
}
