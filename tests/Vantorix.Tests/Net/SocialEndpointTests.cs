/*
 * Checks follows, private and clan chats, player searches and match invitations between the game
 * and a server. In most tests the game connects to a TestServer and waits for its login, while
 * TestClient objects act as the other players; the game's own player is known to them by
 * ServerIdentity.GetDeviceId(). SocialConnection sends the game's requests, SocialData and
 * PublicChat hold what has arrived, and server.Find shows what the server has stored. Replies take
 * time, so tests wait for a state with TestServer.RunUntil before they go on. A wait must
 * therefore name a state that was not already reached before the step it follows.
 */
using System.Net.WebSockets;

namespace Vantorix.Tests;

public class FriendsTests : GameTest
{
    [Fact]
    public void Blocked_player_is_not_listed_as_a_new_follower_until_unblocked()
    {
        using TestServer server = new();
        server.Connect();
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        TestClient bert = server.ConnectFriend("bert");
        TestClient carl = server.ConnectFriend("carl");
        foreach (TestClient friend in (TestClient[])[bert, carl])
            friend.Follow(ServerIdentity.GetDeviceId());
        TestServer.RunUntil(static () => SocialData.FollowRequests.Count == 2);
        // Blocking asks for confirmation first, so the test has to click Yes before the list can
        // shrink from two requests to one.
        Blocking.ConfirmAndBlock("bert", "bert", static () => { });
        ConfirmPopup.Instance.ClickYes();
        TestServer.RunUntil(static () => SocialData.FollowRequests.Count == 1);
        Assert.Equal("carl", SocialData.FollowRequests[0].Id);
        // Blocked players are not shown as online either.
        Assert.Equal("carl", Assert.Single(SocialData.OnlineFriends).Id);
        // Bert does not follow a second time. His request and his online state can only come back
        // if the server kept his follow during the block.
        SocialConnection.Instance.Unblock("bert");
        TestServer.RunUntil(static () => SocialData.FollowRequests.Count == 2);
        Assert.True(SocialData.IsOnline("bert"));
    }

    [Fact]
    public void Full_list_of_refused_followers_forgets_the_oldest_ones()
    {
        const int ListLength = 1000;
        Vantorix.Server.FriendRecord book = new();
        // The loop refuses 1002 players, numbered 0 to 1001. A list of 1000 has to drop the two
        // oldest, 0 and 1, so player 1 is the last one forgotten, while player 1000 is still among
        // those kept.
        for (int i = 0; i < ListLength + 2; i++)
            book.RefuseFollower($"player {i}");
        Assert.Equal(ListLength, book.RefusedFollowerIds.Count);
        Assert.DoesNotContain("player 1", book.RefusedFollowerIds);
        Assert.Contains($"player {ListLength}", book.RefusedFollowerIds);
    }

    [Fact]
    public void Follower_who_logs_out_is_not_shown_as_online_any_more()
    {
        using TestServer server = new();
        server.Connect();
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        TestClient bert = server.ConnectFriend("bert");
        bert.Follow(ServerIdentity.GetDeviceId());
        // Bert has to be seen online first. Otherwise the last wait could end at once, before he
        // had ever appeared, and would prove nothing about his logout.
        TestServer.RunUntil(static () => SocialData.IsOnline("bert"));
        bert.Dispose();
        TestServer.RunUntil(static () => !SocialData.IsOnline("bert"));
    }

    [Fact]
    public void Ignored_notice_about_a_friend_delays_the_next_one()
    {
        using TestServer server = new();
        // Otherwise the game has run for a shorter time than the delay.
        TestServer.Run(30);
        server.Connect();
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        int notices = 0;
        SocialConnection.Instance.FriendMessageArrived.Add(_ => notices++);
        SocialConnection.Instance.IgnoredNoticeCount = 1;
        // Both friends go through the same steps one after the other, so the notice about the
        // second comes shortly after the first.
        foreach (string name in (string[])["bert", "carl"])
        {
            TestClient friend = server.ConnectFriend(name);
            string player = ServerIdentity.GetDeviceId();
            friend.Follow(player);
            TestServer.RunUntil(() => SocialData.IsOnline(name));
            friend.SendPrivateMessage(player, "Hello");
            // Waiting for the message in its chat makes sure that it has arrived, whether or not
            // it raised an event. The final count therefore compares two received messages with a
            // single notice.
            TestServer.RunUntil(() => SocialData.FindChat(name)?.Messages.Count == 1);
        }
        Assert.Equal(1, notices);
    }

