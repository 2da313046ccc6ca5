using System.Collections;
using System.Globalization;
using System.Net.NetworkInformation;

namespace Vantorix.Game;

/// <summary>Source of the last time reading.</summary>
public enum TimeType
{
    Local = 0,
    Korvo = 1,
    Web = 2,
    Unbiased = 3,
}

/// <summary>
/// The time used by all rules that depend on dates. It comes from the web or the game server and then advances with the
/// process's clock. The device's clock is used only if neither is available.
/// </summary>
public partial class TrustedTime : PersistentSingleton<TrustedTime>
{
    const int MAX_RETRY = 5;
    const float RetryDelay = 5;
    const string HttpDate = "ddd, dd MMM yyyy HH:mm:ss 'GMT'";

    static readonly HttpClient Web = new() { Timeout = TimeSpan.FromSeconds(4) };

    static int retryCount;
    static DateTime timeAtFetch;
    static DateTime deviceAtFetch;
    static double fetchTimeSinceStartUp;
    static long korvoTimestamp;
    static double korvoFetchTimeSinceStartUp;
    static double clockRate = 1;

    /// <summary>
    /// Whether the web or the game server has provided the time. Stays true for the rest of the session.
    /// </summary>
    public static bool hasTime { get; private set; }

    public static TimeType timeType { get; private set; }

    // Tests replace the web request, the network check and the clock.
    internal static Func<Task<string?>> FetchDate = static () => Task.Run(FetchDateFromWeb);
    internal static Func<bool> IsOnline = static () =>
        ServerLink.IsOpen || ServiceSettings.Current.TimeSite != "" && NetworkInterface.GetIsNetworkAvailable();
    internal static Func<double> RealTime = static () => Engine.Time.RealSinceStart;

    static (double CheckedAt, bool IsOnline) online = (double.NegativeInfinity, false);

    Routine? corRequestTime;

    /// <summary>Whether no trusted time can be expected: the game is offline, or all attempts have failed.</summary>
    public bool HasGivenUp => !hasTime && (corRequestTime is { IsDone: true } || !WasOnline());

    /// <summary>Cached for two seconds, because the check enumerates all network interfaces.</summary>
    static bool WasOnline()
    {
        const double CacheSeconds = 2;
        if (RealTime() - online.CheckedAt > CacheSeconds)
            online = (RealTime(), IsOnline());
        return online.IsOnline;
    }

    static TrustedTime() => World.OnReset(ResetTime);

    internal static void ResetTime()
    {
        retryCount = 0;
        korvoTimestamp = 0;
        hasTime = false;
        timeType = TimeType.Local;
        _utcDif = null;
        clockRate = 1;
        online = (double.NegativeInfinity, false);
    }

    protected override void OnEnable() => RequestTime(false);

    public void RequestTime(bool delay)
    {
        if (hasTime)
            return;
        StopRoutine(corRequestTime);
        corRequestTime = StartRoutine(Request(delay));
    }

    IEnumerator Request(bool delay)
    {
        if (delay)
            yield return Wait.RealSeconds(RetryDelay);
        while (!hasTime && retryCount <= MAX_RETRY)
        {
            if (!IsOnline())
            {
                yield return Wait.RealSeconds(RetryDelay);
                continue;
            }
            retryCount++;
            Task<string?> answer = FetchDate();
            while (!answer.IsCompleted)
                yield return null;
            if (ApplyDate(answer.IsCompletedSuccessfully ? answer.Result : null))
                break;
            yield return Wait.RealSeconds(RetryDelay);
        }
        while (timeType == TimeType.Web)
        {
            yield return Wait.RealSeconds(RetryDelay);
            if (!HasSlept())
                continue;
            Task<string?> answer = FetchDate();
            while (!answer.IsCompleted)
                yield return null;
            ApplyDate(answer.IsCompletedSuccessfully ? answer.Result : null);
        }
    }

