/*
 * Checks chat, follows, mailboxes, player reports, the pace of writing and the lookup of
 * countries. Tests with a TestServer connect players, or several devices of one player, as
 * TestClient, send requests and compare the answers and the records that the server stored.
 * Messages are received in the order in which they arrive, so the order of sending and receiving
 * is part of what is checked. PendingMessages, FriendRecord and ChatLimiter are also tested
 * directly, without a server. Tests of the player's own game log in and run it until the expected
 * state is reached.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

public class ChatChannelTests : GameTest
{
    [Fact]
    public void Message_reaches_every_device_of_a_player_and_is_stored_until_all_have_received_it()
    {
        using TestServer server = new();
        TestClient phone = server.ConnectFriend("bert", "", "phone");
        TestClient anna = server.ConnectFriend("anna", "Anna");
        anna.Follow("bert");
        // Following is answered by a result and then by the status of the followed player. Bert is
        // online because his phone is already connected.
        Assert.Equal((0, true), (anna.Receive<SocialResult>().Status, anna.Receive<FriendStatusMessage>().IsOnline));

        Assert.Equal("Anna", phone.Receive<FriendStatusMessage>(SocialProtocol.Followed).Name);

        // A new name is sent to the player's friends at once. A second device that does not know the name yet must not
        // erase it.
        phone.Send(new SocialRequest(SocialProtocol.Login, PlayerName: "Bert", AvatarOrInBattle: 3));
        Assert.Equal(0, phone.Receive<SocialResult>().Status);
        Assert.Equal(
            new FriendStatusMessage(SocialProtocol.FriendStatus, "bert", "Bert", 3, true),
            anna.Receive<FriendStatusMessage>()
        );
        TestClient desk = server.ConnectFriend("bert", "", "desk");
        anna.SendPrivateMessage("bert", "I <3 you, 5>4");
        ChatMessage letter = phone.Receive<ChatMessage>();
        // Whole messages are compared, so both devices must get the same time too. Confirm sends
        // that time back to tell the server which message has arrived.
        Assert.Equal(("I <3 you, 5>4", "Anna", letter), (letter.Text, letter.SenderName, desk.Receive<ChatMessage>()));

        // Only the phone has confirmed the message, so the desktop receives it again, together with what was written on
        // the phone in the meantime.
        void Confirm(TestClient device, ChatMessage kept) =>
            device.Send(new SocialRequest(SocialProtocol.ConfirmMessage, PartnerId: "anna", Detail: $"{kept.Time}"));
        desk.Dispose();
        Confirm(phone, letter);
        phone.SendPrivateMessage("anna", "Me too");
        Assert.Equal("Me too", anna.Receive<ChatMessage>().Text);
        using (TestClient later = server.ConnectFriend("bert", "Bert", "desk"))
        {
            Assert.Equal(letter, later.Receive<ChatMessage>());
            ChatMessage own = later.Receive<ChatMessage>();
            // In the copy of a message that Bert wrote on another device, the sender fields name
            // his partner Anna, which tells this device whose chat it belongs to.
            Assert.Equal(
                (SocialProtocol.OwnMessage, "Me too", "anna", "Anna"),
                (own.Code, own.Text, own.SenderId, own.SenderName)
            );
            // The phone needs neither message any more, but both stay until the desktop has
            // confirmed them as well. Confirmations are handled on the server's side, so the test
            // waits for the box to become empty.
            Assert.Equal(2, server.Find<PendingMessages>("bert")!.Messages.Count);
            Confirm(later, letter);
            Confirm(later, own);
            TestServer.RunUntil(() => server.Find<PendingMessages>("bert")!.Messages.Count == 0);
        }

        // One device is still connected, so Bert stays online. The next status that Anna receives is that he has gone
        // offline.
        anna.Send(new SocialRequest(SocialProtocol.ReadFollows));
        Assert.Equal(
            new PlayerInfo("bert", "Bert", 3, true),
            Assert.Single(anna.Receive<FollowListsMessage>().FollowedPlayers)
        );
        phone.Dispose();
        Assert.False(anna.Receive<FriendStatusMessage>().IsOnline);
        anna.Send(new SocialRequest(SocialProtocol.ReadFollows));
        Assert.Equal(
            new PlayerInfo("bert", "Bert", 3),
            Assert.Single(anna.Receive<FollowListsMessage>().FollowedPlayers)
        );
    }

    [Fact]
    public void Chat_read_on_one_device_is_marked_as_read_on_all_devices()
    {
        using TestServer server = new();
        // The tablet connects once so that the server knows it, then leaves. Messages that come
        // while it is away have to be kept for it.
        server.ConnectFriend("bert", "Bert", "tablet").CloseAndWait();
        TestClient phone = server.ConnectFriend("bert", "Bert", "phone");
        TestClient desk = server.ConnectFriend("bert", "Bert", "desk");
        TestClient anna = server.ConnectFriend("anna", "Anna");
        anna.SendPrivateMessage("bert", "Hello");
        ChatMessage letter = phone.Receive<ChatMessage>(SocialProtocol.PrivateMessage);
        phone.Send(new SocialRequest(SocialProtocol.MarkChatRead, PartnerId: "anna", Detail: $"{letter.Time}"));
        Assert.Equal(
            ("anna", letter.Time),
            desk.Receive<ChatMessage>(SocialProtocol.ChatReadElsewhere) is var read
                ? (read.SenderId, read.Time)
                : default
        );
        TestClient tablet = server.ConnectFriend("bert", "Bert", "tablet");
        // The tablet gets the letter first and the read mark after it. The mark repeats the
        // letter, including its time, with another code and no text.
        Assert.Equal(
            [letter, letter with { Code = SocialProtocol.ChatReadElsewhere, Text = "" }],
            new[] { tablet.Receive<ChatMessage>(), tablet.Receive<ChatMessage>() }
        );
    }

    [Fact]
    public void Messages_to_a_large_number_of_strangers_are_refused_and_the_sender_is_told()
    {
        using TestServer server = new();
        TestClient anna = server.ConnectFriend("anna", "Anna");
        const int Players = 60;
        // The receivers are stored as existing players, so that a refusal is not due to an unknown
        // name.
        for (int i = 0; i < Players; i++)
            server.Store($"player{i}", new FriendRecord { Name = "Bert" });
        for (int i = 0; i < Players; i++)
            anna.SendPrivateMessage($"player{i}", "Buy gold!");
        // Waits for 20 refusals of 60 messages. The exact limit stays open, as long as no more
        // than 40 messages get through.
        for (int i = 0; i < Players / 3; i++)
            anna.Receive<ChatMessage>(SocialProtocol.NotDelivered);
    }

    /// <summary>
    /// Direction marks, zero-width characters and blank fillers disappear, and a text made only of
    /// them becomes empty. Joiners inside an emoji and the vowel and tone signs of other scripts
    /// stay. Of the seven accents on the Z, the first four are kept.
    /// </summary>
    [Theory]
    [InlineData("I <3 you, 5>4", "I <3 you, 5>4")]
    [InlineData("a\u202Eb\u200B\U000E0041c\n", "abc")]
    [InlineData("\u3164 \u2800", "")]
    [InlineData("\uFE0F \u200D\uFE0F", "")]
    [InlineData("กี่ שָּׁ مُّ é 👩‍🚀 ❤️", "กี่ שָּׁ مُّ é 👩‍🚀 ❤️")]
    [InlineData("Z\u0300\u0301\u0302\u0303\u0304\u0305\u0306!", "Z\u0300\u0301\u0302\u0303!")]
    public void Chat_text_loses_only_invisible_characters_and_excessive_accents(string typed, string said) =>
        Assert.Equal(said, PlayerCards.CleanMessage(typed, 100));

    [Fact]
    public void Text_that_fits_into_an_input_field_is_never_cut_even_with_combining_characters()
    {
        using TestServer server = new();
        TextEditor field = new() { MaxLength = SendFeedbackRequest.MaxLength };
        // This Thai word contains combining signs, so its length depends on whether code units or
        // visible characters are counted. The field, both cleaning methods and the server must
        // agree, or text that the field accepted would be cut or refused later.
        field.Insert(string.Concat(Enumerable.Repeat("ที่นี่", 200)));
        Assert.Equal(field.Value, PlayerCards.CleanMessage(field.Value, field.MaxLength));
        Assert.Equal(field.Value, PlayerCards.CleanName(field.Value, field.MaxLength));
        Assert.Equal(
            ReplyStatus.Ok,
            server.Ask<SendFeedbackResponse>("anna", new SendFeedbackRequest { Text = field.Value }).Status
        );
    }

    [Fact]
    public void Messages_of_a_blocked_player_are_dropped_without_telling_the_sender()
    {
        using TestServer server = new();
        TestClient anna = server.ConnectFriend("anna", "Anna");
        TestClient bert = server.ConnectFriend("bert", "Bert");
        TestClient carl = server.ConnectFriend("carl", "Carl");
        server.AskClan("bert", new BlockMailSenderRequest { SenderId = "anna" });
        anna.SendPrivateMessage("bert", "Hey!");
        // This request serves as a marker. If Anna had been told about the dropped message, that
        // notice would arrive before the follow lists.
        anna.Send(new SocialRequest(SocialProtocol.ReadFollows));
        Assert.Equal(SocialProtocol.FollowLists, anna.Receive<FollowListsMessage>().Code);
        // Carl writes after Anna, yet his message is the first that Bert receives, so hers was
        // dropped and not merely delayed.
        carl.SendPrivateMessage("bert", "Hello");
        Assert.Equal("Carl", bert.Receive<ChatMessage>().SenderName);

        bert.Follow("anna");
        Assert.Equal(0, bert.Receive<SocialResult>().Status);
        // Following Anna has also taken her off the list of senders whom Bert blocks.
        Assert.Empty(server.Find<Mailbox>("bert")!.BlockedSenderIds);
    }

    [Fact]
    public void World_chat_is_sent_only_to_players_who_have_it_open_and_hides_players_they_blocked()
    {
        using TestServer server = new();
        TestClient anna = server.ConnectFriend("anna", "Anna");
        TestClient bert = server.ConnectFriend("bert", "Bert");
        TestClient carl = server.ConnectFriend("carl", "Carl");
        TestClient dora = server.ConnectFriend("dora", "Dora");
        // Reading the world chat also opens it for the player, who from then on receives new
        // messages without asking. Lines of simulated players are left out, because they would
        // disturb the expected counts.
        List<ChatMessage> Look(TestClient player)
        {
            player.Send(new SocialRequest(SocialProtocol.ReadWorldChat));
            return player
                .Receive<ChatHistoryMessage>()
                .Messages.FindAll(static line => !SimulatedPlayer.IsSimulated(line.SenderId));
        }
        void Say(TestClient player, string words) =>
            player.Send(new SocialRequest(SocialProtocol.SendWorldMessage, Text: words));

        // Bert and Dora have to look before anybody writes, otherwise they would not be sent the
        // messages below.
        Assert.Empty(Look(bert));
        Assert.Empty(Look(dora));
        server.AskClan("dora", new BlockMailSenderRequest { SenderId = "anna" });
        Say(anna, "I <3 this");
        Assert.Equal(
            ("I <3 this", "Anna"),
            bert.Receive<ChatHistoryMessage>().Messages[0] is var line ? (line.Text, line.SenderName) : default
        );
        Say(carl, "Me too");
        Assert.Equal("Me too", bert.Receive<ChatHistoryMessage>().Messages[0].Text);
        // The first message that Dora receives is Carl's, so Anna's was not sent to her.
        Assert.Equal("Me too", dora.Receive<ChatHistoryMessage>().Messages[0].Text);
        Assert.Equal(["Me too"], Look(dora).Select(static said => said.Text));
        // Carl has not opened the world chat before, so these are the first messages that he receives.
        Assert.Equal(["I <3 this", "Me too"], Look(carl).Select(static said => said.Text));

        // Dora unblocks Anna.
        dora.Send(new SocialRequest(SocialProtocol.ReadBlockedPlayers));
        Assert.Equal("Anna", Assert.Single(dora.Receive<PlayersFoundMessage>().Players).Name);
        dora.Send(new SocialRequest(SocialProtocol.Unblock, OtherPlayerId: "anna"));
        // Anna's earlier line is visible again. Blocking hides messages from the reader and does
        // not remove them from the stored chat.
        Assert.Equal(2, Look(dora).Count);
    }

    /// <summary>
    /// Text typed by a player is shown as typed. Messages that the server writes for a player are text keys, which each
    /// client shows in its own language.
    /// </summary>
    [Fact]
    public void Only_the_server_can_send_messages_that_refer_to_translated_texts()
    {
        using TestServer server = new();
        int clan = server.JoinClan("anna", "bert");
        // Messages from the time before text keys were marked.
        server.Store(
            ClanRegistry.GetKey(clan),
            new ChannelHistory
            {
                Messages =
                [
                    new(SocialProtocol.ClanMessage, "clan_says_gave_5", "bert", 1, "Bert", 0),
                    new(SocialProtocol.ClanMessage, "Hello", "bert", 2, "Bert", 0),
                    new(SocialProtocol.ClanMessage, "clan_says_rare_1", "bert", 3, "Bert", 0),
                ],
            }
        );
        // A withdrawn request for help removes its own message, and none that was sent to others.
        server.AskClan("anna", new AskClanAidRequest { Item = ClanAidType.ChestEpic });
        server.AskClan("anna", new WithdrawClanAidRequest());

        TestClient anna = server.ConnectFriend("anna", "Anna");
        // Anna types exactly what a text key looks like. It must stay plain text, or players could
        // make other clients show translated messages of the server.
        anna.Send(new SocialRequest(SocialProtocol.SendClanMessage, Text: "clan_says_wish 1"));
        Assert.False(anna.Receive<ChatMessage>(SocialProtocol.ClanMessage).HasTextKey);
        server.AskClan("anna", new AskClanAidRequest { Item = ClanAidType.Gold2000 });
        // Bert has to read the open requests to learn the id that his gift refers to. Single would
        // fail here if the withdrawn request were still among them.
        server.AskClan(
            "bert",
            new GiveClanAidRequest { AidId = server.AskClan("bert", new ReadClanAidRequest()).AskedItems.Single().Id }
        );
        Assert.Equal("bert", server.AskClan("anna", new ReadClanAidRequest()).AskedItems.Single().GiverName);

        anna.Send(new SocialRequest(SocialProtocol.ReadClanChat));
        // The old messages were stored without a mark, and those that are keys are now recognized,
        // while "Hello" stays text. Between them and Anna's typed line there is no trace of the
        // withdrawn request. Her typed "clan_says_wish 1" and the server's "clan_says_wish 5"
        // differ only in the mark and the number.
        Assert.Equal(
            [
                ("clan_says_gave_5", true),
                ("Hello", false),
                ("clan_says_rare_1", true),
                ("clan_says_wish 1", false),
                ("clan_says_wish 5", true),
                ("clan_says_gift 5 Anna", true),
            ],
            anna.Receive<ChatHistoryMessage>(SocialProtocol.ClanChatHistory)
                .Messages.Select(static line => (line.Text, line.HasTextKey))
        );
    }

    [Fact]
    public void Player_report_separates_messages_known_to_the_server_from_those_only_quoted()
    {
        using TestServer server = new();
        foreach (string name in new[] { "anna", "bert" })
            server.SetCard(name, new() { Name = name });
        TestClient bert = server.ConnectFriend("bert", "Bert");
        bert.Send(new SocialRequest(SocialProtocol.SendWorldMessage, Text: "You are all bad"));
        // The report is compared with the stored world chat, so Bert's message has to be there
        // before Anna reports him.
        TestServer.WaitUntil(() => server.Find<ChannelHistory>(ChatChannels.World) != null);
        ReportedMessage Told(string by, string words) => new() { SenderId = by, Text = words };
        // Anna does not quote the public message, which the server has to find by itself. The line
        // by Carl is left out of the report, because only Bert is reported.
        server.Ask<ReportPlayerResponse>(
            "anna",
            new ReportPlayerRequest
            {
                ReportedPlayerId = "bert",
                ReasonFlags = [0, 0, 1, 0],
                ChatMessages = [Told("bert", "And you too"), Told("carl", "He has nothing to do with it")],
            }
        );

        // The key names the reported player first and the one who reports second.
        AbuseReport kept = server.Find<AbuseReport>("bert/anna")!;
        Assert.Equal(
            ("You are all bad", "And you too"),
            (Assert.Single(kept.PublicMessages).Text, Assert.Single(kept.PrivateMessages).Text)
        );
    }

    [Fact]
    public void Long_chat_keeps_its_newest_messages()
    {
        using TestServer server = new();
        string[] texts = [.. Enumerable.Range(1, 100).Select(static number => $"{number}")];
        server.RunInTurn<ChatChannels>(chats =>
        {
            foreach (string text in texts)
                chats.Post(ChatChannels.World, new("anna", "Anna", 1), text);
        });
        List<ChatMessage> kept = server.Find<ChannelHistory>(ChatChannels.World)!.Messages;
        // The range counts from the end, so this checks the number of messages kept, that they are
        // the newest ones and that they are still in the order of writing.
        Assert.Equal(texts[^ChatChannels.MaxMessages..], kept.Select(static message => message.Text));
    }

    [Fact]
    public void Device_that_never_returns_does_not_fill_up_the_mailbox()
    {
        PendingMessages box = new();
        box.ConnectDevice("phone", 1);
        box.ConnectDevice("lost", 1);
        for (int i = 0; i < 100; i++)
        {
            // The phone confirms each message, but the lost device confirms none. There must be
            // room in every round all the same.
            Assert.True(box.HasRoomFor("anna", isFollowed: true));
            ChatMessage letter = box.Add(new(SocialProtocol.PrivateMessage, "Hello", "anna", 7, "Anna", 1));
            Assert.True(box.ConfirmReceived("phone", "anna", $"{letter.Time}"));
        }
        // Something is still kept for the lost device, but far less than the 100 messages that
        // were sent.
        Assert.InRange(box.Messages.Count, 1, 50);
        // The phone has confirmed everything, so nothing waits for it. The lost device was last
        // seen at 1 and is given up by 40, which leaves no reason to keep the rest.
        Assert.Empty(box.ConnectDevice("phone", 40));
        Assert.Empty(box.Messages);
    }

    /// <summary>Some of them are stored where an older server kept them.</summary>
    [Fact]
    public void Player_receives_all_waiting_messages_however_many_there_are()
    {
        using TestServer server = new();
        ChatMessage[] letters =
        [
            .. Enumerable
                .Range(1, 60)
                .Select(static i => new ChatMessage(
                    SocialProtocol.PrivateMessage,
                    $"Letter {i}",
                    $"friend{i % 10}",
                    i,
                    "",
                    1
                )),
        ];
        PendingMessages box = new();
        // The letters are split between the two places: 31 to 60 go into the mailbox and 1 to 30
        // into the old messages of the friend record. Both have to be delivered.
        foreach (ChatMessage letter in letters[30..])
            box.Add(letter);
        server.Store("bert", box);
        server.Store("bert", new FriendRecord { Name = "Bert", OldMessages = [.. letters[..30]] });
        TestClient bert = server.ConnectFriend("bert", "Bert");
        // Receives once for each letter and sorts both sides, so all 60 must arrive but may come
        // in any order.
        Assert.Equal(
            letters.Select(static letter => letter.Text).Order(),
            letters.Select(_ => bert.Receive<ChatMessage>().Text).Order()
        );
    }

    [Fact]
    public void Messages_from_many_strangers_leave_room_for_those_from_friends()
    {
        PendingMessages box = new();
        for (int name = 0; name < 100; name++)
        {
            // A message is added only if there is room for its sender, so the strangers fill the
            // box as far as they are allowed to.
            if (box.HasRoomFor($"{name}", isFollowed: false))
                box.Add(new(SocialProtocol.PrivateMessage, "Buy!", $"{name}", name, "", 0));
        }
        // The limit for strangers must be reached before the box is full, so that a followed
        // player can still write.
        Assert.True(box.HasRoomFor("anna", isFollowed: true));
    }

    [Fact]
    public void Follow_requests_from_many_strangers_keep_out_neither_new_requests_nor_friends()
    {
        // Bert was refused once, but has become a friend by an invitation since.
        FriendRecord book = new() { Follows = ["bert"], RefusedFollowerIds = ["bert"] };
        // Bert is followed by the owner of this book, which outweighs the earlier refusal. He
        // becomes a follower at once and does not have to wait among the requests.
        book.AddFollower("bert");
        for (int name = 0; name < 2000; name++)
            book.AddFollower($"{name}");
        // The newest request is accepted and stands at the end of the list, even after 2000
        // others.
        Assert.True(book.AddFollower("anna"));
        Assert.Equal("anna", book.FollowRequesterIds.Last());
        // Followers are kept apart from requests, so the flood of requests has not pushed Bert
        // out.
        Assert.Contains("bert", book.Followers);
    }

    [Fact]
    public void Player_who_writes_too_fast_is_told_how_long_to_wait()
    {
        ChatLimiter pace = new();
        List<int> waits = [];
        for (double now = 0; now < 700; now += 5)
        {
            // The wait is asked for every 5 seconds, and only a message that is allowed gets
            // recorded. Refused attempts therefore do not prolong the wait.
            waits.Add(pace.GetSecondsToWait(now));
            if (waits[^1] == 0)
                pace.RecordMessage(now);
        }
        // Six messages are allowed, from 0 to 25 seconds. At 30 seconds the wait is 30, because
        // the first message is a minute old only at 60, and at 35 seconds it is 25.
        Assert.Equal([0, 0, 0, 0, 0, 0, 30, 25], waits.Take(8));
        // The first 120 values cover ten minutes, up to 595 seconds. Six messages a minute would
        // make 60, so only 21 shows that a stricter limit applies over a longer time.
        Assert.Equal(21, waits.Take(120).Count(static wait => wait == 0));
    }

    [Fact]
    public void Country_is_found_by_outdated_time_zone_names_too()
    {
        // Several of these are old aliases, such as Asia/Calcutta for Asia/Kolkata, which browsers
        // and systems can still report. UTC belongs to no country and must give "unknown" instead
        // of an error.
        Dictionary<string, string> countriesByZone = new()
        {
            ["Europe/Berlin"] = "de",
            ["Asia/Calcutta"] = "in",
            ["US/Pacific"] = "us",
            ["Europe/Kiev"] = "ua",
            ["Japan"] = "jp",
            ["Iceland"] = "is",
            ["UTC"] = "unknown",
        };
        using TestServer server = new();
        string ReadCountry(string zone)
        {
            using HttpResponseMessage response = server.Send(
                HttpMethod.Get,
                $"{ServerEndpoints.Country}?zone={zone}",
                []
            );
            using StreamReader text = new(response.Content.ReadAsStream());
            return text.ReadToEnd();
        }
        // Keys and Values of a dictionary have the same order, so each answer is compared with the
        // country of its own zone.
        Assert.Equal(
            countriesByZone.Values.Select(static country => $$"""{"country":"{{country}}"}"""),
            countriesByZone.Keys.Select(ReadCountry)
        );
    }

    /// <summary>
    /// The zones come from the operating system, so the set that is checked depends on the machine.
    /// Zones for which ZoneCountries finds no country are skipped.
    /// </summary>
    [Fact]
    public void Every_time_zone_with_a_country_leads_to_a_name_and_a_flag() =>
        Assert.DoesNotContain(
            TimeZoneInfo.GetSystemTimeZones(),
            static zone =>
                ZoneCountries.Find(zone.Id) is { } country
                && (Countries.GetName(country) == "unknown" || !Sprite.Exists("flags/" + country))
        );

    [Fact]
    public void Chat_is_not_shown_as_empty_before_the_server_has_sent_its_messages()
    {
        using TestServer server = new();
        server.LogIn();
        ChatPopup.Show(ChatTab.World);
        // The condition is evaluated again and again while the game runs, so the notice is checked
        // during the whole wait and not only at its end. Once the messages are loaded, the chat
        // may say that there are none.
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
        server.LogIn();
        server.JoinClan("anna");

        TestClient anna = server.ConnectFriend("anna");
        TestClient stranger = server.ConnectFriend("stranger");
        stranger.Send(new SocialRequest(SocialProtocol.SendClanMessage, Text: "Let me in"));
        // A player without a clan gets his own text back, marked as not delivered.
        Assert.Equal(
            (SocialProtocol.NotDelivered, "Let me in"),
            stranger.Receive<ChatMessage>() is var lost ? (lost.Code, lost.Text) : default
        );
        stranger.Send(new SocialRequest(SocialProtocol.ReadClanChat));
        Assert.Empty(stranger.Receive<ChatHistoryMessage>().Messages);
        anna.Send(new SocialRequest(SocialProtocol.SendClanMessage, Text: "Welcome <b>all"));
        // The answer is written only after Anna's message has arrived in the game, which fixes the
        // order of the two messages expected below.
        TestServer.RunUntil(static () => PublicChat.Clan.IsUnread);
        PublicChat.Clan.TrySend("Thank you");
        Assert.Equal(
            ["Welcome <b>all", "Thank you"],
            new[]
            {
                anna.Receive<ChatMessage>(SocialProtocol.ClanMessage).Text,
                anna.Receive<ChatMessage>(SocialProtocol.ClanMessage).Text,
            }
        );
        TestServer.RunUntil(static () => PublicChat.Clan.Messages.Count == 2);
        // Hands the last message over a second time. The channel must recognize it, so the count
        // stays at 2.
        PublicChat.Clan.Receive(PublicChat.Clan.Messages[1..]);
        Assert.Equal(2, PublicChat.Clan.Messages.Count);
    }
}
