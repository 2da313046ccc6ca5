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
    const int EventCoins = 6;

    static readonly DateTime FirstFriday = new(2026, 1, 2, 0, 0, 0, DateTimeKind.Utc);
    static readonly int[] GoodsInTurn = [1, 3, 5, 1, 2, 15];

    static int NumberAt(DateTime utc) => (int)Math.Floor((utc - FirstFriday).TotalDays / DaysBetweenSales);

    /// <summary>Returns the start of the latest sale.</summary>
    public static DateTime LastStart(DateTime utc) => FirstFriday.AddDays(NumberAt(utc) * DaysBetweenSales);

    /// <summary>
    /// Returns the sale at that time, if any. It is available for twice its duration, since a player who first sees it
    /// on the last day still gets all three days. During an event it sells event coins, which are only useful then.
    /// </summary>
    public static SaleAnnouncement? SaleAt(DateTime utc, bool isEvent)
    {
        int number = NumberAt(utc);
        DateTime start = LastStart(utc);
        return utc >= start.AddDays(2 * SaleDays)
            ? null
            : new()
            {
                StartTimeText = start.ToBinary().ToString(CultureInfo.InvariantCulture),
                DayCount = SaleDays,
                Goods = isEvent
                    ? EventCoins
                    : GoodsInTurn[(number % GoodsInTurn.Length + GoodsInTurn.Length) % GoodsInTurn.Length],
                PackMonth = number % SalesPerMonthlyPack == SalesPerMonthlyPack - 1 ? start.Month : 0,
            };
    }
}
