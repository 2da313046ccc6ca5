/*
 * Plays clan battles from the request for one up to the stored result, against a server that each
 * test starts for itself. BeginBattle sets up the clans of Anna and Berta, JoinLobby connects a
 * player to the battle lobby, PlayMatch runs one match in the room agreed there, and
 * ReadBattleInfo fetches the score. Some tests speak for both sides through raw connections,
 * others drive the game's own client and let it run until a condition holds. The waiting helpers
 * discard what they skip, so waits on one connection must follow the order in which its messages
 * arrive.
 */
using System.Text.Json;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Tests clan battles with connections of both sides.</summary>
public sealed class ClanWarTests : IDisposable
{
    readonly TestServer server = new(matchPace: 2);

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Reads the reply as the base class, so TReply merely lets requests of different kinds through
    /// and their specific data is lost. A refusal comes back as a status and does not throw by
    /// itself, so a caller that depends on success has to assert it.
    /// </summary>
    ClanStt SendRequest<TReply>(string player, ClanRequest<TReply> request)
        where TReply : ClanBaseResponse => (ClanStt)server.AskClan<ClanBaseResponse>(player, request).status;

    /// <summary>
    /// Needs a second request for the id, because SendRequest returns nothing but the status. A
    /// failed creation is not noticed here until that lookup.
    /// </summary>
    int CreateClan(string leader)
    {
        SendRequest(leader, new CreateClanRequest { clan = new() { name = "Clan of " + leader } });
        return server.AskClan<ReadClanInfoResponse>(leader, new ReadClanInfoRequest { name = leader }).clan!.clanId;
    }

    /// <summary>
    /// Sends a new request on each call. An assertion that reads three fields through it therefore
    /// asks three times, and each value is that of its own moment.
    /// </summary>
    ReadClanPvPInfoResponse ReadBattleInfo(string player) =>
        server.AskClan<ReadClanPvPInfoResponse>(player, new ReadClanPvPInfoRequest());

    /// <summary>
    /// Blocks until a message has the given code and passes the filter. Without a filter the first
    /// message with that code is taken, because null != false is true. Skipped messages are gone,
    /// so a later wait on the same connection cannot find them.
    /// </summary>
    static T WaitForMessage<T>(TestClient visitor, int code, Func<T, bool>? wanted = null)
    {
        while (true)
        {
            string text = visitor.Receive();
            using JsonDocument message = JsonDocument.Parse(text);
            // The code is compared first, so that messages of other kinds are not deserialized as
            // T. The "is var" pattern matches whatever it gets and just names the value for the
            // filter.
            if (
                message.RootElement.GetProperty("c").GetInt32() == code
                && JsonSerializer.Deserialize<T>(text)! is var told
                && wanted?.Invoke(told) != false
            )
                return told;
        }
    }

    /// <summary>
    /// Returns without waiting for the server. A test that needs the player to be in the lobby must
    /// first wait for lobby news.
    /// </summary>
    TestClient JoinLobby(string player)
    {
        TestClient visitor = server.ConnectAs(ClanLobbyDoor.Path, player);
        visitor.Send(new ClanLobbyWish(ClanLobbyDoor.Enter, version: "1", canPay: true));
        return visitor;
    }

    void BeginBattle()
    {
        int anna = CreateClan("anna");
        int berta = CreateClan("berta");
        Assert.Equal(ClanStt.OK, SendRequest("anna", new SendClanPvPRequest { opClanId = berta }));
        // Picks the request by clan id, because the list may hold others: a newly founded clan
        // already has one that no test has sent.
        ClanPvPReq asked = ReadBattleInfo("berta").received.Single(wish => wish.clanId == anna);
        // The clan that asks cannot approve its own request. This refused attempt must also leave
        // the request open, since Berta approves the same reqId next.
        Assert.Equal(
            ClanStt.INVALID_PARAM,
            SendRequest("anna", new ApproveClanPvPRequest { reqId = asked.reqId, accept = true })
        );
        Assert.Equal(
            ClanStt.OK,
            SendRequest("berta", new ApproveClanPvPRequest { reqId = asked.reqId, accept = true })
        );
        // Now that the battle is agreed, the clan cannot ask for another one.
        Assert.Equal(ClanStt.CLAN_HAD_OTHER_PVP_MATCH, SendRequest("anna", new SendClanPvPRequest { opClanId = 1 }));
        // Ids of battles must not count as valid ids for the Authenticator, to keep them apart
        // from those of players.
        Assert.False(Authenticator.IsValidId(ReadBattleInfo("anna").match!.matchId));
    }

