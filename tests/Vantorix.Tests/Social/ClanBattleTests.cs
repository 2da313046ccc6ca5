using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>Tests clan battles with connections of both sides.</summary>
public sealed class ClanBattleTests : GameTest, IDisposable
{
    TestServer server = new(matchPace: 2);

    public void Dispose() => server.Dispose();

    ClanStatusCode SendRequest<TReply>(string player, ClanRequest<TReply> request)
        where TReply : ClanBaseResponse => (ClanStatusCode)server.AskClan(player, request).Status;

    ReadClanBattleResponse ReadBattleInfo(string player) => server.AskClan(player, new ReadClanBattleRequest());

    TestClient JoinLobby(string player)
    {
        TestClient visitor = server.ConnectAs(ClanLobbyProtocol.Path, player);
        visitor.Send(new ClanLobbyMessage(ClanLobbyProtocol.Enter, Version: "1", CanPayStake: true));
        return visitor;
    }

    /// <summary>Begins a battle between the clans of Anna and Berta.</summary>
    void BeginBattle()
    {
        int anna = server.CreateClan("anna");
        int berta = server.CreateClan("berta");
        SendRequest("anna", new SendClanChallengeRequest { OpponentClanId = berta });
        SendRequest("berta", new SendClanChallengeRequest { OpponentClanId = anna });
    }

    /// <summary>Lets both enter the lobby of their battle, and waits until they can invite each other.</summary>
    (TestClient Anna, TestClient Berta) JoinLobby()
    {
        TestClient anna = JoinLobby("anna");
        TestClient berta = JoinLobby("berta");
        anna.Receive<ClanLobbyState>(
            ClanLobbyProtocol.LobbyChanged,
            static news =>
                news.OpponentMembers.Exists(static mate => mate is { PlayerId: "berta", State: ClanMemberState.Ready })
        );
        return (anna, berta);
    }

    /// <summary>Anna invites Berta, who accepts. Returns the room in which they meet.</summary>
    static string ArrangeMatch(TestClient anna, TestClient berta)
    {
        anna.Send(new ClanLobbyMessage(ClanLobbyProtocol.Invite, "berta"));
        berta.Receive<MatchInvitationMessage>(ClanLobbyProtocol.Invited);
        berta.Send(new ClanLobbyMessage(ClanLobbyProtocol.Accept, "anna"));
        return berta.Receive<MatchInvitationMessage>(ClanLobbyProtocol.FightAgreed).RoomName;
    }

    [Fact]
    public void Clan_battle_begins_when_the_challenged_clan_accepts_and_each_clan_has_only_one()
    {
        server.CreateClan("anna");
        SendRequest("anna", new SendClanChallengeRequest { OpponentClanId = server.CreateClan("berta") });
        ClanChallenge challenge = ReadBattleInfo("berta")
            .ReceivedChallenges.Single(static challenge => challenge.ChallengerName == "Clan of anna");
        AnswerClanChallengeRequest answer = new() { ChallengeId = challenge.Id, IsAccepted = true };
        Assert.Equal(
            [ClanStatusCode.InvalidRequest, ClanStatusCode.Ok],
            new[] { SendRequest("anna", answer), SendRequest("berta", answer) }
        );
        Assert.Equal(
            ClanStatusCode.ClanAlreadyInBattle,
            SendRequest("anna", new SendClanChallengeRequest { OpponentClanId = 1 })
        );
    }

    /// <summary>
    /// Lets both players join a match and Berta leave it, either while it loads or after it has begun. They join at
    /// once, because a player who waits alone may get a simulated opponent.
    /// </summary>
    void PlayMatch(string room, bool reachesTheSky)
    {
        TestClient anna = server.ConnectAs(RoomProtocol.Path, "anna");
        TestClient berta = server.ConnectAs(RoomProtocol.Path, "berta");
        anna.Send(new RoomRequest(RoomProtocol.Join, room, "1"));
        berta.Send(new RoomRequest(RoomProtocol.Join, room, "1"));
        MatchState loading = anna.WaitForPhase(MatchPhase.Loading);
        if (reachesTheSky)
        {
            foreach (TestClient player in (TestClient[])[anna, berta])
                player.SetOwnValue(MatchValueKeys.Ready, loading.Id);
            anna.WaitForPhase(MatchPhase.Flying);
        }
        berta.LeaveRoom();
        anna.WaitForPhase(MatchPhase.Over);
        anna.LeaveRoom();
    }

