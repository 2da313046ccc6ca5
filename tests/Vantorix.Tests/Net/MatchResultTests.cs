namespace Vantorix.Tests;

/// <summary>The result of a match, and the ways from there: to a rematch, or out of the room.</summary>
public sealed class MatchResultTests : GameTest, IDisposable
{
    readonly TestServer server = new(matchPace: 10);

    public MatchResultTests()
    {
        TypicalPlayers.SetUpPlayer(40);
        server.Connect();
    }

    public void Dispose() => server.Dispose();

    /// <summary>Plays a match that the opponent leaves as soon as it has begun.</summary>
    void WinMatch(MatchKind kind = MatchKind.PvP1vs1)
    {
        server.StartMatchByCode(kind).LeaveRoom();
        TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);
    }

    /// <summary>
    /// The result appears while the player is still steering, and its buttons cost energy or leave the room.
    /// </summary>
    [Fact]
    public void Match_result_ignores_taps_until_its_buttons_are_visible()
    {
        WinMatch();
        Button leave = GameObject.Find("MatchResultScreen/Panel/Rows/Buttons/Leave")!.Get<Button>()!;
        ScriptedInput hand = new();
        Input.Source = hand;
        World.RunFrame();
        SceneBackKey.Instance.HandleKey();
        // A series of taps that began before the screen appeared is ignored as a whole.
        hand.Tap(leave.GetTapPoint(), 5, pause: 0.2f);
        Run(1);
        Assert.NotNull(MatchFlow.Current);
        hand.Click(leave.GetTapPoint());
        TestServer.RunUntil(static () => MatchFlow.Current == null);
    }

    [Fact]
    public void Back_key_closes_the_emotes_before_it_leaves_the_result()
    {
        WinMatch();
        Run(1);
        MatchEmoteView emotes = GameObject.FindFirst<MatchEmoteView>()!;
        emotes.OpenChoicesButton.Click();
        Assert.True(emotes.ChoicesPanel.IsActiveSelf);
        SceneBackKey.Instance.HandleKey();
        Assert.Equal((false, false), (emotes.ChoicesPanel.IsActiveSelf, MatchFlow.Current == null));
        SceneBackKey.Instance.HandleKey();
        TestServer.RunUntil(static () => MatchFlow.Current == null);
    }

    /// <summary>At the player's chip in the battle HUD, the bubble would cover the result.</summary>
    [Fact]
    public void Chat_bubble_after_a_match_appears_at_the_row_of_its_player_in_the_result()
    {
        TestClient berta = server.StartMatchByCode();
        EmoteBubble bubble = GameObject.FindFirst<MatchEmoteView>()!.Bubbles[0];
        berta.SetOwnValue(MatchEmote.Key, new MatchEmote(1, MatchEmote.WellPlayed));
        TestServer.RunUntil(() => bubble.GameObject.IsActive);
        berta.LeaveRoom();
        TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);
        Run(0.2f);
        Assert.True(bubble.GameObject.IsActive);
        Assert.Contains(
            GameObject.FindAll<MatchResultSeat>(),
            line => Math.Abs(line.Transform.Position.Y - bubble.Transform.Position.Y) < 0.01f
        );
    }

    /// <summary>
    /// Player cards and the chat lead from the result to many screens. A match that stayed alive there would pause the
    /// next battle, or pull the player out of it.
    /// </summary>
    [Fact]
    public void Going_from_a_match_result_to_the_clans_leaves_the_match()
    {
        WinMatch();
        Assert.Equal((true, false), (BattleManager.HasInstance, SocialConnection.CanStartMatch));
        ClanScreen.OpenClansPage();
        TestServer.RunUntil(static () => Scenes.ActiveName == "Clan");
        Assert.Equal((null, true), (MatchFlow.Current, SocialConnection.CanStartMatch));
    }

    /// <summary>The opponent has no ships from the start, so the player wins both matches.</summary>
    [Fact]
    public void Rematch_is_flown_and_settled_like_the_first_match()
    {
        MatchFlow.OpenRoom(new(MatchKind.PvP1vs1, RoomCode: "2"));
        TestClient berta = server.JoinMatch();
        for (int count = 1; count <= 2; count++)
        {
            TestServer.RunUntil(static () => MatchFlow.Current!.State.Phase == MatchPhase.Loading);
            string match = MatchFlow.Current!.State.Id;
            berta.SetOwnValue(MatchValueKeys.Ready, match);
            // The others see how far the player is in this match.
            TestServer.RunUntil(static () =>
                MatchFlow.Current!.Me!.Progress is { SequenceNumber: > 0, ShipsLeft: > 0 }
            );
            Assert.False(OpenMatches.HasNoOpenMatch);
            berta.SetOwnValue(MatchProgress.Key, new MatchProgress(1, match, 1, 0, 0, 0));
            TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);
            Assert.Equal(
                (MatchOutcome.Won, count, true),
                (MatchFlow.Current!.Outcome, MatchRecords.GetMatchCount(isWon: true), OpenMatches.HasNoOpenMatch)
            );
            MatchResultSeat seat = MatchResultSeat.Find(MatchFlow.Current.Me!.Number)!.Get<MatchResultSeat>()!;
            Assert.True(seat.WinnerCrown.IsActiveSelf);
            MatchFlow.Current.RequestRematch();
            berta.SetOwnValue(MatchValueKeys.Rematch, match);
        }
    }

    [Fact]
    public void Result_shows_who_wants_a_rematch_only_while_that_player_is_there()
    {
        TestClient berta = server.StartMatchByCode();
        string match = MatchFlow.Current!.State.Id;
        static bool IsShown() =>
            GameObject
                .FindAll<MatchResultSeat>()
                .Any(static seat => seat.StatusText.Value == Localizer.Localize("match_wants_again"));
        berta.SetOwnValue(MatchProgress.Key, new MatchProgress(1, match, 1, 0, 0, 0));
        berta.SetOwnValue(MatchValueKeys.Rematch, match);
        TestServer.RunUntil(IsShown);
        berta.LeaveRoom();
        TestServer.RunUntil(static () => !IsShown());
        // There is still time for a rematch.
        Assert.NotEqual(0, MatchFlow.Current.SecondsLeft);
    }

    [Fact]
    public void Player_who_cannot_get_a_rematch_is_told_which_opponent_has_left()
    {
        MatchFlow.SearchOpponents(new(MatchKind.PvP1vs3));
        string[] names = ["Berta", "Carla", "Dora"];
        TestClient[] rivals = server.StartMatch(names);
        MatchProgress lost = new(1, MatchFlow.Current!.State.Id, 1, 0, 0, 0);
        Array.ForEach(rivals, rival => rival.SetOwnValue(MatchProgress.Key, lost));
        TestServer.RunUntil(static () => MatchFlow.Current!.State.Phase == MatchPhase.Over);
        rivals[1].LeaveRoom();
        TestServer.RunUntil(static () => !MatchFlow.Current!.CanRequestRematch);
        MatchFlow.Current!.RequestRematch();
        Assert.Equal(Localizer.Localize("match_invitation_Gone", names[1]), ToastManager.Instance.MessageText.Value);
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
        WinMatch(kind);
        TestServer.RunUntil(static () => MatchFlow.Current!.CanRequestRematch);
        bool isGone = false;
        MatchFlow.Current!.Changed.Add(() => isGone |= MatchFlow.Current.SecondsLeft <= 0);
        TestServer.RunUntil(() => isGone);
        Assert.Equal(canMeet, MatchFlow.Current.CanRequestRematch);
    }

    /// <summary>
    /// The request fails while the server is down. Nothing else would repeat it if the other connections survived the
    /// interruption.
    /// </summary>
    [Fact]
    public void Lost_request_for_match_results_is_repeated_once_the_server_is_back()
    {
        foreach (string match in (string[])["first", "second"])
            Assert.True(OpenMatches.TryPayAndAdd(new(match, ServerLink.Address, TrustedTime.Instance.UtcNow, 10)));
        server.Stop();
        OpenMatches.RequestOpenResults();
        TestServer.RunUntil(static () => !ServerLink.IsUp);
        server.Resume();
        TestServer.RunUntil(static () => OpenMatches.HasNoOpenMatch);
    }
}