    [Fact]
    public void Friends_can_find_and_follow_each_other_and_exchange_messages()
    {
        using TestServer server = new();
        server.Connect();
        // Both kinds of events go into one list. Its length tells the waits below how far the
        // conversation has come, and its content finally proves the order across both kinds.
        List<string> heard = [];
        SocialConnection game = SocialConnection.Instance;
        game.FriendCameOnline.Add(status => heard.Add($"{status.Name} {status.IsOnline}"));
        game.FriendMessageArrived.Add(letter => heard.Add($"{letter.SenderName}: {letter.Text}"));
        TestServer.RunUntil(() => game.IsLoggedIn);

        TestClient bert = server.ConnectFriend("bert");
        List<PlayerInfo>? found = null;
        // The search text is only the beginning of the name and in capitals, yet it has to find
        // bert.
        game.SearchPlayers("BER", users => found = users);
        TestServer.RunUntil(() => found != null);
        Assert.Equal("bert", found!.Find(static user => user.Id == "bert")!.Name);
        List<PlayerInfo>? proposed = null;
        game.SearchPlayers("", users => proposed = users);
        TestServer.RunUntil(() => proposed != null);
        // An empty search text asks for proposals: bert has to come first, followed by at least
        // five other players.
        Assert.True(proposed![0].Id == "bert" && proposed.Count > 5);

        bool follows = false;
        game.Follow("bert", success => follows = success);
        // The answer to the request, the notice that bert is online and the new follow list are
        // separate results. The test waits for all three together and so does not depend on their
        // order.
        TestServer.RunUntil(() => follows && heard.Count == 1 && SocialData.FollowedPlayers.Count == 1);
        // This text is not valid JSON. The server must survive it without closing the connection,
        // because the next message goes out through the same client and has to reach the game.
        bert.SendText("{ this is no message");
        bert.SendPrivateMessage(ServerIdentity.GetDeviceId(), "Hello <b>you</b>");
        TestServer.RunUntil(() => heard.Count == 2);
        Assert.True(PlayerStatus.IsReadyForMatch(Assert.Single(SocialData.FollowedPlayers)));
        TestServer.RunUntil(() => SocialData.IsOnline("bert"));
        bert.Dispose();
        TestServer.RunUntil(() => !SocialData.IsOnline("bert"));

        // Messages to an offline player are delivered at the next login.
        game.SendPrivateMessage("bert", "See you");
        // The server has to hold the message before bert returns; otherwise it might reach him
        // live and the delivery at login would not be tested.
        TestServer.RunUntil(() => server.Find<Vantorix.Server.PendingMessages>("bert")!.Messages.Count == 1);
        TestClient again = server.ConnectFriend("bert");
        Assert.Contains("See you", again.Receive());
        // The third entry is bert coming online again. The player's own message "See you" adds no
        // entry, since the event is only raised for messages from others, but it does appear in
        // the chat below.
        TestServer.RunUntil(() => heard.Count == 3);
        Assert.Equal(["bert True", "bert: Hello <b>you</b>", "bert True"], heard);
        Assert.Equal(
            ["Hello <b>you</b>", "See you"],
            SocialData.FindChat("bert")!.Messages.Select(static message => message.Text)
        );

        // A message that nobody can receive is marked as such. All messages are still there after a restart.
        game.SendPrivateMessage(Vantorix.Server.SimulatedPlayer.CreateId(5), "Are you <3 there?");
        // The wait below reads the first message of this chat without checking for null, so the
        // chat has to exist before the message is sent.
        SocialData.GetOrBeginChat(new PlayerInfo("nobody", "Nobody", 1));
        game.SendPrivateMessage("nobody", "Are you <3 there?");
        TestServer.RunUntil(static () =>
            SocialData.FindChat("nobody")!.Messages[0].Code == SocialProtocol.NotDelivered
        );
        // The messages are copied before the chats are cleared, so there is something to compare
        // with. This method does not call SaveChats itself: what LoadChats brings back must have
        // been saved while the messages came and went, including the unread mark.
        List<ChatMessage> said = [.. SocialData.FindChat("bert")!.Messages];
        SocialData.Chats.Clear();
        SocialData.LoadChats();
        Assert.Equal(
            (said.Count, said[0], true),
            (
                SocialData.FindChat("bert")!.Messages.Count,
                SocialData.FindChat("bert")!.Messages[0],
                SocialData.FindChat("bert")!.IsUnread
            )
        );

        // Players who were unfollowed are not shown as online any more, even if they still follow.
        again.Follow(ServerIdentity.GetDeviceId());
        bool isOver = false;
        game.Unfollow("bert", success => isOver = success);
        TestServer.RunUntil(() => isOver && !SocialData.IsOnline("bert"));

        // Another device of the player, or an invitation link, may make them friends again.
        server.RunInTurn<Vantorix.Server.Store>(static store =>
            Vantorix.Server.FriendRecord.Befriend(store, ServerIdentity.GetDeviceId(), "bert")
        );
        // Befriend changed the server's store directly, so the game asks for the list again. The
        // renewed friendship has to show bert as online and also make a reward claimable.
        game.RequestFollowList();
        TestServer.RunUntil(static () => SocialData.IsOnline("bert") && FriendRewardPopup.HasClaimableReward);
        FriendRewardPopup.Instance.Show();
        // Clicking the first row claims the reward, after which nothing claimable may be left.
        FriendRewardPopup.Instance.TierList.GetInChildren<TaskRow>()!.Button.Click();
        Assert.False(FriendRewardPopup.HasClaimableReward);
        // The id bert is already in use with other credentials. The refusal has to come while the
        // connection is being opened, so the constructor itself throws.
        Assert.Throws<WebSocketException>(() => new TestClient(server, SocialProtocol.Path, "bert", "a guess"));
        server.Stop();
        TestServer.RunUntil(static () => !SocialData.IsOnline("bert"));
    }

