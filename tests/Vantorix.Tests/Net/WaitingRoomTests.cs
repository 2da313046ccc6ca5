/*
 * Checks what a player sees between entering a waiting room and the start or failure of the match.
 * All tests but that of the copy button start their own TestServer and connect the game to it.
 * MatchFlow then opens, joins or searches a room, and JoinMatch adds a rival as a plain client.
 * JoinMatch reads its terms from MatchFlow.Current, so the game has to be waiting for a match
 * before it is called. The game advances only while frames are run, so RunUntil steps it until
 * shared static state, such as MatchFlow.Current or a popup, shows the expected result.
 */
using System.Globalization;
using System.Net;
using System.Net.Sockets;

namespace Vantorix.Tests;

/// <summary>How players find each other, and what they are told until their match begins.</summary>
public class WaitingRoomTests : GameTest
{
    /// <summary>
    /// xUnit creates a new instance for each test case, so this setup runs anew before every one,
    /// including each row of a theory.
    /// </summary>
    public WaitingRoomTests() => TypicalPlayers.SetUpPlayer(40);

    /// <summary>Players send the copied code to their friends.</summary>
    [Fact]
    public void Copy_button_copies_exactly_the_code_of_the_room()
    {
        // Replaces connecting with a no-op, so the room panel can be tested without a server.
        WebSocketLink.ConnectForTest = static (_, _) => { };
        MatchFlow.OpenRoom(new(MatchKind.PvP1vs1, RoomCode: "4711"));
        Run(1);
        RoomCodePanel room = GameObject.FindFirst<RoomCodePanel>()!;
        room.ClickCopy();
        Assert.Equal(("4711", "4711"), (room.CodeText.Value, Input.Clipboard));
    }

    [Fact]
    public void Player_in_a_room_with_a_code_is_told_when_the_friend_leaves()
    {
        using TestServer server = new();
        server.Connect();
        MatchFlow.OpenRoom(new(MatchKind.PvP1vs1, RoomCode: "2"));
        // JoinMatch also puts this name on the rival's match card. The capital letter therefore
        // has to appear again in the expected message.
        TestClient berta = server.JoinMatch("Berta");
        // The game must have seen Berta in her seat first. If she left earlier, there might be no
        // departure for it to notice.
        TestServer.RunUntil(static () => MatchFlow.Current!.Players.Seats.Count == 2);
        berta.LeaveRoom();
        TestServer.RunUntil(static () => ToastManager.Instance.IsToastNew);
        Assert.Equal(Localizer.Localize("match_invitation_Gone", "Berta"), ToastManager.Instance.MessageText.Value);
    }

    /// <summary>A friend who has been given the code may already be joining.</summary>
    [Fact]
    public void Player_waiting_in_a_room_with_a_code_returns_to_it_after_the_server_restarts()
    {
        using TestServer server = new();
        server.Connect();
        MatchFlow.OpenRoom(new(MatchKind.PvP1vs1, RoomCode: "2"));
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        server.Restart();
        // The loss of the old state has to be seen first. Until the game notices the restart, its
        // state is still set, and the next wait would succeed at once without any return to the
        // room.
        TestServer.RunUntil(static () => MatchFlow.Current!.State == MatchState.None);
        TestServer.RunUntil(static () => MatchFlow.Current!.State != MatchState.None);
        // Joins by the code in the game's current terms, so a second seat shows that the room can
        // still be reached with that code.
        server.JoinMatch();
        TestServer.RunUntil(static () => MatchFlow.Current!.Players.Seats.Count == 2);
    }

    /// <summary>Players who have shared a code often switch to another window in the meantime.</summary>
    [Fact]
    public void Notification_appears_when_a_friend_joins_while_the_game_is_in_the_background()
    {
        using TestServer server = new();
        server.Connect();
        List<string> heard = [];
        BackgroundNotifier.Notify = heard.Add;
        NotificationManager.IsEnabled = true;
        // Only the access counts here; the value itself is not needed.
        _ = NotificationManager.Instance;
        MatchFlow.OpenRoom(new(MatchKind.PvP1vs1, RoomCode: "2"));
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        // Comes after the player has his seat and before the friend joins, so that the join falls
        // into the time in the background.
        World.SetInBackground(true);
        server.JoinMatch();
        TestServer.RunUntil(() => heard.Contains(Localizer.Localize("match_all_here")));
    }