    /// <summary>
    /// Gives null for news without values or without a match state, so that WaitForPhase can pass
    /// over news about other things.
    /// </summary>
    static MatchState? StateIn(RoomNews news) =>
        news.values?.TryGetValue(MatchState.Key, out JsonElement state) == true
            ? state.Deserialize<MatchState>()
            : null;

    /// <summary>
    /// Waits for exactly this phase, not for it or a later one. Every message is read as RoomNews,
    /// so this suits connections to a room and not those to a lobby.
    /// </summary>
    static MatchState WaitForPhase(TestClient visitor, MatchPhase phase)
    {
        while (true)
        {
            if (StateIn(visitor.Receive<RoomNews>()) is { } state && state.phase == phase)
                return state;
        }
    }

    /// <summary>
    /// Lets both players join a match and Berta leave it, either while it loads or after it has begun. They join at
    /// once, because a player who waits alone may get a simulated opponent.
    /// </summary>
    void PlayMatch(string room, bool reachesTheSky)
    {
        // These are separate connections to the room. Those to the lobby stay open, so a test can
        // go on inviting afterwards.
        TestClient anna = server.ConnectAs(RoomDoor.Path, "anna");
        TestClient berta = server.ConnectAs(RoomDoor.Path, "berta");
        anna.Send(new RoomWish(RoomDoor.Join, room, "1"));
        berta.Send(new RoomWish(RoomDoor.Join, room, "1"));
        // Both modes need this wait: it proves that the match exists before Berta leaves, and it
        // yields the id with which the players report that they are ready.
        MatchState loading = WaitForPhase(anna, MatchPhase.Loading);
        if (reachesTheSky)
        {
            // Each player names the loaded match as the one he is ready for. The match begins
            // after both have done so, and the wait for Flying makes sure that Berta does not
            // leave too early.
            foreach (TestClient player in (TestClient[])[anna, berta])
                player.Send(
                    new RoomWish(
                        RoomDoor.ChangeSelf,
                        values: new() { [MatchWords.Ready] = JsonSerializer.SerializeToElement(loading.id) }
                    )
                );
            WaitForPhase(anna, MatchPhase.Flying);
        }
        berta.Send(new RoomWish(RoomDoor.Leave));
        // Anna stays until the match is over, so that Berta is the one who has given up. That is
        // why a match that has begun counts as Anna's win in the tests below.
        WaitForPhase(anna, MatchPhase.Over);
        anna.Send(new RoomWish(RoomDoor.Leave));
    }

    /// <summary>
    /// Holds back an answer from the time before the clan existed, lets a newer one overtake it,
    /// and then delivers the old one last.
    /// </summary>
    [Fact]
    public void Delayed_response_does_not_replace_a_newer_one()
    {
        using NetworkProxy line = new(server.Address);
        TestProfile.Begin();
        ServerLink.Open(line.Address);
        // The first request of a run waits for another one. Send it now, because the test delays the next one.
        ClanMatches.Read();
        // Gives the first request time to finish, so that HoldNext catches the second one.
        TestServer.Run(0.5f);
        line.HoldNext();
        ClanMatches.Read();
        TestServer.RunUntil(() => line.IsHolding);
        // The clan is founded while the older answer is held. The callback then reads the battles
        // again, which is what sets ClanMatches.Now.
        GameRequests.SendClanRequest(
            new CreateClanRequest { clan = new() { name = "Comets" } },
            static _ => ClanMatches.Read()
        );
        TestServer.RunUntil(static () => ClanMatches.Now != null);
        line.ReleaseResponse();
        // The late answer needs time to arrive and be handled. Without this the assertion would
        // pass before the old answer could do any damage.
        TestServer.Run(0.5f);
        Assert.NotNull(ClanMatches.Now);
        World.Reset();
    }

