namespace Vantorix.Game;

// The end of a match.
public partial class GameManager
{
    /// <summary>The referee has decided. Nothing strikes the ship any more, and the result takes over.</summary>
    public void EndMatch(MatchOutcome outcome)
    {
        bool isWon = outcome == MatchOutcome.Won;
        if (!End(isWon ? BattleEnd.Won : BattleEnd.Lost))
            return;
        if (Screen is { activeBosses: > 0 })
            BattleEvents.MeetRivalBoss(this, isBeaten: false);
        state = isWon ? State.WinMulti : State.LoseMulti;
        SkarvelTimer.Pause();
        Screen?.HideUiObj();
    }
}
