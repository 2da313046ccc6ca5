/*
 * Takes matches through their course: waiting in a room, loading, flying, the result, a rematch,
 * and the way back to other screens. The game itself plays the player, driven through MatchFlow
 * and its screens, while opponents are test clients that join, set values or leave.
 * MatchFlow.Current is the state that the tests share with the game, and it is null once a match
 * has been left. Each RunUntil names the state that the next step depends on, so the order of the
 * waits matters. FlyUntilBertaLeaves and StartMatchWithBerta hold the opening that several tests
 * have in common.
 */
using System.Globalization;
using System.Net;
using System.Net.Sockets;

namespace Vantorix.Tests;

public class MatchFlowTests : GameTest
{
    /// <summary>
    /// Runs before each case, since xUnit creates the class anew. Tests that need another player
    /// call SetUpPlayer again.
    /// </summary>
    public MatchFlowTests() => TypicalPlayers.SetUpPlayer(40);

    [Fact]
    public void Match_panel_shows_no_player_before_the_seats_are_known()
    {
        // No match has been opened, so the panel has no seats to show and all its chips must stay
        // hidden after a frame.
        MatchHud panel = Templates.Create("Battle/MatchHud").Get<MatchHud>()!;
        World.RunFrame();
        Assert.All(panel.PlayerPanels, static chip => Assert.False(chip.GameObject.IsActiveSelf));
    }

    /// <summary>Players send the copied text to friends and to support.</summary>
    [Fact]
    public void Copy_buttons_copy_exactly_the_code_that_they_belong_to()
    {
        // Connecting does nothing here, so the room can be shown with its code without a server.
        WebSocketLink.ConnectForTest = static (_, _) => { };
        MatchFlow.OpenRoom(new(MatchKind.PvP1vs1, RoomCode: "4711"));
        Run(1);
        RoomCodePanel room = GameObject.FindFirst<RoomCodePanel>()!;
        room.ClickCopy();
        // Compares both the text shown and the text copied with the code, so that neither can be
        // wrong unnoticed.
        Assert.Equal(("4711", "4711"), (room.CodeText.Value, Input.Clipboard));

        AboutPopup about = AboutPopup.Instance;
        about.Show();
        Run(1);
        about.ClickCopy();
        // The clipboard still held the room code, so this copy has to replace it.
        Assert.Equal((CurrentPlayer.PlayerId, CurrentPlayer.PlayerId), (about.PlayerIdText.Value, Input.Clipboard));
    }

    /// <summary>
    /// With Berta gone the player has no opponent left, so callers go on to wait for the outcome or
    /// for the chance of a rematch.
    /// </summary>
    static void FlyUntilBertaLeaves(TestServer server, MatchKind kind) => StartMatchWithBerta(server, kind).LeaveRoom();

    /// <summary>Starts a match against Berta, and returns once it is running.</summary>
    static TestClient StartMatchWithBerta(TestServer server, MatchKind kind)
    {
        // The player's room is opened first, then StartMatch brings in the opponent. The client it
        // returns lets a test make Berta report something or leave.
        MatchFlow.OpenRoom(new(kind, RoomCode: "2"));
        return server.StartMatch();
    }

    /// <summary>A friend who has been given the code may already be joining.</summary>
    [Fact]
    public void Player_waiting_in_a_room_with_a_code_returns_to_it_after_the_server_restarts()
    {
        using TestServer server = new();
        server.Connect();
        MatchFlow.OpenRoom(new(MatchKind.PvP1vs1, RoomCode: "2"));
        // The player must have a seat before the restart, or there would be no room to return to.
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        server.Restart();
        // The state has to be lost first and then come back. With the second wait alone, the state
        // from before the restart would be enough.
        TestServer.RunUntil(static () => MatchFlow.Current!.State == MatchState.None);
        TestServer.RunUntil(static () => MatchFlow.Current!.State != MatchState.None);
        server.JoinMatch();
        // Two seats mean that the client that joined after the restart has met the player in the
        // same room.
        TestServer.RunUntil(static () => MatchFlow.Current!.Players.Seats.Count == 2);
    }