    [Fact]
    public void Player_with_two_devices_is_invited_on_both_and_plays_on_the_one_that_accepts()
    {
        BeginBattle();
        TestClient anna = JoinLobby("anna");
        TestClient phone = JoinLobby("berta");
        TestClient desk = JoinLobby("berta");
        // All three must be in the lobby before the invitation is sent, or one of Berta's devices
        // could miss it.
        foreach (TestClient device in (TestClient[])[anna, phone, desk])
            WaitForMessage<ClanLobbyNews>(device, ClanLobbyDoor.Lobby);
        anna.Send(new ClanLobbyWish(ClanLobbyDoor.Invite, "berta"));
        foreach (TestClient device in (TestClient[])[phone, desk])
            Assert.Equal("anna", WaitForMessage<InvitePvPRes>(device, ClanLobbyDoor.Invited).oK);
        phone.Send(new ClanLobbyWish(ClanLobbyDoor.Accept, "anna"));
        Assert.Equal("anna", WaitForMessage<InvitePvPRes>(phone, ClanLobbyDoor.Agreed).oK);
        // The other device is told as well, or it would go on showing an invitation that has
        // already been answered.
        Assert.Equal(InvitationEnd.Withdrawn, WaitForMessage<InvitationOver>(desk, ClanLobbyDoor.Over).why);
    }

    [Fact]
    public void Deleting_a_player_whose_id_equals_that_of_a_battle_does_not_delete_the_battle()
    {
        // The deletion is requested in the name of the battle's id. Its answer is ignored, because
        // what matters is that the same battle can still be read afterwards.
        BeginBattle();
        string battle = ReadBattleInfo("anna").match!.matchId;
        server.Ask<DeleteAccountResponse>(battle, new DeleteAccountRequest());
        Assert.Equal(battle, ReadBattleInfo("anna").match?.matchId);
    }

