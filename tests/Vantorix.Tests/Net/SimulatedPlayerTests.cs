/*
 * Checks how simulated players behave towards real ones: following, chatting, answering mail,
 * accepting matches, scoring in competitions and differing in their cards. Most tests start a
 * TestServer at a fixed noon, connect clients, send requests, move the server clock so that
 * planned reactions fall due, and then read typed messages. Moving the clock comes between action
 * and check, because answers are planned for later instead of being given in the reply to a
 * request. Two chat tests use an OnlineEvening instead, which is run forward by hand and hands
 * over received messages as raw JSON text. The last test needs no clock and compares the cards of
 * all simulated players by reflection.
 */
using System.Text.Json;
using System.Text.RegularExpressions;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Simulated players on a server with hardly any real ones.</summary>
public class SimulatedPlayerTests
{
    /// <summary>
    /// Asks the server anew on each call, so the result is a snapshot of that moment. Compare
    /// several values of one state from a single result, not from repeated calls.
    /// </summary>
    static FollowListsMessage FriendsOf(TestClient player)
    {
        player.Send(new SocialRequest(SocialProtocol.ReadFollows));
        return player.Receive<FollowListsMessage>(SocialProtocol.FollowLists);
    }

    /// <summary>Simulated players depend on the clock, so the same day always has the same ones online.</summary>
    static TestServer StartServerAtNoon(double matchPace = 1)
    {
        // The caller owns the returned server and has to dispose it, hence the using declarations
        // in the tests.
        TestServer server = new(matchPace);
        server.SkipTo(new(2030, 3, 4, 12, 0, 0));
        return server;
    }

    /// <summary>
    /// Anna contacts five players, sees no friendship at first, and then jumps ahead twice: six
    /// minutes for the reactions and two hours for somebody to leave.
    /// </summary>
    [Fact]
    public void Simulated_players_follow_back_and_answer_messages_and_log_out_again()
    {
        using TestServer server = StartServerAtNoon();
        TestClient anna = server.ConnectFriend("anna", "Anna");
        // A search for an empty name makes the server propose players. The test needs at least six
        // of them, all online, since five are contacted right away.
        anna.Send(new SocialRequest(SocialProtocol.Search, PlayerName: ""));
        List<PlayerInfo> proposed = anna.Receive<PlayersFoundMessage>(SocialProtocol.PlayersFound).Players;
        Assert.True(proposed.Count > 5 && proposed.TrueForAll(static pilot => pilot.IsOnline));
        foreach (PlayerInfo pilot in proposed.Take(5))
        {
            anna.Follow(pilot.Id);
            anna.SendPrivateMessage(pilot.Id, "Hello! Who are you?");
        }
        // The var pattern matches whatever comes back and only gives the reply a name, so that
        // both counts stem from one request. The expected (5, 0) means five followed players of
        // whom nobody has followed back yet.
        Assert.Equal(
            (5, 0),
            FriendsOf(anna) is var before ? (before.FollowedPlayers.Count, before.MutualFriendCount) : default
        );

        // This makes the planned reactions due. How many of the five follow back within six
        // minutes is left open, so the check below accepts 1 to 5.
        server.Clock.Move(TimeSpan.FromMinutes(6));
        ChatMessage answer = anna.Receive<ChatMessage>(SocialProtocol.PrivateMessage);
        Assert.StartsWith("pilot_says_hello_", answer.Text, StringComparison.Ordinal);
        Assert.Contains(proposed, pilot => pilot.Id == answer.SenderId);
        Assert.InRange(FriendsOf(anna).MutualFriendCount, 1, 5);
        // What is done is not done again a second later.
        Assert.DoesNotContain(
            server.Find<SimulatedCircle>("anna")!.PlannedActions,
            action => action.Time < server.Clock.UtcNow.AddMinutes(-1)
        );

        // After two hours at least one of the followed players must have gone offline.
        server.Clock.Move(TimeSpan.FromHours(2));
        string gone = "";
        // Status messages about players who are online leave the variable empty, so the loop reads
        // on until the first one that reports a departure and keeps that player's id.
        while (gone == "")
            gone = anna.Receive<FriendStatusMessage>(SocialProtocol.FriendStatus) is { IsOnline: false } left
                ? left.Id
                : "";
        // The list must agree with the status message. Find would return null if the player had
        // vanished from the list, and the test would then fail with an exception.
        Assert.False(FriendsOf(anna).FollowedPlayers.Find(pilot => pilot.Id == gone)!.IsOnline);
    }

