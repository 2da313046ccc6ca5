using System.Text.Json;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Tests clan battles with connections of both sides.</summary>
public sealed class ClanWarTests : IDisposable
{
    readonly TestServer server = new(matchPace: 2);

    public void Dispose() => server.Dispose();

    ClanStt Try<TReply>(string player, ClanRequest<TReply> request) where TReply : ClanBaseResponse => (ClanStt)server.AskClan<ClanBaseResponse>(player, request).status;

    int Found(string leader)
    {
        Try(leader, new CreateClanRequest { clan = new() { name = "Clan of " + leader } });
        return server.AskClan<ReadClanInfoResponse>(leader, new ReadClanInfoRequest { name = leader }).clan!.clanId;
    }

    ReadClanPvPInfoResponse Ask(string player) => server.AskClan<ReadClanPvPInfoResponse>(player, new ReadClanPvPInfoRequest());

    static T Hear<T>(LiveVisitor visitor, int code, Func<T, bool>? wanted = null)
    {
        while (true)
        {
            string text = visitor.Hear();
            using JsonDocument message = JsonDocument.Parse(text);
            if (message.RootElement.GetProperty("c").GetInt32() == code && JsonSerializer.Deserialize<T>(text)! is var told && wanted?.Invoke(told) != false)
                return told;
        }
    }

    LiveVisitor Enter(string player)
    {
        LiveVisitor visitor = server.Visit(ClanLobbyDoor.Path, player);
        visitor.Say(new ClanLobbyWish(ClanLobbyDoor.Enter, version: "1", canPay: true));
        return visitor;
    }

    void BeginBattle()
    {
        int anna = Found("anna"), berta = Found("berta");
        Assert.Equal(ClanStt.OK, Try("anna", new SendClanPvPRequest { opClanId = berta }));
        ClanPvPReq asked = Ask("berta").received.Single(wish => wish.clanId == anna);
        Assert.Equal(ClanStt.INVALID_PARAM, Try("anna", new ApproveClanPvPRequest { reqId = asked.reqId, accept = true }));
        Assert.Equal(ClanStt.OK, Try("berta", new ApproveClanPvPRequest { reqId = asked.reqId, accept = true }));
        Assert.Equal(ClanStt.CLAN_HAD_OTHER_PVP_MATCH, Try("anna", new SendClanPvPRequest { opClanId = 1 }));
        Assert.False(Gate.IsName(Ask("anna").match!.matchId));
    }

    static MatchState? StateIn(RoomNews news) => news.values?.TryGetValue(MatchState.Key, out JsonElement state) == true ? state.Deserialize<MatchState>() : null;

    static MatchState Await(LiveVisitor visitor, MatchPhase phase)
    {
        while (true)
        {
            if (StateIn(visitor.Hear<RoomNews>()) is { } state && state.phase == phase)
                return state;
        }
    }

    /// <summary>
    /// Lets both players join a match and Berta leave it, either while it loads or after it has begun. They join at once, because a player who waits
    /// alone may get a simulated opponent.
    /// </summary>
    void Fly(string room, bool reachesTheSky)
    {
        LiveVisitor anna = server.Visit(RoomDoor.Path, "anna"), berta = server.Visit(RoomDoor.Path, "berta");
        anna.Say(new RoomWish(RoomDoor.Join, room, "1"));
        berta.Say(new RoomWish(RoomDoor.Join, room, "1"));
        MatchState loading = Await(anna, MatchPhase.Loading);
        if (reachesTheSky)
        {
            foreach (LiveVisitor player in (LiveVisitor[])[anna, berta])
                player.Say(new RoomWish(RoomDoor.ChangeSelf, values: new() { [MatchWords.Ready] = JsonSerializer.SerializeToElement(loading.id) }));
            Await(anna, MatchPhase.Flying);
        }
        berta.Say(new RoomWish(RoomDoor.Leave));
        Await(anna, MatchPhase.Over);
        anna.Say(new RoomWish(RoomDoor.Leave));
    }

