namespace Vantorix.Engine;

/// <summary>
/// Delayed calls of methods by name. They also run while their object is inactive, but end when it is destroyed or
/// despawned.
/// </summary>
static class DelayedCalls
{
    /// <summary>Seconds by which a call may come early, because adding up frame times is not exact.</summary>
    const double TimeTolerance = 1e-6;

    static readonly List<Entry> Entries = [];

    sealed class Entry
    {
        public required Component Owner;
        public required string Method;

        /// <summary>Called instead of looking up the method by its name, or null.</summary>
        public Action? Action;
        public double DueTime;

        /// <summary>Seconds between two calls, or null for a single call.</summary>
        public float? Interval;
        public bool CanRunWhilePaused;

        /// <summary>The frame in which it was added. The first call comes in a later one.</summary>
        public int AddedFrame;

        /// <summary>Whether it has been cancelled, or called for the last time.</summary>
        public bool Done;
    }

    /// <param name="interval">Seconds between two calls, or null for a single call.</param>
    public static void Add(
        Component owner,
        string method,
        Action? action,
        float seconds,
        float? interval,
        bool canRunWhilePaused
    )
    {
        if (!owner.Exists())
            return;
        owner.HasDelayedCalls = true;
        Entries.Add(
            new Entry
            {
                Owner = owner,
                Method = method,
                Action = action,
                DueTime = GetTime(canRunWhilePaused) + Math.Max(0, seconds),
                Interval = interval,
                CanRunWhilePaused = canRunWhilePaused,
                AddedFrame = Time.Frame,
            }
        );
    }

    /// <summary>Cancels the calls of a method, or all calls of a component if the method is null.</summary>
    public static void Cancel(Component owner, string? method)
    {
        if (!owner.HasDelayedCalls)
            return;
        if (method == null)
            owner.HasDelayedCalls = false;
        foreach (Entry entry in Entries)
        {
            if (entry.Owner == owner && (method == null || entry.Method == method))
                entry.Done = true;
        }
    }

    public static bool IsPending(Component owner, string method) =>
        Entries.Exists(e => !e.Done && e.Owner == owner && e.Method == method);

    public static void CallDue()
    {
        // Called methods may add others, which are not due yet.
        int count = Entries.Count;
        for (int i = 0; i < count; i++)
        {
            Entry entry = Entries[i];
            if (!IsDue(entry))
                continue;
            if (entry.Interval is { } interval)
                entry.DueTime = Math.Max(entry.DueTime + interval, GetTime(entry.CanRunWhilePaused));
            else
                entry.Done = true;
            if (entry.Action != null)
                SafeCall.Run(entry.Action);
            else
                entry.Owner.Call(entry.Method);
        }
        Entries.RemoveAll(static e => e.Done);
    }

    static bool IsDue(Entry entry)
    {
        if (entry.Done || entry.AddedFrame == Time.Frame)
            return false;
        bool isPaused = !entry.CanRunWhilePaused && Time.Speed <= 0;
        return !isPaused && GetTime(entry.CanRunWhilePaused) >= entry.DueTime - TimeTolerance;
    }

    static double GetTime(bool includesPauses) => includesPauses ? Time.UnscaledNow : Time.Now;

    public static void Reset() => Entries.Clear();
}
