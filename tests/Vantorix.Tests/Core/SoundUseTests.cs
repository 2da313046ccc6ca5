/*
 * Compares the sounds declared in the text files under "Sounds" with the names that code,
 * templates and animations mention. Lines splits a file into words, and list patterns pick out the
 * entries by their first word: "sound" declares a name, and "same" ties one name to another. The
 * first test looks for unused sounds, the second for constants that borrow a sound of bosses or
 * attacks.
 */
using System.Text.RegularExpressions;

namespace Vantorix.Tests;

public partial class SoundUseTests
{
    /// <summary>An attribute for sounds in a template, such as <c>deathSounds="pop bang"</c>.</summary>
    [GeneratedRegex("""sound\w*="([^"]*)""", RegexOptions.IgnoreCase)]
    private static partial Regex SoundAttribute { get; }

    [GeneratedRegex(@"OnPlaySound (\S+)")]
    private static partial Regex SoundInAnimation { get; }

    [Fact]
    public void Every_sound_in_the_data_files_is_used()
    {
        HashSet<string> used = [.. TextsInCode.Read(typeof(SoundManager).Assembly)];
        foreach (
            (string folder, string ending, Regex use) in new[]
            {
                ("", ".xml", SoundAttribute),
                ("Animations", ".txt", SoundInAnimation),
            }
        )
            used.UnionWith(
                Assets
                    .ListFiles(folder, ending)
                    .SelectMany(path => use.Matches(Assets.ReadText(path + ending)!))
                    .SelectMany(static match => match.Groups[1].Value.Split(' '))
            );
        string[][] lines = [.. Assets.ListFiles("Sounds", ".txt").SelectMany(Lines)];
        // A used name passes its use on to the name after it. This is a single pass, so for "same
        // a b" and "same b c" to mark c when only a is used, they must come in this order.
        foreach (string[] line in lines)
        {
            if (line is ["same", var name, var of, ..] && used.Contains(name))
                used.Add(of);
        }
        Assert.Empty(
            lines.Where(line => line is ["sound", var name] && !used.Contains(name)).Select(static line => line[1])
        );
    }

    /// <summary>Most constants are sounds of the player and of allies.</summary>
    [Fact]
    public void Only_warnings_reuse_the_sounds_of_bosses_and_attacks()
    {
        HashSet<string> dangers =
        [
            .. new[] { "Sounds/Bosses", "Sounds/Attacks" }
                .SelectMany(Lines)
                .Where(static line => line is ["sound", _])
                .Select(static line => line[1]),
        ];
        string[] known = [Sounds.Danger, Sounds.WorldBoss];
        // Sorting both sides makes the order of the fields irrelevant. The test also fails if one
        // of the known constants stops sharing a dangerous sound. GetRawConstantValue requires all
        // public fields of Sounds to be constants.
        Assert.Equal(
            known.Order(),
            typeof(Sounds)
                .GetFields()
                .Select(static sound => (string)sound.GetRawConstantValue()!)
                .Where(dangers.Contains)
                .Order()
        );
    }

    /// <summary>
    /// A blank line becomes an empty array, which matches none of the patterns.
    /// </summary>
    static IEnumerable<string[]> Lines(string path) =>
        Assets
            .ReadText(path)!
            .Split('\n')
            .Select(static line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries));
}
