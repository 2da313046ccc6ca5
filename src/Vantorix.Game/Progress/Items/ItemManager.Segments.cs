using System.Globalization;

namespace Vantorix.Game;

// What kind of player this is: offers and difficulty ask for it.
public partial class ItemManager
{
    const int JudgedLevels = 5;

    // Tries that a first win usually takes, by level, and the bands around it.
    public static float[] first_win_level = new float[SyncDataUtil.MAX_LEVEL], first_win_level_min = new float[SyncDataUtil.MAX_LEVEL],
        first_win_level_min2 = new float[SyncDataUtil.MAX_LEVEL], first_win_level_max = new float[SyncDataUtil.MAX_LEVEL],
        first_win_level_max2 = new float[SyncDataUtil.MAX_LEVEL];

    public static float first_win_rate_min = 0.2f, first_win_rate_min2 = 0.6f, first_win_rate_max = 0.9f, first_win_rate_max2 = 1.2f;
    public static string gold_earned_today = "5000,10000,30000,50000", crystal_earned_today = "0,2,6,20", stone_earned_today = "0,2,6,10";
    public static readonly int[] userGoldEarnedToday = [5000, 10000, 30000, 50000];
    public static UserSkill userSkill;

    public static int GetGoldEarnedToday() => Coded("GoldEarnedTodayNew");
    public static void SetGoldEarnedToday(int value) => Code("GoldEarnedTodayNew", Added(GetGoldEarnedToday(), value));
    public static int GetCrystalEarnedToday() => Coded("CrystalEarnedTodayNew");
    public static void SetCrystalEarnedToday(int value) => Code("CrystalEarnedTodayNew", value == -1 ? 0 : GetCrystalEarnedToday().AddSaturated(value));

    public static int GetCountVideoShow() => Coded("UserCountVideoShow");
    public static void SetCountVideoShow() => Code("UserCountVideoShow", GetCountVideoShow() + 1);
    public static int GetCountVideoWatched(int offer) => Coded("UserCountVideoWatched" + offer);
    public static void SetCountVideoWatched(int offer, int value) => Code("UserCountVideoWatched" + offer, value);

    /// <summary>How many of the five levels before that one were won with tries that pass the test.</summary>
    static int Judge(int before, Func<int, int, bool> test)
    {
        int count = 0;
        for (int level = before - JudgedLevels; level < before; level++)
        {
            int tries = GetFirstWinLevel(level);
            if (tries != -1 && level >= 0 && level < first_win_level.Length && test(level, tries))
                count++;
        }
        return count;
    }

    public static string GetUserSkillLevel()
    {
        int level = CampaignLevel(0);
        if (level < JudgedLevels)
            return "New_Normal";
        (userSkill, string name) =
            Judge(level, (l, t) => first_win_level_min[l] > t) > 2 ? (UserSkill.EXPERT_2, "New_Expert 2")
            : Judge(level, (l, t) => first_win_level_min2[l] > t) > 2 ? (UserSkill.EXPERT_1, "New_Expert 1")
            : Judge(level, (l, t) => first_win_level_max2[l] < t) > 3 ? (UserSkill.NOVICE_2, "New_Novice 2")
            : Judge(level, (l, t) => first_win_level_max[l] < t) > 3 ? (UserSkill.NOVICE_1, "New_Novice 1")
            : (UserSkill.NORMAL, "New_Normal");
        return name;
    }

    public static UserSkill GetUserSkillLevel(int levelCheck) =>
        levelCheck < JudgedLevels ? UserSkill.NORMAL
        : Judge(levelCheck, (l, t) => first_win_level_min[l] > t) > 3 ? UserSkill.EXPERT_2
        : Judge(levelCheck, (l, t) => first_win_level_min2[l] > t && t >= first_win_level_min[l]) > 3 ? UserSkill.EXPERT_1
        : Judge(levelCheck, (l, t) => first_win_level_max2[l] < t) > 3 ? UserSkill.NOVICE_2
        : Judge(levelCheck, (l, t) => first_win_level_max[l] < t && t <= first_win_level_max2[l]) < 4 ? UserSkill.NORMAL
        : UserSkill.NOVICE_1;

    public static string GetUserGoldEarnedToday() =>
        CareFor(GetGoldEarnedToday(), gold_earned_today = FBRemoteConfigManager.Instance.GetStringValue(RemoteConfigKey.gold_earned_today), userGoldEarnedToday);

    public static string GetUserCrystalEarnedToday() =>
        CareFor(GetCrystalEarnedToday(), crystal_earned_today = FBRemoteConfigManager.Instance.GetStringValue(RemoteConfigKey.crystal_earned_today), [0, 2, 6, 20]);

    public static string GetUserStoneEarnedToday() =>
        CareFor(GetStoneEarnedToday(), stone_earned_today = FBRemoteConfigManager.Instance.GetStringValue(RemoteConfigKey.stone_earned_today), [0, 2, 6, 10]);

    /// <summary>Four bands as text; a number that can not be read gives way to the usual one.</summary>
    static string CareFor(int earned, string bands, int[] usual)
    {
        string[] parts = bands.Split(',');
        int Band(int i) => i < parts.Length && int.TryParse(parts[i], CultureInfo.InvariantCulture, out int band) ? band : usual[i];
        return earned <= Band(0) ? "Dont Care 2" : earned <= Band(1) ? "Dont Care 1" : earned <= Band(2) ? "Normal" : earned > Band(3) ? "Care 2" : "Care 1";
    }

    public static string GetStateUserCareVideo()
    {
        int shown = GetCountVideoShow();
        if (shown <= 9)
            return "Normal";
        int percent = 10 * Enumerable.Range(shown - 10, 10).Count(offer => GetCountVideoWatched(offer) == 1);
        return percent < care_video_min ? "Dont Care 1" : percent <= care_video_min2 ? "Dont Care 2"
            : percent >= care_video_max2 ? "Care 2" : percent >= care_video_max ? "Care 1" : "Normal";
    }

    /// <summary>1 to 4, by VIP level and campaign level.</summary>
    public static int GetGroupUserInapp()
    {
        int level = CampaignLevel(), vipLevel = Coded("VipDC");
        return vipLevel == 0 && level < 51 ? 1 : vipLevel < 3 ? 2 : vipLevel > 5 || level > 120 ? 4 : 3;
    }

    public static int GetGroupNeedGoldCrystal()
    {
        int ship = 10;
        while (ship > 0 && !OwnsShip(ship))
            ship--;
        int limit = Coded("LimitPowerDC2" + ship), power = Coded("PowerUpShipDC2" + ship);
        if (ship <= 7 && (limit < SyncDataUtil.LIMIT_POWER || power < SyncDataUtil.POWER))
            return 0;
        return ship is 8 or 9 && (limit < SyncDataUtil.LIMIT_POWER || power < SyncDataUtil.POWER) ? 1 : 2;
    }

    /// <summary>The crystals asked for the gold that is missing.</summary>
    public static int GetCrystalFromGold(int cost)
    {
        int missing = cost - Coded("GoldDC");
        return missing switch
        {
            < 2000 => 1,
            < 11000 => missing / 1000,
            < 15000 => 10,
            < 200000 => Math.Min(100, (int)(missing / 15000f * 10)),
            _ => (int)(missing / 200000f * 100),
        };
    }
}
