namespace Vantorix.Game;

/// <summary>
/// Classifies the player by skill, by today's earnings and by spending. Statistics, offers and the difficulty depend on
/// it.
/// </summary>
public static class PlayerSegments
{
    const int RecentLevelCount = 5;

    /// <summary>Usual number of defeats before the first win, by level.</summary>
    public static float[] UsualTriesByLevel = new float[GameNumbers.CampaignLevelCount];

    // By level: experts need fewer tries than these limits, and novices need more.
    public static float[] Expert2TryLimits = new float[GameNumbers.CampaignLevelCount];
    public static float[] Expert1TryLimits = new float[GameNumbers.CampaignLevelCount];
    public static float[] Novice1TryLimits = new float[GameNumbers.CampaignLevelCount];
    public static float[] Novice2TryLimits = new float[GameNumbers.CampaignLevelCount];

    // Each limit is the usual number of tries, multiplied by one of these factors.
    [RemoteSetting(RemoteSettingKey.first_win_rate_min)]
    public static float Expert2TryFactor = 0.2f;

    [RemoteSetting(RemoteSettingKey.first_win_rate_min2)]
    public static float Expert1TryFactor = 0.6f;

    [RemoteSetting(RemoteSettingKey.first_win_rate_max)]
    public static float Novice1TryFactor = 0.9f;

    [RemoteSetting(RemoteSettingKey.first_win_rate_max2)]
    public static float Novice2TryFactor = 1.2f;

    // How much players care for a currency is judged by the amount that they have earned today. There are five answers,
    // and these are the limits between them.
    static readonly int[] GoldBands = [5000, 10000, 30000, 50000];
    static readonly int[] CrystalBands = [0, 2, 6, 20];
    static readonly int[] StoneBands = [0, 2, 6, 10];

    public static int GetGoldEarnedToday() => Counters.GetProtected(SaveKeys.GoldEarnedToday);

    public static void AddGoldEarnedToday(int amount) =>
        Counters.SetProtected(SaveKeys.GoldEarnedToday, GetGoldEarnedToday().AddSaturated(amount));

    public static void ResetGoldEarnedToday() => Counters.SetProtected(SaveKeys.GoldEarnedToday, 0);

    public static int GetCrystalsEarnedToday() => Counters.GetProtected(SaveKeys.CrystalsEarnedToday);

    public static void AddCrystalsEarnedToday(int amount) =>
        Counters.SetProtected(SaveKeys.CrystalsEarnedToday, GetCrystalsEarnedToday().AddSaturated(amount));

    public static void ResetCrystalsEarnedToday() => Counters.SetProtected(SaveKeys.CrystalsEarnedToday, 0);

    /// <summary>
    /// Returns the skill for the statistics, which have names and rules of their own: fewer of the last levels are
    /// enough to count as an expert.
    /// </summary>
    public static string GetSkillForStatistics()
    {
        int level = CampaignRecords.GetHighestOpenLevel(0);
        if (level < RecentLevelCount)
            return "New_Normal";
        if (CompareRecentTries(level, Expert2TryLimits).Fewer >= 3)
            return "New_Expert 2";
        if (CompareRecentTries(level, Expert1TryLimits).Fewer >= 3)
            return "New_Expert 1";
        if (CompareRecentTries(level, Novice2TryLimits).More >= 4)
            return "New_Novice 2";
        if (CompareRecentTries(level, Novice1TryLimits).More >= 4)
            return "New_Novice 1";
        return "New_Normal";
    }

    /// <summary>
    /// Returns the skill that adjusts the difficulty of a level. It takes four of the last five levels to count as an
    /// expert or a novice.
    /// </summary>
    public static PlayerSkill GetSkill(int level)
    {
        const int RequiredLevels = 4;
        if (level < RecentLevelCount)
            return PlayerSkill.Normal;

        // Levels that pass the stricter limit also pass the other one, but count only once.
        int expert2Levels = CompareRecentTries(level, Expert2TryLimits).Fewer;
        int expert1Levels = CompareRecentTries(level, Expert1TryLimits).Fewer - expert2Levels;
        if (expert2Levels >= RequiredLevels)
            return PlayerSkill.Expert2;
        if (expert1Levels >= RequiredLevels)
            return PlayerSkill.Expert1;

        int novice2Levels = CompareRecentTries(level, Novice2TryLimits).More;
        int novice1Levels = CompareRecentTries(level, Novice1TryLimits).More - novice2Levels;
        if (novice2Levels >= RequiredLevels)
            return PlayerSkill.Novice2;
        if (novice1Levels >= RequiredLevels)
            return PlayerSkill.Novice1;
        return PlayerSkill.Normal;
    }

    /// <summary>
    /// Compares the tries that the last five levels took with the limit of each level. Returns how many levels took
    /// fewer tries, and how many took more.
    /// </summary>
    static (int Fewer, int More) CompareRecentTries(int nextLevel, float[] limits)
    {
        int fewer = 0;
        int more = 0;
        int lastLevel = Math.Min(nextLevel - 1, limits.Length);
        for (int level = Math.Max(1, nextLevel - RecentLevelCount); level <= lastLevel; level++)
        {
            int tries = CampaignRecords.GetTriesBeforeFirstWin(level);
            float limit = limits[level - 1];
            if (tries == CampaignRecords.UnknownTries)
                continue;
            if (tries < limit)
                fewer++;
            else if (tries > limit)
                more++;
        }
        return (fewer, more);
    }

    public static string GetGoldInterest() => GetInterest(GetGoldEarnedToday(), GoldBands);

    public static string GetCrystalInterest() => GetInterest(GetCrystalsEarnedToday(), CrystalBands);

    public static string GetStoneInterest() => GetInterest(StoneStock.GetEarnedToday(), StoneBands);

    static string GetInterest(int earned, int[] bands)
    {
        if (earned <= bands[0])
            return "Dont Care 2";
        if (earned <= bands[1])
            return "Dont Care 1";
        if (earned <= bands[2])
            return "Normal";
        return earned <= bands[3] ? "Care 1" : "Care 2";
    }

    /// <summary>Returns a group from 1 to 4 that depends on VIP level and campaign level.</summary>
    public static int GetSpendingGroup()
    {
        int level = CampaignRecords.GetHighestOpenLevel();
        int vipLevel = Counters.GetProtected(SaveKeys.VipLevel);
        if (vipLevel == 0 && level < 51)
            return 1;
        if (vipLevel < 3)
            return 2;
        return vipLevel > 5 || level > 120 ? 4 : 3;
    }

    /// <summary>Returns a group from 0 to 2 that depends on the player's best ship.</summary>
    public static int GetWelcomeGiftGroup()
    {
        int ship = PlayerHangar.LastUnmergedShip;
        while (ship > 0 && !Ships.IsOwned(ship))
            ship--;
        int limit = Counters.GetProtected(SaveKeys.ShipLimitLevel + ship);
        int power = Counters.GetProtected(SaveKeys.ShipPowerLevel + ship);
        bool isFullyUpgraded = limit >= GameNumbers.MaxShipLimitLevel && power >= GameNumbers.MaxShipPowerLevel;
        if (isFullyUpgraded || ship == PlayerHangar.LastUnmergedShip)
            return 2;
        return ship <= 7 ? 0 : 1;
    }

    /// <summary>
    /// Returns the price in crystals for the gold that is missing. A crystal buys 1000 gold if little is missing, and
    /// up to 2000 if much is missing.
    /// </summary>
    public static int GetCrystalsForMissingGold(int cost)
    {
        int missing = cost - Counters.GetProtected(SaveKeys.Gold);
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
