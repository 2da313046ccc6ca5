using System.Globalization;

namespace Vantorix.Server;

/// <summary>Requests for the current sale: the operator's own, or the regular one every other week.</summary>
public sealed class SaleRequests(ServerClock clock, SettingsFiles files, PlayerCards cards) : RequestGroup
{
    public GetSaleResponse ReadSale(Call call, GetSaleRequest request)
    {
        FeatureSwitches switches = files.Get<FeatureSwitches>();
        if (switches.BigSales == 0)
            return new();
        bool isEvent = switches.Events != 0 && IsEvent(clock.UtcNow);
        if (files.Get<OperatorOffers>().BigSale is { } sale)
        {
            // Event coins buy nothing outside an event, and the shop would refuse to sell them.
            if (sale.Goods == SaleGoods.Coins && !isEvent)
                return new();
            // A player who first sees the sale on its last day still gets its full length.
            string country = cards.Find(call.PlayerId)?.CountryCode ?? "";
            bool isRunning =
                sale.IsFor(country, clock.UtcNow) || sale.IsFor(country, clock.UtcNow.AddDays(-sale.DayCount));
            return isRunning ? new() { Sale = CreateSale(sale.Begins, sale.DayCount, (int)sale.Goods!) } : new();
        }
        // A sale keeps its kind even if an event begins while it runs, so that players who are saving up for something
        // still find it the next day.
        bool isEventSale = isEvent && IsEvent(SaleCalendar.LastStart(clock.UtcNow));
        return new() { Sale = SaleCalendar.SaleAt(clock.UtcNow, isEventSale) };
    }

    static bool IsEvent(DateTime now)
    {
        EventInfo bigEvent = EventCalendar.CurrentBigEvent(now);
        long time = ServerClock.ToMilliseconds(now);
        return time >= bigEvent.BeginTime && time < bigEvent.EndTime;
    }

    static SaleAnnouncement CreateSale(DateTime start, int days, int goods) =>
        new()
        {
            StartTimeText = start.ToBinary().ToString(CultureInfo.InvariantCulture),
            DayCount = days,
            Goods = goods,
        };
}
