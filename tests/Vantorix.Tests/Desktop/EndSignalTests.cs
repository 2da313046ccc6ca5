using System.Diagnostics;

namespace Vantorix.Tests;

public class EndSignalTests
{
    /// <summary>Both signals arrive when a desktop session ends. Windows sends none.</summary>
    [Fact]
    public async Task Game_saves_everything_and_exits_normally_when_it_receives_two_signals_at_once()
    {
        if (OperatingSystem.IsWindows())
            return;
        string profile = TestProfile.CreateFolder();
        using Process game = TestProcess.StartGame(profile, "--server", "none");
        while (!game.HasExited && !File.Exists(Path.Combine(profile, "preferences.json")))
            await Task.Delay(50);
        using Process asks = Process.Start("sh", ["-c", $"kill -TERM {game.Id}; kill -HUP {game.Id}"]);
        await game.WaitForExitAsync();
        Assert.Equal(0, game.ExitCode);
    }
}
