using System.Collections;

namespace Vantorix.Game;

/// <summary>Ends an endless run or one of its stages, pays for it, and shows the result.</summary>
public sealed class EndlessResult(BattleManager battle)
{
    const float StageResultDelay = 1.2f;

    /// <summary>The reward for a completed stage, until the player has seen it.</summary>
    RewardList? stageReward;

    /// <summary>Whether a stage is won, but its result not shown yet.</summary>
    bool isStageResultPending;

    static BattleScreen? Screen => BattleScreen.Instance;

    /// <summary>Ends a run or a tournament battle after the last life is lost.</summary>
    public void EndRun()
    {
        if (!battle.TryEnd(BattleOutcome.RunEnded))
            return;
        battle.IsGameOver = true;
        Screen?.HideControls();
        battle.Mode.HandleLoss(battle);
        Screen?.EndlessResultPanel?.SetActive(true);
    }

    /// <summary>Ends the battle after the last wave of a stage, which counts as a win.</summary>
    public void EndStage()
    {
        if (!battle.TryEnd(BattleOutcome.Won))
            return;
        int stageNumber = EndlessProgress.StageNumber;
        if (AchievementManager.HighestEndlessStage < stageNumber)
        {
            AchievementManager.HighestEndlessStage = stageNumber;
            AchievementManager.Save();
        }
        AnalyticsManager.Instance.ReportEndlessStageWin(stageNumber);
        battle.FlightPhase = FlightPhase.Outro;
        EndlessStage stage = EndlessProgress.LastCompletedStage;
        stageReward = new RewardList().Grant(stage.Reward, stage.RewardAmount, TransactionSource.Endless);
        isStageResultPending = true;
        // The player cannot leave the result before it appears.
        Screen?.IsResultLocked = true;
        battle.StartRoutine(ShowStageResultLater());
    }

    IEnumerator ShowStageResultLater()
    {
        yield return Wait.Seconds(StageResultDelay);
        PayAndShowStageResult();
    }

    /// <summary>
    /// Pays for a won stage and shows its result at once. Does nothing if there is none, or if it was shown.
    /// </summary>
    internal void PayAndShowStageResult()
    {
        if (!isStageResultPending)
            return;
        isStageResultPending = false;
        BattleManager.State = BattleState.Survived;
        PayGold();
        GrantEventCoins(battle);
        Screen?.VictoryPanel?.SetActive(true);
        Screen?.HideControls();
        Screen?.DarkBackground?.SetActive(true);
        battle.SlowMotion.RestoreSpeed();
        battle.IsGameOver = true;
        // If the player closes the window, the battle is still paid, but nobody would see the popup.
        if (stageReward != null && !World.IsQuitting)
            RewardPopup.Instance.Show(stageReward);
        stageReward = null;
    }

    /// <summary>Grants coins of the running event, if any, which the result lists among the found items.</summary>
    internal static void GrantEventCoins(BattleManager battle)
    {
        const int MaxCoinsPerDay = 99;
        int coins = BattleEndRewards.GrantEventCoins(
            "Endless",
            battle.Stones.EventCoinPercent,
            MaxCoinsPerDay,
            EventCoinSource.Endless
        );
        Screen?.FoundRewards.AddRange(Enumerable.Repeat(RewardType.EventCoin, coins));
    }

    /// <summary>Pays for the waves of the run that have not been paid yet.</summary>
    internal static void PayGold()
    {
        int wave = LevelManager.Instance.WaveNumber;
        int[] bossLevels = [.. EndlessLevelGenerator.PassedBosses.Select(static boss => boss.CampaignLevel)];
        BattleEarnings.PayForEndlessRun(wave, EndlessProgress.SkippedWaves, bossLevels);
        DailyGoldTasks.AddBattleGold(GoldTask.Endless, BattleEarnings.Gold);
        AnalyticsManager.Instance.ReportEndlessResult(wave);
    }
}
