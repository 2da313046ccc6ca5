using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// One rule wherever something begins anew, with a day, a week or a season: what was reached there and not taken is the player's in
/// the very moment of the turn, whenever he comes back, and at home he is told.
/// </summary>
public static class EarnedBefore
{
    const string Key = "EarnedBefore", GiftKey = "GiftWhileAway";

    /// <summary>All that turns by its own clock. Each looks at it, pays, and begins anew.</summary>
    static readonly Action[] Turns =
    [
        static () => NewQuestManager.LookAtWeek(), DailyTaskManager.BeginDay, OnlineQuestManager.BeginWeek, WeeklyQuestManager.BeginWeek, BattlePassManager.EndSeasons, NewbieEventManager.EndSevenDays,
        GiftBoxes.EndHoliday, SpendingGoals.EndAll, MiniEvents.EndAll, EventMatrix.End, SpinEvent.End, UniverseXManager.EndSeason, SurvivalJoinCost.EndDay, TodayLadder.Turn, Grateful.End,
    ];

    /// <summary>A line is id, amount, 1 for pieces, and what the player has already where crystals came instead; old lines end before that.</summary>
    static string LineOf(RewardList claimed, int i) => string.Create(CultureInfo.InvariantCulture,
        $"{claimed.Ids[i]}:{claimed.Amounts[i]}:{(claimed.Pieces.Contains(i) ? 1 : 0)}:{(int)claimed.StandsFor.GetValueOrDefault(i)}");

    /// <summary>What a feature has just granted because it begins anew.</summary>
    /// <param name="takenBack">What the new beginning empties at once: nobody reads of it.</param>
    public static void Add(RewardList? claimed, params ReadOnlySpan<TypeRewardAll> takenBack) => Add(Key, claimed, takenBack);

    /// <summary>What a day has brought while the player was not at home. It is today's, and told by that name.</summary>
    public static void AddGift(RewardList gift) => Add(GiftKey, gift);

    static void Add(string key, RewardList? claimed, params ReadOnlySpan<TypeRewardAll> takenBack)
    {
        for (int i = 0; i < (claimed?.Ids.Count ?? 0); i++)
        {
            if (takenBack.Contains((TypeRewardAll)claimed!.Ids[i]))
                continue;
            MGEncryptedData.SetString(key, $"{MGEncryptedData.GetString(key)} {LineOf(claimed, i)}");
        }
    }

    /// <summary>Not over a list that lies open: then the next time will do.</summary>
    public static void Tell()
    {
        if (!(UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen) && Take() is { } all)
            Show(all);
    }

    static void Show(RewardList all) => UIRewardAll.instance.Show(all, Say("earned_before"));

    /// <summary>Behind the list that lies open: it is the player's already, and no part of that gift.</summary>
    public static void TellNext()
    {
        if (Take() is { } all)
            UIRewardAll.instance.Next = () => Show(all);
    }

    /// <summary>Everything in one list, for who tells it with something else; none when nothing was left.</summary>
    public static RewardList? Take()
    {
        foreach (Action turn in Turns)
            turn();
        return Take(Key);
    }

    public static RewardList? TakeGift() => Take(GiftKey);

    static RewardList? Take(string key)
    {
        string[] lines = MGEncryptedData.GetString(key).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (lines.Length == 0)
            return null;
        MGEncryptedData.SetString(key, "");
        RewardList all = new();
        foreach (int[] one in lines.Select(static line => line.ToIntArray(':')))
            _ = one.ElementAtOrDefault(3) > 0 ? all.ShowInstead((TypeRewardAll)one[3], (TypeRewardAll)one[0], one[1]) : one[2] == 1 ? all.ShowPieces((TypeRewardAll)one[0], one[1]) : all.Show((TypeRewardAll)one[0], one[1]);
        MGEncryptedData.Save(false);
        return all;
    }
}
