using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Simulated players on a server with hardly any real ones.</summary>
public class SimulatedPlayerTests
{
    static TestClient LogIn(TestServer server, string id, string name)
    {
        TestClient player = new(server, SocialDoor.Path, id);
        player.Send(new SocialRequest(SocialDoor.Login, n: name, a: 3));
        Assert.Equal(0, player.Receive<SocketResBase>(SocialDoor.Result).s);
        return player;
    }

    static ReadListFollowRes FriendsOf(TestClient player)
    {
        player.Send(new SocialRequest(SocialDoor.ReadFollows));
        return player.Receive<ReadListFollowRes>(SocialDoor.Follows);
    }

    /// <summary>Simulated players depend on the clock, so the same day always has the same ones online.</summary>
    static TestServer StartServerAtNoon(double matchPace = 1)
    {
        TestServer server = new(matchPace);
        server.Clock.Move(new DateTime(2030, 3, 4, 12, 0, 0, DateTimeKind.Utc) - server.Clock.UtcNow);
        return server;
    }

    [Fact]
    public void Simulated_players_follow_back_and_answer_messages_and_log_out_again()
    {
        using TestServer server = StartServerAtNoon();
        using TestClient anna = LogIn(server, "anna", "Anna");
        anna.Send(new SocialRequest(SocialDoor.Search, n: ""));
        List<UserDataSocket> proposed = anna.Receive<SearchOtherRes>(SocialDoor.Found).us;
        Assert.True(proposed.Count > 5 && proposed.TrueForAll(static pilot => pilot.ol));
        foreach (UserDataSocket pilot in proposed.Take(5))
        {
            anna.Send(new SocialRequest(SocialDoor.Follow, oId: pilot.k));
            anna.Send(new SocialRequest(SocialDoor.Chat, tK: pilot.k, t: "Hello! Who are you?"));
        }
        Assert.Equal((5, 0), FriendsOf(anna) is var before ? (before.us.Count, before.f) : default);

        server.Clock.Move(TimeSpan.FromMinutes(6));
        ChatReceipt answer = anna.Receive<ChatReceipt>(SocialDoor.Message);
        Assert.StartsWith("pilot_says_hello_", answer.t, StringComparison.Ordinal);
        Assert.Contains(proposed, pilot => pilot.k == answer.fK);
        Assert.InRange(FriendsOf(anna).f, 1, 5);

        server.Clock.Move(TimeSpan.FromHours(2));
        string gone = "";
        while (gone == "")
            gone = anna.Receive<UserStatus>(SocialDoor.Status) is { ol: false } left ? left.k : "";
        Assert.False(FriendsOf(anna).us.Find(pilot => pilot.k == gone)!.ol);
    }

    [Fact]
    public void Refused_follower_stays_refused_even_after_a_restart()
    {
        using TestServer server = StartServerAtNoon();
        server.Ask<UpdateLeaderboardResponse>(
            "anna",
            new UpdateLeaderboardRequest
            {
                score = new UserScore { n = "Anna", c = 20 },
            }
        );
        using TestClient anna = LogIn(server, "anna", "Anna"),
            bert = LogIn(server, "bert", "Bert");
        bert.Send(new SocialRequest(SocialDoor.Follow, oId: "anna"));
        Assert.Equal("Bert", anna.Receive<UserStatus>(SocialDoor.Followed).n);
        server.Clock.Move(TimeSpan.FromMinutes(8));
        string guest = anna.Receive<UserStatus>(SocialDoor.Followed).k;
        Assert.Equal([guest, "bert"], FriendsOf(anna).rq.Select(static user => user.k));

        anna.Send(new SocialRequest(SocialDoor.RefuseFollow, oId: "bert"));
        anna.Send(new SocialRequest(SocialDoor.Follow, oId: guest));
        Assert.Equal((0, 1), FriendsOf(anna) is var now ? (now.rq.Count, now.f) : default);
        server.Restart();
        using TestClient again = LogIn(server, "anna", "Anna"),
            bertAgain = LogIn(server, "bert", "Bert");
        bertAgain.Send(new SocialRequest(SocialDoor.Unfollow, oId: "anna"));
        bertAgain.Send(new SocialRequest(SocialDoor.Follow, oId: "anna"));
        Assert.Equal("anna", Assert.Single(FriendsOf(bertAgain).ids));
        Assert.Empty(FriendsOf(again).rq);

        // An unfollowed player does not reappear as an unanswered follower at once.
        again.Send(new SocialRequest(SocialDoor.Unfollow, oId: guest));
        Assert.Empty(FriendsOf(again).rq);
    }

