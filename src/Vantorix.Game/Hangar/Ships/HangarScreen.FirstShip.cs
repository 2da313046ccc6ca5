namespace Vantorix.Game;

// Decides which ship the hangar shows first.
public partial class HangarScreen
{
    /// <summary>The ship in each sale pack.</summary>
    static readonly Dictionary<int, int> SaleShips = new()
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
    static int FirstShip()
    {
        if (ItemManager.shipTryNow != 0)
            return Math.Clamp(TakeAndClear(ref ItemManager.shipTryNow), 1, GameNumbers.MAX_SHIP);
        if (ItemManager.clickUpgradeHome == 1)
        {
            ItemManager.shipRecommend = ItemManager.shipNotiRequire;
            ItemManager.clickUpgradeHome = 2;
        }
        // If a red dot led here, show its ship even while another one is on sale, because the dot would be misleading
        // otherwise.
        bool isPointedAt = ItemManager.shipRecommend != 0;
        if (!isPointedAt)
        {
            ItemManager.shipRecommend = BestOwned();
            if (ItemManager.miniShipTryNow == 0)
                ItemManager.miniShipTryNow = TakeAndClear(ref ItemManager.droneNotiRequire);
        }
        if (
            !isPointedAt
            && !ItemManager.isGoShipSale
            && SaleOfTheDay.IsRunning
            && ItemManager.GetDayTotalPlay() >= DaysBeforeSales
            && SaleShips.TryGetValue(SaleOfTheDay.Pack, out int sold)
            && !Ships.IsOwned(sold)
        )
        {
            ItemManager.shipRecommend = sold;
            ItemManager.isGoShipSale = true;
        }
        return Math.Clamp(TakeAndClear(ref ItemManager.shipRecommend), 1, GameNumbers.MAX_SHIP);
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
    internal static int BestOwned()
    {
        int ship = GameNumbers.MAX_SHIP;
        while (ship > Ships.AlwaysOwned && !Ships.IsOwned(ship))
            ship--;
        return ship == Ships.AlwaysOwned ? 1 : ship;
    }
}
