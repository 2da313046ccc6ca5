using System.Globalization;

namespace Vantorix.Game;

/// <summary>What a battle that has come to its result counts for, in quests of every kind. The lesson counts for nothing.</summary>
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
                    BeatBoss(GameManager.levelScene / BossRecord.LevelsEach, GameManager.difficultLevelBoss - 1);
                break;
            case GamePlayMode.Endless:
                AchievementManager.timesPlayEndless++;
                NewbieEventManager.CompleteQuest(NewbieQuest.Endless, 1);
                if (isWon)
                    OnlineQuestManager.AddProgress((int)TypeBattleQuest.ENDLESS_QUEST, 1);
                break;
            case GamePlayMode.Campaign or GamePlayMode.Event or GamePlayMode.BossRush or GamePlayMode.UniverseX:
            case var _ when ModeOfTheDay.IsFlown(battle):
                quests.AddDailyQuestProgress(NewQuestManager.FlySpecial, 1);
                break;
        }
        AchievementManager.UpdateData();
    }

    static void WinCampaign()
    {
        AchievementManager.timesVictoryCampaign++;
        if (GameManager.levelScene > 0 && GameManager.levelScene % BossRecord.LevelsEach == 0)
            HuntBoss(GameManager.levelScene / BossRecord.LevelsEach, GameManager.difficultLevelCampaign);
    }

    /// <summary>In the boss rush. The small ones are not among the campaign's, but hunters take medals from them, too.</summary>
    public static void BeatBoss(BossInfo boss, int difficulty)
    {
        if (boss.typeBoss == BossRushType.BigBoss)
            BeatBoss(boss.index, difficulty);
        else
            HuntBoss(boss.index, difficulty);
    }

    /// <summary>In a fight of its own. Bosses are numbered from 1.</summary>
    static void BeatBoss(int boss, int difficulty)
    {
        OnlineQuestManager.CountBoss(boss);
        HuntBoss(boss, difficulty);
    }

    /// <summary>
    /// For one who fell in the middle of a battle. Campaign, boss list and boss rush pay medals with their result, the festival coins.
    /// Twins are one boss, and so are all of a stage of small ones.
    /// </summary>
    public static void HuntOnTheWay(GameManager battle)
    {
        if (battle is { miniBossMode: true, bossMedal: > 0 })
            return;
        int boss = NumberOf(battle);
        if (battle is not { isEvent: false, isCampaign: false, bossCampaign: false, bossRush: false } || (!battle.isUniverseX && boss == battle.cacheBoss))
            return;
        HuntBoss(boss, battle.bossDifficult);
        battle.cacheBoss = boss;
        if (battle.isPvP)
            BattleEvents.MeetRivalBoss(battle, isBeaten: true);
    }

    /// <summary>Where nobody announces them, great bosses know their own number.</summary>
    static int NumberOf(GameManager battle) =>
        battle.bossCurrent == 0 && battle.recordBossId is ['B', .. var number] ? int.Parse(number, CultureInfo.InvariantCulture) : battle.bossCurrent;

    /// <summary>Medals for a beaten boss, while hunters gather them.</summary>
    static void HuntBoss(int boss, int difficulty)
    {
        if (!ItemManager.CheckMiniEvent(MiniEvent.BOSS_HUNTER))
            return;
        int medals = ItemManager.GetMedalByBoss(boss, difficulty);
        ItemManager.AddBossMedal(medals);
        GameManager.Instance.bossMedal += medals;
    }
}
