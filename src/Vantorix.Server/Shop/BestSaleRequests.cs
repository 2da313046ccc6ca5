using System.Globalization;

namespace Vantorix.Server;

/// <summary>A sale of three days every other week. What it holds goes round, and each fourth one is the month's.</summary>
public sealed class BestSaleRequests(ServerClock clock) : Requests
{
    const int Days = 3, DaysBetween = 14;

    static readonly DateTime FirstFriday = new(2026, 1, 2, 0, 0, 0, DateTimeKind.Utc);
    static readonly int[] Kinds = [1, 3, 5, 1, 2, 15];

    public GetDataBestSaleResponse BestSale(Call call, GetDataBestSaleRequest request)
    {
        int number = (int)Math.Floor((clock.UtcNow - FirstFriday).TotalDays / DaysBetween);
        DateTime start = FirstFriday.AddDays(number * DaysBetween);
        if (clock.UtcNow >= start.AddDays(Days))
            return new();
        return new()
        {
            data = new()
            {
                outOfDate = start.ToBinary().ToString(CultureInfo.InvariantCulture),
                totalDaySale = Days,
                type = Kinds[(number % Kinds.Length + Kinds.Length) % Kinds.Length],
                monthlySale = number % 4 == 3 ? start.Month : 0,
            },
        };
    }
}
