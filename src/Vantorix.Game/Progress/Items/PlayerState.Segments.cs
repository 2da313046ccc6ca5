/*
 * Sorts the player into groups by skill, daily earnings, VIP level and ships owned, and prices
 * missing gold in crystals. Skill compares the tries needed on recent levels with limits per
 * level: CountRecentLevels does the counting, and the two GetPlayerSkill overloads apply different
 * thresholds to it. The interest groups compare today's earnings with fixed bands through
 * InterestOf. Results are worked out from the save on each call and are not cached.
 */
namespace Vantorix.Game;

// Classifies the player, for offers and for the difficulty.
public partial class PlayerState
{
    const int RecentLevelCount = 5;

    // Usual number of defeats before the first win, by level, and the limits around it.
    public static float[] UsualTriesByLevel = new float[GameNumbers.CampaignLevelCount];
    /// <summary>
    /// Index 0 belongs to level 1. The limits must be filled before a skill is read: while they are
    /// zero, no level counts as expert and any defeat counts towards novice.
    /// </summary>
    public static float[] Expert2TryLimits = new float[GameNumbers.CampaignLevelCount];
    public static float[] Expert1TryLimits = new float[GameNumbers.CampaignLevelCount];
    public static float[] Novice1TryLimits = new float[GameNumbers.CampaignLevelCount];
    public static float[] Novice2TryLimits = new float[GameNumbers.CampaignLevelCount];

    [RemoteSetting(RemoteConfigKey.first_win_rate_min)]
    public static float Expert2TryFactor = 0.2f;

    [RemoteSetting(RemoteConfigKey.first_win_rate_min2)]
    public static float Expert1TryFactor = 0.6f;

    [RemoteSetting(RemoteConfigKey.first_win_rate_max)]
    public static float Novice1TryFactor = 0.9f;

    [RemoteSetting(RemoteConfigKey.first_win_rate_max2)]
    public static float Novice2TryFactor = 1.2f;
    /// <summary>
    /// Four ascending upper limits, each inclusive, split the earnings into five groups. InterestOf
    /// reads all four, so every band array needs them.
    /// </summary>
    static readonly int[] GoldBands = [5000, 10000, 30000, 50000];
    static readonly int[] CrystalBands = [0, 2, 6, 20];
    static readonly int[] StoneBands = [0, 2, 6, 10];

    public static int GetGoldEarnedToday() => GetProtected(SaveKeys.GoldEarnedToday);

    /// <summary>
    /// The total holds no date, so it keeps growing until ResetGoldEarnedToday is called.
    /// </summary>
    public static void AddGoldEarnedToday(int value) =>
        SetProtected(SaveKeys.GoldEarnedToday, GetGoldEarnedToday().AddSaturated(value));

    public static void ResetGoldEarnedToday() => SetProtected(SaveKeys.GoldEarnedToday, 0);

    public static int GetCrystalEarnedToday() => GetProtected(SaveKeys.CrystalsEarnedToday);

    public static void AddCrystalEarnedToday(int value) =>
        SetProtected(SaveKeys.CrystalsEarnedToday, GetCrystalEarnedToday().AddSaturated(value));

    public static void ResetCrystalEarnedToday() => SetProtected(SaveKeys.CrystalsEarnedToday, 0);

    /// <summary>
    /// Returns how many of the last five levels before this one were won after a number of tries that passes the test.
    /// The test gets the level counted from 0.
    /// </summary>
    static int CountRecentLevels(int before, Func<int, int, bool> test)
    {
        int count = 0;
        // For 20 this covers levels 15 to 19. For 5 it covers 0 to 4, and level 0 is skipped
        // below, so at most four can count.
        for (int level = before - RecentLevelCount; level < before; level++)
        {
            int tries = GetTriesBeforeFirstWin(level);
            // A result of -1 is not a number of tries and is left out. The range check keeps level
            // - 1 inside the limit arrays, which all have the same length.
            if (tries != -1 && level > 0 && level <= UsualTriesByLevel.Length && test(level - 1, tries))
                count++;
        }
        return count;
    }

