using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// How a single-player battle ends: win, loss, end of an endless run, timeout or trial. Each end is processed only
/// once.
/// </summary>
public partial class GameManager
{
    public bool firstWinLevelBoss;

    /// <summary>Id of the boss whose win and loss record this battle counts towards.</summary>
    public string? recordBossId;

    /// <summary>
    /// Whether the tournament event has ended during the battle, so that the result screen is already on its way.
    /// </summary>
    public bool showEndTournament;

    static UIGameplay? Screen => UIGameplay.instance;

    public void Win()
    {
        if (checkDelay)
            return;
        checkDelay = true;
        TimeScale.Release(SlowMotionOwner);
        Screen?.btnPause?.GameObject.SetActive(false);
        SetExpByTimePlay();
        MGDebug.Log(DevId.NONE, "----WIN");
        bool isNewcomer =
            GetGameMode() == GamePlayMode.Campaign && ItemManager.GetDayTotalPlay() <= 1 && CampaignLevel(0) <= 20;
        if (isNewcomer && Screen != null)
            Screen.ShowInappPopup(BattleOutcome.Won);
        else if (isUniverseX)
            EndRoguelite(BattleOutcome.Won);
        else
            ShowWin();
    }

    /// <summary>Ends a Universe X run, which has its own end screen.</summary>
    void EndRoguelite(BattleOutcome outcome)
    {
        if (!End(outcome))
            return;
        SetExpByTimePlay();
        UniverseXManager.Instance.EndGame(outcome == BattleOutcome.Won);
    }

    /// <summary>Runs once, in the first frame after a loss or the end of a run.</summary>
    void EndGame()
    {
        Log.Info("---------- END GAME ----------");
        SetExpByTimePlay();
        ReportExpertItemUsage();
    }

    public void ShowWin()
    {
        AnalyticsManager.Instance.LogEvent_LevelUp(levelScene);
        if (IsAffectDifficulty())
            LevelDifficultController.Win();
        if (End(BattleOutcome.Won) && !ShowWinResult())
            return;
        if (recordBossId != null)
            MGBossController.AddBossWins(recordBossId, 1);
    }

    /// <summary>Shows the win screen. Returns false for a trial, which has none.</summary>
    bool ShowWinResult()
    {
        TimeScale.Release(SlowMotionOwner);
        Screen?.HideUiObj();
        if (!Mode.HandleWin(this))
            return false;
        Screen?.fxWin?.SetActive(true);
        GameObject? dialog = Screen?.dialogWin;
        if (GameContext.Instance.isTutorial && Screen?.endgameTutorial is { } tutorialDialog)
            dialog = tutorialDialog;
        dialog?.SetActive(true);
        return true;
    }

    public void ShowLose()
    {
        if (IsAffectDifficulty())
            LevelDifficultController.Lose();
        if (End(BattleOutcome.Lost) && !ShowLoseResult())
            return;
        if (recordBossId != null)
            MGBossController.AddBossLosses(recordBossId, 1);
    }

    bool ShowLoseResult()
    {
        goldMake = 0;
        TimeScale.Release(SlowMotionOwner);
        checkGameOver = true;
        Screen?.HideUiObj();
        if (!Mode.HandleLoss(this))
            return false;
        Screen?.fxLose?.SetActive(true);
        Screen?.dialogLose?.SetActive(true);
        return true;
    }

    /// <summary>Number of waves completed before the ship was lost.</summary>
    internal static int PassedWaves =>
        Math.Max(0, (LevelManager.instanceExists ? LevelManager.Instance.countWave : 0) - 1);

    public void ShowEndLess()
    {
        if (!End(BattleOutcome.RunOver))
            return;
        TimeScale.Release(SlowMotionOwner);
        checkGameOver = true;
        Screen?.HideUiObj();
        if (isTournament)
        {
            SendEndGameTournament();
            Screen?.dialogEndless?.SetActive(true);
            return;
        }
        SavedEndlessRun.Exists = false;
        RewardGoldEndless();
        Screen?.dialogEndless?.SetActive(true);
        EndlessLevelGenerator.SaveHighestWave(PassedWaves);
    }

    /// <summary>Ends the stage when an endless run reaches a milestone, which counts as a win.</summary>
    public void ShowEndLessStageWin()
    {
        if (!End(BattleOutcome.Won))
            return;
        int stage = EndlessLevelGenerator.GetSaveMileStone;
        if (AchievementManager.maxStagePassEndless < stage)
        {
            AchievementManager.maxStagePassEndless = stage;
            AchievementManager.UpdateData();
        }
        AnalyticsManager.Instance.StateVictoryEndless(stage);
        countMove = ShipPhase.Outro;
        PayMilestone();
        isStageResultPending = true;
        Screen?.isResultLocked = true;
        StartRoutine(WaitShowResultEndless());
    }

    IEnumerator WaitShowResultEndless()
    {
        yield return Wait.Seconds(1.2f);
        ShowStageResult();
    }

    bool isStageResultPending;

    void ShowStageResult()
    {
        if (!isStageResultPending)
            return;
        isStageResultPending = false;
        state = State.Win;
        RewardGoldEndless();
        Screen?.dialogWin?.SetActive(true);
        Screen?.HideUiObj();
        Screen?.bgDark?.SetActive(true);
        TimeScale.Release(SlowMotionOwner);
        checkGameOver = true;
        ShowMilestoneReward();
    }

    public void OutOfTime()
    {
        if (checkDelay)
            return;
        ToastManager.instance.Show(Localize("time_up"));
        FlyOffScreen(ShowOutOfTime);
    }

    void ShowOutOfTime()
    {
        if (!End(BattleOutcome.OutOfTime))
            return;
        Screen?.HideUiObj();
        if (Mode.HandleLoss(this))
            Screen?.dialogOutOfTime?.SetActive(true);
    }

    /// <summary>Returns to the screen from which a ship, skin or drone was tried out.</summary>
    IEnumerator EndTrial()
    {
        yield return Wait.Seconds(1.5f);
        countMove = ShipPhase.FlyingIn;
        ReUpdateSkin();
        if (ItemManager.isTryNowEvent)
        {
            WaitScene.LoadScene("Event");
            ItemManager.typeActiveBomb = (int)BombType.Basic;
            ItemManager.typeActiveInvi = (int)ShieldType.Basic;
        }
        else
        {
            WaitScene.LoadScene("Upgrade");
        }
    }

    /// <summary>Ends a trial by restoring the player's own ship rank and skins.</summary>
    public void ReUpdateSkin()
    {
        ItemManager.retryShip = ItemManager.retrySkin = 0;
        if (ItemManager.shipTryNow is > 0 and var tried && tried <= ItemManager.evolveLevel.Length)
            ItemManager.evolveLevel[tried - 1] = ItemManager.GetShipUnlockEvolve(tried);
        for (int ship = 1; ship <= ShipSlots; ship++)
            ItemManager.SkinOf(ship) = ItemManager.GetSkinActive(ship);
    }
}
