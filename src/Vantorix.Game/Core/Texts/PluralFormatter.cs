using System.Globalization;
using System.Text.RegularExpressions;

namespace Vantorix.Game;

/// <summary>
/// Fills in placeholders and chooses plural forms: "{0} {0:level|levels}" becomes "1 level" or "5 levels". Whole
/// numbers get separators between their thousands.
/// </summary>
public sealed partial class PluralFormatter(LanguageSetting language) : IFormatProvider, ICustomFormatter
{
    const char FormSeparator = '|';

    readonly NumberFormatInfo numbers = NumberFormats.GetFormat(language);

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
        int index = numberAndNoun.Groups["index"].Value[0] - '0';
        string noun = numberAndNoun.Groups["noun"].Value;
        return ParseAmount(values.ElementAtOrDefault(index)) == 2 ? noun : numberAndNoun.Value;
    }

    static string ShortenArticle(Match article) =>
        article.Value switch
        {
            "il " => "l'",
            "Il " => "L'",
            // "del " becomes "dell'".
            var combined => combined.TrimEnd() + "l'",
        };

    /// <summary>
    /// Matches a number and its noun, such as "{0} {0:level|levels}". The noun is a placeholder for the same value,
    /// with plural forms.
    /// </summary>
    [GeneratedRegex(@"\{(?<index>\d)\} (?<noun>\{\k<index>:[^}]*\|[^}]*\})")]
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
        if (arg is int && string.IsNullOrEmpty(format))
            format = "N0";
        if (format?.Contains(FormSeparator) != true)
            return arg is IFormattable value ? value.ToString(format, numbers) : arg?.ToString() ?? "";
        string[] forms = format.Split(FormSeparator);
        return forms[Math.Min(GetFormIndex(ParseAmount(arg)), forms.Length - 1)];
    }

    /// <summary>
    /// Returns the number that selects the plural form, which many callers pass as a text with separators. For a text
    /// without a number, the result selects the form for many.
    /// </summary>
    int ParseAmount(object? value) =>
        int.TryParse(Convert.ToString(value, numbers), NumberStyles.Number, numbers, out int amount)
            ? Math.Abs(amount)
            : int.MaxValue;

    /// <summary>
    /// Returns the index of the plural form. A text with fewer forms, as in languages without a plural, uses its last
    /// one.
    /// </summary>
    int GetFormIndex(int amount) =>
        language switch
        {
            // Forms for one, for two to four, and for more.
            LanguageSetting.Russian => (amount % 10, amount % 100) switch
            {
                (_, >= 11 and <= 14) => 2,
                (1, _) => 0,
                (>= 2 and <= 4, _) => 1,
                _ => 2,
            },
            // Forms for one, for two (shown without the number), for three to ten, and for more.
            LanguageSetting.Arabic => amount switch
            {
                1 => 0,
                2 => 1,
                _ when amount % 100 is >= 3 and <= 10 => 2,
                _ => 3,
            },
            LanguageSetting.French or LanguageSetting.Portuguese => amount <= 1 ? 0 : 1,
            _ => amount == 1 ? 0 : 1,
        };
}
