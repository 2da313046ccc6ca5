namespace Vantorix.Game;

/// <summary>
/// Classifies the player by skill, by today's earnings and by the best ship. Statistics, gifts and the difficulty
/// depend on it.
/// </summary>
public static class PlayerSegments
{
    const int RecentLevelCount = 5;

    /// <summary>Usual number of failed tries before the first win, by level.</summary>
    public static float[] UsualTriesByLevel = new float[GameNumbers.CampaignLevelCount];

    // By level: experts have fewer failed tries than these limits, and novices have more.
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

    /// <summary>Returns the skill that adjusts the difficulty of a level.</summary>
    public static PlayerSkill GetSkill(int level) =>
        GetSkill(level, neededExpertLevels: 4, countsStricterLevels: false);

    /// <summary>
    /// Returns the skill for the statistics, which have names of their own. Fewer levels are enough to count as an
    /// expert.
    /// </summary>
    public static string GetSkillForStatistics()
    {
        int level = CampaignRecords.GetHighestOpenLevel(0);
        return GetSkill(level, neededExpertLevels: 3, countsStricterLevels: true) switch
        {
            PlayerSkill.Expert2 => "New_Expert 2",
            PlayerSkill.Expert1 => "New_Expert 1",
            PlayerSkill.Novice2 => "New_Novice 2",
            PlayerSkill.Novice1 => "New_Novice 1",
            _ => "New_Normal",
        };
    }

    /// <param name="neededExpertLevels">
    /// How many of the last five levels must have taken few tries for an expert. For a novice, four must have taken
    /// many.
    /// </param>
    /// <param name="countsStricterLevels">
    /// Whether levels that pass the limit of Expert2 also count for Expert1, and those of Novice2 for Novice1.
    /// </param>
    static PlayerSkill GetSkill(int level, int neededExpertLevels, bool countsStricterLevels)
    {
        const int NeededNoviceLevels = 4;
        if (level < RecentLevelCount)
            return PlayerSkill.Normal;
        int expert2Levels = CompareRecentTries(level, Expert2TryLimits).Fewer;
        int expert1Levels = CompareRecentTries(level, Expert1TryLimits).Fewer;
        int novice2Levels = CompareRecentTries(level, Novice2TryLimits).More;
        int novice1Levels = CompareRecentTries(level, Novice1TryLimits).More;
        if (!countsStricterLevels)
        {
            expert1Levels -= expert2Levels;
            novice1Levels -= novice2Levels;
        }
        if (expert2Levels >= neededExpertLevels)
            return PlayerSkill.Expert2;
        if (expert1Levels >= neededExpertLevels)
            return PlayerSkill.Expert1;
        if (novice2Levels >= NeededNoviceLevels)
            return PlayerSkill.Novice2;
        return novice1Levels >= NeededNoviceLevels ? PlayerSkill.Novice1 : PlayerSkill.Normal;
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

    public static string GetGoldInterest() => GetInterest(Wallet.GoldEarnedToday, GoldBands);

    public static string GetCrystalInterest() => GetInterest(Wallet.CrystalsEarnedToday, CrystalBands);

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

    /// <summary>Chooses the gift for a returning player, which depends on the best ship.</summary>
    public static WelcomeCurrency ChooseWelcomeCurrency()
    {
        int ship = PlayerHangar.LastUnmergedShip;
        while (ship > 0 && !Ships.IsOwned(ship))
            ship--;
        int limit = PlayerValues.GetProtected(SaveKeys.ShipLimitLevel + ship);
        int power = PlayerValues.GetProtected(SaveKeys.ShipPowerLevel + ship);
        bool isFullyUpgraded = limit >= GameNumbers.MaxShipLimitLevel && power >= GameNumbers.MaxShipPowerLevel;
        if (isFullyUpgraded || ship == PlayerHangar.LastUnmergedShip)
            return WelcomeCurrency.Crystals;
        return ship <= 7 ? WelcomeCurrency.LessGold : WelcomeCurrency.MoreGold;
    }
}
