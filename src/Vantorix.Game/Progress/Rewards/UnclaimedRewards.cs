using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Rewards that were earned but not claimed before a day, week or season ended. When the player comes back in a new
/// period, they are granted at once and recorded here. The home screen then shows them.
/// </summary>
public static class UnclaimedRewards
{
    /// <summary>The recorded rewards, separated by spaces. <see cref="FormatEntry"/> explains the format.</summary>
    const string Key = "EarnedBefore";
    const string DailyGiftKey = "GiftWhileAway";

    /// <summary>Records the rewards that a feature has just granted because of its reset.</summary>
    /// <param name="takenBack">Items that the reset takes away again at once, so they are not shown.</param>
    public static void Add(RewardList? claimed, params ReadOnlySpan<RewardType> takenBack) =>
        Add(Key, claimed, takenBack);

    /// <summary>
    /// Records the day's gift if it came while the player was not on the home screen. It is shown later as today's
    /// gift, not as an earlier reward.
    /// </summary>
    public static void AddDailyGift(RewardList rewards) => Add(DailyGiftKey, rewards);

    static void Add(string key, RewardList? claimed, params ReadOnlySpan<RewardType> takenBack)
    {
        if (claimed == null)
            return;
        for (int i = 0; i < claimed.Ids.Count; i++)
        {
            if (!takenBack.Contains((RewardType)claimed.Ids[i]))
                SaveData.SetString(key, $"{SaveData.GetString(key)} {FormatEntry(claimed, i)}");
        }
    }

    /// <summary>
    /// Returns four numbers, separated by colons: id, amount, 1 for pieces, and the replaced item. The last is 0 unless
    /// these are crystals for an item that the player already owned. Entries of older versions lack it.
    /// </summary>
    static string FormatEntry(RewardList claimed, int index)
    {
        int isPiece = claimed.PieceIndices.Contains(index) ? 1 : 0;
        int replacedItem = (int)claimed.ReplacedItemsByIndex.GetValueOrDefault(index);
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{claimed.Ids[index]}:{claimed.Amounts[index]}:{isPiece}:{replacedItem}"
        );
    }

    /// <summary>Shows the recorded rewards. If a reward list is already open, they wait for the next call.</summary>
    public static void ShowRecorded()
    {
        bool isListOpen = RewardPopup.HasInstance && RewardPopup.Instance.IsOpen;
        if (!isListOpen && Take() is { } rewards)
            Show(rewards);
    }

    static void Show(RewardList rewards) => RewardPopup.Instance.Show(rewards, Localize("earned_before"));

    /// <summary>Shows the recorded rewards after the open reward list, because they are not part of it.</summary>
    public static void ShowAfterOpenList()
    {
        if (Take() is { } rewards)
            RewardPopup.Instance.ShowNextList = () => Show(rewards);
    }

    /// <summary>
    /// Returns all recorded rewards in one list, for callers that show them in their own way; null if there are none.
    /// Before that, it grants and records what has been earned in periods that are over by now.
    /// </summary>
    public static RewardList? Take()
    {
        EndPastPeriods();
        return Take(Key);
    }

    /// <summary>
    /// Calls everything that resets on its own schedule. Each call checks whether its period has ended, pays what was
    /// earned, and starts the next one.
    /// </summary>
    static void EndPastPeriods()
    {
        QuestManager.ActivateCurrentWeek();
        DailyGoldTasks.BeginDayIfDue();
        MissionTrack.BeginWeek();
        WeeklyHunt.BeginWeek();
        BattlePassManager.PayPastSeasons();
        MilestoneRewards.EndSevenDays();
        GiftBoxes.PayLeftoversAfterHoliday();
        SpendingGoals.PayPastRuns();
        MiniEvents.PayPastRuns();
        EventPrizeBoard.PayPastStages();
        WheelEvent.ClosePastSeason();
        UniverseXManager.EndOldSeason();
        SurvivalPricing.EndDayIfOver();
        DailyMatchRewards.BeginDay();
        ThankYouGifts.GrantUnclaimedAfterEnd();
    }

    public static RewardList? TakeDailyGift() => Take(DailyGiftKey);

    static RewardList? Take(string key)
    {
        string[] lines = SaveData.GetString(key).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (lines.Length == 0)
            return null;
        SaveData.SetString(key, "");
        RewardList rewards = new();
        foreach (int[] fields in lines.Select(static line => line.ParseInts(':')))
        {
            RewardType id = (RewardType)fields[0];
            int amount = fields[1];
            bool isPiece = fields[2] == 1;
            int replacedItem = fields.ElementAtOrDefault(3);
            if (replacedItem > 0)
                rewards.AddGrantedReplacement((RewardType)replacedItem, id, amount);
            else if (isPiece)
                rewards.AddGrantedPieces(id, amount);
            else
                rewards.AddGranted(id, amount);
        }
        SaveData.Save();
        return rewards;
    }
}
