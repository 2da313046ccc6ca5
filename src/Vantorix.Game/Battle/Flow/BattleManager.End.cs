namespace Vantorix.Game;

// What follows when the ship is lost or the battle is over: the offer of a revive, and the result. Each end is
// processed only once.
public partial class BattleManager
{
    const float FlyOffHeight = 15;
    const float FlyOffSeconds = 2;

    /// <summary>Whether the end of the battle, or the offer of a revive, is already under way.</summary>
    public bool IsEnding;

    /// <summary>Whether the battle is lost or its run is over, so that there will be no further revive.</summary>
    public bool IsGameOver { get; set; }

    /// <summary>Whether <see cref="SettleAfterLoss"/> has run, in the first frame after the game is over.</summary>
    public bool IsLossSettled { get; private set; }

    static BattleScreen? Screen => BattleScreen.Instance;

    /// <summary>Called when the ship is lost: offers a revive, or ends the battle. Runs once per death.</summary>
    public void OfferReviveOrEnd()
    {
        if (IsEnding)
            return;
        SlowMotion.End();
        PatternClock.Pause();
        Revives.OffersMade++;
        Log.Info($"The ship has been lost. Last boss announced: {BossNameView.LastCampaignBoss}");
        bool canRevive = Revives.OffersMade <= Revives.GetMaxOffers(Mode) && !Mode.IsTrial;
        if (canRevive)
        {
            Revives.PrepareLastOffer(Mode);
            Screen?.ReviveDialog.OfferOrLose();
        }
        else if (!TournamentResult.HasTournamentEnded)
        {
            EndLostBattle();
        }
        Screen?.PauseButton?.GameObject.SetActive(false);
        IsEnding = true;
    }

    /// <summary>Brings the ship back after a revive.</summary>
    public void Revive()
    {
        Screen?.ShowControls();
        Screen?.PlayBattleMusic();
        State = isFieldClear ? BattleState.WaitingForWin : BattleState.Playing;
        PlayerShip.Instance.GameObject.SetActive(true);
        PlayerShip.Instance.Revive();
        if (Mode.IsEndless)
        {
            Lives.Remaining = 1;
            Lives.Show();
        }
        Revives.HasRevivedInLevel = true;
        PatternClock.Resume();
        IsEnding = IsGameOver = false;
        ExpertItems.RestartSoon(ExpertItemConditionId.OnRevived);
    }

    public void FinishWonBattle()
    {
        if (IsEnding)
            return;
        IsEnding = true;
        SlowMotion.RestoreSpeed();
        Screen?.PauseButton?.GameObject.SetActive(false);
        Experience.GrantExperience();
        DeveloperLog.Log(Developer.None, "The battle has been won.");
        RecordWinAndShowResult();
    }

    public void RecordWinAndShowResult()
    {
        AnalyticsManager.Instance.ReportNewLevel(CurrentBattle.Level);
        if (LosingStreakHelp.IsLevelCounted)
            LosingStreakHelp.ResetLosses();
        if (TryEnd(BattleOutcome.Won))
        {
            bool hasResult = ShowWinResult();
            // A trial has no result, and does not count as a fight against its boss.
            if (!hasResult)
                return;
        }
        if (Boss.RecordId != null)
            BossFightRecords.AddWins(Boss.RecordId, 1);
    }

    /// <summary>Shows the win screen. Returns false if the mode has none.</summary>
    bool ShowWinResult()
    {
        SlowMotion.RestoreSpeed();
        Screen?.HideControls();
        Mode.HandleWin(this);
        if (!Mode.HasResult)
            return false;
        GameObject? dialog = Screen?.VictoryPanel;
        if (GameContext.Instance.IsTutorial && Screen?.FirstVictoryTutorial is { } tutorialDialog)
            dialog = tutorialDialog;
        dialog?.SetActive(true);
        Screen?.VictoryEffect?.SetActive(true);
        return true;
    }

    public void RecordLossAndShowResult()
    {
        if (LosingStreakHelp.IsLevelCounted)
            LosingStreakHelp.CountLoss();
        if (TryEnd(BattleOutcome.Lost))
        {
            bool hasResult = ShowLossResult();
            if (!hasResult)
                return;
        }
        if (Boss.RecordId != null)
            BossFightRecords.AddLosses(Boss.RecordId, 1);
    }

    /// <summary>Shows the result of a lost battle. Returns false if the mode has none.</summary>
    bool ShowLossResult()
    {
        BattleEarnings.Gold = 0;
        SlowMotion.RestoreSpeed();
        IsGameOver = true;
        Screen?.HideControls();
        Mode.HandleLoss(this);
        if (!Mode.HasResult)
            return false;
        Screen?.DefeatEffect?.SetActive(true);
        Screen?.DefeatPanel?.SetActive(true);
        return true;
    }

    void SettleAfterLoss()
    {
        Log.Info("The battle is over.");
        Experience.GrantExperience();
        ExpertItems.EndAndReport();
        IsLossSettled = true;
    }

    public void FlyOffAfterTimeout()
    {
        if (IsEnding)
            return;
        ToastManager.Instance.Show(Localize("battle_time_up"));
        FlyOffScreen(ShowTimeoutResult);
    }

    /// <summary>Ends the battle by the clock: all guns stop, and the ship flies off the screen.</summary>
    internal void FlyOffScreen(Action onDone)
    {
        IsEnding = true;
        State = BattleState.Survived;
        SlowMotion.End();
        PatternClock.Pause();
        Screen?.PauseButton?.GameObject.SetActive(false);
        PlayerShip.Instance.Transform.TweenLocalY(FlyOffHeight, FlyOffSeconds).Ease(Ease.InQuad).OnComplete(onDone);
    }

    void ShowTimeoutResult()
    {
        if (!TryEnd(BattleOutcome.OutOfTime))
            return;
        Screen?.HideControls();
        Mode.HandleLoss(this);
        if (Mode.HasResult)
            Screen?.OutOfTimePanel?.SetActive(true);
    }
}
