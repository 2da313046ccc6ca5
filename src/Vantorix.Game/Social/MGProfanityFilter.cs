using System.Text.RegularExpressions;

namespace Vantorix.Game;

/// <summary>Names that others read hold none of the words in <c>data/Tables/OffensiveWords.txt</c>.</summary>
public static class MGProfanityFilter
{
    const string Table = "Tables/OffensiveWords";

    static readonly Lazy<Regex> badWords = new(Read);

    /// <summary>For the data check as well.</summary>
    internal static Regex BadWords => badWords.Value;

    /// <summary>Whether the text can stand.</summary>
    public static bool Check(string text, bool showToast)
    {
        bool isClean = !BadWords.IsMatch(text);
        if (!isClean && showToast)
            ToastManager.instance.Show(Say("msg_no_profanity"));
        return isClean;
    }

    /// <summary>For what others have written: stars in place of such words.</summary>
    public static string Parse(string text) => BadWords.Replace(text, static word => new string('*', word.Length));

    /// <summary>Whole words only: many a harmless name holds a bad one.</summary>
    static Regex Read()
    {
        string[] words = (Assets.Text(Table) ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        if (words.Length == 0)
            DataErrors.Add($"{Table}.txt: there are no words");
        string any = words.Length == 0 ? "(?!)" : string.Join('|', words.Select(Regex.Escape));
        return new Regex($@"\b(?:{any})\b", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant);
    }
}
