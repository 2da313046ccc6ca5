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
                quests.AddDailyQuestProgress(QuestManager.FlyCampaign, 1);
                MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.Campaign, 1);
                if (isWon)
                    CountCampaignWin();
                break;
            case BossCampaignMode:
                quests.AddDailyQuestProgress(QuestManager.FightBoss, 1);
                MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.Boss, 1);
                DailyGoldTasks.AddBattleGold(GoldTask.Bosses, BattleEarnings.Gold);
                int boss = CurrentBattle.Level / BossRecord.LevelsPerBoss;
                if (isWon)
                    CountBeatenBoss(boss, CurrentBattle.BossDifficulty);
                break;
            case EndlessMode:
                AchievementManager.EndlessRunsPlayed++;
                MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.Endless, 1);
                if (isWon)
                    MissionTrack.AddProgress((int)MissionTrackKind.EndlessQuest, 1);
                break;
            // The quest for the mode of the day always accepts these modes. Others count only on their day.
            case MissionMode or EventMode or BossRushMode or UniverseXMode:
                quests.AddDailyQuestProgress(QuestManager.FlyModeOfTheDay, 1);
                break;
            default:
                if (ModeOfTheDay.Is(battle.Mode))
                    quests.AddDailyQuestProgress(QuestManager.FlyModeOfTheDay, 1);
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
    /// Counts a boss beaten in the boss rush. Small bosses are not part of the campaign, but they bring medals, too.
    /// </summary>
    public static void CountBeatenBoss(BossInfo boss, int difficulty)
    {
        if (boss.Kind == BossKind.BigBoss)
            CountBeatenBoss(boss.Number, difficulty);
        else
            BattleManager.Instance.Medals.Grant(boss.Number, difficulty);
    }

    /// <summary>Counts a boss beaten in a separate boss battle.</summary>
    static void CountBeatenBoss(int boss, int difficulty)
    {
        MissionTrack.CountBoss(boss);
        BattleManager.Instance.Medals.Grant(boss, difficulty);
    }
}
