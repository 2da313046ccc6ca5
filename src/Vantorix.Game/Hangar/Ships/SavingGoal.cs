namespace Vantorix.Game;

/// <summary>The next ship that can be bought with crystals, as a goal to save for.</summary>
static class SavingGoal
{
    /// <summary>The player's level from which the goal is mentioned.</summary>
    public const int MinPlayerLevel = 25;

    static int OwnedCrystals => ProtectedData.Get(SaveKeys.Crystals);

    public static int Ship =>
        Enumerable
            .Range(1, GameNumbers.ShipCount)
            .FirstOrDefault(static ship =>
                !Ships.IsOwned(ship) && ShipPrices.Ship(ship) is { Crystals: > 0, Pieces: 0 }
            );

    /// <summary>
    /// The progress towards the goal as text. Null below a third of the price, because the player did not choose this
    /// goal, and when there is enough or nothing left to buy.
    /// </summary>
    public static string? ProgressText
    {
        get
        {
            int ship = Ship;
            if (ship == 0)
                return null;
            int price = ShipPrices.Ship(ship).Crystals;
            return OwnedCrystals < price && 3 * OwnedCrystals >= price
                ? Localize("revive_savings", ShipDetailsPanel.NameOf(ship, 0), Number(OwnedCrystals), Number(price))
                : null;
        }
    }

    /// <summary>
    /// Whether the price can be paid without touching the savings. Only then may a red dot advertise it.
    /// </summary>
    public static bool CanPayWithoutSavings(Price price) => Purchase.CanAfford(price) && !IsTouchedBy(price);

    public static bool IsTouchedBy(Price price) =>
        price.Crystals > 0
        && ProtectedData.Get(SaveKeys.CampaignLevel) >= MinPlayerLevel
        && Ship is > 0 and var ship
        && OwnedCrystals - price.Crystals < ShipPrices.Ship(ship).Crystals;

    /// <summary>
    /// What a payment leaves of the savings, as text. Null if it does not touch them or is not possible.
    /// </summary>
    public static string? TextAfterPayment(Price price) =>
        OwnedCrystals >= price.Crystals && IsTouchedBy(price)
            ? Localize(
                "savings_after",
                Number(OwnedCrystals - price.Crystals),
                Number(ShipPrices.Ship(Ship).Crystals),
                ShipDetailsPanel.NameOf(Ship, 0)
            )
            : null;
}
