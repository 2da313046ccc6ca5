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
/// The battle pass: one season a month, and one level for every 2,000 points. Each level has a free reward, and one for
/// players who have bought the pass.
/// </summary>
public static class BattlePassManager
{
    public const int ExperiencePerLevel = 2000;
    const int ExperiencePerCrystal = 100;
    const int SeasonsPerYear = 12;
    const string LastSeasonKey = "PassSeason";

    static DateTime Now => TrustedTime.Instance.Now;

    public static List<BattlePassLevel> Levels => Assets.LoadShared<BattlePassTable>("Quests/BattlePass")!.Levels;

    /// <summary>Returns the number of the season. The first one was August 2022.</summary>
    public static int GetSeasonNumber() => (Now.Year - 2022) * 12 + Now.Month - 7;

    static BattlePassSeason CurrentSeason => new(GetSeasonNumber());

    /// <summary>Returns the number of days left after today.</summary>
    public static int GetDaysLeftInSeason() => DateTime.DaysInMonth(Now.Year, Now.Month) - Now.Day;

    public static int GetExperience() => CurrentSeason.Experience;

    public static void AddExperience(int amount)
    {
        BattlePassSeason season = CurrentSeason;
        season.Experience = season.Experience.AddSaturated(amount);
    }

    /// <summary>Returns the level, from 1 to the last one.</summary>
    public static int GetLevel() => CurrentSeason.Level;

    public static int GetExperienceInLevel() => GetExperience() % ExperiencePerLevel;

    /// <summary>Whether the pass of this season was bought.</summary>
    public static bool IsPassBought() => CurrentSeason.IsPassBought;

    public static void SetPassBought(bool value)
    {
        BattlePassSeason season = CurrentSeason;
        season.IsPassBought = value;
    }

    /// <summary>Returns whether the reward of a level was claimed.</summary>
    public static bool IsClaimed(int level, bool isPassReward) => CurrentSeason.IsClaimed(level, isPassReward);

    public static bool CanClaim(int level, bool isPassReward) => CurrentSeason.CanClaim(level, isPassReward);

    public static int ClaimableCount =>
        Enumerable
            .Range(1, GetLevel())
            .Count(static level => CanClaim(level, isPassReward: false) || CanClaim(level, isPassReward: true));

    /// <summary>Claims the reward of a level. Returns null if there is none to claim.</summary>
    public static RewardList? Claim(int level, bool isPassReward) => CurrentSeason.Claim(level, isPassReward);

    /// <summary>
    /// When a new season has begun, pays the unclaimed rewards of all seasons since the last visit. It checks at least
    /// the last twelve. Otherwise, it would leave some out if the clock was ahead at the last visit, and the stored
    /// season is therefore too late.
    /// </summary>
    internal static void PayPastSeasons()
    {
        int currentSeason = GetSeasonNumber();
        int lastSeason = ProtectedData.Get(LastSeasonKey);
        if (!GameCalendar.DetectNewPeriod(LastSeasonKey, lastSeason, currentSeason))
            return;
        ProtectedData.Set(LastSeasonKey, currentSeason);
        int firstSeason = Math.Min(lastSeason, currentSeason - SeasonsPerYear);
        for (int season = firstSeason; season < currentSeason; season++)
            new BattlePassSeason(season).PayUnclaimed();
    }

    /// <summary>Activates the pass that was bought for this season, and claims its first reward.</summary>
    public static RewardList? ActivateBoughtPass()
    {
        SetPassBought(true);
        return Claim(level: 1, isPassReward: true);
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