    [Fact]
    public void Delayed_response_does_not_replace_a_newer_one()
    {
        using Line line = new(server.Address);
        TestProfile.Begin();
        ServerLink.Open(line.Address);
        // The first request of a run waits for another one. Send it now, because the test delays the next one.
        ClanMatches.Read();
        TestServer.Run(0.5f);
        line.HoldNext();
        ClanMatches.Read();
        TestServer.RunUntil(() => line.IsHolding);
        GameRequests.AskClan(new CreateClanRequest { clan = new() { name = "Comets" } }, static _ => ClanMatches.Read());
        TestServer.RunUntil(static () => ClanMatches.Now != null);
        line.LetGo();
        TestServer.Run(0.5f);
        Assert.NotNull(ClanMatches.Now);
        World.Reset();
    }

    [Fact]
    public void Player_with_two_devices_is_invited_on_both_and_plays_on_the_one_that_accepts()
    {
        BeginBattle();
        LiveVisitor anna = Enter("anna"), phone = Enter("berta"), desk = Enter("berta");
        foreach (LiveVisitor device in (LiveVisitor[])[anna, phone, desk])
            Hear<ClanLobbyNews>(device, ClanLobbyDoor.Lobby);
        anna.Say(new ClanLobbyWish(ClanLobbyDoor.Invite, "berta"));
        foreach (LiveVisitor device in (LiveVisitor[])[phone, desk])
            Assert.Equal("anna", Hear<InvitePvPRes>(device, ClanLobbyDoor.Invited).oK);
        phone.Say(new ClanLobbyWish(ClanLobbyDoor.Accept, "anna"));
        Assert.Equal("anna", Hear<InvitePvPRes>(phone, ClanLobbyDoor.Agreed).oK);
        Assert.Equal(InvitationEnd.Withdrawn, Hear<InvitationOver>(desk, ClanLobbyDoor.Over).why);
    }

    [Fact]
    public void Deleting_a_player_whose_id_equals_that_of_a_battle_does_not_delete_the_battle()
    {
        BeginBattle();
        string battle = Ask("anna").match!.matchId;
        server.Ask<DeleteAccountResponse>(battle, new DeleteAccountRequest());
        Assert.Equal(battle, Ask("anna").match?.matchId);
    }

