namespace Vantorix.Tests;

/// <summary>
/// Two games, each played by a script at a player's pace: one clan challenges the other, and both see the score.
/// </summary>
[Trait("Category", "Played")]
public sealed class ClansJourneyTests : IDisposable
{
    readonly TestServer server = new(matchPatience: 5);

    public void Dispose() => server.Dispose();

    Task<string> Play(string script, string profile) =>
        DriveTests.Play(
            Path.Combine(DriveTests.Folder, "journey", $"clans-{script}.txt"),
            profile,
            inWindow: false,
            "--steady",
            "--server",
            server.Address
        );

    [Fact]
    public async Task Clan_challenges_another_one_and_both_see_the_winner()
    {
        string anna = Path.Combine(TestProfile.CreateFolder(), "anna", "game");
        string berta = Path.Combine(TestProfile.CreateFolder(), "berta", "game");
        await Play("ready", anna);
        await Play("ready", berta);
        await Task.WhenAll(Play("challenges", anna), Play("answers", berta));
    }
}
