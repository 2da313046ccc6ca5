using System.Globalization;
using System.Text;

namespace Vantorix.Protocol;

/// <summary>What players call themselves and write, without what nobody sees.</summary>
public static class PlainWords
{
    /// <summary>Some scripts and pictures of several signs need them between their letters.</summary>
    const char Joiner = '\u200D', NonJoiner = '\u200C';

    /// <summary>Letters and pictures by name, but there is nothing to see.</summary>
    const string Blanks = "\u034F\u115F\u1160\u17B4\u17B5\u2800\u3164\uFFA0";

    /// <summary>No script puts more signs above and below one letter. A tower of them covers the lines around it.</summary>
    const int MostMarks = 4;

    /// <summary>What nobody sees: with it a name could look like another's, turn a line around, or be empty.</summary>
    static bool IsHidden(Rune sign) => sign.Value is not (Joiner or NonJoiner) && (Rune.GetUnicodeCategory(sign) is
        UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator || (sign.IsBmp && Blanks.Contains((char)sign.Value)));

    /// <summary>They choose how the sign before them looks, and alone they show nothing.</summary>
    static bool IsVariation(Rune sign) => sign.Value is (>= 0x180B and <= 0x180F) or (>= 0xFE00 and <= 0xFE0F) or (>= 0xE0100 and <= 0xE01EF);

    static bool ShowsNothing(Rune sign) => IsVariation(sign) || Rune.IsWhiteSpace(sign) || sign.Value is Joiner or NonJoiner;

    static string Visible(string text)
    {
        StringBuilder clean = new();
        int marks = 0;
        foreach (Rune sign in text.EnumerateRunes().Where(static sign => !IsHidden(sign)))
        {
            marks = Rune.GetUnicodeCategory(sign) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark ? marks + 1 : 0;
            if (marks <= MostMarks)
                clean.Append(sign);
        }
        return clean.ToString();
    }

    /// <summary>Names of players and clans: one line without tags and hidden characters.</summary>
    public static string Name(string text, int longest) => Of(text.Replace("<", "").Replace(">", ""), longest);

    /// <summary>What people write to each other stands there as they typed it. Games show it as text, never as markup.</summary>
    public static string Of(string text, int longest)
    {
        string clean = Visible(text).Trim().Trim(Joiner, NonJoiner);
        if (clean.EnumerateRunes().All(ShowsNothing))
            return "";
        if (clean.Length <= longest)
            return clean;
        return clean[..(char.IsHighSurrogate(clean[longest - 1]) ? longest - 1 : longest)];
    }
}
