/*
 * Checks how players invite each other to a match, get declined, withdraw and end up in one room,
 * all against a TestServer. Some tests use only TestClient connections, which play both sides and
 * read the server's messages in order. Others connect the game itself and follow SocialConnection,
 * MatchInvitePopup, TopBar or ToastManager, while a TestClient plays the other person. Order
 * matters throughout: a client has to take an earlier message before it can check a later one, and
 * game state is awaited with TestServer.RunUntil before the next step relies on it.
 */
namespace Vantorix.Tests;

/// <summary>Invitations to a match between players who know each other.</summary>
public sealed class MatchInvitationTests : GameTest, IDisposable
{
    /// <summary>
    /// The tests share these terms and vary them using "with", which makes a changed copy and
    /// leaves this value as it is.
    /// </summary>
    static readonly MatchTerms ForGold = new(MatchKind.PvP1vs1Friend, 1000);

    /// <summary>
    /// xUnit creates a new instance of the class for each test and each InlineData row, so no
    /// invitation or room carries over from one to the next.
    /// </summary>
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Takes the next RoomEvent as the answer to the request, so the visitor must have no earlier
    /// event waiting.
    /// </summary>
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
        // The left element of the tuple is evaluated first and "is var" matches any value, so the
        // message is received once and its terms can be read in the second element.
        Assert.Equal(
            ("anna", ForGold),
            (berta.Receive<MatchInvitationMessage>() is var asked ? asked.SenderId : "", asked.Terms)
        );
        berta.Send(new SocialRequest(SocialProtocol.AcceptInvitation, PartnerId: "anna"));
        // Acceptance is announced with the same message type as the invitation, now to both
        // players and with the name of the room.
        string room = anna.Receive<MatchInvitationMessage>().RoomName;
        Assert.Equal(room, berta.Receive<MatchInvitationMessage>().RoomName);

        // Accepting an invitation a second time has no effect.
        berta.Send(new SocialRequest(SocialProtocol.AcceptInvitation, PartnerId: "anna"));
        // The first acceptance used up the invitation, so the second request is answered with an
        // end and not with another room.
        Assert.Equal(InvitationEnd.TimedOut, berta.Receive<InvitationEndedMessage>().Reason);

