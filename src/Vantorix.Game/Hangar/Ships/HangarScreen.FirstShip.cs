namespace Vantorix.Game;

// Decides which ship or drone the hangar shows first.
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
    /// Returns the ship to select at the start, and a drone to show instead, or 0. The ship is the one that the player
    /// has just tried, else the one that another screen has chosen, the one on sale, or the best one owned. The drone
    /// was just tried, or has caused the red dot that led here.
    /// </summary>
    static (int Ship, int Drone) ChooseFirstShipAndDrone()
    {
        int drone = TakeAndClear(ref CurrentTrial.Drone);
        if (CurrentTrial.Ship != 0)
            return (Math.Clamp(TakeAndClear(ref CurrentTrial.Ship), 1, GameNumbers.ShipCount), drone);
        if (NextScreen.ShouldOpenHangarAtRedDot)
        {
            NextScreen.ShipInHangar = NextScreen.RedDotShip;
            NextScreen.ShouldOpenHangarAtRedDot = false;
        }
        // A given ship comes before one on sale. Otherwise, the red dot that led here would be misleading.
        if (NextScreen.ShipInHangar != 0)
            return (Math.Clamp(TakeAndClear(ref NextScreen.ShipInHangar), 1, GameNumbers.ShipCount), drone);
        if (drone == 0)
            drone = TakeAndClear(ref NextScreen.RedDotDrone);
        int shipOnSale = FindShipOnSale();
        if (shipOnSale == 0)
            return (GetBestOwnedShip(), drone);
        SessionNotices.HasShownShipOnSale = true;
        return (shipOnSale, drone);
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

    /// <summary>
    /// Returns the best ship owned, which is the one with the highest number. If the player has only the starter ships,
    /// it is the first one.
    /// </summary>
    internal static int GetBestOwnedShip()
    {
        int ship = GameNumbers.ShipCount;
        while (ship > Ships.StarterShipCount && !Ships.IsOwned(ship))
            ship--;
        return ship == Ships.StarterShipCount ? 1 : ship;
    }
}
