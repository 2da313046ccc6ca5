using System.Globalization;

namespace Vantorix.Server;

/// <summary>Requests for the current sale: the operator's own, or the regular one every other week.</summary>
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
            // Event coins buy nothing outside an event, and the shop would refuse to sell them.
            if (sale.Kind == SaleKind.Coins && !isEvent)
                return new();
            // A player who first sees the sale on its last day still gets its full length.
            string country = cards.Find(call.Id)?.idCountry ?? "";
            return sale.IsFor(country, clock.UtcNow) || sale.IsFor(country, clock.UtcNow.AddDays(-sale.Days))
                ? new() { data = CreateSale(sale.Begins, sale.Days, (int)sale.Kind!) }
                : new();
        }
        // A sale keeps its kind even if an event begins while it runs, so that players who are saving up for something
        // still find it the next day.
        return new() { data = SaleCalendar.At(clock.UtcNow, isEvent && IsEvent(SaleCalendar.LastStart(clock.UtcNow))) };
    }

    static bool IsEvent(DateTime now)
    {
        EventInfo bigEvent = EventCalendar.CurrentBigEvent(now);
        long time = ServerClock.ToMilliseconds(now);
        return time >= bigEvent.beginTime && time < bigEvent.endTime;
    }

    static DataBestSale CreateSale(DateTime start, int days, int kind) =>
        new()
        {
            outOfDate = start.ToBinary().ToString(CultureInfo.InvariantCulture),
            totalDaySale = days,
            type = kind,
        };
}
