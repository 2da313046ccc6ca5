using System.Globalization;

namespace Vantorix.Protocol;

/// <summary>
/// Schedules a sale of three days every other week. Its goods rotate, and every fourth sale includes the monthly pack.
/// It depends on the date alone, so a game without a server has the same sales.
/// </summary>
public static class SaleCalendar
{
    const int Days = 3;
    const int DaysBetween = 14;
    const int SalesOfMonth = 4;
    const int EventCoins = 6;

    static readonly DateTime FirstFriday = new(2026, 1, 2, 0, 0, 0, DateTimeKind.Utc);
    static readonly int[] Kinds = [1, 3, 5, 1, 2, 15];

    static int NumberAt(DateTime utc) => (int)Math.Floor((utc - FirstFriday).TotalDays / DaysBetween);

    /// <summary>Returns the start of the latest sale.</summary>
    public static DateTime LastStart(DateTime utc) => FirstFriday.AddDays(NumberAt(utc) * DaysBetween);

    /// <summary>
    /// Returns the sale at that time, if any. It is available for twice its duration, since a player who first sees it
    /// on the last day still gets all three days. During an event it sells event coins, which are only useful then.
    /// </summary>
    public static DataBestSale? At(DateTime utc, bool isEvent)
    {
        int number = NumberAt(utc);
        DateTime start = LastStart(utc);
        return utc >= start.AddDays(2 * Days)
            ? null
            : new()
            {
                outOfDate = start.ToBinary().ToString(CultureInfo.InvariantCulture),
                totalDaySale = Days,
                type = isEvent ? EventCoins : Kinds[(number % Kinds.Length + Kinds.Length) % Kinds.Length],
                monthlySale = number % SalesOfMonth == SalesOfMonth - 1 ? start.Month : 0,
            };
    }
}
