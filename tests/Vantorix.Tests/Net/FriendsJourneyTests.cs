namespace Vantorix.Tests;

/// <summary>Two games in windows: what one asks, the other must see and answer in time.</summary>
[Trait("Category", "Played")]
public sealed class FriendsJourneyTests : IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    Task<string> Play(string script, string profile, bool inWindow) =>
        DriveTests.Play(Path.Combine(DriveTests.Folder, "journey", $"friends-{script}.txt"), profile, inWindow, "--server", server.Address);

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
        await Play("ready", anna, inWindow: false);
        await Play("ready", berta, inWindow: false);
        string[] told = await Task.WhenAll(Play("asks", anna, inWindow: true), Play("says-yes", berta, inWindow: true));
        Assert.Equal([900, -1000], told.Select(GainIn));
    }
}