    /// <summary>
    /// Bert is refused and a simulated guest is accepted. The refusal must outlast both a restart
    /// and a second attempt by Bert.
    /// </summary>
    [Fact]
    public void Refused_follower_stays_refused_even_after_a_restart()
    {
        using TestServer server = StartServerAtNoon();
        server.SetCard("anna", new() { Name = "Anna", CampaignLevel = 20 });
        TestClient anna = server.ConnectFriend("anna", "Anna");
        TestClient bert = server.ConnectFriend("bert", "Bert");
        bert.Follow("anna");
        // This also takes Bert's notice out of the way, so that the next Followed message can only
        // come from a simulated player.
        Assert.Equal("Bert", anna.Receive<FriendStatusMessage>(SocialProtocol.Followed).Name);
        server.Clock.Move(TimeSpan.FromMinutes(8));
        string guest = anna.Receive<FriendStatusMessage>(SocialProtocol.Followed).Id;
        // The order counts here: the guest, who followed later, stands before Bert.
        Assert.Equal([guest, "bert"], FriendsOf(anna).FollowRequests.Select(static user => user.Id));

        anna.Send(new SocialRequest(SocialProtocol.RefuseFollow, OtherPlayerId: "bert"));
        // Following the guest back turns the open request into a friendship. With Bert refused,
        // the two requests become none, and there is one mutual friend.
        anna.Follow(guest);
        Assert.Equal((0, 1), FriendsOf(anna) is var now ? (now.FollowRequests.Count, now.MutualFriendCount) : default);
        // Both players connect again afterwards, and only the new clients are used from here on.
        server.Restart();
        TestClient again = server.ConnectFriend("anna", "Anna");
        TestClient bertAgain = server.ConnectFriend("bert", "Bert");
        // Unfollowing first makes the following request a new one, not a repetition that the
        // server could ignore.
        bertAgain.Send(new SocialRequest(SocialProtocol.Unfollow, OtherPlayerId: "anna"));
        bertAgain.Follow("anna");
        // Bert still sees himself following Anna, while her list of requests stays empty. The
        // refusal thus shows only on her side.
        Assert.Equal("anna", Assert.Single(FriendsOf(bertAgain).FollowedIds));
        Assert.Empty(FriendsOf(again).FollowRequests);

        // An unfollowed player does not reappear as an unanswered follower at once.
        again.Send(new SocialRequest(SocialProtocol.Unfollow, OtherPlayerId: guest));
        Assert.Empty(FriendsOf(again).FollowRequests);
    }

