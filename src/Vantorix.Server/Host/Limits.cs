using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;

namespace Vantorix.Server;

/// <summary>A game asks a few times a minute, and in bursts when a screen opens. Who asks far more often has to wait.</summary>
public sealed class Limits(int burst = 200, double perSecond = 20)
{
    public const int LongestMessage = 4 << 20;
    const int TooManyToRemember = 20_000;

    sealed class Purse { public double Left; public long At; }

    readonly ConcurrentDictionary<string, Purse> purses = [];

    /// <summary>A house may have several players, but not thousands of names. This machine is not counted.</summary>
    public bool AllowPlace(IPAddress? place) => place == null || IPAddress.IsLoopback(place) || Allow(place.ToString(), 5);

    public bool Allow(string who, int players = 1)
    {
        if (purses.Count > TooManyToRemember)
            purses.Clear();
        Purse purse = purses.GetOrAdd(who, _ => new Purse { Left = burst * players, At = Stopwatch.GetTimestamp() });
        lock (purse)
        {
            long now = Stopwatch.GetTimestamp();
            purse.Left = Math.Min(burst * players, purse.Left + Stopwatch.GetElapsedTime(purse.At, now).TotalSeconds * perSecond * players);
            purse.At = now;
            if (purse.Left < 1)
                return false;
            purse.Left--;
            return true;
        }
    }
}
