using System.Globalization;

namespace Vantorix.Server;

/// <summary>The operator's own sale, or the usual one of every other week.</summary>
public sealed class BestSaleRequests(ServerClock clock, SettingsFiles files, PlayerCards cards) : Requests
{
    public GetDataBestSaleResponse BestSale(Call call, GetDataBestSaleRequest request)
    {
        ControlFirebaseDatabase control = files.Get<ControlFirebaseDatabase>();
        bool isEvent = control.isEvent != 0 && IsEvent(clock.UtcNow);
        if (control.isBestSale == 0)
            return new();
        if (files.Get<OperatorOffers>().Sale is { } sale)
        {
            // They buy nothing then, and the shop would refuse to sell them.
            if (sale.Kind == SaleKind.Coins && !isEvent)
                return new();
            // Who has first seen it on its last day has his days before him.
            string country = cards.Find(call.Id)?.idCountry ?? "";
            return sale.IsFor(country, clock.UtcNow) || sale.IsFor(country, clock.UtcNow.AddDays(-sale.Days)) ? new() { data = Tell(sale.Begins, sale.Days, (int)sale.Kind!) } : new();
        }
        // Whoever saves for something until tomorrow finds it there, also when the event begins overnight.
        return new() { data = SaleCalendar.At(clock.UtcNow, isEvent && IsEvent(SaleCalendar.LastStart(clock.UtcNow))) };
    }

    static bool IsEvent(DateTime now) => EventCalendar.Big(now) is var big && ServerClock.ToMilliseconds(now) >= big.beginTime && ServerClock.ToMilliseconds(now) < big.endTime;

    static DataBestSale Tell(DateTime start, int days, int kind) =>
        new() { outOfDate = start.ToBinary().ToString(CultureInfo.InvariantCulture), totalDaySale = days, type = kind };
}
