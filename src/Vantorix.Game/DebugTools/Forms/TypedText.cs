using System.Globalization;

namespace Vantorix.Game;

/// <summary>Reads what a developer has typed into a field.</summary>
static class TypedText
{
    public static string[] SplitWords(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Returns the number, or another one if the text is not a number.</summary>
    public static int ParseNumberOr(string text, int fallback) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : fallback;
}
