using System.Text.Json;

namespace Vantorix.Tests;

/// <summary>
/// Tests invitations between players who know each other, through the messages that their clients receive.
/// </summary>
public sealed class MatchInvitationTests : IDisposable
{
    static readonly MatchTerms ForGold = new(PVPType.PvPSocketInvite, 1000);

    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    TestClient ConnectFriend(string name)
    {
        TestClient friend = server.ConnectAs(SocialDoor.Path, name);
        friend.Send(new SocialRequest(SocialDoor.Login, n: name));
        friend.Receive();
        return friend;
    }

    static RoomNews Ask(TestClient visitor, RoomWish wish)
    {
        visitor.Send(wish);
        return visitor.Receive<RoomNews>();
    }

    [Fact]
    public void Accepting_an_invitation_brings_both_players_into_one_room_on_the_agreed_terms()
    {
        TestClient anna = ConnectFriend("anna");
        TestClient berta = ConnectFriend("berta");
        anna.Send(new SocialRequest(SocialDoor.InvitePvP, oK: "berta", r: "1", terms: ForGold));
        Assert.Equal(("anna", ForGold), (berta.Receive<InvitePvPRes>() is var asked ? asked.oK : "", asked.terms));
        berta.Send(new SocialRequest(SocialDoor.AcceptPvP, oK: "anna"));
        string room = anna.Receive<InvitePvPRes>().r;
        Assert.Equal(room, berta.Receive<InvitePvPRes>().r);

        // Accepting an invitation a second time has no effect.
        berta.Send(new SocialRequest(SocialDoor.AcceptPvP, oK: "anna"));
        Assert.Equal(InvitationEnd.Late, berta.Receive<InvitationOver>().why);

        RoomNews seen = Ask(server.ConnectAs(RoomDoor.Path, "anna"), new(RoomDoor.Look, room, "1"));
        Assert.Equal((RoomDoor.Seen, ForGold with { code = room }), (seen.c, seen.terms));
    }

    [Theory]
    [InlineData(1000)]
    [InlineData(0)]
    public void Two_players_who_invite_each_other_meet_in_one_room(int bet)
    {
        TestClient anna = ConnectFriend("anna");
        TestClient berta = ConnectFriend("berta");
        anna.Send(new SocialRequest(SocialDoor.InvitePvP, oK: "berta", r: "1", terms: ForGold));
        berta.Receive();
        berta.Send(new SocialRequest(SocialDoor.InvitePvP, oK: "anna", r: "1", terms: ForGold with { bet = bet }));
        if (bet != ForGold.bet)
        {
            // The bets differ, so there are two separate invitations, and both players accept.
            anna.Receive();
            berta.Send(new SocialRequest(SocialDoor.AcceptPvP, oK: "anna"));
        }
        string room = anna.Receive<InvitePvPRes>().r;
        Assert.Equal(room, berta.Receive<InvitePvPRes>().r);
        anna.Send(new SocialRequest(SocialDoor.AcceptPvP, oK: "berta"));
        Assert.Equal(InvitationEnd.Late, anna.Receive<InvitationOver>().why);
    }

    /// <summary>Covers the case that Anna's connection was lost before she received the code of the room.</summary>
    [Fact]
    public void Inviting_a_friend_who_has_already_accepted_leads_to_the_room_where_the_friend_waits()
    {
        TestClient anna = ConnectFriend("anna");
        TestClient berta = ConnectFriend("berta");
        SocialRequest question = new(SocialDoor.InvitePvP, oK: "berta", r: "1", terms: ForGold);
        anna.Send(question);
        berta.Receive();
        berta.Send(new SocialRequest(SocialDoor.AcceptPvP, oK: "anna"));
        string room = anna.Receive<InvitePvPRes>().r;
        Ask(server.ConnectAs(RoomDoor.Path, "berta"), new(RoomDoor.Join, room, "1"));
        anna.Send(question);
        Assert.Equal(room, anna.Receive<InvitePvPRes>().r);
    }

