using System.Globalization;

namespace Vantorix.Engine;

/// <summary>Properties of characters in the writing systems of the game's languages.</summary>
public static class UnicodeScript
{
    public static bool IsThai(char c) => c is >= '\u0E00' and <= '\u0E7F';

    /// <summary>Whether it is a Korean letter or syllable.</summary>
    public static bool IsHangul(char c) =>
        c is >= '\uAC00' and <= '\uD7A3' or >= '\u1100' and <= '\u11FF' or >= '\u3130' and <= '\u318F';

    /// <summary>
    /// Whether it is a Chinese character or Japanese kana. A line may be broken after nearly any of them.
    /// </summary>
    public static bool IsIdeograph(char c) =>
        c switch
        {
            // Iteration marks and the like.
            >= '\u3005' and <= '\u3007' => true,
            // Kana.
            >= '\u3040' and <= '\u30FF' => true,
            // Chinese characters.
            >= '\u3400' and <= '\u4DBF' => true,
            >= '\u4E00' and <= '\u9FFF' => true,
            >= '\uF900' and <= '\uFAFF' => true,
            _ => false,
        };

    /// <summary>Whether the character is as wide as it is high.</summary>
    public static bool IsWide(char c) =>
        IsIdeograph(c) || IsHangul(c) || c is >= '\u3000' and <= '\u303F' or >= '\uFF00' and <= '\uFF60';

    /// <summary>Whether the character combines with the one before it.</summary>
    public static bool IsMark(char c) =>
        c >= '\u0300'
        && CharUnicodeInfo.GetUnicodeCategory(c)
            is UnicodeCategory.NonSpacingMark
                or UnicodeCategory.EnclosingMark
                or UnicodeCategory.SpacingCombiningMark
                or UnicodeCategory.Format;

    public const char RightToLeftMark = '\u200F';

    /// <summary>Whether the character runs from right to left. Arabic digits do not.</summary>
    public static bool IsRightToLeft(char c) =>
        c switch
        {
            // Arabic and Persian digits.
            >= '\u0660' and <= '\u0669' => false,
            >= '\u06F0' and <= '\u06F9' => false,
            // Hebrew, Arabic and related letters.
            >= '\u0590' and <= '\u08FF' => true,
            // The forms that these letters take within a word.
            >= '\uFB1D' and <= '\uFDFF' => true,
            >= '\uFE70' and <= '\uFEFC' => true,
            RightToLeftMark => true,
            _ => false,
        };
}
