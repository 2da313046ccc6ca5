namespace Vantorix.Game;

// Extension methods for colours.
public static partial class ExtensionMethods
{
    /// <summary>
    /// Returns a random colour. One randomly chosen channel is at least <paramref name="min"/>, so the colour is never
    /// too dark.
    /// </summary>
    public static Color PickRandomColor(this Color color, float min, float max)
    {
        int bright = GameRandom.Range(0, 3);
        float Channel(int i) => GameRandom.Range(i == bright ? min : 0, max);
        float red = Channel(0);
        float green = Channel(1);
        float blue = Channel(2);
        return new Color(red, green, blue, color.A);
    }

    /// <summary>Returns six hex digits. White becomes FEFEFE, as in texts that are already stored.</summary>
    public static string ToHex(this Color color)
    {
        static string Channel(float value)
        {
            float level = value * 254;
            return $"{TextEncoding.ToHexDigit((int)(level / 16))}{TextEncoding.ToHexDigit((int)MathF.Round(level % 16))}";
        }
        return Channel(color.R) + Channel(color.G) + Channel(color.B);
    }

    public static Color ToColor(this string hex) => ColorConversion.FromHex(hex);

    public static void SetAlpha(this ITinted tinted, float alpha) => tinted.Color = tinted.Color.WithAlpha(alpha);
}
