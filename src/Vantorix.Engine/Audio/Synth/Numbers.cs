using System.Globalization;

namespace Vantorix.Engine;

/// <summary>Reads the numbers in the descriptions of sounds.</summary>
static class Numbers
{
    public static bool TryParse(string text, out float number) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number) && float.IsFinite(number);
}