    public static string GetPlayerSkill()
    {
        int level = CampaignLevel(0);
        if (level < RecentLevelCount)
            return "New_Normal";
        // The stricter expert limit is tested first, because a level that passes it normally
        // passes the next one as well. Three of five levels are enough for expert, while novice
        // needs four.
        if (CountRecentLevels(level, (index, tries) => tries < Expert2TryLimits[index]) > 2)
            return "New_Expert 2";
        if (CountRecentLevels(level, (index, tries) => tries < Expert1TryLimits[index]) > 2)
            return "New_Expert 1";
        if (CountRecentLevels(level, (index, tries) => tries > Novice2TryLimits[index]) > 3)
            return "New_Novice 2";
        if (CountRecentLevels(level, (index, tries) => tries > Novice1TryLimits[index]) > 3)
            return "New_Novice 1";
        return "New_Normal";
    }

    public static PlayerSkill GetPlayerSkill(int levelCheck)
    {
        if (levelCheck < RecentLevelCount)
            return PlayerSkill.Normal;
        if (HasMostLevels((index, tries) => tries < Expert2TryLimits[index]))
            return PlayerSkill.Expert2;
        // Unlike in the other overload, the bands do not overlap and each needs four levels. Two
        // levels in the Expert2 band and three in the Expert1 band give "New_Expert 1" there, but
        // Normal here.
        if (HasMostLevels((index, tries) => tries >= Expert2TryLimits[index] && tries < Expert1TryLimits[index]))
            return PlayerSkill.Expert1;
        if (HasMostLevels((index, tries) => tries > Novice2TryLimits[index]))
            return PlayerSkill.Novice2;
        if (HasMostLevels((index, tries) => tries > Novice1TryLimits[index] && tries <= Novice2TryLimits[index]))
            return PlayerSkill.Novice1;
        return PlayerSkill.Normal;

        bool HasMostLevels(Func<int, int, bool> test) => CountRecentLevels(levelCheck, test) > 3;
    }

    public static string GetGoldInterest() => InterestOf(GetGoldEarnedToday(), GoldBands);

    public static string GetCrystalInterest() => InterestOf(GetCrystalEarnedToday(), CrystalBands);

    public static string GetStoneInterest() => InterestOf(GetStonesEarnedToday(), StoneBands);

    /// <summary>
    /// With GoldBands, 30000 is "Normal", 30001 is "Care 1" and 50001 is "Care 2".
    /// </summary>
    static string InterestOf(int earned, int[] bands) =>
        earned <= bands[0] ? "Dont Care 2"
        : earned <= bands[1] ? "Dont Care 1"
        : earned <= bands[2] ? "Normal"
        : earned > bands[3] ? "Care 2"
        : "Care 1";

    /// <summary>Returns a group from 1 to 4 that depends on VIP level and campaign level.</summary>
    public static int GetSpendingGroup()
    {
        int level = CampaignLevel();
        int vipLevel = GetProtected(SaveKeys.VipLevel);
        if (vipLevel == 0 && level < 51)
            return 1;
        // Also catches VIP 0 from level 51 on, so without VIP levels a player stays in group 2
        // even at level 200.
        if (vipLevel < 3)
            return 2;
        // VIP 3 to 5 gives group 3 up to level 120 and group 4 beyond it; from VIP 6 on the level
        // does not matter.
        return vipLevel > 5 || level > 120 ? 4 : 3;
    }

    public static int GetWelcomeGiftGroup()
    {
        int ship = 10;
        // Searches down from the highest ship and ends at 0 if none is owned, which leads to group
        // 0 unless the limit and power read for 0 reach the maximum.
        while (ship > 0 && !OwnsShip(ship))
            ship--;
        int limit = GetProtected(SaveKeys.ShipPowerLimit + ship);
        int power = GetProtected(SaveKeys.ShipPower + ship);
        bool isFullyUpgraded = limit >= GameNumbers.MaxShipLimit && power >= GameNumbers.MaxShipPower;
        // Tested before the ship number, so a fully upgraded ship 3 also gives group 2. Otherwise
        // ships up to 7 give 0, and 8 and 9 give 1.
        if (isFullyUpgraded || ship == 10)
            return 2;
        return ship <= 7 ? 0 : 1;
    }

    /// <summary>Returns the price in crystals for the gold that is missing.</summary>
    public static int GetCrystalsForMissingGold(int cost)
    {
        // Zero or less, when the player has enough gold, still costs 1 crystal below, so callers
        // should check for a shortage first.
        int missing = cost - GetProtected(SaveKeys.Gold);
        // Fractions are dropped: 5999 costs 5, 100000 costs 66 and 300000 costs 150. The cap of
        // 100 takes effect from 150000; without it 199999 would cost 133, more than the 100 for
        // 200000.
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