    [Fact]
    public void Simulated_players_chat_and_answer_in_the_world_channel_but_not_among_themselves()
    {
        using TestServer server = StartServerAtNoon();
        TestClient anna = server.ConnectFriend("anna", "Anna");
        // Moves the clock by nothing but lets it run 200 times as fast, so 100 ms of real waiting
        // are about 20 seconds on the server. The channel then fills while the test polls it.
        server.Clock.Move(TimeSpan.Zero, speed: 200);
        // Reads the history again and again until the condition holds, and returns the very list
        // that met it. A condition that never comes true keeps the test waiting, so it must
        // describe a state that lasts at least until the next read.
        List<ChatMessage> ReadUntil(Predicate<List<ChatMessage>> isSo)
        {
            while (true)
            {
                anna.Send(new SocialRequest(SocialProtocol.ReadWorldChat));
                if (
                    anna.Receive<ChatHistoryMessage>(SocialProtocol.WorldChatHistory).Messages is var said
                    && isSo(said)
                )
                    return said;
                Thread.Sleep(100);
            }
        }
        // Nobody has read the channel yet, but it was not empty.
        ChatMessage earlier = ReadUntil(static said => said.Count == 2)[0];
        // The third line must greet Anna by name, and the pattern allows exactly one character as
        // the number of the greeting.
        Assert.Matches("^pilot_says_welcome_. Anna$", ReadUntil(static said => said.Count == 3)[2].Text);
        // Waits until the oldest line has changed. The list must still have three lines then, so
        // an old one has left for a new one.
        Assert.Equal(3, ReadUntil(said => said[0] != earlier).Count);

        // The answer stays below the question, whatever they report later.
        anna.Send(new SocialRequest(SocialProtocol.SendWorldMessage, Text: "Is somebody here?"));
        // FindIndex gives -1 until Anna's line is there, which the pattern rejects. Then two more
        // lines must follow: with her line at index 3, the list needs at least six. So the answer
        // is checked only after something else was said below it.
        List<ChatMessage> said = ReadUntil(static said =>
            said.FindIndex(static line => line.SenderId == "anna") is >= 0 and var own && said.Count > own + 2
        );
        Assert.StartsWith(
            "pilot_says_asked_",
            said[said.FindIndex(static line => line.SenderId == "anna") + 1].Text,
            StringComparison.Ordinal
        );
    }

    [Fact]
    public void Simulated_players_do_not_give_the_same_answer_twice_in_a_row()
    {
        // Several friends are asked because their private answers are later checked as one
        // sequence, so two different friends must not repeat each other either.
        const int Friends = 3;
        using OnlineEvening evening = new();
        DirectConnections.Client anna = evening.Connections.ConnectAs(SocialProtocol.Path, "Anna");
        anna.Send(new SocialRequest(SocialProtocol.Login, "Anna", AvatarOrInBattle: 1));
        int clan = evening.AskClan("Anna", new SearchClanRequest { ClanName = "Zenith" }).Clans[0].Id;
        evening.AskClan("Anna", new AskToJoinClanRequest { ClanId = clan, CampaignLevel = 60 });
        evening.Run(60);
        anna.Send(new SocialRequest(SocialProtocol.ReadWorldChat));
        List<string> received = [];
        // Each round asks the same question on all three channels, lets the answers arrive, and
        // then skips ten minutes before the next one. The texts of all rounds are kept in the
        // order of arrival.
        for (int round = 0; round < 8; round++)
        {
            foreach (SimulatedPlayer friend in evening.Server.Get<SimulatedPlayers>().All.Take(Friends))
                Write(SocialProtocol.SendPrivateMessage, friend.Id);
            Write(SocialProtocol.SendClanMessage);
            Write(SocialProtocol.SendWorldMessage);
            evening.Run(60);
            evening.Skip(TimeSpan.FromMinutes(10));
            received.AddRange(anna.TakeMessages());
        }
        // The channels are checked separately, so the same line may appear in the clan chat and in
        // the world chat. The comma in the prefix ends the code: 12 does not match a message with
        // code 120. One message can hold several lines, hence all matches in a text are taken.
        Assert.All(
            (int[])[SocialProtocol.PrivateMessage, SocialProtocol.ClanMessage, SocialProtocol.NewWorldMessages],
            code =>
            {
                // Lines such as "pilot_says_asked_3", without those for other occasions.
                string[] answers =
                [
                    .. received
                        .Where(text => text.StartsWith($"{{\"c\":{code},", StringComparison.Ordinal))
                        .SelectMany(static text => Regex.Matches(text, @"pilot_says_asked_\d"))
                        .Select(static match => match.Value),
                ];
                // Without enough answers the comparison of neighbours would prove nothing, as an
                // empty or single-element list has no pairs.
                Assert.True(answers.Length > 2);
                Assert.DoesNotContain(answers.Zip(answers.Skip(1)), static pair => pair.First == pair.Second);
            }
        );

        void Write(int channel, string? recipient = null) =>
            anna.Send(new SocialRequest(channel, Text: "How are you?", RecipientId: recipient));
    }

