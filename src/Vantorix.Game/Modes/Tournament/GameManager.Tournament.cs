namespace Vantorix.Game;

// How a tournament battle ends.
public partial class GameManager
{
    const float ExitHeight = 15;
    const float ExitTime = 2;

    /// <summary>Ends the battle because the tournament is over. The result counts.</summary>
    public void EndWithTournament()
    {
        if (checkDelay || Outcome != BattleOutcome.None)
            return;
        ClosePauseMenu();
        showEndTournament = true;
        SendEndGameTournament();
        FlyOffScreen(ShowEndLess);
    }

    /// <summary>Closes the pause menu, because there is no battle left to continue or to leave.</summary>
    static void ClosePauseMenu()
    {
        if (!UIPause.hasInstance)
            return;
        if (DialogConfirm.hasInstance)
            DialogConfirm.Instance.Hide();
        UIPause.Instance.Hide();
    }

    /// <summary>Ends the battle by the clock: all guns stop, and the ship flies off the screen.</summary>
    void FlyOffScreen(Action then)
    {
        checkDelay = true;
        state = State.Win;
        EndSlowMotion();
        SkarvelTimer.Pause();
        Screen?.btnPause?.GameObject.SetActive(false);
        Player.Instance.Transform.TweenLocalY(ExitHeight, ExitTime).Ease(Ease.InQuad).OnComplete(then);
    }

    bool isTournamentReported;

    /// <summary>
    /// Sends the wave that was reached, as shown in the result. Only once, because after a long pause the next
    /// tournament may be running.
    /// </summary>
    public void SendEndGameTournament()
    {
        if (isTournamentReported)
            return;
        isTournamentReported = true;
        TournamentHandler.Instance.SendUserMatchInfo(PassedWaves + 1, BattleResult.TimeOf(timebonus));
    }
}
