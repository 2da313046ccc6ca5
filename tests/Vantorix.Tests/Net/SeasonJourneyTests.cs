using System.Diagnostics;

namespace Vantorix.Tests;

/// <summary>Runs two complete games through the end of a season, with matches at 20 times the normal speed.</summary>
[Trait("Category", "Played")]
public sealed class SeasonJourneyTests : IDisposable
{
    readonly TestServer server = new(matchPace: 20, matchPatience: 5);

    public void Dispose() => server.Dispose();

    Process Start(string profile) =>
        TestProcess.StartGame(
            profile,
            "--drive",
            Path.Combine(DriveTests.Folder, "journey", "season.txt"),
            "--scene",
            "Ladder1",
            "--bot",
            "--server",
            server.Address
        );

    /// <summary>Returns the game's output up to its return to the hub after the first match.</summary>
    static async Task<string> ReadFirstMatchOutput(Process game)
    {
        string told = "";
        while (
            await game.StandardOutput.ReadLineAsync() is { } line
            && !line.StartsWith("MatchSeasons.CurrentSeason", StringComparison.Ordinal)
        )
            told += line + "\n";
        return told;
    }

    [Fact]
    public async Task Ended_season_pays_its_rewards_and_the_next_one_begins()
    {
        // Move the clock only forwards, so that the first match is also the first of its day.
        DateTime now = server.Clock.UtcNow;
        server.Clock.Move(
            new DateTime(now.Year, now.Month, 1, 12, 0, 0, DateTimeKind.Utc).AddMonths(1).AddDays(20) - now
        );
        string anna = TestProfile.CreateFolder();
        Process[] games = [Start(anna), Start(anna + "-berta")];
        string[] first = await Task.WhenAll(games.Select(ReadFirstMatchOutput));
        server.Clock.Move(TimeSpan.FromDays(12));
        foreach ((Process game, string told) in games.Zip(first))
        {
            string[] rest = await Task.WhenAll(
                game.StandardOutput.ReadToEndAsync(),
                game.StandardError.ReadToEndAsync()
            );
            await game.WaitForExitAsync();
            Assert.True(game.ExitCode == 0, told + string.Join('\n', rest));
            game.Dispose();
        }
    }
}
