using System.Globalization;

namespace Vantorix.Game;

/// <summary>Counts finished battles for quests and achievements of every kind. The tutorial does not count.</summary>
static class BattleCounts
{
    public static void Add(GameManager battle, bool isWon)
    {
        if (GameContext.Instance.isTutorial)
            return;
        NewQuestManager quests = NewQuestManager.instance;
        switch (battle.GetGameMode())
        {
            case GamePlayMode.Campaign when battle.isCampaign:
                CampaignEnd.CountBattle();
                quests.AddDailyQuestProgress(NewQuestManager.FlyCampaign, 1);
                NewbieEventManager.CompleteQuest(NewbieQuest.Campaign, 1);
                if (isWon)
                    WinCampaign();
                break;
            case GamePlayMode.BossCampaign:
                quests.AddDailyQuestProgress(NewQuestManager.FightBoss, 1);
                NewbieEventManager.CompleteQuest(NewbieQuest.Boss, 1);
                DailyTaskManager.UpdateData(0, 0, GameManager.goldMake, 0);
                if (isWon)
                    CountBeatenBoss(
                        GameManager.levelScene / BossRecord.LevelsPerBoss,
                        GameManager.difficultLevelBoss - 1
                    );
                break;
            case GamePlayMode.Endless:
                AchievementManager.timesPlayEndless++;
                NewbieEventManager.CompleteQuest(NewbieQuest.Endless, 1);
                if (isWon)
                    OnlineQuestManager.AddProgress((int)TypeBattleQuest.ENDLESS_QUEST, 1);
                break;
            case GamePlayMode.Campaign or GamePlayMode.Event or GamePlayMode.BossRush or GamePlayMode.UniverseX:
            case var _ when ModeOfTheDay.IsModeOf(battle):
                quests.AddDailyQuestProgress(NewQuestManager.FlySpecial, 1);
                break;
        }
        AchievementManager.UpdateData();
    }

    static void WinCampaign()
    {
        AchievementManager.timesVictoryCampaign++;
        if (GameManager.levelScene > 0 && GameManager.levelScene % BossRecord.LevelsPerBoss == 0)
            GrantMedals(GameManager.levelScene / BossRecord.LevelsPerBoss, GameManager.difficultLevelCampaign);
    }

    /// <summary>
    /// Counts a boss beaten in the boss rush. Small bosses are not part of the campaign, but they bring medals, too.
    /// </summary>
    public static void CountBeatenBoss(BossInfo boss, int difficulty)
    {
        if (boss.typeBoss == BossRushType.BigBoss)
            CountBeatenBoss(boss.index, difficulty);
        else
            GrantMedals(boss.index, difficulty);
    }

    /// <summary>Counts a boss beaten in a separate boss battle. Bosses are numbered from 1.</summary>
    static void CountBeatenBoss(int boss, int difficulty)
    {
        OnlineQuestManager.CountBoss(boss);
        GrantMedals(boss, difficulty);
    }

    /// <summary>
    /// Grants medals for a boss beaten during a battle. Campaign, boss battles and boss rush grant them with the result
    /// instead, and the big event pays coins. Twins count as one boss, and so do all small bosses of a stage.
    /// </summary>
    public static void GrantMedalsInBattle(GameManager battle)
    {
        if (battle is { miniBossMode: true, bossMedal: > 0 })
            return;
        if (battle.isEvent || battle.isCampaign || battle.bossCampaign || battle.bossRush)
            return;
        int boss = BossNumberOf(battle);
        bool isAlreadyCounted = boss == battle.cacheBoss && !battle.isUniverseX;
        if (isAlreadyCounted)
            return;
        GrantMedals(boss, battle.bossDifficult);
        battle.cacheBoss = boss;
        if (battle.isPvP)
            BattleEvents.ReportMatchBoss(battle, isBeaten: true);
    }

    /// <summary>
    /// Returns the number of the current boss. If the battle has not announced it, the number comes from the boss's own
    /// id.
    /// </summary>
    static int BossNumberOf(GameManager battle) =>
        battle.bossCurrent == 0 && battle.recordBossId is ['B', .. var number]
            ? int.Parse(number, CultureInfo.InvariantCulture)
            : battle.bossCurrent;

    /// <summary>Grants medals for a beaten boss while the boss hunter event is running.</summary>
    static void GrantMedals(int boss, int difficulty)
    {
        if (!ItemManager.CheckMiniEvent(MiniEvent.BOSS_HUNTER))
            return;
        int medals = ItemManager.GetMedalByBoss(boss, difficulty);
        ItemManager.AddBossMedal(medals);
        GameManager.Instance.bossMedal += medals;
    }
}
