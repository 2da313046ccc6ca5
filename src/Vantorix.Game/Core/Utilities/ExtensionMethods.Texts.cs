using System.Text;
using System.Text.RegularExpressions;

namespace Vantorix.Game;

// Extension methods for texts.
public static partial class ExtensionMethods
{
    static readonly (int Value, string Numeral)[] RomanNumerals =
    [
        (1000, "M"),
        (900, "CM"),
        (500, "D"),
        (400, "CD"),
        (100, "C"),
        (90, "XC"),
        (50, "L"),
        (40, "XL"),
        (10, "X"),
        (9, "IX"),
        (5, "V"),
        (4, "IV"),
        (1, "I"),
    ];

    [GeneratedRegex("<color=.*?>|</color>")]
    private static partial Regex ColorTagPattern();

    /// <summary>Splits the text into parts of equal length. The last one may be shorter.</summary>
    public static IEnumerable<string> SplitInParts(this string text, int partLength)
    {
        ArgumentNullException.ThrowIfNull(text);
        if (partLength < 1)
            throw new ArgumentException("Part length has to be positive.", nameof(partLength));
        for (int i = 0; i < text.Length; i += partLength)
            yield return text.Substring(i, Math.Min(partLength, text.Length - i));
    }

    public static string InsertBetweenParts(this string text, string separator, int partLength) =>
        string.Join(separator, text.SplitInParts(partLength));

    /// <summary>Removes tags such as <c>&lt;color=red&gt;</c>, but keeps the text between them.</summary>
    public static string RemoveColorTags(this string text) => ColorTagPattern().Replace(text, "");

    /// <summary>
    /// Returns the first tag of that name and its value, such as "&lt;size=20&gt;" and "20". Both are empty if there is
    /// none.
    /// </summary>
    public static (string Tag, string Value) FindRichTextTag(this string text, string tagName)
    {
        Match match = Regex.Match(text, $"<{Regex.Escape(tagName)}=([^>]*)>");
        return (match.Value, match.Groups[1].Value);
    }

    /// <summary>Replaces characters that are not allowed. Several in a row are replaced together.</summary>
    /// <param name="allowedChars">A list such as "a-z0-9", as between the brackets of a regular expression.</param>
    public static string ReplaceDisallowedCharacters(this string text, string allowedChars, string replacement) =>
        Regex.Replace(text, $"[^{allowedChars}]+", replacement.Replace("$", "$$"));

    /// <summary>Replaces each of the given characters.</summary>
    public static string ReplaceCharacters(this string text, string chars, string newValue)
    {
        foreach (char c in chars)
            text = text.Replace(c.ToString(), newValue);
        return text;
    }

    public static string ReplaceAt(this string text, int index, char value) =>
        text[..index] + value + text[(index + 1)..];

    public static int[] ParseInts(this string text, char separator) => [.. text.Split(separator).Select(int.Parse)];

    public static string CapitaliseFirstLetter(this string text) =>
        text.Length == 0 ? text : char.ToUpperInvariant(text[0]) + text[1..];

    /// <summary>Turns "helloWorld" into "Hello World".</summary>
    public static string ToSpacedWords(this string text)
    {
        StringBuilder spaced = new();
        foreach (char c in text.CapitaliseFirstLetter())
        {
            if (char.IsUpper(c) && spaced.Length > 0 && spaced[^1] != ' ')
                spaced.Append(' ');
            spaced.Append(c);
        }
        return spaced.ToString();
    }

    /// <summary>
    /// Adds colour tags of another form, <c>[ff0000]text[-]</c>. <see cref="RemoveColorTags"/> does not remove them.
    /// </summary>
    public static string AddColorTag(this string text, string color) => $"[{color}]{text}[-]";

    public static string ToRoman(this int number)
    {
        StringBuilder text = new();
        foreach ((int value, string numeral) in RomanNumerals)
        {
            for (; number >= value; number -= value)
                text.Append(numeral);
        }
        return text.ToString();
    }
}
