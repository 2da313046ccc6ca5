using System.Text.Json;

namespace Vantorix.Tests;

/// <summary>What the server decides, as games hear it.</summary>
public class MatchTests : IDisposable
{
    const int Filter = 1010;

    readonly TestServer server = new(matchPace: 2);

    public void Dispose() => server.Dispose();

    LiveVisitor Connect(string name) => server.Visit(RoomDoor.Path, name);

    static RoomNews Hear(LiveVisitor visitor, Func<RoomNews, bool> wanted)
    {
        while (true)
        {
            if (visitor.Hear<RoomNews>() is var news && wanted(news))
                return news;
        }
    }

    static MatchState Await(LiveVisitor visitor, MatchPhase phase) =>
        StateIn(Hear(visitor, news => StateIn(news)?.phase == phase))!;

    static MatchState? StateIn(RoomNews news) => news.values?.TryGetValue(MatchState.Key, out JsonElement state) == true ? state.Deserialize<MatchState>() : null;

    static void Tell(LiveVisitor visitor, string key, object value) =>
        visitor.Say(new RoomWish(RoomDoor.ChangeSelf, values: new() { [key] = JsonSerializer.SerializeToElement(value) }));

    [Fact]
    public void Company_makes_way_for_a_player_and_only_sound_news_count()
    {
        RoomWish search = new(RoomDoor.Search, version: "1", seats: 2, filters: [Filter], terms: new(PVPType.PvP1vs1));
        LiveVisitor anna = Connect("anna"), berta = Connect("berta");
        anna.Say(search);
        int company = Hear(anna, static news => news.c == RoomDoor.Came).number;
        berta.Say(search);
        Assert.Equal(company, Hear(anna, static news => news.c == RoomDoor.Went).number);

        MatchState loading = Await(anna, MatchPhase.Loading);
        Assert.Equal([1, 3], loading.sides.SelectMany(static side => side));
        Tell(anna, MatchWords.Ready, loading.id);
        Tell(berta, MatchWords.Ready, loading.id);
        Await(anna, MatchPhase.Flying);

        MatchRun first = new(1, loading.id, 1, 0.2, 0.2, 3);
        MatchRun[] unsound = [first with { wave = 2 }, first with { n = 2, match = "another" }, first with { n = 3, wave = 30 }, first with { n = 4, lives = 9 }];
        foreach (MatchRun run in (MatchRun[])[first, .. unsound, first with { n = 5, lives = 2 }])
            Tell(berta, MatchRun.Key, run);
        berta.Say(new RoomWish(RoomDoor.ChangeRoom, values: new() { [MatchState.Key] = JsonSerializer.SerializeToElement(MatchState.None) }));
        int[] heard = [.. Enumerable.Range(0, 2).Select(_ => Hear(anna, static news => news.c == RoomDoor.PlayerChanged && news.values!.ContainsKey(MatchRun.Key)).values![MatchRun.Key].Deserialize<MatchRun>()!.n)];
        Assert.Equal([1, 5], heard);

        berta.Say(new RoomWish(RoomDoor.Leave));
        MatchState over = Await(anna, MatchPhase.Over);
        Assert.Equal((MatchEnd.Alone, MatchExit.Left), (over.end, over.exits[3]));
        Assert.Equal([1], over.winners);
        berta.Say(new RoomWish(RoomDoor.Settle, loading.id));
        Assert.Equal(MatchOutcome.Lost, (MatchOutcome)Hear(berta, static news => news.c == RoomDoor.Settled).code);
        PvPUserHistory told = server.Ask<ReadPvPUserHistoryResponse>("berta", new ReadPvPUserHistoryRequest { id = "anna", limit = 9 }).records.Single();
        Assert.Equal((MatchOutcome.Won, "anna berta"), (told.outcome, string.Join(' ', told.flyers.Select(static flyer => flyer.id))));

        // Its points count once, also when the season has ended meanwhile: then half of the old ones are left.
        int Points(int season, int points, string match)
        {
            server.Ask<UpdatePvPLeaderboardResponse>("anna", new UpdatePvPLeaderboardRequest { season = season, match = match, change = 20, score = new() { pvpPoint = points } });
            return server.Ask<ReadPvPUserScoreResponse>("anna", new ReadPvPUserScoreRequest()).mine!.pvpPoint;
        }
        int season = server.Ask<ReadPvPUserScoreResponse>("anna", new ReadPvPUserScoreRequest()).seasonId;
        server.Ask<UpdatePvPLeaderboardResponse>("anna", new UpdatePvPLeaderboardRequest { season = season, score = new() { pvpPoint = 100 } });
        server.Clock.Move(TimeSpan.FromDays(31));
        Assert.Equal([70, 70], new[] { Points(season, 120, loading.id), Points(season, 120, loading.id) });
        // Nobody rises by matches that he has not flown.
        Assert.Equal([70, 70, 60], new[] { Points(season + 1, 9000, ""), Points(season + 1, 9000, "never flown"), Points(season + 1, 60, "") });
    }

    [Fact]
    public void Among_friends_a_match_that_somebody_leaves_before_the_flight_is_called_off()
    {
        LiveVisitor anna = Connect("anna"), berta = Connect("berta");
        anna.Say(new RoomWish(RoomDoor.Create, "4711", "1", seats: 2, terms: new(PVPType.PvP1vs1, code: "4711")));
        anna.Hear();
        berta.Say(new RoomWish(RoomDoor.Join, "4711", "1"));
        string match = Await(anna, MatchPhase.Loading).id;
        berta.Say(new RoomWish(RoomDoor.Leave));
        Assert.Equal(MatchEnd.CalledOff, Await(anna, MatchPhase.Over).end);
        foreach (LiveVisitor player in server.Visitors)
        {
            player.Say(new RoomWish(RoomDoor.Settle, match));
            Assert.Equal(MatchOutcome.CalledOff, (MatchOutcome)Hear(player, static news => news.c == RoomDoor.Settled).code);
        }
    }

    /// <summary>Who wants to fly beside a friend need not look for opponents too, nor who wants to fly against him for mates.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Two_friends_fly_side_by_side_or_against_each_other(bool isAgainst)
    {
        LiveVisitor anna = Connect("anna"), berta = Connect("berta");
        anna.Say(new RoomWish(RoomDoor.Create, "4711", "1", seats: 4, terms: new(PVPType.PvP2vs2, code: "4711")));
        anna.Hear();
        berta.Say(new RoomWish(RoomDoor.Join, "4711", "1"));
        if (isAgainst)
            Tell(berta, MatchSides.Key, 1);
        int[][] sides = Await(anna, MatchPhase.Loading).sides;
        Assert.Equal((true, !isAgainst, 2), (sides[0].Contains(1), sides[0].Contains(2), sides[1].Length));
    }
}
