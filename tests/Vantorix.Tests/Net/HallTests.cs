/*
 * Checks the hall against a test server: the names shown at first must match the server's own
 * answer in the same order, and the third tab must end up empty, with a notice, for a player who
 * follows nobody.
 */
namespace Vantorix.Tests;

public class HallTests
{
    static string[] Shown(Hall hall) => [.. hall.places.Where(static place => place.GameObject.ActiveSelf).Select(static place => place.name.Value)];

    [Fact]
    public void The_best_hover_in_their_order_and_who_follows_nobody_is_told_so()
    {
        using TestServer server = new();
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        server.Connect();
        Scenes.Load("HallOfTheBest");
        TestServer.RunUntil(static () => GameObject.FindFirst<Hall>() is { } hall && Shown(hall).Length > 0);
        Hall hall = GameObject.FindFirst<Hall>()!;
        string[] world = Shown(hall);
        // All places must be filled, because the size asked for below is taken from the names
        // shown.
        Assert.Equal(hall.places.Length, world.Length);
        Assert.Equal(server.Ask<QueryLeaderboardResponse>("anna", new QueryLeaderboardRequest { global = true, size = world.Length }).records.Select(static best => best.n), world);

        hall.tabs[2].Get<EventClickButton>()!.OnClickButton.Raise();
        TestServer.RunUntil(() => !hall.loading.ActiveSelf);
        Assert.Empty(Shown(hall));
        Assert.NotEqual("", hall.notice.Value);
    }
}
