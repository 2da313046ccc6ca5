namespace Vantorix.Game;

/// <summary>What a won or lost campaign level pays, and how it changes the player's progress.</summary>
static class CampaignResult
{
    static int Level => CurrentBattle.Level;
    static int Difficulty => CurrentBattle.CampaignDifficulty;
    static bool HasBoss => LevelLibrary.IsBossLevel(Level);

    static string TriesKey => "TotalTurn" + Difficulties.ToStored(Difficulty);

    /// <summary>How often the player has lost the newest level at this difficulty.</summary>
    public static int LostTries => SaveData.GetInt(TriesKey);

    /// <summary>Records a won level and pays for it. Returns false for a trial.</summary>
    public static bool RecordWin(BattleManager battle)
    {
        string bossWonKey = "WinBoss" + Level + Difficulties.ToStored(Difficulty);
        if (HasBoss && SaveData.GetInt(bossWonKey) == 0)
        {
            SaveData.SetInt(bossWonKey, 1);
            LastBattle.IsFirstBossWin = true;
        }
        if (Level == CampaignRecords.GetHighestOpenLevel() && Level < GameNumbers.CampaignLevelCount)
            RecordFirstPass();
        else if (!RecordLaterWin(battle))
            return false;
        LastBattle.LostLevel = 0;
        DailyGoldTasks.AddBattleGold(GoldTask.Campaign, BattleEarnings.Gold);
        return true;
    }

    static void RecordFirstPass()
    {
        Log.Info($"Campaign level {Level} has been passed for the first time.");
        ProtectedData.Set(SaveKeys.LevelStars + Level, 1);
        AnalyticsManager.Instance.PlayerProperties.SetLevel();
        AnalyticsManager.Instance.ReportCampaignWin(Level);
        LastBattle.HasWon = true;
        PayGold(wasPassedBefore: false);
        AchievementManager.CampaignLevelsWon++;
        AchievementManager.Save();
        MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.CompleteCampaignLevel, 1);
        AnalyticsManager.Instance.ReportTotalsAtLevel(Level);
        ReportWin(isNew: true);
        if (CampaignRecords.GetHighestOpenLevel() == Level + 1)
            ReportFirstWin();
        LastBattle.HasPassedLevel = true;
    }

    /// <summary>
    /// Records a win at a level that was passed before, perhaps on a lower difficulty. Returns false for a trial.
    /// </summary>
    static bool RecordLaterWin(BattleManager battle)
    {
        bool isNew = LevelTries.GetNextDifficulty(Level) == Difficulty && Level != 0;
        if (isNew)
        {
            ReportFirstWin();
            ProtectedData.Set(SaveKeys.LevelStars + Level, Difficulty);
        }
        PayGold(wasPassedBefore: !isNew);
        if (Level == 0)
        {
            CurrentTrial.ReturnToSelectionSoon(battle);
            return false;
        }
        ReportWin(isNew);
        ProgressSync.RequestSave(canWait: true, isForced: false, SaveUploadReason.Win);
        return true;
    }

    static void PayGold(bool wasPassedBefore)
    {
        if (HasBoss)
            RecordBeatenBoss();
        BattleEarnings.PayForLevel(Level, Difficulty, wasPassedBefore);
    }

    /// <summary>Unlocks the boss for the boss mode. An earlier boss must not lock the later ones again.</summary>
    static void RecordBeatenBoss()
    {
        int highestBeaten = SaveData.GetInt(SaveKeys.HighestBossLevelBeaten);
        SaveData.SetInt(SaveKeys.HighestBossLevelBeaten, Math.Max(Level, highestBeaten));
        int highestSeen = ProtectedData.Get(SaveKeys.HighestBossLevelSeen);
        ProtectedData.Set(SaveKeys.HighestBossLevelSeen, Math.Max(Level, highestSeen));
        CampaignRecords.MigrateBeatenBosses();
    }

    /// <summary>Reports a win. The profile log only gets the first one at each difficulty.</summary>
    static void ReportWin(bool isNew)
    {
        AnalyticsManager.Instance.ReportCampaignMilestone(Difficulty, Level);
        if (isNew)
            ProfileChangeLog.Instance.LogCampaignLevelEnd(Level, Difficulty, ProfileLogMessageKind.PlayCampaign, null);
    }

    /// <summary>Reports how many tries the first win at this difficulty took.</summary>
    static void ReportFirstWin()
    {
        int ship = PlayerShip.Instance.GetCurrentShip();
        AnalyticsManager.Instance.ReportFirstLevelWin(Level, Difficulty, LostTries, ship);
        SaveData.SetInt(TriesKey, 0);
    }

    /// <summary>Records a lost level and pays for the waves that were passed. Returns false for a trial.</summary>
    public static bool RecordLoss(BattleManager battle)
    {
        UnlockSeenBoss();
        if (Level == 0)
        {
            CurrentTrial.ReturnToSelectionSoon(battle);
            return false;
        }
        int passedWaves = LevelManager.PassedWaves;
        BattleEarnings.PayForPassedWaves(Level, Difficulty, passedWaves);
        DailyGoldTasks.AddBattleGold(GoldTask.Campaign, BattleEarnings.Gold);
        AnalyticsManager.Instance.ReportCampaignLossByDifficulty(Difficulty, Level, passedWaves + 1);
        if (LevelTries.GetNextDifficulty(Level) == Difficulty)
            SaveData.AddInt(TriesKey, 1);
        LastBattle.LostLevel = Level;
        return true;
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
