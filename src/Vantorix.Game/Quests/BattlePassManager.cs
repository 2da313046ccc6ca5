namespace Vantorix.Game;

/// <summary>The rewards of one level of the pass.</summary>
public sealed class PassLevel
{
    public Prize free = null!;
    public Prize paid = null!;
}

public sealed class SOBattleReward
{
    public List<PassLevel> levels = [];
}

/// <summary>
/// The battle pass: one season a month, and one level for every 2,000 points. All keys contain the season, so a new one
/// starts from zero.
/// </summary>
public static partial class BattlePassManager
{
    public const int ExperiencePerLevel = 2000;

    static DateTime Now => TrustedTime.Instance.Now;

    public static List<PassLevel> Levels => Assets.Data<SOBattleReward>("Quests/BattlePass")!.levels;

    /// <summary>Returns the number of the season. The first one was August 2022.</summary>
    public static int GetSeasonNumber() => (Now.Year - 2022) * 12 + Now.Month - 7;

    /// <summary>Returns the number of days left after today.</summary>
    public static int GetDaySeason() => DateTime.DaysInMonth(Now.Year, Now.Month) - Now.Day;

    /// <summary>A past season while its last rewards are paid; null otherwise.</summary>
    static int? endingSeason;

    static int Season => endingSeason ?? GetSeasonNumber();

    static string Key(string name) => name + Season;

    public static int GetBattlePassEXP() => DecodeData.Get(Key(SaveKeys.BATTLE_PASS_EXP_NEW));

    public static void AddBattlePassEXP(int value) =>
        DecodeData.Set(Key(SaveKeys.BATTLE_PASS_EXP_NEW), GetBattlePassEXP().AddSaturated(value));

    /// <summary>Returns the level, from 1 to the last one.</summary>
    public static int GetBattlePassLevel() => Math.Min(Levels.Count, GetBattlePassEXP() / ExperiencePerLevel + 1);

    public static int GetExpCurrent() => GetBattlePassEXP() % ExperiencePerLevel;

    /// <summary>Returns 1 if the pass of this season was bought.</summary>
    public static int GetBattlePassBought() => DecodeData.Get(Key(SaveKeys.BATTLE_PASS_BOUGHT_NEW));

    public static void SetBattlePassBought(int value) => DecodeData.Set(Key(SaveKeys.BATTLE_PASS_BOUGHT_NEW), value);

    static string ClaimKey(int index, bool isPaid) =>
        Key(isPaid ? SaveKeys.BATTLE_PASS_PAID_CLAIMED : SaveKeys.BATTLE_PASS_FREE_CLAIMED) + index;

    /// <summary>Returns whether a reward was claimed. Indices start at 0.</summary>
    public static bool IsClaimed(int index, bool isPaid) => DecodeData.Get(ClaimKey(index, isPaid)) == 1;

    public static bool CanClaim(int index, bool isPaid) =>
        index < GetBattlePassLevel() && !IsClaimed(index, isPaid) && (!isPaid || GetBattlePassBought() == 1);

    public static int ClaimableCount =>
        Enumerable
            .Range(0, GetBattlePassLevel())
            .Count(static index => CanClaim(index, false) || CanClaim(index, true));

    /// <summary>Claims the reward of a level. Returns null if there is none to claim.</summary>
    public static RewardList? Claim(int index, bool isPaid)
    {
        if (!CanClaim(index, isPaid))
            return null;
        RewardList rewards = new();
        DecodeData.Set(ClaimKey(index, isPaid), 1);
        Prize prize = isPaid ? Levels[index].paid : Levels[index].free;
        rewards.Grant(prize.Id, prize.Amount, TransactionSource.BattlePass);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimBattlePass(Season, index, isPaid ? 1 : 0, rewards.BindingToken);
        return rewards;
    }

    const string LastSeasonKey = "PassSeason";
    const int SeasonsPerYear = 12;

    /// <summary>
    /// Pays the unclaimed rewards of past seasons: all since the last visit, but at least those of a year, because the
    /// stored season is too late if the clock was ahead. Claimed rewards are not paid again.
    /// </summary>
    internal static void PayPastSeasons()
    {
        int season = GetSeasonNumber();
        int seen = DecodeData.Get(LastSeasonKey);
        if (!GameCalendar.HasNewPeriodStarted(LastSeasonKey, seen, season))
            return;
        DecodeData.Set(LastSeasonKey, season);
        for (int before = Math.Min(seen, season - SeasonsPerYear); before < season; before++)
            PayUnclaimed(before);
    }

    static void PayUnclaimed(int season)
    {
        endingSeason = season;
        try
        {
            for (int index = 0; GetBattlePassEXP() > 0 && index < GetBattlePassLevel(); index++)
            {
                UnclaimedRewards.Add(Claim(index, isPaid: false));
                UnclaimedRewards.Add(Claim(index, isPaid: true));
            }
        }
        finally
        {
            endingSeason = null;
        }
    }

    /// <summary>Activates the pass that was bought for this season, and claims its first reward.</summary>
    public static RewardList? Activate()
    {
        SetBattlePassBought(1);
        return Claim(0, isPaid: true);
    }

    /// <summary>Price in crystals for the rest of the current level.</summary>
    public static int CostOfSkip => (ExperiencePerLevel - GetExpCurrent()) / 100;

    /// <summary>
    /// Buys the rest of the current level. Returns false if the player cannot afford it or has reached the last level.
    /// </summary>
    public static bool TrySkip()
    {
        if (
            GetBattlePassLevel() >= Levels.Count
            || Purchase.TryPay(new Price(Crystals: CostOfSkip), PaymentPurpose.BattlePass) == null
        )
            return false;
        AddBattlePassEXP(ExperiencePerLevel - GetExpCurrent());
        return true;
    }
}
