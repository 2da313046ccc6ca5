using System.Text.RegularExpressions;

namespace Vantorix.Tests;

public partial class DocumentationTests
{
    [GeneratedRegex(@"\w+")]
    private static partial Regex Word { get; }

    [GeneratedRegex(@"\]\((?!http)([^)#]+)\)")]
    private static partial Regex Link { get; }

    [GeneratedRegex(@"`([^`\n]+)`")]
    private static partial Regex Code { get; }

    /// <summary>
    /// A name in camel case, such as PopupManager. One next to an ellipsis or after a dash is only part of a name.
    /// </summary>
    [GeneratedRegex(@"(?<![\w…-])[A-Z][a-z]\w*[A-Z]\w*(?![\w…])")]
    private static partial Regex Name { get; }

    [Fact]
    public void Files_and_code_names_mentioned_in_the_documentation_exist()
    {
        string house = Path.GetDirectoryName(Path.GetFullPath(Assets.DataFolder))!;
        string[] files =
        [
            .. new[] { "src", "tests", "benchmarks", "scripts", "data" }
                .SelectMany(room =>
                    Directory.EnumerateFiles(Path.Combine(house, room), "*", SearchOption.AllDirectories)
                )
                .Where(static file => !Regex.IsMatch(file, @"[\\/](bin|obj)[\\/]"))
                .Concat(Directory.EnumerateFiles(house)),
        ];
        HashSet<string> known =
        [
            .. files.SelectMany(file => Words(Path.GetRelativePath(house, file))),
            .. files
                .Where(static file => Path.GetExtension(file) is ".cs" or ".xml" or ".txt" or ".json")
                .SelectMany(static file => Words(File.ReadAllText(file))),
            .. SideMode.All.SelectMany(static row => new[] { row.Name, "Fly" + row.Name }),
        ];

        IEnumerable<string> wrong =
            from page in files
            where page.EndsWith(".md", StringComparison.Ordinal)
            let text = Regex.Replace(File.ReadAllText(page), "```.*?```", "", RegexOptions.Singleline)
            from lost in Link.Matches(text)
                .Select(static link => link.Groups[1].Value)
                .Where(link => !Path.Exists(Path.Combine(Path.GetDirectoryName(page)!, link)))
                .Concat(
                    Code.Matches(text)
                        .SelectMany(static code => Name.Matches(code.Value))
                        .Select(static name => name.Value)
                        .Where(name => !known.Contains(name))
                )
            select $"{Path.GetRelativePath(house, page)}: {lost}";
        Assert.True(
            !wrong.Any(),
            "The documentation mentions files or names that do not exist:\n" + string.Join('\n', wrong)
        );
    }

    static IEnumerable<string> Words(string text) => Word.Matches(text).Select(static word => word.Value);
}