    [Fact]
    public void Simulated_players_chat_and_answer_in_the_world_channel_but_not_among_themselves()
    {
        using TestServer server = StartServerAtNoon();
        using TestClient anna = LogIn(server, "anna", "Anna");
        server.Clock.Move(TimeSpan.Zero, pace: 200);
        List<ChatReceipt> ReadUntil(Predicate<List<ChatReceipt>> isSo)
        {
            while (true)
            {
                anna.Send(new SocialRequest(SocialDoor.ReadWorldChat));
                if (anna.Receive<ClanTalkRes>(SocialDoor.WorldTalk).ms is var said && isSo(said))
                    return said;
                Thread.Sleep(100);
            }
        }
        // Nobody has read the channel yet, but it was not empty.
        ChatReceipt earlier = ReadUntil(static said => said.Count == 2)[0];
        Assert.Matches("^pilot_says_welcome_. Anna$", ReadUntil(static said => said.Count == 3)[2].t);
        Assert.Equal(3, ReadUntil(said => said[0] != earlier).Count);

        // The answer stays below the question, whatever they report later.
        anna.Send(new SocialRequest(SocialDoor.WorldChat, t: "Is somebody here?"));
        List<ChatReceipt> said = ReadUntil(static said =>
            said.FindIndex(static line => line.fK == "anna") is >= 0 and var own && said.Count > own + 2
        );
        Assert.StartsWith(
            "pilot_says_asked_",
            said[said.FindIndex(static line => line.fK == "anna") + 1].t,
            StringComparison.Ordinal
        );
    }

    [Theory]
    [InlineData("I am stuck at level 20.", "level 20")]
    [InlineData("كيف أتجاوز المستوى ٤٨؟", "level 48")]
    [InlineData("I <3 this game", "talk")]
    [InlineData("Anybody here?", "asked")]
    [InlineData(":'(", "comfort")]
    public void Answer_of_a_simulated_player_fits_the_message(string words, string occasion) =>
        Assert.Equal(occasion, SimulatedChatLines.OccasionFor(words));

    [Fact]
    public void Simulated_players_accept_direct_and_open_invitations_to_a_match()
    {
        using TestServer server = StartServerAtNoon(matchPace: 10);
        using TestClient anna = LogIn(server, "anna", "Anna"),
            room = new(server, RoomDoor.Path, "anna");
        anna.Send(new SocialRequest(SocialDoor.Search, n: ""));
        List<UserDataSocket> free = anna.Receive<SearchOtherRes>(SocialDoor.Found).us.FindAll(static pilot => !pilot.b);
        anna.Send(new SocialRequest(SocialDoor.InvitePvP, oK: free[0].k, r: "1", terms: new(PVPType.PvPSocketInvite)));
        InvitePvPRes agreed = anna.Receive<InvitePvPRes>(SocialDoor.Accepted);
        room.Send(new RoomWish(RoomDoor.Join, agreed.r, "1"));
        HearOf(free[0].k);
        room.Send(new RoomWish(RoomDoor.Leave));

        server.Clock.Move(TimeSpan.Zero, pace: 10);
        MatchTerms open = new(PVPType.PvP1vs1Chat, code: "4711");
        room.Send(new RoomWish(RoomDoor.Create, "4711", "1", seats: 2, terms: open));
        anna.Send(new SocialRequest(SocialDoor.WorldChat, t: SocialDoor.MatchCall + "4711"));
        HearOf(SocialDoor.MadeUp);

        void HearOf(string pilot)
        {
            while (!room.Receive().Contains(pilot, StringComparison.Ordinal)) { }
        }
    }

    [Fact]
    public void Open_match_invitation_is_offered_until_accepted_and_players_like_its_sender_come_first()
    {
        using TestServer server = StartServerAtNoon();
        using TestClient anna = LogIn(server, "anna", "Anna"),
            berta = LogIn(server, "berta", "Berta");
        berta.Send(new SocialRequest(SocialDoor.ReadWorldChat));
        berta.Receive<ClanTalkRes>(SocialDoor.WorldTalk);
        anna.Send(new SocialRequest(SocialDoor.WorldChat, t: SocialDoor.MatchCall + "4711", by: new(20, 100_000)));
        berta.Receive<ClanTalkRes>(SocialDoor.WorldNews);
        List<List<int>> looks = [];
        while (looks.Count(static asked => asked.Count > 0) < 2)
        {
            List<int> asked = [];
            looks.Add(asked);
            server.Clock.Move(TimeSpan.FromSeconds(15));
            server.RunInTurn<SimulatedWorldChat>(voices =>
                voices.Update(
                    (_, pilot) =>
                    {
                        asked.Add(pilot.Card.e);
                        return false;
                    }
                )
            );
            Assert.True(looks.Count < 5);
        }
        Assert.All(looks.Where(static asked => asked.Count > 0), static asked => Assert.True(asked[0] < asked.Max()));
    }

