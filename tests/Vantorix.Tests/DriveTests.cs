/*
 * Starts the built game as a child process with a script to carry out, and judges the run by its
 * exit code and by the log it leaves behind. Every test goes through Play and differs in the
 * scripts it picks, the options it adds and whether it asks for a window. The profile folder is
 * what links one run to the next, so scripts that belong together get the same folder and must be
 * awaited one after another. Folder finds the scripts from the place of the test binaries.
 */
using System.Diagnostics;
using SkiaSharp;

namespace Vantorix.Tests;

/// <summary>
/// Runs the scripts of tests/drive in the real game. NAME.1.txt, NAME.2.txt… are successive runs of the same player.
/// </summary>
[Trait("Category", "Played")]
public class DriveTests
{
    const string OptionsMark = "# options:";

    internal static string Folder
    {
        get
        {
            DirectoryInfo at = new(AppContext.BaseDirectory);
            // The tests must run from somewhere below the repository root. If no ancestor holds
            // tests/drive, Parent ends up null and the next pass throws.
            while (!Directory.Exists(Path.Combine(at.FullName, "tests", "drive")))
                at = at.Parent!;
            return Path.Combine(at.FullName, "tests", "drive");
        }
    }

    /// <summary>
    /// The part before the first dot is the player, so a.1.txt and a.2.txt give the single case
    /// "a". GetFiles does not descend, which keeps the scripts of the window subfolder out.
    /// </summary>
    public static TheoryData<string> Players =>
        [.. Directory.GetFiles(Folder, "*.txt").Select(f => Path.GetFileName(f).Split('.')[0]).Distinct().Order()];

    [Theory]
    [MemberData(nameof(Players))]
    public async Task Script_runs_to_its_end(string player)
    {
        string profile = TestProfile.CreateFolder();
        // The dot in the pattern keeps player "a" from also picking up the scripts of "ab". Names
        // are sorted as text, so a run numbered 10 would come before run 2.
        foreach (string script in Directory.GetFiles(Folder, player + ".*txt").Order())
            await Play(script, profile, inWindow: false);
    }

    /// <summary>
    /// ./play hides the output of the rehearsal, so a script that fails would go unnoticed and only make every start
    /// slower.
    /// </summary>
    [Fact]
    public async Task Rehearsal_scripts_of_a_build_run_to_their_end()
    {
        string profile = TestProfile.CreateFolder();
        // The three runs share one profile and are awaited in turn, so both second starts meet a
        // player who has already flown once.
        await Rehearse("first-flight", "--bot", "--seed", "1");
        await Rehearse("second-start", "--scene", "Player60");
        await Rehearse("second-start");

        Task Rehearse(string script, params string[] options) =>
            Play(
                Path.Combine(Folder, "..", "..", "scripts", script + ".txt"),
                profile,
                inWindow: false,
                ["--server", "none", .. options]
            );
    }

    /// <summary>Runs in a real window, which must produce proper screenshots.</summary>
    [Fact]
    public async Task Window_runs_a_script_and_shows_the_test_field()
    {
        string profile = TestProfile.CreateFolder();
        await Play(Path.Combine(Folder, "window", "field.txt"), profile, inWindow: true);
        foreach (string picture in new[] { "stopped.png", "running.png" })
        {
            using SKBitmap shown = SKBitmap.Decode(Path.Combine(profile, picture));
            // An empty or plainly filled picture has only a handful of distinct colours, so the
            // count tells a drawn scene from a blank one without a reference picture.
            int colors = shown.Pixels.Distinct().Count();
            Assert.True(colors > 1000, $"{picture} shows only {colors} colours");
        }
    }

    /// <summary>The player has moved the window and made it smaller, and switches to full screen and back.</summary>
    [Fact]
    public async Task Window_is_as_large_and_in_the_same_place_after_a_restart()
    {
        const string Key = "Window";
        const string Placement = "40 60 360 640 0";
        string profile = TestProfile.CreateFolder();
        SavedValues.SetString(Key, Placement);
        // The game is another process and can see only what is on disk, so the values must be
        // saved before the first script starts.
        SavedValues.Save();
        foreach (string script in Directory.GetFiles(Path.Combine(Folder, "window"), "full-screen.*.txt").Order())
            await Play(script, profile, inWindow: true);
        // Read the file again.
        SavedValues.Folder = profile;
        Assert.Equal(Placement, SavedValues.GetString(Key));
    }

    /// <summary>Fails if a command of the script fails, or if the game logs an exception.</summary>
    /// <returns>The game's output.</returns>
    internal static async Task<string> Play(string script, string profile, bool inWindow, params string[] more)
    {
        // An optional first line adds options for the game: "# options: --seed 3" becomes "--seed"
        // and "3". The split is at spaces, so no single option can contain one. An empty script
        // makes First throw.
        string[] options = File.ReadLines(script).First().StartsWith(OptionsMark)
            ? File.ReadLines(script).First()[OptionsMark.Length..].Split(' ', StringSplitOptions.RemoveEmptyEntries)
            : [];
        // The executable that runs the tests is started again with "exec" and the game's assembly,
        // so it has to be the dotnet host. The script's own options come before those of the
        // caller.
        string[] game =
        [
            Environment.ProcessPath!,
            "exec",
            Path.Combine(AppContext.BaseDirectory, "vantorix.dll"),
            "--profile",
            profile,
            "--drive",
            script,
            .. options,
            .. more,
        ];
        // Without a window the game runs headless. With one it uses the display that DISPLAY
        // names, and if that is unset or empty, xvfb-run supplies a virtual screen; -a lets it
        // pick a free server number.
        string[] command =
            !inWindow ? [.. game, "--headless"]
            : Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 } ? game
            : ["xvfb-run", "-a", "-s", "-screen 0 720x1280x24", .. game];
        // The child works in the profile folder, so the script path has to be absolute. Folder
        // provides that, as it starts from the base directory of the tests.
        ProcessStartInfo start = new(command[0], command[1..])
        {
            WorkingDirectory = Directory.CreateDirectory(profile).FullName,
            RedirectStandardError = true,
            RedirectStandardOutput = true,
        };
        using Process run = Process.Start(start)!;
        // Reading of the standard output starts before the error stream is awaited. If the streams
        // were read one after the other, the game could fill the pipe nobody reads and block, and
        // neither side would ever finish.
        Task<string> output = run.StandardOutput.ReadToEndAsync();
        string errors = await run.StandardError.ReadToEndAsync();
        await run.WaitForExitAsync();
        Assert.True(run.ExitCode == 0, $"{Path.GetFileName(script)}: {errors}\n{await output}");
        // A logged exception need not change the exit code, so the log is searched as well. A line
        // counts if the name of the kind stands between a space and a colon.
        string[] exceptions =
        [
            .. File.ReadLines(Path.Combine(profile, "game.log"))
                .Where(static line => line.Contains($" {LogKind.Exception}: ", StringComparison.Ordinal)),
        ];
        Assert.True(exceptions.Length == 0, $"{Path.GetFileName(script)}: {string.Join('\n', exceptions)}");
        return await output;
    }
}
