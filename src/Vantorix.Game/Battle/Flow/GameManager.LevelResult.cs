namespace Vantorix.Game;

/// <summary>How a won or lost campaign level changes the player's progress.</summary>
public partial class GameManager
{
    static bool isBossLevel => LevelLibrary.IsBossLevel(levelScene);

    /// <summary>Records a won level and pays for it. Returns false for a trial.</summary>
    internal bool WinLevel()
    {
        string wonBoss = "WinBoss" + levelScene + difficultLevelCampaign;
        if (isBossLevel && MGEncryptedData.GetInt(wonBoss) == 0)
        {
            MGEncryptedData.SetInt(wonBoss, 1);
            firstWinLevelBoss = true;
        }
        if (levelScene == CampaignLevel(1) && levelScene < GameNumbers.MAX_LEVEL)
            PassFirstTime();
        else if (!PassAgain())
            return false;
        GAMESTATE.lastLoseLevel = 0;
        DailyTaskManager.UpdateData(goldMake, 0, 0, 0);
        return true;
    }

    void PassFirstTime()
    {
        Log.Info("PASS_CAMPAIGN:" + levelScene);
        DecodeData.Set(SaveKeys.PASS_CAMPAIGN + levelScene, 1);
        AnalyticsManager.Instance.SetLevelProperties();
        AnalyticsManager.Instance.CampaignWin(levelScene);
        ItemManager.statusFirstGame = true;
        RewardGold(false);
        AchievementManager.levelPassCampaignMode++;
        AchievementManager.UpdateData();
        NewbieEventManager.CompleteQuest(NewbieQuest.Complete_Campaign_LV, 1);
        AnalyticsManager.Instance.SendUserValues(levelScene);
        ReportWin(isNew: true);
        if (CampaignLevel(1) == levelScene + 1)
            ReportFirstWin();
        ItemManager.isPassCampaign = true;
    }

    /// <summary>Reports a win. The profile log only gets the first one at each difficulty.</summary>
    void ReportWin(bool isNew)
    {
        AnalyticsManager.Instance.WinCampaign(difficultLevelCampaign, levelScene);
        if (isNew && !isHeroMode)
            UpdateProfileBehaviour.instance.OnCampaignLevelEnds(
                levelScene,
                difficultLevelCampaign + 1,
                UpdateProfileMessageId.PlayCampaign,
                null
            );
    }

    /// <summary>Key of the number of tries at the newest level, which are counted by difficulty.</summary>
    static string TriesKey => "TotalTurn" + difficultLevelCampaign;

    /// <summary>Reports how many tries the first win at this difficulty took.</summary>
    void ReportFirstWin()
    {
        AnalyticsManager.Instance.FirstTimeLevelWin(
            levelScene,
            difficultLevelCampaign,
            MGEncryptedData.GetInt(TriesKey),
            Player.Instance.GetTypeShip() + 1
        );
        MGEncryptedData.SetInt(TriesKey, 0);
    }

    bool PassAgain()
    {
        bool isNew = LevelTries.NextDifficulty(levelScene) == difficultLevelCampaign && levelScene != 0;
        if (isNew)
        {
            ReportFirstWin();
            DecodeData.Set(SaveKeys.PASS_CAMPAIGN + levelScene, Math.Min(difficultLevelCampaign + 1, 3));
            RewardGold(false);
        }
        else
        {
            RewardGold(true);
            if (levelScene == 0)
            {
                StartRoutine(EndTrial());
                return false;
            }
        }
        ReportWin(isNew);
        SyncGameManager.SaveBatchData(true, false, SendSaveReason.Win);
        return true;
    }

    /// <summary>Records a lost level and pays the consolation gold. Returns false for a trial.</summary>
    internal bool LoseLevel()
    {
        UnlockSeenBoss();
        if (levelScene == 0)
        {
            StartRoutine(EndTrial());
            return false;
        }
        PayConsolation();
        DailyTaskManager.UpdateData(goldMake, 0, 0, 0);
        AnalyticsManager.Instance.LoseCampaign(CampaignDifficulty, levelScene, PassedWaves + 1);
        if (LevelTries.NextDifficulty(levelScene) == difficultLevelCampaign)
            MGEncryptedData.AddInt(TriesKey, 1);
        GAMESTATE.lastLoseLevel = levelScene;
        return true;
    }

    /// <summary>Unlocks a boss for practice once the player has met it, beaten or not.</summary>
    static void UnlockSeenBoss()
    {
        if (
            !isBossLevel
            || PassedWaves + 1 != LevelLibrary.WaveCount(levelScene)
            || BossRecord.IsDiscovered(levelScene / BossRecord.LevelsPerBoss)
        )
            return;
        DecodeData.Set(SaveKeys.LEVEL_BOSS, levelScene);
        ItemManager.UpdateValueBoss();
    }
}
