using System.Globalization;

namespace Vantorix.Protocol;

/// <summary>
/// A great sale of three days every other week. What it holds goes round, and each fourth one is the month's. It follows from the
/// date alone, so a game without a server keeps the same one.
/// </summary>
public static class SaleCalendar
{
    const int Days = 3, DaysBetween = 14, SalesOfMonth = 4, EventCoins = 6;

    static readonly DateTime FirstFriday = new(2026, 1, 2, 0, 0, 0, DateTimeKind.Utc);
    static readonly int[] Kinds = [1, 3, 5, 1, 2, 15];

    static int NumberAt(DateTime utc) => (int)Math.Floor((utc - FirstFriday).TotalDays / DaysBetween);

    /// <summary>When the last one began.</summary>
    public static DateTime LastStart(DateTime utc) => FirstFriday.AddDays(NumberAt(utc) * DaysBetween);

    /// <summary>
    /// The sale that runs then, if there is one, also for whoever has seen it on its last day and has his days before him.
    /// While an event runs it sells what can only be spent there.
    /// </summary>
    public static DataBestSale? At(DateTime utc, bool isEvent)
    {
        int number = NumberAt(utc);
        DateTime start = LastStart(utc);
        return utc >= start.AddDays(2 * Days) ? null : new()
        {
            outOfDate = start.ToBinary().ToString(CultureInfo.InvariantCulture),
            totalDaySale = Days,
            type = isEvent ? EventCoins : Kinds[(number % Kinds.Length + Kinds.Length) % Kinds.Length],
            monthlySale = number % SalesOfMonth == SalesOfMonth - 1 ? start.Month : 0,
        };
    }
}
