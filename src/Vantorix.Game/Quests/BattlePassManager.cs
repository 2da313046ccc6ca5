namespace Vantorix.Game;

/// <summary>One level of the pass.</summary>
public sealed class PassLevel
{
    public Prize free = null!, paid = null!;
}

public sealed class SOBattleReward
{
    public List<PassLevel> levels = [];
}

/// <summary>The battle pass: a season a month, a level for every 2,000 points. All keys carry the season, so a new one begins by itself.</summary>
public static partial class BattlePassManager
{
    public const int ExperienceEach = 2000;

    static DateTime Now => TrustedTime.Instance.Now;

    public static List<PassLevel> Levels => Assets.Data<SOBattleReward>("Quests/BattlePass")!.levels;

    /// <summary>August 2022 was the first.</summary>
    public static int GetSeasonNumber() => (Now.Year - 2022) * 12 + Now.Month - 7;

    /// <summary>Days that follow today.</summary>
    public static int GetDaySeason() => DateTime.DaysInMonth(Now.Year, Now.Month) - Now.Day;

    /// <summary>One that is over, while its last rewards are paid.</summary>
    static int? past;

    static int Season => past ?? GetSeasonNumber();

    static string Key(string name) => name + Season;

    public static int GetBattlePassEXP() => DecodeData.Get(Key(GAMESTATE.BATTLE_PASS_EXP_NEW));

    public static void AddBattlePassEXP(int value) =>
        DecodeData.Set(Key(GAMESTATE.BATTLE_PASS_EXP_NEW), GetBattlePassEXP().AddSaturated(value));

    /// <summary>From 1 to the last.</summary>
    public static int GetBattlePassLevel() => Math.Min(Levels.Count, GetBattlePassEXP() / ExperienceEach + 1);

    public static int GetExpCurrent() => GetBattlePassEXP() % ExperienceEach;

    /// <summary>1 once this season's pass is bought.</summary>
    public static int GetBattlePassBought() => DecodeData.Get(Key(GAMESTATE.BATTLE_PASS_BOUGHT_NEW));

    public static void SetBattlePassBought(int value) => DecodeData.Set(Key(GAMESTATE.BATTLE_PASS_BOUGHT_NEW), value);

    static string ClaimKey(int index, bool isPaid) => Key(isPaid ? GAMESTATE.BATTLE_PASS_PAID_CLAIMED : GAMESTATE.BATTLE_PASS_FREE_CLAIMED) + index;

    /// <summary>Indices count from 0.</summary>
    public static bool IsClaimed(int index, bool isPaid) => DecodeData.Get(ClaimKey(index, isPaid)) == 1;

    public static bool CanClaim(int index, bool isPaid) => index < GetBattlePassLevel() && !IsClaimed(index, isPaid) && (!isPaid || GetBattlePassBought() == 1);

    public static int Waiting => Enumerable.Range(0, GetBattlePassLevel()).Count(static index => CanClaim(index, false) || CanClaim(index, true));

    /// <summary>Pays a reached level; nothing where there is none to claim.</summary>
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

    const string SeenKey = "PassSeason";
    const int SeasonsOfYear = 12;

    /// <summary>All since the last visit, and those of a year: a clock that ran ahead may have noted a later one. What was paid stays paid.</summary>
    internal static void EndSeasons()
    {
        int season = GetSeasonNumber(), seen = DecodeData.Get(SeenKey);
        if (!DayMark.HasTurned(SeenKey, seen, season))
            return;
        DecodeData.Set(SeenKey, season);
        for (int before = Math.Min(seen, season - SeasonsOfYear); before < season; before++)
            PayWhatWaits(before);
    }

    static void PayWhatWaits(int season)
    {
        past = season;
        try
        {
            for (int index = 0; GetBattlePassEXP() > 0 && index < GetBattlePassLevel(); index++)
            {
                EarnedBefore.Add(Claim(index, isPaid: false));
                EarnedBefore.Add(Claim(index, isPaid: true));
            }
        }
        finally
        {
            past = null;
        }
    }

    /// <summary>This season's pass was paid for. It comes with the first of its rewards.</summary>
    public static RewardList? Activate()
    {
        SetBattlePassBought(1);
        return Claim(0, isPaid: true);
    }

    /// <summary>In crystals: the rest of the level that is being played.</summary>
    public static int CostOfSkip => (ExperienceEach - GetExpCurrent()) / 100;

    /// <summary>Buys that rest; false without the crystals for it.</summary>
    public static bool TrySkip()
    {
        if (GetBattlePassLevel() >= Levels.Count || Purchase.TryPay(new Price(Crystals: CostOfSkip), Spending.BattlePass) == null)
            return false;
        AddBattlePassEXP(ExperienceEach - GetExpCurrent());
        return true;
    }
}
