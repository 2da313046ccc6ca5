namespace Vantorix.Game;

// The end of a tournament's flight.
public partial class GameManager
{
    const float ExitHeight = 15, ExitTime = 2;

    /// <summary>Its result counts.</summary>
    public void EndByClock()
    {
        if (checkDelay || Ended != BattleEnd.None)
            return;
        EndPause();
        showEndTournament = true;
        SendEndGameTournament();
        FlyOut(ShowEndLess);
    }

    /// <summary>There is nothing left to go on with, nor to turn back from.</summary>
    static void EndPause()
    {
        if (!UIPause.hasInstance)
            return;
        if (DialogConfirm.hasInstance)
            DialogConfirm.Instance.Hide();
        UIPause.Instance.Hide();
    }

    /// <summary>The clock ends the battle: all guns fall silent, and the ship flies on out of the field.</summary>
    void FlyOut(Action then)
    {
        checkDelay = true;
        state = State.Win;
        EndSlowMotion();
        SkarvelTimer.Pause();
        Screen?.btnPause?.GameObject.SetActive(false);
        Player.Instance.Transform.TweenLocalY(ExitHeight, ExitTime).Ease(Ease.InQuad).OnComplete(then);
    }

    bool isTournamentTold;

    /// <summary>The wave that was reached counts, as the result names it. Once: whoever comes back from a long pause may find the next tournament.</summary>
    public void SendEndGameTournament()
    {
        if (isTournamentTold)
            return;
        isTournamentTold = true;
        TournamentHandler.Instance.SendUserMatchInfo(PassedWaves + 1, BattleResult.TimeOf(timebonus));
    }
}
