namespace Vantorix.Game;

/// <summary>
/// The end of a race for this player. It has three steps, each with a method.
/// </summary>
/// <remarks>
/// <para><see cref="EndFlight"/>: the ship is lost, or the player is too slow or away.</para>
/// <para><see cref="EndRace"/>: the place is final, so the result is paid and shown.</para>
/// <para><see cref="ReturnToHub"/>: the player closes the result, or leaves the race without one.</para>
/// </remarks>
public sealed partial class SurvivalRace
{
    /// <summary>Why the flight has ended; None while the ship flies.</summary>
    DefeatReason defeatReason;

    /// <summary>Whether the player was told that the server does not answer any more.</summary>
    bool isConnectionLost;

    public bool IsDefeated => defeatReason != DefeatReason.None;

    public bool HasLoadedLate { get; private set; }

    /// <summary>
    /// Whether the server has given up on this player after a long silence, while the others flew on.
    /// </summary>
    public bool HasTimedOut { get; private set; }

    /// <summary>
    /// Whether the player has seen the ship crash. Leaving, being away and loading too slowly are defeats without a
    /// crash.
    /// </summary>
    public bool HasCrashed => IsDefeated && !HasTimedOut && !HasLoadedLate;

    /// <summary>Null until the race is decided.</summary>
    public SurvivalResult? Result { get; private set; }

    public void LoseShip() => EndFlight(DefeatReason.ShipLost);

    /// <summary>
    /// Ends the flight for this player. Single players wait for their final place, while a squad flies on.
    /// </summary>
    void EndFlight(DefeatReason cause)
    {
        if (IsDefeated)
            return;
        defeatReason = cause == DefeatReason.None ? DefeatReason.ShipLost : cause;
        PollServerSoon();
        SurvivalGifts.Current?.RemoveOfferedGifts();
        if (BattleManager.HasInstance)
        {
            PlayerShip.Instance.Kill();
            MatchBattleEnd.EndBattle(MatchOutcome.Lost);
        }
        Changed.Raise();
    }

    /// <summary>Ends the flight because the server counts the ship as lost.</summary>
    void AcceptDefeat(DefeatReason reason)
    {
        // If the ship had been lost, this game would know it first. So the server has given up on a silent player.
        if (reason == DefeatReason.ShipLost && defeatReason != DefeatReason.ShipLost)
            HasTimedOut = true;
        EndFlight(reason);
    }

    /// <summary>Called when the server has not answered for a long time.</summary>
    void HandleLostConnection()
    {
        if (HasFlyingSquadmates && !IsDefeated)
        {
            // The server already counts this ship as lost, but the squad flies on.
            HasTimedOut = true;
            EndFlight(DefeatReason.ShipLost);
            return;
        }
        if (BattleManager.HasInstance)
            MatchBattleEnd.EndBattle(MatchOutcome.CalledOff);
        isConnectionLost = true;
        // The match stays open until the server reports the outcome.
        ConfirmPopup.Instance.Show(Localize("survival_lost_server"), onNo: ReturnToHub);
    }

    /// <summary>Ends the race if nothing can change this player's place any more.</summary>
    /// <param name="isDefeatReported">Whether this game had already told the server that the ship is lost.</param>
    void EndRaceIfDecided(bool isDefeatReported)
    {
        bool isSquadOut = Squad.All(static mate => mate.IsDefeated);
        // Members of a squad wait until the server has answered the report of their own defeat.
        bool isPlaceFinal = isDefeatReported || !IsSquad;
        if (State.Phase == SurvivalRacePhase.Finished && !isSquadOut)
            EndRace(MatchOutcome.Won);
        else if (isSquadOut && isPlaceFinal && IsDefeated)
            EndRace(MatchOutcome.Lost);
    }

    /// <summary>
    /// Ends a race that the server no longer has: it has restarted, or has given up on this player after a long
    /// silence.
    /// </summary>
    void EndForgottenRace(MatchOutcome outcome)
    {
        if (defeatReason != DefeatReason.ShipLost)
            HasTimedOut = true;
        int lastPlace = SquadCount;
        EndRace(outcome, outcome == MatchOutcome.Won ? 1 : lastPlace);
    }

