namespace Vantorix.Tests;

/// <summary>
/// Tests invitations between players who know each other, through the messages that their clients receive.
/// </summary>
public sealed class MatchInvitationTests : IDisposable
{
    static readonly MatchTerms ForGold = new(MatchKind.PvP1vs1Friend, 1000);

    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    static RoomEvent Ask(TestClient visitor, RoomRequest wish)
    {
        visitor.Send(wish);
        return visitor.Receive<RoomEvent>();
    }

    [Fact]
    public void Accepting_an_invitation_brings_both_players_into_one_room_on_the_agreed_terms()
    {
        TestClient anna = server.ConnectFriend("anna");
        TestClient berta = server.ConnectFriend("berta");
        anna.InviteToMatch("berta", ForGold);
        Assert.Equal(
            ("anna", ForGold),
            (berta.Receive<MatchInvitationMessage>() is var asked ? asked.SenderId : "", asked.Terms)
        );
        berta.Send(new SocialRequest(SocialProtocol.AcceptInvitation, PartnerId: "anna"));
        string room = anna.Receive<MatchInvitationMessage>().RoomName;
        Assert.Equal(room, berta.Receive<MatchInvitationMessage>().RoomName);

        // Accepting an invitation a second time has no effect.
        berta.Send(new SocialRequest(SocialProtocol.AcceptInvitation, PartnerId: "anna"));
        Assert.Equal(InvitationEnd.TimedOut, berta.Receive<InvitationEndedMessage>().Reason);

        RoomEvent seen = Ask(server.ConnectAs(RoomProtocol.Path, "anna"), new(RoomProtocol.LookUpRoom, room, "1"));
        Assert.Equal((RoomProtocol.RoomFound, ForGold with { RoomCode = room }), (seen.MessageCode, seen.Terms));
    }

    [Theory]
    [InlineData(1000)]
    [InlineData(0)]
    public void Two_players_who_invite_each_other_meet_in_one_room(int bet)
    {
        TestClient anna = server.ConnectFriend("anna");
        TestClient berta = server.ConnectFriend("berta");
        anna.InviteToMatch("berta", ForGold);
        berta.Receive();
        berta.InviteToMatch("anna", ForGold with { Stake = bet });
        if (bet != ForGold.Stake)
        {
            // The bets differ, so there are two separate invitations, and both players accept.
            anna.Receive();
            berta.Send(new SocialRequest(SocialProtocol.AcceptInvitation, PartnerId: "anna"));
        }
        string room = anna.Receive<MatchInvitationMessage>().RoomName;
        Assert.Equal(room, berta.Receive<MatchInvitationMessage>().RoomName);
        anna.Send(new SocialRequest(SocialProtocol.AcceptInvitation, PartnerId: "berta"));
        Assert.Equal(InvitationEnd.TimedOut, anna.Receive<InvitationEndedMessage>().Reason);
    }

    /// <summary>Covers the case that Anna's connection was lost before she received the code of the room.</summary>
    [Fact]
    public void Inviting_a_friend_who_has_already_accepted_leads_to_the_room_where_the_friend_waits()
    {
        TestClient anna = server.ConnectFriend("anna");
        TestClient berta = server.ConnectFriend("berta");
        anna.InviteToMatch("berta", ForGold);
        berta.Receive();
        berta.Send(new SocialRequest(SocialProtocol.AcceptInvitation, PartnerId: "anna"));
        string room = anna.Receive<MatchInvitationMessage>().RoomName;
        Ask(server.ConnectAs(RoomProtocol.Path, "berta"), new(RoomProtocol.Join, room, "1"));
        anna.InviteToMatch("berta", ForGold);
        Assert.Equal(room, anna.Receive<MatchInvitationMessage>().RoomName);
    }

