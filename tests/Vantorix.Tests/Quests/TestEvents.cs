namespace Vantorix.Tests;

static class TestEvents
{
    /// <summary>Starts small events that end after some days. All of them if none are named.</summary>
    public static void Start(int days, params MiniEvent[] kinds)
    {
        long end = new DateTimeOffset(TrustedTime.Instance.UtcNow.AddDays(days)).ToUnixTimeMilliseconds();
        MiniEvents.StoreEvents([
            .. (kinds is [] ? Enum.GetValues<MiniEvent>() : kinds).Select(kind => new MiniEventInfo
            {
                RunNumber = 1,
                Kind = (int)kind,
                IsEnabled = true,
                EndTime = end,
            }),
        ]);
    }
}
