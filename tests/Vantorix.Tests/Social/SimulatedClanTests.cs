/*
 * Tests how the server plays clans and members that no real person controls. The tests send
 * requests as "anna" or "bert", move the server's clock instead of waiting, and send another
 * request so that the server catches up on the time that has passed. What they check is therefore
 * the state in the replies after such a visit. Where a request would be too slow or impossible,
 * they change the clan registry directly through RunInTurn.
 */
namespace Vantorix.Tests;

/// <summary>Clans and clan members that the server simulates.</summary>
public sealed class SimulatedClanTests : IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Besides returning the player's clan, this counts as a visit that lets the server simulate
    /// what happened since the last one.
    /// </summary>
    ReadClanInfoResponse Read(string player) => server.AskClan(player, new ReadClanInfoRequest { Name = player });

    /// <summary>
    /// Reduces a reply of any type to its status, for callers that need no more of it. Some callers
    /// ignore even that and rely on later checks.
    /// </summary>
    ClanStatusCode SendRequest<TReply>(string player, ClanRequest<TReply> request)
        where TReply : ClanBaseResponse => (ClanStatusCode)server.AskClan(player, request).Status;

    /// <summary>The founder plays once a day and accepts every join request.</summary>
    [Fact]
    public void Clan_of_the_only_player_on_a_server_gets_members_and_competes_in_a_changing_ranking()
    {
        SendRequest(
            "anna",
            new CreateClanRequest
            {
                Clan = new() { Name = "Comets", JoinFee = 10_000 },
            }
        );
        // Ranking leaves out the founder's own clan, so a difference at the end means that the
        // simulated clans have gained or lost points.
        List<int> before = Ranking();
        for (int day = 0; day < 30; day++)
        {
            // The order matters: the clock moves first, then the visit lets the server simulate
            // that day, and only then are the join requests read.
            server.Clock.Move(TimeSpan.FromDays(1));
            Read("anna");
            List<ClanMember> asking = server.AskClan("anna", new ReadClanMembersRequest()).JoinRequests;
            // Two more players than usual ask on the first day.
            Assert.InRange(asking.Count, 0, day == 0 ? 4 : 2);
            foreach (ClanMember player in asking)
                Assert.Equal(
                    ClanStatusCode.Ok,
                    SendRequest("anna", new AnswerJoinRequestRequest { PlayerId = player.PlayerId, IsAccepted = true })
                );
        }
        ReadClanInfoResponse own = Read("anna");
        // The 13 members are Anna and 12 who joined. Anna has no points herself, so the clan's
        // points come from the others, and the treasury must hold at least the 12 converted
        // joining fees.
        Assert.Equal((13, 0), (own.Clan!.MemberCount, own.Member.ClanPoints));
        Assert.True(own.Clan.Points > 10_000 && own.Clan.TreasuryGold >= 12 * ClanRules.ConvertToTreasuryGold(10_000));
        Assert.NotEqual(before, Ranking());

        // A kicked player does not apply again, but somebody else does.
        string unwanted = server
            .AskClan("anna", new ReadClanMembersRequest())
            .Members.Find(static mate => mate.PlayerId != "anna")!
            .PlayerId;
        SendRequest("anna", new KickMemberRequest { PlayerId = unwanted });
        server.Clock.Move(TimeSpan.FromDays(2));
        Read("anna");
        // Single also fails if nobody applies or if several players do, so exactly one new
        // applicant is expected.
        Assert.NotEqual(unwanted, server.AskClan("anna", new ReadClanMembersRequest()).JoinRequests.Single().PlayerId);
    }

    /// <summary>Otherwise every founder would get the most expensive aid every day.</summary>
    [Theory]
    [InlineData(ClanAidType.Crystal1, 0), InlineData(ClanAidType.Gold10000, 2), InlineData(ClanAidType.ChestEpic, 5)]
    public void Simulated_members_take_longer_to_grant_expensive_aid(ClanAidType wish, int days)
    {
        server.CreateClan("anna", "Comets");
        Read("anna");
        server.Clock.Move(TimeSpan.FromDays(1));
        Read("anna");
        foreach (ClanMember player in server.AskClan("anna", new ReadClanMembersRequest()).JoinRequests)
            SendRequest("anna", new AnswerJoinRequestRequest { PlayerId = player.PlayerId, IsAccepted = true });
        SendRequest("anna", new AskClanAidRequest { Item = wish });
        // Asks the server anew at each call, because the aid can only show up after the clock has
        // moved and somebody has looked.
        bool IsThere() =>
            server
                .AskClan("anna", new ReadClanAidRequest())
                .AskedItems.Exists(static aid => aid.PlayerId == "anna" && aid.IsGiven);
        Assert.False(IsThere());
        // Brackets the moment of delivery. For 2 days, the clock stops one minute before them, and
        // the aid is missing; two minutes later it is one minute past them, and the aid is there.
        // For 0 days, this step would turn the clock back, so it is skipped, and the aid arrives
        // within the two minutes.
        if (days > 0)
            server.Clock.Move(TimeSpan.FromDays(days) - TimeSpan.FromMinutes(1));
        Assert.False(IsThere());
        server.Clock.Move(TimeSpan.FromMinutes(2));
        Assert.True(IsThere());
    }

    /// <summary>
    /// Points of the other clans in the order of the search result, so a change of places shows as
    /// well as a change of points.
    /// </summary>
    List<int> Ranking() =>
        [
            .. server
                .AskClan("anna", new SearchClanRequest())
                .Clans.Where(static clan => clan.Name != "Comets")
                .Select(static clan => clan.Points),
        ];

    /// <summary>
    /// The server simulates clans only when somebody looks at them. Here, either other players do so every week, or
    /// nobody does until the member returns.
    /// </summary>
    [Fact]
    public void Share_of_a_returning_member_does_not_depend_on_when_the_server_simulated_the_others()
    {
        // Both servers go through the same steps from the same starting time. Only the weekly
        // visits differ, so any difference in the reward comes from when the simulation ran.
        ClanMonthReward expected = ReturnAfterTenWeeks(server, hasVisitors: true);
        using TestServer quietServer = new();
        ClanMonthReward actual = ReturnAfterTenWeeks(quietServer, hasVisitors: false);
        // A share of 0 or 1 could be equal on both servers without any simulated points, so the
        // other member must have earned a real part.
        Assert.InRange(actual.Share, 0.1, 0.99);
        Assert.Equal((expected.Share, expected.TotalClanGold), (actual.Share, actual.TotalClanGold));

        static ClanMonthReward ReturnAfterTenWeeks(TestServer server, bool hasVisitors)
        {
            server.SkipTo(new(2028, 3, 10, 12, 0, 0));
            int clan = server.CreateClan("anna");
            // Admits a fixed simulated player without a join request, so that both clans have the
            // same second member.
            server.RunInTurn<Server.ClanRegistry>(clans =>
                clans.Admit(clans.Get(clan), clans.GetPlayer(Server.SimulatedPlayer.CreateId(290)))
            );
            server.AskClan("anna", new ReportClanPointsRequest { Source = ClanPointSource.WeeklyQuest, Points = 3000 });
            // Ten weeks are 70 days and pass at least two ends of a month. Without visitors, the
            // server must make up for them all in Anna's one request at the end.
            for (int week = 0; week < 10; week++)
            {
                server.Clock.Move(TimeSpan.FromDays(7));
                if (hasVisitors)
                    server.AskClan("bert", new ReadClanInfoRequest { Name = "bert" });
            }
            return server.AskClan("anna", new ReadClanInfoRequest()).LastMonthReward!;
        }
    }

    /// <summary>The player applies from a clan card anywhere in the game, and does not look at it again.</summary>
    [Fact]
    public void Simulated_leader_accepts_a_join_request_and_the_player_is_notified()
    {
        server.CreateClan("anna", "Comets");
        ClanInfo free = server
            .AskClan("bert", new SearchClanRequest { CampaignLevel = 100 })
            .Clans.Find(static clan => clan.Name != "Comets")!;
        (int, bool) Card(string player) =>
            server.AskClan(player, new ReadFullClanInfoRequest { ClanId = free.Id }) is var card
                ? (card.OwnClanId, card.HasAskedToJoin)
                : default;
        // The card shows the viewer's own clan, not the one on the card: Anna sees the id of the
        // Comets, and Bert, who has no clan, sees 0.
        Assert.Equal((Read("anna").Clan!.Id, false), Card("anna"));
        Assert.Equal((0, false), Card("bert"));

        // Bert has to be connected before he applies, because the acceptance reaches him as a
        // message and not as a reply.
        TestClient bert = server.ConnectFriend("bert", "Bert");
        Assert.Equal(
            ClanStatusCode.Ok,
            SendRequest("bert", new AskToJoinClanRequest { ClanId = free.Id, CampaignLevel = 100 })
        );
        // The request is still open right after it was sent. Once the message has arrived, the
        // same card shows Bert's new clan and no open request.
        Assert.Equal((0, true), Card("bert"));
        Assert.Equal(free.Name, bert.Receive<ClanChangedMessage>(SocialProtocol.ClanChanged).ClanName);
        Assert.Equal((free.Id, false), Card("bert"));
    }

    [Fact]
    public void Simulated_leader_promotes_an_active_member_once_to_each_rank()
    {
        int clan = server.AskClan("bert", new SearchClanRequest { CampaignLevel = 100 }).Clans[0].Id;
        SendRequest("bert", new AskToJoinClanRequest { ClanId = clan, CampaignLevel = 100 });
        server.Clock.Move(TimeSpan.FromMinutes(1));
        Assert.Equal(ClanRole.Member, Read("bert").Member.Role);
        foreach ((int points, ClanRole role) in new[] { (10_000, ClanRole.Elder), (15_000, ClanRole.Deputy) })
        {
            // Gives the points directly, so that the promotion depends on them alone and not on
            // how they are earned.
            server.RunInTurn<Server.ClanRegistry>(clans =>
                clans.AddPoints(clans.Get(clan), clans.GetPlayer("bert"), points)
            );
            // The first visit must bring the promotion, and the next two must not bring another
            // one.
            for (int visit = 0; visit < 3; visit++)
            {
                server.Clock.Move(TimeSpan.FromMinutes(10));
                Assert.Equal(role, Read("bert").Member.Role);
            }
        }
        // Six visits lead to just two letters besides the welcome. The newest comes first, so the
        // later promotion to deputy is at the top.
        Assert.Equal(
            ["mail_clan_SUBLEADER", "mail_clan_ELDER"],
            server.ReadMail("bert").Select(static letter => letter.Text).Where(static text => text != "clan_welcome")
        );
    }

    /// <summary>
    /// Otherwise, whoever sends such an id first could lead that player's clan, or break it for everybody.
    /// </summary>
    [Theory]
    [InlineData("rival-000"), InlineData("rival-999")]
    public void Requests_in_the_name_of_a_simulated_player_are_refused(string id)
    {
        // The same kind of request works for Anna and Bert in the other tests, so it is the id
        // that leads to the refusal.
        Assert.Equal(ReplyStatus.WrongDevicePassword, server.AskClan(id, new ReadClanInfoRequest()).Status);
    }
}