    [Fact]
    public void Player_can_unfollow_somebody_and_follow_him_again()
    {
        using TestServer server = new();
        TestClient anna = server.ConnectFriend("anna");
        TestClient bert = server.ConnectFriend("bert");
        // Waiting for a result with status 0 after each request makes sure that the server has
        // finished it, so that Find does not read a record from before the change.
        static void Send(TestClient player, int request, string other)
        {
            player.Send(new SocialRequest(request, OtherPlayerId: other));
            Assert.Equal(0, player.Receive<SocialResult>(SocialProtocol.Result).Status);
        }
        Vantorix.Server.FriendRecord Find(string player) => server.Find<Vantorix.Server.FriendRecord>(player)!;
        Send(bert, SocialProtocol.Follow, "anna");
        // The second round is the real test: it begins with what the first unfollow left behind.
        // If that had put a lasting refusal in place, anna would be missing from bert's followers
        // or the refused list would not be empty.
        for (int time = 0; time < 2; time++)
        {
            Send(anna, SocialProtocol.Follow, "bert");
            Assert.Equal(["anna"], Find("bert").Followers);
            Assert.Empty(Find("anna").RefusedFollowerIds);
            Send(anna, SocialProtocol.Unfollow, "bert");
            Assert.Empty(Find("bert").Followers);
        }
    }

    /// <summary>
    /// Nothing is saved during the action of a battle, so a power failure would lose everything received since.
    /// </summary>
    [Fact]
    public void Server_keeps_a_message_until_the_game_has_saved_it_to_disk()
    {
        using TestServer server = new();
        TestBattle.Begin(3);
        server.Connect();
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        TestClient bert = server.ConnectFriend("bert");
        bert.SendPrivateMessage(ServerIdentity.GetDeviceId(), "Hello");
        TestServer.RunUntil(static () => SocialData.HasUnreadChats);
        // This gives the game time to confirm the message too early. It is already shown as
        // unread, but the server must still hold it because the battle is running.
        Run(2);
        int Waiting() => server.Find<Vantorix.Server.PendingMessages>(ServerIdentity.GetDeviceId())!.Messages.Count;
        Assert.Equal(1, Waiting());
        // Pausing ends the stretch without saving. Once the chats are on disk, the game confirms
        // the message and the server may drop its copy.
        PausePopup.PauseBattle();
        TestServer.RunUntil(() => Waiting() == 0);
    }

    [Fact]
    public void Friends_see_that_a_player_is_in_a_battle_even_after_lost_connections()
    {
        using TestServer server = new();
        TestBattle.Begin(3);
        server.Connect();
        for (int connection = 0; connection < 3; connection++)
        {
            TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
            using TestClient bert = server.ConnectFriend("bert");
            bert.Follow(ServerIdentity.GetDeviceId());
            // Each check sends a new request and reads its answer, so the test polls the server
            // until the game's battle state has reached it.
            TestServer.RunUntil(() =>
            {
                bert.Send(new SocialRequest(SocialProtocol.ReadFollows));
                return bert.Receive<FollowListsMessage>(SocialProtocol.FollowLists)
                    .FollowedPlayers.Exists(static player => player.IsInBattle);
            });
            // The restart cuts the connection in the middle of the battle. The wait after it is
            // needed because the next round starts by waiting for a login, which the old one would
            // satisfy at once. In the new round the game must report the battle again without
            // being asked.
            server.Restart();
            TestServer.RunUntil(static () => !SocialConnection.Instance.IsLoggedIn);
        }
    }

