using System.Net.WebSockets;

namespace Vantorix.Tests;

public class FriendsTests
{
    static TestClient ConnectFriend(TestServer server, string name, string password = "the-secret-of-")
    {
        TestClient friend = new(server, SocialDoor.Path, name, password);
        friend.Send(new SocialRequest(SocialDoor.Login, n: name, a: 3));
        Assert.Contains("\"s\":0", friend.Receive());
        return friend;
    }

    [Fact]
    public void Blocked_player_is_not_listed_as_a_new_follower_until_unblocked()
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        TestServer.RunUntil(static () => SocketManager.Instance.isLoggedIn);
        using TestClient bert = ConnectFriend(server, "bert"),
            carl = ConnectFriend(server, "carl");
        foreach (TestClient friend in (TestClient[])[bert, carl])
            friend.Send(new SocialRequest(SocialDoor.Follow, oId: SyncUtils.GetDeviceId()));
        TestServer.RunUntil(static () => DataStorage.requests.Count == 2);
        Blocking.ConfirmAndBlock("bert", "bert", static () => { });
        DialogConfirm.Instance.OnClickYes();
        TestServer.RunUntil(static () => DataStorage.requests.Count == 1);
        Assert.Equal("carl", DataStorage.requests[0].k);
        // Blocked players are not shown as online either.
        Assert.Equal("carl", Assert.Single(DataStorage.listUserOnline).k);
        SocketManager.Instance.Unblock("bert");
        TestServer.RunUntil(static () => DataStorage.requests.Count == 2);
        Assert.True(DataStorage.IsOnline("bert"));
    }

    [Fact]
    public void Full_list_of_refused_followers_forgets_the_oldest_ones()
    {
        const int ListLength = 1000;
        Vantorix.Server.FriendBook book = new();
        for (int i = 0; i < ListLength + 2; i++)
            book.Refuse($"player {i}");
        Assert.Equal(ListLength, book.refused.Count);
        Assert.DoesNotContain("player 1", book.refused);
        Assert.Contains($"player {ListLength}", book.refused);
    }

    [Fact]
    public void Follower_who_logs_out_is_not_shown_as_online_any_more()
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        TestServer.RunUntil(static () => SocketManager.Instance.isLoggedIn);
        TestClient bert = ConnectFriend(server, "bert");
        bert.Send(new SocialRequest(SocialDoor.Follow, oId: SyncUtils.GetDeviceId()));
        TestServer.RunUntil(static () => DataStorage.IsOnline("bert"));
        bert.Dispose();
        TestServer.RunUntil(static () => !DataStorage.IsOnline("bert"));
    }

    [Fact]
    public void Friends_can_find_and_follow_each_other_and_exchange_messages()
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        List<string> heard = [];
        SocketManager game = SocketManager.Instance;
        game.eventStatusNoti.Add(status => heard.Add($"{status.n} {status.ol}"));
        game.eventMessNoti.Add(letter => heard.Add($"{letter.fN}: {letter.t}"));
        TestServer.RunUntil(() => game.isLoggedIn);

        TestClient bert = ConnectFriend(server, "bert");
        List<UserDataSocket>? found = null;
        game.SearchUser("BER", users => found = users);
        TestServer.RunUntil(() => found != null);
        Assert.Equal("bert", found!.Find(static user => user.k == "bert")!.n);
        List<UserDataSocket>? proposed = null;
        game.SearchUser("", users => proposed = users);
        TestServer.RunUntil(() => proposed != null);
        Assert.True(proposed![0].k == "bert" && proposed.Count > 5);

        bool follows = false;
        game.FollowUser("bert", success => follows = success);
        TestServer.RunUntil(() => follows && heard.Count == 1 && DataStorage.followed.Count == 1);
        bert.SendText("{ this is no message");
        bert.Send(new SocialRequest(SocialDoor.Chat, tK: SyncUtils.GetDeviceId(), t: "Hello <b>you</b>"));
        TestServer.RunUntil(() => heard.Count == 2);
        Assert.True(PlayerStatus.IsFree(Assert.Single(DataStorage.followed)));
        TestServer.RunUntil(() => DataStorage.IsOnline("bert"));
        bert.Dispose();
        TestServer.RunUntil(() => !DataStorage.IsOnline("bert"));

        // Messages to an offline player are delivered at the next login.
        game.SendChat("bert", "See you");
        TestServer.RunUntil(() => server.Find<Vantorix.Server.LetterBox>("bert")!.letters.Count == 1);
        using TestClient again = ConnectFriend(server, "bert");
        Assert.Contains("See you", again.Receive());
        TestServer.RunUntil(() => heard.Count == 3);
        Assert.Equal(["bert True", "bert: Hello <b>you</b>", "bert True"], heard);
        Assert.Equal(
            ["Hello <b>you</b>", "See you"],
            DataStorage.ChatWith("bert")!.Messages.Select(static message => message.t)
        );

        // A message that nobody can receive is marked as such. All messages are still there after a restart.
        game.SendChat(Vantorix.Server.SimulatedPlayer.IdOf(5), "Are you <3 there?");
        DataStorage.BeginChat(new UserDataSocket("nobody", "Nobody", 1));
        game.SendChat("nobody", "Are you <3 there?");
        TestServer.RunUntil(static () => DataStorage.ChatWith("nobody")!.Messages[0].c == SocialDoor.NotDelivered);
        List<ChatReceipt> said = [.. DataStorage.ChatWith("bert")!.Messages];
        DataStorage.chats.Clear();
        DataStorage.LoadChats();
        Assert.Equal(
            (said.Count, said[0], true),
            (
                DataStorage.ChatWith("bert")!.Messages.Count,
                DataStorage.ChatWith("bert")!.Messages[0],
                DataStorage.ChatWith("bert")!.IsUnread
            )
        );

        // Players who were unfollowed are not shown as online any more, even if they still follow.
        again.Send(new SocialRequest(SocialDoor.Follow, oId: SyncUtils.GetDeviceId()));
        bool isOver = false;
        game.UnFollowUser("bert", success => isOver = success);
        TestServer.RunUntil(() => isOver && !DataStorage.IsOnline("bert"));

        // Another device of the player, or an invitation link, may make them friends again.
        server.RunInTurn<Vantorix.Server.Store>(static store =>
            Vantorix.Server.FriendBook.Befriend(store, SyncUtils.GetDeviceId(), "bert")
        );
        game.ReadListFollow();
        TestServer.RunUntil(static () => DataStorage.IsOnline("bert"));
        Assert.Throws<WebSocketException>(() => ConnectFriend(server, "bert", "a guess about "));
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
        TestServer.RunUntil(static () => SocketManager.Instance.isLoggedIn);
        using TestClient bert = ConnectFriend(server, "bert");
        bert.Send(new SocialRequest(SocialDoor.Chat, tK: SyncUtils.GetDeviceId(), t: "Hello"));
        TestServer.RunUntil(static () => DataStorage.HasUnreadChats);
        TestShip.Run(2);
        int Waiting() => server.Find<Vantorix.Server.LetterBox>(SyncUtils.GetDeviceId())!.letters.Count;
        Assert.Equal(1, Waiting());
        UIPause.PauseActive();
        TestServer.RunUntil(() => Waiting() == 0);
    }

    /// <summary>With a full disk, or if the game has to restart, new messages are not saved.</summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 9)]
    public void Server_keeps_messages_that_the_game_cannot_save(bool isDiskFull, int letters)
    {
        using TestServer server = new();
        string folder = TestProfile.CreatePlayer();
        string id = SyncUtils.GetDeviceId();
        MGEncryptedData.OpenWithoutBoot();
        server.RunInTurn<Vantorix.Server.Store>(store =>
        {
            Vantorix.Server.LetterBox box = new();
            for (int i = 1; i <= letters; i++)
                box.Add(new(SocialDoor.Message, "Hello", "bert", i, "Bert", 1));
            store.Put(id, box);
        });
        if (isDiskFull)
            File.WriteAllText(folder, "a file in the folder's place");
        else
            MGEncryptedData.canWriteToDisk = false;
        server.Connect();
        _ = SocketManager.Instance;
        TestServer.RunUntil(() =>
            DataStorage.ChatWith("bert")?.Messages.Count == letters && Prefs.CannotSave == isDiskFull
        );
        TestShip.Run(2);
        bool isHeard = false;
        SocketManager.Instance.ReadBlocked(_ => isHeard = true);
        TestServer.RunUntil(() => isHeard);
        Assert.Equal(letters, server.Find<Vantorix.Server.LetterBox>(id)!.letters.Count);
    }

    [Fact]
    public void Stranger_whose_match_invitation_was_declined_has_to_wait_before_the_next_one()
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        SocketManager game = SocketManager.Instance;
        List<string> heard = [];
        game.eventInvitePvP.Add(asked => heard.Add($"{asked.oK} {asked.terms!.bet}"));
        game.eventInvitationOver.Add(over => heard.Add($"{over.oK} {over.why}"));
        TestServer.RunUntil(() => game.isLoggedIn);
        using TestClient stranger = ConnectFriend(server, "stranger"),
            friend = ConnectFriend(server, "friend");
        friend.Send(new SocialRequest(SocialDoor.Follow, oId: SyncUtils.GetDeviceId()));
        TestServer.RunUntil(static () => DataStorage.IsOnline("friend"));
        void Ask(TestClient visitor, int bet, string hears)
        {
            visitor.Send(
                new SocialRequest(
                    SocialDoor.InvitePvP,
                    oK: SyncUtils.GetDeviceId(),
                    r: "1",
                    terms: new(PVPType.PvPSocketInvite, bet)
                )
            );
            TestServer.RunUntil(() => heard.LastOrDefault() == hears);
        }

        // The stranger replaces the invitation by one with another bet. Nobody has declined it.
        Ask(stranger, 3000, "stranger 3000");
        stranger.Send(new SocialRequest(SocialDoor.DeclinePvP, oK: SyncUtils.GetDeviceId()));
        Ask(stranger, 1000, "stranger 1000");
        game.DeclinePvP("stranger");
        TestServer.RunUntil(() => heard[^1] == "stranger Declined");
        Ask(stranger, 0, "stranger Busy");
        Ask(friend, 0, "friend 0");
        game.DeclinePvP("friend");
        TestServer.RunUntil(() => heard[^1] == "friend Declined");

        // Players who send an invitation want a match, so strangers may invite them again. Declining one does not
        // withdraw the invitation that was sent.
        game.InvitePvP("friend", new(PVPType.PvPSocketInvite));
        friend.Receive<InvitePvPRes>(SocialDoor.Invited);
        Ask(stranger, 1000, "stranger 1000");
        game.DeclinePvP("stranger");
        friend.Send(new SocialRequest(SocialDoor.AcceptPvP, oK: SyncUtils.GetDeviceId()));
        TestServer.RunUntil(static () => MatchFlow.Current != null);
    }

    /// <summary>The start of another match closes all popups.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Closing_the_invitation_popup_withdraws_the_invitation(bool isCalledAway)
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        SyncDataUtil.SetNameUser("Anna");
        server.Connect();
        TestServer.RunUntil(static () => SocketManager.Instance.isLoggedIn);
        using TestClient friend = ConnectFriend(server, "friend");
        UIMatchInvite.Show(new UserDataSocket("friend", "Friend", 0));
        UIMatchInvite.Instance.ClickInvite();
        TestServer.RunUntil(static () => UIMatchInvite.Instance.txtWait.GameObject.ActiveSelf);
        friend.Receive<InvitePvPRes>(SocialDoor.Invited);
        if (isCalledAway)
            PopupManager.Instance.HideAllPopup();
        else
            PopupManager.Instance.SequenceHidePopup();
        TestServer.RunUntil(static () => !UIMatchInvite.hasInstance);
        Assert.Equal(InvitationEnd.Withdrawn, friend.Receive<InvitationOver>(SocialDoor.InvitationOver).why);
    }

    [Fact]
    public void Match_invitation_can_be_accepted_while_the_chat_is_open()
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        server.Connect();
        Scenes.Load("ChoseLevel");
        TestServer.RunUntil(static () => SocketManager.Instance.isLoggedIn);
        using TestClient friend = ConnectFriend(server, "friend");
        PopupChatSocket.Show(ChatTab.World);
        friend.Send(
            new SocialRequest(
                SocialDoor.InvitePvP,
                oK: SyncUtils.GetDeviceId(),
                r: "1",
                terms: new(PVPType.PvPSocketInvite)
            )
        );
        TestServer.RunUntil(static () => Wallet.IsChallengeVisible);
        TestServer.RunUntil(static () => GameObject.Find("TopBar/Challenge/Yes")!.Get<Button>()!.CanBeClicked(0));
    }

    [Fact]
    public void Accepting_another_invitation_withdraws_the_one_that_the_player_has_sent()
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        TestServer.RunUntil(static () => SocketManager.Instance.isLoggedIn);
        using TestClient asked = ConnectFriend(server, "asked");
        SocketManager.Instance.InvitePvP("asked", new(PVPType.PvPSocketInvite));
        asked.Receive<InvitePvPRes>(SocialDoor.Invited);
        SocketManager.Instance.AcceptPvPReq("another");
        Assert.Equal(InvitationEnd.Withdrawn, asked.Receive<InvitationOver>(SocialDoor.InvitationOver).why);
    }

    [Fact]
    public void Match_invitation_stays_when_the_screen_changes_and_disappears_with_the_connection()
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        server.Connect();
        Scenes.Load("ChoseLevel");
        TestServer.RunUntil(static () => SocketManager.Instance.isLoggedIn);
        using TestClient friend = ConnectFriend(server, "friend");
        friend.Send(
            new SocialRequest(
                SocialDoor.InvitePvP,
                oK: SyncUtils.GetDeviceId(),
                r: "1",
                terms: new(PVPType.PvPSocketInvite)
            )
        );
        TestServer.RunUntil(static () => Wallet.IsChallengeVisible);
        Scenes.Load("Upgrade");
        TestServer.RunUntil(static () => Scenes.Active == "Upgrade" && Wallet.IsChallengeVisible);
        server.Stop();
        TestServer.RunUntil(static () => !Wallet.IsChallenged);
        server.Resume();
    }

    [Fact]
    public void Message_explains_that_an_invitation_was_accepted_too_late()
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        TestServer.RunUntil(static () => SocketManager.Instance.isLoggedIn);
        SocketManager.Instance.AcceptPvPReq("friend", "Berta");
        TestServer.RunUntil(static () =>
            ToastManager.instance.textToast.Value == Localizer.Localize("duel_Gone", "Berta")
        );
    }

    [Fact]
    public void Chat_message_sent_over_a_dead_connection_is_marked_as_not_delivered()
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        TestServer.RunUntil(static () => SocketManager.Instance.isLoggedIn);
        server.Stop();
        DataStorage.BeginChat(new("bert", "Bert", 1));
        Assert.True(SocketManager.Instance.SendChat("bert", "Are you there?"));
        TestServer.RunUntil(static () => DataStorage.ChatWith("bert")!.Messages[0].c == SocialDoor.NotDelivered);
        server.Resume();
    }

    /// <summary>Otherwise, it would get the response to the next login, and the login would get none.</summary>
    [Fact]
    public void Pending_request_fails_when_the_connection_is_lost()
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        SocketManager game = SocketManager.Instance;
        TestServer.RunUntil(() => game.isLoggedIn);
        server.Stop();
        bool? follows = null;
        game.FollowUser("bert", success => follows = success);
        TestServer.RunUntil(() => !game.isLoggedIn);
        Assert.False(follows);
        server.Resume();
    }

    [Fact]
    public void Chats_of_a_guest_move_to_the_new_account_and_are_hidden_from_other_players()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        void Become(string id, bool isSame = false)
        {
            string before = GAMESTATE.user_id;
            GAMESTATE.user_id = id;
            DataStorage.ChangePlayer(before, isSame);
        }
        Become("guest");
        PrivateChat chat = DataStorage.BeginChat(new("bert", "Bert", 1));
        chat.Add(new(SocialDoor.Message, "Hello", "guest", 1, "", 0));
        DataStorage.SaveChats();

        Become("account", isSame: true);
        Become("sister");
        Assert.Empty(DataStorage.chats);
        DataStorage.SaveChats();
        Become("guest");
        Assert.Empty(DataStorage.chats);
        Become("account");
        Assert.Equal(
            ("Hello", "account"),
            Assert.Single(DataStorage.ChatWith("bert")!.Messages) is var line ? (line.t, line.fK) : default
        );
    }

    [Fact]
    public void Unread_chat_is_kept_however_many_newer_ones_there_are()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        const int Lines = 40;
        for (int i = 0; i < 200; i++)
        {
            PrivateChat chat = DataStorage.BeginChat(new($"pilot{i}", $"Pilot {i}", 0));
            for (int line = 0; line < Lines; line++)
                chat.Add(new(SocialDoor.Message, $"{line}", chat.User.k, line, "", 0));
            chat.IsUnread = i == 0;
        }
        DataStorage.SaveChats();
        DataStorage.chats.Clear();
        DataStorage.LoadChats();
        Assert.Equal(Lines, DataStorage.ChatWith("pilot0")?.Messages.Count);

        PopupChatSocket.Show(ChatTab.Friends);
        Assert.Contains(
            PopupChatSocket.Instance.heads.GetAllInChildren<UIChatHeadItem>(),
            static head => head.nickNameText.Value == "Pilot 0"
        );
    }

    [Fact]
    public void Chat_with_a_friend_is_kept_however_many_newer_ones_there_are()
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        TestServer.RunUntil(static () => SocketManager.Instance.isLoggedIn);
        using TestClient bert = ConnectFriend(server, "bert");
        DataStorage.BeginChat(new("bert", "Bert", 0)).Add(new(SocialDoor.Message, "Hello", "bert", 1, "Bert", 0));
        SocketManager.Instance.FollowUser("bert", static _ => { });
        TestServer.RunUntil(static () => DataStorage.followed.Count == 1);
        for (int i = 0; i < 200; i++)
            DataStorage
                .BeginChat(new($"pilot{i}", $"Pilot {i}", 0))
                .Add(new(SocialDoor.Message, "Hello", $"pilot{i}", 1, "", 0));
        DataStorage.SaveChats();
        DataStorage.chats.Clear();
        DataStorage.LoadChats();
        Assert.Equal("Hello", DataStorage.ChatWith("bert")?.Messages[0].t);
    }

    /// <summary>The player is notified of it, and other devices keep it as unread.</summary>
    [Fact]
    public void Message_in_an_open_chat_stays_unread_while_the_game_is_in_the_background()
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        server.Connect();
        TestServer.RunUntil(static () => SocketManager.Instance.isLoggedIn);
        using TestClient bert = ConnectFriend(server, "bert");
        PopupChatSocket.Show(new UserDataSocket("bert", "bert", 3));
        World.Tick();
        World.SetPaused(true);
        bert.Send(new SocialRequest(SocialDoor.Chat, tK: SyncUtils.GetDeviceId(), t: "Hello"));
        TestServer.RunUntil(static () => DataStorage.ChatWith("bert") != null);
        Assert.True(DataStorage.HasUnreadChats);
        World.SetPaused(false);
        Assert.False(DataStorage.HasUnreadChats);
    }

    [Fact]
    public void Message_that_was_read_in_an_open_chat_causes_no_red_dot()
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        DecodeData.Set(SaveKeys.LEVEL, 20);
        // Prevents the gift of a first visit from covering the button.
        MGEncryptedData.SetInt(MatchHub.WelcomeKey, 1);
        server.Connect();
        Scenes.Load("EndLessChose");
        TestServer.RunUntil(static () => SocketManager.Instance.isLoggedIn);
        using TestClient bert = ConnectFriend(server, "bert");
        PopupChatSocket.Show(new UserDataSocket("bert", "bert", 3));
        TestShip.Run(1);
        bert.Send(new SocialRequest(SocialDoor.Chat, tK: SyncUtils.GetDeviceId(), t: "Hello"));
        TestServer.RunUntil(static () => DataStorage.ChatWith("bert")?.Messages.Count > 0);
        PopupChatSocket.Instance.Hide();
        TestShip.Run(1);
        Assert.Equal(
            (false, false),
            (DataStorage.HasUnreadChats, GameObject.FindFirst<ChatButton>()!.notice.ActiveSelf)
        );
    }

    [Fact]
    public void Search_field_is_focused_again_after_a_name_was_not_found()
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        server.Connect();
        TestServer.RunUntil(static () => SocketManager.Instance.isLoggedIn);
        PopupChatSocket.Show(ChatTab.Search);
        TestShip.Run(1);
        InputField name = GameObject.FindFirst<SearchPage>()!.inputNameUser;
        ScriptedInput hand = new();
        Input.Backend = hand;
        name.FocusAndSelect();
        hand.Type("Nobdy");
        hand.PressKey(Key.Enter);
        hand.Play();
        TestServer.RunUntil(() => name.IsFocused);
        hand.Type("Nobody");
        hand.Play();
        Assert.Equal("Nobody", name.Value);
    }

    [Fact]
    public void Late_response_to_a_search_is_not_shown_as_the_result_of_the_next_one()
    {
        using TestServer server = new();
        using NetworkProxy line = new(server.Address);
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        ServerLink.Open(line.Address);
        TestServer.RunUntil(static () => SocketManager.Instance.isLoggedIn);
        using TestClient anna = ConnectFriend(server, "anna"),
            bert = ConnectFriend(server, "bert");
        TestServer.Run(0.1f);
        bool isGivenUp = false;
        List<UserDataSocket>? found = null;
        line.HoldNext();
        SocketManager.Instance.SearchUser("anna", users => isGivenUp = users == null);
        TestServer.RunUntil(() => isGivenUp);
        SocketManager.Instance.SearchUser("bert", users => found = users);
        line.ReleaseResponse();
        TestServer.RunUntil(() => found != null);
        Assert.Equal("bert", Assert.Single(found!).k);
    }

    /// <summary>The server could not process it.</summary>
    [Fact]
    public void Searches_are_answered_again_after_the_server_has_dropped_one()
    {
        using TestServer server = new();
        server.Store("carl", new Server.FriendBook { name = null! });
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        TestServer.RunUntil(static () => SocketManager.Instance.isLoggedIn);
        using TestClient anna = ConnectFriend(server, "anna");
        List<List<UserDataSocket>?> answers = [];
        void Search()
        {
            int before = answers.Count;
            SocketManager.Instance.SearchUser("anna", answers.Add);
            TestServer.RunUntil(() => answers.Count > before);
        }
        Search();
        Assert.Null(answers[0]);
        using TestClient carl = ConnectFriend(server, "carl");
        Search();
        Search();
        Assert.NotNull(answers[^1]);
    }

    [Fact]
    public void Map_receives_the_campaign_levels_of_followed_players()
    {
        using TestServer server = new();
        foreach ((string name, int level) in new[] { ("anna", 3), ("bert", 7), ("carl", 9) })
            server.Ask<UpdateLeaderboardResponse>(
                name,
                new UpdateLeaderboardRequest
                {
                    score = new UserScore { n = name, c = level },
                }
            );
        using TestClient bert = ConnectFriend(server, "bert"),
            anna = ConnectFriend(server, "anna");
        anna.Send(new SocialRequest(SocialDoor.Follow, oId: "bert"));
        Assert.Contains("\"s\":0", anna.Receive());

        UserScore friend = Assert.Single(
            server.Ask<QueryLeaderboardResponse>("anna", new QueryLeaderboardFriendRequest()).records
        );
        Assert.Equal(("bert", 7), (friend.k, friend.c));
    }

    [Fact]
    public void Chat_is_not_shown_as_empty_before_the_server_has_sent_its_messages()
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        TestServer.RunUntil(static () => SocketManager.Instance.isLoggedIn);
        PopupChatSocket.Show(ChatTab.World);
        TestServer.RunUntil(static () =>
        {
            bool isTold = PublicChat.World.IsLoaded;
            Assert.True(
                isTold
                    || !GameObject
                        .FindAll<UIChatChannel>()
                        .Any(static talk => talk.txtNotice.Value == Localizer.Localize("clan_talk_none"))
            );
            return isTold;
        });
    }

    [Fact]
    public void Clan_chat_reaches_all_members_and_nobody_else()
    {
        using TestServer server = new();
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        TestServer.RunUntil(() => SocketManager.Instance.isLoggedIn);
        server.AskClan<ClanBaseResponse>("anna", new CreateClanRequest { clan = new() { name = "Comets" } });
        int clan = server.AskClan<ReadClanInfoResponse>("anna", new ReadClanInfoRequest()).member.clanId;
        bool hasAsked = false;
        GameRequests.SendClanRequest(new AskJoinClanRequest { clanId = clan }, _ => hasAsked = true);
        TestServer.RunUntil(() => hasAsked);
        server.AskClan<ClanBaseResponse>(
            "anna",
            new ApproveJoinClanRequest { userId = SyncUtils.GetDeviceId(), accept = true }
        );

        using TestClient anna = ConnectFriend(server, "anna"),
            stranger = ConnectFriend(server, "stranger");
        stranger.Send(new SocialRequest(SocialDoor.ClanChat, t: "Let me in"));
        Assert.Equal(
            (SocialDoor.NotDelivered, "Let me in"),
            stranger.Receive<ChatReceipt>() is var lost ? (lost.c, lost.t) : default
        );
        stranger.Send(new SocialRequest(SocialDoor.ReadClanChat));
        Assert.Empty(stranger.Receive<ClanTalkRes>().ms);
        anna.Send(new SocialRequest(SocialDoor.ClanChat, t: "Welcome <b>all"));
        TestServer.RunUntil(static () => PublicChat.Clan.IsUnread);
        PublicChat.Clan.TrySend("Thank you");
        Assert.Equal(
            ["Welcome <b>all", "Thank you"],
            new[]
            {
                anna.Receive<ChatReceipt>(SocialDoor.ClanMessage).t,
                anna.Receive<ChatReceipt>(SocialDoor.ClanMessage).t,
            }
        );
        TestServer.RunUntil(static () => PublicChat.Clan.Lines.Count == 2);
        PublicChat.Clan.Receive(PublicChat.Clan.Lines[1..]);
        Assert.Equal(2, PublicChat.Clan.Lines.Count);

        // On any screen, the game is told when the player has been accepted into a clan or removed from it.
        Assert.Equal("Comets", OwnClan.Name);
        server.AskClan<ClanBaseResponse>("anna", new KickMemberRequest { kickUserId = SyncUtils.GetDeviceId() });
        TestServer.RunUntil(static () => OwnClan.Name == "");
        Assert.Empty(PublicChat.Clan.Lines);
        Assert.Equal(
            ["Comets"],
            Assert.Single(server.Find<Vantorix.Server.Mailbox>(SyncUtils.GetDeviceId())!.letters).values
        );
    }

    /// <summary>It would be saved, and the chats could never be opened again.</summary>
    [Fact]
    public void Message_from_a_player_without_a_name_is_ignored()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        using TestServer server = new();
        server.Store(
            SyncUtils.GetDeviceId(),
            new Server.LetterBox
            {
                letters =
                [
                    .. new[] { null!, "Bert" }.Select(
                        static (name, place) =>
                            new Server.LetterBox.KeptMessage
                            {
                                letter = new(SocialDoor.Message, "Hello", "bert" + place, 1 + place, name, 0),
                            }
                    ),
                ],
            }
        );
        server.Connect();
        _ = SocketManager.Instance;
        TestServer.RunUntil(static () => DataStorage.ChatWith("bert1") != null);
        Assert.Null(DataStorage.ChatWith("bert0"));
    }
}