    /// <summary>Settles and pays the race, and shows the result.</summary>
    /// <param name="decision">How the race has ended, if this player has taken part in it.</param>
    /// <param name="place">The final place; null for the one in the last message.</param>
    void EndRace(MatchOutcome decision, int? place = null)
    {
        // The race may be decided while the dialog that asks whether to leave is still closing.
        if (Result != null)
            return;
        // A computer that slept while the race loaded has missed it. The server has recorded nothing, either.
        MatchOutcome outcome = IsFlying ? decision : MatchOutcome.CalledOff;
        int wave = LevelManager.HasInstance ? Math.Max(1, LevelManager.Instance.WaveNumber) : 1;
        Result = SurvivalResult.Create(this, outcome, place ?? Place, wave);
        OpenMatches.Settle(State.Id, outcome);
        if (outcome != MatchOutcome.CalledOff)
            Result.PayOut(RaceTerms, State.Id);
        // Gifts that are taken now would not be paid any more.
        SurvivalGifts.Current?.RemoveOfferedGifts();
        if (ConfirmPopup.HasInstance)
            ConfirmPopup.Instance.Hide();
        if (BattleManager.HasInstance)
            MatchBattleEnd.EndBattle(outcome);
        else
            ShowCalledOff();
        Changed.Raise();
    }

    /// <summary>
    /// Tells the player that the race was called off. There is no battle yet that could show a result.
    /// </summary>
    void ShowCalledOff()
    {
        LoadingOverlay.Close();
        ConfirmPopup.Instance.Show(Localize("match_given_back"), onNo: ReturnToHub);
    }

    /// <summary>Leaves the race. During the flight that is a defeat, so the player has to confirm it.</summary>
    public void AskToLeave()
    {
        if (Result == null && IsFlying)
            ConfirmPopup.Instance.AskWithWarning(
                Localize(IsDefeated ? "survival_leave_squad_ask" : "match_leave_ask"),
                GiveUp
            );
        else
            ReturnToHub();
    }

    /// <summary>
    /// Ends the race because the player leaves it during the flight. The player gets the last place among those who
    /// still fly, and keeps what was found. Without a connection, the match stays open until the server reports the
    /// outcome.
    /// </summary>
    void GiveUp()
    {
        if (IsConnectionInterrupted)
        {
            ReturnToHub();
            return;
        }
        SendLeaveRequest();
        int squadsLeft = State
            .Racers.Where(static racer => !racer.IsDefeated)
            .Select(static racer => racer.SquadId)
            .Distinct()
            .Count();
        EndRace(MatchOutcome.Lost, place: Math.Max(2, squadsLeft));
    }

    void SendLeaveRequest() => ClanRequests.Send(new LeaveSurvivalRaceRequest { RaceId = State.Id });

    public void ReturnToHub()
    {
        WithdrawFromRace();
        LoadingOverlay.LoadScene(HubScene);
    }

    /// <summary>
    /// Leaves the race when any other scene is loaded. Otherwise the player would be called back into the race, and pay
    /// for both.
    /// </summary>
    void OnSceneLoaded(string scene)
    {
        bool belongsToRace =
            LoadingOverlay.NextScene == WaitingRoomScene
            || BattleMode.FindByLoadingScene(LoadingOverlay.NextScene) is SurvivalMode;
        if (!belongsToRace)
            WithdrawFromRace();
    }

    void WithdrawFromRace()
    {
        Scenes.Loaded -= OnSceneLoaded;
        MatchBattleEnd.GrantExperienceAfterLeaving();
        if (Result == null)
            SendLeaveRequest();
        // Before the flight, the stake is returned at once. A server of an older version would count leaving as a
        // defeat, and without an answer the stake would stay open for a day.
        if (!IsFlying)
            OpenMatches.Settle(State.Id, MatchOutcome.CalledOff);
        GameObject.Destroy();
        // Clear this first, because the result of a running race is not requested.
        current = null;
        OpenMatches.AbandonMatch(State.Id, isOnPurpose: !isConnectionLost);
    }
}