    [Fact]
    public void Clan_battle_score_is_decided_by_the_server()
    {
        // Follows one battle through two matches: the first is broken off while it loads, and the
        // second is agreed within the hour but played after it.
        BeginBattle();
        TestClient anna = JoinLobby("anna");
        TestClient berta = JoinLobby("berta");
        // The pattern demands a list with Berta as its single entry, so lobby news from before her
        // arrival is skipped.
        WaitForMessage<ClanLobbyNews>(
            anna,
            ClanLobbyDoor.Lobby,
            static news => news.mates is [{ id: "berta", state: ClanMateState.Ready }]
        );

        // Only the invited player can accept, not the one who has invited him.
        anna.Send(new ClanLobbyWish(ClanLobbyDoor.Invite, "berta"));
        anna.Send(new ClanLobbyWish(ClanLobbyDoor.Accept, "berta"));
        // The wrong acceptance is answered with Late but must not cancel Anna's invitation,
        // because Berta's own invitation is about to meet it.
        Assert.Equal(InvitationEnd.Late, WaitForMessage<InvitationOver>(anna, ClanLobbyDoor.Over).why);
        // Both invite each other at the same time. That must create only one room.
        berta.Send(new ClanLobbyWish(ClanLobbyDoor.Invite, "anna"));
        string room = WaitForMessage<InvitePvPRes>(anna, ClanLobbyDoor.Agreed).r;
        Assert.Equal(room, WaitForMessage<InvitePvPRes>(berta, ClanLobbyDoor.Agreed).r);
        // A turn is taken as soon as the match is agreed, before anybody enters the room: 3 - 1 =
        // 2.
        Assert.Equal(2, ReadBattleInfo("anna").remain);

        // A match that ends before it has begun does not use up a turn.
        PlayMatch(room, reachesTheSky: false);
        // The turn taken at the agreement has been given back, 2 + 1 = 3, for both clans, and
        // Anna's clan has no win although Berta left.
        Assert.Equal(
            (3, 3, 0),
            (ReadBattleInfo("anna").remain, ReadBattleInfo("berta").remain, ReadBattleInfo("anna").match!.wins)
        );

        anna.Send(new ClanLobbyWish(ClanLobbyDoor.Invite, "berta"));
        // The terms come from the server, as Anna's invitation names nothing but the player. The
        // stake is 10,000.
        Assert.Equal(
            new MatchTerms(PVPType.PvP1vs1Clan, 10_000),
            WaitForMessage<InvitePvPRes>(berta, ClanLobbyDoor.Invited).terms
        );
        berta.Send(new ClanLobbyWish(ClanLobbyDoor.Accept, "anna"));
        room = WaitForMessage<InvitePvPRes>(berta, ClanLobbyDoor.Agreed).r;
        // The hour ends and one clan is dissolved during the match, which must still count.
        server.Clock.Move(TimeSpan.FromMinutes(ClanMatchRules.Length + 1));
        // Berta's clan has no other member, so it ceases to exist when she leaves.
        SendRequest("berta", new LeaveClanRequest());
        // No other match may begin after the hour, or the clan battle would never end.
        SendRequest(
            "carl",
            new AskJoinClanRequest
            {
                clanId = server
                    .AskClan<ReadClanInfoResponse>("anna", new ReadClanInfoRequest { name = "anna" })
                    .clan!.clanId,
            }
        );
        // Carl joins the clan after the hour and has not played yet, so what stops him below is
        // the end of the battle and not turns that he has used himself.
        SendRequest("anna", new ApproveJoinClanRequest { userId = "carl", accept = true });
        TestClient carl = JoinLobby("carl");
        ClanLobbyNews late = WaitForMessage<ClanLobbyNews>(carl, ClanLobbyDoor.Lobby);
        carl.Send(
            new ClanLobbyWish(
                ClanLobbyDoor.Invite,
                late.mates.First(static mate => mate.state == ClanMateState.Ready).id
            )
        );
        // He gets no turns, and his invitation is refused although the lobby still lists somebody
        // as ready.
        Assert.Equal(
            (0, InvitationEnd.Busy),
            (late.turns, WaitForMessage<InvitationOver>(carl, ClanLobbyDoor.Over).why)
        );
        PlayMatch(room, reachesTheSky: true);
        // The finished battle moves from "match" to "last". That may happen shortly after the
        // players have left the room, hence the wait.
        TestServer.WaitUntil(() => ReadBattleInfo("anna").last != null);
        // After a restart the result has to come from storage and not from the server's memory.
        server.Restart();
        ReadClanPvPInfoResponse after = ReadBattleInfo("anna");
        Assert.Equal((1, 0, true), (after.last!.wins, after.last.opWins, after.hasFlown));
        // Single also proves that the match broken off while loading has left no record.
        ClanPvPHistory fight = server
            .AskClan<ReadClanPvPHistoryResponse>("anna", new ReadClanPvPHistoryRequest { matchId = after.last.matchId })
            .records.Single();
        Assert.Equal(("anna", "berta", true), (fight.userId, fight.opUserId, fight.win));
        // Each player has exactly one message, even Berta, whose clan is gone. The titles are
        // sorted, so "clan_war_lost" comes first whichever player it belongs to.
        Assert.Equal(
            ["clan_war_lost", "clan_war_won"],
            new[] { "anna", "berta" }
                .Select(player =>
                    server.AskClan<FetchInboxResponse>(player, new FetchReceivedInboxRequest()).records.Single().title
                )
                .Order()
        );
    }

    /// <summary>
    /// The score must be stored before the players learn of the end, because the server may crash right afterwards.
    /// </summary>
    [Fact]
    public void Clan_battle_score_survives_a_restart_of_the_server_right_after_a_match()
    {
        BeginBattle();
        TestClient anna = JoinLobby("anna");
        TestClient berta = JoinLobby("berta");
        WaitForMessage<ClanLobbyNews>(
            anna,
            ClanLobbyDoor.Lobby,
            static news => news.mates is [{ id: "berta", state: ClanMateState.Ready }]
        );
        // The roles are swapped compared with the test above: Berta invites and Anna accepts. Anna
        // still wins, because it is Berta who leaves the match.
        berta.Send(new ClanLobbyWish(ClanLobbyDoor.Invite, "anna"));
        WaitForMessage<InvitePvPRes>(anna, ClanLobbyDoor.Invited);
        anna.Send(new ClanLobbyWish(ClanLobbyDoor.Accept, "berta"));
        PlayMatch(WaitForMessage<InvitePvPRes>(anna, ClanLobbyDoor.Agreed).r, reachesTheSky: true);
        // PlayMatch returns once Anna has read that the match is over, so the restart follows that
        // news directly. Any wait in between would hide a score that is stored too late.
        server.Restart();
        // One win and one used turn, 3 - 1 = 2. Berta's side must show the same battle mirrored,
        // with the win under opWins.
        Assert.Equal(
            (1, 0, 2),
            (ReadBattleInfo("anna").match!.wins, ReadBattleInfo("anna").match!.opWins, ReadBattleInfo("anna").remain)
        );
        Assert.Equal(
            (0, 1, 2),
            (ReadBattleInfo("berta").match!.wins, ReadBattleInfo("berta").match!.opWins, ReadBattleInfo("berta").remain)
        );
    }