    [Fact]
    public void Clan_battle_score_is_decided_by_the_server()
    {
        BeginBattle();
        LiveVisitor anna = Enter("anna"), berta = Enter("berta");
        Hear<ClanLobbyNews>(anna, ClanLobbyDoor.Lobby, static news => news.mates is [{ id: "berta", state: ClanMateState.Ready }]);

        // Only the invited player can accept, not the one who has invited him.
        anna.Say(new ClanLobbyWish(ClanLobbyDoor.Invite, "berta"));
        anna.Say(new ClanLobbyWish(ClanLobbyDoor.Accept, "berta"));
        Assert.Equal(InvitationEnd.Late, Hear<InvitationOver>(anna, ClanLobbyDoor.Over).why);
        // Both invite each other at the same time. That must create only one room.
        berta.Say(new ClanLobbyWish(ClanLobbyDoor.Invite, "anna"));
        string room = Hear<InvitePvPRes>(anna, ClanLobbyDoor.Agreed).r;
        Assert.Equal(room, Hear<InvitePvPRes>(berta, ClanLobbyDoor.Agreed).r);
        Assert.Equal(2, Ask("anna").remain);

        // A match that ends before it has begun does not use up a turn.
        Fly(room, reachesTheSky: false);
        Assert.Equal((3, 3, 0), (Ask("anna").remain, Ask("berta").remain, Ask("anna").match!.wins));

        anna.Say(new ClanLobbyWish(ClanLobbyDoor.Invite, "berta"));
        Assert.Equal(new MatchTerms(PVPType.PvP1vs1Clan, 10_000), Hear<InvitePvPRes>(berta, ClanLobbyDoor.Invited).terms);
        berta.Say(new ClanLobbyWish(ClanLobbyDoor.Accept, "anna"));
        room = Hear<InvitePvPRes>(berta, ClanLobbyDoor.Agreed).r;
        // The hour ends and one clan is dissolved during the match, which must still count.
        server.Clock.Move(TimeSpan.FromMinutes(ClanMatchRules.Length + 1));
        Try("berta", new LeaveClanRequest());
        // No other match may begin after the hour, or the clan battle would never end.
        Try("carl", new AskJoinClanRequest { clanId = server.AskClan<ReadClanInfoResponse>("anna", new ReadClanInfoRequest { name = "anna" }).clan!.clanId });
        Try("anna", new ApproveJoinClanRequest { userId = "carl", accept = true });
        LiveVisitor carl = Enter("carl");
        ClanLobbyNews late = Hear<ClanLobbyNews>(carl, ClanLobbyDoor.Lobby);
        carl.Say(new ClanLobbyWish(ClanLobbyDoor.Invite, late.mates.First(static mate => mate.state == ClanMateState.Ready).id));
        Assert.Equal((0, InvitationEnd.Busy), (late.turns, Hear<InvitationOver>(carl, ClanLobbyDoor.Over).why));
        Fly(room, reachesTheSky: true);
        TestServer.Until(() => Ask("anna").last != null);
        server.Restart();
        ReadClanPvPInfoResponse after = Ask("anna");
        Assert.Equal((1, 0, true), (after.last!.wins, after.last.opWins, after.hasFlown));
        ClanPvPHistory fight = server.AskClan<ReadClanPvPHistoryResponse>("anna", new ReadClanPvPHistoryRequest { matchId = after.last.matchId }).records.Single();
        Assert.Equal(("anna", "berta", true), (fight.userId, fight.opUserId, fight.win));
        Assert.Equal(["clan_war_lost", "clan_war_won"], new[] { "anna", "berta" }.Select(player => server.AskClan<FetchInboxResponse>(player, new FetchReceivedInboxRequest()).records.Single().title).Order());
    }

    /// <summary>The score must be stored before the players learn of the end, because the server may crash right afterwards.</summary>
    [Fact]
    public void Clan_battle_score_survives_a_restart_of_the_server_right_after_a_match()
    {
        BeginBattle();
        LiveVisitor anna = Enter("anna"), berta = Enter("berta");
        Hear<ClanLobbyNews>(anna, ClanLobbyDoor.Lobby, static news => news.mates is [{ id: "berta", state: ClanMateState.Ready }]);
        berta.Say(new ClanLobbyWish(ClanLobbyDoor.Invite, "anna"));
        Hear<InvitePvPRes>(anna, ClanLobbyDoor.Invited);
        anna.Say(new ClanLobbyWish(ClanLobbyDoor.Accept, "berta"));
        Fly(Hear<InvitePvPRes>(anna, ClanLobbyDoor.Agreed).r, reachesTheSky: true);
        server.Restart();
        Assert.Equal((1, 0, 2), (Ask("anna").match!.wins, Ask("anna").match!.opWins, Ask("anna").remain));
        Assert.Equal((0, 1, 2), (Ask("berta").match!.wins, Ask("berta").match!.opWins, Ask("berta").remain));
    }

    [Fact]
    public void Players_outside_the_lobby_can_be_invited_too()
    {
        BeginBattle();
        LiveVisitor berta = server.Visit(SocialDoor.Path, "berta"), anna = Enter("anna");
        berta.Say(new SocialRequest(SocialDoor.Login, n: "berta"));
        Hear<ClanLobbyNews>(anna, ClanLobbyDoor.Lobby, static news => news.mates is [{ id: "berta", state: ClanMateState.Near }, ..]);
        anna.Say(new ClanLobbyWish(ClanLobbyDoor.Invite, "berta"));
        Assert.Equal("anna", Hear<InvitePvPRes>(berta, SocialDoor.Invited).oK);
        berta.Say(new SocialRequest(SocialDoor.DeclinePvP, oK: "anna", r: SocialDoor.IsBusy));
        Assert.Equal(InvitationEnd.Busy, Hear<InvitationOver>(anna, ClanLobbyDoor.Over).why);
        anna.Say(new ClanLobbyWish(ClanLobbyDoor.Invite, "berta"));
        Hear<InvitePvPRes>(berta, SocialDoor.Invited);
        berta.Say(new SocialRequest(SocialDoor.AcceptPvP, oK: "anna"));
        Assert.Equal(Hear<InvitePvPRes>(anna, ClanLobbyDoor.Agreed).r, Hear<InvitePvPRes>(berta, SocialDoor.Accepted).r);
    }

