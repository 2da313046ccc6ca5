/*
 * Finds a revive's gold price by scanning the mode's steps for the first upper bound that the
 * value does not exceed; beyond the last bound, a separate fallback price applies.
 */
namespace Vantorix.Game;

/// <summary>Gold prices of a revive, by mode.</summary>
public sealed class ReviveGold
{
    static int PriceAt(int value, (int UpTo, int Gold)[] steps, int beyond)
    {
        foreach ((int upTo, int gold) in steps)
        {
            // Bounds are inclusive and the first match wins, so steps must be listed in ascending
            // order.
            if (value <= upTo)
                return gold;
        }
        return beyond;
    }

    public int ForCampaign(int level, int difficulty) =>
        1000 * difficulty
        + PriceAt(
            level,
            [(0, 8000), (10, 1000), (30, 2000), (50, 3000), (70, 4000), (90, 5000), (110, 6000), (130, 7000)],
            8000
        );

    public int ForEndless(int stage) =>
        PriceAt(stage, [(0, 6000), (1, 1000), (4, 2000), (9, 3000), (15, 4000), (23, 5000)], 6000);

    public int ForEvent(int level) => PriceAt(level, [(4, 1000), (8, 2000), (12, 3000), (16, 4000), (20, 5000)], 1000);

    /// <summary>
    /// Level 3 on planet 2 counts as 13, which costs 4000.
    /// </summary>
    public int ForHeroMode(int level) =>
        PriceAt(
            level + 10 * (PlayerState.SelectedPlanet - 1),
            [(5, 2000), (10, 3000), (15, 4000), (20, 5000), (25, 6000), (30, 7000)],
            2000
        );

    public int ForTour(int league) => league is >= 1 and <= 5 ? 1000 * (league + 1) : 1000;
}