    /// <summary>With a full disk, or if the game has to restart, new messages are not saved.</summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 9)]
    public void Server_keeps_messages_that_the_game_cannot_save(bool isDiskFull, int letters)
    {
        using TestServer server = new();
        string folder = TestProfile.CreateFolder();
        string id = ServerIdentity.GetDeviceId();
        SaveData.OpenWithoutBoot();
        // The letters are put into the player's box before the game connects, so they arrive with
        // its first login. RunInTurn hands the test the store on the server's own turn.
        server.RunInTurn<Vantorix.Server.Store>(store =>
        {
            Vantorix.Server.PendingMessages box = new();
            for (int i = 1; i <= letters; i++)
                box.Add(new(SocialProtocol.PrivateMessage, "Hello", "bert", i, "Bert", 1));
            store.Put(id, box);
        });
        // A file now stands where the save folder was, so nothing can be written inside it.
        // Directory.Delete without the recursive option throws if the folder has content, so this
        // has to happen while it is still empty.
        if (isDiskFull)
        {
            Directory.Delete(folder);
            File.WriteAllText(folder, "a file in the folder's place");
        }
        else
            SaveData.CanWriteToDisk = false;
        server.Connect();
        // The property is read only for its effect. Nothing before it in this method uses the
        // connection, and the letters can arrive only once it exists.
        _ = SocialConnection.Instance;
        // The letters have to be shown in both cases, but only the full disk counts as a failure
        // to save. When writing is switched off, CannotSave has to stay false.
        TestServer.RunUntil(() =>
            SocialData.FindChat("bert")?.Messages.Count == letters && SavedValues.CannotSave == isDiskFull
        );
        Run(2);
        bool isHeard = false;
        // A request and its answer make one more round trip, which gives a wrong confirmation time
        // to reach the server. Only then does a box that is still full prove that nothing was
        // confirmed.
        SocialConnection.Instance.RequestBlockedPlayers(_ => isHeard = true);
        TestServer.RunUntil(() => isHeard);
        Assert.Equal(letters, server.Find<Vantorix.Server.PendingMessages>(id)!.Messages.Count);
    }

    [Fact]
    public void Stranger_whose_match_invitation_was_declined_has_to_wait_before_the_next_one()
    {
        using TestServer server = new();
        server.Connect();
        SocialConnection game = SocialConnection.Instance;
        List<string> heard = [];
        game.InvitationReceived.Add(asked => heard.Add($"{asked.SenderId} {asked.Terms!.Stake}"));
        game.InvitationEnded.Add(over => heard.Add($"{over.OtherPlayerId} {over.Reason}"));
        TestServer.RunUntil(() => game.IsLoggedIn);
        TestClient stranger = server.ConnectFriend("stranger");
        TestClient friend = server.ConnectFriend("friend");
        friend.Follow(ServerIdentity.GetDeviceId());
        TestServer.RunUntil(static () => SocialData.IsOnline("friend"));
        // Only the last entry is compared, so two calls in a row need different expected texts;
        // otherwise the second wait would end on the entry of the first. At the beginning the list
        // is empty, which LastOrDefault turns into null.
        void Ask(TestClient visitor, int bet, string hears)
        {
            visitor.InviteToMatch(ServerIdentity.GetDeviceId(), new(MatchKind.PvP1vs1Friend, bet));
            TestServer.RunUntil(() => heard.LastOrDefault() == hears);
        }

        // The stranger replaces the invitation by one with another bet. Nobody has declined it.
        Ask(stranger, 3000, "stranger 3000");
        stranger.Send(new SocialRequest(SocialProtocol.DeclineInvitation, PartnerId: ServerIdentity.GetDeviceId()));
        Ask(stranger, 1000, "stranger 1000");
        game.DeclineInvitation("stranger");
        TestServer.RunUntil(() => heard[^1] == "stranger Declined");
        // The refused invitation does not raise InvitationReceived. The game only hears that it
        // ended as Busy, while the friend, who follows the player, can still ask right afterwards.
        Ask(stranger, 0, "stranger Busy");
        Ask(friend, 0, "friend 0");
        game.DeclineInvitation("friend");
        TestServer.RunUntil(() => heard[^1] == "friend Declined");

        // Players who send an invitation want a match, so strangers may invite them again. Declining one does not
        // withdraw the invitation that was sent.
        game.InviteToMatch("friend", new(MatchKind.PvP1vs1Friend));
        // Once the friend has received the invitation, the server knows of it. Only from then on
        // may the stranger, who was refused before, ask again.
        friend.Receive<MatchInvitationMessage>(SocialProtocol.MatchInvitation);
        Ask(stranger, 1000, "stranger 1000");
        game.DeclineInvitation("stranger");
        // The match can only start if the player's own invitation to the friend has outlived the
        // declined one from the stranger.
        friend.Send(new SocialRequest(SocialProtocol.AcceptInvitation, PartnerId: ServerIdentity.GetDeviceId()));
        TestServer.RunUntil(static () => MatchFlow.Current != null);
    }