    [Fact]
    public void Players_outside_the_lobby_can_be_invited_too()
    {
        BeginBattle();
        // Berta connects to the social service and not to the lobby, so Anna sees her as Near
        // instead of Ready.
        TestClient berta = server.ConnectAs(SocialDoor.Path, "berta");
        TestClient anna = JoinLobby("anna");
        berta.Send(new SocialRequest(SocialDoor.Login, n: "berta"));
        // Berta must be the first entry, but unlike in the tests where she is in the lobby, others
        // may follow her.
        WaitForMessage<ClanLobbyNews>(
            anna,
            ClanLobbyDoor.Lobby,
            static news => news.mates is [{ id: "berta", state: ClanMateState.Near }, ..]
        );
        anna.Send(new ClanLobbyWish(ClanLobbyDoor.Invite, "berta"));
        Assert.Equal("anna", WaitForMessage<InvitePvPRes>(berta, SocialDoor.Invited).oK);
        // The reason given with the refusal reaches Anna as Busy. A refusal must not prevent the
        // next invitation, which is sent right after it.
        berta.Send(new SocialRequest(SocialDoor.DeclinePvP, oK: "anna", r: SocialDoor.IsBusy));
        Assert.Equal(InvitationEnd.Busy, WaitForMessage<InvitationOver>(anna, ClanLobbyDoor.Over).why);
        anna.Send(new ClanLobbyWish(ClanLobbyDoor.Invite, "berta"));
        WaitForMessage<InvitePvPRes>(berta, SocialDoor.Invited);
        berta.Send(new SocialRequest(SocialDoor.AcceptPvP, oK: "anna"));
        // Both must be sent to the same room, although each hears of it through a different
        // service and under a different code.
        Assert.Equal(
            WaitForMessage<InvitePvPRes>(anna, ClanLobbyDoor.Agreed).r,
            WaitForMessage<InvitePvPRes>(berta, SocialDoor.Accepted).r
        );
    }

    [Fact]
    public void Clan_battle_start_is_announced_after_the_current_battle_ends()
    {
        TestBattle.Begin(3);
        server.Connect();
        int other = CreateClan("anna");
        int own = 0;
        // The id is requested in the callback, because the clan does not exist before the first
        // request is answered.
        GameRequests.SendClanRequest(
            new CreateClanRequest { clan = new() { name = "Comets" } },
            _ => GameRequests.SendClanRequest(new ReadClanInfoRequest(), answer => own = answer.clan!.clanId)
        );
        TestServer.RunUntil(() => own > 0 && SocketManager.Instance.isLoggedIn);
        OwnClan.Store("Comets", 0);
        TestServer.RunUntil(static () => ClanMatches.Now != null);
        // Both clans ask each other for a battle. Two matching requests are enough to begin it, so
        // nobody has to approve one.
        SendRequest("anna", new SendClanPvPRequest { opClanId = own });
        bool isAgreed = false;
        GameRequests.SendClanRequest(new SendClanPvPRequest { opClanId = other }, _ => isAgreed = true);
        TestServer.RunUntil(() => isAgreed);
        // The game only requests clan news while no battle is running.
        ItemManager.isPause = true;
        TestServer.RunUntil(static () => ClanMatches.Now!.match != null);
        // The battle is already known at this point, but its announcement has to wait until the
        // player is back on the home screen.
        Scenes.Load("Home");
        string news = Localizer.Localize("clan_war_begins", ClanMatches.Now!.match!.opClanName);
        TestServer.RunUntil(() => ToastManager.instance.textToast.Value == news);
    }