    [Fact]
    public void Delayed_response_does_not_replace_a_newer_one()
    {
        using NetworkProxy line = new(server.Address);
        TestProfile.Begin();
        ServerLink.Open(line.Address);
        // The first request of a run waits for another one. Send it now, because the test delays the next one.
        OwnClanBattle.RequestState();
        TestServer.Run(0.5f);
        line.HoldNext();
        OwnClanBattle.RequestState();
        TestServer.RunUntil(() => line.IsHolding);
        server.CreateClan();
        OwnClanBattle.RequestState();
        TestServer.RunUntil(static () => OwnClanBattle.State != null);
        line.ReleaseResponse();
        TestServer.Run(0.5f);
        Assert.NotNull(OwnClanBattle.State);
    }

    [Fact]
    public void Player_with_two_devices_is_invited_on_both_and_plays_on_the_one_that_accepts()
    {
        BeginBattle();
        TestClient anna = JoinLobby("anna");
        TestClient phone = JoinLobby("berta");
        TestClient desk = JoinLobby("berta");
        foreach (TestClient device in (TestClient[])[anna, phone, desk])
            device.Receive<ClanLobbyState>(ClanLobbyProtocol.LobbyChanged);
        anna.Send(new ClanLobbyMessage(ClanLobbyProtocol.Invite, "berta"));
        foreach (TestClient device in (TestClient[])[phone, desk])
            Assert.Equal("anna", device.Receive<MatchInvitationMessage>(ClanLobbyProtocol.Invited).SenderId);
        phone.Send(new ClanLobbyMessage(ClanLobbyProtocol.Accept, "anna"));
        Assert.Equal("anna", phone.Receive<MatchInvitationMessage>(ClanLobbyProtocol.FightAgreed).SenderId);
        Assert.Equal(
            InvitationEnd.Withdrawn,
            desk.Receive<InvitationEndedMessage>(ClanLobbyProtocol.InvitationEnded).Reason
        );
        // The invitation is over, so nobody can accept it again.
        phone.Send(new ClanLobbyMessage(ClanLobbyProtocol.Accept, "anna"));
        Assert.Equal(
            InvitationEnd.TimedOut,
            desk.Receive<InvitationEndedMessage>(ClanLobbyProtocol.InvitationEnded).Reason
        );
    }

    [Fact]
    public void Simulated_opponents_invite_a_watching_player_soon_and_again_but_not_within_a_minute()
    {
        SimulatedInvitationTimer timer = new(now: 0);
        int[] seconds = [.. Enumerable.Range(0, 600).Where(second => timer.TakeDue(1000 * second))];
        Assert.InRange(seconds[0], 1, 60);
        Assert.True(seconds.Length > 4);
        Assert.All(seconds.Zip(seconds.Skip(1)), static pair => Assert.True(pair.Second - pair.First > 60));
    }

    [Fact]
    public void Deleting_a_player_whose_id_equals_that_of_a_battle_does_not_delete_the_battle()
    {
        BeginBattle();
        string battle = ReadBattleInfo("anna").CurrentBattle!.Id;
        server.Ask<DeleteAccountResponse>(battle, new DeleteAccountRequest());
        Assert.Equal(battle, ReadBattleInfo("anna").CurrentBattle?.Id);
    }

    [Fact]
    public void Only_the_invited_player_can_accept_and_two_who_invite_each_other_meet_in_one_room()
    {
        BeginBattle();
        (TestClient anna, TestClient berta) = JoinLobby();
        anna.Send(new ClanLobbyMessage(ClanLobbyProtocol.Invite, "berta"));
        Assert.Equal(
            new MatchTerms(MatchKind.PvP1vs1Clan, 10_000),
            berta.Receive<MatchInvitationMessage>(ClanLobbyProtocol.Invited).Terms
        );
        anna.Send(new ClanLobbyMessage(ClanLobbyProtocol.Accept, "berta"));
        Assert.Equal(
            InvitationEnd.TimedOut,
            anna.Receive<InvitationEndedMessage>(ClanLobbyProtocol.InvitationEnded).Reason
        );
        berta.Send(new ClanLobbyMessage(ClanLobbyProtocol.Invite, "anna"));
        Assert.Equal(
            anna.Receive<MatchInvitationMessage>(ClanLobbyProtocol.FightAgreed).RoomName,
            berta.Receive<MatchInvitationMessage>(ClanLobbyProtocol.FightAgreed).RoomName
        );
    }

