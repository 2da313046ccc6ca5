using System.Text;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>A compiled program of <see cref="QuadShader"/>, with the locations of its uniforms.</summary>
sealed unsafe class QuadProgram
{
    readonly uint shader;

    readonly int lagLocation;
    readonly int timeLocation;
    readonly int textureLocation;

    public QuadProgram(string vertexCode, string fragmentCode)
    {
        fixed (
            byte* vertex = ToCString(vertexCode),
                fragment = ToCString(fragmentCode)
        )
            shader = Rlgl.LoadShaderCode((sbyte*)vertex, (sbyte*)fragment);
        lagLocation = Find("lag");
        timeLocation = Find("time");
        textureLocation = Find("page");
    }

    int Find(string uniform)
    {
        fixed (byte* name = ToCString(uniform))
            return Rlgl.GetLocationUniform(shader, (sbyte*)name);
    }

    /// <summary>Converts to a string of the language C, which ends with a zero.</summary>
    static byte[] ToCString(string text) => Encoding.ASCII.GetBytes(text + '\0');

    /// <summary>Makes the next draw calls use this program.</summary>
    public void Use(float lag)
    {
        const int Float = (int)ShaderUniformDataType.Float;
        const int Int = (int)ShaderUniformDataType.Int;
        // A large number would leave the shader too few decimals.
        float time = (float)(Time.Now % 1000);
        int textureSlot = 0;
        Rlgl.EnableShader(shader);
        Rlgl.SetUniform(lagLocation, &lag, Float, 1);
        // Only the rich shader has this uniform.
        if (timeLocation >= 0)
            Rlgl.SetUniform(timeLocation, &time, Float, 1);
        Rlgl.SetUniform(textureLocation, &textureSlot, Int, 1);
    }
}
