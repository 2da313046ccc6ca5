using System.Collections.Concurrent;
using System.Diagnostics;

namespace Vantorix.Server;

/// <summary>
/// Limits how much each caller may use. He begins with a full balance, the burst. Each call is paid from it, and it
/// refills by a fixed amount per second.
/// </summary>
public sealed class RateLimit(double burst, double perSecond)
{
    /// <summary>With more callers than this, those who have not called for a while are forgotten.</summary>
    const int SweepThreshold = 20_000;

    sealed class Allowance
    {
        public double Balance;
        public long UpdatedAt;
    }

    readonly ConcurrentDictionary<string, Allowance> allowances = [];
    long lastSweep = Stopwatch.GetTimestamp();

    /// <summary>
    /// Returns whether a caller may go on, and charges him if so. A call may cost more than he has left. His balance is
    /// then negative, and he is refused until it has recovered.
    /// </summary>
    public bool Allow(string caller, double cost = 1)
    {
        if (allowances.Count > SweepThreshold)
            Sweep();
        Allowance allowance = allowances.GetOrAdd(
            caller,
            _ => new Allowance { Balance = burst, UpdatedAt = Stopwatch.GetTimestamp() }
        );
        lock (allowance)
        {
            long now = Stopwatch.GetTimestamp();
            double refill = Stopwatch.GetElapsedTime(allowance.UpdatedAt, now).TotalSeconds * perSecond;
            allowance.Balance = Math.Min(burst, allowance.Balance + refill);
            allowance.UpdatedAt = now;
            if (allowance.Balance <= 0)
                return false;
            allowance.Balance -= cost;
            return true;
        }
    }

    /// <summary>
    /// Removes only callers whose balance is full again, because forgetting any other caller would refill his balance.
    /// </summary>
    void Sweep()
    {
        long last = Interlocked.Read(ref lastSweep);
        long now = Stopwatch.GetTimestamp();
        if (Stopwatch.GetElapsedTime(last, now) < TimeSpan.FromSeconds(1))
            return;
        bool isOtherThreadSweeping = Interlocked.CompareExchange(ref lastSweep, now, last) != last;
        if (isOtherThreadSweeping)
            return;
        foreach ((string caller, Allowance allowance) in allowances)
        {
            double refill = Stopwatch.GetElapsedTime(allowance.UpdatedAt, now).TotalSeconds * perSecond;
            if (allowance.Balance + refill >= burst)
                allowances.TryRemove(caller, out _);
        }
    }
}