    /// <summary>
    /// Whether the machine has slept since the last reading. The process's clock stops during sleep; the device's date
    /// does not.
    /// </summary>
    static bool HasSlept()
    {
        double deviceSeconds = (DeviceClock.SystemClock() - deviceAtFetch).TotalSeconds;
        double processSeconds = RealTime() - fetchTimeSinceStartUp;
        return Math.Abs(deviceSeconds - processSeconds) > Tolerance.TotalSeconds;
    }

    static bool ApplyDate(string? date)
    {
        if (string.IsNullOrEmpty(date))
            return korvoTimestamp != 0 && SetAnchor(ServerTime(), TimeType.Korvo);
        return DateTime.TryParseExact(
                date,
                HttpDate,
                CultureInfo.InvariantCulture,
                DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal,
                out DateTime time
            ) && SetAnchor(time, TimeType.Web);
    }

    /// <summary>
    /// Converts a server's milliseconds since 1970 to a date. Clamps invalid values: they get stored, and would break
    /// the screens that show them from then on.
    /// </summary>
    public static DateTime DateOf(long milliseconds) =>
        DateTime.UnixEpoch.AddMilliseconds(Math.Clamp(milliseconds, 0, MaxMilliseconds));

    /// <summary>
    /// The year 9892 in milliseconds since 1970: early enough to add some months without an overflow.
    /// </summary>
    const long MaxMilliseconds = 250_000_000_000_000;

    static DateTime ServerTime() =>
        DateOf(korvoTimestamp).AddSeconds((RealTime() - korvoFetchTimeSinceStartUp) * clockRate);

    static bool SetAnchor(DateTime time, TimeType source)
    {
        timeAtFetch = time;
        fetchTimeSinceStartUp = RealTime();
        deviceAtFetch = DeviceClock.SystemClock();
        timeType = source;
        DeviceClock.Correct(time);
        hasTime = true;
        return true;
    }

    /// <summary>
    /// Returns null if there is no network, no date in the response, or a game server to provide the time.
    /// </summary>
    static async Task<string?> FetchDateFromWeb()
    {
        if (ServerLink.IsOpen || ServiceSettings.Current.TimeSite is not { Length: > 0 } site)
            return null;
        try
        {
            using HttpResponseMessage response = await Web.GetAsync(site, HttpCompletionOption.ResponseHeadersRead)
                .ConfigureAwait(false);
            return response.Headers.TryGetValues("date", out IEnumerable<string>? dates)
                ? dates.FirstOrDefault()
                : null;
        }
        catch (Exception error) when (error is HttpRequestException or TaskCanceledException or UriFormatException)
        {
            return null;
        }
    }

    /// <summary>Stores the time sent by the game server, in milliseconds since 1970.</summary>
    public static void SetKorvoTime(long timestamp)
    {
        korvoTimestamp = timestamp;
        korvoFetchTimeSinceStartUp = RealTime();
    }

    /// <summary>Switches to the server's clock, which may be set ahead and run faster than real time.</summary>
    internal static void Follow(long timestamp, double rate)
    {
        clockRate = rate;
        SetKorvoTime(timestamp);
        SetAnchor(ServerTime(), TimeType.Korvo);
    }

    static double SecondsSinceFetch => (RealTime() - fetchTimeSinceStartUp) * clockRate;

    public DateTime UtcNow
    {
        get
        {
            if (usesDeviceTime)
                return DateTime.UtcNow;
            if (hasTime)
                return timeAtFetch.AddSeconds(SecondsSinceFetch);
            timeType = TimeType.Unbiased;
            return DeviceClock.UtcNow;
        }
    }

    /// <summary>Local time by the player's stored UTC offset, not by the device's time zone.</summary>
    public DateTime Now =>
        usesDeviceTime ? DateTime.Now : DateTime.SpecifyKind(UtcNow.AddSeconds(utcDif), DateTimeKind.Unspecified);
}
