namespace Vantorix.Game;

/// <summary>How a won or lost campaign level changes the player's progress.</summary>
public partial class BattleManager
{
    static bool IsBossLevel => LevelLibrary.IsBossLevel(CurrentBattle.Level);

    /// <summary>Records a won level and pays for it. Returns false for a trial.</summary>
    internal bool WinLevel()
    {
        string bossWonKey = "WinBoss" + CurrentBattle.Level + CurrentBattle.CampaignDifficultyIndex;
        if (IsBossLevel && SaveData.GetInt(bossWonKey) == 0)
        {
            SaveData.SetInt(bossWonKey, 1);
            IsFirstBossWin = true;
        }
        if (CurrentBattle.Level == CampaignLevel(1) && CurrentBattle.Level < GameNumbers.CampaignLevelCount)
            PassLevelFirstTime();
        else if (!PassLevelAgain())
            return false;
        LastBattle.LostLevel = 0;
        DailyGoldTasks.AddBattleGold(GoldTask.Campaign, BattleEarnings.Gold);
        return true;
    }

    void PassLevelFirstTime()
    {
        Log.Info($"Campaign level {CurrentBattle.Level} has been passed for the first time.");
        ProtectedData.Set(SaveKeys.LevelStars + CurrentBattle.Level, 1);
        AnalyticsManager.Instance.SetLevelProperty();
        AnalyticsManager.Instance.ReportCampaignWin(CurrentBattle.Level);
        LastBattle.HasWon = true;
        PayLevelGold(wasPassedBefore: false);
        AchievementManager.CampaignLevelsWon++;
        AchievementManager.Save();
        MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.CompleteCampaignLevel, 1);
        AnalyticsManager.Instance.ReportTotalsAtLevel(CurrentBattle.Level);
        ReportWin(isNew: true);
        if (CampaignLevel(1) == CurrentBattle.Level + 1)
            ReportFirstWin();
        LastBattle.HasPassedLevel = true;
    }

    /// <summary>Reports a win. The profile log only gets the first one at each difficulty.</summary>
    void ReportWin(bool isNew)
    {
        AnalyticsManager.Instance.ReportCampaignMilestone(CurrentBattle.CampaignDifficultyIndex, CurrentBattle.Level);
        if (isNew && !Mode.IsPlanetMode)
            ProfileChangeLog.Instance.LogCampaignLevelEnd(
                CurrentBattle.Level,
                CurrentBattle.CampaignDifficultyIndex + 1,
                ProfileLogMessageKind.PlayCampaign,
                null
            );
    }

    /// <summary>Key of the number of tries at the newest level, which are counted by difficulty.</summary>
    static string TriesKey => "TotalTurn" + CurrentBattle.CampaignDifficultyIndex;

    /// <summary>Reports how many tries the first win at this difficulty took.</summary>
    void ReportFirstWin()
    {
        AnalyticsManager.Instance.ReportFirstLevelWin(
            CurrentBattle.Level,
            CurrentBattle.CampaignDifficultyIndex,
            SaveData.GetInt(TriesKey),
            PlayerShip.Instance.GetShipIndex() + 1
        );
        SaveData.SetInt(TriesKey, 0);
    }

    /// <summary>
    /// Records a win at a level that was passed before, perhaps on a lower difficulty. Returns false for a trial.
    /// </summary>
    bool PassLevelAgain()
    {
        bool isNew =
            LevelTries.DifficultyToWinNext(CurrentBattle.Level) == CurrentBattle.CampaignDifficultyIndex
            && CurrentBattle.Level != 0;
        if (isNew)
        {
            ReportFirstWin();
            ProtectedData.Set(
                SaveKeys.LevelStars + CurrentBattle.Level,
                Math.Min(CurrentBattle.CampaignDifficultyIndex + 1, 3)
            );
            PayLevelGold(wasPassedBefore: false);
        }
        else
        {
            PayLevelGold(wasPassedBefore: true);
            if (CurrentBattle.Level == 0)
            {
                StartRoutine(EndTrial());
                return false;
            }
        }
        ReportWin(isNew);
        ProgressSync.RequestSaveOfChanges(canWait: true, isForced: false, SaveUploadReason.Win);
        return true;
    }

    /// <summary>Records a lost level and pays the consolation gold. Returns false for a trial.</summary>
    internal bool LoseLevel()
    {
        UnlockSeenBoss();
        if (CurrentBattle.Level == 0)
        {
            StartRoutine(EndTrial());
            return false;
        }
        PayConsolation();
        DailyGoldTasks.AddBattleGold(GoldTask.Campaign, BattleEarnings.Gold);
        AnalyticsManager.Instance.ReportCampaignLossByDifficulty(
            CurrentBattle.CampaignDifficulty,
            CurrentBattle.Level,
            LevelManager.PassedWaves + 1
        );
        if (LevelTries.DifficultyToWinNext(CurrentBattle.Level) == CurrentBattle.CampaignDifficultyIndex)
            SaveData.AddInt(TriesKey, 1);
        LastBattle.LostLevel = CurrentBattle.Level;
        return true;
    }

    /// <summary>Unlocks a boss for practice once the player has met it, beaten or not.</summary>
    static void UnlockSeenBoss()
    {
        bool hasReachedLastWave = LevelManager.PassedWaves + 1 == LevelLibrary.WaveCount(CurrentBattle.Level);
        if (
            !IsBossLevel
            || !hasReachedLastWave
            || BossRecord.IsDiscovered(CurrentBattle.Level / BossRecord.LevelsPerBoss)
        )
            return;
        ProtectedData.Set(SaveKeys.HighestBossLevelSeen, CurrentBattle.Level);
        CampaignRecords.MigrateBeatenBosses();
    }
}
