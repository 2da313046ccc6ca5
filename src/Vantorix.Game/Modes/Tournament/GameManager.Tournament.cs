namespace Vantorix.Game;

// The end of a tournament's flight.
public partial class GameManager
{
    const float ExitHeight = 15, ExitTime = 2;

    /// <summary>The ship flies on out of the field, and its result counts.</summary>
    public void EndByClock()
    {
        if (checkDelay || Ended != BattleEnd.None)
            return;
        checkDelay = showEndTournament = true;
        state = State.Win;
        EndSlowMotion();
        SkarvelTimer.Pause();
        Screen?.btnPause?.GameObject.SetActive(false);
        Player.Instance.Transform.TweenLocalY(ExitHeight, ExitTime).Ease(Ease.InQuad).OnComplete(ShowEndLess);
    }

    /// <summary>The wave that was reached counts, as the result names it.</summary>
    public void SendEndGameTournament() => TournamentHandler.Instance.SendUserMatchInfo(PassedWaves + 1, BattleResult.TimeOf(timebonus));
}
