namespace Vantorix.Game;

/// <summary>
/// Test scenes that give the player some progress in all quests, and then open another scene: --scene QuestsRoom the
/// quests, QuestsHome the home screen, and QuestsMap the map of the campaign.
/// </summary>
static class QuestsRoom
{
    const int Level = 31;

    public static void Register()
    {
        RegisterScene("QuestsRoom", opens: "Quest");
        RegisterScene("QuestsHome", opens: "Home");
        RegisterScene("QuestsMap", opens: "CampaignMap");
    }

    static void RegisterScene(string name, string opens) =>
        Scenes.Register(
            name,
            () =>
            {
                FillQuestProgress();
                Scenes.Load(opens);
            }
        );

    /// <summary>Unlocks all quests, and makes progress in each kind of them. Some can be claimed.</summary>
    public static void FillQuestProgress()
    {
        ProtectedData.Set(SaveKeys.CampaignLevel, Math.Max(Level, ProtectedData.Get(SaveKeys.CampaignLevel)));
        Rewards.Grant(RewardType.Crystal, 2000, TransactionSource.Cheat, null);
        AddProgressTo(QuestManager.Instance.Daily);
        AddProgressTo(QuestManager.Instance.Weekly);
        DailyGoldTasks.AddBattleGold(GoldTask.Campaign, 1400);
        DailyGoldTasks.AddBattleGold(GoldTask.Endless, 620);
        DailyGoldTasks.AddBattleGold(GoldTask.Bosses, 480);
        AchievementManager.BossesDefeated = 23;
        AchievementManager.EnemiesDestroyed = 4200;
        AchievementManager.ShipUpgrades = 12;
        BattlePassManager.AddExperience(5 * BattlePassManager.ExperiencePerLevel + 700);
        foreach (MissionTrackKind kind in MissionTrack.Kinds)
            MissionTrack.AddProgress(kind, 4 * (int)kind + 1);
        foreach (SevenDaysQuestKind kind in Enum.GetValues<SevenDaysQuestKind>())
            MilestoneRewards.AddQuestProgress(kind, 9);
        MilestoneRewards.UnlockDays(2);
        MarkDailyGiftClaimed();
    }

    /// <summary>Completes every second quest, and begins some of the others.</summary>
    static void AddProgressTo(QuestBoard board)
    {
        List<QuestInfo> quests = board.Table.Quests;
        for (int i = 0; i < quests.Count; i += 2)
            board.AddProgress(i, quests[i].Target);
        for (int i = 1; i < quests.Count; i += 4)
            board.AddProgress(i, Math.Max(1, quests[i].Target / 3));
    }

    /// <summary>Marks the daily gift as claimed, because its popup would cover the screen.</summary>
    static void MarkDailyGiftClaimed()
    {
        SaveData.SetInt(HomeScreen.GiftDayKey, 1);
        SaveData.SetInt(SaveKeys.LastResetDayOfYear, TrustedTime.Instance.Now.DayOfYear);
        SaveData.SetInt(SaveKeys.LastResetYear, TrustedTime.Instance.Now.Year);
        DailyGifts.LastClaimedDay = 1;
    }
}
