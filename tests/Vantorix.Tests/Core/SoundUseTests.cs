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
        string[][] lines = [.. Assets.List("Sounds", ".txt").SelectMany(Lines)];
        foreach (string[] line in lines)
        {
            if (line is ["same", var name, var of, ..] && asked.Contains(name))
                asked.Add(of);
        }
        Assert.Empty(lines.Where(line => line is ["sound", var name] && !asked.Contains(name)).Select(static line => line[1]));
    }

    /// <summary>Most names that the code asks for belong to the player, and to who helps him.</summary>
    [Fact]
    public void Nobody_sounds_like_a_danger_who_is_none()
    {
        HashSet<string> dangers = [.. new[] { "Sounds/Bosses", "Sounds/Attacks" }.SelectMany(Lines).Where(static line => line is ["sound", _]).Select(static line => line[1])];
        string[] known = [GAMESTATE.SOUND_DANGER, GAMESTATE.SOUND_BOSS_WORLD];
        Assert.Equal(known.Order(), Lines("Sounds/Names").Where(line => line is ["same", _, var of, ..] && dangers.Contains(of)).Select(static line => line[1]).Order());
    }

    static IEnumerable<string[]> Lines(string path) => Assets.Text(path)!.Split('\n').Select(static line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries));
}
