namespace Vantorix.Game;

// The end of a match.
public partial class BattleManager
{
    /// <summary>
    /// Called when the server has decided the match. The ship cannot be hit any more, and the result screen takes over.
    /// </summary>
    public void EndMatch(MatchOutcome outcome)
    {
        bool isWon = outcome == MatchOutcome.Won;
        bool isDecided = outcome != MatchOutcome.CalledOff;
        BossController.DestroyBeatenBosses();
        if (!TryEnd(isWon ? BattleOutcome.Won : BattleOutcome.Lost, isDecided))
            return;
        // Collect falling items at once, because the result screen opens immediately and lists them.
        if (ShouldCollectDrops)
            CollectDrops();
        WaveDisplay.Instance?.HideLoading();
        if (isDecided)
            PayExperience();
        if (Screen is { LivingBossCount: > 0 })
            BattleReports.ReportMatchBoss(this, isBeaten: false);
        State = isWon ? BattleState.WonMatch : BattleState.LostMatch;
        PatternClock.Pause();
        Screen?.HideControls();
    }

    /// <summary>Grants the ship's experience to a player who leaves a match early.</summary>
    public static void GrantExperienceForLeftMatch()
    {
        if (HasInstance && Instance.Outcome == BattleOutcome.None)
            Instance.PayExperience();
    }
}