    [Theory]
    [InlineData("no", InvitationEnd.Declined)]
    [InlineData("busy", InvitationEnd.Busy)]
    [InlineData("gone", InvitationEnd.Gone)]
    public void Failed_invitation_reports_the_reason_and_does_not_block_the_next_one(string happens, InvitationEnd end)
    {
        TestClient anna = ConnectFriend("anna");
        TestClient berta = ConnectFriend("berta");
        anna.Send(new SocialRequest(SocialDoor.InvitePvP, oK: "berta", r: "1", terms: ForGold));
        berta.Receive();
        if (happens == "gone")
            berta.Dispose();
        else
            berta.Send(new SocialRequest(SocialDoor.DeclinePvP, oK: "anna", r: happens));
        Assert.Equal(end, anna.Receive<InvitationOver>().why);

        TestClient carla = ConnectFriend("carla");
        anna.Send(new SocialRequest(SocialDoor.InvitePvP, oK: "carla", r: "1", terms: ForGold));
        Assert.Equal("anna", carla.Receive<InvitePvPRes>().oK);
    }

    [Fact]
    public void Open_invitation_in_the_world_chat_shows_who_sent_it_and_for_what_bet()
    {
        TestClient anna = ConnectFriend("anna");
        TestClient berta = ConnectFriend("berta");
        berta.Send(new SocialRequest(SocialDoor.ReadWorldChat));
        berta.Receive();
        string code = RoomCodes.Draw(ForGold);
        anna.Send(new SocialRequest(SocialDoor.WorldChat, t: MatchInviteMessage.Write(code), by: new(24, 34_210)));
        ChatReceipt call = berta.Receive<ClanTalkRes>(SocialDoor.WorldNews).ms[^1];
        // Older clients understand only the code in this message.
        Assert.Equal(("match:" + code, new(24, 34_210), new(1000)), (call.t, call.by, RoomCodes.BetIn(code)));
    }

    [Fact]
    public void Refused_room_requests_state_the_reason()
    {
        TestClient anna = server.ConnectAs(RoomDoor.Path, "anna");
        TestClient berta = server.ConnectAs(RoomDoor.Path, "berta");
        TestClient carla = server.ConnectAs(RoomDoor.Path, "carla");
        RoomRefusal Refused(int what, string name, string version = "1", MatchTerms? terms = null)
        {
            RoomNews news = Ask(carla, new(what, name, version, seats: 2, terms: terms));
            Assert.Equal(RoomDoor.Refused, news.c);
            return (RoomRefusal)news.code;
        }
        MatchTerms terms = new(PVPType.PvP1vs1, code: "4711");
        anna.Send(new RoomWish(RoomDoor.Create, "4711", "1", seats: 2, terms: terms));
        anna.Receive();
        Assert.Equal(RoomRefusal.Unknown, Refused(RoomDoor.Join, "4712"));
        Assert.Equal(RoomRefusal.OtherVersion, Refused(RoomDoor.Join, "4711", version: "2"));
        Assert.Equal(RoomRefusal.Taken, Refused(RoomDoor.Create, "4711", terms: terms));
        Assert.Equal(RoomRefusal.Unsound, Refused(RoomDoor.Create, "4713", terms: terms with { bet = 777 }));
        Assert.Equal(
            RoomRefusal.Unsound,
            Refused(RoomDoor.Create, "4713", terms: terms with { code = new string('x', 20_000) })
        );
        berta.Send(new RoomWish(RoomDoor.Join, "4711", "1"));
        berta.Receive();
        Assert.Equal(RoomRefusal.Full, Refused(RoomDoor.Look, "4711"));
        berta.Send(new RoomWish(RoomDoor.Leave));
        anna.Send(new RoomWish(RoomDoor.Leave));
        while (anna.Receive<RoomNews>().c != RoomDoor.Left) { }
        Assert.Equal(RoomRefusal.UsedUp, Refused(RoomDoor.Join, "4711"));

        anna.Send(new RoomWish(RoomDoor.Search, version: "1", seats: 2, filters: [1], terms: new(PVPType.PvP1vs1)));
        string searched = anna.Receive<RoomState>(RoomDoor.Entered).name;
        anna.Send(new RoomWish(RoomDoor.Leave));
        anna.Receive<RoomNews>(RoomDoor.Left);
        Assert.Equal(RoomRefusal.UsedUp, Refused(RoomDoor.Join, searched));
    }
}
