using System.Text;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>A compiled shader program for quads, with the locations of its uniforms.</summary>
sealed unsafe class QuadProgram
{
    readonly uint shader;
    readonly int between,
        moment,
        page;

    public QuadProgram(string vertexCode, string fragmentCode)
    {
        fixed (
            byte* vertex = Text(vertexCode),
                fragment = Text(fragmentCode)
        )
            shader = Rlgl.LoadShaderCode((sbyte*)vertex, (sbyte*)fragment);
        (between, moment, page) = (Find("between"), Find("moment"), Find("page"));
    }

    int Find(string uniform)
    {
        fixed (byte* name = Text(uniform))
            return Rlgl.GetLocationUniform(shader, (sbyte*)name);
    }

    static byte[] Text(string text) => Encoding.ASCII.GetBytes(text + '\0');

    public void Use(float behind)
    {
        const int Single = 0;
        const int Int = 4;
        float now = (float)(Time.Now % 1000);
        int slot = 0;
        Rlgl.EnableShader(shader);
        Rlgl.SetUniform(between, &behind, Single, 1);
        if (moment >= 0)
            Rlgl.SetUniform(moment, &now, Single, 1);
        Rlgl.SetUniform(page, &slot, Int, 1);
    }
}
