/*
 * Sorts the player into groups by skill, by earnings of the day, by VIP and campaign level, and by
 * ships owned, and prices missing gold in crystals. Skill compares the tries needed at the last
 * five levels with limits that FillFirstWinBands writes into the arrays below. ApplyRemoteConfig
 * therefore has to run first: the arrays start at 0, and any number of tries above 0 would exceed
 * the upper limits. The earnings groups compare stored counters with fixed bands through
 * SegmentOf.
 */
namespace Vantorix.Game;

// Classifies the player, for offers and for the difficulty.
public partial class ItemManager
{
    const int RecentLevelCount = 5;

    // Usual number of defeats before the first win, by level, and the limits around it.
    public static float[] first_win_level = new float[GameNumbers.MAX_LEVEL];
    /// <summary>
    /// Fewer tries than min point to expert 2 and fewer than min2 to expert 1. More than max point
    /// to novice 1 and more than max2 to novice 2. The rates should keep this ascending order, or
    /// the groups overlap.
    /// </summary>
    public static float[] first_win_level_min = new float[GameNumbers.MAX_LEVEL];
    public static float[] first_win_level_min2 = new float[GameNumbers.MAX_LEVEL];
    public static float[] first_win_level_max = new float[GameNumbers.MAX_LEVEL];
    public static float[] first_win_level_max2 = new float[GameNumbers.MAX_LEVEL];

    [RemoteSetting(RemoteConfigKey.first_win_rate_min)]
    public static float first_win_rate_min = 0.2f;

    [RemoteSetting(RemoteConfigKey.first_win_rate_min2)]
    public static float first_win_rate_min2 = 0.6f;

    [RemoteSetting(RemoteConfigKey.first_win_rate_max)]
    public static float first_win_rate_max = 0.9f;

    [RemoteSetting(RemoteConfigKey.first_win_rate_max2)]
    public static float first_win_rate_max2 = 1.2f;
    static readonly int[] GoldBands = [5000, 10000, 30000, 50000];
    static readonly int[] CrystalBands = [0, 2, 6, 20];
    static readonly int[] StoneBands = [0, 2, 6, 10];

    public static int GetGoldEarnedToday() => GetEncoded(SaveKeys.GOLD_EARNED_TODAY);

    public static void AddGoldEarnedToday(int value) =>
        SetEncoded(SaveKeys.GOLD_EARNED_TODAY, GetGoldEarnedToday().AddSaturated(value));

    /// <summary>
    /// The counter carries no date, so it covers a single day only if this is called when a new one
    /// begins.
    /// </summary>
    public static void ResetGoldEarnedToday() => SetEncoded(SaveKeys.GOLD_EARNED_TODAY, 0);

    public static int GetCrystalEarnedToday() => GetEncoded(SaveKeys.CRYSTAL_EARNED_TODAY);

    public static void AddCrystalEarnedToday(int value) =>
        SetEncoded(SaveKeys.CRYSTAL_EARNED_TODAY, GetCrystalEarnedToday().AddSaturated(value));

    public static void ResetCrystalEarnedToday() => SetEncoded(SaveKeys.CRYSTAL_EARNED_TODAY, 0);

    /// <summary>
    /// Returns how many of the last five levels before this one were won after a number of tries that passes the test.
    /// The test gets the level counted from 0.
    /// </summary>
    static int CountRecentLevels(int before, Func<int, int, bool> test)
    {
        int count = 0;
        // With before = 5 this visits levels 0 to 4, and level 0 is rejected below, so at most
        // four can count.
        for (int level = before - RecentLevelCount; level < before; level++)
        {
            int tries = GetFirstWinLevel(level);
            // Levels with -1 are left out. The range checks come before the test because it
            // indexes the limit arrays with level - 1.
            if (tries != -1 && level > 0 && level <= first_win_level.Length && test(level - 1, tries))
                count++;
        }
        return count;
    }