    [Fact]
    public void Clan_battle_start_is_announced_after_the_current_battle_ends()
    {
        TestBattle.Begin(3);
        server.Connect();
        int other = Found("anna"), own = 0;
        GameRequests.AskClan(new CreateClanRequest { clan = new() { name = "Comets" } }, _ =>
            GameRequests.AskClan(new ReadClanInfoRequest(), answer => own = answer.clan!.clanId));
        TestServer.RunUntil(() => own > 0 && SocketManager.Instance.isLoggedIn);
        OwnClan.Sign("Comets", 0);
        TestServer.RunUntil(static () => ClanMatches.Now != null);
        Try("anna", new SendClanPvPRequest { opClanId = own });
        bool isAgreed = false;
        GameRequests.AskClan(new SendClanPvPRequest { opClanId = other }, _ => isAgreed = true);
        TestServer.RunUntil(() => isAgreed);
        // The game only requests clan news while no battle is running.
        ItemManager.isPause = true;
        TestServer.RunUntil(static () => ClanMatches.Now!.match != null);
        Scenes.Load("Home");
        string news = Words.Say("clan_war_begins", ClanMatches.Now!.match!.opClanName);
        TestServer.RunUntil(() => ToastManager.instance.textToast.Value == news);
    }

    [Fact]
    public void Acceptance_by_a_clan_is_announced_after_the_current_battle_ends()
    {
        TestBattle.Begin(3);
        server.Connect();
        int clan = Found("anna");
        bool hasAsked = false;
        GameRequests.AskClan(new AskJoinClanRequest { clanId = clan }, _ => hasAsked = true);
        TestServer.RunUntil(() => hasAsked && SocketManager.Instance.isLoggedIn);
        Try("anna", new ApproveJoinClanRequest { userId = SyncUtils.GetDeviceId(), accept = true });
        TestServer.RunUntil(static () => OwnClan.Name != "");
        Scenes.Load("Home");
        TestServer.RunUntil(static () => ToastManager.instance.textToast.Value == Words.Say("clan_welcome", "Clan of anna"));
    }

