namespace Vantorix.Game;

/// <summary>The kinds of battle that have a gold task, in the order in which the tasks are shown.</summary>
public enum GoldTask
{
    Campaign,
    Endless,
    Bosses,
    Matches,
}

/// <summary>
/// The daily gold tasks. There is one for each of four kinds of battle, which counts up to 1,000 gold earned there.
/// Their sum unlocks four rewards.
/// </summary>
public static partial class DailyGoldTasks
{
    public const int MaxGoldPerKind = 1000;

    /// <summary>By <see cref="GoldTask"/>.</summary>
    static readonly string[] GoldKeysByKind = ["DTCampaign", "DTEndless", "DTBoss", "DTPVP"];
    static readonly string[] ClaimKeys = ["ClickOne", "ClickTwo", "ClickThree", "ClickFour"];

    /// <summary>One reward for each thousand gold. The last one also includes a crystal.</summary>
    public static readonly Prize[] Prizes =
    [
        new(RewardType.Gold, 500),
        new(RewardType.Gold, 1000),
        new(RewardType.Gold, 2000),
        new(RewardType.Gold, 3000),
    ];

    /// <summary>Counts the gold earned in a battle. A negative amount, such as a lost stake, changes nothing.</summary>
    public static void AddBattleGold(GoldTask task, int earned)
    {
        BeginDayIfDue();
        if (earned <= 0)
            return;
        string key = GoldKeysByKind[(int)task];
        SaveData.SetInt(key, Math.Min(MaxGoldPerKind, SaveData.GetInt(key).AddSaturated(earned)));
    }

    /// <summary>Returns the gold that counts for a task today.</summary>
    public static int GetGold(GoldTask task)
    {
        BeginDayIfDue();
        return SaveData.GetInt(GoldKeysByKind[(int)task]);
    }

    public static int GetTotalGold() => Enum.GetValues<GoldTask>().Sum(GetGold);

    /// <param name="tier">Index of the reward in <see cref="Prizes"/>.</param>
    public static bool IsClaimed(int tier) => SaveData.GetInt(ClaimKeys[tier]) == 1;

    public static bool CanClaim(int tier) => GetTotalGold() >= MaxGoldPerKind * (tier + 1) && !IsClaimed(tier);

    public static int ClaimableCount => Enumerable.Range(0, Prizes.Length).Count(CanClaim);

    /// <summary>Claims a reward. Returns null if it is not reached or was claimed before.</summary>
    public static RewardList? Claim(int tier)
    {
        if (!CanClaim(tier))
            return null;
        RewardList rewards = new();
        SaveData.SetInt(ClaimKeys[tier], 1);
        bool isDoubled =
            VipStatus.Level >= QuestManager.VipForDoubleRewards
            || GameRandom.RollChance(OperatorSettings.DoubledDailyQuestPercent);
        int factor = isDoubled ? 2 : 1;
        rewards.Grant(RewardType.Gold, factor * Prizes[tier].Amount, TransactionSource.DailyQuest);
        bool isLastTier = tier == Prizes.Length - 1;
        if (isLastTier)
        {
            TransactionSource source = isDoubled ? TransactionSource.DailyQuestX2 : TransactionSource.DailyQuest;
            rewards.Grant(RewardType.Crystal, factor, source);
        }
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogDailyTaskReward(tier + 1, rewards.BindingToken);
        AnalyticsManager.Instance.ReportDailyTaskReward(tier + 1);
        return rewards;
    }

    /// <summary>If a new day has begun, pays the unclaimed rewards of the last one and starts over.</summary>
    internal static void BeginDayIfDue()
    {
        DateTime now = TrustedTime.Instance.Now;
        int lastDay = GameCalendar.GetDayNumber(SaveData.GetInt("Year"), SaveData.GetInt("Day"));
        if (!GameCalendar.DetectNewPeriod("Gold", lastDay, GameCalendar.GetDayNumber(now)))
            return;
        // Store the day first, because Claim calls this method again.
        SaveData.SetInt("Year", now.Year);
        SaveData.SetInt("Day", now.DayOfYear);
        for (int tier = 0; tier < Prizes.Length; tier++)
            UnclaimedRewards.Add(Claim(tier));
        foreach (string key in GoldKeysByKind.Concat(ClaimKeys))
            SaveData.SetInt(key, 0);
    }
}