    public static string GetUserSkillLevel()
    {
        int level = CampaignLevel(0);
        if (level < RecentLevelCount)
            return "New_Normal";
        // The tests overlap, since a count below min is usually below min2 too, so the stricter
        // group has to be tried first. Three levels suffice for expert, but novice takes four.
        if (CountRecentLevels(level, (index, tries) => tries < first_win_level_min[index]) > 2)
            return "New_Expert 2";
        if (CountRecentLevels(level, (index, tries) => tries < first_win_level_min2[index]) > 2)
            return "New_Expert 1";
        if (CountRecentLevels(level, (index, tries) => tries > first_win_level_max2[index]) > 3)
            return "New_Novice 2";
        if (CountRecentLevels(level, (index, tries) => tries > first_win_level_max[index]) > 3)
            return "New_Novice 1";
        return "New_Normal";
    }

    /// <summary>
    /// Differs from the overload without a parameter: each group takes four levels, and the bands
    /// exclude each other. With limits 1 and 3, tries of 0, 0, 0, 2, 2 give NORMAL here, but
    /// "New_Expert 2" there.
    /// </summary>
    public static UserSkill GetUserSkillLevel(int levelCheck)
    {
        if (levelCheck < RecentLevelCount)
            return UserSkill.NORMAL;
        if (HasMostLevels((index, tries) => tries < first_win_level_min[index]))
            return UserSkill.EXPERT_2;
        if (HasMostLevels((index, tries) => tries >= first_win_level_min[index] && tries < first_win_level_min2[index]))
            return UserSkill.EXPERT_1;
        if (HasMostLevels((index, tries) => tries > first_win_level_max2[index]))
            return UserSkill.NOVICE_2;
        if (HasMostLevels((index, tries) => tries > first_win_level_max[index] && tries <= first_win_level_max2[index]))
            return UserSkill.NOVICE_1;
        return UserSkill.NORMAL;

        bool HasMostLevels(Func<int, int, bool> test) => CountRecentLevels(levelCheck, test) > 3;
    }

    public static string GetUserGoldEarnedToday() => SegmentOf(GetGoldEarnedToday(), GoldBands);

    public static string GetUserCrystalEarnedToday() => SegmentOf(GetCrystalEarnedToday(), CrystalBands);

    public static string GetUserStoneEarnedToday() => SegmentOf(GetStoneEarnedToday(), StoneBands);

    /// <summary>
    /// Upper bounds are inclusive. For gold, 5000 is "Dont Care 2", 30000 is "Normal", 50000 is
    /// "Care 1" and 50001 is "Care 2".
    /// </summary>
    static string SegmentOf(int earned, int[] bands) =>
        earned <= bands[0] ? "Dont Care 2"
        : earned <= bands[1] ? "Dont Care 1"
        : earned <= bands[2] ? "Normal"
        : earned > bands[3] ? "Care 2"
        : "Care 1";

    /// <summary>Returns a group from 1 to 4 that depends on VIP level and campaign level.</summary>
    public static int GetGroupUserInapp()
    {
        int level = CampaignLevel();
        int vipLevel = GetEncoded(SaveKeys.VIP);
        if (vipLevel == 0 && level < 51)
            return 1;
        // Also takes players with VIP level 0 from level 51 on. Below VIP level 3, no campaign
        // level leads beyond group 2.
        if (vipLevel < 3)
            return 2;
        return vipLevel > 5 || level > 120 ? 4 : 3;
    }

    public static int GetGroupNeedGoldCrystal()
    {
        int ship = 10;
        // Finds the highest ship owned. Ship 0 is the fallback and is not checked for ownership.
        while (ship > 0 && !OwnsShip(ship))
            ship--;
        int limit = GetEncoded(SaveKeys.LIMIT_POWER2 + ship);
        int power = GetEncoded(SaveKeys.POWER_UP_SHIP2 + ship);
        bool isFullyUpgraded = limit >= GameNumbers.LIMIT_POWER && power >= GameNumbers.POWER;
        // Ship 10 gives group 2 whatever its upgrades. Otherwise both values must reach their
        // limits, or the ship number decides.
        if (isFullyUpgraded || ship == 10)
            return 2;
        return ship <= 7 ? 0 : 1;
    }

    /// <summary>Returns the price in crystals for the gold that is missing.</summary>
    public static int GetCrystalFromGold(int cost)
    {
        int missing = cost - GetEncoded(SaveKeys.GOLD);
        // A player who has enough gold gets a missing amount of 0 or less, and still a price of 1.
        // The cap keeps the price from falling at the next band: 199999 would otherwise cost 133,
        // but 200000 costs 100. Beyond that it grows evenly, so 300000 costs 150.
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
