namespace Vantorix.Game;

/// <summary>A gift for players who return after a week or more.</summary>
public static class WelcomeBack
{
    /// <summary>
    /// Gifts by days of absence, the longest first. Each consists of a chest and one of the three amounts of gold or
    /// crystals.
    /// </summary>
    static readonly (int MinDays, int LessGold, int MoreGold, int Crystals, RewardType Chest)[] Gifts =
    [
        (30, 10000, 20000, 10, RewardType.MYTHICAL_CHEST),
        (15, 5000, 10000, 5, RewardType.EPIC_CHEST),
        (7, 2000, 5000, 2, RewardType.NORMAL_CHEST),
    ];

    /// <summary>Days since the last visit; 0 for new players. Read this before today's visit is stored.</summary>
    public static int DaysSinceLastVisit
    {
        get
        {
            int year = SaveData.GetInt(SaveKeys.LastResetYear);
            int day = SaveData.GetInt(SaveKeys.LastResetDayOfYear);
            bool isNewPlayer = year <= 0 || day <= 0;
            return isNewPlayer ? 0 : Math.Max(0, GameCalendar.Today - GameCalendar.DayOf(year, day));
        }
    }

    /// <summary>Returns the gift for an absence; empty if it was short.</summary>
    /// <param name="group">What the player still needs for ship upgrades: 0 some gold, 1 more gold, 2 none.</param>
    public static Prize[] GiftForAbsence(int daysAway, int group)
    {
        foreach ((int minDays, int lessGold, int moreGold, int crystals, RewardType chest) in Gifts)
        {
            if (daysAway < minDays)
                continue;
            Prize currency = group switch
            {
                2 => new(RewardType.CRYSTAL, crystals),
                1 => new(RewardType.GOLD, moreGold),
                _ => new(RewardType.GOLD, lessGold),
            };
            return [currency, new(chest, 1)];
        }
        return [];
    }

    /// <summary>Grants the gift. The popup of the daily gift shows it. Returns null after a short absence.</summary>
    public static RewardList? GrantGift(int daysAway)
    {
        Prize[] gift = GiftForAbsence(daysAway, PlayerSegments.GetWelcomeGiftGroup());
        if (gift.Length == 0)
            return null;
        RewardList rewards = new();
        foreach (Prize prize in gift)
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.Comeback);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogComebackReward(daysAway, rewards.BindingToken);
        SaveData.Save(false);
        AnalyticsManager.Instance.ReportReturnGift(daysAway);
        return rewards;
    }
}
