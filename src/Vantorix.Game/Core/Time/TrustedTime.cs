using System.Collections;
using System.Globalization;
using System.Net.NetworkInformation;

namespace Vantorix.Game;

/// <summary>Source of the last time reading.</summary>
public enum TimeSource
{
    None = 0,
    GameServer = 1,
    Web = 2,
    DeviceClock = 3,
}

/// <summary>
/// The time used by all rules that depend on dates. It comes from the web or the game server and then advances with the
/// process's clock. The device's clock is used only if neither is available.
/// </summary>
public partial class TrustedTime : PersistentSingleton<TrustedTime>
{
    const int MaxRetries = 5;
    const float RetryDelay = 5;
    const string HttpDateFormat = "ddd, dd MMM yyyy HH:mm:ss 'GMT'";

    /// <summary>
    /// The year 9892 in milliseconds since 1970: early enough to add some months without an overflow.
    /// </summary>
    const long MaxMilliseconds = 250_000_000_000_000;

    static readonly HttpClient WebClient = new() { Timeout = TimeSpan.FromSeconds(4) };

    // Tests replace the web request, the network check and the clock.
    internal static Func<Task<string?>> FetchDate = static () => Task.Run(FetchDateFromWeb);
    internal static Func<bool> IsOnline = static () =>
        ServerLink.IsOpen || ServiceSettings.Current.TimeSite != "" && NetworkInterface.GetIsNetworkAvailable();
    internal static Func<double> SecondsSinceStart = static () => Engine.Time.SecondsSinceLaunch;

    /// <summary>A time, and what the process's clock showed then. It tells what time it is now.</summary>
    readonly record struct Reading(DateTime Time, double ProcessSeconds)
    {
        public static Reading Take(DateTime time) => new(time, SecondsSinceStart());

        public double ProcessSecondsSince => SecondsSinceStart() - ProcessSeconds;

        public DateTime Now => Time.AddSeconds(ProcessSecondsSince * clockRate);
    }

    // The state is static, because the game server can send the time before there is an instance.

    /// <summary>The reading that <see cref="UtcNow"/> uses if <see cref="HasTime"/> is set.</summary>
    static Reading trustedReading;

    /// <summary>What the device's clock showed at the <see cref="trustedReading"/>.</summary>
    static DateTime deviceTimeAtReading;

    /// <summary>
    /// The last time in a reply of the game server. It is only used if the web sends no date. Null if there is none.
    /// </summary>
    static Reading? serverReading;

    /// <summary>How fast the server's clock runs. Above 1 for tests of dates.</summary>
    static double clockRate = 1;

    static int retryCount;
    static (double CheckedAt, bool IsOnline) lastOnlineCheck = (double.NegativeInfinity, false);

    Routine? requestRoutine;

    static TrustedTime() => World.OnReset(ResetTime);

    internal static void ResetTime()
    {
        retryCount = 0;
        serverReading = null;
        HasTime = false;
        CurrentSource = TimeSource.None;
        storedUtcOffset = null;
        clockRate = 1;
        lastOnlineCheck = (double.NegativeInfinity, false);
    }

    /// <summary>
    /// Whether the web or the game server has provided the time. Stays true for the rest of the session.
    /// </summary>
    public static bool HasTime { get; private set; }

    public static TimeSource CurrentSource { get; private set; }

    /// <summary>Whether no trusted time can be expected: the game is offline, or all attempts have failed.</summary>
    public bool HasGivenUp => !HasTime && (requestRoutine is { IsDone: true } || !WasRecentlyOnline());

    public DateTime UtcNow
    {
        get
        {
            if (UsesDeviceTime)
                return DateTime.UtcNow;
            if (HasTime)
                return trustedReading.Now;
            CurrentSource = TimeSource.DeviceClock;
            return DeviceClock.UtcNow;
        }
    }

    /// <summary>Local time by the player's stored UTC offset, not by the device's time zone.</summary>
    public DateTime Now =>
        UsesDeviceTime
            ? DateTime.Now
            : DateTime.SpecifyKind(UtcNow.AddSeconds(UtcOffsetSeconds), DateTimeKind.Unspecified);

