namespace Vantorix.Game;

/// <summary>
/// Gold prices of a revive. Each mode has a table of its own. A row contains the last level to which it applies, and
/// the price.
/// </summary>
public static class RevivePrices
{
    public static int GetCampaignPrice(int level, int difficulty) =>
        1000 * (difficulty - Difficulties.Normal)
        + FindPrice(
            level,
            [(0, 8000), (10, 1000), (30, 2000), (50, 3000), (70, 4000), (90, 5000), (110, 6000), (130, 7000)],
            defaultPrice: 8000
        );

    public static int GetEndlessPrice(int stage) =>
        FindPrice(stage, [(0, 6000), (1, 1000), (4, 2000), (9, 3000), (15, 4000), (23, 5000)], defaultPrice: 6000);

    public static int GetEventPrice(int level) =>
        FindPrice(level, [(4, 1000), (8, 2000), (12, 3000), (16, 4000), (20, 5000)], defaultPrice: 1000);

    public static int GetPlanetPrice(Planet planet, int level)
    {
        int levelAcrossPlanets = level + Planet.LevelCount * (planet.Number - 1);
        return FindPrice(
            levelAcrossPlanets,
            [(5, 2000), (10, 3000), (15, 4000), (20, 5000), (25, 6000), (30, 7000)],
            defaultPrice: 2000
        );
    }

    /// <summary>The price in a tournament rises with the league.</summary>
    public static int GetTournamentPrice(int league) => league is >= 1 and <= 5 ? 1000 * (league + 1) : 1000;

    /// <summary>Returns the gold of the first row that applies to the level.</summary>
    /// <param name="defaultPrice">The price after the last row.</param>
    static int FindPrice(int level, (int UpTo, int Gold)[] prices, int defaultPrice)
    {
        foreach ((int upTo, int gold) in prices)
        {
            if (level <= upTo)
                return gold;
        }
        return defaultPrice;
    }
}
