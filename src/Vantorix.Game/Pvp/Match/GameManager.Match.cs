namespace Vantorix.Game;

// The end of a match.
public partial class GameManager
{
    /// <summary>The referee has decided. Nothing strikes the ship any more, and the result takes over.</summary>
    public void EndMatch(MatchOutcome outcome)
    {
        bool isWon = outcome == MatchOutcome.Won, counts = outcome != MatchOutcome.CalledOff;
        MGBossController.EndBeaten();
        if (!End(isWon ? BattleEnd.Won : BattleEnd.Lost, counts))
            return;
        // The result comes at once, and tells of it.
        if (TakesWhatFalls)
            TakeWhatFalls();
        WaveDisplay.Instance?.HideLoading();
        if (counts)
            SetExpByTimePlay();
        if (Screen is { activeBosses: > 0 })
            BattleEvents.MeetRivalBoss(this, isBeaten: false);
        state = isWon ? State.WinMulti : State.LoseMulti;
        SkarvelTimer.Pause();
        Screen?.HideUiObj();
    }

    /// <summary>Who leaves a flight keeps what his ship has learned in it.</summary>
    public static void LeaveMatch()
    {
        if (hasInstance && Instance.Ended == BattleEnd.None)
            Instance.SetExpByTimePlay();
    }
}
