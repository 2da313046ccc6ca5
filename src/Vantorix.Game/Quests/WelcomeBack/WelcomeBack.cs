namespace Vantorix.Game;

/// <summary>What a returning player gets besides the chest, depending on the ships.</summary>
public enum WelcomeCurrency
{
    LessGold,
    MoreGold,

    /// <summary>For players who need no more gold for their ships.</summary>
    Crystals,
}

/// <summary>A gift for players who return after a week or more.</summary>
public static class WelcomeBack
{
    /// <summary>A gift consists of a chest and one of the three amounts of gold or crystals.</summary>
    sealed record Gift(int MinDaysAway, RewardType Chest, int LessGold, int MoreGold, int Crystals);

    /// <summary>The gift for the longest absence comes first.</summary>
    static readonly Gift[] Gifts =
    [
        new(MinDaysAway: 30, RewardType.MythicalChest, LessGold: 10000, MoreGold: 20000, Crystals: 10),
        new(MinDaysAway: 15, RewardType.EpicChest, LessGold: 5000, MoreGold: 10000, Crystals: 5),
        new(MinDaysAway: 7, RewardType.NormalChest, LessGold: 2000, MoreGold: 5000, Crystals: 2),
    ];

    /// <summary>Days since the last visit; 0 for new players. Read this before today's visit is stored.</summary>
    public static int DaysSinceLastVisit
    {
        get
        {
            int year = SaveData.GetInt(SaveKeys.LastResetYear);
            int day = SaveData.GetInt(SaveKeys.LastResetDayOfYear);
            bool isNewPlayer = year <= 0 || day <= 0;
            return isNewPlayer ? 0 : Math.Max(0, GameCalendar.Today - GameCalendar.GetDayNumber(year, day));
        }
    }

    /// <summary>Returns the gift for an absence; empty if it was short.</summary>
    public static Prize[] GetGiftPrizes(int daysAway, WelcomeCurrency currency)
    {
        Gift? gift = Array.Find(Gifts, gift => daysAway >= gift.MinDaysAway);
        if (gift == null)
            return [];
        Prize money = currency switch
        {
            WelcomeCurrency.Crystals => new(RewardType.Crystal, gift.Crystals),
            WelcomeCurrency.MoreGold => new(RewardType.Gold, gift.MoreGold),
            _ => new(RewardType.Gold, gift.LessGold),
        };
        return [money, new(gift.Chest, 1)];
    }

    /// <summary>Grants the gift. The popup of the daily gift shows it. Returns null after a short absence.</summary>
    public static RewardList? GrantGift(int daysAway)
    {
        Prize[] gift = GetGiftPrizes(daysAway, PlayerSegments.ChooseWelcomeCurrency());
        if (gift.Length == 0)
            return null;
        RewardList rewards = new();
        foreach (Prize prize in gift)
            rewards.Grant(prize.Id, prize.Amount, TransactionSource.Comeback);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogComebackReward(daysAway, rewards.BindingToken);
        SaveData.Save();
        AnalyticsManager.Instance.ReportReturnGift(daysAway);
        return rewards;
    }
}
