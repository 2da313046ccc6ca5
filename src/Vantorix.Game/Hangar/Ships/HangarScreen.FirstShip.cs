namespace Vantorix.Game;

// Decides which ship the hangar shows first.
public partial class HangarScreen
{
    /// <summary>The ship in each sale pack.</summary>
    static readonly Dictionary<int, int> ShipsBySalePack = new()
    {
        [5] = 4,
        [6] = 5,
        [7] = 6,
        [8] = 7,
        [13] = 8,
        [16] = 9,
    };

    const int DaysBeforeSales = 2;

    /// <summary>
    /// Returns the ship that the player has just tried, else the one that the home screen pointed to, the one on sale,
    /// or the best one owned.
    /// </summary>
    static int ChooseFirstShip()
    {
        if (PlayerState.TrialShip != 0)
            return Math.Clamp(TakeAndClear(ref PlayerState.TrialShip), 1, GameNumbers.ShipCount);
        if (PlayerState.HangarTargetState == 1)
        {
            PlayerState.ShipToShowInHangar = PlayerState.RedDotShip;
            PlayerState.HangarTargetState = 2;
        }
        // If a red dot led here, show its ship even while another one is on sale, because the dot would be misleading
        // otherwise.
        bool isPointedAt = PlayerState.ShipToShowInHangar != 0;
        if (!isPointedAt)
        {
            PlayerState.ShipToShowInHangar = BestOwnedShip();
            if (PlayerState.TrialDrone == 0)
                PlayerState.TrialDrone = TakeAndClear(ref PlayerState.RedDotDrone);
        }
        if (
            !isPointedAt
            && !PlayerState.HasShownShipOnSale
            && SaleOfTheDay.IsRunning
            && PlayerState.GetDaysPlayed() >= DaysBeforeSales
            && ShipsBySalePack.TryGetValue(SaleOfTheDay.LastChosenPack, out int sold)
            && !Ships.IsOwned(sold)
        )
        {
            PlayerState.ShipToShowInHangar = sold;
            PlayerState.HasShownShipOnSale = true;
        }
        return Math.Clamp(TakeAndClear(ref PlayerState.ShipToShowInHangar), 1, GameNumbers.ShipCount);
    }

    static int TakeAndClear(ref int ship)
    {
        int taken = ship;
        ship = 0;
        return taken;
    }

    /// <summary>
    /// Returns the best ship owned, or the first ship if the player has only those that everybody owns.
    /// </summary>
    internal static int BestOwnedShip()
    {
        int ship = GameNumbers.ShipCount;
        while (ship > Ships.StarterShipCount && !Ships.IsOwned(ship))
            ship--;
        return ship == Ships.StarterShipCount ? 1 : ship;
    }
}
