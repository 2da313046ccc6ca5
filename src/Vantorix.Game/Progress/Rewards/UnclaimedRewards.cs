using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Handles rewards that were earned but not claimed before a day, week or season ended. They are granted as soon as the
/// new period begins, whenever the player comes back, and the home screen then shows them.
/// </summary>
public static class UnclaimedRewards
{
    const string Key = "EarnedBefore";
    const string GiftKey = "GiftWhileAway";

    /// <summary>
    /// Everything that resets on its own schedule. Each entry checks whether its period has ended, pays what was
    /// earned, and starts the next one.
    /// </summary>
    static readonly Action[] PeriodResets =
    [
        static () => NewQuestManager.ActivateCurrentWeek(),
        DailyTaskManager.BeginDay,
        OnlineQuestManager.BeginWeek,
        WeeklyQuestManager.BeginWeek,
        BattlePassManager.PayPastSeasons,
        NewbieEventManager.EndSevenDays,
        GiftBoxes.EndHoliday,
        SpendingGoals.EndAll,
        MiniEvents.EndAll,
        EventMatrix.End,
        SpinEvent.End,
        UniverseXManager.EndSeason,
        SurvivalJoinCost.EndDay,
        DailyTrack.BeginDay,
        Grateful.End,
    ];

    /// <summary>
    /// Format: id, amount, 1 for pieces, and the item that the player already owned if crystals replaced it. Older
    /// entries lack the last field.
    /// </summary>
    static string FormatEntry(RewardList claimed, int i) =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"{claimed.Ids[i]}:{claimed.Amounts[i]}:{(claimed.Pieces.Contains(i) ? 1 : 0)}:{(int)claimed.ReplacedItems.GetValueOrDefault(i)}"
        );

    /// <summary>Records the rewards that a feature has just granted because of its reset.</summary>
    /// <param name="takenBack">Items that the reset takes away again at once, so they are not shown.</param>
    public static void Add(RewardList? claimed, params ReadOnlySpan<TypeRewardAll> takenBack) =>
        Add(Key, claimed, takenBack);

    /// <summary>
    /// Records the day's gift if it came while the player was not on the home screen. It is shown later as today's
    /// gift, not as an earlier reward.
    /// </summary>
    public static void AddGift(RewardList gift) => Add(GiftKey, gift);

    static void Add(string key, RewardList? claimed, params ReadOnlySpan<TypeRewardAll> takenBack)
    {
        for (int i = 0; i < (claimed?.Ids.Count ?? 0); i++)
        {
            if (takenBack.Contains((TypeRewardAll)claimed!.Ids[i]))
                continue;
            MGEncryptedData.SetString(key, $"{MGEncryptedData.GetString(key)} {FormatEntry(claimed, i)}");
        }
    }

    /// <summary>Shows the recorded rewards. If a reward list is already open, they wait for the next call.</summary>
    public static void ShowRecorded()
    {
        if (!(UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen) && Take() is { } rewards)
            Show(rewards);
    }

    static void Show(RewardList rewards) => UIRewardAll.instance.Show(rewards, Localize("earned_before"));

    /// <summary>Shows the recorded rewards after the open reward list, because they are not part of it.</summary>
    public static void ShowAfterOpenList()
    {
        if (Take() is { } rewards)
            UIRewardAll.instance.Next = () => Show(rewards);
    }

    /// <summary>
    /// Returns all recorded rewards in one list, for callers that show them in their own way; null if there are none.
    /// </summary>
    public static RewardList? Take()
    {
        foreach (Action reset in PeriodResets)
            reset();
        return Take(Key);
    }

    public static RewardList? TakeGift() => Take(GiftKey);

    static RewardList? Take(string key)
    {
        string[] lines = MGEncryptedData.GetString(key).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (lines.Length == 0)
            return null;
        MGEncryptedData.SetString(key, "");
        RewardList rewards = new();
        foreach (int[] fields in lines.Select(static line => line.ToIntArray(':')))
        {
            TypeRewardAll id = (TypeRewardAll)fields[0];
            int amount = fields[1];
            bool isPiece = fields[2] == 1;
            int replacedItem = fields.ElementAtOrDefault(3);
            if (replacedItem > 0)
                rewards.ShowReplacement((TypeRewardAll)replacedItem, id, amount);
            else if (isPiece)
                rewards.ShowPieces(id, amount);
            else
                rewards.Show(id, amount);
        }
        MGEncryptedData.Save(false);
        return rewards;
    }
}
