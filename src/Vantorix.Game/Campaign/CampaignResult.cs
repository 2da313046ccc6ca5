namespace Vantorix.Game;

/// <summary>What a won or lost campaign level pays, and how it changes the player's progress.</summary>
static class CampaignResult
{
    static int Level => CurrentBattle.Level;
    static int Difficulty => CurrentBattle.CampaignDifficulty;
    static bool HasBoss => LevelLibrary.IsBossLevel(Level);

    /// <summary>Whether the battle was a trial of a ship. It is played as level 0, and brings no progress.</summary>
    static bool IsTrial => Level == 0;

    static string TriesKey => "TotalTurn" + Difficulties.ToStored(Difficulty);

    /// <summary>How often the player has lost the newest level at this difficulty.</summary>
    public static int LostTries => SaveData.GetInt(TriesKey);

    /// <summary>Records a won level and pays for it.</summary>
    public static void RecordWin(BattleManager battle)
    {
        string bossWonKey = "WinBoss" + Level + Difficulties.ToStored(Difficulty);
        if (HasBoss && SaveData.GetInt(bossWonKey) == 0)
        {
            SaveData.SetInt(bossWonKey, 1);
            LastBattle.IsFirstBossWin = true;
        }
        if (Level == CampaignRecords.GetHighestOpenLevel() && Level < GameNumbers.CampaignLevelCount)
            RecordFirstPass();
        else
            RecordLaterWin(battle);
        if (IsTrial)
            return;
        LastBattle.LostLevel = 0;
        DailyGoldTasks.AddBattleGold(GoldTask.Campaign, BattleEarnings.Gold);
    }

    /// <summary>Records the first win at a level, which opens the next one.</summary>
    static void RecordFirstPass()
    {
        Log.Info($"Campaign level {Level} has been passed for the first time.");
        ProtectedData.Set(SaveKeys.LevelStars + Level, 1);
        AnalyticsManager.Instance.PlayerProperties.SetLevel();
        AnalyticsManager.Instance.ReportCampaignWin(Level);
        LastBattle.IsFirstLevelWin = true;
        UnlockBeatenBoss();
        BattleEarnings.PayForLevel(Level, Difficulty, wasPassedBefore: false);
        AchievementManager.CampaignLevelsWon++;
        AchievementManager.Save();
        MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.CompleteCampaignLevel, 1);
        AnalyticsManager.Instance.ReportTotalsAtLevel(Level);
        LogWin(isFirstAtDifficulty: true);
        if (CampaignRecords.GetHighestOpenLevel() == Level + 1)
            ReportAndResetTries();
        LastBattle.HasPassedLevel = true;
    }

    /// <summary>
    /// Records a win at a level that was passed before, perhaps on a lower difficulty. A trial also ends here.
    /// </summary>
    static void RecordLaterWin(BattleManager battle)
    {
        bool isFirstAtDifficulty = LevelTries.GetNextDifficulty(Level) == Difficulty && !IsTrial;
        if (isFirstAtDifficulty)
        {
            ReportAndResetTries();
            ProtectedData.Set(SaveKeys.LevelStars + Level, Difficulty);
        }
        UnlockBeatenBoss();
        BattleEarnings.PayForLevel(Level, Difficulty, wasPassedBefore: !isFirstAtDifficulty);
        if (IsTrial)
        {
            CurrentTrial.ReturnToSelectionSoon(battle);
            return;
        }
        LogWin(isFirstAtDifficulty);
        ProgressSync.RequestSave(isUrgent: false, SaveUploadReason.Win);
    }

    /// <summary>
    /// Unlocks the boss of the level, if it has one, for the boss mode. An earlier boss must not lock the later ones
    /// again.
    /// </summary>
    static void UnlockBeatenBoss()
    {
        if (!HasBoss)
            return;
        int highestBeaten = SaveData.GetInt(SaveKeys.HighestBossLevelBeaten);
        SaveData.SetInt(SaveKeys.HighestBossLevelBeaten, Math.Max(Level, highestBeaten));
        int highestSeen = ProtectedData.Get(SaveKeys.HighestBossLevelSeen);
        ProtectedData.Set(SaveKeys.HighestBossLevelSeen, Math.Max(Level, highestSeen));
        CampaignRecords.MigrateBeatenBosses();
    }

    /// <summary>Logs a win. The profile log only gets the first one at each difficulty.</summary>
    static void LogWin(bool isFirstAtDifficulty)
    {
        AnalyticsManager.Instance.ReportCampaignMilestone(Difficulty, Level);
        if (isFirstAtDifficulty)
            ProfileChangeLog.Instance.LogFirstLevelWin(Level, Difficulty, LoggedLevelKind.Campaign, null);
    }

    /// <summary>
    /// Reports how many tries the first win at this difficulty took, and counts from 0 for the next level.
    /// </summary>
    static void ReportAndResetTries()
    {
        int ship = PlayerShip.Instance.GetCurrentShipNumber();
        // The game estimates the player's skill from this.
        CampaignRecords.SetTriesBeforeFirstWin(Level, LostTries);
        AnalyticsManager.Instance.ReportFirstLevelWin(Level, Difficulty, LostTries, ship);
        SaveData.SetInt(TriesKey, 0);
    }

    /// <summary>Records a lost level and pays for the waves that were passed.</summary>
    public static void RecordLoss(BattleManager battle)
    {
        UnlockSeenBoss();
        if (IsTrial)
        {
            CurrentTrial.ReturnToSelectionSoon(battle);
            return;
        }
        int passedWaves = LevelManager.PassedWaves;
        BattleEarnings.PayForPassedWaves(Level, Difficulty, passedWaves);
        DailyGoldTasks.AddBattleGold(GoldTask.Campaign, BattleEarnings.Gold);
        AnalyticsManager.Instance.ReportCampaignLossByDifficulty(Difficulty, Level, passedWaves + 1);
        if (LevelTries.GetNextDifficulty(Level) == Difficulty)
            SaveData.AddInt(TriesKey, 1);
        LastBattle.LostLevel = Level;
    }

    /// <summary>Unlocks a boss for practice once the player has met it, beaten or not.</summary>
    static void UnlockSeenBoss()
    {
        bool hasReachedLastWave = LevelManager.PassedWaves + 1 == LevelLibrary.GetWaveCount(Level);
        if (!HasBoss || !hasReachedLastWave || BossRecord.IsDiscovered(Level / BossRecord.LevelsPerBoss))
            return;
        ProtectedData.Set(SaveKeys.HighestBossLevelSeen, Level);
        CampaignRecords.MigrateBeatenBosses();
    }
}