    /// <summary>
    /// The cases cover the borders of the choice: a level number is found in Arabic-Indic digits
    /// too and returned in ordinary ones, the 3 of a heart is no level, and a sad face made only of
    /// punctuation still has a meaning.
    /// </summary>
    [Theory]
    [InlineData("I am stuck at level 20.", "level 20")]
    [InlineData("كيف أتجاوز المستوى ٤٨؟", "level 48")]
    [InlineData("I <3 this game", "talk")]
    [InlineData("Anybody here?", "asked")]
    [InlineData(":'(", "comfort")]
    public void Answer_of_a_simulated_player_fits_the_message(string words, string occasion) =>
        Assert.Equal(occasion, SimulatedChatLines.ChooseOccasion(words));

    [Fact]
    public void Simulated_players_accept_direct_and_open_invitations_to_a_match()
    {
        using TestServer server = StartServerAtNoon(matchPace: 10);
        TestClient anna = server.ConnectFriend("anna", "Anna");
        TestClient room = server.ConnectAs(RoomProtocol.Path, "anna");
        anna.Send(new SocialRequest(SocialProtocol.Search, PlayerName: ""));
        // Players in a battle are left out, so that the invited one is free to accept.
        List<PlayerInfo> free = anna.Receive<PlayersFoundMessage>(SocialProtocol.PlayersFound)
            .Players.FindAll(static pilot => !pilot.IsInBattle);
        anna.InviteToMatch(free[0].Id, new(MatchKind.PvP1vs1Friend));
        MatchInvitationMessage agreed = anna.Receive<MatchInvitationMessage>(SocialProtocol.InvitationAccepted);
        // Anna enters the room named in the acceptance, since the server chose it and the test
        // cannot know it beforehand.
        room.Send(new RoomRequest(RoomProtocol.Join, agreed.RoomName, "1"));
        HearOf(free[0].Id);
        // The same connection creates another room below, so it has to leave this one first.
        room.LeaveRoom();

        // The clock is not set forward but runs ten times as fast, which shortens the wait for
        // somebody to accept the open invitation.
        server.Clock.Move(TimeSpan.Zero, speed: 10);
        MatchTerms open = new(MatchKind.PvP1vs1Chat, RoomCode: "4711");
        // The room is created before the call goes out, and the code 4711 links the two.
        room.Send(new RoomRequest(RoomProtocol.Create, "4711", "1", SeatCount: 2, Terms: open));
        anna.Send(new SocialRequest(SocialProtocol.SendWorldMessage, Text: SocialProtocol.MatchCallPrefix + "4711"));
        // An open invitation names nobody, so the prefix of the ids is enough to recognise a
        // simulated guest.
        HearOf(SocialProtocol.SimulatedPlayerPrefix);

        // Discards room messages until one mentions the given id or prefix. Returning at all is
        // the check.
        void HearOf(string pilot)
        {
            while (!room.Receive().Contains(pilot, StringComparison.Ordinal)) { }
        }
    }

