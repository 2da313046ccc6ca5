using System.Globalization;

namespace Vantorix.Game;

/// <summary>Counts finished battles for quests and achievements of every kind. The tutorial does not count.</summary>
static class BattleCounts
{
    public static void CountBattle(BattleManager battle, bool isWon)
    {
        if (GameContext.Instance.IsTutorial)
            return;
        QuestManager quests = QuestManager.Instance;
        switch (battle.GetModeId())
        {
            case BattleModeId.Campaign when battle.Mode.IsCampaign:
                CampaignEnd.CountBattle();
                quests.AddDailyQuestProgress(QuestManager.FlyCampaign, 1);
                MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.Campaign, 1);
                if (isWon)
                    CountCampaignWin();
                break;
            case BattleModeId.BossCampaign:
                quests.AddDailyQuestProgress(QuestManager.FightBoss, 1);
                MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.Boss, 1);
                DailyGoldTasks.AddBattleGold(GoldTask.Bosses, BattleEarnings.Gold);
                int boss = CurrentBattle.Level / BossRecord.LevelsPerBoss;
                if (isWon)
                    CountBeatenBoss(boss, CurrentBattle.BossDifficulty - 1);
                break;
            case BattleModeId.Endless:
                AchievementManager.EndlessRunsPlayed++;
                MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.Endless, 1);
                if (isWon)
                    MissionTrack.AddProgress((int)MissionTrackKind.EndlessQuest, 1);
                break;
            // The quest for the mode of the day always accepts these modes. Others count only on their day.
            case BattleModeId.Campaign or BattleModeId.Event or BattleModeId.BossRush or BattleModeId.UniverseX:
                quests.AddDailyQuestProgress(QuestManager.FlyModeOfTheDay, 1);
                break;
            default:
                if (ModeOfTheDay.IsModeOf(battle))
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
            GrantMedals(level / BossRecord.LevelsPerBoss, CurrentBattle.CampaignDifficultyIndex);
    }

    /// <summary>
    /// Counts a boss beaten in the boss rush. Small bosses are not part of the campaign, but they bring medals, too.
    /// </summary>
    public static void CountBeatenBoss(BossInfo boss, int difficulty)
    {
        if (boss.Kind == BossKind.BigBoss)
            CountBeatenBoss(boss.Number, difficulty);
        else
            GrantMedals(boss.Number, difficulty);
    }

    /// <summary>Counts a boss beaten in a separate boss battle. Bosses are numbered from 1.</summary>
    static void CountBeatenBoss(int boss, int difficulty)
    {
        MissionTrack.CountBoss(boss);
        GrantMedals(boss, difficulty);
    }

    /// <summary>
    /// Grants medals for a boss beaten during a battle. Campaign, boss battles and boss rush grant them with the result
    /// instead, and the big event pays coins. Twins count as one boss, and so do all small bosses of a stage.
    /// </summary>
    public static void GrantMedalsInBattle(BattleManager battle)
    {
        if (battle is { Mode.IsMiniBossMode: true, EarnedBossMedals: > 0 })
            return;
        if (battle.Mode.IsEvent || battle.Mode.IsCampaign || battle.Mode.IsBossCampaign || battle.Mode.IsBossRush)
            return;
        int boss = BossNumberOf(battle);
        bool isAlreadyCounted = boss == battle.LastRewardedBoss && !battle.Mode.IsUniverseX;
        if (isAlreadyCounted)
            return;
        GrantMedals(boss, battle.CurrentBossDifficulty);
        battle.LastRewardedBoss = boss;
        if (battle.Mode.IsMatch)
            BattleReports.ReportMatchBoss(battle, isBeaten: true);
    }

    /// <summary>
    /// Returns the number of the current boss. If the battle has not announced it, the number comes from the boss's own
    /// id.
    /// </summary>
    static int BossNumberOf(BattleManager battle)
    {
        const string IdPrefix = "B";
        string? id = battle.RecordBossId;
        if (battle.CurrentBoss != 0 || id == null || !id.StartsWith(IdPrefix, StringComparison.Ordinal))
            return battle.CurrentBoss;
        string number = id.Substring(IdPrefix.Length);
        return int.Parse(number, CultureInfo.InvariantCulture);
    }

    /// <summary>Grants medals for a beaten boss while the boss hunter event is running.</summary>
    static void GrantMedals(int boss, int difficulty)
    {
        if (!StoneStock.IsMiniEventRunning(MiniEvent.BossHunter))
            return;
        int medals = CampaignRecords.RollBossMedals(boss, difficulty);
        CampaignRecords.AddBossMedals(medals);
        BattleManager.Instance.EarnedBossMedals += medals;
    }
}
