/*
 * Runs whole games as scripts against one test server and compares what they print or whether they
 * get through. Play starts a game with a script and a profile folder, and returns its output. Each
 * test first prepares both profiles with the same script, then reuses these folders, so progress
 * carries over from one run to the next.
 */
namespace Vantorix.Tests;

/// <summary>
/// Two games, each played by a script at a player's pace: what one sends, the other must see and answer in time.
/// </summary>
[Trait("Category", "Played")]
public sealed class FriendsJourneyTests : IDisposable
{
    readonly TestServer server = new(matchPatience: 5);

    public void Dispose() => server.Dispose();

    Task<string> Play(string script, string profile) =>
        DriveTests.Play(
            Path.Combine(DriveTests.Folder, "journey", script + ".txt"),
            profile,
            inWindow: false,
            "--steady",
            "--server",
            server.Address
        );

    /// <summary>Returns the difference between the first and the last amount of gold in the output.</summary>
    static int GainIn(string told)
    {
        // Reads the amount after the equals sign without its thousands separators, so "1,800"
        // becomes 1800. The output needs at least one such line, and a single one gives a gain of
        // 0.
        int[] gold =
        [
            .. told.Split('\n')
                .Where(static line => line.StartsWith("TopBar/Gold", StringComparison.Ordinal))
                .Select(static line =>
                    int.Parse(
                        line.Split('=')[1].Trim().Replace(",", ""),
                        System.Globalization.CultureInfo.InvariantCulture
                    )
                ),
        ];
        return gold[^1] - gold[0];
    }

    [Fact]
    public async Task Invitation_from_a_profile_leads_to_a_match_and_the_winner_gets_the_bet_minus_the_fee()
    {
        string anna = Path.Combine(TestProfile.CreateFolder(), "anna", "game");
        string berta = Path.Combine(TestProfile.CreateFolder(), "berta", "game");
        await Play("friends-ready", anna);
        await Play("friends-ready", berta);
        // Both games must run at the same time, since one answers the other. The results keep the
        // order of the arguments: anna first, then berta.
        string[] told = await Task.WhenAll(Play("friends-asks", anna), Play("friends-says-yes", berta));
        // The loser pays the bet of 2000. The winner gains 2000 minus a fee of 200.
        Assert.Equal([1800, -2000], told.Select(GainIn));
    }

    [Fact]
    public async Task Message_waits_for_an_offline_player_and_is_still_there_after_a_restart()
    {
        string anna = Path.Combine(TestProfile.CreateFolder(), "anna", "game");
        string berta = Path.Combine(TestProfile.CreateFolder(), "berta", "game");
        await Play("friends-ready", anna);
        await Play("friends-ready", berta);
        // Each run ends before the next begins, so berta's game is closed while anna writes.
        // Berta's last two runs are separate starts of her game.
        foreach (
            (string player, string script) in new[]
            {
                (berta, "chat-greets"),
                (anna, "chat-writes"),
                (berta, "chat-looks-away"),
                (berta, "chat-reads"),
            }
        )
            await Play(script, player);
    }
}
