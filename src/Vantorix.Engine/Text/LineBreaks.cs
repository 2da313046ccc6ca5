namespace Vantorix.Engine;

/// <summary>Finds the places where a line may be broken.</summary>
public static class LineBreaks
{
    /// <summary>Characters that never begin a line.</summary>
    const string NeverFirst = "、。，．・：；！？）」』】〕〉》”’ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ…%％)]}!?,.:;";

    /// <summary>Characters that never end a line.</summary>
    const string NeverLast = "（「『【〔〈《“‘([{$¥￥";

    /// <summary>Thai vowels that are written before their consonant, so they always begin a syllable.</summary>
    const string ThaiVowelsBefore = "เแโใไ";

    /// <summary>
    /// Returns whether a Thai word starts at this index of a text. Thai has no spaces between words, so this needs a
    /// dictionary. Without one it is null, and lines are broken between syllables.
    /// </summary>
    public static Func<string, int, bool>? IsThaiWordStart { get; set; }

    /// <summary>Whether a line may begin with the character at this index.</summary>
    public static bool CanBreakBefore(string text, int index)
    {
        char before = text[index - 1];
        char next = text[index];
        if (char.IsWhiteSpace(next))
            return false;
        // Break after spaces, but keep "10 %" and "Encore ?" on one line.
        if (before is ' ' or '\t' or '\u200B' or '\u3000')
            return next is not ('%' or '!' or '?' or ':' or ';');
        bool belongTogether =
            UnicodeScript.IsMark(next)
            || char.IsLowSurrogate(next)
            || NeverFirst.Contains(next)
            || NeverLast.Contains(before);
        if (belongTogether)
            return false;
        if (UnicodeScript.IsThai(before) && UnicodeScript.IsThai(next))
            return IsThaiWordStart?.Invoke(text, index) ?? IsThaiSyllableStart(before, next);
        if (UnicodeScript.IsIdeograph(before) || UnicodeScript.IsIdeograph(next))
            return true;
        bool isBetweenWords = char.IsLetter(next) && index > 1 && char.IsLetter(text[index - 2]);
        return before is '-' or '/' && isBetweenWords;
    }

    static bool IsThaiSyllableStart(char before, char next)
    {
        bool startsWithVowel = ThaiVowelsBefore.Contains(next) && !ThaiVowelsBefore.Contains(before);
        // These two signs repeat or abbreviate a word, and are written at its end.
        return startsWithVowel || before is 'ๆ' or 'ฯ';
    }

    /// <summary>
    /// Whether a word that is longer than the line may be broken here, without splitting a character.
    /// </summary>
    public static bool CanSplitWordBefore(string text, int index) =>
        !UnicodeScript.IsMark(text[index])
        && !char.IsLowSurrogate(text[index])
        && !ThaiVowelsBefore.Contains(text[index - 1])
        && text[index] is not ('ะ' or 'า' or 'ำ' or 'ๆ');
}