    /// <summary>The start of another match closes all popups.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Declined_invitation_can_be_sent_again_and_closing_the_popup_withdraws_it(bool isCalledAway)
    {
        using TestServer server = new();
        ProgressStore.SetPlayerName("Anna");
        server.Connect();
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        TestClient friend = server.ConnectFriend("friend");
        MatchInvitePopup.Show(new PlayerInfo("friend", "Friend", 0));
        Invite();
        friend.Send(
            new SocialRequest(SocialProtocol.DeclineInvitation, PartnerId: ServerIdentity.GetDeviceId(), Detail: "no")
        );
        // The waiting text disappears when the refusal arrives. Only then is the popup ready for
        // the second attempt.
        TestServer.RunUntil(static () => !MatchInvitePopup.Instance.WaitText.GameObject.IsActiveSelf);
        Invite();
        // Closing the popup directly and closing it along with all others are different paths, but
        // both have to send the withdrawal to the friend.
        if (isCalledAway)
            PopupManager.Instance.HideAllPopups();
        else
            PopupManager.Instance.HideTopPopup();
        TestServer.RunUntil(static () => !MatchInvitePopup.HasInstance);
        Assert.Equal(
            InvitationEnd.Withdrawn,
            friend.Receive<InvitationEndedMessage>(SocialProtocol.InvitationEnded).Reason
        );

        // Besides clicking, this takes the invitation out of the friend's incoming messages. Each
        // attempt is thus known to have reached the friend before the test declines or withdraws
        // it.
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
        using TestServer server = new();
        server.Connect();
        Scenes.Load("CampaignMap");
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        TestClient friend = server.ConnectFriend("friend");
        ChatPopup.Show(ChatTab.World);
        friend.InviteToMatch(ServerIdentity.GetDeviceId(), new(MatchKind.PvP1vs1Friend));
        TestServer.RunUntil(static () => TopBar.IsChallengeVisible);
        // A visible invitation is not enough, as the open chat could cover its button. The earlier
        // wait also makes sure that the button can be found, because a missing object would throw
        // here.
        TestServer.RunUntil(static () => GameObject.Find("TopBar/Challenge/Yes")!.Get<Button>()!.CanBeClicked(0));
    }

    [Fact]
    public void Accepting_another_invitation_withdraws_the_one_that_the_player_has_sent()
    {
        using TestServer server = new();
        server.Connect();
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        TestClient asked = server.ConnectFriend("asked");
        SocialConnection.Instance.InviteToMatch("asked", new(MatchKind.PvP1vs1Friend));
        // The invitation has to be standing on the server before another one is accepted, or there
        // would be nothing to withdraw.
        asked.Receive<MatchInvitationMessage>(SocialProtocol.MatchInvitation);
        // Nobody called "another" has invited the player in this test. The player's own invitation
        // has to be withdrawn all the same, so the withdrawal does not depend on whether the
        // acceptance succeeds.
        SocialConnection.Instance.AcceptInvitation("another");
        Assert.Equal(
            InvitationEnd.Withdrawn,
            asked.Receive<InvitationEndedMessage>(SocialProtocol.InvitationEnded).Reason
        );
    }

    [Fact]
    public void Match_invitation_stays_when_the_screen_changes_and_disappears_with_the_connection()
    {
        using TestServer server = new();
        server.Connect();
        Scenes.Load("CampaignMap");
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        TestClient friend = server.ConnectFriend("friend");
        friend.InviteToMatch(ServerIdentity.GetDeviceId(), new(MatchKind.PvP1vs1Friend));
        TestServer.RunUntil(static () => TopBar.IsChallengeVisible);
        Scenes.Load("Hangar");
        // The invitation was already visible on the previous screen, so the name of the new scene
        // has to be part of the condition. Otherwise the wait could end before the change.
        TestServer.RunUntil(static () => Scenes.ActiveName == "Hangar" && TopBar.IsChallengeVisible);
        server.Stop();
        TestServer.RunUntil(static () => !TopBar.IsChallenged);
        server.Resume();
    }

    [Fact]
    public void Message_explains_that_an_invitation_was_accepted_too_late()
    {
        using TestServer server = new();
        server.Connect();
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        // No such invitation exists, so the server has to answer that it is gone. The name given
        // here is the one that the message shows, as the server knows nothing of "Berta" in this
        // test.
        SocialConnection.Instance.AcceptInvitation("friend", "Berta");
        TestServer.RunUntil(static () =>
            ToastManager.Instance.MessageText.Value == Localizer.Localize("match_invitation_Gone", "Berta")
        );
    }

    [Fact]
    public void Chat_message_sent_over_a_dead_connection_is_marked_as_not_delivered()
    {
        using TestServer server = new();
        server.Connect();
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        server.Stop();
        SocialData.GetOrBeginChat(new("bert", "Bert", 1));
        // No frame has run since the server stopped, so the game still believes that it is
        // connected and accepts the message. The failure can only be found out later, and the mark
        // on the message is how the player learns of it.
        Assert.True(SocialConnection.Instance.SendPrivateMessage("bert", "Are you there?"));
        TestServer.RunUntil(static () => SocialData.FindChat("bert")!.Messages[0].Code == SocialProtocol.NotDelivered);
        server.Resume();
    }

    /// <summary>Otherwise, it would get the response to the next login, and the login would get none.</summary>
    [Fact]
    public void Pending_request_fails_when_the_connection_is_lost()
    {
        using TestServer server = new();
        server.Connect();
        SocialConnection game = SocialConnection.Instance;
        TestServer.RunUntil(() => game.IsLoggedIn);
        server.Stop();
        // Null means that the callback has not run yet. Assert.False fails on null as well, so a
        // request that is silently forgotten does not pass.
        bool? follows = null;
        game.Follow("bert", success => follows = success);
        TestServer.RunUntil(() => !game.IsLoggedIn);
        Assert.False(follows);
        server.Resume();
    }