    [Fact]
    public void Open_match_invitation_is_offered_to_players_like_its_sender_first_until_one_accepts()
    {
        const int Compared = 5;
        using TestServer server = StartServerAtNoon();
        TestClient anna = server.ConnectFriend("anna", "Anna");
        TestClient berta = server.ConnectFriend("berta", "Berta");
        berta.Send(new SocialRequest(SocialProtocol.ReadWorldChat));
        berta.Receive<ChatHistoryMessage>(SocialProtocol.WorldChatHistory);
        anna.Send(
            new SocialRequest(
                SocialProtocol.SendWorldMessage,
                Text: SocialProtocol.MatchCallPrefix + "4711",
                MatchCaller: new(1, CombatPower: 0)
            )
        );
        // Once Berta has received the message, the server has handled Anna's invitation, and
        // offering it can begin.
        berta.Receive<ChatHistoryMessage>(SocialProtocol.NewWorldMessages);
        // Everybody declines, so the result lists the players in the order in which they were
        // asked.
        int[] powers = OfferMatch(accepts: false);
        // The caller's combat power is 0, so the weakest players are the most similar and must
        // come first. Every one of the first five has to be weaker than every one of the last
        // five. That also demands ten or more players: among nine, the fifth would belong to both
        // groups and the strict comparison would fail.
        Assert.True(powers.Take(Compared).Max() < powers.TakeLast(Compared).Min());
        // The refusals have not used up the invitation. It is offered again, and the first
        // acceptance ends the round after one player.
        Assert.Single(OfferMatch(accepts: true));

        // Returns the combat power of everybody who is asked. The server itself may have asked some seconds before.
        int[] OfferMatch(bool accepts)
        {
            List<int> asked = [];
            // Looks up to four times, 15 seconds apart, and stops as soon as somebody was asked.
            // This covers the case that the server made its own offer shortly before and has
            // nothing due at the first look.
            for (int look = 0; look < 4 && asked.Count == 0; look++)
            {
                server.Clock.Move(TimeSpan.FromSeconds(15));
                // The callback takes the place of a real match offer: it notes who is asked and
                // gives the same answer for everybody.
                server.RunInTurn<SimulatedWorldChat>(chat =>
                    chat.Update(
                        (_, player) =>
                        {
                            asked.Add(player.Card.CombatPower);
                            return accepts;
                        }
                    )
                );
            }
            return [.. asked];
        }
    }

    /// <summary>Creates a clan for Anna, and adds simulated players who are online as its other members.</summary>
    static List<string> CreateClanFor(TestServer server, TestClient anna)
    {
        server.CreateClan("anna", "Comets");
        string clan = ClanRegistry.GetKey(server.AskClan("anna", new ReadClanInfoRequest()).Member.ClanId);
        Clan comets = server.Find<Clan>(clan)!;
        anna.Send(new SocialRequest(SocialProtocol.Search, PlayerName: ""));
        // The ids are appended, so simulated players stand at the end of the list, and callers can
        // take the last entry as one of them.
        comets.MemberIds.AddRange(
            anna.Receive<PlayersFoundMessage>(SocialProtocol.PlayersFound).Players.Select(static pilot => pilot.Id)
        );
        // The changed clan is stored under its key so that the server works with the new members.
        server.Store(clan, comets);
        return comets.MemberIds;
    }

    [Fact]
    public void Simulated_members_answer_in_the_clan_chat_and_accept_match_invitations_there()
    {
        using OnlineEvening evening = new();
        DirectConnections.Client anna = evening.Connections.ConnectAs(SocialProtocol.Path, "Anna");
        DirectConnections.Client room = evening.Connections.ConnectAs(RoomProtocol.Path, "Anna");
        anna.Send(new SocialRequest(SocialProtocol.Login, "Anna", AvatarOrInBattle: 1));
        int clan = evening.AskClan("Anna", new SearchClanRequest { ClanName = "Zenith" }).Clans[0].Id;
        evening.AskClan("Anna", new AskToJoinClanRequest { ClanId = clan, CampaignLevel = 60 });
        evening.RunServer(TimeSpan.FromMinutes(1));
        // Drops what has arrived so far, such as greetings, so that the check below sees only
        // messages sent after Anna's.
        anna.TakeMessages();
        anna.Send(new SocialRequest(SocialProtocol.SendClanMessage, Text: "Hello!"));
        evening.RunServer(TimeSpan.FromMinutes(2));
        Assert.Contains(
            anna.TakeMessages(),
            static text =>
                text.StartsWith($"{{\"c\":{SocialProtocol.ClanMessage},", StringComparison.Ordinal)
                && text.Contains("pilot_says_", StringComparison.Ordinal)
        );

        anna.Send(new SocialRequest(SocialProtocol.SendClanMessage, Text: SocialProtocol.MatchCallPrefix + "4711"));
        // After sending an invitation, a game enters its room a little later.
        evening.RunServer(TimeSpan.FromSeconds(2));
        room.Send(
            new RoomRequest(
                RoomProtocol.Create,
                "4711",
                "1",
                SeatCount: 2,
                Terms: new(MatchKind.PvP1vs1Chat, RoomCode: "4711")
            )
        );
        evening.RunServer(TimeSpan.FromMinutes(1));
        // The acceptance shows in the room, not in the chat: a message there must mention a
        // simulated player's id.
        Assert.Contains(
            room.TakeMessages(),
            static text => text.Contains(SocialProtocol.SimulatedPlayerPrefix, StringComparison.Ordinal)
        );
    }

