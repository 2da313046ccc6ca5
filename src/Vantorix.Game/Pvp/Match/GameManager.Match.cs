namespace Vantorix.Game;

// The end of a match.
public partial class GameManager
{
    /// <summary>
    /// Called when the server has decided the match. The ship cannot be hit any more, and the result screen takes over.
    /// </summary>
    public void EndMatch(MatchOutcome outcome)
    {
        bool isWon = outcome == MatchOutcome.Won;
        bool counts = outcome != MatchOutcome.CalledOff;
        MGBossController.DestroyBeatenBosses();
        if (!End(isWon ? BattleOutcome.Won : BattleOutcome.Lost, counts))
            return;
        // Collect falling items at once, because the result screen opens immediately and lists them.
        if (ShouldCollectDrops)
            CollectDrops();
        WaveDisplay.Instance?.HideLoading();
        if (counts)
            SetExpByTimePlay();
        if (Screen is { activeBosses: > 0 })
            BattleEvents.ReportMatchBoss(this, isBeaten: false);
        state = isWon ? State.WinMulti : State.LoseMulti;
        SkarvelTimer.Pause();
        Screen?.HideUiObj();
    }

    /// <summary>Grants the ship's experience to a player who leaves a match early.</summary>
    public static void LeaveMatch()
    {
        if (hasInstance && Instance.Outcome == BattleOutcome.None)
            Instance.SetExpByTimePlay();
    }
}