    [Fact]
    public void Chats_of_a_guest_move_to_the_new_account_and_are_hidden_from_other_players()
    {
        // The current id is replaced first, and the chats are switched afterwards with the old id.
        // With isSame, both ids belong to the same player and the chats move along; without it,
        // they stay with the old id.
        void Become(string id, bool isSame = false)
        {
            string before = PlayerSession.PlayerId;
            PlayerSession.PlayerId = id;
            SocialData.SwitchChatsToCurrentPlayer(before, isSame);
        }
        Become("guest");
        PrivateChat chat = SocialData.GetOrBeginChat(new("bert", "Bert", 1));
        chat.Add(new(SocialProtocol.PrivateMessage, "Hello", "guest", 1, "", 0));
        SocialData.SaveChats();

        Become("account", isSame: true);
        // The three lists are filled by hand so that the switch to the sister has something to
        // empty.
        SocialData.FollowedPlayers.Add(chat.Partner);
        SocialData.OnlineFriends.Add(chat.Partner);
        SocialData.FollowRequests.Add(chat.Partner);
        Become("sister");
        Assert.Empty(SocialData.Chats);
        Assert.Empty(SocialData.FollowedPlayers.Concat(SocialData.OnlineFriends).Concat(SocialData.FollowRequests));
        // The sister has no chats. Saving this empty state must not overwrite those of the
        // account, which are expected back below.
        SocialData.SaveChats();
        Become("guest");
        // The chats were moved, not copied, so the guest no longer has any.
        Assert.Empty(SocialData.Chats);
        Become("account");
        // The message was written as "guest" and must now carry the new id. Otherwise the player's
        // own lines would look like those of somebody else.
        Assert.Equal(
            ("Hello", "account"),
            Assert.Single(SocialData.FindChat("bert")!.Messages) is var line ? (line.Text, line.SenderId) : default
        );
    }

    [Fact]
    public void Unread_chat_is_kept_however_many_newer_ones_there_are()
    {
        const int Lines = 40;
        for (int i = 0; i < 200; i++)
        {
            PrivateChat chat = SocialData.GetOrBeginChat(new($"pilot{i}", $"Pilot {i}", 0));
            for (int line = 0; line < Lines; line++)
                chat.Add(new(SocialProtocol.PrivateMessage, $"{line}", chat.Partner.Id, line, "", 0));
            // Only the very first of the 200 chats is unread, so it is the oldest one and would be
            // the first to go if age alone decided.
            chat.IsUnread = i == 0;
        }
        SocialData.SaveChats();
        SocialData.Chats.Clear();
        SocialData.LoadChats();
        // All 40 messages have to come back, not just the chat. If the chat is missing, the result
        // is null, which fails the comparison as well.
        Assert.Equal(Lines, SocialData.FindChat("pilot0")?.Messages.Count);

        ChatPopup.Show(ChatTab.Friends);
        Assert.Contains(
            ChatPopup.Instance.OpenChatTileContainer.GetAllInChildren<OpenChatTile>(),
            static head => head.NameText.Value == "Pilot 0"
        );
    }

    [Fact]
    public void Chat_with_a_friend_is_kept_however_many_newer_ones_there_are()
    {
        using TestServer server = new();
        server.Connect();
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        TestClient bert = server.ConnectFriend("bert");
        SocialData
            .GetOrBeginChat(new("bert", "Bert", 0))
            .Add(new(SocialProtocol.PrivateMessage, "Hello", "bert", 1, "Bert", 0));
        SocialConnection.Instance.Follow("bert", static _ => { });
        // The follow has to be known to the game before the chats are saved, because it is what
        // protects this old and already read chat from the 200 newer ones.
        TestServer.RunUntil(static () => SocialData.FollowedPlayers.Count == 1);
        for (int i = 0; i < 200; i++)
            SocialData
                .GetOrBeginChat(new($"pilot{i}", $"Pilot {i}", 0))
                .Add(new(SocialProtocol.PrivateMessage, "Hello", $"pilot{i}", 1, "", 0));
        SocialData.SaveChats();
        SocialData.Chats.Clear();
        SocialData.LoadChats();
        Assert.Equal("Hello", SocialData.FindChat("bert")?.Messages[0].Text);
    }

    /// <summary>The player is notified of it, and other devices keep it as unread.</summary>
    [Fact]
    public void Message_in_an_open_chat_stays_unread_while_the_game_is_in_the_background()
    {
        using TestServer server = new();
        server.Connect();
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        TestClient bert = server.ConnectFriend("bert");
        ChatPopup.ShowPrivateChat(new PlayerInfo("bert", "bert", 3));
        World.RunFrame();
        World.SetInBackground(true);
        bert.SendPrivateMessage(ServerIdentity.GetDeviceId(), "Hello");
        TestServer.RunUntil(static () => SocialData.FindChat("bert") != null);
        Assert.True(SocialData.HasUnreadChats);
        // Returning to the game marks the open chat as read at once: no frame runs between this
        // line and the check.
        World.SetInBackground(false);
        Assert.False(SocialData.HasUnreadChats);
    }

