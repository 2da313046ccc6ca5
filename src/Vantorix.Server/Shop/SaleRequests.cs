using System.Globalization;

namespace Vantorix.Server;

/// <summary>Requests for the current sale: the operator's own, or the regular one every other week.</summary>
public sealed class SaleRequests(ServerClock clock, SettingsFiles files, PlayerCards cards) : RequestGroup
{
    /// <summary>Returns the current sale, or none.</summary>
    public ReadSaleResponse ReadSale(Sender sender, ReadSaleRequest request)
    {
        FeatureSwitches switches = files.Get<FeatureSwitches>();
        if (switches.BigSales == 0)
            return new();
        bool isEventRunning = switches.Events != 0 && IsEvent(clock.UtcNow);
        if (files.Get<OperatorOffers>().BigSale is { } sale)
        {
            // Event coins buy nothing outside an event, and the shop would refuse to sell them.
            bool areGoodsUseful = sale.Goods != SaleGoods.EventCoins || isEventRunning;
            return areGoodsUseful && IsRunningFor(sender.PlayerId, sale)
                ? new() { Sale = CreateSale(sale.Start, sale.DayCount, (int)sale.Goods!) }
                : new();
        }
        // A sale keeps its kind even if an event begins while it runs, so that players who are saving up for something
        // still find it the next day.
        bool isEventSale = isEventRunning && IsEvent(SaleCalendar.GetLatestStart(clock.UtcNow));
        return new() { Sale = SaleCalendar.FindSale(clock.UtcNow, isEventSale) };
    }

    /// <summary>
    /// Whether a sale runs for this player. It lasts its full length from the day on which he first sees it. This may
    /// be its last day, so some players still need the sale after its end.
    /// </summary>
    bool IsRunningFor(string playerId, BigSale sale)
    {
        string country = cards.Find(playerId)?.CountryCode ?? "";
        return sale.IsFor(country, clock.UtcNow) || sale.IsFor(country, clock.UtcNow.AddDays(-sale.DayCount));
    }

    /// <summary>Whether a big event runs at that time.</summary>
    static bool IsEvent(DateTime now)
    {
        EventInfo bigEvent = EventCalendar.GetCurrentBigEvent(now);
        long time = ServerClock.ToMilliseconds(now);
        return time >= bigEvent.StartTime && time < bigEvent.EndTime;
    }

    static SaleAnnouncement CreateSale(DateTime start, int days, int goods) =>
        new()
        {
            StartTimeText = start.ToBinary().ToString(CultureInfo.InvariantCulture),
            DayCount = days,
            Goods = goods,
        };
}
