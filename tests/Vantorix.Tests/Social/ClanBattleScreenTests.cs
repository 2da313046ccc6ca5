/*
 * Plays clan battles against a test server and checks what the player's game shows: the
 * announcement, the lobby, invitations and the result. EnterLobby opens the real screen with the
 * player in Berta's clan, while EnterOwnLobby uses only the lobby connection and a clan of his
 * own. The game and the server work side by side, so the tests wait with TestServer.RunUntil for a
 * visible state. They move the server's time forward to end a battle.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>What the player's own game shows of a clan battle.</summary>
public sealed class ClanBattleScreenTests : GameTest, IDisposable
{
    readonly TestServer server = new(matchPace: 2);

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Opens the lobby of a battle between the clans of Anna and Berta. The player belongs to Berta's.
    /// </summary>
    (ClanBattleScreen Lobby, TestClient Anna, TestClient Berta) EnterLobby()
    {
        // The clan must be joined before the battle begins, and the battle must run before anybody
        // can enter its lobby.
        server.Connect();
        server.JoinClan("berta");
        server.BeginClanBattle();
        (TestClient anna, TestClient berta) = server.JoinClanLobby();
        Scenes.Load(ClanBattleScreen.SceneName);
        // The scene appears before the server has answered. The lobby is ready only when it shows
        // the full number of fights.
        TestServer.RunUntil(static () =>
            GameObject.FindFirst<ClanBattleScreen>()?.FightsLeftText.Value
            == Localizer.Localize("clan_battle_turns", ClanBattleRules.FightsPerMember)
        );
        ClanBattleScreen lobby = GameObject.FindFirst<ClanBattleScreen>()!;
        return (lobby, anna, berta);
    }

    [Fact]
    public void Clan_battle_start_is_announced_after_the_current_battle_ends()
    {
        TestBattle.Begin(3);
        server.Connect();
        server.CreateClan();
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
        OwnClan.Store("Comets", 0);
        // The game must know its clan state before the battle begins, or the next wait would have
        // no state to read.
        TestServer.RunUntil(static () => OwnClanBattle.State != null);
        server.BeginOwnClanBattle();
        // The game only requests clan news while no battle is running.
        CurrentBattle.IsPaused = true;
        TestServer.RunUntil(static () => OwnClanBattle.State!.CurrentBattle != null);
        string news = Localizer.Localize("clan_battle_begins", OwnClanBattle.State!.CurrentBattle!.OpponentName);
        Run(0.5f);
        // The game knows of the battle by now and had half a second to announce it, but must keep
        // silent while the player is fighting.
        Assert.NotEqual(news, ToastManager.Instance.MessageText.Value);
        // Leaves the battle, after which the waiting announcement must appear.
        Scenes.Load("Home");
        TestServer.RunUntil(() => ToastManager.Instance.MessageText.Value == news);
        // It is told only once.
        TestServer.RunUntil(static () => !ToastManager.Instance.ToastPanel.IsActive);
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
        // Holds back the response to the next request, which is sent while the player has no clan
        // yet.
        line.HoldNext();
        OwnClanBattle.RequestState();
        TestServer.RunUntil(() => line.IsHolding);
        server.CreateClan();
        // This later request is answered first and brings the state of the new clan.
        OwnClanBattle.RequestState();
        TestServer.RunUntil(static () => OwnClanBattle.State != null);
        // The old response arrives only now and knows of no clan. If it were accepted, it would
        // replace the state with null.
        line.ReleaseResponse();
        TestServer.Run(0.5f);
        Assert.NotNull(OwnClanBattle.State);
    }

    /// <summary>
    /// Begins a battle between the clans of Anna and of the game's player, and lets both enter its lobby.
    /// </summary>
    static (ClanLobbyConnection Lobby, TestClient Anna) EnterOwnLobby(TestServer server)
    {
        server.Connect();
        // Without gold the player cannot pay the stake, so both tests that use this start from the
        // state CannotFight.
        ProtectedData.Set(SaveKeys.Gold, 0);
        server.CreateClan();
        server.BeginOwnClanBattle();
        ClanLobbyConnection lobby = new GameObject("Lobby").Add<ClanLobbyConnection>();
        TestServer.RunUntil(() => lobby.LobbyState != null);
        return (lobby, server.JoinClanLobby("anna"));
    }

    /// <summary>Runs the game until Anna sees its player in this state.</summary>
    static void RunUntilState(TestClient anna, ClanMemberState state)
    {
        string player = ServerIdentity.GetDeviceId();
        // Receiving waits for the server's message, so it runs on another thread while this one
        // keeps the game running. Otherwise the game could not send the change that Anna is
        // waiting for. From her side, the player is among the opponents.
        Task news = Task.Run(() =>
            anna.Receive<ClanLobbyState>(
                ClanLobbyProtocol.LobbyChanged,
                news => news.OpponentMembers.Exists(mate => mate.PlayerId == player && mate.State == state)
            )
        );
        TestServer.RunUntil(() => news.IsCompletedSuccessfully);
    }

    [Fact]
    public void Player_in_the_lobby_can_be_invited_as_long_as_he_can_pay_the_stake()
    {
        TestClient anna = EnterOwnLobby(server).Anna;
        // The state has to follow the gold in both directions: 0 is too little, 10,000 is enough,
        // and 0 is too little again.
        RunUntilState(anna, ClanMemberState.CannotFight);
        ProtectedData.Set(SaveKeys.Gold, 10_000);
        RunUntilState(anna, ClanMemberState.Ready);
        ProtectedData.Set(SaveKeys.Gold, 0);
        RunUntilState(anna, ClanMemberState.CannotFight);
    }

    /// <summary>The server disconnects a game that sends a message in each frame.</summary>
    [Fact]
    public void Lobby_is_told_only_once_that_the_player_can_pay()
    {
        // The server allows more messages than requests.
        const int MaxRequests = 1000;
        using TestServer strictServer = new(limits: new(burst: MaxRequests, perSecond: 0.1));
        (ClanLobbyConnection lobby, TestClient anna) = EnterOwnLobby(strictServer);
        bool wasDisconnected = false;
        // Collects any disconnection on the way. The lobby reconnects by itself, so a look at the
        // end alone could miss one.
        lobby.Changed.Add(() => wasDisconnected |= lobby.IsDisconnected);
        ProtectedData.Set(SaveKeys.Gold, 10_000);
        // One message per frame would make 3000, far beyond the 1000 that the limit allows at
        // once, and 0.1 per second hardly adds to that.
        RunFrames(3 * MaxRequests);
        ProtectedData.Set(SaveKeys.Gold, 0);
        // Shows that the connection still passes on a change after all these frames.
        RunUntilState(anna, ClanMemberState.CannotFight);
        Assert.False(wasDisconnected);
    }

    [Fact]
    public void Invitation_is_shown_even_while_the_player_is_inviting_somebody()
    {
        ClanBattleScreen lobby = EnterLobby().Lobby;
        // Keeps the name dialog from coming up when the player presses the fight button.
        ProgressStore.SetPlayerName("Player");
        Button fight = GameObject
            .FindAll<ClanBattleMemberRow>()
            .First(static row => row.FightButton.GameObject.IsActive)
            .FightButton;
        // The button turns grey while the player cannot pay the stake. Waiting for it to brighten
        // makes sure that the click below really invites somebody.
        bool IsTooDear() => fight.Get<Image>()!.Effects.Grey > 0;
        Assert.True(IsTooDear());
        Rewards.Grant(RewardType.Gold, 10_000, TransactionSource.Cheat, null);
        TestServer.RunUntil(() => !IsTooDear());
        fight.Click();
        // The invitation arrives while the server is still checking whether the player may fight.
        lobby.LobbyConnection.Invited.Raise(
            new(ClanLobbyProtocol.Invited, "", "carla", "Carla", 0, new(MatchKind.PvP1vs1Clan))
        );
        // Waits until the player's own request is finished. The end of that request must not close
        // the invitation from Carla.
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
        // The match is arranged but not played, so it is still open when the time of the battle
        // runs out.
        TestServer.ArrangeClanMatch(anna, berta);
        // One minute more than the battle lasts, so that its end has surely passed.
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
        // The loss has to be seen first. Otherwise the next wait could end at once, on the
        // connection from before the restart.
        TestServer.RunUntil(() => connection.IsDisconnected);
        TestServer.RunUntil(() => !connection.IsDisconnected);
        // Lets the requests from the reconnection finish before the clock jumps, so that the end
        // of the battle meets a lobby at rest.
        TestServer.RunUntil(static () => !ServerLink.HasPendingResponses);
        server.Clock.Move(TimeSpan.FromMinutes(ClanBattleRules.DurationMinutes + 1));
        TestServer.RunUntil(static () => Scenes.ActiveName == "Clan");
    }

    [Fact]
    public void Result_of_a_clan_battle_is_shown_on_the_next_visit_to_the_clan_but_not_again()
    {
        (_, TestClient anna, TestClient berta) = EnterLobby();
        // The match is played to its end, so the battle has a result when its time is over.
        server.PlayClanMatch(TestServer.ArrangeClanMatch(anna, berta));
        server.Clock.Move(TimeSpan.FromMinutes(ClanBattleRules.DurationMinutes + 1));
        TestServer.RunUntil(static () => ClanBattleResultPopup.HasInstance);
        // Closing the popup counts as having seen the result. The new visit below loads the clan
        // scene again and must not bring it back.
        ClanBattleResultPopup.Instance.Hide();
        TestServer.Run(1);
        Scenes.Load("Clan");
        TestServer.Run(1);
        Assert.False(ClanBattleResultPopup.HasInstance);
    }
}
