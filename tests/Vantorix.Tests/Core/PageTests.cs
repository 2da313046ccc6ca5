/*
 * Checks the Markdown pages against the project they describe. The one test collects the project's
 * files, builds a set of known words from paths, source texts and level names, then looks in each
 * page for relative links without a target and for code names missing from that set. The patterns
 * above the test decide what counts as a link or a name.
 */
using System.Text.RegularExpressions;

namespace Vantorix.Tests;

public partial class PageTests
{
    [GeneratedRegex(@"\w+")]
    private static partial Regex Word { get; }

    /// <summary>
    /// A link with an anchor is skipped altogether: in "](a.md#part)" the group stops at "#", where
    /// the pattern demands ")".
    /// </summary>
    [GeneratedRegex(@"\]\((?!http)([^)#]+)\)")]
    private static partial Regex Link { get; }

    [GeneratedRegex(@"`([^`\n]+)`")]
    private static partial Regex Code { get; }

    /// <summary>Such as PopupManager. An ellipsis or a dash beside it says that it is only a part of one.</summary>
    [GeneratedRegex(@"(?<![\w…-])[A-Z][a-z]\w*[A-Z]\w*(?![\w…])")]
    private static partial Regex Name { get; }

    /// <summary>A newcomer goes where a page sends him.</summary>
    [Fact]
    public void What_the_pages_name_is_there()
    {
        string house = Path.GetDirectoryName(Path.GetFullPath(Assets.Root))!;
        string[] files = [.. new[] { "src", "tests", "benchmarks", "scripts", "data" }.SelectMany(room => Directory.EnumerateFiles(Path.Combine(house, room), "*", SearchOption.AllDirectories))
            .Where(static file => !Regex.IsMatch(file, @"[\\/](bin|obj)[\\/]")).Concat(Directory.EnumerateFiles(house))];
        // The text of the pages is left out, so a name that only a page mentions does not vouch
        // for itself.
        HashSet<string> known = [.. files.SelectMany(file => Words(Path.GetRelativePath(house, file))),
            .. files.Where(static file => Path.GetExtension(file) is ".cs" or ".xml" or ".txt" or ".json").SelectMany(static file => Words(File.ReadAllText(file))),
            .. SideLevels.All.SelectMany(static row => new[] { row.Name, "Fly" + row.Name })];

        // Fenced blocks go first, so that their backticks cannot pair with those of inline code.
        IEnumerable<string> wrong =
            from page in files
            where page.EndsWith(".md", StringComparison.Ordinal)
            let text = Regex.Replace(File.ReadAllText(page), "```.*?```", "", RegexOptions.Singleline)
            from lost in Link.Matches(text).Select(static link => link.Groups[1].Value).Where(link => !Path.Exists(Path.Combine(Path.GetDirectoryName(page)!, link)))
                .Concat(Code.Matches(text).SelectMany(static code => Name.Matches(code.Value)).Select(static name => name.Value).Where(name => !known.Contains(name)))
            select $"{Path.GetRelativePath(house, page)}: {lost}";
        Assert.True(!wrong.Any(), "the pages name what is not there:\n" + string.Join('\n', wrong));
    }

    static IEnumerable<string> Words(string text) => Word.Matches(text).Select(static word => word.Value);
}
