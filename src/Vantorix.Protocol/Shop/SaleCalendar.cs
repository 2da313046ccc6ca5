using System.Globalization;

namespace Vantorix.Protocol;

/// <summary>
/// Schedules a sale of three days every other week. Its goods rotate, and every fourth sale includes the monthly pack.
/// It depends on the date alone, so a game without a server has the same sales.
/// </summary>
public static class SaleCalendar
{
    const int SaleDays = 3;
    const int DaysBetweenSales = 14;
    const int SalesPerMonthlyPack = 4;

    static readonly DateTime FirstFriday = new(2026, 1, 2, 0, 0, 0, DateTimeKind.Utc);
    static readonly SaleGoods[] GoodsRotation =
    [
        SaleGoods.Crystals,
        SaleGoods.DroneTickets,
        SaleGoods.EvolveStones,
        SaleGoods.Crystals,
        SaleGoods.MythicalChests,
        SaleGoods.ShipPieces,
    ];

    /// <summary>
    /// Returns the sale at that time, if any. Each player has three days from when he first sees it, which can be on
    /// its last day, so it is available for six days. During an event it sells event coins, which are only useful then.
    /// </summary>
    public static SaleAnnouncement? FindSale(DateTime utc, bool isEvent)
    {
        int number = GetSaleNumber(utc);
        DateTime start = GetLatestStart(utc);
        if (utc >= start.AddDays(2 * SaleDays))
            return null;
        bool hasMonthlyPack = number % SalesPerMonthlyPack == SalesPerMonthlyPack - 1;
        return new()
        {
            StartTimeText = start.ToBinary().ToString(CultureInfo.InvariantCulture),
            DayCount = SaleDays,
            Goods = (int)(isEvent ? SaleGoods.EventCoins : GetGoods(number)),
            PackMonth = hasMonthlyPack ? start.Month : 0,
        };
    }

    /// <summary>Returns the start of the latest sale.</summary>
    public static DateTime GetLatestStart(DateTime utc) => FirstFriday.AddDays(GetSaleNumber(utc) * DaysBetweenSales);

    /// <summary>Returns the number of the latest sale. The first one has 0, and earlier ones are negative.</summary>
    static int GetSaleNumber(DateTime utc) => (int)Math.Floor((utc - FirstFriday).TotalDays / DaysBetweenSales);

    static SaleGoods GetGoods(int number)
    {
        int turn = number % GoodsRotation.Length;
        return GoodsRotation[turn >= 0 ? turn : turn + GoodsRotation.Length];
    }
}
