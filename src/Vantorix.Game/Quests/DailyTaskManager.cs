namespace Vantorix.Game;

/// <summary>
/// The daily gold tasks: each of four kinds of battle counts up to 1,000 gold, and their sum unlocks four rewards.
/// </summary>
public static partial class DailyTaskManager
{
    public const int MaxGoldPerKind = 1000;

    static readonly string[] KindKeys = ["DTCampaign", "DTEndless", "DTBoss", "DTPVP"];
    static readonly string[] ClaimKeys = ["ClickOne", "ClickTwo", "ClickThree", "ClickFour"];

    /// <summary>Adds the gold of a battle to its kind.</summary>
    public static void UpdateData(int gCampaign, int gEndless, int gBoss, int gPVP)
    {
        BeginDay();
        int[] earned = [gCampaign, gEndless, gBoss, gPVP];
        for (int kind = 0; kind < KindKeys.Length; kind++)
        {
            if (earned[kind] > 0)
                MGEncryptedData.SetInt(
                    KindKeys[kind],
                    Math.Min(MaxGoldPerKind, MGEncryptedData.GetInt(KindKeys[kind]).AddSaturated(earned[kind]))
                );
        }
    }

    /// <summary>Returns today's gold from one kind of battle: campaign, endless, bosses or matches.</summary>
    public static int GoldOf(int kind)
    {
        BeginDay();
        return MGEncryptedData.GetInt(KindKeys[kind]);
    }

    public static int GetAllGoldMake() => Enumerable.Range(0, KindKeys.Length).Sum(GoldOf);

    /// <summary>One reward for each thousand gold. The last one also includes a crystal.</summary>
    public static readonly Prize[] Prizes =
    [
        new(TypeRewardAll.GOLD, 500),
        new(TypeRewardAll.GOLD, 1000),
        new(TypeRewardAll.GOLD, 2000),
        new(TypeRewardAll.GOLD, 3000),
    ];

    public static bool IsClaimed(int tier) => MGEncryptedData.GetInt(ClaimKeys[tier]) == 1;

    public static bool CanClaim(int tier) => GetAllGoldMake() >= MaxGoldPerKind * (tier + 1) && !IsClaimed(tier);

    public static int ClaimableCount => Enumerable.Range(0, Prizes.Length).Count(CanClaim);

    /// <summary>Claims a reward. Returns null if it is not reached or was claimed before.</summary>
    public static RewardList? Claim(int tier)
    {
        if (!CanClaim(tier))
            return null;
        RewardList rewards = new();
        MGEncryptedData.SetInt(ClaimKeys[tier], 1);
        bool isDoubled =
            ItemManager.vip >= NewQuestManager.VipForDoubleRewards || Rng.Chance(ItemManager.rate_DailyTask_X2Reward);
        int times = isDoubled ? 2 : 1;
        rewards.Grant(TypeRewardAll.GOLD, times * Prizes[tier].Amount, TransactionSource.DailyQuest);
        if (tier == Prizes.Length - 1)
            rewards.Grant(
                TypeRewardAll.CRYSTAL,
                times,
                isDoubled ? TransactionSource.DailyQuestX2 : TransactionSource.DailyQuest
            );
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimDailyTask(tier + 1, rewards.BindingToken);
        AnalyticsManager.Instance.DailyTask(tier + 1);
        return rewards;
    }

    /// <summary>If a new day has begun, pays the unclaimed rewards of the last one and starts over.</summary>
    internal static void BeginDay()
    {
        DateTime now = TrustedTime.Instance.Now;
        int lastDay = GameCalendar.DayOf(MGEncryptedData.GetInt("Year"), MGEncryptedData.GetInt("Day"));
        if (!GameCalendar.HasNewPeriodStarted("Gold", lastDay, GameCalendar.DayOf(now)))
            return;
        MGEncryptedData.SetInt("Year", now.Year);
        MGEncryptedData.SetInt("Day", now.DayOfYear);
        for (int tier = 0; tier < Prizes.Length; tier++)
            UnclaimedRewards.Add(Claim(tier));
        foreach (string key in KindKeys.Concat(ClaimKeys))
            MGEncryptedData.SetInt(key, 0);
    }
}
