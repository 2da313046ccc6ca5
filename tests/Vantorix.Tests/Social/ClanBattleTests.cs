/*
 * Tests clan battles from the side of the players: requests create clans, send and answer
 * challenges and read the state, while lobby and room connections arrange and play the matches.
 * The usual path is a clan, a battle, the lobby, an arranged match, its end, and then a fresh read
 * of the battle's state. A match can only be arranged while the battle's time lasts, so tests move
 * the server's clock after that step. Steps that the server finishes later are awaited by polling
 * with WaitUntil.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Clan battles from the challenge to the prizes, with connections of both sides.</summary>
public sealed class ClanBattleTests : GameTest, IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test case, so no test sees the clans or the moved
    /// clock of another one.
    /// </summary>
    readonly TestServer server = new(matchPace: 2);

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Keeps only the status of the reply, so that tests can compare outcomes by name. Use AskClan
    /// directly where the content of the reply matters.
    /// </summary>
    ClanStatusCode SendRequest<TReply>(string player, ClanRequest<TReply> request)
        where TReply : ClanBaseResponse => (ClanStatusCode)server.AskClan(player, request).Status;

    /// <summary>
    /// Asks the server again on each call. The polling conditions depend on that, because a stored
    /// response would never change.
    /// </summary>
    ReadClanBattleResponse ReadBattleInfo(string player) => server.AskClan(player, new ReadClanBattleRequest());

    /// <summary>
    /// Anna invites a simulated opponent from the lobby. Returns the opponent's id, and the room in which they meet.
    /// </summary>
    static (string Opponent, string Room) ArrangeSimulatedMatch(TestClient anna)
    {
        // The lobby state must be received first, because only it names the opponents. First
        // throws if none of them is ready, so the test then fails here and not at the invitation.
        string opponent = FindReadyOpponent(anna.Receive<ClanLobbyState>(ClanLobbyProtocol.LobbyChanged));
        anna.Send(new ClanLobbyMessage(ClanLobbyProtocol.Invite, opponent));
        // The simulated opponent answers without help from the test. The agreement is the first
        // message that names the room.
        return (opponent, anna.Receive<MatchInvitationMessage>(ClanLobbyProtocol.FightAgreed).RoomName);
    }

    static string FindReadyOpponent(ClanLobbyState lobby) =>
        lobby.OpponentMembers.First(static mate => mate.State == ClanMemberState.Ready).PlayerId;

    /// <summary>
    /// The challenger tries to accept its own challenge first and is refused. In the other order,
    /// the refusal could also come from the battle that has begun by then.
    /// </summary>
    [Fact]
    public void Clan_battle_begins_when_the_challenged_clan_accepts_and_each_clan_has_only_one()
    {
        server.CreateClan("anna");
        // CreateClan returns the id of the new clan and runs before the request is sent, so the
        // challenged clan exists in time.
        SendRequest("anna", new SendClanChallengeRequest { OpponentClanId = server.CreateClan("berta") });
        // A clan can also have challenges that no test player has sent, so the right one is picked
        // by the challenger's name.
        ClanChallenge challenge = ReadBattleInfo("berta")
            .ReceivedChallenges.Single(static challenge => challenge.ChallengerName == "Clan of anna");
        AnswerClanChallengeRequest answer = new() { ChallengeId = challenge.Id, IsAccepted = true };
        Assert.Equal(
            [ClanStatusCode.InvalidRequest, ClanStatusCode.Ok],
            new[] { SendRequest("anna", answer), SendRequest("berta", answer) }
        );
        // No time passes after the acceptance, so this status also shows that accepting starts the
        // battle at once.
        Assert.Equal(
            ClanStatusCode.ClanAlreadyInBattle,
            SendRequest("anna", new SendClanChallengeRequest { OpponentClanId = 1 })
        );
    }

    [Fact]
    public void Clan_with_one_member_gets_a_clan_battle_and_opponents()
    {
        server.CreateClan("anna");
        ReadClanBattleResponse own = ReadBattleInfo("anna");
        // A clan that has declined a challenge gets the next one hours later.
        SendRequest("anna", new AnswerClanChallengeRequest { ChallengeId = own.ReceivedChallenges.Single().Id });
        // The answer above leaves IsAccepted at false, which declines the challenge. The list then
        // stays empty until the clock has moved.
        Assert.Empty(ReadBattleInfo("anna").ReceivedChallenges);
        server.Clock.Move(TimeSpan.FromHours(4));
        Assert.Single(ReadBattleInfo("anna").ReceivedChallenges);
        // Ok only confirms that the challenge was sent. The battle begins when the other clan
        // accepts, which is why the next step waits for it.
        Assert.Equal(
            ClanStatusCode.Ok,
            SendRequest("anna", new SendClanChallengeRequest { OpponentClanId = own.ChallengeableClans[^1].Id })
        );
        TestServer.WaitUntil(() => ReadBattleInfo("anna").CurrentBattle != null);
        TestClient anna = server.JoinClanLobby("anna");
        (string opponent, string room) = ArrangeSimulatedMatch(anna);
        TestClient seat = server.ConnectAs(RoomProtocol.Path, "anna");
        seat.Send(new RoomRequest(RoomProtocol.Join, room, "1"));
        // Skips all events until the opponent enters the room. Anna's own arrival may be reported
        // in the same way, so the id is compared as well.
        while (
            seat.Receive<RoomEvent>() is not { MessageCode: RoomProtocol.PlayerJoined, Player: { } other }
            || other.PlayerId != opponent
        ) { }
    }

    [Fact]
    public void Clan_can_fight_one_battle_after_another_and_look_back_at_all_of_them()
    {
        server.CreateClan("anna");
        List<string> battles = [];
        for (int count = 0; count < 3; count++)
        {
            Assert.Equal(
                ClanStatusCode.Ok,
                SendRequest(
                    "anna",
                    new SendClanChallengeRequest { OpponentClanId = ReadBattleInfo("anna").ChallengeableClans[^1].Id }
                )
            );
            server.Clock.Move(TimeSpan.FromSeconds(10));
            TestServer.WaitUntil(() => ReadBattleInfo("anna").CurrentBattle != null);
            // Inserting at the front keeps the newest battle first, the order expected of
            // PastBattles. After three rounds the list holds the third, second and first battle.
            battles.Insert(0, ReadBattleInfo("anna").CurrentBattle!.Id);
            server.Clock.Move(TimeSpan.FromMinutes(ClanBattleRules.DurationMinutes + 1));
            // The next round must not start earlier, since a clan that is still in battle gets
            // ClanAlreadyInBattle for a new challenge.
            TestServer.WaitUntil(() => ReadBattleInfo("anna").CurrentBattle == null);
            Assert.Equal(battles, ReadBattleInfo("anna").PastBattles.Select(static battle => battle.Id));
        }
    }

    /// <summary>Their games would request the details every second.</summary>
    [Fact]
    public void Members_are_not_notified_as_long_as_nothing_changes_in_their_battle()
    {
        server.BeginClanBattle();
        int notifications = 0;
        // The handler is added after the battle has begun, so that its beginning is not counted as
        // a change.
        server.RunInTurn<ClanBattles>(battles => battles.Changed += _ => notifications++);
        // This is real time, not the server's clock. A notification sent every second would arrive
        // at least twice within it.
        Thread.Sleep(2500);
        Assert.Equal(0, notifications);
        server.Clock.Move(TimeSpan.FromMinutes(ClanBattleRules.DurationMinutes + 1));
        // The end of the battle must be counted. This proves that the handler is connected, and
        // that the zero above means silence.
        TestServer.WaitUntil(() => notifications > 0);
    }

    [Fact]
    public void Match_that_ends_before_it_has_begun_uses_up_no_turn()
    {
        server.BeginClanBattle();
        (TestClient anna, TestClient berta) = server.JoinClanLobby();
        int turns = ReadBattleInfo("anna").FightsLeft;
        string room = TestServer.ArrangeClanMatch(anna, berta);
        // The turn is taken as soon as the match is arranged, not when it is flown. It has to be
        // given back if the match ends without a flight.
        Assert.Equal(turns - 1, ReadBattleInfo("anna").FightsLeft);
        server.PlayClanMatch(room, isFlown: false);
        Assert.Equal(
            (turns, turns, 0),
            (
                ReadBattleInfo("anna").FightsLeft,
                ReadBattleInfo("berta").FightsLeft,
                ReadBattleInfo("anna").CurrentBattle!.Wins
            )
        );
    }

    /// <summary>Otherwise, the clan battle would never end.</summary>
    [Fact]
    public void No_match_begins_after_the_hour_of_the_clan_battle()
    {
        server.BeginClanBattle();
        (TestClient anna, TestClient berta) = server.JoinClanLobby();
        // This match is never finished, so the battle is still open when its hour has passed.
        TestServer.ArrangeClanMatch(anna, berta);
        server.Clock.Move(TimeSpan.FromMinutes(ClanBattleRules.DurationMinutes + 1));
        // Carl is new and has used no turn. The zero that his lobby shows can therefore only come
        // from the elapsed hour.
        server.JoinClan("anna", "carl");
        TestClient carl = server.JoinClanLobby("carl");
        ClanLobbyState late = carl.Receive<ClanLobbyState>(ClanLobbyProtocol.LobbyChanged);
        // Carl invites although the lobby shows no fights left, because the server itself has to
        // refuse and must not rely on the client.
        carl.Send(new ClanLobbyMessage(ClanLobbyProtocol.Invite, FindReadyOpponent(late)));
        Assert.Equal(
            (0, InvitationEnd.Busy),
            (late.FightsLeft, carl.Receive<InvitationEndedMessage>(ClanLobbyProtocol.InvitationEnded).Reason)
        );
    }

    [Fact]
    public void Match_counts_even_if_the_hour_ends_and_a_clan_is_dissolved_during_it()
    {
        server.BeginClanBattle();
        (TestClient anna, TestClient berta) = server.JoinClanLobby();
        string room = TestServer.ArrangeClanMatch(anna, berta);
        server.Clock.Move(TimeSpan.FromMinutes(ClanBattleRules.DurationMinutes + 1));
        // Berta is the only member of her clan, so it is dissolved when she leaves, while her
        // match is still open.
        SendRequest("berta", new LeaveClanRequest());
        server.PlayClanMatch(room);
        TestServer.WaitUntil(() => ReadBattleInfo("anna").PreviousBattle != null);
        // Everything below is read after the restart, so the result, the single fight and the
        // mails must have been stored.
        server.Restart();
        ReadClanBattleResponse after = ReadBattleInfo("anna");
        Assert.Equal(
            (1, 0, true),
            (after.PreviousBattle!.Wins, after.PreviousBattle.OpponentWins, after.HasFoughtInPreviousBattle)
        );
        ClanBattleFight fight = server
            .AskClan("anna", new ReadClanBattleFightsRequest { BattleId = after.PreviousBattle.Id })
            .Fights.Single();
        Assert.Equal(("anna", "berta", true), (fight.PlayerId, fight.OpponentPlayerId, fight.HasWon));
        // The winner gets more gold.
        Assert.Equal(
            ["clan_war_won", "clan_war_lost"],
            new[] { "anna", "berta" }
                .Select(player => server.ReadMail(player).Single())
                .OrderByDescending(static mail => mail.ItemAmounts[0])
                .Select(static mail => mail.Title)
        );
    }

    /// <summary>
    /// The score must be stored before the players learn of the end, because the server may crash right afterwards.
    /// </summary>
    [Fact]
    public void Clan_battle_score_survives_a_restart_of_the_server_right_after_a_match()
    {
        server.BeginClanBattle();
        (TestClient anna, TestClient berta) = server.JoinClanLobby();
        server.PlayClanMatch(TestServer.ArrangeClanMatch(anna, berta));
        server.Restart();
        (int, int, int) ReadScore(string player) =>
            ReadBattleInfo(player) is { CurrentBattle: { } battle } info
                ? (battle.Wins, battle.OpponentWins, info.FightsLeft)
                : default;
        // Both players see the same match from their own side, so 1:0 for Anna is 0:1 for Berta,
        // and each has used one turn. A lost battle would give zeros from ReadScore and fail the
        // comparison.
        Assert.Equal(
            ((1, 0, ClanBattleRules.FightsPerMember - 1), (0, 1, ClanBattleRules.FightsPerMember - 1)),
            (ReadScore("anna"), ReadScore("berta"))
        );
    }

    /// <summary>
    /// Nobody of the other clan is online, so simulated players replace them. If a friend takes such a seat and loses,
    /// the win must not count.
    /// </summary>
    [Fact]
    public void Simulated_players_replace_absent_opponents_and_a_friend_in_their_seat_gives_no_win()
    {
        server.BeginClanBattle();
        string room = ArrangeSimulatedMatch(server.JoinClanLobby("anna")).Room;
        server.PlayClanMatch(room);
        ReadClanBattleResponse after = ReadBattleInfo("anna");
        // The match is treated as if it had not been fought: it gives no win, and Anna also has
        // all her turns again.
        Assert.Equal((0, ClanBattleRules.FightsPerMember), (after.CurrentBattle!.Wins, after.FightsLeft));
    }

    /// <summary>Wins in these matches count for a clan, so players must not arrange them with a friend.</summary>
    [Theory]
    [InlineData(MatchKind.PvP1vs1Clan, 10_000)]
    [InlineData(MatchKind.PvP1vs1ClanTour, ClanTourRules.StakeGold)]
    [InlineData(MatchKind.PvP1vs1ClanTour, 0)]
    public void Players_cannot_create_rooms_for_matches_that_count_for_clans(MatchKind kind, int bet)
    {
        // Anna goes straight to the rooms, without the clan lobby that normally arranges such
        // matches. The case with a bet of 0 shows that the kind of match is enough for the
        // refusal.
        TestClient anna = server.ConnectAs(RoomProtocol.Path, "anna");
        anna.Send(new RoomRequest(RoomProtocol.Create, "ours", "1", 2, Terms: new(kind, bet, RoomCode: "ours")));
        Assert.Equal(RoomProtocol.Refused, anna.Receive<RoomEvent>().MessageCode);
    }
}
