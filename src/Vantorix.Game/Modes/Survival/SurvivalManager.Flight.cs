using System.Diagnostics;

namespace Vantorix.Game;

/// <summary>The flight: the start, the limits of waves, and how it ends for this player.</summary>
public sealed partial class SurvivalManager
{
    /// <summary>Real seconds. Who needs longer has lost too much to catch up.</summary>
    const double LongestLoading = 15;

    bool isPaid, isLoaded, isDoubled;
    long loadingSince;
    DeadReason reason;
    int limitSeen;

    public bool IsFlying { get; private set; }
    public bool HasLoadedLate { get; private set; }

    /// <summary>The others have flown on without him: nobody heard of him for too long.</summary>
    public bool WasAway { get; private set; }

    public bool HasFallen => reason != DeadReason.NONE;

    /// <summary>He was there to see it. Who turned back, was away or came too late has lost without a fall.</summary>
    public bool HasCrashed => HasFallen && !WasAway && !HasLoadedLate;

    /// <summary>None while nothing is decided.</summary>
    public SurvivalResult? Result { get; private set; }

    public int OwnWave => IsFlying && LevelManager.instanceExists ? Math.Max(1, LevelManager.Instance.countWave) : 0;

    public bool HasReached(int wave) => OwnWave >= wave;

    void GoOn()
    {
        if (!isPaid && !Pay())
            return;
        if (!isLoaded && Now >= Room.beginTime)
            Load();
        else if (isLoaded && !IsFlying && LevelManager.instanceExists && LevelManager.Instance.preloadCompleted && Now >= Room.takeOff)
            TakeOff();
        if (IsFlying && !HasFallen && Room.restrictWave > 1 && Room.restrictWave != limitSeen && Now >= Room.restrictTime)
            MeetLimit();
    }

    SurvivalResult.Race Entered => new(Kind, IsMaster, isDoubled, Room.users.Select(static user => user.tId).Distinct().Count(), Room.users.Count - Squad.Count());

    /// <summary>The price is taken as all are called, once. Who chose it before midnight flies for free if the new day has free races.</summary>
    bool Pay()
    {
        if (new SurvivalJoinCost().FreeTurnsLeft > 0)
            Price = SurvivalPrice.Free;
        isDoubled = ItemManager.PVPSaleActive(true) == 1;
        isPaid = Stakes.Take(new(Room.roomId, ServerLink.Address, TrustedTime.Instance.UtcNow, ItemManager.costEnergyPVP, Price.Currency, Price.Amount, race: Entered));
        if (isPaid)
            SurvivalJoinCost.IncreaseMatchCount(Room.roomId);
        else
        {
            ToastManager.instance.Show(Say("match_no_energy"));
            Leave();
        }
        return isPaid;
    }

    void Load()
    {
        (isLoaded, loadingSince) = (true, Stopwatch.GetTimestamp());
        // A card that somebody reads meanwhile would lie over the flight.
        PopupManager.Instance.HideAllPopup();
        WaitScene.LoadScene(SurvivalMode.Of(Kind).Loading);
    }

    void TakeOff()
    {
        IsFlying = true;
        clock.Tie();
        HasLoadedLate = Stopwatch.GetElapsedTime(loadingSince).TotalSeconds > LongestLoading;
        if (HasLoadedLate)
            Fall(DeadReason.TOO_SLOW);
        else
            LevelManager.Instance.StartEndless();
    }

    /// <summary>The others hear of it at once.</summary>
    public void BeginWave() => nextQuestion = 0;

    void MeetLimit()
    {
        limitSeen = Room.restrictWave;
        if (HasReached(limitSeen))
            nextQuestion = 0;
        else
            Fall(DeadReason.TOO_SLOW);
    }

    public void LoseShip() => Fall(DeadReason.WASTED);

    /// <summary>Whoever flies alone waits for his place, a squad flies on without him.</summary>
    void Fall(DeadReason why)
    {
        if (HasFallen)
            return;
        (reason, nextQuestion) = (why == DeadReason.NONE ? DeadReason.WASTED : why, 0);
        SurvivalRun.Current?.ForgetOffers();
        if (GameManager.hasInstance)
        {
            Player.Instance.GoDown();
            GameManager.Instance.EndMatch(MatchOutcome.Lost);
        }
        Changed.Raise();
    }

    /// <summary>
    /// Who turns back, or does not wait for his squad, takes the last place of those that fly, and what he has found. Whose line is gone may
    /// have no race any more: what he has paid stands in the ledger until the server can say.
    /// </summary>
    void LeaveFlight()
    {
        if (HasNoLine)
        {
            Leave();
            return;
        }
        GiveUp();
        End(MatchOutcome.Lost, Math.Max(2, Room.users.Where(static user => !user.dead).Select(static user => user.tId).Distinct().Count()));
    }

    void End(MatchOutcome outcome, int? place = null)
    {
        // It may be decided while the question whether to turn back still closes.
        if (Result != null)
            return;
        // A machine that slept while the race loaded has missed it: the server has written nothing down, either.
        if (!IsFlying)
            outcome = MatchOutcome.CalledOff;
        Result = SurvivalResult.From(this, outcome, place ?? Place, Math.Max(1, LevelManager.instanceExists ? LevelManager.Instance.countWave : 1));
        Stakes.Settle(Room.roomId, outcome);
        if (outcome != MatchOutcome.CalledOff)
            Result.Book(Entered, Room.roomId);
        if (DialogConfirm.hasInstance)
            DialogConfirm.Instance.Hide();
        if (GameManager.hasInstance)
            GameManager.Instance.EndMatch(outcome);
        else
            CallOff();
        Changed.Raise();
    }

    /// <summary>There is no battle yet that could show a result.</summary>
    void CallOff()
    {
        WaitScene.HideLoading();
        DialogConfirm.Instance.Show(Say("match_given_back"), OnNoAction: Leave);
    }
}
