/*
 * Starts the real game as a separate process, sends it signals during a battle, and checks that it
 * exits with code 0 and leaves a save.
 */
using System.Diagnostics;

namespace Vantorix.Tests;

public class EndSignalTests
{
    /// <summary>A service manager sends one signal, and a desktop session that ends sends two at once.</summary>
    [Theory]
    [InlineData("TERM")]
    [InlineData("TERM", "HUP")]
    public async Task Game_saves_a_battle_and_exits_normally_when_it_receives_signals(params string[] signals)
    {
        // Windows sends no signals.
        if (OperatingSystem.IsWindows())
            return;
        string profile = TestProfile.CreateFolder();
        string script = Path.Combine(profile, "play.txt");
        // The last wait is so long that the game does not end by itself within the test.
        File.WriteAllText(script, "scene Campaign\nwait 5\nprint Scenes.ActiveName\nwait 1e9");
        using Process game = TestProcess.StartGame(profile, "--drive", script, "--level", "2", "--immortal");
        // Sending earlier could hit the game before the battle has begun.
        await TestProcess.WaitForOutput(game, $"{nameof(Scenes.ActiveName)} = Campaign");
        // One shell sends the signals directly after each other, so the second can arrive while
        // the game is already closing.
        string command = string.Join("; ", signals.Select(signal => $"kill -{signal} {game.Id}"));
        using Process sender = Process.Start("sh", ["-c", command]);
        await game.WaitForExitAsync();
        // Points this process to the folder in which the game has saved.
        SavedValues.Folder = profile;
        Assert.Equal((0, true), (game.ExitCode, SavedValues.Has(SaveData.StoreKey)));
    }
}
