using System.Globalization;
using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Red, green, blue and opacity, 0 to 1 each.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Transparent = new(0, 0, 0, 0);

    public Color WithAlpha(float alpha) => new(R, G, B, alpha);

    public static Color Lerp(Color from, Color to, float t) =>
        FromVector(Vector4.Lerp(from.ToVector(), to.ToVector(), t));

    public static Color operator *(Color a, Color b) => FromVector(a.ToVector() * b.ToVector());

    /// <summary>Makes a colour darker or brighter. Its opacity stays the same.</summary>
    public static Color operator *(Color a, float factor) => new(a.R * factor, a.G * factor, a.B * factor, a.A);

    public Vector4 ToVector() => new(R, G, B, A);

    public static Color FromVector(Vector4 v) => new(v.X, v.Y, v.Z, v.W);

    /// <summary>Packed as the graphics card reads it: red in the lowest byte.</summary>
    public uint Packed => ToByte(R) | ToByte(G) << 8 | ToByte(B) << 16 | ToByte(A) << 24;

    static uint ToByte(float channel) => (uint)(Math.Clamp(channel, 0f, 1f) * 255 + 0.5f);

    /// <summary>
    /// Parses "#RGB", "#RGBA", "#RRGGBB" or "#RRGGBBAA", with or without the #. Returns white if the text is invalid.
    /// </summary>
    public static Color FromHex(string text) => TryParseHex(text, out Color color) ? color : White;

    public static bool TryParseHex(string text, out Color color)
    {
        string digits = text.TrimStart('#');
        bool isShort = digits.Length is 3 or 4;
        if (isShort)
            digits = string.Concat(digits.Select(digit => $"{digit}{digit}"));
        bool lacksAlpha = digits.Length == 6;
        if (lacksAlpha)
            digits += "FF";
        color = White;
        if (digits.Length != 8)
            return false;
        if (!uint.TryParse(digits, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out uint bits))
            return false;
        color = new Color(
            (bits >> 24) / 255f,
            (bits >> 16 & 255) / 255f,
            (bits >> 8 & 255) / 255f,
            (bits & 255) / 255f
        );
        return true;
    }
}
