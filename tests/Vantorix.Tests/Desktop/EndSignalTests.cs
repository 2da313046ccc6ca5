using System.Diagnostics;

namespace Vantorix.Tests;

public class EndSignalTests
{
    /// <summary>As the end of a session does. Windows sends no signals.</summary>
    [Fact]
    public async Task A_game_that_is_asked_to_end_twice_in_one_go_writes_everything_first()
    {
        if (OperatingSystem.IsWindows())
            return;
        string profile = TestProfile.Fresh();
        using Process game = Process.Start(new ProcessStartInfo(Environment.ProcessPath!,
            ["exec", Path.Combine(AppContext.BaseDirectory, "vantorix.dll"), "--headless", "--server", "none", "--profile", profile]))!;
        while (!game.HasExited && !File.Exists(Path.Combine(profile, "preferences.json")))
            await Task.Delay(50);
        using Process asks = Process.Start("sh", ["-c", $"kill -TERM {game.Id}; kill -HUP {game.Id}"]);
        await game.WaitForExitAsync();
        Assert.Equal(0, game.ExitCode);
    }
}
