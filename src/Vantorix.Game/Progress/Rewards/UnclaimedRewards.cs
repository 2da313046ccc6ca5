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

    /// <summary>Whether there are rewards that the player has not seen yet.</summary>
    public static bool HasRecorded => !string.IsNullOrWhiteSpace(SaveData.GetString(Key));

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
        foreach (RewardEntry entry in claimed.Entries)
        {
            if (!takenBack.Contains(entry.Id))
                SaveData.SetString(key, $"{SaveData.GetString(key)} {FormatEntry(entry)}");
        }
    }

    /// <summary>
    /// Returns four numbers, separated by colons: id, amount, 1 for pieces, and the replaced item. The last is 0 unless
    /// these are crystals for an item that the player already owned. Entries of older versions lack it.
    /// </summary>
    static string FormatEntry(RewardEntry entry)
    {
        int isPiece = entry.IsPiece ? 1 : 0;
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{(int)entry.Id}:{entry.Amount}:{isPiece}:{(int)entry.ReplacedItem}"
        );
    }

    static RewardEntry ParseEntry(string text)
    {
        int[] fields = text.ParseInts(':');
        return new RewardEntry((RewardType)fields[0], fields[1])
        {
            IsPiece = fields[2] == 1,
            ReplacedItem = (RewardType)fields.ElementAtOrDefault(3),
        };
    }

    /// <summary>Shows the recorded rewards. If a reward list is already open, they wait for the next call.</summary>
    public static void ShowRecorded()
    {
        bool isListOpen = RewardPopup.HasInstance && RewardPopup.Instance.IsOpen;
        if (!isListOpen && EndPeriodsAndTake() is { } rewards)
            Show(rewards);
    }

    static void Show(RewardList rewards) => RewardPopup.Instance.Show(rewards, Localize("reward_earned_before"));

    /// <summary>Shows the recorded rewards after the open reward list, because they are not part of it.</summary>
    public static void ShowAfterOpenList()
    {
        if (EndPeriodsAndTake() is { } rewards)
            RewardPopup.Instance.ShowListAfterClaim = () => Show(rewards);
    }

    /// <summary>
    /// Ends the periods that are over by now, which grants and records what was earned in them. Then returns all
    /// recorded rewards in one list, for callers that show them in their own way; null if there are none.
    /// </summary>
    public static RewardList? EndPeriodsAndTake()
    {
        EndPastPeriods();
        return TakeEntries(Key);
    }

    /// <summary>
    /// Calls everything that resets on its own schedule. Each call checks whether its period has ended, pays what was
    /// earned, and starts the next one.
    /// </summary>
    static void EndPastPeriods()
    {
        QuestManager.ActivateCurrentWeek();
        DailyGoldTasks.BeginDayIfDue();
        MissionTrack.BeginWeekIfDue();
        WeeklyHunt.BeginWeekIfDue();
        BattlePassManager.PayPastSeasons();
        MilestoneRewards.EndSevenDays();
        GiftBoxes.PayLeftoversAfterHoliday();
        SpendingGoals.PayPastRuns();
        MiniEvents.PayPastRuns();
        EventPrizeBoard.PayPastStages();
        WheelEvent.PayPastSeason();
        UniverseXManager.PayPastSeason();
        SurvivalPricing.BeginDayIfDue();
        DailyMatchRewards.BeginDayIfDue();
        ThankYouGifts.PayLeftoversAfterEnd();
    }

    public static RewardList? TakeDailyGift() => TakeEntries(DailyGiftKey);

    /// <summary>Returns the rewards that are recorded under a key, and clears the record.</summary>
    static RewardList? TakeEntries(string key)
    {
        string[] entries = SaveData.GetString(key).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (entries.Length == 0)
            return null;
        SaveData.SetString(key, "");
        RewardList rewards = new();
        foreach (string entry in entries)
            rewards.AddGranted(ParseEntry(entry));
        SaveData.Save();
        return rewards;
    }
}
