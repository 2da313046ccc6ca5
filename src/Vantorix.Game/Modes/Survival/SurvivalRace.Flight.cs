using System.Diagnostics;

namespace Vantorix.Game;

/// <summary>The flight itself: the start, the wave limits, and how it ends for this player.</summary>
public sealed partial class SurvivalRace
{
    /// <summary>Real seconds. A player who needs longer is too far behind to catch up.</summary>
    const double MaxLoadingSeconds = 15;

    bool hasPaid;

    /// <summary>Whether a purchased boost doubled the points when the price was taken.</summary>
    bool hasDoubledPoints;

    bool hasStartedLoading;
    long loadingStartTimestamp;
    DefeatReason defeatReason;
    int lastCheckedWaveLimit;

    public bool IsFlying { get; private set; }
    public bool HasLoadedLate { get; private set; }

    /// <summary>
    /// Whether the server has given up on this player after a long silence, while the others flew on.
    /// </summary>
    public bool HasTimedOut { get; private set; }

    public bool IsDefeated => defeatReason != DefeatReason.None;

    /// <summary>
    /// Whether the player has seen the ship crash. Leaving, being away and loading too slowly are defeats without a
    /// crash.
    /// </summary>
    public bool HasCrashed => IsDefeated && !HasTimedOut && !HasLoadedLate;

    /// <summary>Null until the race is decided.</summary>
    public SurvivalResult? Result { get; private set; }

    public int OwnWave => IsFlying && LevelManager.HasInstance ? Math.Max(1, LevelManager.Instance.WaveNumber) : 0;

    public bool HasReached(int wave) => OwnWave >= wave;

    void AdvanceRace()
    {
        if (!hasPaid && !PayPrice())
            return;
        if (!hasStartedLoading && Now >= State.BattleLoadTime)
            LoadBattle();
        else if (IsReadyToTakeOff && Now >= State.FirstWaveTime)
            TakeOff();
        bool hasNewLimit = State.RequiredWave > 1 && State.RequiredWave != lastCheckedWaveLimit;
        if (IsFlying && !IsDefeated && hasNewLimit && Now >= State.RequiredWaveTime)
            CheckWaveLimit();
    }

    bool IsReadyToTakeOff =>
        hasStartedLoading && !IsFlying && LevelManager.HasInstance && LevelManager.Instance.HasPreloaded;

    SurvivalResult.RaceTerms RaceTerms =>
        new(Kind, IsInMasterLeague, hasDoubledPoints, SquadCount, State.Racers.Count - Squad.Count());

    /// <summary>
    /// Takes the price once, when the race is about to start. If a new day has begun since the player chose it, a free
    /// race may replace it.
    /// </summary>
    bool PayPrice()
    {
        if (new SurvivalPricing().FreeRacesLeft > 0)
            Price = SurvivalPrice.Free;
        hasDoubledPoints = OfferCounters.AreMatchWinsDoubled;
        hasPaid = OpenMatches.TryPayAndAdd(
            new(
                State.Id,
                ServerLink.Address,
                TrustedTime.Instance.UtcNow,
                PlayerEnergy.PvpCost,
                Price.Currency,
                Price.Amount,
                Race: RaceTerms
            )
        );
        if (hasPaid)
            SurvivalPricing.CountRace(State.Id);
        else
        {
            ToastManager.Instance.Show(Localize("match_no_energy"));
            Leave();
        }
        return hasPaid;
    }

    void LoadBattle()
    {
        hasStartedLoading = true;
        loadingStartTimestamp = Stopwatch.GetTimestamp();
        // An open popup would cover the battle.
        PopupManager.Instance.HideAllPopups();
        LoadingOverlay.LoadScene(SurvivalMode.GetMode(Kind).LoadingScene);
    }

    void TakeOff()
    {
        IsFlying = true;
        Clock.StartComparison();
        HasLoadedLate = Stopwatch.GetElapsedTime(loadingStartTimestamp).TotalSeconds > MaxLoadingSeconds;
        if (HasLoadedLate)
            EndFlight(DefeatReason.TooSlow);
        else
            LevelManager.Instance.StartEndless();
    }

    /// <summary>Sends the next request at once, so that the others see the new wave.</summary>
    public void ReportNewWave() => nextRequestTime = 0;

    void CheckWaveLimit()
    {
        lastCheckedWaveLimit = State.RequiredWave;
        if (HasReached(lastCheckedWaveLimit))
            nextRequestTime = 0;
        else
            EndFlight(DefeatReason.TooSlow);
    }

    public void LoseShip() => EndFlight(DefeatReason.ShipLost);

    /// <summary>
    /// Ends the flight for this player. Single players wait for their final place, while a squad flies on.
    /// </summary>
    void EndFlight(DefeatReason cause)
    {
        if (IsDefeated)
            return;
        defeatReason = cause == DefeatReason.None ? DefeatReason.ShipLost : cause;
        nextRequestTime = 0;
        SurvivalGifts.Current?.RemoveOfferedGifts();
        if (BattleManager.HasInstance)
        {
            PlayerShip.Instance.Kill();
            MatchBattleEnd.EndBattle(MatchOutcome.Lost);
        }
        Changed.Raise();
    }

    /// <summary>
    /// Leaves a race during the flight. The player gets the last place among those who still fly, and keeps what was
    /// found. Without a connection, the match stays open until the server reports the outcome.
    /// </summary>
    void LeaveFlight()
    {
        if (IsConnectionInterrupted)
        {
            Leave();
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

    void EndRace(MatchOutcome outcome, int? place = null)
    {
        // The race may be decided while the dialog that asks whether to leave is still closing.
        if (Result != null)
            return;
        // A computer that slept while the race loaded has missed it. The server has recorded nothing, either.
        if (!IsFlying)
            outcome = MatchOutcome.CalledOff;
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
        ConfirmPopup.Instance.Show(Localize("match_given_back"), onNo: Leave);
    }
}
