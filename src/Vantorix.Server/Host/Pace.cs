using System.Collections.Concurrent;
using System.Diagnostics;

namespace Vantorix.Server;

/// <summary>Rate limit per caller: a burst at once, then a fixed amount per second.</summary>
public sealed class Pace(double burst, double perSecond)
{
    const int ManyToRemember = 20_000;

    sealed class Purse { public double Left; public long At; }

    readonly ConcurrentDictionary<string, Purse> purses = [];
    long swept = Stopwatch.GetTimestamp();

    /// <summary>A call may cost more than is left. The balance is then negative, and further calls are refused until it has recovered.</summary>
    public bool Allow(string who, double cost = 1)
    {
        if (purses.Count > ManyToRemember)
            Sweep();
        Purse purse = purses.GetOrAdd(who, _ => new Purse { Left = burst, At = Stopwatch.GetTimestamp() });
        lock (purse)
        {
            long now = Stopwatch.GetTimestamp();
            purse.Left = Math.Min(burst, purse.Left + Stopwatch.GetElapsedTime(purse.At, now).TotalSeconds * perSecond);
            purse.At = now;
            if (purse.Left <= 0)
                return false;
            purse.Left -= cost;
            return true;
        }
    }

    /// <summary>Removes only callers whose balance is full again, because forgetting any other caller would refill his balance.</summary>
    void Sweep()
    {
        long last = Interlocked.Read(ref swept), now = Stopwatch.GetTimestamp();
        if (Stopwatch.GetElapsedTime(last, now) < TimeSpan.FromSeconds(1) || Interlocked.CompareExchange(ref swept, now, last) != last)
            return;
        foreach ((string who, Purse purse) in purses)
        {
            if (purse.Left + Stopwatch.GetElapsedTime(purse.At, now).TotalSeconds * perSecond >= burst)
                purses.TryRemove(who, out _);
        }
    }
}
