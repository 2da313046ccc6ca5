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
        RegisterScene("QuestsRoom", "DailyTask");
        RegisterScene("QuestsHome", "Home");
        RegisterScene("QuestsMap", "ChoseLevel");
    }

    static void RegisterScene(string name, string target) =>
        Scenes.Register(
            name,
            () =>
            {
                FillQuestProgress();
                Scenes.Load(target);
            }
        );

    public static void FillQuestProgress()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, Math.Max(Level, ProtectedData.Get(SaveKeys.CampaignLevel)));
        Rewards.Grant(RewardType.CRYSTAL, 2000, TransactionSource.Cheat, null);
        foreach (QuestBoard board in new[] { QuestManager.Instance.Daily, QuestManager.Instance.Weekly })
        {
            for (int quest = 0; quest < board.Table.Quests.Count; quest += 2)
                board.AddProgress(quest, board.Table.Quests[quest].Target);
            for (int quest = 1; quest < board.Table.Quests.Count; quest += 4)
                board.AddProgress(quest, Math.Max(1, board.Table.Quests[quest].Target / 3));
        }
        DailyGoldTasks.AddBattleGold(1400, 620, 480, 0);
        AchievementManager.BossesDefeated = 23;
        AchievementManager.EnemiesDestroyed = 4200;
        AchievementManager.ShipUpgrades = 12;
        BattlePassManager.AddExperience(5 * BattlePassManager.ExperiencePerLevel + 700);
        _ = MissionTrack.TimeLeft;
        for (int kind = 0; kind < MissionTrack.KindCount; kind++)
            MissionTrack.AddProgress(kind, 4 * kind + 1);
        foreach (NewbieQuest kind in Enum.GetValues<NewbieQuest>())
            NewbieEvents.AddQuestProgress(kind, 9);
        NewbieEvents.UnlockDays(2);
        MarkDailyGiftClaimed();
    }

    /// <summary>Marks the daily gift as claimed, because its popup would cover the screen.</summary>
    static void MarkDailyGiftClaimed()
    {
        SaveData.SetInt(HomeScreen.GiftDayKey, 1);
        SaveData.SetInt(SaveKeys.LastResetDayOfYear, TrustedTime.Instance.Now.DayOfYear);
        SaveData.SetInt(SaveKeys.LastResetYear, TrustedTime.Instance.Now.Year);
        ServerIdentity.DailyGiftClaimedDay = 1;
    }
}
