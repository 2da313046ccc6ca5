/*
 * Checks that names in the Markdown pages still exist in the project. The field files lists what
 * is searched, and FindNames and FindTypes turn those files and the loaded assemblies into sets of
 * known names. For each page, the FindWrong methods pick out candidates with the patterns at the
 * top and return those that are unknown, and the test reports them together. A second test checks
 * the new names in the list of former names against the same set.
 */
using System.Reflection;
using System.Text.RegularExpressions;

namespace Vantorix.Tests;

public partial class DocumentationTests : GameTest
{
    [GeneratedRegex(@"\w+")]
    private static partial Regex Word { get; }

    /// <summary>
    /// Captures the target of a Markdown link. Web links are left out, and so are targets with a
    /// "#", because the closing bracket has to follow the captured part directly.
    /// </summary>
    [GeneratedRegex(@"\]\((?!http)([^)#]+)\)")]
    private static partial Regex Link { get; }

    [GeneratedRegex(@"`([^`\n]+)`")]
    private static partial Regex Code { get; }

    /// <summary>
    /// A name in camel case, such as PopupManager. One next to an ellipsis or after a dash is only part of a name.
    /// </summary>
    [GeneratedRegex(@"(?<![\w…-])[A-Z][a-z]\w*[A-Z]\w*(?![\w…])")]
    private static partial Regex Name { get; }

    /// <summary>A member with its type, such as BattleManager.Outcome, but not a file such as Rewards.Goods.cs.</summary>
    [GeneratedRegex(@"(?<![\w.…])([A-Z]\w*)\.([A-Z]\w*)(?![\w…]|\.cs\b)")]
    private static partial Regex Member { get; }

    /// <summary>A file of data, such as Packs.txt. Names in capitals, such as NAME.txt, stand for any file.</summary>
    [GeneratedRegex(@"\w*[a-z]\w*\.(txt|xml|json)\b")]
    private static partial Regex DataFile { get; }

    /// <summary>An option of the game, as in "./play --level 3".</summary>
    [GeneratedRegex(@"(?<=\./play [^`|\n]*)--[a-z-]+")]
    private static partial Regex Option { get; }

    /// <summary>A scene, as in "--scene ShopRoom" or "the scene `ShopRoom`".</summary>
    [GeneratedRegex(@"(?<=--scene |scene `)\w*[a-z]\w*")]
    private static partial Regex SceneName { get; }

    /// <summary>
    /// The parent of the data folder, which serves as the root for all paths here.
    /// </summary>
    static readonly string Project = Path.GetDirectoryName(Path.GetFullPath(Assets.DataFolder))!;

    /// <summary>
    /// Covers these folders with their subfolders, but only the files directly in the project
    /// folder itself. Build output in bin and obj is dropped, as old copies there could keep a
    /// vanished name alive.
    /// </summary>
    readonly string[] files =
    [
        .. new[] { "src", "tests", "benchmarks", "scripts", "data" }
            .SelectMany(static folder =>
                Directory.EnumerateFiles(Path.Combine(Project, folder), "*", SearchOption.AllDirectories)
            )
            .Where(static file => !Regex.IsMatch(file, @"[\\/](bin|obj)[\\/]"))
            .Concat(Directory.EnumerateFiles(Project)),
    ];

    [Fact]
    public void Files_scenes_and_code_names_mentioned_in_the_documentation_exist()
    {
        HashSet<string> names = FindNames();
        ILookup<string, Type> types = FindTypes();
        string[] wrong =
        [
            .. from page in files
            where page.EndsWith(".md", StringComparison.Ordinal)
            let text = File.ReadAllText(page)
            from mistake in FindWrongLinks(page, text)
                .Concat(FindWrongNames(text, names))
                .Concat(FindWrongMembers(text, types))
                .Concat(FindWrongOptions(text))
                .Concat(FindWrongScenes(text))
            select $"{Path.GetRelativePath(Project, page)}: {mistake}",
        ];
        Assert.True(
            wrong.Length == 0,
            "The documentation mentions files or names that do not exist:\n" + string.Join('\n', wrong)
        );
    }

    [Fact]
    public void List_of_former_names_leads_to_names_that_exist()
    {
        HashSet<string> names = FindNames();
        // Skips the heading and takes the second column. Only words with a capital count, so
        // "NewPanel.Open the" gives NewPanel and Open. A line without a tab would throw.
        IEnumerable<string> present = File.ReadLines(Path.Combine(Project, "docs", "former-names.tsv"))
            .Skip(1)
            .SelectMany(static line => Words(line.Split('\t')[1]))
            .Where(static word => char.IsUpper(word[0]));
        Assert.Empty(present.Except(names));
    }

