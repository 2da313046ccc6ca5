using System.Diagnostics;

namespace Vantorix.Tests;

/// <summary>Whole games against each other, at twenty times the pace.</summary>
[Trait("Category", "Played")]
public class MatchJourneyTests
{
    const double Pace = 20;

    static string Script(string name) => Path.Combine(DriveTests.Folder, "journey", name + ".txt");

    [Fact]
    public async Task Who_is_killed_in_a_match_has_lost_it_and_pays_once()
    {
        using TestServer server = new(Pace);
        string anna = TestProfile.Fresh(), berta = anna + "-berta";
        Task stays = DriveTests.Play(Script("match-won"), anna, inWindow: false, "--server", server.Address);
        using (Process game = Process.Start(new ProcessStartInfo(Environment.ProcessPath!,
            ["exec", Path.Combine(AppContext.BaseDirectory, "vantorix.dll"), "--profile", berta, "--drive", Script("match-flown"), "--scene", "VersusTwo", "--headless", "--server", server.Address])
        { RedirectStandardOutput = true })!)
        {
            while (await game.StandardOutput.ReadLineAsync() is { } line && !line.Contains("phase = Flying"))
            {
            }
            game.Kill();
        }
        await stays;
        await DriveTests.Play(Script("match-lost"), berta, inWindow: false, "--server", server.Address);
    }
}
