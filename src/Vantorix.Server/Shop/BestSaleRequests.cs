namespace Vantorix.Server;

/// <summary>Announces the great sale.</summary>
public sealed class BestSaleRequests(ServerClock clock) : Requests
{
    public GetDataBestSaleResponse BestSale(Call call, GetDataBestSaleRequest request) => new() { data = SaleCalendar.At(clock.UtcNow, IsEvent(clock.UtcNow)) };

    static bool IsEvent(DateTime now) => EventCalendar.Big(now) is var big && ServerClock.ToMilliseconds(now) >= big.beginTime && ServerClock.ToMilliseconds(now) < big.endTime;
}
