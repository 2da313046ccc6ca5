using System.Diagnostics;

namespace Vantorix.Tests;

/// <summary>Runs complete games in survival races.</summary>
[Trait("Category", "Played")]
public class SurvivalJourneyTests
{
    /// <summary>
    /// At the slower pace, a busy machine keeps up with the race, so that its player is not out before the test is
    /// done.
    /// </summary>
    const double Pace = 20;
    const double SlowPace = 4;

    static string Script(string name) => Path.Combine(DriveTests.Folder, "journey", name + ".txt");

    [Fact]
    public async Task Survival_race_is_charged_once_and_leaves_no_temporary_state_behind()
    {
        using TestServer server = new(Pace);
        await DriveTests.Play(
            Script("survival"),
            TestProfile.CreateFolder(),
            inWindow: false,
            "--server",
            server.Address
        );
    }

    [Fact]
    public async Task Survival_race_that_is_lost_in_a_server_restart_is_called_off()
    {
        using TestServer server = new(SlowPace);
        using Process game = TestProcess.StartGame(
            TestProfile.CreateFolder(),
            "--drive",
            Script("survival-off"),
            "--scene",
            "Survival30",
            "--bot",
            "--immortal",
            "--guest",
            "--server",
            server.Address
        );
        string last = "";
        while (await game.StandardOutput.ReadLineAsync() is { } line)
        {
            last = line;
            if (line.Contains($"{nameof(SurvivalRace.IsFlying)} = True", StringComparison.OrdinalIgnoreCase))
                server.Restart();
        }
        await game.WaitForExitAsync();
        Assert.True(game.ExitCode == 0, last);
    }
}