    [Fact]
    public void Mail_is_answered_in_the_chat_and_mail_to_the_whole_clan_by_at_most_one_member()
    {
        using TestServer server = StartServerAtNoon();
        TestClient anna = server.ConnectFriend("anna", "Anna");
        string pilot = CreateClanFor(server, anna)[^1];
        void Write(string to) => server.SendMail("anna", to, text: "Who are you?");
        Write(MailMessage.ClanRecipient);
        // Only actions with an occasion are spoken answers, others are not counted. None is
        // allowed as well, since a letter to everybody obliges nobody.
        Assert.InRange(
            server.Find<SimulatedCircle>("anna")!.PlannedActions.Count(static deed => deed.Occasion != ""),
            0,
            1
        );
        // A letter to one player must be answered, unlike the one to the clan. Two minutes later
        // the answer arrives as a private chat message.
        Write(pilot);
        server.Clock.Move(TimeSpan.FromMinutes(2));
        Assert.StartsWith(
            "pilot_says_hello_",
            anna.Receive<ChatMessage>(SocialProtocol.PrivateMessage).Text,
            StringComparison.Ordinal
        );
    }

    /// <summary>Nobody has opened the matches since the season began.</summary>
    [Fact]
    public void World_leaderboard_shows_the_match_points_of_the_new_season()
    {
        using TestServer server = StartServerAtNoon();
        List<MatchPointsScore> ReadMatchPoints() =>
            server
                .Ask<ReadMatchLeaderboardResponse>(
                    "anna",
                    new ReadMatchLeaderboardRequest { IsForAllLeagues = true, RowCount = 100 }
                )
                .Rows;
        // The result is not needed. The call makes sure that the matches were opened once in the
        // old season.
        ReadMatchPoints();
        // Leads from 4 March to 3 April, and so into another month.
        server.Clock.Move(TimeSpan.FromDays(30));
        // The world leaderboard has to be read before the match points are read again, because
        // that second read would open the matches of the new season and hide a stale value.
        PlayerCard first = server
            .Ask<ReadLeaderboardResponse>("anna", new ReadLeaderboardRequest { IsForAllCountries = true, RowCount = 1 })
            .Rows[0];
        Assert.Equal(ReadMatchPoints().Find(score => score.PlayerId == first.Id)!.Points, first.MatchPoints);
    }

