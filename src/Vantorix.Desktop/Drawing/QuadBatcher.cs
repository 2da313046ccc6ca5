using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>
/// Uploads all quads of a frame at once, and draws them in as few draw calls as their atlas pages and effects allow.
/// </summary>
sealed unsafe class QuadBatcher
{
    // OpenGL's numbers for the types of vertex attributes.
    const int FloatType = 0x1406;
    const int ByteType = 0x1401;

    // OpenGL's numbers for adding a colour to what lies behind it.
    const int OneFactor = 1;
    const int OneMinusAlphaFactor = 0x0303;
    const int AddEquation = 0x8006;

    /// <summary>The bits of a quad's effects that need the rich shader: dissolve and hue.</summary>
    const uint RichEffects = 0xFFFF0000;

    /// <summary>The bits of a quad's flags that need the rich shader: outline, round clip and sector.</summary>
    const uint RichFlags = 0x00FFFF00 | Quad.Sector;

    /// <summary>The number of the shaders' input for the corner. The inputs for the quad's fields follow it.</summary>
    const uint CornerInput = 0;

    /// <summary>An input of the shaders: some numbers that follow each other in the memory of a quad.</summary>
    readonly record struct ShaderInput(int Count, int Type)
    {
        public int Bytes => Type == FloatType ? Count * sizeof(float) : Count;
    }

    /// <summary>The inputs for the fields of a <see cref="Quad"/>, in the order of its memory.</summary>
    static readonly ShaderInput[] FieldInputs =
    [
        new(Count: 4, FloatType), // Center and AxisX
        new(Count: 4, FloatType), // AxisY and Motion
        new(Count: 4, FloatType), // Texture
        new(Count: 4, FloatType), // Clip
        new(Count: 4, ByteType), // Tint
        new(Count: 4, ByteType), // FlashColor
        new(Count: 4, ByteType), // OutlineColor
        new(Count: 4, ByteType), // Effects
        new(Count: 4, ByteType), // Flags
        new(Count: 2, FloatType), // CornerOffset
        new(Count: 4, ByteType), // TopTintOrSectorShare
    ];

    // The three programs, from the fastest to the slowest. The bare one shows no flash and no greyscale; the plain one
    // shows them, but none of the effects that need the rich one.
    readonly QuadProgram bareProgram = new(QuadShader.PlainVertex, QuadShader.BareFragment);
    readonly QuadProgram plainProgram = new(QuadShader.PlainVertex, QuadShader.PlainFragment);
    readonly QuadProgram richProgram = new(QuadShader.RichVertex, QuadShader.RichFragment);
    readonly TextureAtlas atlas;
    readonly CachedLayer cachedLayer;

    /// <summary>OpenGL's description of the buffers that a draw call reads.</summary>
    readonly uint vertexArray;

    /// <summary>The buffer on the graphics card for the quads.</summary>
    uint instanceBuffer;

    /// <summary>The number of quads for which that buffer has room.</summary>
    int instanceCapacity;

    /// <summary>How many draw calls the last <see cref="Draw"/> took.</summary>
    public int DrawCalls { get; private set; }

    public QuadBatcher(TextureAtlas atlas, CachedLayer cachedLayer, int capacity)
    {
        this.atlas = atlas;
        this.cachedLayer = cachedLayer;
        vertexArray = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(vertexArray);
        CreateCorners();
        CreateInstanceBuffer(capacity);
        Rlgl.DisableVertexArray();
    }

    /// <summary>Creates the corners that all quads share, and the two triangles between them.</summary>
    static void CreateCorners()
    {
        float[] corners = [-1, -1, 1, -1, 1, 1, -1, 1];
        ushort[] triangles = [0, 1, 2, 0, 2, 3];
        fixed (float* data = corners)
            Rlgl.LoadVertexBuffer(data, corners.Length * sizeof(float), false);
        Rlgl.SetVertexAttribute(CornerInput, 2, FloatType, false, 0, 0);
        Rlgl.EnableVertexAttribute(CornerInput);
        fixed (ushort* data = triangles)
            Rlgl.LoadVertexBufferElement(data, triangles.Length * sizeof(ushort), false);
    }

