namespace Vantorix.Game;

/// <summary>The flight itself: paying, loading the battle, and the wave limits.</summary>
public sealed partial class SurvivalRace
{
    /// <summary>Real seconds. A player who needs longer is too far behind to catch up.</summary>
    const double MaxLoadingSeconds = 15;

    bool hasPaid;

    /// <summary>Whether a purchased boost doubled the points when the price was taken.</summary>
    bool hasDoubledPoints;

    bool hasStartedLoading;
    double loadingStartTime;
    int lastCheckedWaveLimit;

    /// <summary>Whether the battle has begun. It stays true when the ship is lost.</summary>
    public bool IsFlying { get; private set; }

    public int OwnWave => IsFlying && LevelManager.HasInstance ? Math.Max(1, LevelManager.Instance.WaveNumber) : 0;

    public bool HasReached(int wave) => OwnWave >= wave;

    /// <summary>Does what is due by now: pays, loads the battle, takes off, or checks the wave limit.</summary>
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
        hasStartedLoading && !IsFlying && LevelManager.HasInstance && LevelManager.Instance.AreWavesLoaded;

    SurvivalResult.RaceTerms RaceTerms =>
        new(Kind, IsInMasterLeague, hasDoubledPoints, SquadCount, State.Racers.Count - Squad.Count());

    /// <summary>
    /// Takes the price once, when the race is about to start. If a new day has begun since the player chose it, a free
    /// race may replace it.
    /// </summary>
    bool PayPrice()
    {
        if (SurvivalPricing.GetForToday().FreeRacesLeft > 0)
            Price = SurvivalPrice.Free;
        hasDoubledPoints = MatchBoosts.AreWinsDoubled;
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
        {
            SurvivalPricing.CountRace(State.Id);
            return true;
        }
        ToastManager.Instance.Show(Localize("match_no_energy"));
        ReturnToHub();
        return false;
    }

    void LoadBattle()
    {
        hasStartedLoading = true;
        loadingStartTime = Time.SecondsSinceLaunch;
        // An open popup would cover the battle.
        PopupManager.Instance.HideAllPopups();
        LoadingOverlay.LoadScene(SurvivalMode.GetMode(Kind).LoadingScene);
    }

    void TakeOff()
    {
        IsFlying = true;
        Clock.StartComparison();
        HasLoadedLate = Time.SecondsSinceLaunch - loadingStartTime > MaxLoadingSeconds;
        if (HasLoadedLate)
            EndFlight(DefeatReason.TooSlow);
        else
            LevelManager.Instance.StartEndless();
    }

    public void ReportNewWave() => PollServerSoon();

    /// <summary>Called when the time for a wave limit is up. Players who have not reached that wave are out.</summary>
    void CheckWaveLimit()
    {
        lastCheckedWaveLimit = State.RequiredWave;
        if (HasReached(lastCheckedWaveLimit))
            PollServerSoon();
        else
            EndFlight(DefeatReason.TooSlow);
    }
}
