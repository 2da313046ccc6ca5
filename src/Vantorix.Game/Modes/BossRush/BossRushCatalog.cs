namespace Vantorix.Game;

/// <summary>The data of the boss rush: its bosses, and the values of levels, turns and places.</summary>
public static class BossRushCatalog
{
    const int MiniBossCount = 20;
    const int AwardedPlaces = 3;

    // A win pays some coins in any case, and more in higher leagues and at higher levels.
    const int MinCoins = 26;
    const int CoinsPerLeague = 4;
    const int LevelsPerCoin = 32;

    // CalculateHealth calculates the health of a boss from these numbers. They are tuned with "./bench rush", so that
    // every player reaches a level at which the ship is too weak for the time limit.
    const float FirstHealth = 1500;
    const float HealthPerLevel = 40;
    const float HealthPerSquaredLevel = 0.02f;

    /// <summary>The campaign's bosses, with the mini-bosses spread evenly between them.</summary>
    public static readonly IReadOnlyList<BossInfo> Bosses = ListBosses();

    /// <summary>Prices in crystals of the paid turns of a day.</summary>
    public static readonly int[] TurnPrices = [5, 5, 10, 10, 15, 15, 20, 20, 25, 30];

    /// <summary>
    /// The coins and chests for the first three players of a league. The winner of the lowest league gets the third
    /// award. Each further league raises it by one row, and each further place lowers it by one.
    /// </summary>
    static readonly (int Coins, RewardType Chest, int Chests)[] Awards =
    [
        (60, RewardType.NormalChest, 1),
        (100, RewardType.NormalChest, 1),
        (150, RewardType.NormalChest, 2),
        (250, RewardType.EpicChest, 1),
        (350, RewardType.EpicChest, 2),
        (500, RewardType.MythicalChest, 1),
        (700, RewardType.GoldenChest, 1),
    ];

    static BossInfo[] ListBosses()
    {
        List<(float SortKey, BossInfo Boss)> bosses = [];
        for (int boss = 1; boss <= GameNumbers.BossCount; boss++)
            bosses.Add((boss, new BossInfo { Kind = BossKind.BigBoss, Number = boss }));
        for (int boss = 1; boss <= MiniBossCount; boss++)
        {
            float previousBigBoss = boss * GameNumbers.BossCount / (float)MiniBossCount;
            // Slightly more, so that the mini-boss comes after the big boss with the same number.
            bosses.Add((previousBigBoss + 0.1f, new BossInfo { Kind = BossKind.MiniBoss, Number = boss }));
        }
        return [.. bosses.OrderBy(static entry => entry.SortKey).Select(static entry => entry.Boss)];
    }

    /// <summary>
    /// Returns the number of a level's boss in the list of <see cref="Bosses"/>, from 1. The same boss comes in several
    /// levels in a row.
    /// </summary>
    public static int GetBossNumber(int level) =>
        (Math.Clamp(level, 1, BossRushRules.LevelCount) - 1) / BossRushRules.LevelsPerBoss + 1;

    public static BossInfo GetBoss(int level) => Bosses[GetBossNumber(level) - 1];

    /// <summary>
    /// Returns how many times the player meets the boss up to this level. The lobby shows it as stars.
    /// </summary>
    public static int GetStarCount(int level) => (level - 1) % BossRushRules.LevelsPerBoss + 1;

    /// <summary>Returns the health of the boss of a level.</summary>
    public static int CalculateHealth(int level)
    {
        float health = FirstHealth + HealthPerLevel * level + HealthPerSquaredLevel * level * level;
        // Big bosses multiply their health by this factor themselves.
        if (GetBoss(level).Kind == BossKind.MiniBoss)
            health *= BossController.DefaultHealthFactor;
        return (int)health;
    }

    /// <summary>Returns the boss rush coins for a win, or 0 if the player is in no league.</summary>
    public static int GetCoinReward(int league, int level) =>
        league is < 1 or > BossRushRules.LeagueCount ? 0 : MinCoins + CoinsPerLeague * league + level / LevelsPerCoin;

    /// <summary>Returns the award for a place in a league, or nothing below third place.</summary>
    public static Prize[] GetAward(int league, int place)
    {
        if (league is < 1 or > BossRushRules.LeagueCount || place is < 1 or > AwardedPlaces)
            return [];
        (int coins, RewardType chest, int chests) = Awards[league - 1 + AwardedPlaces - place];
        return [new(RewardType.BossRushCoin, coins), new(chest, chests)];
    }

    /// <summary>Returns the time limit of a fight in seconds.</summary>
    public static int GetTimeLimit(int level) =>
        level switch
        {
            <= 125 => 90,
            <= 150 => 100,
            <= 200 => 105,
            <= 250 => 110,
            <= 300 => 120,
            _ => 130,
        };
}
