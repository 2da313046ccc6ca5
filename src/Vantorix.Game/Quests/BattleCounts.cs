namespace Vantorix.Game;

/// <summary>Counts finished battles for quests and achievements of every kind. The tutorial does not count.</summary>
static class BattleCounts
{
    public static void CountBattle(BattleManager battle, bool isWon)
    {
        if (GameContext.Instance.IsTutorial)
            return;
        QuestManager quests = QuestManager.Instance;
        switch (battle.Mode)
        {
            case CampaignMode:
                CampaignEnd.CountBattle();
                quests.AddDailyQuestProgress(DailyQuest.FlyCampaign, 1);
                MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.FlyCampaign, 1);
                if (isWon)
                    CountCampaignWin();
                break;
            case BossCampaignMode:
                quests.AddDailyQuestProgress(DailyQuest.FightBoss, 1);
                MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.FightBoss, 1);
                DailyGoldTasks.AddBattleGold(GoldTask.Bosses, BattleEarnings.Gold);
                if (isWon)
                    CountCampaignBoss(CurrentBattle.Level / BossRecord.LevelsPerBoss, CurrentBattle.BossDifficulty);
                break;
            case EndlessMode:
                AchievementManager.EndlessRunsPlayed++;
                MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.FlyEndless, 1);
                if (isWon)
                    MissionTrack.AddProgress(MissionTrackKind.Endless, 1);
                break;
            // The quest for the mode of the day always accepts these modes. Others count only on their day.
            case MissionMode or EventMode or BossRushMode or UniverseXMode:
                quests.AddDailyQuestProgress(DailyQuest.FlyModeOfTheDay, 1);
                break;
            default:
                if (ModeOfTheDay.Is(battle.Mode))
                    quests.AddDailyQuestProgress(DailyQuest.FlyModeOfTheDay, 1);
                break;
        }
        AchievementManager.Save();
    }

    static void CountCampaignWin()
    {
        AchievementManager.CampaignVictories++;
        int level = CurrentBattle.Level;
        bool hasBoss = level > 0 && level % BossRecord.LevelsPerBoss == 0;
        if (hasBoss)
            BattleManager.Instance.Medals.Grant(level / BossRecord.LevelsPerBoss, CurrentBattle.CampaignDifficulty);
    }

    /// <summary>
    /// Counts a boss that was beaten in the boss rush. Mini-bosses only bring medals, because quests ask for bosses of
    /// the campaign.
    /// </summary>
    public static void CountBossRushBoss(BossInfo boss, int difficulty)
    {
        if (boss.Kind == BossKind.BigBoss)
            CountCampaignBoss(boss.Number, difficulty);
        else
            BattleManager.Instance.Medals.Grant(boss.Number, difficulty);
    }

    /// <summary>Counts a boss of the campaign that was beaten in a battle without other enemies.</summary>
    static void CountCampaignBoss(int boss, int difficulty)
    {
        MissionTrack.CountBoss(boss);
        BattleManager.Instance.Medals.Grant(boss, difficulty);
    }
}
