namespace Vantorix.Tests;

/// <summary>A clock that stands still until the test advances it.</summary>
sealed class ManualClock(DateTime start) : TimeProvider
{
    sealed class ManualTimer(Action onDue, TimeSpan dueAt) : ITimer
    {
        public TimeSpan DueAt => dueAt;
        public Action OnDue => onDue;

        public bool Change(TimeSpan dueTime, TimeSpan period) => throw new NotSupportedException();

        public void Dispose() { }

        public ValueTask DisposeAsync() => default;
    }

    readonly List<ManualTimer> timers = [];

    /// <summary>Time since the start of the clock.</summary>
    public TimeSpan Passed { get; private set; }

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => Passed.Ticks;

    public override DateTimeOffset GetUtcNow() => start + Passed;

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        ManualTimer timer = new(() => callback(state), Passed + dueTime);
        lock (timers)
            timers.Add(timer);
        return timer;
    }

    /// <summary>Advances the clock, and runs the timers that are due on the way, one after another.</summary>
    /// <param name="finish">Waits until everything that a timer has started is done.</param>
    public void Advance(TimeSpan time, Action finish)
    {
        TimeSpan end = Passed + time;
        // Otherwise, what waits for a timer would continue on another thread.
        SynchronizationContext? context = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(null);
        while (TakeNext(end) is { } timer)
        {
            Passed = timer.DueAt > Passed ? timer.DueAt : Passed;
            timer.OnDue();
            finish();
        }
        Passed = end;
        SynchronizationContext.SetSynchronizationContext(context);
    }

    ManualTimer? TakeNext(TimeSpan end)
    {
        lock (timers)
        {
            ManualTimer? next = timers.MinBy(static timer => timer.DueAt);
            if (next == null || next.DueAt > end)
                return null;
            timers.Remove(next);
            return next;
        }
    }
}
