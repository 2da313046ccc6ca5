namespace Vantorix.Game;

/// <summary>The next ship that can be bought with crystals, as a goal to save for.</summary>
static class SavingsGoal
{
    /// <summary>The next campaign level from which the goal is mentioned.</summary>
    public const int MinPlayerLevel = 25;

    static int OwnedCrystals => ProtectedData.Get(SaveKeys.Crystals);

    /// <summary>The ship to save for, or 0 if there is none left.</summary>
    public static int Ship =>
        Enumerable
            .Range(1, GameNumbers.ShipCount)
            .FirstOrDefault(static ship =>
                !Ships.IsOwned(ship) && ShipPrices.GetShipPrice(ship) is { Crystals: > 0, Pieces: 0 }
            );

    /// <summary>The progress towards the goal as text, or null if it is not worth mentioning.</summary>
    public static string? ProgressText
    {
        get
        {
            int ship = Ship;
            if (ship == 0)
                return null;
            int price = ShipPrices.GetShipPrice(ship).Crystals;
            // The player did not choose this goal, so do not mention it before a third is saved.
            bool isWorthMentioning = OwnedCrystals < price && 3 * OwnedCrystals >= price;
            return isWorthMentioning
                ? Localize(
                    "savings_progress",
                    HangarDetailsPanel.GetShipName(ship, 0),
                    FormatNumber(OwnedCrystals),
                    FormatNumber(price)
                )
                : null;
        }
    }

    /// <summary>
    /// Whether the price can be paid without touching the savings. Only then may a red dot advertise it.
    /// </summary>
    public static bool CanPayWithoutSavings(Price price) => Purchase.CanAfford(price) && !WouldTouchSavings(price);

    /// <summary>Whether the player would have too few crystals for the goal after paying the price.</summary>
    public static bool WouldTouchSavings(Price price)
    {
        if (price.Crystals <= 0 || ProtectedData.Get(SaveKeys.CampaignLevel) < MinPlayerLevel)
            return false;
        int ship = Ship;
        return ship > 0 && OwnedCrystals - price.Crystals < ShipPrices.GetShipPrice(ship).Crystals;
    }

    /// <summary>
    /// What a payment leaves of the savings, as text. Null if it does not touch them or is not possible.
    /// </summary>
    public static string? DescribeSavingsAfterPayment(Price price) =>
        OwnedCrystals >= price.Crystals && WouldTouchSavings(price)
            ? Localize(
                "savings_after",
                FormatNumber(OwnedCrystals - price.Crystals),
                FormatNumber(ShipPrices.GetShipPrice(Ship).Crystals),
                HangarDetailsPanel.GetShipName(Ship, 0)
            )
            : null;
}
