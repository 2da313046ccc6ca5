namespace Vantorix.Tests;

/// <summary>Two clans of one, each at a player's pace: from the challenge to the score on both sides.</summary>
[Trait("Category", "Played")]
public sealed class ClansJourneyTests : IDisposable
{
    readonly TestServer server = new(matchPatience: 5);

    public void Dispose() => server.Dispose();

    Task<string> Play(string script, string profile) =>
        DriveTests.Play(Path.Combine(DriveTests.Folder, "journey", $"clans-{script}.txt"), profile, inWindow: false, "--steady", "--server", server.Address);

    [Fact]
    public async Task One_clan_challenges_the_other_and_both_see_who_has_won()
    {
        string anna = Path.Combine(TestProfile.Fresh(), "anna", "game"), berta = Path.Combine(TestProfile.Fresh(), "berta", "game");
        await Play("ready", anna);
        await Play("ready", berta);
        await Task.WhenAll(Play("challenges", anna), Play("answers", berta));
    }
}
