namespace Vantorix.Game;

/// <summary>How a tournament battle ends, and what counts as its result.</summary>
public sealed class TournamentResult(BattleManager battle)
{
    /// <summary>
    /// The wave that was reached; 0 until the result is sent. It does not change any more, although the next wave may
    /// still be announced while the ship leaves.
    /// </summary>
    public int Wave { get; private set; }

    /// <summary>
    /// Whether the tournament has ended during the battle, so that the result screen is already on its way.
    /// </summary>
    public bool HasTournamentEnded { get; private set; }

    /// <summary>Ends the battle because the tournament is over. The result counts.</summary>
    public void EndWithTournament()
    {
        if (battle.IsEnding || battle.Outcome != BattleOutcome.None)
            return;
        ClosePauseMenu();
        HasTournamentEnded = true;
        ReportResult();
        battle.FlyOffScreen(battle.EndlessResult.EndRun);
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

    /// <summary>
    /// Sends the wave that was reached, as shown in the result. Only once, because after a long pause the next
    /// tournament may be running.
    /// </summary>
    public void ReportResult()
    {
        if (Wave > 0)
            return;
        Wave = LevelManager.PassedWaves + 1;
        CurrentTournament.Instance.ReportResult(Wave, BattleResult.FormatTime(battle.SecondsPlayed));
    }
}