    [Fact]
    public void Message_that_was_read_in_an_open_chat_causes_no_red_dot()
    {
        using TestServer server = new();
        ProtectedData.Set(SaveKeys.CampaignLevel, 20);
        // Prevents the gift of a first visit from covering the button.
        SaveData.SetInt(MatchHub.WelcomeKey, 1);
        server.Connect();
        Scenes.Load("MatchHub");
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        TestClient bert = server.ConnectFriend("bert");
        ChatPopup.ShowPrivateChat(new PlayerInfo("bert", "bert", 3));
        Run(1);
        bert.SendPrivateMessage(ServerIdentity.GetDeviceId(), "Hello");
        // The chat may not exist yet. Comparing null with 0 gives false, so the wait simply goes
        // on until the message is there.
        TestServer.RunUntil(static () => SocialData.FindChat("bert")?.Messages.Count > 0);
        ChatPopup.Instance.Hide();
        // The red dot is checked only after some more time on the screen behind the popup, so that
        // the button can react to the closed chat.
        Run(1);
        Assert.Equal(
            (false, false),
            (SocialData.HasUnreadChats, GameObject.FindFirst<ChatButton>()!.RedDot.IsActiveSelf)
        );
    }

    [Fact]
    public void Search_field_is_focused_again_after_a_name_was_not_found()
    {
        using TestServer server = new();
        server.Connect();
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        ChatPopup.Show(ChatTab.Search);
        Run(1);
        InputField name = GameObject.FindFirst<PlayerSearchPage>()!.NameInput;
        ScriptedInput hand = new();
        Input.Source = hand;
        name.Focus();
        hand.Type("Nobdy");
        hand.PressKey(Key.Enter);
        hand.RunSteps();
        // The field has to take the focus back by itself once the search has failed, since the
        // test does not click it again.
        TestServer.RunUntil(() => name.IsFocused);
        hand.Type("Nobody");
        hand.RunSteps();
        // The second name has to replace the first. If the old text had stayed in the field, the
        // value would be a mixture of both.
        Assert.Equal("Nobody", name.Value);
    }

    [Fact]
    public void Late_response_to_a_search_is_not_shown_as_the_result_of_the_next_one()
    {
        using TestServer server = new();
        using NetworkProxy line = new(server.Address);
        // The game talks to the server through the proxy, while the friends connect directly. Only
        // the game's traffic can therefore be held back.
        ServerLink.Open(line.Address);
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        TestClient anna = server.ConnectFriend("anna");
        TestClient bert = server.ConnectFriend("bert");
        TestServer.Run(0.1f);
        bool isGivenUp = false;
        List<PlayerInfo>? found = null;
        line.HoldNext();
        // Null means that the search was given up, unlike an empty list, which would be an answer.
        // The first search has to end this way while its response is held.
        SocialConnection.Instance.SearchPlayers("anna", users => isGivenUp = users == null);
        TestServer.RunUntil(() => isGivenUp);
        SocialConnection.Instance.SearchPlayers("bert", users => found = users);
        // The late response about anna now arrives while the search for bert is waiting. If
        // answers were matched by order alone, anna would be shown as the result.
        line.ReleaseResponse();
        TestServer.RunUntil(() => found != null);
        Assert.Equal("bert", Assert.Single(found!).Id);
    }

    /// <summary>The server could not process it.</summary>
    [Fact]
    public void Searches_are_answered_again_after_the_server_has_dropped_one()
    {
        using TestServer server = new();
        // A record without a name makes the server fail while it searches, so that it sends no
        // answer at all.
        server.Store("carl", new Server.FriendRecord { Name = null! });
        server.Connect();
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        TestClient anna = server.ConnectFriend("anna");
        List<List<PlayerInfo>?> answers = [];
        // Counting the answers makes a null answer end the wait too, which a check for a non-null
        // result would not do.
        void Search()
        {
            int before = answers.Count;
            SocialConnection.Instance.SearchPlayers("anna", answers.Add);
            TestServer.RunUntil(() => answers.Count > before);
        }
        Search();
        Assert.Null(answers[0]);
        Assert.Contains("Cannot handle", server.TakeLog());
        TestClient carl = server.ConnectFriend("carl");
        Search();
        // Only the last of the three answers is checked, so the test allows the one before it to
        // fail.
        Search();
        Assert.NotNull(answers[^1]);
    }

    [Fact]
    public void Map_receives_the_campaign_levels_of_followed_players()
    {
        using TestServer server = new();
        foreach ((string name, int level) in new[] { ("anna", 3), ("bert", 7), ("carl", 9) })
            server.SetCard(name, new() { Name = name, CampaignLevel = level });
        TestClient bert = server.ConnectFriend("bert");
        TestClient anna = server.ConnectFriend("anna");
        anna.Follow("bert");
        // Anna waits for the answer to her follow, so that the server has stored it before she
        // asks for the leaderboard.
        Assert.Contains("\"s\":0", anna.Receive());

        // Of the three cards only bert's may appear: anna does not see her own level 3, and carl
        // with level 9 is not followed.
        PlayerCard friend = Assert.Single(
            server.Ask<ReadLeaderboardResponse>("anna", new ReadFriendLeaderboardRequest()).Rows
        );
        Assert.Equal(("bert", 7), (friend.Id, friend.CampaignLevel));
    }

