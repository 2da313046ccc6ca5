/*
 * Looks for keys of the English text file that nothing asks for. The test collects string literals
 * from the programs, the names of the localization keys and the words in the data files. A key
 * passes if it is among them or can be joined from them. A match anywhere counts as use, so the
 * test can miss an unused text.
 */
using System.Text.RegularExpressions;

namespace Vantorix.Tests;

public partial class TextUseTests
{
    [GeneratedRegex(@"\w+")]
    private static partial Regex Word { get; }

    /// <summary>A text that is never shown costs work in fifteen translations.</summary>
    [Fact]
    public void Every_English_text_is_used_by_code_or_data()
    {
        Type[] programs =
        [
            typeof(GameStart),
            typeof(World),
            typeof(ClosableFeatures),
            typeof(Vantorix.Server.GameServer),
            typeof(Vantorix.Desktop.GameWindow),
        ];
        // Literals stay whole, so a prefix such as "boss_name_" keeps the underscore that Joins
        // looks for. Data files are cut into words, which frees a key from the quotes or tags
        // around it.
        HashSet<string> texts =
        [
            .. programs.SelectMany(static type => TextsInCode.Read(type.Assembly)),
            .. Enum.GetNames<LocalizationKey>(),
            .. Data().SelectMany(Words),
        ];
        IEnumerable<string> members = programs
            .SelectMany(static type => type.Assembly.GetTypes())
            .Where(static type => type.IsEnum && type != typeof(LocalizationKey))
            .SelectMany(static type => Enum.GetValues(type).Cast<Enum>())
            .SelectMany(static value => new[] { StoredNames.Get(value), value.ToString() });
        // Enum members and home entries count only as parts that may follow a prefix. They do not
        // make a whole key known, because they are not added to texts.
        HashSet<string> parts = new(
            texts.Concat(members).Concat(HomeEntries.All.Select(static entry => entry.Name)).SelectMany(Parts),
            StringComparer.OrdinalIgnoreCase
        );

        bool IsKnown(string rest) => Parts(rest).All(part => int.TryParse(part, out _) || parts.Contains(part));
        // Some keys are joined from parts: "pilot_squad_" + number, "boss_name_" + number, or a whole key + "_about".
        bool Joins(string head, string rest) =>
            texts.Contains(head) && (head[^1] == '_' || char.IsDigit(rest[0])) && IsKnown(rest)
            || texts.Contains(rest) && rest[0] == '_' && texts.Contains(head);
        // Both sides of each split have at least one character, which Joins needs to read the end
        // of head and the start of rest. "boss_name_12" passes as "boss_name_" + "12" if that
        // prefix is a literal, since 12 parses as a number.
        bool IsAsked(string key) =>
            texts.Contains(key) || Enumerable.Range(1, key.Length - 1).Any(at => Joins(key[..at], key[at..]));

        IEnumerable<string> unseen = LocalizationManager
            .ReadTextFiles(nameof(LanguageSetting.English))
            .Keys.Where(key => !IsAsked(key));
        Assert.True(!unseen.Any(), "nothing shows these texts: " + string.Join(' ', unseen));
    }

    static string[] Parts(string text) => text.Split('_', StringSplitOptions.RemoveEmptyEntries);

    static IEnumerable<string> Words(string text) => Word.Matches(text).Select(static word => word.Value);

    /// <summary>Templates and tables of the game, and the server's settings, which contain mails.</summary>
    static IEnumerable<string> Data() =>
        from root in new[]
        {
            Assets.DataFolder,
            Path.Combine(Path.GetDirectoryName(typeof(Vantorix.Server.GameServer).Assembly.Location)!, "Settings"),
        }
        from file in Directory.EnumerateFiles(root, "*", SearchOption.AllDirectories)
        where
            Path.GetExtension(file) is ".xml" or ".txt" or ".json" or ".tsv"
            && !file.StartsWith(Path.Combine(Assets.DataFolder, "Texts"), StringComparison.Ordinal)
        select File.ReadAllText(file);
}
