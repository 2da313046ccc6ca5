using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Grants rewards that are free from time to time. Some older names call them videos, but there is nothing to watch.
/// </summary>
public partial class FreeRewards : PersistentSingleton<FreeRewards>
{
    /// <summary>Developer option that disables free rewards.</summary>
    public static bool IsDisabled;

    public static bool AreEnabled() => !IsDisabled;

    /// <param name="routine">Grants the reward.</param>
    /// <param name="gifts">Number of rewards granted at once. Quests count each of them.</param>
    public static void GrantIfEnabled(IEnumerator routine, FreeRewardPlace placement, int gifts = 1)
    {
        AnalyticsManager.Instance.ReportFreeRewardClick(placement);
        if (AreEnabled())
            Instance.Grant(routine, placement, gifts);
        else
            ConfirmPopup.Instance.Show(Localize("msg_video_invalid"));
    }

    /// <summary>
    /// Counts free rewards for the quests that ask for them. Call this only for rewards that are granted without
    /// <see cref="GrantIfEnabled"/>.
    /// </summary>
    public static void CountForQuests(int gifts = 1)
    {
        QuestManager.Instance.AddDailyQuestProgress(QuestManager.TakeFreeReward, gifts);
        NewbieEvents.AddQuestProgress(NewbieQuest.Watch_Video, gifts);
    }

    void Grant(IEnumerator routine, FreeRewardPlace placement, int gifts)
    {
        CountForQuests(gifts);
        AnalyticsManager.Instance.ReportFreeRewardEnd();
        AnalyticsManager.Instance.ReportFreeRewardTaken(placement);
        PlayStatistics.Instance.CountFreeReward();
        FreeRewardCounters.CountOpened();
        FreeRewardCounters.CountTaken();
        StartRoutine(routine);
    }
}