    void CreateInstanceBuffer(int capacity)
    {
        if (instanceBuffer != 0)
            Rlgl.UnloadVertexBuffer(instanceBuffer);
        instanceCapacity = capacity;
        instanceBuffer = Rlgl.LoadVertexBuffer(null, capacity * sizeof(Quad), true);
        for (uint input = CornerInput + 1; input <= FieldInputs.Length; input++)
        {
            Rlgl.EnableVertexAttribute(input);
            // Read the next value for each quad, not for each corner.
            Rlgl.SetVertexAttributeDivisor(input, 1);
        }
    }

    /// <summary>Draws the quads of the last update.</summary>
    /// <param name="lag">
    /// How far the screen is behind the last update, as a fraction of an update. Moving quads are drawn where they were
    /// at that moment.
    /// </param>
    public void Draw(OrderedQuads quads, float lag)
    {
        DrawCalls = 0;
        if (quads.Count == 0)
            return;
        // Changing the blend mode also flushes raylib's own batch, which unbinds everything, so do it first.
        Rlgl.SetBlendFactors(OneFactor, OneMinusAlphaFactor, AddEquation);
        Rlgl.SetBlendMode(BlendMode.Custom);
        // Mirrored quads show their back.
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableVertexArray(vertexArray);
        Upload(quads);
        Rlgl.ActiveTextureSlot(0);
        DrawRuns(quads.Quads, quads.Pages, lag);
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
        Rlgl.DisableVertexBuffer();
        Rlgl.DisableVertexArray();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    void Upload(OrderedQuads quads)
    {
        if (quads.Capacity > instanceCapacity)
            CreateInstanceBuffer(quads.Capacity);
        fixed (Quad* data = quads.Quads)
            Rlgl.UpdateVertexBuffer(instanceBuffer, data, quads.Count * sizeof(Quad), 0);
    }

    /// <summary>Draws all quads, with one draw call for each run of quads with the same page and shader.</summary>
    void DrawRuns(ReadOnlySpan<Quad> quads, ReadOnlySpan<int> pages, float lag)
    {
        QuadProgram? activeProgram = null;
        for (int first = 0; first < quads.Length; )
        {
            int page = pages[first];
            QuadProgram program = ChooseProgram(quads[first]);
            int end = first + 1;
            while (end < quads.Length && pages[end] == page && ChooseProgram(quads[end]) == program)
                end++;
            if (program != activeProgram)
            {
                program.Use(lag);
                activeProgram = program;
            }
            Rlgl.EnableTexture(page == CachedLayer.PageNumber ? cachedLayer.Texture : atlas.GetTexture(page));
            DrawRun(first, end - first);
            first = end;
        }
    }

    void DrawRun(int first, int quadCount)
    {
        const int CornersOfTwoTriangles = 6;
        Rlgl.EnableVertexBuffer(instanceBuffer);
        uint input = CornerInput;
        int offset = first * sizeof(Quad);
        foreach (ShaderInput field in FieldInputs)
        {
            input++;
            // The shader gets bytes as fractions of 255.
            bool isFraction = field.Type == ByteType;
            Rlgl.SetVertexAttribute(input, field.Count, field.Type, isFraction, sizeof(Quad), offset);
            offset += field.Bytes;
        }
        Rlgl.DrawVertexArrayElementsInstanced(0, CornersOfTwoTriangles, null, quadCount);
        DrawCalls++;
    }

    QuadProgram ChooseProgram(in Quad quad)
    {
        if (NeedsRichProgram(quad))
            return richProgram;
        return quad.Effects == 0 ? bareProgram : plainProgram;
    }

    /// <summary>
    /// Whether the quad needs the rich shader. A clip needs it only where the quad is rotated or bent.
    /// </summary>
    public static bool NeedsRichProgram(in Quad quad)
    {
        if ((quad.Effects & RichEffects) != 0 || (quad.Flags & RichFlags) != 0)
            return true;
        bool isRotatedOrBent = quad.AxisX.Y != 0 || quad.AxisY.X != 0 || quad.CornerOffset != default;
        return isRotatedOrBent && quad.Clip != Quad.Unclipped;
    }
}
