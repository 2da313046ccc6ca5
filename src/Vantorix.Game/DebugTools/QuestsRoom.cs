namespace Vantorix.Game;

/// <summary>
/// Opens the quests, the home screen or the map as a player who has made progress in everything: --scene QuestsRoom,
/// QuestsHome or QuestsMap.
/// </summary>
static class QuestsRoom
{
    const int Level = 31;

    public static void Register()
    {
        foreach (
            (string name, string scene) in new[]
            {
                ("QuestsRoom", "DailyTask"),
                ("QuestsHome", "Home"),
                ("QuestsMap", "ChoseLevel"),
            }
        )
        {
            Scenes.Register(
                name,
                () =>
                {
                    Fill();
                    Scenes.Load(scene);
                }
            );
        }
    }

    /// <summary>Marks the daily gift as claimed, because its popup would cover the screen.</summary>
    static void MarkDailyGiftClaimed()
    {
        MGEncryptedData.SetInt(HomeController.GiftDayKey, 1);
        MGEncryptedData.SetInt(SaveKeys.DAY_GAME_NEW, TrustedTime.Instance.Now.DayOfYear);
        MGEncryptedData.SetInt(SaveKeys.YEAR_GAME_NEW, TrustedTime.Instance.Now.Year);
        SyncUtils.dailyGiftClaimedDay = 1;
    }

    public static void Fill()
    {
        DecodeData.Set(SaveKeys.LEVEL, Math.Max(Level, DecodeData.Get(SaveKeys.LEVEL)));
        Rewards.Grant(TypeRewardAll.CRYSTAL, 2000, TransactionSource.Cheat, null);
        foreach (QuestBoard board in new[] { NewQuestManager.instance.Daily, NewQuestManager.instance.Weekly })
        {
            for (int quest = 0; quest < board.Table.listQuest.Count; quest += 2)
                board.AddProgress(quest, board.Table.listQuest[quest].target);
            for (int quest = 1; quest < board.Table.listQuest.Count; quest += 4)
                board.AddProgress(quest, Math.Max(1, board.Table.listQuest[quest].target / 3));
        }
        DailyTaskManager.UpdateData(1400, 620, 480, 0);
        AchievementManager.timesKillboss = 23;
        AchievementManager.coutPluvetKill = 4200;
        AchievementManager.timesUpgradeSpaceship = 12;
        BattlePassManager.AddBattlePassEXP(5 * BattlePassManager.ExperiencePerLevel + 700);
        _ = OnlineQuestManager.TimeLeft;
        for (int kind = 0; kind < OnlineQuestManager.Kinds; kind++)
            OnlineQuestManager.AddProgress(kind, 4 * kind + 1);
        foreach (NewbieQuest kind in Enum.GetValues<NewbieQuest>())
            NewbieEventManager.CompleteQuest(kind, 9);
        NewbieEventManager.AddDayTime(2);
        MarkDailyGiftClaimed();
    }
}