    /// <summary>Creates a clan for Anna, and adds simulated players who are online as its other members.</summary>
    static List<string> CreateClanFor(TestServer server, TestClient anna)
    {
        server.AskClan<ClanBaseResponse>("anna", new CreateClanRequest { clan = new() { name = "Comets" } });
        string clan = ClanBook.Key(
            server.AskClan<ReadClanInfoResponse>("anna", new ReadClanInfoRequest()).member.clanId
        );
        Clan comets = server.Find<Clan>(clan)!;
        anna.Send(new SocialRequest(SocialDoor.Search, n: ""));
        comets.members.AddRange(anna.Receive<SearchOtherRes>(SocialDoor.Found).us.Select(static pilot => pilot.k));
        server.Store(clan, comets);
        return comets.members;
    }

    [Fact]
    public void Simulated_members_answer_in_the_clan_chat_and_accept_match_invitations_there()
    {
        using TestServer server = StartServerAtNoon(matchPace: 10);
        using TestClient anna = LogIn(server, "anna", "Anna"),
            room = new(server, RoomDoor.Path, "anna");
        List<string> members = CreateClanFor(server, anna);
        server.Clock.Move(TimeSpan.Zero, pace: 20);
        anna.Send(new SocialRequest(SocialDoor.ClanChat, t: "Hello!"));
        Assert.Equal("Hello!", anna.Receive<ChatReceipt>(SocialDoor.ClanMessage).t);
        Assert.Contains(anna.Receive<ChatReceipt>(SocialDoor.ClanMessage).fK, members);

        // Leaves time for a second answer. After sending an invitation, a game enters its room a little later.
        Thread.Sleep(TimeSpan.FromSeconds(5));
        anna.Send(new SocialRequest(SocialDoor.ClanChat, t: SocialDoor.MatchCall + "4711"));
        Thread.Sleep(TimeSpan.FromSeconds(2));
        room.Send(new RoomWish(RoomDoor.Create, "4711", "1", seats: 2, terms: new(PVPType.PvP1vs1Chat, code: "4711")));
        while (!room.Receive().Contains(SocialDoor.MadeUp, StringComparison.Ordinal)) { }
    }

    [Fact]
    public void Mail_is_answered_in_the_chat_and_mail_to_the_whole_clan_by_at_most_one_member()
    {
        using TestServer server = StartServerAtNoon();
        using TestClient anna = LogIn(server, "anna", "Anna");
        string pilot = CreateClanFor(server, anna)[^1];
        void Write(string to) =>
            server.AskClan<ClanBaseResponse>(
                "anna",
                new SendInboxRequest
                {
                    data = new()
                    {
                        toUserId = to,
                        name = "Anna",
                        title = "Hello",
                        text = "Who are you?",
                    },
                }
            );
        Write(Inbox.ToClan);
        Assert.InRange(server.Find<Circle>("anna")!.due.Count(static deed => deed.Says != ""), 0, 1);
        Write(pilot);
        server.Clock.Move(TimeSpan.FromMinutes(2));
        Assert.StartsWith(
            "pilot_says_hello_",
            anna.Receive<ChatReceipt>(SocialDoor.Message).t,
            StringComparison.Ordinal
        );
    }

    [Fact]
    public void Friends_see_the_battle_status_of_a_player_and_other_devices_see_the_sent_messages()
    {
        using TestServer server = new();
        using TestClient anna = LogIn(server, "anna", "Anna"),
            desk = LogIn(server, "anna", "Anna"),
            bert = LogIn(server, "bert", "Bert");
        anna.Send(new SocialRequest(SocialDoor.Follow, oId: "bert"));
        Assert.Equal(
            (true, false),
            anna.Receive<UserStatus>(SocialDoor.Status) is var free ? (free.ol, free.b) : default
        );
        bert.Send(new SocialRequest(SocialDoor.Fights, a: 1));
        Assert.Equal(
            (true, true),
            anna.Receive<UserStatus>(SocialDoor.Status) is var busy ? (busy.ol, busy.b) : default
        );
        // The battle was so short that its end is reported later.
        bert.Send(new SocialRequest(SocialDoor.Fights, a: 0));
        Assert.False(anna.Receive<UserStatus>(SocialDoor.Status).b);
        anna.Send(new SocialRequest(SocialDoor.Chat, tK: "bert", t: "Good luck!"));
        Assert.Equal(
            ("bert", "Good luck!"),
            desk.Receive<ChatReceipt>(SocialDoor.OwnMessage) is var own ? (own.fK, own.t) : default
        );
    }
}
