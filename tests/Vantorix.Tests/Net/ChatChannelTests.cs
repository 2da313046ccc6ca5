using Vantorix.Server;

namespace Vantorix.Tests;

public class ChatChannelTests
{
    static TestClient LogIn(TestServer server, string id, string name, string device = "device")
    {
        TestClient player = new(server, SocialDoor.Path, id, device: device);
        player.Send(new SocialRequest(SocialDoor.Login, n: name, a: 3));
        Assert.Equal(0, player.Receive<SocketResBase>().s);
        return player;
    }

    [Fact]
    public void Message_reaches_every_device_of_a_player_and_is_stored_until_all_have_received_it()
    {
        using TestServer server = new();
        using TestClient phone = LogIn(server, "bert", "", "phone"),
            anna = LogIn(server, "anna", "Anna");
        anna.Send(new SocialRequest(SocialDoor.Follow, oId: "bert"));
        Assert.Equal((0, true), (anna.Receive<SocketResBase>().s, anna.Receive<UserStatus>().ol));

        Assert.Equal("Anna", phone.Receive<UserStatus>(SocialDoor.Followed).n);

        // A new name is sent to the player's friends at once. A second device that does not know the name yet must not
        // erase it.
        phone.Send(new SocialRequest(SocialDoor.Login, n: "Bert", a: 3));
        Assert.Equal(0, phone.Receive<SocketResBase>().s);
        Assert.Equal(new UserStatus(SocialDoor.Status, "bert", "Bert", 3, true), anna.Receive<UserStatus>());
        TestClient desk = LogIn(server, "bert", "", "desk");
        anna.Send(new SocialRequest(SocialDoor.Chat, tK: "bert", t: "I <3 you, 5>4"));
        ChatReceipt letter = phone.Receive<ChatReceipt>();
        Assert.Equal(("I <3 you, 5>4", "Anna", letter), (letter.t, letter.fN, desk.Receive<ChatReceipt>()));

        // Only the phone has confirmed the message, so the desktop receives it again, together with what was written on
        // the phone in the meantime.
        void Confirm(TestClient device, ChatReceipt kept) =>
            device.Send(new SocialRequest(SocialDoor.KeepsLetter, oK: "anna", r: $"{kept.ti}"));
        desk.Dispose();
        Confirm(phone, letter);
        phone.Send(new SocialRequest(SocialDoor.Chat, tK: "anna", t: "Me too"));
        Assert.Equal("Me too", anna.Receive<ChatReceipt>().t);
        using (TestClient later = LogIn(server, "bert", "Bert", "desk"))
        {
            Assert.Equal(letter, later.Receive<ChatReceipt>());
            ChatReceipt own = later.Receive<ChatReceipt>();
            Assert.Equal((SocialDoor.OwnMessage, "Me too", "anna", "Anna"), (own.c, own.t, own.fK, own.fN));
            Assert.Equal(2, server.Find<LetterBox>("bert")!.letters.Count);
            Confirm(later, letter);
            Confirm(later, own);
            TestServer.RunUntil(() => server.Find<LetterBox>("bert")!.letters.Count == 0);
        }

        // One device is still connected, so Bert stays online. The next status that Anna receives is that he has gone
        // offline.
        anna.Send(new SocialRequest(SocialDoor.ReadFollows));
        Assert.Equal(new UserDataSocket("bert", "Bert", 3, true), Assert.Single(anna.Receive<ReadListFollowRes>().us));
        phone.Dispose();
        Assert.False(anna.Receive<UserStatus>().ol);
        anna.Send(new SocialRequest(SocialDoor.ReadFollows));
        Assert.Equal(new UserDataSocket("bert", "Bert", 3), Assert.Single(anna.Receive<ReadListFollowRes>().us));
    }

    [Fact]
    public void Chat_read_on_one_device_is_marked_as_read_on_all_devices()
    {
        using TestServer server = new();
        LogIn(server, "bert", "Bert", "tablet").CloseAndWait();
        using TestClient phone = LogIn(server, "bert", "Bert", "phone"),
            desk = LogIn(server, "bert", "Bert", "desk"),
            anna = LogIn(server, "anna", "Anna");
        anna.Send(new SocialRequest(SocialDoor.Chat, tK: "bert", t: "Hello"));
        ChatReceipt letter = phone.Receive<ChatReceipt>(SocialDoor.Message);
        phone.Send(new SocialRequest(SocialDoor.ReadTalk, oK: "anna", r: $"{letter.ti}"));
        Assert.Equal(
            ("anna", letter.ti),
            desk.Receive<ChatReceipt>(SocialDoor.TalkRead) is var read ? (read.fK, read.ti) : default
        );
        using TestClient tablet = LogIn(server, "bert", "Bert", "tablet");
        Assert.Equal(
            [letter, letter with { c = SocialDoor.TalkRead, t = "" }],
            new[] { tablet.Receive<ChatReceipt>(), tablet.Receive<ChatReceipt>() }
        );
    }

