using System.Text.Json;

namespace Vantorix.Tests;

/// <summary>Tests invitations between players who know each other, through the messages that their clients receive.</summary>
public sealed class MatchInvitationTests : IDisposable
{
    static readonly MatchTerms ForGold = new(PVPType.PvPSocketInvite, 1000);

    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    LiveVisitor Friend(string name)
    {
        LiveVisitor friend = server.Visit(SocialDoor.Path, name);
        friend.Say(new SocialRequest(SocialDoor.Login, n: name));
        friend.Hear();
        return friend;
    }

    static RoomNews Ask(LiveVisitor visitor, RoomWish wish)
    {
        visitor.Say(wish);
        return visitor.Hear<RoomNews>();
    }

    [Fact]
    public void Accepting_an_invitation_brings_both_players_into_one_room_on_the_agreed_terms()
    {
        LiveVisitor anna = Friend("anna"), berta = Friend("berta");
        anna.Say(new SocialRequest(SocialDoor.InvitePvP, oK: "berta", r: "1", terms: ForGold));
        Assert.Equal(("anna", ForGold), (berta.Hear<InvitePvPRes>() is var asked ? asked.oK : "", asked.terms));
        berta.Say(new SocialRequest(SocialDoor.AcceptPvP, oK: "anna"));
        string room = anna.Hear<InvitePvPRes>().r;
        Assert.Equal(room, berta.Hear<InvitePvPRes>().r);

        // Accepting an invitation a second time has no effect.
        berta.Say(new SocialRequest(SocialDoor.AcceptPvP, oK: "anna"));
        Assert.Equal(InvitationEnd.Late, berta.Hear<InvitationOver>().why);

        RoomNews seen = Ask(server.Visit(RoomDoor.Path, "anna"), new(RoomDoor.Look, room, "1"));
        Assert.Equal((RoomDoor.Seen, ForGold with { code = room }), (seen.c, seen.terms));
    }

    [Theory]
    [InlineData(1000)]
    [InlineData(0)]
    public void Two_players_who_invite_each_other_meet_in_one_room(int bet)
    {
        LiveVisitor anna = Friend("anna"), berta = Friend("berta");
        anna.Say(new SocialRequest(SocialDoor.InvitePvP, oK: "berta", r: "1", terms: ForGold));
        berta.Hear();
        berta.Say(new SocialRequest(SocialDoor.InvitePvP, oK: "anna", r: "1", terms: ForGold with { bet = bet }));
        if (bet != ForGold.bet)
        {
            // The bets differ, so there are two separate invitations, and both players accept.
            anna.Hear();
            berta.Say(new SocialRequest(SocialDoor.AcceptPvP, oK: "anna"));
        }
        string room = anna.Hear<InvitePvPRes>().r;
        Assert.Equal(room, berta.Hear<InvitePvPRes>().r);
        anna.Say(new SocialRequest(SocialDoor.AcceptPvP, oK: "berta"));
        Assert.Equal(InvitationEnd.Late, anna.Hear<InvitationOver>().why);
    }

    /// <summary>Covers the case that Anna's connection was lost before she received the code of the room.</summary>
    [Fact]
    public void Inviting_a_friend_who_has_already_accepted_leads_to_the_room_where_the_friend_waits()
    {
        LiveVisitor anna = Friend("anna"), berta = Friend("berta");
        SocialRequest question = new(SocialDoor.InvitePvP, oK: "berta", r: "1", terms: ForGold);
        anna.Say(question);
        berta.Hear();
        berta.Say(new SocialRequest(SocialDoor.AcceptPvP, oK: "anna"));
        string room = anna.Hear<InvitePvPRes>().r;
        Ask(server.Visit(RoomDoor.Path, "berta"), new(RoomDoor.Join, room, "1"));
        anna.Say(question);
        Assert.Equal(room, anna.Hear<InvitePvPRes>().r);
    }