    [Fact]
    public void Chat_is_not_shown_as_empty_before_the_server_has_sent_its_messages()
    {
        using TestServer server = new();
        server.Connect();
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        ChatPopup.Show(ChatTab.World);
        // The check sits inside the condition, so it is repeated at each step until the messages
        // have come. Until then, no channel may claim that there are none.
        TestServer.RunUntil(static () =>
        {
            bool isTold = PublicChat.Global.IsLoaded;
            Assert.True(
                isTold
                    || !GameObject
                        .FindAll<ChatChannelView>()
                        .Any(static talk => talk.NoticeText.Value == Localizer.Localize("clan_chat_none"))
            );
            return isTold;
        });
    }

    [Fact]
    public void Clan_chat_reaches_all_members_and_nobody_else()
    {
        using TestServer server = new();
        server.Connect();
        TestServer.RunUntil(() => SocialConnection.Instance.IsLoggedIn);
        server.JoinClan("anna");

        TestClient anna = server.ConnectFriend("anna");
        TestClient stranger = server.ConnectFriend("stranger");
        stranger.Send(new SocialRequest(SocialProtocol.SendClanMessage, Text: "Let me in"));
        // A message from outside the clan comes back to its sender with its text and the mark, so
        // the sender can see which one failed.
        Assert.Equal(
            (SocialProtocol.NotDelivered, "Let me in"),
            stranger.Receive<ChatMessage>() is var lost ? (lost.Code, lost.Text) : default
        );
        stranger.Send(new SocialRequest(SocialProtocol.ReadClanChat));
        Assert.Empty(stranger.Receive<ChatHistoryMessage>().Messages);
        anna.Send(new SocialRequest(SocialProtocol.SendClanMessage, Text: "Welcome <b>all"));
        TestServer.RunUntil(static () => PublicChat.Clan.IsUnread);
        PublicChat.Clan.TrySend("Thank you");
        // Anna receives her own message as well as the reply, in the order in which they were
        // sent.
        Assert.Equal(
            ["Welcome <b>all", "Thank you"],
            new[]
            {
                anna.Receive<ChatMessage>(SocialProtocol.ClanMessage).Text,
                anna.Receive<ChatMessage>(SocialProtocol.ClanMessage).Text,
            }
        );
        TestServer.RunUntil(static () => PublicChat.Clan.Messages.Count == 2);
        // The second message is received once more, as may happen when a history overlaps with
        // live messages. The count has to stay at 2.
        PublicChat.Clan.Receive(PublicChat.Clan.Messages[1..]);
        Assert.Equal(2, PublicChat.Clan.Messages.Count);

        // On any screen, the game is told when the player has been accepted into a clan or removed from it.
        Assert.Equal("Clan of anna", OwnClan.Name);
        // After the removal the game has to lose both the name and the messages of the clan, and a
        // letter in the player's mailbox names the clan that was left.
        server.AskClan("anna", new KickMemberRequest { PlayerId = ServerIdentity.GetDeviceId() });
        TestServer.RunUntil(static () => OwnClan.Name == "");
        Assert.Empty(PublicChat.Clan.Messages);
        Assert.Equal(
            ["Clan of anna"],
            Assert
                .Single(server.Find<Vantorix.Server.Mailbox>(ServerIdentity.GetDeviceId())!.Messages)
                .PlaceholderValues
        );
    }

    /// <summary>It would be saved, and the chats could never be opened again.</summary>
    [Fact]
    public void Message_from_a_player_without_a_name_is_ignored()
    {
        using TestServer server = new();
        // The box holds two messages: place 0 comes from "bert0" without a name, place 1 from
        // "bert1" named Bert. The good one is second, so its arrival shows that the bad one did
        // not stop the rest.
        server.Store(
            ServerIdentity.GetDeviceId(),
            new Server.PendingMessages
            {
                Messages =
                [
                    .. new[] { null!, "Bert" }.Select(
                        static (name, place) =>
                            new Server.PendingMessages.KeptMessage
                            {
                                Message = new(
                                    SocialProtocol.PrivateMessage,
                                    "Hello",
                                    "bert" + place,
                                    1 + place,
                                    name,
                                    0
                                ),
                            }
                    ),
                ],
            }
        );
        server.Connect();
        _ = SocialConnection.Instance;
        TestServer.RunUntil(static () => SocialData.FindChat("bert1") != null);
        Assert.Null(SocialData.FindChat("bert0"));
        // The ignored message must leave exactly one exception, and that has to name the missing
        // property.
        Assert.Contains(nameof(ChatMessage.SenderName), Assert.Single(TakeExceptions()));
    }
}