        // The room must exist on the server with the agreed terms; only RoomCode differs from what
        // was sent.
        RoomEvent seen = Ask(server.ConnectAs(RoomProtocol.Path, "anna"), new(RoomProtocol.LookUpRoom, room, "1"));
        Assert.Equal((RoomProtocol.RoomFound, ForGold with { RoomCode = room }), (seen.MessageCode, seen.Terms));
    }

    /// <summary>
    /// With 1000 both invitations have equal terms, so the second one counts as acceptance and
    /// nobody has to send one. With 0 the terms differ and Berta has to accept explicitly.
    /// </summary>
    [Theory]
    [InlineData(1000)]
    [InlineData(0)]
    public void Two_players_who_invite_each_other_meet_in_one_room(int bet)
    {
        TestClient anna = server.ConnectFriend("anna");
        TestClient berta = server.ConnectFriend("berta");
        anna.InviteToMatch("berta", ForGold);
        // Takes Anna's invitation out of the way, so that the message Berta reads later is the one
        // that names the room.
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
        // Berta's invitation must not outlive the meeting. In the case with 0 it was never
        // accepted itself, yet accepting it now comes too late as well.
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
        // Waiting for the answer makes sure that Berta is in the room before Anna invites her
        // again.
        Ask(server.ConnectAs(RoomProtocol.Path, "berta"), new(RoomProtocol.Join, room, "1"));
        anna.InviteToMatch("berta", ForGold);
        Assert.Equal(room, anna.Receive<MatchInvitationMessage>().RoomName);
    }

    /// <summary>
    /// "no" and "busy" are sent as the detail of the refusal and decide the reason Anna gets.
    /// "gone" is never sent: it makes the test close Berta's connection instead.
    /// </summary>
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
        // Reads the chat first and drops the answer, so that the message checked below is the one
        // that brings Anna's call.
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
    public void Stranger_whose_match_invitation_was_declined_has_to_wait_before_the_next_one()
    {
        server.Connect();
        SocialConnection game = SocialConnection.Instance;
        // Holds one line per event, in order: "stranger 3000" for an invitation with its stake,
        // "stranger Busy" for one that ended with its reason.
        List<string> heard = [];
        game.InvitationReceived.Add(asked => heard.Add($"{asked.SenderId} {asked.Terms!.Stake}"));
        game.InvitationEnded.Add(over => heard.Add($"{over.OtherPlayerId} {over.Reason}"));
        TestServer.RunUntil(() => game.IsLoggedIn);
        TestClient stranger = server.ConnectFriend("stranger");
        TestClient friend = server.ConnectFriend("friend");
        // Following the player is what sets the friend apart from the stranger, as both connect in
        // the same way. The game has to know of it before the invitations begin.
        friend.Follow(ServerIdentity.GetDeviceId());
        TestServer.RunUntil(static () => SocialData.IsOnline("friend"));
        // Looks only at the last line heard, so the expected text must differ from the line before
        // it, or the wait ends before anything has arrived. The list is empty at first, hence
        // LastOrDefault.
        void Ask(TestClient visitor, int bet, string hears)
        {
            visitor.InviteToMatch(ServerIdentity.GetDeviceId(), new(MatchKind.PvP1vs1Friend, bet));
            TestServer.RunUntil(() => heard.LastOrDefault() == hears);
        }

        // The stranger replaces the invitation by one with another bet. Nobody has declined it.
        Ask(stranger, 3000, "stranger 3000");
        // Sent by the inviting side, this request takes back the stranger's own invitation. It
        // must not count as a refusal by the player, so the next invitation still gets through.
        stranger.Send(new SocialRequest(SocialProtocol.DeclineInvitation, PartnerId: ServerIdentity.GetDeviceId()));
        Ask(stranger, 1000, "stranger 1000");
        game.DeclineInvitation("stranger");
        TestServer.RunUntil(() => heard[^1] == "stranger Declined");
        // After the player's refusal the stranger's next attempt ends as Busy, while the friend's
        // invitation still arrives.
        Ask(stranger, 0, "stranger Busy");
        Ask(friend, 0, "friend 0");
        game.DeclineInvitation("friend");
        TestServer.RunUntil(() => heard[^1] == "friend Declined");

        // Players who send an invitation want a match, so strangers may invite them again. Declining one does not
        // withdraw the invitation that was sent.
        game.InviteToMatch("friend", new(MatchKind.PvP1vs1Friend));
        // The player's invitation has to be out before the stranger asks again, because it is what
        // lifts the wait.
        friend.Receive<MatchInvitationMessage>(SocialProtocol.MatchInvitation);
        Ask(stranger, 1000, "stranger 1000");
        game.DeclineInvitation("stranger");
        friend.Send(new SocialRequest(SocialProtocol.AcceptInvitation, PartnerId: ServerIdentity.GetDeviceId()));
        TestServer.RunUntil(static () => MatchFlow.Current != null);
    }

    /// <summary>The start of another match closes all popups.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Declined_invitation_can_be_sent_again_and_closing_the_popup_withdraws_it(bool isCalledAway)
    {
        ProgressStore.SetPlayerName("Anna");
        server.LogIn();
        TestClient friend = server.ConnectFriend("friend");
        MatchInvitePopup.Show(new PlayerInfo("friend", "Friend", 0));
        Invite();
        friend.Send(
            new SocialRequest(SocialProtocol.DeclineInvitation, PartnerId: ServerIdentity.GetDeviceId(), Detail: "no")
        );
        // The text must be gone before the second Invite, which waits for it to appear and would
        // otherwise be satisfied by the first invitation.
        TestServer.RunUntil(static () => !MatchInvitePopup.Instance.WaitText.GameObject.IsActiveSelf);
        Invite();
        if (isCalledAway)
            PopupManager.Instance.HideAllPopups();
        else
            PopupManager.Instance.HideTopPopup();
        TestServer.RunUntil(static () => !MatchInvitePopup.HasInstance);
        Assert.Equal(
            InvitationEnd.Withdrawn,
            friend.Receive<InvitationEndedMessage>(SocialProtocol.InvitationEnded).Reason
        );

        // Also takes the invitation from the friend's messages, which proves that it arrived and
        // leaves the later end to be read.
        void Invite()
        {
            MatchInvitePopup.Instance.ClickInvite();
            TestServer.RunUntil(static () => MatchInvitePopup.Instance.WaitText.GameObject.IsActiveSelf);
            friend.Receive<MatchInvitationMessage>(SocialProtocol.MatchInvitation);
        }
    }

    [Fact]
    public void Match_invitation_can_be_accepted_while_the_chat_is_open()
    {
        server.Connect();
        Scenes.Load("CampaignMap");
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        TestClient friend = server.ConnectFriend("friend");
        ChatPopup.Show(ChatTab.World);
        friend.InviteToMatch(ServerIdentity.GetDeviceId(), new(MatchKind.PvP1vs1Friend));
        TestServer.RunUntil(static () => TopBar.IsChallengeVisible);
        // Visibility alone is not enough, since the open chat could still keep clicks from
        // reaching the button.
        TestServer.RunUntil(static () => GameObject.Find("TopBar/Challenge/Yes")!.Get<Button>()!.CanBeClicked(0));
    }

    [Fact]
    public void Accepting_another_invitation_withdraws_the_one_that_the_player_has_sent()
    {
        server.LogIn();
        TestClient asked = server.ConnectFriend("asked");
        SocialConnection.Instance.InviteToMatch("asked", new(MatchKind.PvP1vs1Friend));
        asked.Receive<MatchInvitationMessage>(SocialProtocol.MatchInvitation);
        // No player called "another" connects in this test, so the attempt to accept is enough to
        // withdraw the sent invitation.
        SocialConnection.Instance.AcceptInvitation("another");
        Assert.Equal(
            InvitationEnd.Withdrawn,
            asked.Receive<InvitationEndedMessage>(SocialProtocol.InvitationEnded).Reason
        );
    }

    [Fact]
    public void Match_invitation_stays_when_the_screen_changes_and_disappears_with_the_connection()
    {
        server.Connect();
        Scenes.Load("CampaignMap");
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        TestClient friend = server.ConnectFriend("friend");
        friend.InviteToMatch(ServerIdentity.GetDeviceId(), new(MatchKind.PvP1vs1Friend));
        TestServer.RunUntil(static () => TopBar.IsChallengeVisible);
        Scenes.Load("Hangar");
        // The challenge was already visible in the previous scene, so the name of the active scene
        // is checked along with it.
        TestServer.RunUntil(static () => Scenes.ActiveName == "Hangar" && TopBar.IsChallengeVisible);
        server.Stop();
        TestServer.RunUntil(static () => !TopBar.IsChallenged);
        server.Resume();
    }

    [Fact]
    public void Message_explains_that_an_invitation_was_accepted_too_late()
    {
        server.LogIn();
        // No client called "friend" is connected, so the invitation cannot be accepted. The second
        // argument is the name that appears in the message.
        SocialConnection.Instance.AcceptInvitation("friend", "Berta");
        TestServer.RunUntil(static () =>
            ToastManager.Instance.MessageText.Value == Localizer.Localize("match_invitation_Gone", "Berta")
        );
    }
}
