namespace Vantorix.Tests;

static class TestEvents
{
    /// <summary>Noon of a usual day, on which <see cref="StartAll"/> starts the events.</summary>
    public static readonly DateTime Noon = new(2031, 6, 18, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>Starts all small events for three days, and gives the player the level that they need.</summary>
    public static void StartAll()
    {
        DeviceClock.SystemClock = static () => Noon;
        SessionRunner.EnsureInstance();
        ProtectedData.Set(SaveKeys.CampaignLevel, 31);
        Start(days: 3);
    }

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
