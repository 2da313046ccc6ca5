using System.Text.RegularExpressions;

namespace Vantorix.Tests;

public partial class SoundUseTests
{
    [GeneratedRegex("[A-Za-z][A-Za-z0-9_-]*")]
    private static partial Regex Name { get; }

    [Fact]
    public void No_sound_is_made_for_nobody()
    {
        HashSet<string> asked = [.. TextsInCode.Of(typeof(SoundManager).Assembly)];
        foreach ((string folder, string ending) in new[] { ("", ".xml"), ("Animations", ".txt") })
            asked.UnionWith(Assets.List(folder, ending).SelectMany(path => Name.Matches(Assets.Text(path + ending)!)).Select(static name => name.Value));
        string[][] lines = [.. Assets.List("Sounds", ".txt").SelectMany(static path => Assets.Text(path)!.Split('\n')).Select(static line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))];
        foreach (string[] line in lines)
        {
            if (line is ["same", var name, var of, ..] && asked.Contains(name))
                asked.Add(of);
        }
        Assert.Empty(lines.Where(line => line is ["sound", var name] && !asked.Contains(name)).Select(static line => line[1]));
    }
}
