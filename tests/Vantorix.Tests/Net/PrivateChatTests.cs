/*
 * Sends private messages through a test server and checks what the game and the server keep of
 * them. The game itself takes part through the static SocialConnection and SocialData, while each
 * TestClient plays another person or a second device. Messages travel asynchronously, so the tests
 * trigger something, let TestServer.RunUntil wait for a visible result, and only then assert. The
 * tests about keeping chats save them, clear the list in memory and load again, or switch the
 * current player in between.
 */
namespace Vantorix.Tests;

/// <summary>Messages between two players, and how the game keeps them.</summary>
public sealed class PrivateChatTests : GameTest, IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so no test sees messages that
    /// another one left on its server.
    /// </summary>
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void Message_to_an_offline_player_is_delivered_at_his_next_login()
    {
        // Bert has to connect once so that the server knows him, and must be gone before the
        // message is sent. Otherwise it would be refused or delivered directly instead of being
        // kept.
        server.ConnectFriend("bert").CloseAndWait();
        server.LogIn();
        SocialConnection.Instance.SendPrivateMessage("bert", "See you <3");
        // While no box is stored for Bert, the left side is null and the comparison false, so the
        // wait goes on. Without it, Bert could be back before the message had reached the server.
        TestServer.RunUntil(() => server.Find<Server.PendingMessages>("bert")?.Messages.Count == 1);
        Assert.Equal(
            "See you <3",
            server.ConnectFriend("bert").Receive<ChatMessage>(SocialProtocol.PrivateMessage).Text
        );
    }

    /// <summary>There is no such player, or the connection is dead.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Message_that_cannot_be_delivered_is_marked(bool isServerAway)
    {
        server.LogIn();
        if (isServerAway)
            server.Stop();
        // The chat is begun beforehand, so FindChat below finds one from the first check on.
        SocialData.GetOrBeginChat(new("bert", "Bert", 1));
        // True is expected in both cases: the result does not tell whether the message was
        // delivered. The failure shows later, in the Code of the message in the chat.
        Assert.True(SocialConnection.Instance.SendPrivateMessage("bert", "Are you there?"));
        TestServer.RunUntil(static () => SocialData.FindChat("bert")!.Messages[0].Code == SocialProtocol.NotDelivered);
        if (isServerAway)
            server.Resume();
    }

    [Fact]
    public void Sent_message_appears_on_other_devices_of_the_player()
    {
        server.ConnectFriend("bert");
        TestClient phone = server.ConnectFriend("anna", device: "phone");
        // Both devices log in as the same player. The copy for the second one comes as OwnMessage,
        // so it can be told apart from a message that somebody else wrote.
        TestClient desk = server.ConnectFriend("anna", device: "desk");
        phone.SendPrivateMessage("bert", "Good luck!");
        Assert.Equal("Good luck!", desk.Receive<ChatMessage>(SocialProtocol.OwnMessage).Text);
    }

    /// <summary>
    /// Nothing is saved during the action of a battle, so a power failure would lose everything received since.
    /// </summary>
    [Fact]
    public void Server_keeps_a_message_until_the_game_has_saved_it_to_disk()
    {
        // The battle has to be running before the message arrives, or the game could save it at
        // once.
        TestBattle.Begin(3);
        server.LogIn();
        TestClient bert = server.ConnectFriend("bert");
        bert.SendPrivateMessage(ServerIdentity.GetDeviceId(), "Hello");
        TestServer.RunUntil(static () => SocialData.HasUnreadChats);
        // Gives the game time in which it might save. The count must still be 1 afterwards,
        // although the message is already shown as unread.
        Run(2);
        // Looks the box up anew at each call, so the same function shows the count before and
        // after the pause.
        int Waiting() => server.Find<Server.PendingMessages>(ServerIdentity.GetDeviceId())!.Messages.Count;
        Assert.Equal(1, Waiting());
        // The pause is the only thing that changes between the two counts. It lets the game save,
        // and only then may the server drop its copy.
        PausePopup.PauseBattle();
        TestServer.RunUntil(() => Waiting() == 0);
    }

    /// <summary>With a full disk, or if the game has to restart, new messages are not saved.</summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 9)]
    public void Server_keeps_messages_that_the_game_cannot_save(bool isDiskFull, int letters)
    {
        string folder = TestProfile.CreateFolder();
        string id = ServerIdentity.GetDeviceId();
        SaveData.OpenWithoutBoot();
        // The messages are put into the store before the game connects, so they are already
        // waiting when it logs in.
        server.RunInTurn<Server.Store>(store =>
        {
            Server.PendingMessages box = new();
            // Apart from the number i, the messages are identical.
            for (int i = 1; i <= letters; i++)
                box.Add(new(SocialProtocol.PrivateMessage, "Hello", "bert", i, "Bert", 1));
            store.Put(id, box);
        });
        if (isDiskFull)
        {
            // A file with the folder's name makes writing below that path fail, as a full disk
            // would. Directory.Delete without the recursive option throws unless the folder is
            // empty, so this has to come before the game writes there.
            Directory.Delete(folder);
            File.WriteAllText(folder, "a file in the folder's place");
        }
        else
            SaveData.CanWriteToDisk = false;
        server.Connect();
        _ = SocialConnection.Instance;
        // Both parts must hold: the chat shows all messages, and CannotSave is true only for the
        // failing disk. Where saving is merely switched off, it must stay false.
        TestServer.RunUntil(() =>
            SocialData.FindChat("bert")?.Messages.Count == letters && SavedValues.CannotSave == isDiskFull
        );
        Run(2);
        // WebSocket messages keep their order, so a confirmation sent by mistake would reach the
        // server before this request. Once the answer is here, the count below can be relied on.
        bool isHeard = false;
        SocialConnection.Instance.RequestBlockedPlayers(_ => isHeard = true);
        TestServer.RunUntil(() => isHeard);
        Assert.Equal(letters, server.Find<Server.PendingMessages>(id)!.Messages.Count);
    }

    /// <summary>It would be saved, and the chats could never be opened again.</summary>
    [Fact]
    public void Message_from_a_player_without_a_name_is_ignored()
    {
        // Place 0 gives the sender "bert0" without a name, place 1 gives "bert1" with the name
        // "Bert".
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
        // The valid message stands second in the list. Waiting for it also shows that the bad one
        // before it did not stop the rest.
        TestServer.RunUntil(static () => SocialData.FindChat("bert1") != null);
        Assert.Null(SocialData.FindChat("bert0"));
        // Ignoring the message must not be silent: exactly one exception is expected, and it has
        // to name the missing property.
        Assert.Contains(nameof(ChatMessage.SenderName), Assert.Single(TakeExceptions()));
    }

    /// <summary>The player is notified of it, and other devices keep it as unread.</summary>
    [Fact]
    public void Message_in_an_open_chat_stays_unread_while_the_game_is_in_the_background()
    {
        server.LogIn();
        TestClient bert = server.ConnectFriend("bert");
        ChatPopup.ShowPrivateChat(new PlayerInfo("bert", "bert", 3));
        World.RunFrame();
        // The chat stays open, so only the background state can be the reason for the message to
        // count as unread.
        World.SetInBackground(true);
        bert.SendPrivateMessage(ServerIdentity.GetDeviceId(), "Hello");
        TestServer.RunUntil(static () => SocialData.FindChat("bert") != null);
        Assert.True(SocialData.HasUnreadChats);
        // Coming back to the foreground with the chat still open is enough to mark it as read.
        World.SetInBackground(false);
        Assert.False(SocialData.HasUnreadChats);
    }

    [Fact]
    public void Message_that_was_read_in_an_open_chat_causes_no_red_dot()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, 20);
        // Prevents the gift of a first visit from covering the button.
        SaveData.SetInt(MatchHub.WelcomeKey, 1);
        server.Connect();
        Scenes.Load("MatchHub");
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        TestClient bert = server.ConnectFriend("bert");
        // The chat must be open before the message arrives. If it were opened later, the test
        // would show only that opening a chat marks it as read.
        ChatPopup.ShowPrivateChat(new PlayerInfo("bert", "bert", 3));
        Run(1);
        bert.SendPrivateMessage(ServerIdentity.GetDeviceId(), "Hello");
        TestServer.RunUntil(static () => SocialData.FindChat("bert")?.Messages.Count > 0);
        // The popup is closed first and the game runs on, so a dot that appeared only after
        // closing would be noticed too.
        ChatPopup.Instance.Hide();
        Run(1);
        Assert.Equal(
            (false, false),
            (SocialData.HasUnreadChats, GameObject.FindFirst<ChatButton>()!.RedDot.IsActiveSelf)
        );
    }

    [Fact]
    public void Unread_chat_is_kept_however_many_newer_ones_there_are()
    {
        // With 200 chats of 40 lines each, 8000 messages are offered for saving. The only unread
        // chat is the one begun first, which a limit by age would drop first.
        const int Lines = 40;
        for (int i = 0; i < 200; i++)
        {
            PrivateChat chat = SocialData.GetOrBeginChat(new($"pilot{i}", $"Pilot {i}", 0));
            for (int line = 0; line < Lines; line++)
                chat.Add(new(SocialProtocol.PrivateMessage, $"{line}", chat.Partner.Id, line, "", 0));
            // Set after the lines have been added, so it holds whatever Add does to the flag.
            chat.IsUnread = i == 0;
        }
        SocialData.SaveChats();
        // With the list in memory emptied, whatever is found below must come from the saved data.
        SocialData.Chats.Clear();
        SocialData.LoadChats();
        // If the chat were lost, the comparison would fail with nulls instead of ending in a null
        // reference.
        Assert.Equal(
            (Lines, true),
            (SocialData.FindChat("pilot0")?.Messages.Count, SocialData.FindChat("pilot0")?.IsUnread)
        );

        ChatPopup.Show(ChatTab.Friends);
        Assert.Contains(
            ChatPopup.Instance.OpenChatTileContainer.GetAllInChildren<OpenChatTile>(),
            static head => head.NameText.Value == "Pilot 0"
        );
    }

    [Fact]
    public void Chat_with_a_friend_is_kept_however_many_newer_ones_there_are()
    {
        server.LogIn();
        TestClient bert = server.ConnectFriend("bert");
        // Bert's chat is begun before the 200 others and is not marked as unread here, so
        // following him is what should protect it.
        SocialData
            .GetOrBeginChat(new("bert", "Bert", 0))
            .Add(new(SocialProtocol.PrivateMessage, "Hello", "bert", 1, "Bert", 0));
        SocialConnection.Instance.Follow("bert", static _ => { });
        // The server has to confirm the follow first, because SaveChats can only spare friends who
        // are already in this list.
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

    [Fact]
    public void Chats_of_a_guest_move_to_the_new_account_and_are_hidden_from_other_players()
    {
        void Become(string id, bool isSame = false)
        {
            // Has to be read before SetLoginId replaces it, since SwitchChatsToCurrentPlayer needs
            // to know whose chats are in memory.
            string before = CurrentPlayer.LoginId;
            SaveData.SetLoginId(id);
            PlayerSession.PlayerId = id;
            SocialData.SwitchChatsToCurrentPlayer(before, isSame);
        }
        Become("guest");
        PrivateChat chat = SocialData.GetOrBeginChat(new("bert", "Bert", 1));
        chat.Add(new(SocialProtocol.PrivateMessage, "Hello", "guest", 1, "", 0));
        SocialData.SaveChats();

        // This is the only switch that declares both ids to be the same person, so the guest's
        // chats pass to the account.
        Become("account", isSame: true);
        // The three lists are filled by hand, so the switch to another player has something to
        // empty.
        SocialData.FollowedPlayers.Add(chat.Partner);
        SocialData.OnlineFriends.Add(chat.Partner);
        SocialData.FollowRequests.Add(chat.Partner);
        Become("sister");
        Assert.Empty(SocialData.Chats);
        Assert.Empty(SocialData.FollowedPlayers.Concat(SocialData.OnlineFriends).Concat(SocialData.FollowRequests));
        // Saving the empty list of the sister must not overwrite the chats of the account, which
        // are looked up again at the end.
        SocialData.SaveChats();
        Become("guest");
        // The chats were moved, not copied: the guest id has none left.
        Assert.Empty(SocialData.Chats);
        Become("account");
        // The pattern "is var line" matches anything and only names the single message. Its sender
        // was "guest" and must now be "account", or the player's own lines would seem to come from
        // a stranger.
        Assert.Equal(
            ("Hello", "account"),
            Assert.Single(SocialData.FindChat("bert")!.Messages) is var line ? (line.Text, line.SenderId) : default
        );
    }
}
