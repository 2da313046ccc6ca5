using System.Diagnostics;

namespace Vantorix.Tests;

public class EndSignalTests
{
    /// <summary>Both signals arrive when a desktop session ends. Windows sends none.</summary>
    [Fact]
    public async Task Game_saves_a_battle_and_exits_normally_when_it_receives_two_signals_at_once()
    {
        if (OperatingSystem.IsWindows())
            return;
        string profile = TestProfile.CreateFolder();
        string script = Path.Combine(profile, "play.txt");
        File.WriteAllText(script, "scene Campaign\nwait 5\nprint Scenes.ActiveName\nwait 1e9");
        using Process game = TestProcess.StartGame(profile, "--drive", script, "--level", "2", "--immortal");
        await TestProcess.WaitForOutput(game, $"{nameof(Scenes.ActiveName)} = Campaign");
        using Process signals = Process.Start("sh", ["-c", $"kill -TERM {game.Id}; kill -HUP {game.Id}"]);
        await game.WaitForExitAsync();
        SavedValues.Folder = profile;
        Assert.Equal((0, true), (game.ExitCode, SavedValues.Has(SaveData.StoreKey)));
    }
}
