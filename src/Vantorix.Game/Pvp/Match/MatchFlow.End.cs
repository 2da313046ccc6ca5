namespace Vantorix.Game;

// The end of the match, and the ways out of it.
public sealed partial class MatchFlow
{
    /// <summary>Result of the last match for this player; null while a match is running.</summary>
    public MatchOutcome? Outcome { get; private set; }

    /// <summary>What the last match has changed, such as the player's points; null if it was called off.</summary>
    public MatchGain? Gain { get; private set; }

    /// <summary>Why the match started without this player; empty if it did not.</summary>
    public string MissedStartReason { get; private set; } = "";

    /// <summary>Whether the match ended after the server had given the player's seat away.</summary>
    bool hasLostSeat;

    /// <summary>
    /// Whether the player has lost because the server received nothing from this client for too long.
    /// </summary>
    public bool HasLostByTimeout =>
        Outcome == MatchOutcome.Lost && (hasLostSeat || Me?.Exit == MatchExit.ConnectionLost);

    /// <summary>Result of a match that is over, as decided by the server.</summary>
    MatchOutcome OwnOutcome
    {
        get
        {
            if (State.EndReason == MatchEnd.CalledOff)
                return MatchOutcome.CalledOff;
            return State.Winners.Contains(Link.Room!.OwnNumber) ? MatchOutcome.Won : MatchOutcome.Lost;
        }
    }

    /// <summary>Settles the match, and shows the result.</summary>
    void EndMatch(MatchOutcome outcome)
    {
        if (Outcome != null)
            return;
        Outcome = outcome;
        MissedStartReason = ExplainMissedStart(outcome);
        MatchBattle.ResetDifficulty();
        Settle(outcome);
        // Close the question whether to leave, which no longer applies.
        if (ConfirmPopup.HasInstance)
            ConfirmPopup.Instance.Hide();
        if (Battle.IsLoadedOrLoading)
            MatchBattle.End(outcome);
        else
            ShowEndDialog();
        Changed.Raise();
    }

    string ExplainMissedStart(MatchOutcome outcome)
    {
        bool hasMissedStart =
            outcome == MatchOutcome.CalledOff && State.Phase == MatchPhase.Loading && SecondsLeft <= 0;
        // If the server does not know the room, the server itself was away.
        if (!hasMissedStart || Link.Refusal == RoomRefusal.NotFound)
            return "";
        return Localize(Battle.IsSlowToLoad ? "msg_load_game_timeout" : "match_was_away");
    }

    /// <summary>
    /// Settles the match and stores what the player has gained. In a team of strangers, a win with a weak teammate is
    /// worth more.
    /// </summary>
    void Settle(MatchOutcome outcome)
    {
        bool isTeamOfStrangers = Terms is { RoomCode: "", Format.PlayersPerTeam: > 1 };
        if (outcome == MatchOutcome.Won && isTeamOfStrangers && Players.Teammates is [var teammate, ..])
            OpenMatches.RaisePointsForWin(
                State.Id,
                Me!.Progress.Wave,
                teammate.Progress.Wave,
                Players.Seats.Select(static seat => seat.Progress.Wave)
            );
        Gain = OpenMatches.Settle(State.Id, outcome, Me?.Progress.Wave ?? 0);
    }

    /// <summary>Reports the end in a dialog, because there is no battle yet that could show a result.</summary>
    void ShowEndDialog()
    {
        LoadingOverlay.Close();
        ConfirmPopup.Instance.Show(
            MatchResultExplanation.GetText(this, MatchOutcome.CalledOff),
            onNo: Leave,
            title: Localize("match_called_off")
        );
    }

    /// <summary>Leaves the match. While it is running, this counts as a defeat, so the player is asked first.</summary>
    public void AskToLeave()
    {
        if (State.Phase == MatchPhase.Flying && Outcome == null)
            ConfirmPopup.Instance.AskWithWarning(Localize("match_leave_ask"), Leave);
        else
            Leave();
    }

    internal void Leave() => Leave(isOnPurpose: true);

    /// <summary>Closes the match, and returns to the screen from which it was started.</summary>
    /// <param name="isOnPurpose">Whether the player chose to leave. Otherwise, the result is shown later.</param>
    void Leave(bool isOnPurpose)
    {
        CloseMatch(isOnPurpose);
        MatchHub.ShouldOpenChat = Terms.Kind == MatchKind.PvP1vs1Chat && ServerLink.MayAnswer;
        LoadingOverlay.LoadScene(ExitScene);
    }

    /// <summary>
    /// Closes the match when a player card or the chat has led to a scene outside it. Otherwise, the match would later
    /// pull the player out of another battle, or pause that battle.
    /// </summary>
    void OnSceneLoaded(string scene)
    {
        if (
            LoadingOverlay.NextScene != RoomScene
            && BattleMode.FindByLoadingScene(LoadingOverlay.NextScene) is not MatchMode
        )
            CloseMatch(isOnPurpose: true);
    }

    /// <summary>Leaves the room and removes this object, but stays in the current scene.</summary>
    void CloseMatch(bool isOnPurpose)
    {
        string matchId = State.Id;
        Scenes.Loaded -= OnSceneLoaded;
        MatchBattleEnd.GrantExperienceAfterLeaving();
        Link.Leave();
        // The match does not run on this client any more, so its stake counts as open from here on.
        State = MatchState.None;
        GameObject.Destroy();
        OpenMatches.AbandonMatch(matchId, isOnPurpose);
    }

    string ExitScene =>
        Terms.Kind switch
        {
            MatchKind.Arena => ArenaScreen.Scene,
            MatchKind.PvP1vs1Clan => ClanBattleScreen.SceneName,
            MatchKind.PvP1vs1ClanTour => ClanTourScreen.SceneName,
            _ => MatchHub.Scene,
        };
}