    /// <summary>
    /// Singleline lets the dot match line breaks, and the lazy quantifier stops at the next fence,
    /// so text between two examples survives.
    /// </summary>
    static string RemoveExamples(string text) => Regex.Replace(text, "```.*?```", "", RegexOptions.Singleline);

    /// <summary>
    /// Links are relative to the folder of their page, and may lead to a file or a folder.
    /// </summary>
    static IEnumerable<string> FindWrongLinks(string page, string text) =>
        Link.Matches(RemoveExamples(text))
            .Select(static link => link.Groups[1].Value)
            .Where(link => !Path.Exists(Path.Combine(Path.GetDirectoryName(page)!, link)));

    /// <summary>
    /// Looks only at code in backticks, so capitalized words in plain prose are not taken for
    /// names.
    /// </summary>
    static IEnumerable<string> FindWrongNames(string text, HashSet<string> names) =>
        Code.Matches(RemoveExamples(text))
            .SelectMany(static code => Name.Matches(code.Value).Concat(DataFile.Matches(code.Value)))
            .Select(static name => name.Value)
            .Where(name => !names.Contains(name));

    /// <summary>
    /// A lookup gives an empty sequence for an unknown key, so a name whose first part is no known
    /// type is ignored. If several types share the name, one with the member is enough.
    /// </summary>
    static IEnumerable<string> FindWrongMembers(string text, ILookup<string, Type> types) =>
        Member
            .Matches(text)
            .Where(name => LacksMember(types[name.Groups[1].Value], name.Groups[2].Value))
            .Select(static name => name.Value);

    /// <summary>
    /// The spaces around the option prevent a match with the beginning of a longer one.
    /// </summary>
    static IEnumerable<string> FindWrongOptions(string text) =>
        Option
            .Matches(text)
            .Select(static name => name.Value)
            .Where(static name => !Vantorix.Desktop.CommandLine.Usage.Contains($" {name} "));

    static IEnumerable<string> FindWrongScenes(string text) =>
        SceneName.Matches(text).Select(static name => name.Value).Where(static name => !Scenes.Exists(name));

    /// <summary>Returns the names of all files, and all words in them.</summary>
    HashSet<string> FindNames()
    {
        // Comments do not count: they can mention a name that has changed.
        string[] sources =
        [
            .. files
                .Where(static file => Path.GetExtension(file) is ".cs" or ".xml" or ".txt" or ".json")
                .Select(static file => Regex.Replace(File.ReadAllText(file), "//.*", "")),
        ];
        // Whole file names are added besides the words, because Words splits "Packs.txt" into
        // "Packs" and "txt", while DataFile looks for the full name.
        return
        [
            .. files.SelectMany(static file => Words(Path.GetRelativePath(Project, file))),
            .. files.Select(static file => Path.GetFileName(file)),
            .. sources.SelectMany(Words),
            .. sources.SelectMany(static source => DataFile.Matches(source).Select(static name => name.Value)),
            .. SideMode.All.SelectMany(static row => new[] { row.Name, "Fly" + row.Name }),
        ];
    }

    /// <summary>
    /// One type stands for each assembly to search. Generic types lose their suffix, so "Pool`1" is
    /// found as "Pool".
    /// </summary>
    static ILookup<string, Type> FindTypes() =>
        new[]
        {
            typeof(GameStart),
            typeof(World),
            typeof(ClosableFeatures),
            typeof(Vantorix.Server.GameServer),
            typeof(Vantorix.Desktop.GameWindow),
        }
            .SelectMany(static type => type.Assembly.GetTypes())
            .ToLookup(static type => type.Name.Split('`')[0]);

    /// <summary>Whether there are types of that name, and none has the member.</summary>
    static bool LacksMember(IEnumerable<Type> types, string member) =>
        types.Any()
        && !types.Any(type =>
            type.GetMember(
                member,
                BindingFlags.Public
                    | BindingFlags.NonPublic
                    | BindingFlags.Instance
                    | BindingFlags.Static
                    | BindingFlags.FlattenHierarchy
            ).Length > 0
        );

    static IEnumerable<string> Words(string text) => Word.Matches(text).Select(static word => word.Value);
}
