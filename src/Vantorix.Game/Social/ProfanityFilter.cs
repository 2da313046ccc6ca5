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

    /// <summary>The language in which a word is harmless, for each word that has one.</summary>
    static readonly Dictionary<string, LanguageSetting> HarmlessWords = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Reading the table also fills <see cref="HarmlessWords"/>.</summary>
    static readonly Lazy<Regex> badWords = new(LoadWords);

    /// <summary>Matches all listed words, also those that are harmless in the player's language.</summary>
    internal static Regex BadWords => badWords.Value;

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
        !HarmlessWords.TryGetValue(word.Value, out LanguageSetting language)
        || language != LocalizationManager.Instance.CurrentLanguage;

    /// <summary>
    /// Loads the table, and returns an expression that matches its words. It matches whole words only, because many
    /// harmless words contain an offensive one.
    /// </summary>
    static Regex LoadWords()
    {
        string[] lines = (Assets.ReadText(Table) ?? "").Split(
            '\n',
            StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries
        );
        if (lines.Length == 0)
            DataErrors.Add($"{Table}.txt: there are no words");
        string[] words = Array.ConvertAll(lines, ReadWord);
        // An empty list would match every text.
        const string MatchesNothing = "(?!)";
        string anyWord = words.Length == 0 ? MatchesNothing : string.Join('|', words.Select(Regex.Escape));
        return new Regex($@"\b(?:{anyWord})\b", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant);
    }

    /// <summary>
    /// Returns the word on a line of the table. If a language follows it, the word is added to the harmless ones.
    /// </summary>
    static string ReadWord(string line)
    {
        if (line.Split(" | ") is not [var word, var languageName])
            return line;
        if (Enum.TryParse(languageName, out LanguageSetting language))
            HarmlessWords[word] = language;
        else
            DataErrors.Add($"{Table}.txt: there is no language {languageName}");
        return word;
    }
}
