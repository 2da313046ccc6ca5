namespace Vantorix.Game;

/// <summary>
/// The daily gold tasks: each of four kinds of battle counts up to 1,000 gold, and their sum unlocks four rewards.
/// </summary>
public static partial class DailyGoldTasks
{
    public const int MaxGoldPerKind = 1000;

    static readonly string[] GoldKeysByKind = ["DTCampaign", "DTEndless", "DTBoss", "DTPVP"];
    static readonly string[] ClaimKeys = ["ClickOne", "ClickTwo", "ClickThree", "ClickFour"];

    /// <summary>One reward for each thousand gold. The last one also includes a crystal.</summary>
    public static readonly Prize[] Prizes =
    [
        new(RewardType.GOLD, 500),
        new(RewardType.GOLD, 1000),
        new(RewardType.GOLD, 2000),
        new(RewardType.GOLD, 3000),
    ];

    /// <summary>Adds the gold of a battle to its kind.</summary>
    public static void AddBattleGold(int campaign, int endless, int boss, int match)
    {
        BeginDay();
        int[] earned = [campaign, endless, boss, match];
        for (int kind = 0; kind < GoldKeysByKind.Length; kind++)
        {
            if (earned[kind] <= 0)
                continue;
            int gold = SaveData.GetInt(GoldKeysByKind[kind]).AddSaturated(earned[kind]);
            SaveData.SetInt(GoldKeysByKind[kind], Math.Min(MaxGoldPerKind, gold));
        }
    }

    /// <summary>Returns today's gold from one kind of battle: campaign, endless, bosses or matches.</summary>
    public static int GoldOf(int kind)
    {
        BeginDay();
        return SaveData.GetInt(GoldKeysByKind[kind]);
    }

    public static int GetTotalGold() => Enumerable.Range(0, GoldKeysByKind.Length).Sum(GoldOf);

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
            || GameRandom.Chance(OperatorSettings.DoubledDailyQuestPercent);
        int factor = isDoubled ? 2 : 1;
        rewards.Grant(RewardType.GOLD, factor * Prizes[tier].Amount, TransactionSource.DailyQuest);
        bool isLastTier = tier == Prizes.Length - 1;
        if (isLastTier)
        {
            TransactionSource source = isDoubled ? TransactionSource.DailyQuestX2 : TransactionSource.DailyQuest;
            rewards.Grant(RewardType.CRYSTAL, factor, source);
        }
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogDailyTaskReward(tier + 1, rewards.BindingToken);
        AnalyticsManager.Instance.ReportDailyTaskReward(tier + 1);
        return rewards;
    }

    /// <summary>If a new day has begun, pays the unclaimed rewards of the last one and starts over.</summary>
    internal static void BeginDay()
    {
        DateTime now = TrustedTime.Instance.Now;
        int lastDay = GameCalendar.DayOf(SaveData.GetInt("Year"), SaveData.GetInt("Day"));
        if (!GameCalendar.HasNewPeriodStarted("Gold", lastDay, GameCalendar.DayOf(now)))
            return;
        SaveData.SetInt("Year", now.Year);
        SaveData.SetInt("Day", now.DayOfYear);
        for (int tier = 0; tier < Prizes.Length; tier++)
            UnclaimedRewards.Add(Claim(tier));
        foreach (string key in GoldKeysByKind.Concat(ClaimKeys))
            SaveData.SetInt(key, 0);
    }
}