    /// <summary>The opponent has accepted the match, but does not come.</summary>
    [Fact]
    public void Clan_match_player_is_told_when_the_opponent_does_not_come()
    {
        using TestServer server = new();
        server.Connect();
        // The room is opened on the server itself, under a name that the player then uses to join.
        // Nobody else ever enters it.
        server.RunInTurn<Vantorix.Server.Rooms>(static rooms =>
            rooms.OpenFor(new(MatchKind.PvP1vs1Clan), RoomLink.Version, "fight")
        );
        MatchFlow.JoinRoom("fight", MatchKind.PvP1vs1Clan);
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        // The test calls the server's check itself instead of waiting for it. The player has a
        // seat by now and is alone, so the room is removed and the popup has to appear.
        server.RunInTurn<Vantorix.Server.Rooms>(static rooms => rooms.RemoveIfAlone("fight"));
        TestServer.RunUntil(static () => ConfirmPopup.HasInstance);
    }

    [Fact]
    public void Player_keeps_the_seat_after_a_change_of_network_during_a_match()
    {
        // A short timeout makes the game notice soon that the connection has gone silent.
        MatchFlow.SilenceTimeout = 0.5;
        using TestServer server = new(matchPace: 4);
        using NetworkProxy line = new(server.Address);
        ServerLink.Open(line.Address);
        TestServer.RunUntil(static () => ServerLink.IsUp);
        StartMatchWithBerta(server, MatchKind.PvP1vs1);
        line.ChangeNetwork();
        // The loss has to be seen before its end is awaited, as IsConnectionLost is false before
        // the change of network too.
        TestServer.RunUntil(static () => MatchFlow.Current!.IsConnectionLost);
        TestServer.RunUntil(static () => !MatchFlow.Current!.IsConnectionLost);
        // The match must still be flying and have no outcome, so the interruption neither ended it
        // nor cost the seat.
        Assert.Equal((MatchPhase.Flying, null), (MatchFlow.Current!.State.Phase, MatchFlow.Current.Outcome));
    }

