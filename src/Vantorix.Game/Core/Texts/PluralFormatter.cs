using System.Globalization;
using System.Text.RegularExpressions;

namespace Vantorix.Game;

/// <summary>
/// Fills in placeholders and chooses plural forms: "{0} {0:level|levels}". Each language lists as many forms as it
/// needs. Russian: one, two to four, many. Arabic: one, two, three to ten, more. Some languages need none. The Arabic
/// form for two is shown without the number.
/// </summary>
public sealed partial class PluralFormatter(LanguageSetting language) : IFormatProvider, ICustomFormatter
{
    const char FormSeparator = '|';

    readonly NumberFormatInfo numbers = NumberFormats.Of(language);

    public string Fill(string text, params object?[] values)
    {
        if (language == LanguageSetting.Arabic)
            text = NumberAndNounPattern().Replace(text, match => OmitNumberTwo(match, values));
        string filled = string.Format(this, text, values);
        return language == LanguageSetting.Italian
            ? ArticleBeforeVowelPattern().Replace(filled, ShortenArticle)
            : filled;
    }

    string OmitNumberTwo(Match numberAndNoun, object?[] values)
    {
        int index = numberAndNoun.Groups[1].Value[0] - '0';
        string noun = numberAndNoun.Groups[2].Value;
        return AmountOf(values.ElementAtOrDefault(index)) == 2 ? noun : numberAndNoun.Value;
    }

    static string ShortenArticle(Match article) =>
        article.Value switch
        {
            "il " => "l'",
            "Il " => "L'",
            // "del " becomes "dell'".
            var combined => combined.TrimEnd() + "l'",
        };

    /// <summary>Matches a placeholder and the plural forms for the same value: "{0} {0:level|levels}".</summary>
    [GeneratedRegex(@"\{(\d)\} (\{\1:[^}]*\|[^}]*\})")]
    private static partial Regex NumberAndNounPattern();

    /// <summary>
    /// Matches an Italian article before 1, 8 or 11, which are read with a vowel: "il 7%", but "l'8%" and "dell'11%".
    /// </summary>
    [GeneratedRegex(@"\b([Ii]l|[Dd]el|[Aa]l|[Dd]al|[Nn]el|[Ss]ul) (?=8|11(?!\d)|1(?![\d.]))")]
    private static partial Regex ArticleBeforeVowelPattern();

    public object? GetFormat(Type? formatType) =>
        formatType == typeof(ICustomFormatter) ? this : CultureInfo.CurrentCulture.GetFormat(formatType!);

    public string Format(string? format, object? arg, IFormatProvider? formatProvider)
    {
        if (format?.Contains(FormSeparator) != true)
            return arg is IFormattable value ? value.ToString(format, numbers) : arg?.ToString() ?? "";
        string[] forms = format.Split(FormSeparator);
        return forms[Math.Min(FormIndexFor(AmountOf(arg)), forms.Length - 1)];
    }

    /// <summary>
    /// Returns the number that selects the plural form. Many callers pass it as text with separators.
    /// </summary>
    int AmountOf(object? value) =>
        int.TryParse(Convert.ToString(value, numbers), NumberStyles.Number, numbers, out int amount)
            ? Math.Abs(amount)
            : int.MaxValue;

    /// <summary>The forms are in the order that the summary of this class gives for each language.</summary>
    int FormIndexFor(int amount) =>
        language switch
        {
            LanguageSetting.Russian => (amount % 10, amount % 100) switch
            {
                (_, >= 11 and <= 14) => 2,
                (1, _) => 0,
                (>= 2 and <= 4, _) => 1,
                _ => 2,
            },
            LanguageSetting.Arabic => amount switch
            {
                1 => 0,
                2 => 1,
                _ => amount % 100 is >= 3 and <= 10 ? 2 : 3,
            },
            LanguageSetting.French or LanguageSetting.Portuguese => amount <= 1 ? 0 : 1,
            _ => amount == 1 ? 0 : 1,
        };
}
