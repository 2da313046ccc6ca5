using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Grants free rewards: gifts for pressing a button, with a pause after each. Some older names call them videos, but
/// there is nothing to watch.
/// </summary>
public partial class FreeRewards : PersistentSingleton<FreeRewards>
{
    /// <summary>Switches off free rewards. Only tests do this.</summary>
    public static bool IsDisabled;

    public static bool AreEnabled() => !IsDisabled;

    /// <summary>Grants a free reward and counts it everywhere. If they are switched off, a message says so.</summary>
    /// <param name="routine">Grants the reward itself. It may take some time, for example to show an animation.</param>
    /// <param name="gifts">How many rewards it grants at once. Quests count each of them.</param>
    public static void GrantIfEnabled(IEnumerator routine, FreeRewardPlace place, int gifts = 1)
    {
        AnalyticsManager.Instance.FreeRewards.ReportClick(place);
        if (AreEnabled())
            Instance.Grant(routine, place, gifts);
        else
            ConfirmPopup.Instance.Show(Localize("free_reward_unavailable"));
    }

    /// <param name="grant">Grants the reward itself.</param>
    /// <inheritdoc cref="GrantIfEnabled(IEnumerator, FreeRewardPlace, int)"/>
    public static void GrantIfEnabled(Action grant, FreeRewardPlace place, int gifts = 1)
    {
        GrantIfEnabled(RunOnce(), place, gifts);

        IEnumerator RunOnce()
        {
            grant();
            yield break;
        }
    }

    /// <summary>
    /// Counts free rewards for the quests that ask for them. The methods above do this by themselves, so call it only
    /// for rewards that are granted in another way.
    /// </summary>
    public static void CountForQuests(int gifts = 1)
    {
        QuestManager.Instance.AddDailyQuestProgress(DailyQuest.TakeFreeReward, gifts);
        MilestoneRewards.AddQuestProgress(SevenDaysQuestKind.ClaimFreeReward, gifts);
    }

    void Grant(IEnumerator routine, FreeRewardPlace place, int gifts)
    {
        CountForQuests(gifts);
        AnalyticsManager.Instance.FreeRewards.ReportTaken(place);
        PlayStatistics.Instance.CountFreeReward();
        FreeRewardCounters.CountOpened();
        FreeRewardCounters.CountTaken();
        StartRoutine(routine);
    }
}
