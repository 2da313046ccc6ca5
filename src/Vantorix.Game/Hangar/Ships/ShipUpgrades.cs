namespace Vantorix.Game;

/// <summary>
/// The upgrades of a ship that are possible now: its next power level and its next limit level.
/// </summary>
public static class ShipUpgrades
{
    /// <summary>
    /// Returns the price of the next limit level or the next power level, or null if that is at its maximum.
    /// </summary>
    internal static Price? GetNextPrice(int ship, bool isForLimit)
    {
        if (isForLimit)
        {
            int limit = Ships.GetLimitLevel(ship);
            return limit < GameNumbers.MaxShipLimitLevel ? ShipPrices.GetNextLimitLevelPrice(ship, limit) : null;
        }
        int power = Ships.GetPowerLevel(ship);
        return power < Ships.GetMaxPowerLevel(ship) ? ShipPrices.GetNextPowerLevelPrice(ship, power) : null;
    }

    /// <summary>Returns the prices of the next power level and the next limit level, as far as they exist.</summary>
    public static IEnumerable<Price> GetNextPrices(int ship) =>
        new[] { GetNextPrice(ship, isForLimit: false), GetNextPrice(ship, isForLimit: true) }.OfType<Price>();

    /// <summary>
    /// Returns the gold for the cheapest next level that the player can afford, or null. Levels that cost more than
    /// gold do not count.
    /// </summary>
    public static int? FindCheapestGoldUpgrade(int ship) =>
        GetNextPrices(ship)
            .Where(static price => price is { Gold: > 0, Crystals: 0, Pieces: 0, Stones: 0 })
            .Where(Purchase.CanAfford)
            .Min(static price => (int?)price.Gold);

    /// <summary>
    /// Whether the player can pay an upgrade of the ship without touching savings. A red dot announces it.
    /// </summary>
    public static bool CanUpgrade(int ship) =>
        CanUpgrade(ship, isForLimit: false) || CanUpgrade(ship, isForLimit: true);

    public static bool CanUpgrade(int ship, bool isForLimit) =>
        Ships.IsOwned(ship) && GetNextPrice(ship, isForLimit) is { } price && SavingsGoal.CanPayWithoutSavings(price);

    /// <summary>
    /// Returns how many power levels the player can pay in a row, plus 1 if the next limit level is affordable.
    /// Borrowed ships count as 0.
    /// </summary>
    public static int CountAffordableUpgrades(int ship)
    {
        if (!Ships.IsOwned(ship))
            return 0;
        int count = CanUpgrade(ship, isForLimit: true) ? 1 : 0;
        Price total = default;
        for (int power = Ships.GetPowerLevel(ship); power < Ships.GetMaxPowerLevel(ship); power++)
        {
            total += ShipPrices.GetNextPowerLevelPrice(ship, power);
            if (!SavingsGoal.CanPayWithoutSavings(total))
                break;
            count++;
        }
        return count;
    }
}
