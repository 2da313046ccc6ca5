using System.Diagnostics;

namespace Vantorix.Tests;

/// <summary>Whole games in a race.</summary>
[Trait("Category", "Played")]
public class SurvivalJourneyTests
{
    /// <summary>At the second one a busy machine keeps up with the race, which throws nobody out before his test is done.</summary>
    const double Pace = 20, Calm = 4;

    static string Script(string name) => Path.Combine(DriveTests.Folder, "journey", name + ".txt");

    [Fact]
    public async Task A_race_is_paid_once_and_gives_back_what_it_has_lent()
    {
        using TestServer server = new(Pace);
        await DriveTests.Play(Script("survival"), TestProfile.Fresh(), inWindow: false, "--server", server.Address);
    }

    [Fact]
    public async Task A_race_that_the_server_has_lost_is_called_off()
    {
        using TestServer server = new(Calm);
        using Process game = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, ["exec", Path.Combine(AppContext.BaseDirectory, "vantorix.dll"), "--profile", TestProfile.Fresh(),
            "--drive", Script("survival-off"), "--scene", "Survival30", "--bot", "--immortal", "--headless", "--guest", "--server", server.Address])
        { RedirectStandardOutput = true })!;
        string last = "";
        while (await game.StandardOutput.ReadLineAsync() is { } line)
        {
            last = line;
            if (line.Contains("IsFlying = True", StringComparison.OrdinalIgnoreCase))
                server.Restart();
        }
        await game.WaitForExitAsync();
        Assert.True(game.ExitCode == 0, last);
    }
}
