/*
 * Plays the messages of a clan battle lobby through test clients named anna and berta and checks
 * what each connection is told. An invitation goes from the sender through the server to the
 * invited player, and ends in an agreement with a shared room name or in an InvitationEnd reason.
 * Players in the lobby are addressed through ClanLobbyProtocol, those outside it through
 * SocialProtocol. The battle has to begin before anyone joins. The last test needs no server and
 * checks only the timer of the simulated opponents.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>How members of both clans invite each other to the matches of their battle.</summary>
public sealed class ClanLobbyTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void Only_the_invited_player_can_accept_and_two_who_invite_each_other_meet_in_one_room()
    {
        server.BeginClanBattle();
        (TestClient anna, TestClient berta) = server.JoinClanLobby();
        anna.Send(new ClanLobbyMessage(ClanLobbyProtocol.Invite, "berta"));
        Assert.Equal(
            new MatchTerms(MatchKind.PvP1vs1Clan, 10_000),
            berta.Receive<MatchInvitationMessage>(ClanLobbyProtocol.Invited).Terms
        );
        // Anna sent the invitation herself, so her own acceptance gets the same answer as one for
        // an invitation that has run out. It must not use up the real invitation, which the next
        // step needs.
        anna.Send(new ClanLobbyMessage(ClanLobbyProtocol.Accept, "berta"));
        Assert.Equal(
            InvitationEnd.TimedOut,
            anna.Receive<InvitationEndedMessage>(ClanLobbyProtocol.InvitationEnded).Reason
        );
        // Berta invites back instead of accepting. As Anna's invitation is still open, this counts
        // as agreement, and both get the same room.
        berta.Send(new ClanLobbyMessage(ClanLobbyProtocol.Invite, "anna"));
        Assert.Equal(
            anna.Receive<MatchInvitationMessage>(ClanLobbyProtocol.FightAgreed).RoomName,
            berta.Receive<MatchInvitationMessage>(ClanLobbyProtocol.FightAgreed).RoomName
        );
    }

    [Fact]
    public void Player_with_two_devices_is_invited_on_both_and_plays_on_the_one_that_accepts()
    {
        server.BeginClanBattle();
        TestClient anna = server.JoinClanLobby("anna");
        TestClient phone = server.JoinClanLobby("berta");
        TestClient desk = server.JoinClanLobby("berta");
        // Waits until every device has heard from the lobby, so that both of Berta's are known
        // before the invitation goes out.
        foreach (TestClient device in (TestClient[])[anna, phone, desk])
            device.Receive<ClanLobbyState>(ClanLobbyProtocol.LobbyChanged);
        anna.Send(new ClanLobbyMessage(ClanLobbyProtocol.Invite, "berta"));
        foreach (TestClient device in (TestClient[])[phone, desk])
            Assert.Equal("anna", device.Receive<MatchInvitationMessage>(ClanLobbyProtocol.Invited).SenderId);
        phone.Send(new ClanLobbyMessage(ClanLobbyProtocol.Accept, "anna"));
        Assert.Equal("anna", phone.Receive<MatchInvitationMessage>(ClanLobbyProtocol.FightAgreed).SenderId);
        // The other device must learn that its invitation is over, or it would go on offering a
        // match that has been agreed elsewhere.
        Assert.Equal(
            InvitationEnd.Withdrawn,
            desk.Receive<InvitationEndedMessage>(ClanLobbyProtocol.InvitationEnded).Reason
        );
        // The invitation is over, so nobody can accept it again.
        phone.Send(new ClanLobbyMessage(ClanLobbyProtocol.Accept, "anna"));
        // The refusal is read on the device that did not ask, because it goes to the player and
        // not only to the connection that sent the request.
        Assert.Equal(
            InvitationEnd.TimedOut,
            desk.Receive<InvitationEndedMessage>(ClanLobbyProtocol.InvitationEnded).Reason
        );
    }

    [Fact]
    public void Players_outside_the_lobby_can_be_invited_too()
    {
        server.BeginClanBattle();
        TestClient anna = server.JoinClanLobby("anna");
        TestClient berta = server.ConnectFriend("berta");
        // Berta is connected but has not joined the lobby. Anna has to see her as the first
        // opponent and online before she invites her; further members may follow.
        anna.Receive<ClanLobbyState>(
            ClanLobbyProtocol.LobbyChanged,
            static news => news.OpponentMembers is [{ PlayerId: "berta", State: ClanMemberState.Online }, ..]
        );
        anna.Send(new ClanLobbyMessage(ClanLobbyProtocol.Invite, "berta"));
        Assert.Equal("anna", berta.Receive<MatchInvitationMessage>(SocialProtocol.MatchInvitation).SenderId);
        berta.Send(
            new SocialRequest(SocialProtocol.DeclineInvitation, PartnerId: "anna", Detail: SocialProtocol.BusyAnswer)
        );
        Assert.Equal(
            InvitationEnd.Busy,
            anna.Receive<InvitationEndedMessage>(ClanLobbyProtocol.InvitationEnded).Reason
        );
        // A refusal as busy must not block a second invitation to the same player.
        anna.Send(new ClanLobbyMessage(ClanLobbyProtocol.Invite, "berta"));
        berta.Receive<MatchInvitationMessage>(SocialProtocol.MatchInvitation);
        berta.Send(new SocialRequest(SocialProtocol.AcceptInvitation, PartnerId: "anna"));
        // Each side hears of the agreement through its own protocol, but the room must be the
        // same.
        Assert.Equal(
            anna.Receive<MatchInvitationMessage>(ClanLobbyProtocol.FightAgreed).RoomName,
            berta.Receive<MatchInvitationMessage>(SocialProtocol.InvitationAccepted).RoomName
        );
    }

    [Fact]
    public void Leaving_the_clan_also_removes_the_player_from_its_battle_lobby()
    {
        server.BeginClanBattle();
        (TestClient anna, TestClient berta) = server.JoinClanLobby();
        berta.Send(new ClanLobbyMessage(ClanLobbyProtocol.Invite, "anna"));
        // The invitation must have arrived before Berta leaves, so that there is an open one to
        // accept afterwards.
        anna.Receive<MatchInvitationMessage>(ClanLobbyProtocol.Invited);
        Assert.Equal(0, server.AskClan("berta", new LeaveClanRequest()).Status);
        anna.Send(new ClanLobbyMessage(ClanLobbyProtocol.Accept, "berta"));
        // The reason differs from that of an expired invitation because its sender is no longer in
        // the lobby.
        Assert.Equal(
            InvitationEnd.Gone,
            anna.Receive<InvitationEndedMessage>(ClanLobbyProtocol.InvitationEnded).Reason
        );
        berta.Receive<ClanLobbyMessage>(ClanLobbyProtocol.BattleEnded);
    }

    [Fact]
    public void Simulated_opponents_invite_a_watching_player_soon_and_again_but_not_within_a_minute()
    {
        SimulatedInvitationTimer timer = new(now: 0);
        // The timer keeps state and expects milliseconds, so it is asked once for each second of
        // ten minutes, in rising order. The array holds the seconds at which an invitation was
        // due.
        int[] seconds = [.. Enumerable.Range(0, 600).Where(second => timer.TakeDue(1000 * second))];
        Assert.InRange(seconds[0], 1, 60);
        Assert.True(seconds.Length > 4);
        // Pairs each time with the next: 30, 95 and 170 would give gaps of 65 and 75. Exactly 60
        // is already too short.
        Assert.All(seconds.Zip(seconds.Skip(1)), static pair => Assert.True(pair.Second - pair.First > 60));
    }
}
