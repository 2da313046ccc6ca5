namespace Vantorix.Game;

// Which ship is shown first.
public partial class HangarScreen
{
    /// <summary>The ship that each sale pack holds.</summary>
    static readonly Dictionary<int, int> SaleShips = new() { [5] = 4, [6] = 5, [7] = 6, [8] = 7, [13] = 8, [16] = 9 };

    const int DaysBeforeSales = 2;

    /// <summary>The one just tried, the one that the home screen pointed at, the one on sale, or the best one owned.</summary>
    static int FirstShip()
    {
        if (ItemManager.shipTryNow != 0)
            return Math.Clamp(Take(ref ItemManager.shipTryNow), 1, GameNumbers.MAX_SHIP);
        if (ItemManager.clickUpgradeHome == 1)
            (ItemManager.shipRecommend, ItemManager.clickUpgradeHome) = (ItemManager.shipNotiRequire, 2);
        // A red dot that led to something else would be a lie.
        bool isPointedAt = ItemManager.shipRecommend != 0;
        if (!isPointedAt)
        {
            ItemManager.shipRecommend = BestOwned();
            if (ItemManager.miniShipTryNow == 0)
                ItemManager.miniShipTryNow = Take(ref ItemManager.droneNotiRequire);
        }
        if (!isPointedAt && !ItemManager.isGoShipSale && SaleOfTheDay.IsRunning && ItemManager.GetDayTotalPlay() >= DaysBeforeSales
            && SaleShips.TryGetValue(MGEncryptedData.GetInt("ItemSale"), out int sold) && !Ships.IsOwned(sold))
            (ItemManager.shipRecommend, ItemManager.isGoShipSale) = (sold, true);
        return Math.Clamp(Take(ref ItemManager.shipRecommend), 1, GameNumbers.MAX_SHIP);
    }

    static int Take(ref int ship)
    {
        int taken = ship;
        ship = 0;
        return taken;
    }

    /// <summary>Who has no more than what everybody has begins with the first.</summary>
    internal static int BestOwned()
    {
        int ship = GameNumbers.MAX_SHIP;
        while (ship > Ships.AlwaysOwned && !Ships.IsOwned(ship))
            ship--;
        return ship == Ships.AlwaysOwned ? 1 : ship;
    }
}
