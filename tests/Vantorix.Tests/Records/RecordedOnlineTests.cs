namespace Vantorix.Tests;

/// <summary>
/// Compares what the leader of a clan, a member and a newcomer read on the screens that need a server with a record, and
/// what the buttons do there.
/// </summary>
[Trait("Category", "Recorded")]
public sealed class RecordedOnlineTests : GameTest
{
    static readonly string[] OnlineScenes =
    [
        "Clan",
        "LeaderboardList",
        MatchHub.Scene,
        "Arena",
        "Tournament",
        "WorldBoss",
        "ClanBoss",
        "ClanTour",
        "MatchRanking",
        "HallOfFame",
        "Home",
    ];

    [Theory]
    [InlineData("Anna", "leader")]
    [InlineData("Carla", "member")]
    [InlineData("Dora", "newcomer")]
    public void Screens_look_as_recorded(string player, string role)
    {
        using OnlineVisitor visitor = new(() =>
        {
            OnlineEvening evening = new();
            new OnlineCommunity(evening).Create(player);
            return evening;
        });
        Record record = new($"online/{role}");
        (string Name, List<string> Lines)[] pages =
        [
            .. (role == "leader" ? OnlineScenes : ["Clan"]).SelectMany(visitor.VisitScene),
            .. role == "leader" ? visitor.VisitPopup(nameof(BossRushLobbyPopup), BossRushScreens.OpenLobby) : [],
        ];
        foreach ((string name, List<string> lines) in pages)
            record.Add(name, lines);
        record.CheckLeftovers(pages.Select(static page => page.Name));
        record.AssertUnchanged();
    }
}
