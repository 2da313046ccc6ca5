namespace Vantorix.Game;

/// <summary>The rewards of one level of the pass.</summary>
public sealed class BattlePassLevel
{
    public Prize FreePrize = null!;
    public Prize PassPrize = null!;
}

public sealed class BattlePassTable
{
    public List<BattlePassLevel> Levels = [];
}

/// <summary>
/// The battle pass: one season a month, and one level for every 2,000 points. All keys contain the season, so a new one
/// starts from zero.
/// </summary>
public static partial class BattlePassManager
{
    public const int ExperiencePerLevel = 2000;
    const int ExperiencePerCrystal = 100;
    const int SeasonsPerYear = 12;
    const string LastSeasonKey = "PassSeason";

    static DateTime Now => TrustedTime.Instance.Now;

    public static List<BattlePassLevel> Levels => Assets.LoadShared<BattlePassTable>("Quests/BattlePass")!.Levels;

    /// <summary>Returns the number of the season. The first one was August 2022.</summary>
    public static int GetSeasonNumber() => (Now.Year - 2022) * 12 + Now.Month - 7;

    /// <summary>Returns the number of days left after today.</summary>
    public static int GetDaysLeftInSeason() => DateTime.DaysInMonth(Now.Year, Now.Month) - Now.Day;

    /// <summary>A past season while its last rewards are paid; null otherwise.</summary>
    static int? endingSeason;

    static int EndingOrCurrentSeason => endingSeason ?? GetSeasonNumber();

    static string GetSeasonKey(string name) => name + EndingOrCurrentSeason;

    public static int GetExperience() => ProtectedData.Get(GetSeasonKey(SaveKeys.BattlePassExperience));

    public static void AddExperience(int amount) =>
        ProtectedData.Set(GetSeasonKey(SaveKeys.BattlePassExperience), GetExperience().AddSaturated(amount));

    /// <summary>Returns the level, from 1 to the last one.</summary>
    public static int GetLevel() => Math.Min(Levels.Count, GetExperience() / ExperiencePerLevel + 1);

    public static int GetExperienceInLevel() => GetExperience() % ExperiencePerLevel;

    /// <summary>Whether the pass of this season was bought.</summary>
    public static bool IsPassBought() => ProtectedData.Get(GetSeasonKey(SaveKeys.BattlePassBought)) == 1;

    public static void SetPassBought(bool value) =>
        ProtectedData.Set(GetSeasonKey(SaveKeys.BattlePassBought), value ? 1 : 0);

    /// <summary>Only these keys count the levels from 0.</summary>
    static string GetClaimKey(int level, bool isPaid) =>
        GetSeasonKey(isPaid ? SaveKeys.BattlePassPaidClaimed : SaveKeys.BattlePassFreeClaimed) + (level - 1);

    /// <summary>Returns whether the reward of a level was claimed.</summary>
    public static bool IsClaimed(int level, bool isPaid) => ProtectedData.Get(GetClaimKey(level, isPaid)) == 1;

    public static bool CanClaim(int level, bool isPaid) =>
        level <= GetLevel() && !IsClaimed(level, isPaid) && (!isPaid || IsPassBought());

    public static int ClaimableCount =>
        Enumerable
            .Range(1, GetLevel())
            .Count(static level => CanClaim(level, isPaid: false) || CanClaim(level, isPaid: true));

    /// <summary>Claims the reward of a level. Returns null if there is none to claim.</summary>
    public static RewardList? Claim(int level, bool isPaid)
    {
        if (!CanClaim(level, isPaid))
            return null;
        RewardList rewards = new();
        ProtectedData.Set(GetClaimKey(level, isPaid), 1);
        BattlePassLevel content = Levels[level - 1];
        Prize prize = isPaid ? content.PassPrize : content.FreePrize;
        rewards.Grant(prize.Id, prize.Amount, TransactionSource.BattlePass);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogBattlePassReward(
                EndingOrCurrentSeason,
                level,
                isPaid ? 1 : 0,
                rewards.BindingToken
            );
        return rewards;
    }

    /// <summary>
    /// Pays the unclaimed rewards of past seasons: all since the last visit, but at least those of a year, because the
    /// stored season is too late if the clock was ahead. Claimed rewards are not paid again.
    /// </summary>
    internal static void PayPastSeasons()
    {
        int currentSeason = GetSeasonNumber();
        int lastSeason = ProtectedData.Get(LastSeasonKey);
        if (!GameCalendar.HasNewPeriodStarted(LastSeasonKey, lastSeason, currentSeason))
            return;
        ProtectedData.Set(LastSeasonKey, currentSeason);
        int firstSeason = Math.Min(lastSeason, currentSeason - SeasonsPerYear);
        for (int season = firstSeason; season < currentSeason; season++)
            PayUnclaimed(season);
    }

    static void PayUnclaimed(int season)
    {
        endingSeason = season;
        try
        {
            // Everybody has the first level, but only those who have played get its reward.
            if (GetExperience() <= 0)
                return;
            for (int level = 1; level <= GetLevel(); level++)
            {
                UnclaimedRewards.Add(Claim(level, isPaid: false));
                UnclaimedRewards.Add(Claim(level, isPaid: true));
            }
        }
        finally
        {
            endingSeason = null;
        }
    }

    /// <summary>Activates the pass that was bought for this season, and claims its first reward.</summary>
    public static RewardList? ActivateBoughtPass()
    {
        SetPassBought(true);
        return Claim(level: 1, isPaid: true);
    }

    /// <summary>Price in crystals for the rest of the current level.</summary>
    public static int SkipCrystals => (ExperiencePerLevel - GetExperienceInLevel()) / ExperiencePerCrystal;

    /// <summary>
    /// Buys the rest of the current level. Returns false if the player cannot afford it or has reached the last level.
    /// </summary>
    public static bool TryBuyLevel()
    {
        if (GetLevel() >= Levels.Count)
            return false;
        if (Purchase.TryPay(new Price(Crystals: SkipCrystals), PaymentPurpose.BattlePass) == null)
            return false;
        AddExperience(ExperiencePerLevel - GetExperienceInLevel());
        return true;
    }
}
