using System.Text.RegularExpressions;

namespace Vantorix.Tests;

public partial class TextUseTests
{
    [GeneratedRegex(@"\w+")]
    private static partial Regex Word { get; }

    /// <summary>Fifteen translations of a text that nobody can come to see are read, corrected and kept for nothing.</summary>
    [Fact]
    public void No_text_is_written_for_nobody()
    {
        Type[] programs = [typeof(GameStart), typeof(World), typeof(BFlag), typeof(Vantorix.Server.GameServer), typeof(Vantorix.Desktop.GameWindow)];
        HashSet<string> said = [.. programs.SelectMany(static type => TextsInCode.Of(type.Assembly)), .. Enum.GetNames<LocalizationKey>(), .. Data().SelectMany(Words)];
        IEnumerable<string> members = programs.SelectMany(static type => type.Assembly.GetTypes()).Where(static type => type.IsEnum && type != typeof(LocalizationKey)).SelectMany(Enum.GetNames);
        HashSet<string> parts = new(said.Concat(members).Concat(HomeWays.All.Select(static way => way.Name)).SelectMany(Parts), StringComparer.OrdinalIgnoreCase);

        bool IsKnown(string rest) => Parts(rest).All(part => int.TryParse(part, out _) || parts.Contains(part));
        // "squad_" + number, "txt_boss_name" + number, and a whole key + "_about"
        bool Joins(string head, string rest) => said.Contains(head) && (head[^1] == '_' || char.IsDigit(rest[0])) && IsKnown(rest) || said.Contains(rest) && rest[0] == '_' && said.Contains(head);
        bool IsAsked(string key) => said.Contains(key) || Enumerable.Range(1, key.Length - 1).Any(at => Joins(key[..at], key[at..]));

        IEnumerable<string> unseen = LocalizationManager._LoadLocalizedText(nameof(LanguageSetting.English)).Keys.Where(key => !IsAsked(key));
        Assert.True(!unseen.Any(), "nothing shows these texts: " + string.Join(' ', unseen));
    }

    static string[] Parts(string text) => text.Split('_', StringSplitOptions.RemoveEmptyEntries);

    static IEnumerable<string> Words(string text) => Word.Matches(text).Select(static word => word.Value);

    /// <summary>Templates and tables, and the letters that a server brings along.</summary>
    static IEnumerable<string> Data() =>
        from root in new[] { Assets.Root, Path.Combine(Path.GetDirectoryName(typeof(Vantorix.Server.GameServer).Assembly.Location)!, "Settings") }
        from file in Directory.EnumerateFiles(root, "*", SearchOption.AllDirectories)
        where Path.GetExtension(file) is ".xml" or ".txt" or ".json" or ".tsv" && !file.StartsWith(Path.Combine(Assets.Root, "Texts"), StringComparison.Ordinal)
        select File.ReadAllText(file);
}