    [Theory]
    [InlineData("no", InvitationEnd.Declined)]
    [InlineData("busy", InvitationEnd.Busy)]
    [InlineData("gone", InvitationEnd.Gone)]
    public void Failed_invitation_reports_the_reason_and_does_not_block_the_next_one(string happens, InvitationEnd end)
    {
        TestClient anna = server.ConnectFriend("anna");
        TestClient berta = server.ConnectFriend("berta");
        anna.InviteToMatch("berta", ForGold);
        berta.Receive();
        if (happens == "gone")
            berta.Dispose();
        else
            berta.Send(new SocialRequest(SocialProtocol.DeclineInvitation, PartnerId: "anna", Detail: happens));
        Assert.Equal(end, anna.Receive<InvitationEndedMessage>().Reason);

        TestClient carla = server.ConnectFriend("carla");
        anna.InviteToMatch("carla", ForGold);
        Assert.Equal("anna", carla.Receive<MatchInvitationMessage>().SenderId);
    }

    [Fact]
    public void Open_invitation_in_the_world_chat_shows_who_sent_it_and_for_what_bet()
    {
        TestClient anna = server.ConnectFriend("anna");
        TestClient berta = server.ConnectFriend("berta");
        berta.Send(new SocialRequest(SocialProtocol.ReadWorldChat));
        berta.Receive();
        string code = RoomCodes.CreateCode(ForGold);
        anna.Send(
            new SocialRequest(
                SocialProtocol.SendWorldMessage,
                Text: MatchInviteMessage.CreateMessage(code),
                MatchCaller: new(24, 34_210)
            )
        );
        ChatMessage call = berta.Receive<ChatHistoryMessage>(SocialProtocol.NewWorldMessages).Messages[^1];
        // Older clients understand only the code in this message.
        Assert.Equal(
            ("match:" + code, new(24, 34_210), new(1000)),
            (call.Text, call.MatchCaller, RoomCodes.GetStake(code))
        );
    }

    [Fact]
    public void Refused_room_requests_state_the_reason()
    {
        TestClient anna = server.ConnectAs(RoomProtocol.Path, "anna");
        TestClient berta = server.ConnectAs(RoomProtocol.Path, "berta");
        TestClient carla = server.ConnectAs(RoomProtocol.Path, "carla");
        RoomRefusal Refused(int what, string name, string version = "1", MatchTerms? terms = null)
        {
            RoomEvent news = Ask(carla, new(what, name, version, SeatCount: 2, Terms: terms));
            Assert.Equal(RoomProtocol.Refused, news.MessageCode);
            return (RoomRefusal)news.EventCode;
        }
        MatchTerms terms = new(MatchKind.PvP1vs1, RoomCode: "4711");
        anna.Send(new RoomRequest(RoomProtocol.Create, "4711", "1", SeatCount: 2, Terms: terms));
        anna.Receive();
        Assert.Equal(RoomRefusal.NotFound, Refused(RoomProtocol.Join, "4712"));
        Assert.Equal(RoomRefusal.OtherVersion, Refused(RoomProtocol.Join, "4711", version: "2"));
        Assert.Equal(RoomRefusal.NameTaken, Refused(RoomProtocol.Create, "4711", terms: terms));
        Assert.Equal(
            RoomRefusal.InvalidRequest,
            Refused(RoomProtocol.Create, "4713", terms: terms with { Stake = 777 })
        );
        Assert.Equal(
            RoomRefusal.InvalidRequest,
            Refused(RoomProtocol.Create, "4713", terms: terms with { RoomCode = new string('x', 20_000) })
        );
        berta.Send(new RoomRequest(RoomProtocol.Join, "4711", "1"));
        berta.Receive();
        Assert.Equal(RoomRefusal.Full, Refused(RoomProtocol.LookUpRoom, "4711"));
        berta.LeaveRoom();
        anna.LeaveRoom();
        while (anna.Receive<RoomEvent>().MessageCode != RoomProtocol.Left) { }
        Assert.Equal(RoomRefusal.Closed, Refused(RoomProtocol.Join, "4711"));

        anna.Send(
            new RoomRequest(
                RoomProtocol.Search,
                Version: "1",
                SeatCount: 2,
                Filters: [1],
                Terms: new(MatchKind.PvP1vs1)
            )
        );
        string searched = anna.Receive<RoomState>(RoomProtocol.Entered).Name;
        anna.LeaveRoom();
        anna.Receive<RoomEvent>(RoomProtocol.Left);
        Assert.Equal(RoomRefusal.Closed, Refused(RoomProtocol.Join, searched));
    }
}