    [Fact]
    public void Acceptance_by_a_clan_is_announced_after_the_current_battle_ends()
    {
        TestBattle.Begin(3);
        server.Connect();
        int clan = CreateClan("anna");
        bool hasAsked = false;
        GameRequests.SendClanRequest(new AskJoinClanRequest { clanId = clan }, _ => hasAsked = true);
        TestServer.RunUntil(() => hasAsked && SocketManager.Instance.isLoggedIn);
        // The game's own player is known to the server by his device id, so this is the id that
        // Anna approves.
        SendRequest("anna", new ApproveJoinClanRequest { userId = SyncUtils.GetDeviceId(), accept = true });
        // The game must learn of the acceptance by itself. Nothing in this test stores the clan's
        // name.
        TestServer.RunUntil(static () => OwnClan.Name != "");
        Scenes.Load("Home");
        TestServer.RunUntil(static () =>
            ToastManager.instance.textToast.Value == Localizer.Localize("clan_welcome", "Clan of anna")
        );
    }

    [Fact]
    public void Player_in_the_lobby_can_be_invited_as_soon_as_he_can_pay_the_stake()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        // Without gold the player cannot pay the stake, so the others must first see him as Spent.
        DecodeData.Set(SaveKeys.GOLD, 0);
        int other = CreateClan("anna");
        int own = 0;
        GameRequests.SendClanRequest(
            new CreateClanRequest { clan = new() { name = "Comets" } },
            _ => GameRequests.SendClanRequest(new ReadClanInfoRequest(), answer => own = answer.clan!.clanId)
        );
        TestServer.RunUntil(() => own > 0);
        SendRequest("anna", new SendClanPvPRequest { opClanId = own });
        // The lobby is opened in the callback of the second request, when the battle has been
        // agreed.
        GameRequests.SendClanRequest(
            new SendClanPvPRequest { opClanId = other },
            static _ => new GameObject("Lobby").Add<ClanPvPChat>()
        );
        string player = SyncUtils.GetDeviceId();
        ClanMateState? state = null;
        TestServer.RunUntil(static () => GameObject.FindFirst<ClanPvPChat>()?.News != null);
        TestClient anna = JoinLobby("anna");
        // WaitForMessage blocks its thread, while the game needs this one to keep running. Anna
        // therefore listens in a task, and the test watches the state that the task sets.
        Task hears = Task.Run(() =>
        {
            foreach (ClanMateState awaited in (ClanMateState[])[ClanMateState.Spent, ClanMateState.Ready])
                state = WaitForMessage<ClanLobbyNews>(
                    anna,
                    ClanLobbyDoor.Lobby,
                    news => news.mates.Exists(mate => mate.id == player && mate.state == awaited)
                )
                    .mates.Find(mate => mate.id == player)!
                    .state;
        });
        TestServer.RunUntil(() => state == ClanMateState.Spent);
        // Granted after Anna has seen Spent, because the task waits for the two states in this
        // order and would miss Spent if the gold came earlier. The amount is exactly one stake.
        Rewards.Grant(TypeRewardAll.GOLD, 10_000, TransactionSource.Cheat, null);
        TestServer.RunUntil(() => state == ClanMateState.Ready);
    }

    /// <summary>
    /// Opens the lobby of a battle between the clans of Anna and Berta. The player belongs to Berta's.
    /// </summary>
    (ClanPvPManager Lobby, TestClient Anna, TestClient Berta) EnterLobby()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        server.Connect();
        int own = CreateClan("berta");
        int other = CreateClan("anna");
        bool hasAsked = false;
        GameRequests.SendClanRequest(new AskJoinClanRequest { clanId = own }, _ => hasAsked = true);
        TestServer.RunUntil(() => hasAsked);
        Assert.Equal(
            ClanStt.OK,
            SendRequest("berta", new ApproveJoinClanRequest { userId = SyncUtils.GetDeviceId(), accept = true })
        );
        // The clans ask each other, which begins the battle without an approval.
        SendRequest("anna", new SendClanPvPRequest { opClanId = own });
        SendRequest("berta", new SendClanPvPRequest { opClanId = other });
        TestClient anna = JoinLobby("anna");
        TestClient berta = JoinLobby("berta");
        // Berta's clan has two members here, so she is searched for in the list instead of being
        // expected as its single entry.
        WaitForMessage<ClanLobbyNews>(
            anna,
            ClanLobbyDoor.Lobby,
            static news => news.mates.Exists(static mate => mate is { id: "berta", state: ClanMateState.Ready })
        );
        Scenes.Load(ClanPvPManager.Scene);
        // The scene exists before the server's news reaches it. The full number of turns on the
        // label shows that the lobby has its data.
        TestServer.RunUntil(static () =>
            GameObject.FindFirst<ClanPvPManager>()?.txtTurns.Value
            == Localizer.Localize("clan_war_turns", ClanMatchRules.Turns)
        );
        ClanPvPManager lobby = GameObject.FindFirst<ClanPvPManager>()!;
        return (lobby, anna, berta);
    }

    [Fact]
    public void Invitation_is_shown_even_while_the_player_is_inviting_somebody()
    {
        ClanPvPManager lobby = EnterLobby().Lobby;
        SyncDataUtil.SetNameUser("Player");
        // Rows may hide their fight button, so the first row that shows it is taken.
        Button fight = GameObject.FindAll<PvPClanUser>().First(static row => row.btnFight.GameObject.Active).btnFight;
        bool IsTooDear() => fight.Get<Image>()!.Effects.Grey > 0;
        // Makes sure that the button was grey before the gold arrived. Otherwise the wait below
        // would prove nothing.
        Assert.True(IsTooDear());
        Rewards.Grant(TypeRewardAll.GOLD, 10_000, TransactionSource.Cheat, null);
        TestServer.RunUntil(() => !IsTooDear());
        fight.Click();
        // The invitation arrives while the server is still checking whether the player may fight.
        lobby.chat.Invited.Raise(new(ClanLobbyDoor.Invited, "", "carla", "Carla", 0, new(PVPType.PvP1vs1Clan)));
        // By now the server has answered the player's own invitation. Handling that answer must
        // not have removed Carla's.
        TestServer.RunUntil(static () => !WaitScene.Instance.isForceShowLoading);
        Assert.Equal((true, "Carla"), (UIClanInvite.HasInvitation, UIClanInvite.Instance.txtName.Value));
    }

    [Fact]
    public void Lobby_does_not_show_the_turns_left_while_the_last_match_is_being_counted()
    {
        (ClanPvPManager lobby, TestClient anna, TestClient berta) = EnterLobby();
        // The match is agreed but never played. It is still open when the hour ends, so the battle
        // is being counted instead of being over.
        anna.Send(new ClanLobbyWish(ClanLobbyDoor.Invite, "berta"));
        WaitForMessage<InvitePvPRes>(berta, ClanLobbyDoor.Invited);
        berta.Send(new ClanLobbyWish(ClanLobbyDoor.Accept, "anna"));
        WaitForMessage<InvitePvPRes>(berta, ClanLobbyDoor.Agreed);
        server.Clock.Move(TimeSpan.FromMinutes(ClanMatchRules.Length + 1));
        server.Connect();
        // Waits for both the label and the news without turns, so that the line below checks the
        // final display.
        TestServer.RunUntil(() =>
            lobby.txtTime.Value == Localizer.Localize("clan_war_counting") && lobby.chat.News!.turns == 0
        );
        Assert.False(lobby.txtTurns.GameObject.Active);
    }

    [Fact]
    public void Lobby_leads_to_the_clan_screen_when_the_battle_has_ended()
    {
        EnterLobby();
        // No match has been agreed here, so nothing is left to count and the battle ends with the
        // hour. The lobby must then close by itself.
        server.Clock.Move(TimeSpan.FromMinutes(ClanMatchRules.Length + 1));
        TestServer.RunUntil(static () => Scenes.Active == "ClanHome");
    }

    [Fact]
    public void Clan_with_one_member_gets_a_clan_battle_and_opponents()
    {
        CreateClan("anna");
        ReadClanPvPInfoResponse own = ReadBattleInfo("anna");
        Assert.Single(own.received);
        // Any free clan will do, and the last one is taken. No player of the test belongs to it,
        // yet the battle must begin, so the wait below allows time for its agreement.
        Assert.Equal(ClanStt.OK, SendRequest("anna", new SendClanPvPRequest { opClanId = own.free[^1].clanId }));
        TestServer.WaitUntil(() => ReadBattleInfo("anna").match != null);
        TestClient anna = JoinLobby("anna");
        ClanLobbyMate ready = WaitForMessage<ClanLobbyNews>(anna, ClanLobbyDoor.Lobby)
            .mates.First(static mate => mate.state == ClanMateState.Ready);
        anna.Send(new ClanLobbyWish(ClanLobbyDoor.Invite, ready.id));
        // The invited mate has no connection in this test, so the agreement shows that the server
        // answers for him.
        string room = WaitForMessage<InvitePvPRes>(anna, ClanLobbyDoor.Agreed).r;
        TestClient seat = server.ConnectAs(RoomDoor.Path, "anna");
        seat.Send(new RoomWish(RoomDoor.Join, room, "1"));
        // Skips other news until somebody enters the room, and checks that it is the very player
        // who was invited.
        while (seat.Receive<RoomNews>() is not { c: RoomDoor.Came, player: { } other } || other.id != ready.id) { }
    }

    /// <summary>
    /// Nobody of the other clan is online, so simulated players replace them. If a friend takes such a seat and loses,
    /// the win must not count.
    /// </summary>
    [Fact]
    public void Simulated_players_replace_absent_opponents_and_a_friend_in_their_seat_gives_no_win()
    {
        BeginBattle();
        TestClient anna = JoinLobby("anna");
        ClanLobbyMate ready = WaitForMessage<ClanLobbyNews>(anna, ClanLobbyDoor.Lobby)
            .mates.First(static mate => mate.state == ClanMateState.Ready);
        anna.Send(new ClanLobbyWish(ClanLobbyDoor.Invite, ready.id));
        string room = WaitForMessage<InvitePvPRes>(anna, ClanLobbyDoor.Agreed).r;
        // Anna has agreed on this match with a simulated player, but PlayMatch lets Berta join the
        // room in his place.
        PlayMatch(room, reachesTheSky: true);
        // Neither a win nor a used turn: the clan still has all 3, although the match had begun
        // and Berta left it.
        Assert.Equal((0, 3), (ReadBattleInfo("anna").match!.wins, ReadBattleInfo("anna").remain));
    }

    [Fact]
    public void Leaving_the_clan_also_removes_the_player_from_its_battle_lobby()
    {
        BeginBattle();
        TestClient anna = JoinLobby("anna");
        TestClient berta = JoinLobby("berta");
        WaitForMessage<ClanLobbyNews>(
            anna,
            ClanLobbyDoor.Lobby,
            static news => news.mates is [{ id: "berta", state: ClanMateState.Ready }]
        );
        berta.Send(new ClanLobbyWish(ClanLobbyDoor.Invite, "anna"));
        WaitForMessage<InvitePvPRes>(anna, ClanLobbyDoor.Invited);
        Assert.Equal(ClanStt.OK, SendRequest("berta", new LeaveClanRequest()));
        // The invitation was still open when Berta left her clan, so accepting it must fail with
        // Gone instead of creating a room.
        anna.Send(new ClanLobbyWish(ClanLobbyDoor.Accept, "berta"));
        Assert.Equal(InvitationEnd.Gone, WaitForMessage<InvitationOver>(anna, ClanLobbyDoor.Over).why);
        // Berta's own lobby connection is told that the battle has ended for her.
        WaitForMessage<ClanLobbyWish>(berta, ClanLobbyDoor.Ended);
    }

    /// <summary>Wins in these matches count for a clan, so players must not arrange them with a friend.</summary>
    [Theory]
    [InlineData(PVPType.PvP1vs1Clan, 10_000)]
    [InlineData(PVPType.PVP1vs1ClanTour, ClanTourRules.Stake)]
    [InlineData(PVPType.PVP1vs1ClanTour, 0)]
    public void Players_cannot_create_rooms_for_matches_that_count_for_clans(PVPType kind, int bet)
    {
        TestClient anna = server.ConnectAs(RoomDoor.Path, "anna");
        // The kind of match decides, not the stake: the last case bets 0 and must be refused as
        // well.
        anna.Send(new RoomWish(RoomDoor.Create, "ours", "1", 2, terms: new(kind, bet, code: "ours")));
        Assert.Equal(RoomDoor.Refused, anna.Receive<RoomNews>().c);
    }
}