    [Fact]
    public void Match_that_ends_before_it_has_begun_uses_up_no_turn()
    {
        BeginBattle();
        (TestClient anna, TestClient berta) = JoinLobby();
        int turns = ReadBattleInfo("anna").FightsLeft;
        string room = ArrangeMatch(anna, berta);
        Assert.Equal(turns - 1, ReadBattleInfo("anna").FightsLeft);
        PlayMatch(room, reachesTheSky: false);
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
        BeginBattle();
        (TestClient anna, TestClient berta) = JoinLobby();
        ArrangeMatch(anna, berta);
        server.Clock.Move(TimeSpan.FromMinutes(ClanBattleRules.DurationMinutes + 1));
        server.JoinClan("anna", "carl");
        TestClient carl = JoinLobby("carl");
        ClanLobbyState late = carl.Receive<ClanLobbyState>(ClanLobbyProtocol.LobbyChanged);
        carl.Send(
            new ClanLobbyMessage(
                ClanLobbyProtocol.Invite,
                late.OpponentMembers.First(static mate => mate.State == ClanMemberState.Ready).PlayerId
            )
        );
        Assert.Equal(
            (0, InvitationEnd.Busy),
            (late.FightsLeft, carl.Receive<InvitationEndedMessage>(ClanLobbyProtocol.InvitationEnded).Reason)
        );
    }

    [Fact]
    public void Match_counts_even_if_the_hour_ends_and_a_clan_is_dissolved_during_it()
    {
        BeginBattle();
        (TestClient anna, TestClient berta) = JoinLobby();
        string room = ArrangeMatch(anna, berta);
        server.Clock.Move(TimeSpan.FromMinutes(ClanBattleRules.DurationMinutes + 1));
        SendRequest("berta", new LeaveClanRequest());
        PlayMatch(room, reachesTheSky: true);
        TestServer.WaitUntil(() => ReadBattleInfo("anna").PreviousBattle != null);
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
        BeginBattle();
        (TestClient anna, TestClient berta) = JoinLobby();
        PlayMatch(ArrangeMatch(anna, berta), reachesTheSky: true);
        server.Restart();
        (int, int, int) ReadScore(string player) =>
            ReadBattleInfo(player) is { CurrentBattle: { } battle } info
                ? (battle.Wins, battle.OpponentWins, info.FightsLeft)
                : default;
        Assert.Equal(
            ((1, 0, ClanBattleRules.FightsPerMember - 1), (0, 1, ClanBattleRules.FightsPerMember - 1)),
            (ReadScore("anna"), ReadScore("berta"))
        );
    }

    [Fact]
    public void Players_outside_the_lobby_can_be_invited_too()
    {
        BeginBattle();
        TestClient anna = JoinLobby("anna");
        TestClient berta = server.ConnectFriend("berta");
        anna.Receive<ClanLobbyState>(
            ClanLobbyProtocol.LobbyChanged,
            static news => news.OpponentMembers is [{ PlayerId: "berta", State: ClanMemberState.Online }, ..]
        );
        anna.Send(new ClanLobbyMessage(ClanLobbyProtocol.Invite, "berta"));
        Assert.Equal("anna", berta.Receive<MatchInvitationMessage>(SocialProtocol.MatchInvitation).SenderId);
        berta.Send(
            new SocialRequest(SocialProtocol.DeclineInvitation, PartnerId: "anna", Detail: SocialProtocol.BusyAnswer)
        );
        Assert.Equal(
            InvitationEnd.Busy,
            anna.Receive<InvitationEndedMessage>(ClanLobbyProtocol.InvitationEnded).Reason
        );
        anna.Send(new ClanLobbyMessage(ClanLobbyProtocol.Invite, "berta"));
        berta.Receive<MatchInvitationMessage>(SocialProtocol.MatchInvitation);
        berta.Send(new SocialRequest(SocialProtocol.AcceptInvitation, PartnerId: "anna"));
        Assert.Equal(
            anna.Receive<MatchInvitationMessage>(ClanLobbyProtocol.FightAgreed).RoomName,
            berta.Receive<MatchInvitationMessage>(SocialProtocol.InvitationAccepted).RoomName
        );
    }

