using System.Text.RegularExpressions;

namespace Vantorix.Game;

/// <summary>
/// Names that others read hold none of the words in <c>data/Tables/OffensiveWords.txt</c>. Behind a word can stand a language in which
/// it is an everyday one: who plays in that language writes and reads it.
/// </summary>
public static class MGProfanityFilter
{
    const string Table = "Tables/OffensiveWords";

    static readonly Lazy<Regex> badWords = new(Read);
    static readonly Dictionary<string, LanguageSetting> everyday = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>For the data check as well.</summary>
    internal static Regex BadWords => badWords.Value;

    /// <summary>Whether the text can stand.</summary>
    public static bool Check(string text, bool showToast)
    {
        bool isClean = !BadWords.Matches(text).Any(IsBad);
        if (!isClean && showToast)
            ToastManager.instance.Show(Say("msg_no_profanity"));
        return isClean;
    }

    /// <summary>For what others have written: stars in place of such words.</summary>
    public static string Parse(string text) => BadWords.Replace(text, static word => IsBad(word) ? new string('*', word.Length) : word.Value);

    static bool IsBad(Match word) => !everyday.TryGetValue(word.Value, out LanguageSetting language) || language != LocalizationManager.Instance.Current;

    /// <summary>Whole words only: many a harmless name holds a bad one.</summary>
    static Regex Read()
    {
        string[] words = (Assets.Text(Table) ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        if (words.Length == 0)
            DataErrors.Add($"{Table}.txt: there are no words");
        for (int i = 0; i < words.Length; i++)
        {
            if (words[i].Split(" | ") is not [var word, var language])
                continue;
            if (Enum.TryParse(language, out LanguageSetting known))
                everyday[word] = known;
            else
                DataErrors.Add($"{Table}.txt: there is no language {language}");
            words[i] = word;
        }
        string any = words.Length == 0 ? "(?!)" : string.Join('|', words.Select(Regex.Escape));
        return new Regex($@"\b(?:{any})\b", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant);
    }
}
