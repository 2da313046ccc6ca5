namespace Vantorix.Game;

// Decides which ship the hangar shows first.
public partial class HangarScreen
{
    const int DaysBeforeSales = 2;

    /// <summary>The ship in each sale pack.</summary>
    static readonly Dictionary<int, int> ShipsBySalePack = new()
    {
        [(int)SalePackType.Ship4] = 4,
        [(int)SalePackType.Ship5] = 5,
        [(int)SalePackType.Ship6] = 6,
        [(int)SalePackType.Ship7] = 7,
        [(int)SalePackType.Ship8] = 8,
        [(int)SalePackType.Ship9] = 9,
    };

    /// <summary>
    /// Returns the ship that the player has just tried, else the one that another screen has chosen, the one on sale,
    /// or the best one owned.
    /// </summary>
    static int ChooseFirstShip()
    {
        if (CurrentTrial.Ship != 0)
            return Math.Clamp(TakeAndClear(ref CurrentTrial.Ship), 1, GameNumbers.ShipCount);
        if (NextScreen.ShouldOpenHangarAtRedDot)
        {
            NextScreen.ShipInHangar = NextScreen.RedDotShip;
            NextScreen.ShouldOpenHangarAtRedDot = false;
        }
        // A given ship comes before one on sale. Otherwise, the red dot that led here would be misleading.
        if (NextScreen.ShipInHangar != 0)
            return Math.Clamp(TakeAndClear(ref NextScreen.ShipInHangar), 1, GameNumbers.ShipCount);
        if (CurrentTrial.Drone == 0)
            CurrentTrial.Drone = TakeAndClear(ref NextScreen.RedDotDrone);
        int shipOnSale = FindShipOnSale();
        if (shipOnSale == 0)
            return GetBestOwnedShip();
        SessionNotices.HasShownShipOnSale = true;
        return shipOnSale;
    }

    /// <summary>Returns the ship that is on sale today, or 0 if there is none or it has been shown before.</summary>
    static int FindShipOnSale()
    {
        if (SessionNotices.HasShownShipOnSale || !SaleOfTheDay.IsRunning)
            return 0;
        if (PlayHistory.GetDaysPlayed() < DaysBeforeSales)
            return 0;
        int ship = ShipsBySalePack.GetValueOrDefault(SaleOfTheDay.LastChosenPack);
        return ship != 0 && !Ships.IsOwned(ship) ? ship : 0;
    }

    /// <summary>Returns the value, and resets it to 0 so that it counts only once.</summary>
    static int TakeAndClear(ref int value)
    {
        int taken = value;
        value = 0;
        return taken;
    }

    /// <summary>Returns the best ship owned. If the player has only the starter ships, it is the first one.</summary>
    internal static int GetBestOwnedShip()
    {
        int ship = GameNumbers.ShipCount;
        while (ship > Ships.StarterShipCount && !Ships.IsOwned(ship))
            ship--;
        return ship == Ships.StarterShipCount ? 1 : ship;
    }
}