    /// <summary>The opponent has accepted the match, but does not come.</summary>
    [Fact]
    public void Clan_match_player_is_told_when_the_opponent_does_not_come()
    {
        using TestServer server = new();
        server.Connect();
        // Opens the room directly on the server, in a turn of its own, which spares the test the
        // clan lobby and its invitations.
        server.RunInTurn<Vantorix.Server.Rooms>(static rooms =>
            rooms.OpenFor(new(MatchKind.PvP1vs1Clan), RoomLink.Version, "fight")
        );
        MatchFlow.JoinRoom("fight", MatchKind.PvP1vs1Clan);
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        // Triggers the removal at once instead of waiting for it. The player has to be in the room
        // by now, or there would be nobody to tell.
        server.RunInTurn<Vantorix.Server.Rooms>(static rooms => rooms.RemoveIfAlone("fight"));
        TestServer.RunUntil(static () => ConfirmPopup.HasInstance);
        Assert.Equal(Localizer.Localize("match_room_nobody"), ConfirmPopup.Instance.ContentText.Value);
    }

    /// <summary>
    /// With 0 points, no loss is shown at all. With 3 points, the text names a loss of exactly 3.
    /// </summary>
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
        // A filled win text shows that the screen has received its values. Without this wait, the
        // case with 0 points would pass on a defeat text that is merely still empty.
        TestServer.RunUntil(static () => GameObject.FindFirst<MatchRoomScreen>() is { WinPointsText.Value: not "" });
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
        // Counts the ships of the first draw. This must come before Berta reports that she is
        // ready, because the count ends when loading begins.
        Assert.InRange(ShipsUntilLoading(), 2, 10);
        berta.SetOwnValue(MatchValueKeys.Ready, MatchFlow.Current!.State.Id);
        TestServer.RunUntil(static () => MatchFlow.Current!.State.Phase == MatchPhase.Flying);
        berta.LeaveRoom();
        TestServer.RunUntil(static () => MatchFlow.Current!.CanRequestRematch);
        MatchFlow.Current!.RequestRematch();
        Assert.Equal(1, ShipsUntilLoading());

