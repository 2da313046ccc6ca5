using System.Globalization;

namespace Vantorix.Server;

/// <summary>The operator's own sale, or one of three days every other week: what it holds goes round, and each fourth one is the month's.</summary>
public sealed class BestSaleRequests(ServerClock clock, SettingsFiles files, PlayerCards cards) : Requests
{
    const int Days = 3, DaysBetween = 14;

    static readonly DateTime FirstFriday = new(2026, 1, 2, 0, 0, 0, DateTimeKind.Utc);
    static readonly int[] Kinds = [1, 3, 5, 1, 2, 15];

    public GetDataBestSaleResponse BestSale(Call call, GetDataBestSaleRequest request)
    {
        if (files.Get<ControlFirebaseDatabase>().isBestSale == 0)
            return new();
        if (files.Get<OperatorOffers>().Sale is { } sale)
            return sale.IsFor(cards.Find(call.Id)?.idCountry ?? "", clock.UtcNow) ? new() { data = Tell(sale.Begins, sale.Days, (int)sale.Kind!) } : new();
        int number = (int)Math.Floor((clock.UtcNow - FirstFriday).TotalDays / DaysBetween);
        DateTime start = FirstFriday.AddDays(number * DaysBetween);
        if (clock.UtcNow >= start.AddDays(Days))
            return new();
        return new() { data = Tell(start, Days, Kinds[(number % Kinds.Length + Kinds.Length) % Kinds.Length], number % 4 == 3 ? start.Month : 0) };
    }

    static DataBestSale Tell(DateTime start, int days, int kind, int month = 0) =>
        new() { outOfDate = start.ToBinary().ToString(CultureInfo.InvariantCulture), totalDaySale = days, type = kind, monthlySale = month };
}
