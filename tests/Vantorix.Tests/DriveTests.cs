using System.Diagnostics;

namespace Vantorix.Tests;

/// <summary>Plays the scripts of tests/drive in the game itself. NAME.1.txt, NAME.2.txt… are runs of one player.</summary>
public class DriveTests
{
    const string OptionsMark = "# options:";

    static string Folder
    {
        get
        {
            DirectoryInfo at = new(AppContext.BaseDirectory);
            while (!Directory.Exists(Path.Combine(at.FullName, "tests", "drive")))
                at = at.Parent!;
            return Path.Combine(at.FullName, "tests", "drive");
        }
    }

    public static TheoryData<string> Players => [.. Directory.GetFiles(Folder, "*.txt").Select(f => Path.GetFileName(f).Split('.')[0]).Distinct().Order()];

    [Theory]
    [MemberData(nameof(Players))]
    public async Task The_script_plays_to_its_end(string player)
    {
        string profile = TestProfile.Fresh();
        foreach (string script in Directory.GetFiles(Folder, player + ".*txt").Order())
        {
            string[] options = File.ReadLines(script).First().StartsWith(OptionsMark) ? File.ReadLines(script).First()[OptionsMark.Length..].Split(' ', StringSplitOptions.RemoveEmptyEntries) : [];
            ProcessStartInfo start = new(Environment.ProcessPath!, ["exec", Path.Combine(AppContext.BaseDirectory, "vantorix.dll"), "--headless", "--profile", profile, "--drive", script, .. options])
            {
                RedirectStandardError = true,
                RedirectStandardOutput = true,
            };
            using Process game = Process.Start(start)!;
            Task<string> told = game.StandardOutput.ReadToEndAsync();
            string complaints = await game.StandardError.ReadToEndAsync();
            await game.WaitForExitAsync();
            Assert.True(game.ExitCode == 0, $"{Path.GetFileName(script)}: {complaints}\n{await told}");
        }
    }
}
