using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// How a single-player battle ends: win, loss, end of an endless run, timeout or trial. Each end is processed only
/// once.
/// </summary>
public partial class BattleManager
{
    public bool IsFirstBossWin;

    /// <summary>Id of the boss whose win and loss record this battle counts towards.</summary>
    public string? RecordBossId;

    /// <summary>
    /// Whether the tournament event has ended during the battle, so that the result screen is already on its way.
    /// </summary>
    public bool HasTournamentEnded;

    /// <summary>Whether a stage of an endless run is won, but its result not shown yet.</summary>
    bool isStageResultPending;

    static BattleScreen? Screen => BattleScreen.Instance;

    public void FinishWonBattle()
    {
        if (IsEndHandled)
            return;
        IsEndHandled = true;
        GameSpeed.Release(SlowMotionOwner);
        Screen?.PauseButton?.GameObject.SetActive(false);
        PayExperience();
        DeveloperLog.Log(LogChannel.None, "The battle has been won.");
        bool isNewcomer =
            GetModeId() == BattleModeId.Campaign && PlayHistory.GetDaysPlayed() <= 1 && CampaignLevel(0) <= 20;
        if (isNewcomer && Screen != null)
            Screen.EndBattle(BattleOutcome.Won);
        else if (Mode.IsUniverseX)
            EndUniverseRun(BattleOutcome.Won);
        else
            RecordWinAndShowResult();
    }

    /// <summary>Ends a Universe X run, which has its own end screen.</summary>
    void EndUniverseRun(BattleOutcome outcome)
    {
        if (!TryEnd(outcome))
            return;
        PayExperience();
        UniverseXManager.Instance.EndRun(outcome == BattleOutcome.Won);
    }

    /// <summary>Runs once, in the first frame after a loss or the end of a run.</summary>
    void SettleAfterLoss()
    {
        Log.Info("The battle is over.");
        PayExperience();
        EndAndReportExpertItems();
    }

    public void RecordWinAndShowResult()
    {
        AnalyticsManager.Instance.ReportNewLevel(CurrentBattle.Level);
        if (ShouldAdjustDifficulty())
            LosingStreakHelp.ResetLosses();
        bool isTrial = TryEnd(BattleOutcome.Won) && !ShowWinResult();
        if (!isTrial && RecordBossId != null)
            BossFightRecords.AddWins(RecordBossId, 1);
    }

    /// <summary>Shows the win screen. Returns false for a trial, which has none.</summary>
    bool ShowWinResult()
    {
        GameSpeed.Release(SlowMotionOwner);
        Screen?.HideControls();
        if (!Mode.HandleWin(this))
            return false;
        Screen?.VictoryEffect?.SetActive(true);
        GameObject? dialog = Screen?.VictoryPanel;
        if (GameContext.Instance.IsTutorial && Screen?.FirstVictoryTutorial is { } tutorialDialog)
            dialog = tutorialDialog;
        dialog?.SetActive(true);
        return true;
    }

    public void RecordLossAndShowResult()
    {
        if (ShouldAdjustDifficulty())
            LosingStreakHelp.CountLoss();
        bool isTrial = TryEnd(BattleOutcome.Lost) && !ShowLoseResult();
        if (!isTrial && RecordBossId != null)
            BossFightRecords.AddLosses(RecordBossId, 1);
    }

    /// <summary>Shows the result of a lost battle. Returns false for a trial, which has none.</summary>
    bool ShowLoseResult()
    {
        BattleEarnings.Gold = 0;
        GameSpeed.Release(SlowMotionOwner);
        IsGameOver = true;
        Screen?.HideControls();
        if (!Mode.HandleLoss(this))
            return false;
        Screen?.DefeatEffect?.SetActive(true);
        Screen?.DefeatPanel?.SetActive(true);
        return true;
    }

    public void EndEndlessRun()
    {
        if (!TryEnd(BattleOutcome.RunEnded))
            return;
        GameSpeed.Release(SlowMotionOwner);
        IsGameOver = true;
        Screen?.HideControls();
        if (Mode.IsTournament)
        {
            ReportTournamentResult();
            Screen?.EndlessResultPanel?.SetActive(true);
            return;
        }
        SavedEndlessRun.Exists = false;
        PayEndlessGold();
        Screen?.EndlessResultPanel?.SetActive(true);
        EndlessLevelGenerator.SaveMostPassedWaves(LevelManager.PassedWaves);
    }

    /// <summary>Ends the stage when an endless run reaches a milestone, which counts as a win.</summary>
    public void EndEndlessStage()
    {
        if (!TryEnd(BattleOutcome.Won))
            return;
        int stage = EndlessLevelGenerator.StageNumber;
        if (AchievementManager.HighestEndlessStage < stage)
        {
            AchievementManager.HighestEndlessStage = stage;
            AchievementManager.Save();
        }
        AnalyticsManager.Instance.ReportEndlessVictoryStage(stage);
        FlightPhase = FlightPhase.Outro;
        PayMilestone();
        isStageResultPending = true;
        Screen?.IsResultLocked = true;
        StartRoutine(ShowStageResultLater());
    }

    IEnumerator ShowStageResultLater()
    {
        yield return Wait.Seconds(1.2f);
        ShowStageResult();
    }

    void ShowStageResult()
    {
        if (!isStageResultPending)
            return;
        isStageResultPending = false;
        State = BattleState.Won;
        PayEndlessGold();
        Screen?.VictoryPanel?.SetActive(true);
        Screen?.HideControls();
        Screen?.DarkBackground?.SetActive(true);
        GameSpeed.Release(SlowMotionOwner);
        IsGameOver = true;
        ShowMilestoneReward();
    }

    public void FlyOffAfterTimeout()
    {
        if (IsEndHandled)
            return;
        ToastManager.Instance.Show(Localize("time_up"));
        FlyOffScreen(ShowTimeoutResult);
    }

    void ShowTimeoutResult()
    {
        if (!TryEnd(BattleOutcome.OutOfTime))
            return;
        Screen?.HideControls();
        if (Mode.HandleLoss(this))
            Screen?.OutOfTimePanel?.SetActive(true);
    }

    /// <summary>Returns to the screen on which the player chose to try out a ship, skin or drone.</summary>
    IEnumerator EndTrial()
    {
        yield return Wait.Seconds(1.5f);
        FlightPhase = FlightPhase.FlyingIn;
        RestoreOwnSkins();
        if (CurrentTrial.IsForEvent)
        {
            LoadingOverlay.LoadScene("Event");
            ActiveBoosters.BombType = (int)BombType.Basic;
            ActiveBoosters.ShieldType = (int)ShieldType.Basic;
        }
        else
        {
            LoadingOverlay.LoadScene("Upgrade");
        }
    }

    /// <summary>Ends a trial by restoring the player's own ship rank and skins.</summary>
    public void RestoreOwnSkins()
    {
        RetryGift.Ship = RetryGift.Skin = 0;
        int trialShip = CurrentTrial.Ship;
        if (trialShip > 0 && trialShip <= BattleEquipment.EvolveStages.Length)
            BattleEquipment.EvolveStages[trialShip - 1] = PlayerHangar.GetEvolveStage(trialShip);
        for (int ship = 1; ship <= ShipSlots; ship++)
            BattleSkins.OfShip(ship) = EquippedLooks.GetSkin(ship);
    }
}