    [Fact]
    public void Clan_battle_start_is_announced_after_the_current_battle_ends()
    {
        TestBattle.Begin(3);
        server.Connect();
        int other = server.CreateClan("anna");
        int own = server.CreateClan();
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        OwnClan.Store("Comets", 0);
        TestServer.RunUntil(static () => OwnClanBattle.State != null);
        SendRequest("anna", new SendClanChallengeRequest { OpponentClanId = own });
        TestServer.SendAndWait(new SendClanChallengeRequest { OpponentClanId = other });
        // The game only requests clan news while no battle is running.
        CurrentBattle.IsPaused = true;
        TestServer.RunUntil(static () => OwnClanBattle.State!.CurrentBattle != null);
        Scenes.Load("Home");
        string news = Localizer.Localize("clan_battle_begins", OwnClanBattle.State!.CurrentBattle!.OpponentName);
        TestServer.RunUntil(() => ToastManager.Instance.MessageText.Value == news);
        // It is told only once.
        TestServer.RunUntil(static () => !ToastManager.Instance.ToastPanel.IsActive);
    }

    [Fact]
    public void Acceptance_by_a_clan_is_announced_after_the_current_battle_ends()
    {
        TestBattle.Begin(3);
        server.LogIn();
        server.JoinClan("anna");
        TestServer.RunUntil(static () => OwnClan.Name != "");
        Scenes.Load("Home");
        TestServer.RunUntil(static () =>
            ToastManager.Instance.MessageText.Value == Localizer.Localize("clan_welcome", "Clan of anna")
        );
    }

    [Fact]
    public void Player_in_the_lobby_can_be_invited_as_soon_as_he_can_pay_the_stake()
    {
        // The server disconnects a game that sends a message in each frame.
        const int MaxMessages = 1500;
        server.Dispose();
        server = new(limits: new(burst: 1000, perSecond: 0.1));
        TestProfile.CreatePlayer();
        server.Connect();
        ProtectedData.Set(SaveKeys.Gold, 0);
        int other = server.CreateClan("anna");
        int own = server.CreateClan();
        SendRequest("anna", new SendClanChallengeRequest { OpponentClanId = own });
        TestServer.SendAndWait(new SendClanChallengeRequest { OpponentClanId = other });
        new GameObject("Lobby").Add<ClanLobbyConnection>();
        string player = ServerIdentity.GetDeviceId();
        ClanMemberState? state = null;
        TestServer.RunUntil(static () => GameObject.FindFirst<ClanLobbyConnection>()?.LobbyState != null);
        TestClient anna = JoinLobby("anna");
        Task hears = Task.Run(() =>
        {
            foreach (
                ClanMemberState awaited in (ClanMemberState[])
                    [ClanMemberState.CannotFight, ClanMemberState.Ready, ClanMemberState.CannotFight]
            )
                state = anna.Receive<ClanLobbyState>(
                        ClanLobbyProtocol.LobbyChanged,
                        news => news.OpponentMembers.Exists(mate => mate.PlayerId == player && mate.State == awaited)
                    )
                    .OpponentMembers.Find(mate => mate.PlayerId == player)!
                    .State;
        });
        TestServer.RunUntil(() => state == ClanMemberState.CannotFight);
        Rewards.Grant(RewardType.Gold, 10_000, TransactionSource.Cheat, null);
        TestServer.RunUntil(() => state == ClanMemberState.Ready);

        ClanLobbyConnection connection = GameObject.FindFirst<ClanLobbyConnection>()!;
        bool wasDisconnected = false;
        connection.Changed.Add(() => wasDisconnected |= connection.IsDisconnected);
        for (int frame = 0; frame < 2 * MaxMessages; frame++)
            World.RunFrame();
        ProtectedData.Set(SaveKeys.Gold, 0);
        TestServer.RunUntil(() => state == ClanMemberState.CannotFight);
        Assert.False(wasDisconnected);
    }

    /// <summary>
    /// Opens the lobby of a battle between the clans of Anna and Berta. The player belongs to Berta's.
    /// </summary>
    (ClanBattleScreen Lobby, TestClient Anna, TestClient Berta) EnterLobby()
    {
        server.Connect();
        server.JoinClan("berta");
        BeginBattle();
        (TestClient anna, TestClient berta) = JoinLobby();
        Scenes.Load(ClanBattleScreen.SceneName);
        TestServer.RunUntil(static () =>
            GameObject.FindFirst<ClanBattleScreen>()?.FightsLeftText.Value
            == Localizer.Localize("clan_battle_turns", ClanBattleRules.FightsPerMember)
        );
        ClanBattleScreen lobby = GameObject.FindFirst<ClanBattleScreen>()!;
        return (lobby, anna, berta);
    }

