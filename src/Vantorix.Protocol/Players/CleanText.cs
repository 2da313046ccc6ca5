using System.Globalization;
using System.Text;

namespace Vantorix.Protocol;

/// <summary>Removes invisible characters from names and texts that players write.</summary>
public static class CleanText
{
    /// <summary>Invisible, but needed between letters by some scripts, and within emoji sequences.</summary>
    const char Joiner = '\u200D';
    const char NonJoiner = '\u200C';

    /// <summary>Classified as letters or symbols by Unicode, but shown as blanks.</summary>
    const string BlankLetters = "\u034F\u115F\u1160\u17B4\u17B5\u2800\u3164\uFFA0";

    /// <summary>
    /// No script puts more combining marks on one letter. A tall stack of them would cover the lines around it.
    /// </summary>
    const int MaxCombiningMarks = 4;

    /// <summary>
    /// Whether a character is invisible and must go. With such characters a name could imitate another one, reverse the
    /// text direction, or look empty.
    /// </summary>
    static bool IsHidden(Rune sign) =>
        sign.Value is not (Joiner or NonJoiner)
        && (
            Rune.GetUnicodeCategory(sign)
                is UnicodeCategory.Control
                    or UnicodeCategory.Format
                    or UnicodeCategory.LineSeparator
                    or UnicodeCategory.ParagraphSeparator
            || (sign.IsBmp && BlankLetters.Contains((char)sign.Value))
        );

    /// <summary>
    /// Variation selectors change the look of the character before them, and show nothing on their own.
    /// </summary>
    static bool IsVariationSelector(Rune sign) =>
        sign.Value is (>= 0x180B and <= 0x180F) or (>= 0xFE00 and <= 0xFE0F) or (>= 0xE0100 and <= 0xE01EF);

    static bool IsInvisibleAlone(Rune sign) =>
        IsVariationSelector(sign) || Rune.IsWhiteSpace(sign) || sign.Value is Joiner or NonJoiner;

    static string RemoveHidden(string text)
    {
        StringBuilder clean = new();
        int marks = 0;
        foreach (Rune sign in text.EnumerateRunes().Where(static sign => !IsHidden(sign)))
        {
            marks = Rune.GetUnicodeCategory(sign) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark
                ? marks + 1
                : 0;
            if (marks <= MaxCombiningMarks)
                clean.Append(sign);
        }
        return clean.ToString();
    }

    /// <summary>Cleans the name of a player or clan: a single line without tags and invisible characters.</summary>
    public static string CleanName(string text, int longest) =>
        CleanMessage(text.Replace("<", "").Replace(">", ""), longest);

    /// <summary>
    /// Cleans what players write to each other. Angle brackets stay, since games show such texts without interpreting
    /// markup.
    /// </summary>
    public static string CleanMessage(string text, int longest)
    {
        string clean = RemoveHidden(text).Trim().Trim(Joiner, NonJoiner);
        if (clean.EnumerateRunes().All(IsInvisibleAlone))
            return "";
        if (clean.Length <= longest)
            return clean;
        return clean[..(char.IsHighSurrogate(clean[longest - 1]) ? longest - 1 : longest)];
    }
}
