namespace Vantorix.Game;

/// <summary>Ends the battle of a match.</summary>
static class MatchBattleEnd
{
    /// <summary>
    /// Called when the server has decided the match. The ship cannot be hit any more, and the result screen takes over.
    /// </summary>
    public static void EndBattle(MatchOutcome outcome)
    {
        BattleManager battle = BattleManager.Instance;
        bool isWon = outcome == MatchOutcome.Won;
        bool isDecided = outcome != MatchOutcome.CalledOff;
        BossController.RemoveDefeatedBosses();
        if (!battle.TryEnd(isWon ? BattleOutcome.Won : BattleOutcome.Lost, earnsSpin: isDecided))
            return;
        // Collect falling items at once, because the result screen opens immediately and lists them.
        if (battle.ShouldCollectDrops)
            BattleManager.CollectDrops();
        WaveDisplay.Instance?.HideLoading();
        if (isDecided)
            battle.Experience.GrantExperience();
        if (BattleScreen.Instance is { LivingBossCount: > 0 })
            BattleReports.ReportMatchBoss(battle, isBeaten: false);
        BattleManager.State = isWon ? BattleState.WonMatch : BattleState.LostMatch;
        PatternClock.Pause();
        BattleScreen.Instance?.HideControls();
    }

    /// <summary>Grants the ship's experience to a player who leaves a match early.</summary>
    public static void GrantExperienceAfterLeaving()
    {
        if (BattleManager.HasInstance && BattleManager.Instance.Outcome == BattleOutcome.None)
            BattleManager.Instance.Experience.GrantExperience();
    }
}