    [Fact]
    public void Player_in_the_lobby_can_be_invited_as_soon_as_he_can_pay_the_stake()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        DecodeData.Set(GAMESTATE.GOLD, 0);
        int other = Found("anna"), own = 0;
        GameRequests.AskClan(new CreateClanRequest { clan = new() { name = "Comets" } }, _ =>
            GameRequests.AskClan(new ReadClanInfoRequest(), answer => own = answer.clan!.clanId));
        TestServer.RunUntil(() => own > 0);
        Try("anna", new SendClanPvPRequest { opClanId = own });
        GameRequests.AskClan(new SendClanPvPRequest { opClanId = other }, static _ => new GameObject("Lobby").Add<ClanPvPChat>());
        string player = SyncUtils.GetDeviceId();
        ClanMateState? state = null;
        TestServer.RunUntil(static () => GameObject.FindFirst<ClanPvPChat>()?.News != null);
        LiveVisitor anna = Enter("anna");
        Task hears = Task.Run(() =>
        {
            foreach (ClanMateState awaited in (ClanMateState[])[ClanMateState.Spent, ClanMateState.Ready])
                state = Hear<ClanLobbyNews>(anna, ClanLobbyDoor.Lobby, news => news.mates.Exists(mate => mate.id == player && mate.state == awaited)).mates.Find(mate => mate.id == player)!.state;
        });
        TestServer.RunUntil(() => state == ClanMateState.Spent);
        Rewards.Grant(TypeRewardAll.GOLD, 10_000, TransactionSource.Cheat, null);
        TestServer.RunUntil(() => state == ClanMateState.Ready);
    }

    /// <summary>Opens the lobby of a battle between the clans of Anna and Berta. The player belongs to Berta's.</summary>
    (ClanPvPManager Lobby, LiveVisitor Anna, LiveVisitor Berta) EnterLobby()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        server.Connect();
        int own = Found("berta"), other = Found("anna");
        bool hasAsked = false;
        GameRequests.AskClan(new AskJoinClanRequest { clanId = own }, _ => hasAsked = true);
        TestServer.RunUntil(() => hasAsked);
        Assert.Equal(ClanStt.OK, Try("berta", new ApproveJoinClanRequest { userId = SyncUtils.GetDeviceId(), accept = true }));
        Try("anna", new SendClanPvPRequest { opClanId = own });
        Try("berta", new SendClanPvPRequest { opClanId = other });
        LiveVisitor anna = Enter("anna"), berta = Enter("berta");
        Hear<ClanLobbyNews>(anna, ClanLobbyDoor.Lobby, static news => news.mates.Exists(static mate => mate is { id: "berta", state: ClanMateState.Ready }));
        Scenes.Load(ClanPvPManager.Scene);
        TestServer.RunUntil(static () => GameObject.FindFirst<ClanPvPManager>()?.txtTurns.Value == Words.Say("clan_war_turns", ClanMatchRules.Turns));
        ClanPvPManager lobby = GameObject.FindFirst<ClanPvPManager>()!;
        return (lobby, anna, berta);
    }

    [Fact]
    public void Invitation_is_shown_even_while_the_player_is_inviting_somebody()
    {
        ClanPvPManager lobby = EnterLobby().Lobby;
        SyncDataUtil.SetNameUser("Player");
        Button fight = GameObject.FindAll<PvPClanUser>().First(static row => row.btnFight.GameObject.Active).btnFight;
        bool IsTooDear() => fight.Get<Image>()!.Effects.Grey > 0;
        Assert.True(IsTooDear());
        Rewards.Grant(TypeRewardAll.GOLD, 10_000, TransactionSource.Cheat, null);
        TestServer.RunUntil(() => !IsTooDear());
        fight.Click();
        // The invitation arrives while the server is still checking whether the player may fight.
        lobby.chat.Invited.Raise(new(ClanLobbyDoor.Invited, "", "carla", "Carla", 0, new(PVPType.PvP1vs1Clan)));
        TestServer.RunUntil(static () => !WaitScene.Instance.isForceShowLoading);
        Assert.Equal((true, "Carla"), (UIClanInvite.IsAsked, UIClanInvite.Instance.txtName.Value));
    }

    [Fact]
    public void Lobby_does_not_show_the_turns_left_while_the_last_match_is_being_counted()
    {
        (ClanPvPManager lobby, LiveVisitor anna, LiveVisitor berta) = EnterLobby();
        anna.Say(new ClanLobbyWish(ClanLobbyDoor.Invite, "berta"));
        Hear<InvitePvPRes>(berta, ClanLobbyDoor.Invited);
        berta.Say(new ClanLobbyWish(ClanLobbyDoor.Accept, "anna"));
        Hear<InvitePvPRes>(berta, ClanLobbyDoor.Agreed);
        server.Clock.Move(TimeSpan.FromMinutes(ClanMatchRules.Length + 1));
        server.Connect();
        TestServer.RunUntil(() => lobby.txtTime.Value == Words.Say("clan_war_counting") && lobby.chat.News!.turns == 0);
        Assert.False(lobby.txtTurns.GameObject.Active);
    }

    [Fact]
    public void Lobby_leads_to_the_clan_screen_when_the_battle_has_ended()
    {
        EnterLobby();
        server.Clock.Move(TimeSpan.FromMinutes(ClanMatchRules.Length + 1));
        TestServer.RunUntil(static () => Scenes.Active == "ClanHome");
    }

    [Fact]
    public void Clan_with_one_member_gets_a_clan_battle_and_opponents()
    {
        Found("anna");
        ReadClanPvPInfoResponse own = Ask("anna");
        Assert.Single(own.received);
        Assert.Equal(ClanStt.OK, Try("anna", new SendClanPvPRequest { opClanId = own.free[^1].clanId }));
        TestServer.Until(() => Ask("anna").match != null);
        LiveVisitor anna = Enter("anna");
        ClanLobbyMate ready = Hear<ClanLobbyNews>(anna, ClanLobbyDoor.Lobby).mates.First(static mate => mate.state == ClanMateState.Ready);
        anna.Say(new ClanLobbyWish(ClanLobbyDoor.Invite, ready.id));
        string room = Hear<InvitePvPRes>(anna, ClanLobbyDoor.Agreed).r;
        LiveVisitor seat = server.Visit(RoomDoor.Path, "anna");
        seat.Say(new RoomWish(RoomDoor.Join, room, "1"));
        while (seat.Hear<RoomNews>() is not { c: RoomDoor.Came, player: { } other } || other.id != ready.id)
        {
        }
    }

    /// <summary>
    /// Nobody of the other clan is online, so simulated players replace them. If a friend takes such a seat and loses, the win must not count.
    /// </summary>
    [Fact]
    public void Simulated_players_replace_absent_opponents_and_a_friend_in_their_seat_gives_no_win()
    {
        BeginBattle();
        LiveVisitor anna = Enter("anna");
        ClanLobbyMate ready = Hear<ClanLobbyNews>(anna, ClanLobbyDoor.Lobby).mates.First(static mate => mate.state == ClanMateState.Ready);
        anna.Say(new ClanLobbyWish(ClanLobbyDoor.Invite, ready.id));
        string room = Hear<InvitePvPRes>(anna, ClanLobbyDoor.Agreed).r;
        Fly(room, reachesTheSky: true);
        Assert.Equal((0, 3), (Ask("anna").match!.wins, Ask("anna").remain));
    }

    [Fact]
    public void Leaving_the_clan_also_removes_the_player_from_its_battle_lobby()
    {
        BeginBattle();
        LiveVisitor anna = Enter("anna"), berta = Enter("berta");
        Hear<ClanLobbyNews>(anna, ClanLobbyDoor.Lobby, static news => news.mates is [{ id: "berta", state: ClanMateState.Ready }]);
        berta.Say(new ClanLobbyWish(ClanLobbyDoor.Invite, "anna"));
        Hear<InvitePvPRes>(anna, ClanLobbyDoor.Invited);
        Assert.Equal(ClanStt.OK, Try("berta", new LeaveClanRequest()));
        anna.Say(new ClanLobbyWish(ClanLobbyDoor.Accept, "berta"));
        Assert.Equal(InvitationEnd.Gone, Hear<InvitationOver>(anna, ClanLobbyDoor.Over).why);
        Hear<ClanLobbyWish>(berta, ClanLobbyDoor.Ended);
    }

    /// <summary>Wins in these matches count for a clan, so players must not arrange them with a friend.</summary>
    [Theory]
    [InlineData(PVPType.PvP1vs1Clan, 10_000)]
    [InlineData(PVPType.PVP1vs1ClanTour, ClanTourRules.Stake)]
    [InlineData(PVPType.PVP1vs1ClanTour, 0)]
    public void Players_cannot_create_rooms_for_matches_that_count_for_clans(PVPType kind, int bet)
    {
        LiveVisitor anna = server.Visit(RoomDoor.Path, "anna");
        anna.Say(new RoomWish(RoomDoor.Create, "ours", "1", 2, terms: new(kind, bet, code: "ours")));
        Assert.Equal(RoomDoor.Refused, anna.Hear<RoomNews>().c);
    }
}