    /// <summary>The others start without the player, and the match does not count.</summary>
    [Theory]
    [InlineData(false, "match_was_away")]
    [InlineData(true, "msg_load_game_timeout")]
    public void Player_who_misses_the_start_of_a_match_is_told_why(bool isLoading, string reason)
    {
        // The two cases differ in how far the game has come when the match is called off: still in
        // the room, or already loading the battle with its stake recorded. Each has its own
        // explanation.
        MatchFlow.SilenceTimeout = 0.4;
        using TestServer server = new(matchPace: 10, matchPatience: 0.1);
        server.Connect();
        MatchFlow.OpenRoom(new(MatchKind.PvP1vs1, RoomCode: "2"));
        TestClient berta = server.JoinMatch();
        // The stake is recorded when the battle begins to load.
        if (isLoading)
            TestServer.RunUntil(static () => !OpenMatches.HasNoOpenMatch);
        // This waits for what Berta sees. Only afterwards is the game run on until it has an
        // outcome as well.
        berta.WaitForPhase(MatchPhase.Over);
        TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);
        // Only the beginning is compared, so the explanation may go on after the reason.
        Assert.StartsWith(
            Localizer.Localize(reason),
            MatchResultExplanation.GetText(MatchFlow.Current!, MatchOutcome.CalledOff),
            StringComparison.Ordinal
        );
    }

    [Fact, Trait("Category", "Slow")]
    public void Player_is_not_blamed_for_absence_if_the_server_was_down_while_the_match_loaded()
    {
        using TestServer server = new(matchPace: 10, matchPatience: 0.5);
        server.Connect();
        MatchFlow.OpenRoom(new(MatchKind.PvP1vs1, RoomCode: "2"));
        server.JoinMatch();
        TestServer.RunUntil(static () => MatchFlow.Current!.State.Phase == MatchPhase.Loading);
        server.Stop();
        // The server comes back only after the countdown has run out in the game, so the time for
        // loading passes while the server is down.
        TestServer.RunUntil(static () => MatchFlow.Current!.SecondsLeft <= 0);
        server.Resume();
        TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);
        // The whole text is compared, so no reason that speaks of the player's absence can be part
        // of it.
        Assert.Equal(
            Localizer.Localize("match_given_back"),
            MatchResultExplanation.GetText(MatchFlow.Current!, MatchOutcome.CalledOff)
        );
    }

    /// <summary>
    /// Player cards and the chat lead from the result to many screens. A match that stayed alive there would pause the
    /// next battle, or pull the player out of it.
    /// </summary>
    [Fact]
    public void Going_from_a_match_result_to_the_clans_leaves_the_match()
    {
        using TestServer server = new(matchPace: 2);
        server.Connect();
        FlyUntilBertaLeaves(server, MatchKind.PvP1vs1);
        TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);
        // Checks the state before leaving: the battle still exists and no other match can start.
        // Without this, the opposite result at the end would prove little.
        Assert.Equal((true, false), (BattleManager.HasInstance, SocialConnection.CanStartMatch));

        MatchEmoteView talk = GameObject.FindFirst<MatchEmoteView>()!;
        talk.OpenChoicesButton.Click();
        // With the choices open, the back key may close only them. The match has to survive it.
        SceneBackKey.Instance.HandleKey();
        Assert.Equal((false, false), (talk.ChoicesPanel.IsActiveSelf, MatchFlow.Current == null));

        // The test never calls Leave. Opening the clans has to end the match on its own.
        ClanScreen.OpenClansPage();
        TestServer.RunUntil(static () => Scenes.ActiveName == "Clan");
        Assert.Equal((null, true), (MatchFlow.Current, SocialConnection.CanStartMatch));
        // The difficulty of the match does not affect the next battle.
        Assert.Equal((null, null), (BeginnerMoveLimits.Current, MatchBattleManager.EnemyHealthFloor));
    }

    /// <summary>
    /// The result appears while the player is still steering, and its buttons cost energy or leave the room.
    /// </summary>
    [Fact]
    public void Match_result_ignores_taps_until_its_buttons_are_visible()
    {
        using TestServer server = new(matchPace: 2);
        server.Connect();
        FlyUntilBertaLeaves(server, MatchKind.PvP1vs1);
        TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);
        Button leave = GameObject.Find("MatchResultScreen/Panel/Rows/Buttons/Leave")!.Get<Button>()!;
        // Scripted input takes the place of the real one, so the taps go the same way as those of
        // a player.
        ScriptedInput hand = new();
        Input.Source = hand;
        World.RunFrame();
        // The back key is held to the same rule as the buttons: pressed in the first frame of the
        // result, it must not leave the match.
        SceneBackKey.Instance.HandleKey();
        // A series of taps that began before the screen appeared is ignored as a whole.
        hand.Tap(leave.GetTapPoint(), 5, pause: 0.2f);
        // Five taps 0.2 seconds apart take about a second, so the whole series is over before the
        // match is checked.
        Run(1);
        Assert.NotNull(MatchFlow.Current);
        // A single new tap must work, which shows that taps are ignored only for a while.
        hand.Click(leave.GetTapPoint());
        TestServer.RunUntil(static () => MatchFlow.Current == null);
    }

    /// <summary>At the player's chip in the battle HUD, the bubble would cover the result.</summary>
    [Fact]
    public void Chat_bubble_after_a_match_appears_at_the_row_of_its_player_in_the_result()
    {
        using TestServer server = new(matchPace: 2);
        server.Connect();
        TestClient berta = StartMatchWithBerta(server, MatchKind.PvP1vs1);
        // The bubble is taken from the running match, so the same object is followed into the
        // result.
        EmoteBubble bubble = GameObject.FindFirst<MatchEmoteView>()!.Bubbles[0];
        berta.SetOwnValue(MatchEmote.Key, new MatchEmote(1, MatchEmote.WellPlayed));
        // It has to be visible before Berta leaves, because the test is about a bubble that is up
        // while the match ends.
        TestServer.RunUntil(() => bubble.GameObject.IsActive);
        berta.LeaveRoom();
        TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);
        Run(0.2f);
        Assert.True(bubble.GameObject.IsActive);
        // Only the height is compared, with a tolerance of 0.01. Being level with one of the rows
        // is enough.
        Assert.Contains(
            GameObject.FindAll<MatchResultSeat>(),
            line => Math.Abs(line.Transform.Position.Y - bubble.Transform.Position.Y) < 0.01f
        );
    }

    [Fact]
    public void Player_in_a_room_with_a_code_is_told_when_the_friend_leaves()
    {
        using TestServer server = new();
        server.Connect();
        MatchFlow.OpenRoom(new(MatchKind.PvP1vs1, RoomCode: "2"));
        TestClient berta = server.JoinMatch("Berta");
        // The game must have seen Berta in the room, or her leaving would be no news to it.
        TestServer.RunUntil(static () => MatchFlow.Current!.Players.Seats.Count == 2);
        berta.LeaveRoom();
        TestServer.RunUntil(static () => ToastManager.Instance.IsToastNew);
        Assert.Equal(Localizer.Localize("match_invitation_Gone", "Berta"), ToastManager.Instance.MessageText.Value);
    }

    [Theory]
    [InlineData(MatchKind.PvP1vs1Chat, ChatTab.World, true)]
    [InlineData(MatchKind.PvP1vs1Chat, ChatTab.Clan, true)]
    [InlineData(MatchKind.PvP1vs1, ChatTab.World, false)]
    public void Chat_reopens_after_a_match_only_if_the_match_was_arranged_there(
        MatchKind kind,
        ChatTab page,
        bool isBack
    )
    {
        using TestServer server = new(matchPace: 2);
        server.Connect();
        // Opens the chat on the given page and closes it again, so that this was the last page
        // seen when the match begins.
        ChatPopup.Show(page);
        PopupManager.Instance.HideAllPopups();
        Run(0.5f);
        MatchFlow.OpenRoom(new(kind, RoomCode: "2"));
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        MatchFlow.Current!.AskToLeave();
        // Waits for the end of loading as well as for the scene, so that the hub is ready before
        // the chat is checked.
        TestServer.RunUntil(static () => Scenes.ActiveName == MatchHub.Scene && !LoadingOverlay.IsLoadingScene);
        Assert.Equal(isBack, ChatPopup.IsOpen);
        // If the chat is expected to stay closed, the first operand is already true and the popup
        // is not touched.
        Assert.True(!isBack || ChatPopup.Instance.Pages[(int)page].GameObject.IsActive);
        // It does not open again on the next visit.
        PopupManager.Instance.HideAllPopups();
        Run(1);
        // The hub is loaded again with no match before it. The chat stays closed now, so its
        // reopening is used up by the first visit.
        Scenes.Load(MatchHub.Scene);
        Run(1);
        Assert.False(ChatPopup.IsOpen);
    }

    /// <summary>
    /// Friends know the code of their room. Players who met through an open invitation do not, so they could not find
    /// each other again.
    /// </summary>
    [Theory]
    [InlineData(MatchKind.PvP1vs1Friend, true)]
    [InlineData(MatchKind.PvP1vs1Chat, false)]
    public void Only_friends_can_ask_for_a_rematch_after_their_room_has_closed(MatchKind kind, bool canMeet)
    {
        using TestServer server = new(matchPace: 20);
        server.Connect();
        FlyUntilBertaLeaves(server, kind);
        // Both kinds allow a rematch while the room is open. The difference shows only once it has
        // closed.
        TestServer.RunUntil(static () => MatchFlow.Current!.CanRequestRematch);
        bool isGone = false;
        // The flag is set by a change that the match announces with no time left, not by the
        // countdown alone. It stays set once true, so a later change cannot clear it.
        MatchFlow.Current!.Changed.Add(() => isGone |= MatchFlow.Current.SecondsLeft <= 0);
        TestServer.RunUntil(() => isGone);
        Assert.Equal(canMeet, MatchFlow.Current.CanRequestRematch);
    }

    [Fact]
    public void Player_who_cannot_get_a_rematch_is_told_which_opponent_has_left()
    {
        using TestServer server = new(matchPace: 10);
        server.Connect();
        MatchFlow.SearchOpponents(new(MatchKind.PvP1vs3));
        string[] names = ["Berta", "Carla", "Dora"];
        TestClient[] rivals = server.StartMatch(names);
        // All three rivals report this, so the player is the last one with ships and the match
        // ends.
        MatchProgress lost = new(1, MatchFlow.Current!.State.Id, 1, 0, 0, 0);
        Array.ForEach(rivals, rival => rival.SetOwnValue(MatchProgress.Key, lost));
        TestServer.RunUntil(static () => MatchFlow.Current!.State.Phase == MatchPhase.Over);
        // Carla is the second of three, so the message cannot be right merely by naming the first
        // or last opponent.
        rivals[1].LeaveRoom();
        TestServer.RunUntil(static () => !MatchFlow.Current!.CanRequestRematch);
        // Asked for although it is no longer possible, because the request is what brings up the
        // explanation.
        MatchFlow.Current!.RequestRematch();
        Assert.Equal(Localizer.Localize("match_invitation_Gone", names[1]), ToastManager.Instance.MessageText.Value);
    }

    [Fact]
    public void Result_shows_who_wants_a_rematch_only_while_that_player_is_there()
    {
        using TestServer server = new(matchPace: 10);
        server.Connect();
        TestClient berta = StartMatchWithBerta(server, MatchKind.PvP1vs1);
        // Kept in a variable because both values below refer to this match: the report that ends
        // it and the wish to fly it again.
        string match = MatchFlow.Current!.State.Id;
        // Searches all rows for the text, so the test does not depend on which seat is Berta's.
        static bool IsShown() =>
            GameObject
                .FindAll<MatchResultSeat>()
                .Any(static seat => seat.StatusText.Value == Localizer.Localize("match_wants_again"));
        berta.SetOwnValue(MatchProgress.Key, new MatchProgress(1, match, 1, 0, 0, 0));
        berta.SetOwnValue(MatchValueKeys.Rematch, match);
        TestServer.RunUntil(IsShown);
        berta.LeaveRoom();
        // The text must disappear because Berta has left. The check below rules out that the time
        // for a rematch had simply run out.
        TestServer.RunUntil(static () => !IsShown());
        // There is still time for a rematch.
        Assert.NotEqual(0, MatchFlow.Current.SecondsLeft);
    }

    [Theory]
    [InlineData(0, "")]
    [InlineData(3, "3")]
    public void Waiting_room_never_announces_a_loss_of_more_points_than_the_player_has(int points, string loss)
    {
        using TestServer server = new(matchPace: 2);
        server.Connect();
        ProtectedData.Set(SaveKeys.PvpPoints, points);
        MatchFlow.SearchOpponents(new(MatchKind.PvP1vs1));
        server.JoinMatch();
        // Waits for the points of a win, which are filled in both cases. An empty text for a
        // defeat is expected with 0 points, so it could not tell a finished screen from one that
        // is not filled yet.
        TestServer.RunUntil(static () => GameObject.FindFirst<MatchRoomScreen>() is { WinPointsText.Value: not "" });
        // With 3 points the announced loss is 3, and with 0 points nothing is announced at all.
        Assert.Equal(
            loss == "" ? "" : Localizer.Localize("match_worth_lose", loss),
            GameObject.FindFirst<MatchRoomScreen>()!.DefeatPointsText.Value
        );
    }

    /// <summary>
    /// A rematch keeps the random ship. An animation that always stops at the same ship would only pretend to draw one.
    /// </summary>
    [Fact]
    public void Rematch_with_a_random_ship_does_not_repeat_the_draw_animation()
    {
        using TestServer server = new(matchPace: 2);
        server.Connect();
        // Opens these matches for an hour (3,600,000 milliseconds), so that the test does not
        // depend on the time at which it runs.
        SpecialMatchSchedule.ApplyRandomShipTimes(
            new()
            {
                IsEnabled = true,
                IsOpen = true,
                MillisecondsUntilClosing = 3_600_000,
            }
        );
        MatchFlow.SearchOpponents(new(MatchKind.PvP1vs1Random));
        TestClient berta = server.JoinMatch();
        // The first draw has to pass through several ships, otherwise the single one after the
        // rematch would prove nothing.
        Assert.InRange(ShipsUntilLoading(), 2, 10);
        berta.SetOwnValue(MatchValueKeys.Ready, MatchFlow.Current!.State.Id);
        TestServer.RunUntil(static () => MatchFlow.Current!.State.Phase == MatchPhase.Flying);
        berta.LeaveRoom();
        // Berta has left, but the player can still ask for a rematch. The phase is no longer
        // Loading, so the next count waits for the new match.
        TestServer.RunUntil(static () => MatchFlow.Current!.CanRequestRematch);
        MatchFlow.Current!.RequestRematch();
        // The ship is kept, so its picture is the only one that may appear before loading.
        Assert.Equal(1, ShipsUntilLoading());

        // Counts the different pictures on the player's own card until the match loads. The
        // condition does the collecting, because it is evaluated again and again while the game
        // runs, and the set counts a picture once however long it stays.
        static int ShipsUntilLoading()
        {
            HashSet<Sprite?> seen = [];
            TestServer.RunUntil(() =>
            {
                // Frames without the screen, or with the player's panel still hidden, add nothing.
                if (GameObject.FindFirst<MatchRoomScreen>()?.Cards[0] is { PlayerPanel.IsActiveSelf: true } own)
                    seen.Add(own.ShipImage.Sprite);
                return MatchFlow.Current!.State.Phase == MatchPhase.Loading;
            });
            return seen.Count;
        }
    }

    /// <summary>The opponent has no ships from the start, so the player wins both matches.</summary>
    [Fact]
    public void Rematch_is_flown_and_settled_like_the_first_match()
    {
        using TestServer server = new(matchPace: 10);
        server.Connect();
        MatchFlow.OpenRoom(new(MatchKind.PvP1vs1, RoomCode: "2"));
        TestClient berta = server.JoinMatch();
        // The second round begins with the rematch requested at the end of the first, so every
        // step has to work on what the first match has left behind.
        for (int count = 1; count <= 2; count++)
        {
            TestServer.RunUntil(static () => MatchFlow.Current!.State.Phase == MatchPhase.Loading);
            // Read anew in each round, as the values that Berta sets below name the match they
            // belong to.
            string match = MatchFlow.Current!.State.Id;
            berta.SetOwnValue(MatchValueKeys.Ready, match);
            // The others see how far the player is in this match.
            TestServer.RunUntil(static () =>
                MatchFlow.Current!.Me!.Progress is { SequenceNumber: > 0, ShipsLeft: > 0 }
            );
            // The match is open while it is flown. It must be settled by the time the outcome is
            // known, which is checked below.
            Assert.False(OpenMatches.HasNoOpenMatch);
            berta.SetOwnValue(MatchProgress.Key, new MatchProgress(1, match, 1, 0, 0, 0));
            TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);
            // The number of wins is 1 after the first round and 2 after the second, so each match
            // counts exactly once.
            Assert.Equal(
                (MatchOutcome.Won, count, true),
                (MatchFlow.Current!.Outcome, MatchRecords.GetMatchCount(isWon: true), OpenMatches.HasNoOpenMatch)
            );
            MatchResultSeat seat = MatchResultSeat.Find(MatchFlow.Current.Me!.Number)!.Get<MatchResultSeat>()!;
            Assert.True(seat.WinnerCrown.IsActiveSelf);
            // Both sides have to ask for it. After the second round the requests go out as well,
            // but nothing waits for them.
            MatchFlow.Current.RequestRematch();
            berta.SetOwnValue(MatchValueKeys.Rematch, match);
        }
    }

    /// <summary>Players who have shared a code often switch to another window in the meantime.</summary>
    [Fact]
    public void Notification_appears_when_a_friend_joins_while_the_game_is_in_the_background()
    {
        using TestServer server = new();
        server.Connect();
        List<string> heard = [];
        // Notifications are collected in a list instead of being shown.
        BackgroundNotifier.Notify = heard.Add;
        NotificationManager.IsEnabled = true;
        // Reading the property makes sure that the manager exists before the friend joins.
        _ = NotificationManager.Instance;
        MatchFlow.OpenRoom(new(MatchKind.PvP1vs1, RoomCode: "2"));
        // The player's own arrival comes first, while the game is still in the foreground. The
        // friend then completes the room in the background.
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        World.SetInBackground(true);
        server.JoinMatch();
        TestServer.RunUntil(() => heard.Contains(Localizer.Localize("match_all_here")));
    }

    /// <summary>
    /// Messages about the opponents' ships often arrive at the same moment. A skill of the first ship is delayed only
    /// at the start of a match, so here it attacks at once.
    /// </summary>
    [Theory]
    [InlineData(4, 3)]
    [InlineData(1, 5)]
    public void Only_the_first_of_several_simultaneous_attacks_reaches_the_player(int taken, int skill)
    {
        // Replaces the player that the constructor has set up.
        TypicalPlayers.SetUpPlayer(100);
        using TestServer server = new(matchPace: 2);
        server.Connect();
        MatchFlow.OpenRoom(new(MatchKind.PvP1vs3, RoomCode: "2"));
        TestClient[] rivals = server.StartMatch(["berta", "carla", "dora"]);
        void Report(MatchProgress progress) =>
            Array.ForEach(rivals, rival => rival.SetOwnValue(MatchProgress.Key, progress));
        // Ship 2 is neither of the ships in the theory, so the wait for the new ship cannot be met
        // by this report.
        MatchProgress run = new(1, MatchFlow.Current!.State.Id, 1, 0, 0, 1, Ship: 2);
        Report(run);
        // Counts only opponents, since the player's own ship could have the same number.
        bool Fly(int ship) =>
            MatchFlow.Current!.Players.Seats.Count(seat => !seat.IsMe && seat.Progress.Ship == ship) == rivals.Length;
        TestServer.RunUntil(() => Fly(2));
        int begun = 0;
        int heldOff = 0;
        MatchAttacks attacks = GameObject.FindFirst<MatchAttacks>()!;
        // The listeners are added after the first report has been seen, so that they count only
        // what the second one causes.
        attacks.Announced.Add(_ => begun++);
        attacks.Blocked.Add(_ => heldOff++);
        Report(run with { SequenceNumber = 2, Ship = taken, Skill = skill });
        // The game stands still during this pause, so all three reports can gather and be handled
        // in the same frame.
        Thread.Sleep(200);
        TestServer.RunUntil(() => Fly(taken));
        World.RunFrame();
        // One of the three attacks is announced, and the other two are blocked.
        Assert.Equal((1, 2), (begun, heldOff));
    }

    /// <summary>An opponent takes a ship whose skin attacks, and calls a drone that attacks.</summary>
    [Theory]
    [InlineData(PilotSquad.None, 0, false)]
    [InlineData(PilotSquad.Space, 1, false)]
    [InlineData(PilotSquad.Spirit, 1, false)]
    [InlineData(PilotSquad.Sniper, 0, true)]
    public void Squad_bonuses_apply_in_matches(PilotSquad squad, int heldOff, bool isQuick)
    {
        TypicalPlayers.SetUpPlayer(100);
        // None is the case without a bonus. For the others, the whole squad is owned, unlocked and
        // seated before the match starts, with the second member as captain.
        if (squad != PilotSquad.None)
        {
            int[] pilots = PilotBook.GetSquad(squad).Members;
            Array.ForEach(pilots, static pilot => PilotManager.SetOwned(pilot, true, PilotSource.None, null));
            PilotManager.SetSquadUnlocked((int)squad, true);
            PilotManager.SetCoPilot(1, pilots[0]);
            PilotManager.SetCaptain(pilots[1]);
            PilotManager.SetCoPilot(2, pilots[2]);
        }
        using TestServer server = new(matchPace: 2);
        server.Connect();
        TestClient berta = StartMatchWithBerta(server, MatchKind.PvP1vs1);
        MatchProgress run = new(1, MatchFlow.Current!.State.Id, 1, 0, 0, 3, Ship: 1);
        berta.SetOwnValue(MatchProgress.Key, run);
        TestServer.RunUntil(static () =>
            MatchFlow.Current!.Players.Seats.Any(static seat => !seat.IsMe && seat.Progress.Ship == 1)
        );
        int begun = 0;
        int stopped = 0;
        MatchAttacks attacks = GameObject.FindFirst<MatchAttacks>()!;
        attacks.Announced.Add(_ => begun++);
        attacks.Blocked.Add(_ => stopped++);
        // The drone has to wait until the attack of the ship is over.
        PlayerShip.Instance.CanDie = false;
        berta.SetOwnValue(MatchProgress.Key, run with { SequenceNumber = 2, Ship = 2, Skill = 3, Drone = 12 });
        // The ship and the drone make two attacks, each either announced or blocked: Spirit gives
        // 1 and 1, Sniper 2 and 0. The player's own progress must have been reported too, as the
        // last check reads it.
        TestServer.RunUntil(() => begun + stopped == 2 && MatchFlow.Current!.Me!.Progress.SequenceNumber > 0);
        Assert.Equal((heldOff, isQuick), (stopped, MatchFlow.Current!.Me!.Progress.IsSkillFrequent));
    }

    /// <summary>
    /// The request fails while the server is down. Nothing else would repeat it if the other connections survived the
    /// interruption.
    /// </summary>
    [Fact]
    public void Lost_request_for_match_results_is_repeated_once_the_server_is_back()
    {
        using TestServer server = new();
        server.Connect();
        // Both matches have to be recorded as open. Otherwise the final wait would be met from the
        // start.
        foreach (string match in (string[])["first", "second"])
            Assert.True(OpenMatches.TryPayAndAdd(new(match, ServerLink.Address, TrustedTime.Instance.UtcNow, 10)));
        server.Stop();
        OpenMatches.RequestOpenResults();
        // The game has to notice the failure before the server returns. If it came back sooner,
        // the request might never meet an interruption.
        TestServer.RunUntil(static () => !ServerLink.IsUp);
        server.Resume();
        TestServer.RunUntil(static () => OpenMatches.HasNoOpenMatch);
    }

    /// <summary>
    /// The server accepts every connection and never responds. Without a timeout, a player who looks up a friend's room
    /// could not even go back.
    /// </summary>
    [Fact]
    [Trait("Category", "Slow")]
    public void Match_search_gives_up_if_the_server_hangs()
    {
        using TestServer server = new();
        server.Connect();
        // The server gives up its port here, so that the listener can take it. The port is the
        // part of the address after the colon.
        server.Stop();
        using TcpListener hanging = new(
            IPAddress.Loopback,
            int.Parse(server.Address.Split(':')[1], CultureInfo.InvariantCulture)
        );
        hanging.Start();
        MatchFlow.SearchOpponents(new(MatchKind.PvP1vs1));
        List<TcpClient> calls = [];
        // Other connections of the game may arrive here first. Each one is accepted and kept open
        // without a response, until the first line of a request names the path for rooms. From
        // then on the search itself is hanging.
        do
        {
            TestServer.WaitUntil(hanging.Pending);
            calls.Add(hanging.AcceptTcpClient());
            // If a caller sends nothing for 30 seconds, reading its first line fails instead of
            // blocking the test for ever.
            calls[^1].ReceiveTimeout = 30_000;
        } while (!new StreamReader(calls[^1].GetStream()).ReadLine()!.Contains(RoomProtocol.Path));
        TestServer.RunUntil(static () => MatchFlow.Current == null);
        // The game is reset before its connections are cut, so that it does not react to their
        // end. The listener has to stop before the server resumes, because both use the same port.
        World.Reset();
        calls.ForEach(static call => call.Dispose());
        hanging.Stop();
        server.Resume();
    }
}