    /// <summary>Reads the leaderboards every few days, at another hour each time.</summary>
    [Fact]
    public void Simulated_players_win_points_in_each_competition_in_each_month_of_a_year()
    {
        const int ReadCount = 120;
        // 120 pauses of 73 hours make 8760 hours, exactly 365 days. The extra hour shifts the time
        // of day, so 24 reads pass through all hours, and even February gets about nine reads.
        TimeSpan pause = TimeSpan.FromDays(3) + TimeSpan.FromHours(1);
        using TestServer server = StartServerAtNoon();
        server.CreateClan("anna");
        // Holds functions, not results, because each read must ask the server at the current time.
        // Ids of events and seasons are also fetched anew within them, as they may change during
        // the year. All scores become long so that one check fits every competition.
        Dictionary<string, Func<IEnumerable<long>>> readScores = new()
        {
            ["big event"] = () =>
                Ask<ReadEventLeaderboardResponse>(
                    new ReadEventLeaderboardRequest
                    {
                        EventId = Ask<ReadBigEventResponse>(new ReadBigEventRequest()).Info!.Id,
                        RowCount = 1,
                    }
                )
                    .Rows!.Select(static row => (long)row.CompletedLevels),
            ["matches of the day"] = () =>
                Ask<ReadMatchLeaderboardResponse>(new ReadMatchLeaderboardRequest { DailyBoardDay = 1 })
                    .Rows.Select(static row => (long)row.PointsToday),
            ["arena"] = () =>
                Ask<ReadArenaLeaderboardResponse>(new ReadArenaLeaderboardRequest())
                    .Rows.Select(static row => (long)row.Wins),
            ["world boss"] = () =>
                Ask<ReadWorldBossResponse>(new ReadWorldBossRequest()).TopScores.Select(static row => row.TotalDamage),
            ["boss rush"] = () =>
                Ask<ReadBossRushLeagueResponse>(
                    new ReadBossRushLeagueRequest
                    {
                        Season = Ask<JoinBossRushResponse>(new JoinBossRushRequest()).Season,
                    }
                )
                    .LeaguePlayers!.Select(static row => (long)row.Points),
            ["clan tour"] = () =>
                server
                    .AskClan("anna", new ReadClanTourLeaderboardsRequest())
                    .TopPlayers.Select(static row => (long)row.WinCount),
        };
        HashSet<string> seen = [];
        for (int i = 0; i < ReadCount; i++)
        {
            foreach ((string competition, Func<IEnumerable<long>> read) in readScores)
            {
                // One positive score at any read in a month is enough, as a competition may be
                // closed or just begun at other reads.
                if (read().Any(static score => score > 0))
                    seen.Add($"{competition} in month {server.Clock.UtcNow.Month}");
            }
            server.Clock.Move(pause);
        }
        // Builds all 72 combinations of six competitions and twelve months and removes those seen.
        // The text must be formed exactly as in the loop above, or nothing would match.
        string[] missing =
        [
            .. readScores
                .Keys.SelectMany(static name => Enumerable.Range(1, 12).Select(month => $"{name} in month {month}"))
                .Except(seen),
        ];
        Assert.True(missing.Length == 0, string.Join('\n', missing));

        T Ask<T>(BaseRequest request)
            where T : class => server.Ask<T>("anna", request);
    }

    /// <summary>What simulated players do not have. The server adds their clans when somebody looks at them.</summary>
    static readonly string[] UnusedFields =
    [
        nameof(PlayerCard.AccountSummary),
        nameof(PlayerCard.CardLevelDigits),
        nameof(PlayerCard.ClanName),
        nameof(PlayerCard.ClanEmblem),
        nameof(PlayerCard.LeaderboardScore),
        nameof(PlayerCard.IsSignedIn),
        nameof(PlayerCard.DroneSkins),
        nameof(PlayerCard.HasTitle),
        nameof(PlayerCard.Title),
        nameof(PlayerCard.SecondCoPilot),
        nameof(PlayerCard.NewShipLooks),
        nameof(PlayerCard.ShipCostumes),
    ];

    [Fact]
    public void Simulated_players_differ_in_everything_that_their_cards_show()
    {
        using TestServer server = new();
        PlayerCard[] cards = [.. server.Get<SimulatedPlayers>().All.Select(static player => player.Card)];
        // Compares in both directions: a field that is the same on all cards must be listed, and a
        // listed field must not begin to vary. Values are compared as JSON, so that arrays and
        // objects count as equal by content and not by reference. Only public fields are examined,
        // and both name lists are sorted because reflection promises no order.
        Assert.Equal(
            UnusedFields.Order(),
            typeof(PlayerCard)
                .GetFields()
                .Where(field => cards.DistinctBy(card => JsonSerializer.Serialize(field.GetValue(card))).Count() == 1)
                .Select(static field => field.Name)
                .Order()
        );
    }
}
