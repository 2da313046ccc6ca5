using System.Diagnostics;

namespace Vantorix.Game;

/// <summary>The flight itself: the start, the wave limits, and how it ends for this player.</summary>
public sealed partial class SurvivalManager
{
    /// <summary>Real seconds. A player who needs longer is too far behind to catch up.</summary>
    const double MaxLoadingSeconds = 15;

    bool isPaid;
    bool isLoaded;
    bool isDoubled;
    long loadingSince;
    DeadReason reason;
    int lastCheckedLimit;

    public bool IsFlying { get; private set; }
    public bool HasLoadedLate { get; private set; }

    /// <summary>
    /// Whether the server has given up on this player after a long silence, while the others flew on.
    /// </summary>
    public bool WasTimedOut { get; private set; }

    public bool HasFallen => reason != DeadReason.NONE;

    /// <summary>
    /// Whether the player has seen the ship crash. Leaving, being away and loading too slowly are defeats without a
    /// crash.
    /// </summary>
    public bool HasCrashed => HasFallen && !WasTimedOut && !HasLoadedLate;

    /// <summary>Null until the race is decided.</summary>
    public SurvivalResult? Result { get; private set; }

    public int OwnWave => IsFlying && LevelManager.instanceExists ? Math.Max(1, LevelManager.Instance.countWave) : 0;

    public bool HasReached(int wave) => OwnWave >= wave;

    void AdvanceRace()
    {
        if (!isPaid && !Pay())
            return;
        if (!isLoaded && Now >= Room.beginTime)
            Load();
        else if (IsReadyToTakeOff && Now >= Room.takeOff)
            TakeOff();
        bool hasNewLimit = Room.restrictWave > 1 && Room.restrictWave != lastCheckedLimit;
        if (IsFlying && !HasFallen && hasNewLimit && Now >= Room.restrictTime)
            CheckWaveLimit();
    }

    bool IsReadyToTakeOff =>
        isLoaded && !IsFlying && LevelManager.instanceExists && LevelManager.Instance.preloadCompleted;

    SurvivalResult.Race RaceTerms => new(Kind, IsMaster, isDoubled, TeamCount, Room.users.Count - Squad.Count());

    /// <summary>
    /// Takes the price once, when the race is about to start. If a new day has begun since the player chose it, a free
    /// race may replace it.
    /// </summary>
    bool Pay()
    {
        if (new SurvivalJoinCost().FreeTurnsLeft > 0)
            Price = SurvivalPrice.Free;
        isDoubled = ItemManager.PVPSaleActive(true) == 1;
        isPaid = Stakes.TryTake(
            new(
                Room.roomId,
                ServerLink.Address,
                TrustedTime.Instance.UtcNow,
                ItemManager.costEnergyPVP,
                Price.Currency,
                Price.Amount,
                race: RaceTerms
            )
        );
        if (isPaid)
            SurvivalJoinCost.IncreaseMatchCount(Room.roomId);
        else
        {
            ToastManager.instance.Show(Localize("match_no_energy"));
            Leave();
        }
        return isPaid;
    }

    void Load()
    {
        isLoaded = true;
        loadingSince = Stopwatch.GetTimestamp();
        // An open popup would cover the battle.
        PopupManager.Instance.HideAllPopup();
        WaitScene.LoadScene(SurvivalMode.Of(Kind).Loading);
    }

    void TakeOff()
    {
        IsFlying = true;
        clock.StartComparison();
        HasLoadedLate = Stopwatch.GetElapsedTime(loadingSince).TotalSeconds > MaxLoadingSeconds;
        if (HasLoadedLate)
            EndFlight(DeadReason.TOO_SLOW);
        else
            LevelManager.Instance.StartEndless();
    }

    /// <summary>Sends the next request at once, so that the others see the new wave.</summary>
    public void ReportNewWave() => nextRequestTime = 0;

    void CheckWaveLimit()
    {
        lastCheckedLimit = Room.restrictWave;
        if (HasReached(lastCheckedLimit))
            nextRequestTime = 0;
        else
            EndFlight(DeadReason.TOO_SLOW);
    }

    public void LoseShip() => EndFlight(DeadReason.WASTED);

    /// <summary>
    /// Ends the flight for this player. Single players wait for their final place, while a squad flies on.
    /// </summary>
    void EndFlight(DeadReason cause)
    {
        if (HasFallen)
            return;
        reason = cause == DeadReason.NONE ? DeadReason.WASTED : cause;
        nextRequestTime = 0;
        SurvivalRun.Current?.RemoveOfferedGifts();
        if (GameManager.hasInstance)
        {
            Player.Instance.ForceDeath();
            GameManager.Instance.EndMatch(MatchOutcome.Lost);
        }
        Changed.Raise();
    }

    /// <summary>
    /// Leaves a race during the flight. The player gets the last place of those still flying, and keeps what was found.
    /// Without a connection, the stake stays in the ledger until the server reports the outcome.
    /// </summary>
    void LeaveFlight()
    {
        if (IsConnectionInterrupted)
        {
            Leave();
            return;
        }
        SendLeaveRequest();
        int teamsLeft = Room.users.Where(static user => !user.dead).Select(static user => user.tId).Distinct().Count();
        End(MatchOutcome.Lost, Math.Max(2, teamsLeft));
    }

    void End(MatchOutcome outcome, int? place = null)
    {
        // The race may be decided while the dialog that asks whether to leave is still closing.
        if (Result != null)
            return;
        // A computer that slept while the race loaded has missed it. The server has recorded nothing, either.
        if (!IsFlying)
            outcome = MatchOutcome.CalledOff;
        int wave = LevelManager.instanceExists ? Math.Max(1, LevelManager.Instance.countWave) : 1;
        Result = SurvivalResult.From(this, outcome, place ?? Place, wave);
        Stakes.Settle(Room.roomId, outcome);
        if (outcome != MatchOutcome.CalledOff)
            Result.PayOut(RaceTerms, Room.roomId);
        if (DialogConfirm.hasInstance)
            DialogConfirm.Instance.Hide();
        if (GameManager.hasInstance)
            GameManager.Instance.EndMatch(outcome);
        else
            ShowCalledOff();
        Changed.Raise();
    }

    /// <summary>
    /// Tells the player that the race was called off. There is no battle yet that could show a result.
    /// </summary>
    void ShowCalledOff()
    {
        WaitScene.HideLoading();
        DialogConfirm.Instance.Show(Localize("match_given_back"), OnNoAction: Leave);
    }
}
