namespace Vantorix.Game;

// How a tournament battle ends.
public partial class BattleManager
{
    const float FlyOffHeight = 15;
    const float FlyOffSeconds = 2;

    bool isTournamentReported;

    /// <summary>Ends the battle because the tournament is over. The result counts.</summary>
    public void EndWithTournament()
    {
        if (IsEndHandled || Outcome != BattleOutcome.None)
            return;
        ClosePauseMenu();
        HasTournamentEnded = true;
        ReportTournamentResult();
        FlyOffScreen(EndEndlessRun);
    }

    /// <summary>Closes the pause menu, because there is no battle left to continue or to leave.</summary>
    static void ClosePauseMenu()
    {
        if (!PausePopup.HasInstance)
            return;
        if (ConfirmPopup.HasInstance)
            ConfirmPopup.Instance.Hide();
        PausePopup.Instance.Hide();
    }

    /// <summary>Ends the battle by the clock: all guns stop, and the ship flies off the screen.</summary>
    void FlyOffScreen(Action then)
    {
        IsEndHandled = true;
        State = BattleState.Won;
        EndSlowMotion();
        PatternClock.Pause();
        Screen?.PauseButton?.GameObject.SetActive(false);
        PlayerShip.Instance.Transform.TweenLocalY(FlyOffHeight, FlyOffSeconds).Ease(Ease.InQuad).OnComplete(then);
    }

    /// <summary>
    /// Sends the wave that was reached, as shown in the result. Only once, because after a long pause the next
    /// tournament may be running.
    /// </summary>
    public void ReportTournamentResult()
    {
        if (isTournamentReported)
            return;
        isTournamentReported = true;
        CurrentTournament.Instance.ReportResult(LevelManager.PassedWaves + 1, BattleResult.FormatTime(SecondsPlayed));
    }
}