    [Fact]
    public void Invitation_is_shown_even_while_the_player_is_inviting_somebody()
    {
        ClanBattleScreen lobby = EnterLobby().Lobby;
        ProgressStore.SetPlayerName("Player");
        Button fight = GameObject
            .FindAll<ClanBattleMemberRow>()
            .First(static row => row.FightButton.GameObject.IsActive)
            .FightButton;
        bool IsTooDear() => fight.Get<Image>()!.Effects.Grey > 0;
        Assert.True(IsTooDear());
        Rewards.Grant(RewardType.Gold, 10_000, TransactionSource.Cheat, null);
        TestServer.RunUntil(() => !IsTooDear());
        fight.Click();
        // The invitation arrives while the server is still checking whether the player may fight.
        lobby.LobbyConnection.Invited.Raise(
            new(ClanLobbyProtocol.Invited, "", "carla", "Carla", 0, new(MatchKind.PvP1vs1Clan))
        );
        TestServer.RunUntil(static () => !LoadingOverlay.Instance.IsKeptOpen);
        Assert.Equal(
            (true, "Carla"),
            (ClanFightInvitationPopup.HasInvitation, ClanFightInvitationPopup.Instance.NameText.Value)
        );
    }

    [Fact]
    public void Lobby_does_not_show_the_turns_left_while_the_last_match_is_being_counted()
    {
        (ClanBattleScreen lobby, TestClient anna, TestClient berta) = EnterLobby();
        ArrangeMatch(anna, berta);
        server.Skip(TimeSpan.FromMinutes(ClanBattleRules.DurationMinutes + 1));
        TestServer.RunUntil(() =>
            lobby.CountdownText.Value == Localizer.Localize("clan_battle_last_fights")
            && lobby.LobbyConnection.LobbyState!.FightsLeft == 0
        );
        Assert.False(lobby.FightsLeftText.GameObject.IsActive);
    }

    [Fact]
    public void Lobby_reconnects_and_leads_to_the_clan_screen_when_the_battle_has_ended()
    {
        ClanLobbyConnection connection = EnterLobby().Lobby.LobbyConnection;
        server.Restart();
        TestServer.RunUntil(() => connection.IsDisconnected);
        TestServer.RunUntil(() => !connection.IsDisconnected);
        TestServer.RunUntil(static () => !ServerLink.HasPendingResponses);
        server.Clock.Move(TimeSpan.FromMinutes(ClanBattleRules.DurationMinutes + 1));
        TestServer.RunUntil(static () => Scenes.ActiveName == "Clan");
    }

    [Fact]
    public void Result_of_a_clan_battle_is_shown_on_the_next_visit_to_the_clan_but_not_again()
    {
        (_, TestClient anna, TestClient berta) = EnterLobby();
        PlayMatch(ArrangeMatch(anna, berta), reachesTheSky: true);
        server.Clock.Move(TimeSpan.FromMinutes(ClanBattleRules.DurationMinutes + 1));
        TestServer.RunUntil(static () => ClanBattleResultPopup.HasInstance);
        ClanBattleResultPopup.Instance.Hide();
        TestServer.Run(1);
        Scenes.Load("Clan");
        TestServer.Run(1);
        Assert.False(ClanBattleResultPopup.HasInstance);
    }

