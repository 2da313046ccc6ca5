namespace Vantorix.Game;

/// <summary>How a won or lost campaign level changes the player's progress.</summary>
public partial class BattleManager
{
    static bool IsBossLevel => LevelLibrary.IsBossLevel(PlayedLevel);

    /// <summary>Records a won level and pays for it. Returns false for a trial.</summary>
    internal bool WinLevel()
    {
        string bossWonKey = "WinBoss" + PlayedLevel + CampaignDifficultyIndex;
        if (IsBossLevel && SaveData.GetInt(bossWonKey) == 0)
        {
            SaveData.SetInt(bossWonKey, 1);
            IsFirstBossWin = true;
        }
        if (PlayedLevel == CampaignLevel(1) && PlayedLevel < GameNumbers.CampaignLevelCount)
            PassLevelFirstTime();
        else if (!PassLevelAgain())
            return false;
        LastBattle.LostLevel = 0;
        DailyGoldTasks.AddBattleGold(GoldTask.Campaign, EarnedGold);
        return true;
    }

    void PassLevelFirstTime()
    {
        Log.Info($"Campaign level {PlayedLevel} has been passed for the first time.");
        ProtectedData.Set(SaveKeys.LevelStars + PlayedLevel, 1);
        AnalyticsManager.Instance.SetLevelProperty();
        AnalyticsManager.Instance.ReportCampaignWin(PlayedLevel);
        LastBattle.HasWon = true;
        PayLevelGold(wasPassedBefore: false);
        AchievementManager.CampaignLevelsWon++;
        AchievementManager.Save();
        MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.Complete_Campaign_LV, 1);
        AnalyticsManager.Instance.ReportTotalsAtLevel(PlayedLevel);
        ReportWin(isNew: true);
        if (CampaignLevel(1) == PlayedLevel + 1)
            ReportFirstWin();
        LastBattle.HasPassedLevel = true;
    }

    /// <summary>Reports a win. The profile log only gets the first one at each difficulty.</summary>
    void ReportWin(bool isNew)
    {
        AnalyticsManager.Instance.ReportCampaignMilestone(CampaignDifficultyIndex, PlayedLevel);
        if (isNew && !IsPlanetMode)
            ProfileChangeLog.Instance.LogCampaignLevelEnd(
                PlayedLevel,
                CampaignDifficultyIndex + 1,
                ProfileLogMessageKind.PlayCampaign,
                null
            );
    }

    /// <summary>Key of the number of tries at the newest level, which are counted by difficulty.</summary>
    static string TriesKey => "TotalTurn" + CampaignDifficultyIndex;

    /// <summary>Reports how many tries the first win at this difficulty took.</summary>
    void ReportFirstWin()
    {
        AnalyticsManager.Instance.ReportFirstLevelWin(
            PlayedLevel,
            CampaignDifficultyIndex,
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
        bool isNew = LevelTries.DifficultyToWinNext(PlayedLevel) == CampaignDifficultyIndex && PlayedLevel != 0;
        if (isNew)
        {
            ReportFirstWin();
            ProtectedData.Set(SaveKeys.LevelStars + PlayedLevel, Math.Min(CampaignDifficultyIndex + 1, 3));
            PayLevelGold(wasPassedBefore: false);
        }
        else
        {
            PayLevelGold(wasPassedBefore: true);
            if (PlayedLevel == 0)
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
        if (PlayedLevel == 0)
        {
            StartRoutine(EndTrial());
            return false;
        }
        PayConsolation();
        DailyGoldTasks.AddBattleGold(GoldTask.Campaign, EarnedGold);
        AnalyticsManager.Instance.ReportCampaignLossByDifficulty(CampaignDifficulty, PlayedLevel, PassedWaves + 1);
        if (LevelTries.DifficultyToWinNext(PlayedLevel) == CampaignDifficultyIndex)
            SaveData.AddInt(TriesKey, 1);
        LastBattle.LostLevel = PlayedLevel;
        return true;
    }

    /// <summary>Unlocks a boss for practice once the player has met it, beaten or not.</summary>
    static void UnlockSeenBoss()
    {
        bool hasReachedLastWave = PassedWaves + 1 == LevelLibrary.WaveCount(PlayedLevel);
        if (!IsBossLevel || !hasReachedLastWave || BossRecord.IsDiscovered(PlayedLevel / BossRecord.LevelsPerBoss))
            return;
        ProtectedData.Set(SaveKeys.HighestBossLevelSeen, PlayedLevel);
        CampaignRecords.MigrateBeatenBosses();
    }
}
