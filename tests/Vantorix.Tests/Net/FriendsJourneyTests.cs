namespace Vantorix.Tests;

/// <summary>Two games in windows: what one asks, the other must see and answer in time.</summary>
[Trait("Category", "Played")]
public sealed class FriendsJourneyTests : IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    Task<string> Play(string script, string profile, bool inWindow) =>
        DriveTests.Play(Path.Combine(DriveTests.Folder, "journey", script + ".txt"), profile, inWindow, "--server", server.Address);

    /// <summary>Between the first and the last look at the purse.</summary>
    static int GainIn(string told)
    {
        int[] gold = [.. told.Split('\n').Where(static line => line.StartsWith("TopBar/Gold", StringComparison.Ordinal)).Select(static line => int.Parse(line.Split('=')[1].Trim().Replace(",", ""), System.Globalization.CultureInfo.InvariantCulture))];
        return gold[^1] - gold[0];
    }

    [Fact]
    public async Task One_asks_the_other_from_his_card_and_the_purses_differ_by_the_prize()
    {
        string anna = Path.Combine(TestProfile.Fresh(), "anna", "game"), berta = Path.Combine(TestProfile.Fresh(), "berta", "game");
        await Play("friends-ready", anna, inWindow: false);
        await Play("friends-ready", berta, inWindow: false);
        string[] told = await Task.WhenAll(Play("friends-asks", anna, inWindow: true), Play("friends-says-yes", berta, inWindow: true));
        Assert.Equal([1800, -2000], told.Select(GainIn));
    }

    [Fact]
    public async Task A_letter_waits_for_who_is_away_and_is_still_there_after_another_start()
    {
        string anna = Path.Combine(TestProfile.Fresh(), "anna", "game"), berta = Path.Combine(TestProfile.Fresh(), "berta", "game");
        await Play("friends-ready", anna, inWindow: false);
        await Play("friends-ready", berta, inWindow: false);
        foreach ((string player, string script) in new[] { (berta, "chat-greets"), (anna, "chat-writes"), (berta, "chat-looks-away"), (berta, "chat-reads") })
            await Play(script, player, inWindow: true);
    }
}