    [Fact]
    public void Messages_beyond_the_rate_limit_are_refused_and_the_sender_is_told()
    {
        using TestServer server = new();
        using TestClient anna = LogIn(server, "anna", "Anna"),
            bert = LogIn(server, "bert", "Bert");
        const int Flood = 30;
        const int MostInMinute = 6;
        for (int i = 0; i < Flood; i++)
            anna.Send(new SocialRequest(SocialDoor.Chat, tK: "bert", t: $"{i}"));
        for (int i = 0; i < Flood - MostInMinute; i++)
            Assert.Equal(
                (SocialDoor.NotDelivered, "bert"),
                anna.Receive<ChatReceipt>() is var lost ? (lost.c, lost.fK) : default
            );
        Assert.InRange(server.Find<LetterBox>("bert")!.letters.Count, 1, MostInMinute);
    }

    [Fact]
    public void Same_message_cannot_be_sent_to_a_large_number_of_strangers()
    {
        using TestServer server = new();
        using TestClient anna = LogIn(server, "anna", "Anna");
        const int Players = 60;
        for (int i = 0; i < Players; i++)
            server.Store($"player{i}", new FriendBook { name = "Bert" });
        for (int i = 0; i < Players; i++)
            anna.Send(new SocialRequest(SocialDoor.Chat, tK: $"player{i}", t: "Buy gold!"));
        for (int i = 0; i < Players / 3; i++)
            anna.Receive<ChatReceipt>(SocialDoor.NotDelivered);
    }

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
        TextEditor field = new() { MaxLength = SendWordRequest.Longest };
        field.Insert(string.Concat(Enumerable.Repeat("ที่นี่", 200)));
        Assert.Equal(field.Value, PlayerCards.CleanMessage(field.Value, field.MaxLength));
        Assert.Equal(field.Value, PlayerCards.CleanName(field.Value, field.MaxLength));
        Assert.Equal(
            ReplyStatus.Ok,
            server.Ask<SendWordResponse>("anna", new SendWordRequest { text = field.Value }).status
        );
    }

    [Fact]
    public void Messages_of_a_blocked_player_are_dropped_without_telling_the_sender()
    {
        using TestServer server = new();
        using TestClient anna = LogIn(server, "anna", "Anna"),
            bert = LogIn(server, "bert", "Bert"),
            carl = LogIn(server, "carl", "Carl");
        server.AskClan<ClanBaseResponse>("bert", new BlockUserSpamInboxRequest { spamUserId = "anna" });
        anna.Send(new SocialRequest(SocialDoor.Chat, tK: "bert", t: "Hey!"));
        anna.Send(new SocialRequest(SocialDoor.ReadFollows));
        Assert.Equal(SocialDoor.Follows, anna.Receive<ReadListFollowRes>().c);
        carl.Send(new SocialRequest(SocialDoor.Chat, tK: "bert", t: "Hello"));
        Assert.Equal("Carl", bert.Receive<ChatReceipt>().fN);

        bert.Send(new SocialRequest(SocialDoor.Follow, oId: "anna"));
        Assert.Equal(0, bert.Receive<SocketResBase>().s);
        Assert.Empty(server.Find<Mailbox>("bert")!.blocked);
    }

    [Fact]
    public void World_chat_is_sent_only_to_players_who_have_it_open_and_hides_players_they_blocked()
    {
        using TestServer server = new();
        using TestClient anna = LogIn(server, "anna", "Anna"),
            bert = LogIn(server, "bert", "Bert"),
            carl = LogIn(server, "carl", "Carl"),
            dora = LogIn(server, "dora", "Dora");
        List<ChatReceipt> Look(TestClient player)
        {
            player.Send(new SocialRequest(SocialDoor.ReadWorldChat));
            return player.Receive<ClanTalkRes>().ms.FindAll(static line => !SimulatedPlayer.IsSimulated(line.fK));
        }
        void Say(TestClient player, string words) => player.Send(new SocialRequest(SocialDoor.WorldChat, t: words));

        Assert.Empty(Look(bert));
        Assert.Empty(Look(dora));
        server.AskClan<ClanBaseResponse>("dora", new BlockUserSpamInboxRequest { spamUserId = "anna" });
        Say(anna, "I <3 this");
        Assert.Equal(
            ("I <3 this", "Anna"),
            bert.Receive<ClanTalkRes>().ms[0] is var line ? (line.t, line.fN) : default
        );
        Say(carl, "Me too");
        Assert.Equal("Me too", bert.Receive<ClanTalkRes>().ms[0].t);
        Assert.Equal("Me too", dora.Receive<ClanTalkRes>().ms[0].t);
        Assert.Equal(["Me too"], Look(dora).Select(static said => said.t));
        // Carl has not opened the world chat before, so these are the first messages that he receives.
        Assert.Equal(["I <3 this", "Me too"], Look(carl).Select(static said => said.t));

        // Dora unblocks Anna.
        dora.Send(new SocialRequest(SocialDoor.ReadBlocked));
        Assert.Equal("Anna", Assert.Single(dora.Receive<SearchOtherRes>().us).n);
        dora.Send(new SocialRequest(SocialDoor.Unblock, oId: "anna"));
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
        server.AskClan<ClanBaseResponse>("anna", new CreateClanRequest { clan = new() { name = "Comets" } });
        int clan = server
            .AskClan<ReadClanInfoResponse>("anna", new ReadClanInfoRequest { name = "Anna" })
            .member.clanId;
        server.AskClan<ReadClanInfoResponse>("bert", new ReadClanInfoRequest { name = "Bert" });
        server.AskClan<ClanBaseResponse>("bert", new AskJoinClanRequest { clanId = clan });
        server.AskClan<ClanBaseResponse>("anna", new ApproveJoinClanRequest { userId = "bert", accept = true });
        // Messages from the time before text keys were marked.
        server.Store(
            ClanBook.Key(clan),
            new ChannelTalk
            {
                messages =
                [
                    new(SocialDoor.ClanMessage, "clan_says_gave_5", "bert", 1, "Bert", 0),
                    new(SocialDoor.ClanMessage, "Hello", "bert", 2, "Bert", 0),
                    new(SocialDoor.ClanMessage, "clan_says_rare_1", "bert", 3, "Bert", 0),
                ],
            }
        );
        // A withdrawn request for help removes its own message, and none that was sent to others.
        server.AskClan<ClanBaseResponse>("anna", new AskClanAidRequest { aidType = ClanAidType.CHEST_EPIC });
        server.AskClan<ClanBaseResponse>("anna", new DeleteClanAidRequest());

        using TestClient anna = LogIn(server, "anna", "Anna");
        anna.Send(new SocialRequest(SocialDoor.ClanChat, t: "clan_says_wish 1"));
        Assert.False(anna.Receive<ChatReceipt>(SocialDoor.ClanMessage).NamesText);
        server.AskClan<ClanBaseResponse>("anna", new AskClanAidRequest { aidType = ClanAidType._2000_GOLD });
        server.AskClan<ClanBaseResponse>(
            "bert",
            new AcceptClanAidRequest
            {
                aidId = server.AskClan<FetchClanAidResponse>("bert", new FetchClanAidRequest()).records.Single().aidId,
            }
        );
        Assert.Equal(
            "Bert",
            server.AskClan<FetchClanAidResponse>("anna", new FetchClanAidRequest()).records.Single().aidedName
        );

        anna.Send(new SocialRequest(SocialDoor.ReadClanChat));
        Assert.Equal(
            [
                ("clan_says_gave_5", true),
                ("Hello", false),
                ("clan_says_rare_1", true),
                ("clan_says_wish 1", false),
                ("clan_says_wish 5", true),
                ("clan_says_gift 5 Anna", true),
            ],
            anna.Receive<ClanTalkRes>(SocialDoor.ClanTalk).ms.Select(static line => (line.t, line.NamesText))
        );
    }

    [Fact]
    public void Player_report_separates_messages_known_to_the_server_from_those_only_quoted()
    {
        using TestServer server = new();
        foreach (string name in new[] { "anna", "bert" })
            server.Ask<UpdateLeaderboardResponse>(
                name,
                new UpdateLeaderboardRequest { score = new UserScore { n = name } }
            );
        using TestClient bert = LogIn(server, "bert", "Bert");
        bert.Send(new SocialRequest(SocialDoor.WorldChat, t: "You are all bad"));
        TestServer.WaitUntil(() => server.Find<ChannelTalk>(ChatChannels.World) != null);
        SaidLine Told(string by, string words) => new() { by = by, text = words };
        server.Ask<UserReportOthersRespone>(
            "anna",
            new UserReportOthersRequest
            {
                victimId = "bert",
                reasons = [0, 0, 1, 0],
                talk = [Told("bert", "And you too"), Told("carl", "He has nothing to do with it")],
            }
        );

        PlayerComplaint kept = server.Find<PlayerComplaint>("bert/anna")!;
        Assert.Equal(
            ("You are all bad", "And you too"),
            (Assert.Single(kept.Heard).text, Assert.Single(kept.Told).text)
        );
    }

    [Fact]
    public void Device_that_never_returns_does_not_fill_up_the_mailbox()
    {
        LetterBox box = new();
        box.GetUndelivered("phone", 1);
        box.GetUndelivered("lost", 1);
        for (int i = 0; i < 100; i++)
        {
            Assert.True(box.HasRoomFor("anna", isFollowed: true));
            ChatReceipt letter = box.Add(new(SocialDoor.Message, "Hello", "anna", 7, "Anna", 1));
            Assert.True(box.ConfirmReceived("phone", "anna", $"{letter.ti}"));
        }
        Assert.InRange(box.letters.Count, 1, 50);
        Assert.Empty(box.GetUndelivered("phone", 40));
        Assert.Empty(box.letters);
    }

    /// <summary>Some of them are stored where an older server kept them.</summary>
    [Fact]
    public void Player_receives_all_waiting_messages_however_many_there_are()
    {
        using TestServer server = new();
        ChatReceipt[] letters =
        [
            .. Enumerable
                .Range(1, 60)
                .Select(static i => new ChatReceipt(SocialDoor.Message, $"Letter {i}", $"friend{i % 10}", i, "", 1)),
        ];
        LetterBox box = new();
        foreach (ChatReceipt letter in letters[30..])
            box.Add(letter);
        server.Store("bert", box);
        server.Store("bert", new FriendBook { name = "Bert", letters = [.. letters[..30]] });
        using TestClient bert = LogIn(server, "bert", "Bert");
        Assert.Equal(
            letters.Select(static letter => letter.t).Order(),
            letters.Select(_ => bert.Receive<ChatReceipt>().t).Order()
        );
    }

    [Fact]
    public void Messages_from_many_strangers_leave_room_for_those_from_friends()
    {
        LetterBox box = new();
        for (int name = 0; name < 100; name++)
        {
            if (box.HasRoomFor($"{name}", isFollowed: false))
                box.Add(new(SocialDoor.Message, "Buy!", $"{name}", name, "", 0));
        }
        Assert.True(box.HasRoomFor("anna", isFollowed: true));
    }

    [Fact]
    public void Follow_requests_from_many_strangers_keep_out_neither_new_requests_nor_friends()
    {
        // Bert was refused once, but has become a friend by an invitation since.
        FriendBook book = new() { follows = ["bert"], refused = ["bert"] };
        book.AddFollower("bert");
        for (int name = 0; name < 2000; name++)
            book.AddFollower($"{name}");
        Assert.True(book.AddFollower("anna"));
        Assert.Equal("anna", book.Requests.Last());
        Assert.Contains("bert", book.followers);
    }

    [Fact]
    public void Player_who_writes_too_fast_is_told_how_long_to_wait()
    {
        ChatPace pace = new();
        List<int> waits = [];
        for (double now = 0; now < 700; now += 5)
        {
            waits.Add(pace.Wait(now));
            if (waits[^1] == 0)
                pace.Speak(now);
        }
        Assert.Equal([0, 0, 0, 0, 0, 0, 30, 25], waits.Take(8));
        Assert.Equal(21, waits.Take(120).Count(static wait => wait == 0));
    }

    [Theory]
    [InlineData("Europe/Berlin", "de")]
    [InlineData("Asia/Calcutta", "in")]
    [InlineData("US/Pacific", "us")]
    [InlineData("Europe/Kiev", "ua")]
    [InlineData("Japan", "jp")]
    [InlineData("Iceland", "is")]
    [InlineData("UTC", "unknown")]
    public async Task Country_is_found_by_outdated_time_zone_names_too(string zone, string country)
    {
        using TestServer server = new();
        using HttpClient client = new();
        Assert.Contains(
            $"\"{country}\"",
            await client.GetStringAsync(new Uri($"http://{server.Address}{Doors.Country}?zone={zone}"))
        );
    }

    [Fact]
    public void Every_time_zone_with_a_country_leads_to_a_name_and_a_flag() =>
        Assert.DoesNotContain(
            TimeZoneInfo.GetSystemTimeZones(),
            static zone =>
                ZoneCountries.Find(zone.Id) is { } country
                && (FlagManager.GetCountryName(country) == "unknown" || !Sprite.Exists("flags/" + country))
        );
}