        // Runs the game until the match loads, and returns how many different ships the player's
        // own card has shown. The condition is evaluated before each frame, and the set ignores
        // repeats: a draw showing A, B, A gives 2, a ship that stays gives 1.
        static int ShipsUntilLoading()
        {
            HashSet<Sprite?> seen = [];
            TestServer.RunUntil(() =>
            {
                // While the screen is missing or the player's panel is hidden, the pattern does
                // not match and nothing is counted.
                if (GameObject.FindFirst<MatchRoomScreen>()?.Cards[0] is { PlayerPanel.IsActiveSelf: true } own)
                    seen.Add(own.ShipImage.Sprite);
                return MatchFlow.Current!.State.Phase == MatchPhase.Loading;
            });
            return seen.Count;
        }
    }

    /// <summary>
    /// The first two rows differ in the tab that has to return. In the third, the chat was open
    /// before too, but the kind of match does not belong to it, so it must stay closed.
    /// </summary>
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
        ChatPopup.Show(page);
        // Closes the chat before the match, so that it can be open at the end only if something
        // has reopened it.
        PopupManager.Instance.HideAllPopups();
        Run(0.5f);
        MatchFlow.OpenRoom(new(kind, RoomCode: "2"));
        TestServer.RunUntil(static () => MatchFlow.Current!.Me != null);
        MatchFlow.Current!.AskToLeave();
        TestServer.RunUntil(static () => Scenes.ActiveName == MatchHub.Scene && !LoadingOverlay.IsLoadingScene);
        Assert.Equal(isBack, ChatPopup.IsOpen);
        // The page is checked only if the chat should be back. Otherwise, the first operand is
        // true and the popup is not accessed.
        Assert.True(!isBack || ChatPopup.Instance.Pages[(int)page].GameObject.IsActive);
        // It does not open again on the next visit.
        PopupManager.Instance.HideAllPopups();
        Run(1);
        Scenes.Load(MatchHub.Scene);
        Run(1);
        Assert.False(ChatPopup.IsOpen);
    }

    /// <summary>The others start without the player, and the match does not count.</summary>
    [Theory]
    [InlineData(false, "match_was_away")]
    [InlineData(true, "msg_load_game_timeout")]
    public void Player_who_misses_the_start_of_a_match_is_told_why(bool isLoading, string reason)
    {
        MatchFlow.SilenceTimeout = 0.4;
        using TestServer server = new(matchPace: 10, matchPatience: 0.1);
        server.Connect();
        MatchFlow.OpenRoom(new(MatchKind.PvP1vs1, RoomCode: "2"));
        TestClient berta = server.JoinMatch();
        // The stake is recorded when the battle begins to load.
        if (isLoading)
            TestServer.RunUntil(static () => !OpenMatches.HasNoOpenMatch);
        // Berta learns of the end first. Only then is the game run until it has an outcome of its
        // own.
        berta.WaitForPhase(MatchPhase.Over);
        TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);
        Assert.StartsWith(
            Localizer.Localize(reason),
            MatchResultExplanation.GetText(MatchFlow.Current!, MatchOutcome.CalledOff),
            StringComparison.Ordinal
        );
    }

    /// <summary>
    /// Uses Stop and Resume rather than Restart, because the loading time has to run out while the
    /// server is down. The server resumes on its previous port, where the game can find it again.
    /// </summary>
    [Fact, Trait("Category", "Slow")]
    public void Player_is_not_blamed_for_absence_if_the_server_was_down_while_the_match_loaded()
    {
        using TestServer server = new(matchPace: 10, matchPatience: 0.5);
        server.Connect();
        MatchFlow.OpenRoom(new(MatchKind.PvP1vs1, RoomCode: "2"));
        server.JoinMatch();
        TestServer.RunUntil(static () => MatchFlow.Current!.State.Phase == MatchPhase.Loading);
        server.Stop();
        TestServer.RunUntil(static () => MatchFlow.Current!.SecondsLeft <= 0);
        server.Resume();
        TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);
        Assert.Equal(
            Localizer.Localize("match_given_back"),
            MatchResultExplanation.GetText(MatchFlow.Current!, MatchOutcome.CalledOff)
        );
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
        server.Stop();
        using TcpListener hanging = new(
            IPAddress.Loopback,
            int.Parse(server.Address.Split(':')[1], CultureInfo.InvariantCulture)
        );
        // The listener takes over the port that the stopped server has released, so the game's
        // calls to the known address now end here.
        hanging.Start();
        MatchFlow.SearchOpponents(new(MatchKind.PvP1vs1));
        // Keeps the accepted connections open. A closed one would look to the game like a failure,
        // not like a server that hangs.
        List<TcpClient> calls = [];
        // Other connections of the game may arrive first. The first line of an HTTP request
        // contains its path, so calls are accepted until one asks for the match rooms.
        do
        {
            TestServer.WaitUntil(hanging.Pending);
            calls.Add(hanging.AcceptTcpClient());
            // Limits the wait for that line to 30 seconds, so a connection that sends nothing
            // fails the test instead of blocking it forever.
            calls[^1].ReceiveTimeout = 30_000;
        } while (!new StreamReader(calls[^1].GetStream()).ReadLine()!.Contains(RoomProtocol.Path));
        TestServer.RunUntil(static () => MatchFlow.Current == null);
        World.Reset();
        calls.ForEach(static call => call.Dispose());
        // The listener must release the port before the server can start on it again.
        hanging.Stop();
        server.Resume();
    }
}
