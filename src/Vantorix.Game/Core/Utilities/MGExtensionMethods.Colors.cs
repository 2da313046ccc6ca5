/*
 * Makes random colours, converts colours to and from hex text, and sets the alpha of tinted
 * objects. Digits and parsing are left to MGUtils. Random takes only the alpha from the given
 * colour.
 */
namespace Vantorix.Game;

public static partial class MGExtensionMethods
{
    /// <summary>One channel, picked by chance, stays bright.</summary>
    public static Color Random(this Color color, float min, float max)
    {
        int bright = Rng.Range(0, 3);
        float Channel(int i) => Rng.Range(i == bright ? min : 0, max);
        float red = Channel(0), green = Channel(1), blue = Channel(2);
        return new Color(red, green, blue, color.A);
    }

    /// <summary>Six digits. White reads FEFEFE: stored texts were made so.</summary>
    public static string ToHex(this Color color)
    {
        static string Channel(float value)
        {
            // Scales to 254, then splits into two digits: 1 gives 15 and 14, so FE; 0.5 gives 127,
            // so 7F.
            float v = value * 254;
            return $"{MGUtils.GetHex((int)(v / 16))}{MGUtils.GetHex((int)MathF.Round(v % 16))}";
        }
        return Channel(color.R) + Channel(color.G) + Channel(color.B);
    }

    public static Color ToColor(this string hex) => MGUtils.HexToRGB(hex);

    public static void SetAlpha(this ITinted tinted, float alpha) => tinted.Color = tinted.Color.WithAlpha(alpha);
}