    /// <summary>
    /// Converts a server's milliseconds since 1970 to a date. Clamps invalid values: they get stored, and would break
    /// the screens that show them from then on.
    /// </summary>
    public static DateTime ToDate(long milliseconds) =>
        DateTime.UnixEpoch.AddMilliseconds(Math.Clamp(milliseconds, 0, MaxMilliseconds));

    protected override void OnEnable() => RequestTime(delay: false);

    /// <param name="delay">Whether to wait some seconds before the first attempt.</param>
    public void RequestTime(bool delay)
    {
        if (HasTime)
            return;
        StopRoutine(requestRoutine);
        requestRoutine = StartRoutine(KeepRequesting(delay));
    }

    /// <summary>Requests the time until it is known, and then again whenever the machine has slept.</summary>
    IEnumerator KeepRequesting(bool delay)
    {
        if (delay)
            yield return Wait.RealSeconds(RetryDelay);
        while (!HasTime && retryCount <= MaxRetries)
        {
            if (IsOnline())
            {
                retryCount++;
                yield return FetchAndApplyDate();
            }
            if (!HasTime)
                yield return Wait.RealSeconds(RetryDelay);
        }
        while (CurrentSource == TimeSource.Web)
        {
            yield return Wait.RealSeconds(RetryDelay);
            if (HasSlept())
                yield return FetchAndApplyDate();
        }
    }

    /// <summary>Cached for two seconds, because the check enumerates all network interfaces.</summary>
    static bool WasRecentlyOnline()
    {
        const double CacheSeconds = 2;
        if (SecondsSinceStart() - lastOnlineCheck.CheckedAt > CacheSeconds)
            lastOnlineCheck = (SecondsSinceStart(), IsOnline());
        return lastOnlineCheck.IsOnline;
    }

    /// <summary>
    /// Whether the machine has slept since the last reading. During sleep, the device's date goes on, but the process's
    /// clock stands still.
    /// </summary>
    static bool HasSlept()
    {
        double deviceSeconds = (DeviceClock.SystemClock() - deviceTimeAtReading).TotalSeconds;
        return Math.Abs(deviceSeconds - trustedReading.ProcessSecondsSince) > Tolerance.TotalSeconds;
    }

    static IEnumerator FetchAndApplyDate()
    {
        Task<string?> answer = FetchDate();
        while (!answer.IsCompleted)
            yield return null;
        ApplyDate(answer.IsCompletedSuccessfully ? answer.Result : null);
    }

    /// <summary>
    /// Returns null if there is no network, or no date in the response. While a game server provides the time, the web
    /// is not asked, and the result is null as well.
    /// </summary>
    static async Task<string?> FetchDateFromWeb()
    {
        if (ServerLink.IsOpen || ServiceSettings.Current.TimeSite is not { Length: > 0 } site)
            return null;
        try
        {
            using HttpResponseMessage response = await WebClient
                .GetAsync(site, HttpCompletionOption.ResponseHeadersRead)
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

    /// <summary>Applies the date of a web page, or without one the time of the game server, if that is known.</summary>
    static void ApplyDate(string? date)
    {
        if (string.IsNullOrEmpty(date))
        {
            if (serverReading is { } reading)
                Trust(reading.Now, TimeSource.GameServer);
            return;
        }
        bool isValid = DateTime.TryParseExact(
            date,
            HttpDateFormat,
            CultureInfo.InvariantCulture,
            DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal,
            out DateTime time
        );
        if (isValid)
            Trust(time, TimeSource.Web);
    }

    static void Trust(DateTime time, TimeSource source)
    {
        trustedReading = Reading.Take(time);
        deviceTimeAtReading = DeviceClock.SystemClock();
        CurrentSource = source;
        DeviceClock.Correct(time);
        HasTime = true;
    }

    /// <summary>Keeps the time sent by the game server, in milliseconds since 1970.</summary>
    public static void StoreServerTime(long timestamp) =>
        serverReading = timestamp != 0 ? Reading.Take(ToDate(timestamp)) : null;

    /// <summary>Switches to the server's clock, which may be set ahead and run faster than real time.</summary>
    internal static void FollowServerClock(long timestamp, double rate)
    {
        clockRate = rate;
        StoreServerTime(timestamp);
        Trust(ToDate(timestamp), TimeSource.GameServer);
    }
}
