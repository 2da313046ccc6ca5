namespace Vantorix.Game;

// What follows when the ship is lost or the battle is over: the offer of a revive, and the result. Each end is
// processed only once.
public partial class BattleManager
{
    const float FlyOffHeight = 15;
    const float FlyOffSeconds = 2;

    /// <summary>Whether the end of the battle, or the offer of a revive, is already under way.</summary>
    public bool IsEndHandled;
    public bool IsLossSettled;

    /// <summary>Whether the battle is lost or its run is over.</summary>
    public bool IsGameOver { get; set; }

    static BattleScreen? Screen => BattleScreen.Instance;

    /// <summary>Called when the ship is lost: offers a revive, or ends the battle. Runs once per death.</summary>
    public void OfferReviveOrEnd()
    {
        if (IsEndHandled)
            return;
        SlowMotion.End();
        PatternClock.Pause();
        Revives.OffersMade++;
        Log.Info($"The ship has been lost. Last boss announced: {BossNameView.LastAnnouncedBoss}");
        bool canRevive = Revives.OffersMade <= Revives.GetMaxOffers(Mode) && !Mode.IsTrial;
        if (canRevive)
        {
            Revives.MarkLastOffer(Mode);
            Screen?.Revives.OfferOrLose();
        }
        else if (!Tournament.HasTournamentEnded)
        {
            EndLostBattle();
        }
        Screen?.PauseButton?.GameObject.SetActive(false);
        IsEndHandled = true;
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
        IsEndHandled = IsGameOver = false;
        ExpertItems.RestartSoon(ExpertItemConditionId.OnRevived);
    }

    public void FinishWonBattle()
    {
        if (IsEndHandled)
            return;
        IsEndHandled = true;
        SlowMotion.RestoreSpeed();
        Screen?.PauseButton?.GameObject.SetActive(false);
        Experience.GrantExperience();
        DeveloperLog.Log(LogChannel.None, "The battle has been won.");
        RecordWinAndShowResult();
    }

    /// <summary>Runs once, in the first frame after a loss or the end of a run.</summary>
    void SettleAfterLoss()
    {
        Log.Info("The battle is over.");
        Experience.GrantExperience();
        ExpertItems.EndAndReport();
    }

    public void RecordWinAndShowResult()
    {
        AnalyticsManager.Instance.ReportNewLevel(CurrentBattle.Level);
        if (LosingStreakHelp.IsLevelCounted)
            LosingStreakHelp.ResetLosses();
        // A trial shows no result, and does not count as a fight against its boss.
        if (TryEnd(BattleOutcome.Won) && !TryShowWinResult())
            return;
        if (Boss.RecordId != null)
            BossFightRecords.AddWins(Boss.RecordId, 1);
    }

    /// <summary>Shows the win screen. Returns false if the mode has none.</summary>
    bool TryShowWinResult()
    {
        SlowMotion.RestoreSpeed();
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
        if (LosingStreakHelp.IsLevelCounted)
            LosingStreakHelp.CountLoss();
        if (TryEnd(BattleOutcome.Lost) && !TryShowLossResult())
            return;
        if (Boss.RecordId != null)
            BossFightRecords.AddLosses(Boss.RecordId, 1);
    }

    /// <summary>Shows the result of a lost battle. Returns false if the mode has none.</summary>
    bool TryShowLossResult()
    {
        BattleEarnings.Gold = 0;
        SlowMotion.RestoreSpeed();
        IsGameOver = true;
        Screen?.HideControls();
        if (!Mode.HandleLoss(this))
            return false;
        Screen?.DefeatEffect?.SetActive(true);
        Screen?.DefeatPanel?.SetActive(true);
        return true;
    }

    public void FlyOffAfterTimeout()
    {
        if (IsEndHandled)
            return;
        ToastManager.Instance.Show(Localize("time_up"));
        FlyOffScreen(ShowTimeoutResult);
    }

    /// <summary>Ends the battle by the clock: all guns stop, and the ship flies off the screen.</summary>
    internal void FlyOffScreen(Action onDone)
    {
        IsEndHandled = true;
        State = BattleState.Won;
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
        if (Mode.HandleLoss(this))
            Screen?.OutOfTimePanel?.SetActive(true);
    }
}
