namespace Vantorix.Engine;

/// <summary>Where a line may end.</summary>
public static class LineBreaks
{
    const string NeverFirst = "、。，．・：；！？）」』】〕〉》”’ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ…%％)]}!?,.:;";
    const string NeverLast = "（「『【〔〈《“‘([{$¥￥";
    const string ThaiVowelsBefore = "เแโใไ";

    /// <summary>
    /// Thai puts no blanks between words. Whoever has a dictionary marks the beginnings of words here; without one a line
    /// ends before a vowel that is written first, where a syllable surely begins.
    /// </summary>
    public static Func<string, int, bool>? IsThaiWordStart { get; set; }

    /// <summary>Whether the character may be the first of a line.</summary>
    public static bool IsAllowedBefore(string text, int at)
    {
        char before = text[at - 1], next = text[at];
        if (char.IsWhiteSpace(next))
            return false;
        // "10 %" stays whole, and so does "Encore ?".
        if (before is ' ' or '\t' or '\u200B' or '\u3000')
            return next is not ('%' or '!' or '?' or ':' or ';');
        if (Script.IsMark(next) || char.IsLowSurrogate(next) || NeverFirst.Contains(next) || NeverLast.Contains(before))
            return false;
        if (Script.IsThai(before) && Script.IsThai(next))
            return IsThaiWordStart?.Invoke(text, at) ?? (ThaiVowelsBefore.Contains(next) && !ThaiVowelsBefore.Contains(before)) || before is 'ๆ' or 'ฯ';
        if (Script.IsIdeograph(before) || Script.IsIdeograph(next))
            return true;
        return before is '-' or '/' && char.IsLetter(next) && at > 1 && char.IsLetter(text[at - 2]);
    }

    /// <summary>For a word longer than the line: between any two whole characters.</summary>
    public static bool IsWholeBefore(string text, int at) =>
        !Script.IsMark(text[at]) && !char.IsLowSurrogate(text[at]) && !ThaiVowelsBefore.Contains(text[at - 1]) && text[at] is not ('ะ' or 'า' or 'ำ' or 'ๆ');
}
