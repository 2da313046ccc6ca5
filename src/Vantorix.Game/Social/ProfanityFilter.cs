using System.Text.RegularExpressions;

namespace Vantorix.Game;

/// <summary>
/// Finds offensive words. They are listed in <c>data/Tables/OffensiveWords.txt</c>, one a line. A word that is harmless
/// in another language is followed by that language, as in "word | German". Players of that language can write and read
/// it.
/// </summary>
public static class ProfanityFilter
{
    const string Table = "Tables/OffensiveWords";

    /// <summary>The contents of the table.</summary>
    /// <param name="AnyWord">Matches all words, also those that are harmless in the player's language.</param>
    /// <param name="HarmlessIn">The language in which a word is harmless, for each word that has one.</param>
    sealed record WordList(Regex AnyWord, Dictionary<string, LanguageSetting> HarmlessIn);

    static readonly Lazy<WordList> words = new(LoadWords);

    /// <summary>Matches all listed words, also those that are harmless in the player's language.</summary>
    internal static Regex BadWords => words.Value.AnyWord;

    /// <summary>Returns whether the text is free of offensive words. If it is not, tells the player.</summary>
    public static bool CheckAndNotify(string text)
    {
        bool isClean = IsClean(text);
        if (!isClean)
            ToastManager.Instance.Show(Localize("profanity_refused"));
        return isClean;
    }

    internal static bool IsClean(string text) => !BadWords.Matches(text).Any(IsBad);

    /// <summary>Replaces offensive words in a text from another player with asterisks.</summary>
    public static string Censor(string text) =>
        BadWords.Replace(text, static word => IsBad(word) ? new string('*', word.Length) : word.Value);

    static bool IsBad(Match word) =>
        !words.Value.HarmlessIn.TryGetValue(word.Value, out LanguageSetting language)
        || language != LocalizationManager.Instance.CurrentLanguage;

    static WordList LoadWords()
    {
        string[] lines = (Assets.ReadText(Table) ?? "").Split(
            '\n',
            StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries
        );
        if (lines.Length == 0)
            DataErrors.Add($"{Table}.txt: there are no words");
        List<string> words = [];
        Dictionary<string, LanguageSetting> harmlessIn = new(StringComparer.OrdinalIgnoreCase);
        foreach (string line in lines)
        {
            string[] columns = line.Split(" | ");
            words.Add(columns[0]);
            if (columns.Length == 1)
                continue;
            if (Enum.TryParse(columns[1], out LanguageSetting language))
                harmlessIn[columns[0]] = language;
            else
                DataErrors.Add($"{Table}.txt: there is no language {columns[1]}");
        }
        return new WordList(CreateExpression(words), harmlessIn);
    }

    /// <summary>
    /// Returns an expression that matches whole words only, because many harmless words contain an offensive one.
    /// </summary>
    static Regex CreateExpression(List<string> words)
    {
        // An empty list would match every text.
        const string MatchesNothing = "(?!)";
        string anyWord = words.Count == 0 ? MatchesNothing : string.Join('|', words.Select(Regex.Escape));
        return new Regex($@"\b(?:{anyWord})\b", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant);
    }
}
