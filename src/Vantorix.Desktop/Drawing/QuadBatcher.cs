using System.Text;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>Sends a whole frame of quads in one go.</summary>
public sealed unsafe class QuadBatcher : IDisposable
{
    const int Float = 0x1406, Byte = 0x1401, One = 1, OneMinusAlpha = 0x0303, Add = 0x8006;

    /// <summary>Attribute, number of parts, kind of part, place in a Quad.</summary>
    static readonly (uint Index, int Parts, int Kind, int Offset)[] Layout =
    [
        (1, 4, Float, 0), (2, 4, Float, 16), (3, 4, Float, 32), (4, 4, Float, 48),
        (5, 4, Byte, 64), (6, 4, Byte, 68), (7, 4, Byte, 72), (8, 4, Byte, 76), (9, 4, Byte, 80),
    ];

    readonly uint shader, array, corners;
    readonly int between, texel;
    readonly int[] samplers = new int[Atlas.MostPages];
    uint instances;
    Quad[] sorted = new Quad[8192];

    public QuadBatcher()
    {
        shader = Compile();
        between = Uniform("between");
        texel = Uniform("texel");
        for (int i = 0; i < samplers.Length; i++)
            samplers[i] = Uniform($"page{i}");
        array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        float[] square = [-1, -1, 1, -1, 1, 1, -1, -1, 1, 1, -1, 1];
        fixed (float* data = square)
            corners = Rlgl.LoadVertexBuffer(data, square.Length * sizeof(float), false);
        Rlgl.SetVertexAttribute(0, 2, Float, false, 0, 0);
        Rlgl.EnableVertexAttribute(0);
        Reserve();
        Rlgl.DisableVertexArray();
    }

    void Reserve()
    {
        if (instances != 0)
            Rlgl.UnloadVertexBuffer(instances);
        instances = Rlgl.LoadVertexBuffer(null, sorted.Length * sizeof(Quad), true);
        foreach ((uint index, int parts, int kind, int offset) in Layout)
        {
            Rlgl.SetVertexAttribute(index, parts, kind, kind == Byte, sizeof(Quad), offset);
            Rlgl.EnableVertexAttribute(index);
            Rlgl.SetVertexAttributeDivisor(index, 1);
        }
    }

    /// <summary>How far the screen is behind the last update, in parts of an update, moves everything back by as much.</summary>
    public void Draw(DrawList list, Atlas atlas, float behind)
    {
        ReadOnlySpan<int> order = list.Sort();
        if (order.Length == 0 || atlas.PageCount == 0)
            return;
        // Changing the blend mode also sends the library's own batch, which unbinds everything: so it comes first.
        Rlgl.SetBlendFactors(One, OneMinusAlpha, Add);
        Rlgl.SetBlendMode(BlendMode.Custom);
        // A mirrored picture shows its other side.
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableVertexArray(array);
        if (order.Length > sorted.Length)
        {
            sorted = new Quad[order.Length * 2];
            Reserve();
        }
        ReadOnlySpan<Quad> quads = list.Quads;
        for (int i = 0; i < order.Length; i++)
        {
            sorted[i] = quads[order[i]];
            sorted[i].Flags |= (uint)list.PageOf(order[i]) << 24;
        }
        fixed (Quad* data = sorted)
            Rlgl.UpdateVertexBuffer(instances, data, order.Length * sizeof(Quad), 0);
        Rlgl.EnableShader(shader);
        Set(between, behind);
        Set(texel, 1f / Atlas.PageSize);
        for (int i = 0; i < samplers.Length; i++)
        {
            Rlgl.ActiveTextureSlot(i);
            Rlgl.EnableTexture(atlas.Texture(Math.Min(i + 1, atlas.PageCount)));
            int slot = i;
            const int Int = 4;
            Rlgl.SetUniform(samplers[i], &slot, Int, 1);
        }
        Rlgl.DrawVertexArrayInstanced(0, 6, order.Length);
        for (int i = samplers.Length - 1; i >= 0; i--)
        {
            Rlgl.ActiveTextureSlot(i);
            Rlgl.DisableTexture();
        }
        Rlgl.DisableShader();
        Rlgl.DisableVertexArray();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    static void Set(int uniform, float value)
    {
        const int Single = 0;
        Rlgl.SetUniform(uniform, &value, Single, 1);
    }

    static uint Compile()
    {
        fixed (byte* vertex = Text(QuadShader.Vertex), fragment = Text(QuadShader.Fragment))
            return Rlgl.LoadShaderCode((sbyte*)vertex, (sbyte*)fragment);
    }

    int Uniform(string name)
    {
        fixed (byte* text = Text(name))
            return Rlgl.GetLocationUniform(shader, (sbyte*)text);
    }

    static byte[] Text(string text) => Encoding.ASCII.GetBytes(text + '\0');

    public void Dispose()
    {
        Rlgl.UnloadVertexBuffer(corners);
        Rlgl.UnloadVertexBuffer(instances);
        Rlgl.UnloadVertexArray(array);
        Rlgl.UnloadShaderProgram(shader);
    }
}