    [Theory]
    [InlineData("no", InvitationEnd.Declined)]
    [InlineData("busy", InvitationEnd.Busy)]
    [InlineData("gone", InvitationEnd.Gone)]
    public void Failed_invitation_reports_the_reason_and_does_not_block_the_next_one(string happens, InvitationEnd end)
    {
        LiveVisitor anna = Friend("anna"), berta = Friend("berta");
        anna.Say(new SocialRequest(SocialDoor.InvitePvP, oK: "berta", r: "1", terms: ForGold));
        berta.Hear();
        if (happens == "gone")
            berta.Dispose();
        else
            berta.Say(new SocialRequest(SocialDoor.DeclinePvP, oK: "anna", r: happens));
        Assert.Equal(end, anna.Hear<InvitationOver>().why);

        LiveVisitor carla = Friend("carla");
        anna.Say(new SocialRequest(SocialDoor.InvitePvP, oK: "carla", r: "1", terms: ForGold));
        Assert.Equal("anna", carla.Hear<InvitePvPRes>().oK);
    }

    [Fact]
    public void Open_invitation_in_the_world_chat_shows_who_sent_it_and_for_what_bet()
    {
        LiveVisitor anna = Friend("anna"), berta = Friend("berta");
        berta.Say(new SocialRequest(SocialDoor.ReadWorldChat));
        berta.Hear();
        string code = RoomCodes.Draw(ForGold);
        anna.Say(new SocialRequest(SocialDoor.WorldChat, t: MatchCall.Write(code), by: new(24, 34_210)));
        ChatReceipt call = berta.Hear<ClanTalkRes>(SocialDoor.WorldNews).ms[^1];
        // Older clients understand only the code in this message.
        Assert.Equal(("match:" + code, new(24, 34_210), new(1000)), (call.t, call.by, RoomCodes.BetIn(code)));
    }

    [Fact]
    public void Refused_room_requests_state_the_reason()
    {
        LiveVisitor anna = server.Visit(RoomDoor.Path, "anna"), berta = server.Visit(RoomDoor.Path, "berta"), carla = server.Visit(RoomDoor.Path, "carla");
        RoomRefusal Refused(int what, string name, string version = "1", MatchTerms? terms = null)
        {
            RoomNews news = Ask(carla, new(what, name, version, seats: 2, terms: terms));
            Assert.Equal(RoomDoor.Refused, news.c);
            return (RoomRefusal)news.code;
        }
        MatchTerms terms = new(PVPType.PvP1vs1, code: "4711");
        anna.Say(new RoomWish(RoomDoor.Create, "4711", "1", seats: 2, terms: terms));
        anna.Hear();
        Assert.Equal(RoomRefusal.Unknown, Refused(RoomDoor.Join, "4712"));
        Assert.Equal(RoomRefusal.OtherVersion, Refused(RoomDoor.Join, "4711", version: "2"));
        Assert.Equal(RoomRefusal.Taken, Refused(RoomDoor.Create, "4711", terms: terms));
        Assert.Equal(RoomRefusal.Unsound, Refused(RoomDoor.Create, "4713", terms: terms with { bet = 777 }));
        Assert.Equal(RoomRefusal.Unsound, Refused(RoomDoor.Create, "4713", terms: terms with { code = new string('x', 20_000) }));
        berta.Say(new RoomWish(RoomDoor.Join, "4711", "1"));
        berta.Hear();
        Assert.Equal(RoomRefusal.Full, Refused(RoomDoor.Look, "4711"));
        berta.Say(new RoomWish(RoomDoor.Leave));
        anna.Say(new RoomWish(RoomDoor.Leave));
        while (anna.Hear<RoomNews>().c != RoomDoor.Left)
        {
        }
        Assert.Equal(RoomRefusal.UsedUp, Refused(RoomDoor.Join, "4711"));

        anna.Say(new RoomWish(RoomDoor.Search, version: "1", seats: 2, filters: [1], terms: new(PVPType.PvP1vs1)));
        string searched = anna.Hear<RoomState>(RoomDoor.Entered).name;
        anna.Say(new RoomWish(RoomDoor.Leave));
        anna.Hear<RoomNews>(RoomDoor.Left);
        Assert.Equal(RoomRefusal.UsedUp, Refused(RoomDoor.Join, searched));
    }
}
