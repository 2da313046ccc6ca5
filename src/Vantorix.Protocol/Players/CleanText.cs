using System.Globalization;
using System.Text;

namespace Vantorix.Protocol;

/// <summary>Removes invisible characters from names and texts that players write.</summary>
public static class CleanText
{
    /// <summary>Invisible, but needed between letters by some scripts, and within emoji sequences.</summary>
    const char Joiner = '\u200D';

    /// <summary>Invisible, but needed between letters by some scripts.</summary>
    const char NonJoiner = '\u200C';

    /// <summary>Classified as letters or symbols by Unicode, but shown as blanks.</summary>
    const string BlankLetters = "\u034F\u115F\u1160\u17B4\u17B5\u2800\u3164\uFFA0";

    /// <summary>
    /// No script puts more combining marks on one letter. A tall stack of them would cover the lines around it.
    /// </summary>
    const int MaxCombiningMarks = 4;

    /// <summary>Cleans the name of a player or clan: a single line without tags and invisible characters.</summary>
    public static string CleanName(string text, int maxLength) =>
        CleanMessage(text.Replace("<", "").Replace(">", ""), maxLength);

    /// <summary>
    /// Cleans what players write to each other. Angle brackets stay, because the game shows such texts without
    /// interpreting tags.
    /// </summary>
    public static string CleanMessage(string text, int maxLength)
    {
        string clean = RemoveHidden(text).Trim().Trim(Joiner, NonJoiner);
        if (clean.EnumerateRunes().All(IsInvisibleAlone))
            return "";
        if (clean.Length <= maxLength)
            return clean;
        // Emoji and rare letters take up two chars. Do not cut one in half.
        bool wouldCutInHalf = char.IsHighSurrogate(clean[maxLength - 1]);
        return clean[..(wouldCutInHalf ? maxLength - 1 : maxLength)];
    }

    static string RemoveHidden(string text)
    {
        StringBuilder clean = new();
        int marks = 0;
        foreach (Rune character in text.EnumerateRunes().Where(static character => !IsHidden(character)))
        {
            bool isMark =
                Rune.GetUnicodeCategory(character) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark;
            marks = isMark ? marks + 1 : 0;
            if (marks <= MaxCombiningMarks)
                clean.Append(character);
        }
        return clean.ToString();
    }

    /// <summary>
    /// Whether a character is invisible and must go. With such characters a name could imitate another one, reverse the
    /// text direction, or look empty.
    /// </summary>
    static bool IsHidden(Rune character) =>
        character.Value is not (Joiner or NonJoiner)
        && (
            Rune.GetUnicodeCategory(character)
                is UnicodeCategory.Control
                    or UnicodeCategory.Format
                    or UnicodeCategory.LineSeparator
                    or UnicodeCategory.ParagraphSeparator
            || (character.IsBmp && BlankLetters.Contains((char)character.Value))
        );

    /// <summary>Whether a text that only consists of such characters would look empty.</summary>
    static bool IsInvisibleAlone(Rune character) =>
        IsVariationSelector(character) || Rune.IsWhiteSpace(character) || character.Value is Joiner or NonJoiner;

    /// <summary>
    /// Variation selectors change the look of the character before them, and show nothing on their own.
    /// </summary>
    static bool IsVariationSelector(Rune character) =>
        character.Value is (>= 0x180B and <= 0x180F) or (>= 0xFE00 and <= 0xFE0F) or (>= 0xE0100 and <= 0xE01EF);
}
