namespace Vantorix.Server;

/// <summary>
/// This machine's time and random numbers. The whole server takes them from here, so that tests can replace them and get
/// the same results each time. Only secrets and the limits for requests do not.
/// </summary>
static class Machine
{
    internal static TimeProvider Time = TimeProvider.System;
    internal static Random Random = Random.Shared;

    public static DateTime UtcNow => Time.GetUtcNow().UtcDateTime;

    /// <summary>A clock that always runs on, however the date is changed.</summary>
    public static TimeSpan Uptime => Time.GetElapsedTime(0);

    /// <summary>The <see cref="Uptime"/> in milliseconds.</summary>
    public static long Milliseconds => (long)Uptime.TotalMilliseconds;

    /// <summary>Returns a new id of 32 digits and letters.</summary>
    public static string CreateId()
    {
        Span<byte> bytes = stackalloc byte[16];
        Random.NextBytes(bytes);
        return Convert.ToHexStringLower(bytes);
    }
}