    [Fact]
    public void Clan_with_one_member_gets_a_clan_battle_and_opponents()
    {
        server.CreateClan("anna");
        ReadClanBattleResponse own = ReadBattleInfo("anna");
        // A clan that has declined a challenge gets the next one hours later.
        SendRequest("anna", new AnswerClanChallengeRequest { ChallengeId = own.ReceivedChallenges.Single().Id });
        Assert.Empty(ReadBattleInfo("anna").ReceivedChallenges);
        server.Clock.Move(TimeSpan.FromHours(4));
        Assert.Single(ReadBattleInfo("anna").ReceivedChallenges);
        Assert.Equal(
            ClanStatusCode.Ok,
            SendRequest("anna", new SendClanChallengeRequest { OpponentClanId = own.ChallengeableClans[^1].Id })
        );
        TestServer.WaitUntil(() => ReadBattleInfo("anna").CurrentBattle != null);
        TestClient anna = JoinLobby("anna");
        ClanLobbyMember ready = anna.Receive<ClanLobbyState>(ClanLobbyProtocol.LobbyChanged)
            .OpponentMembers.First(static mate => mate.State == ClanMemberState.Ready);
        anna.Send(new ClanLobbyMessage(ClanLobbyProtocol.Invite, ready.PlayerId));
        string room = anna.Receive<MatchInvitationMessage>(ClanLobbyProtocol.FightAgreed).RoomName;
        TestClient seat = server.ConnectAs(RoomProtocol.Path, "anna");
        seat.Send(new RoomRequest(RoomProtocol.Join, room, "1"));
        while (
            seat.Receive<RoomEvent>() is not { MessageCode: RoomProtocol.PlayerJoined, Player: { } other }
            || other.PlayerId != ready.PlayerId
        ) { }
    }

    /// <summary>Their games would request the details every second.</summary>
    [Fact]
    public void Members_are_not_notified_as_long_as_nothing_changes_in_their_battle()
    {
        BeginBattle();
        int notifications = 0;
        server.RunInTurn<ClanBattles>(battles => battles.Changed += _ => notifications++);
        Thread.Sleep(2500);
        Assert.Equal(0, notifications);
        server.Clock.Move(TimeSpan.FromMinutes(ClanBattleRules.DurationMinutes + 1));
        TestServer.WaitUntil(() => notifications > 0);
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
            battles.Insert(0, ReadBattleInfo("anna").CurrentBattle!.Id);
            server.Clock.Move(TimeSpan.FromMinutes(ClanBattleRules.DurationMinutes + 1));
            TestServer.WaitUntil(() => ReadBattleInfo("anna").CurrentBattle == null);
            Assert.Equal(battles, ReadBattleInfo("anna").PastBattles.Select(static battle => battle.Id));
        }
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
        ClanLobbyMember ready = anna.Receive<ClanLobbyState>(ClanLobbyProtocol.LobbyChanged)
            .OpponentMembers.First(static mate => mate.State == ClanMemberState.Ready);
        anna.Send(new ClanLobbyMessage(ClanLobbyProtocol.Invite, ready.PlayerId));
        string room = anna.Receive<MatchInvitationMessage>(ClanLobbyProtocol.FightAgreed).RoomName;
        PlayMatch(room, reachesTheSky: true);
        Assert.Equal((0, 3), (ReadBattleInfo("anna").CurrentBattle!.Wins, ReadBattleInfo("anna").FightsLeft));
    }

    [Fact]
    public void Leaving_the_clan_also_removes_the_player_from_its_battle_lobby()
    {
        BeginBattle();
        (TestClient anna, TestClient berta) = JoinLobby();
        berta.Send(new ClanLobbyMessage(ClanLobbyProtocol.Invite, "anna"));
        anna.Receive<MatchInvitationMessage>(ClanLobbyProtocol.Invited);
        Assert.Equal(ClanStatusCode.Ok, SendRequest("berta", new LeaveClanRequest()));
        anna.Send(new ClanLobbyMessage(ClanLobbyProtocol.Accept, "berta"));
        Assert.Equal(
            InvitationEnd.Gone,
            anna.Receive<InvitationEndedMessage>(ClanLobbyProtocol.InvitationEnded).Reason
        );
        berta.Receive<ClanLobbyMessage>(ClanLobbyProtocol.BattleEnded);
    }

    /// <summary>Wins in these matches count for a clan, so players must not arrange them with a friend.</summary>
    [Theory]
    [InlineData(MatchKind.PvP1vs1Clan, 10_000)]
    [InlineData(MatchKind.PvP1vs1ClanTour, ClanTourRules.StakeGold)]
    [InlineData(MatchKind.PvP1vs1ClanTour, 0)]
    public void Players_cannot_create_rooms_for_matches_that_count_for_clans(MatchKind kind, int bet)
    {
        TestClient anna = server.ConnectAs(RoomProtocol.Path, "anna");
        anna.Send(new RoomRequest(RoomProtocol.Create, "ours", "1", 2, Terms: new(kind, bet, RoomCode: "ours")));
        Assert.Equal(RoomProtocol.Refused, anna.Receive<RoomEvent>().MessageCode);
    }
}
