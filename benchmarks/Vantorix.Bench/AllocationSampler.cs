/*
 * Listens to the runtime's own event source and tallies its allocation ticks by type name. The
 * owner switches counting on around the code of interest with IsOn, and afterwards reads the tally
 * from Lines, largest count first.
 */
using System.Diagnostics.Tracing;

/// <summary>
/// Counts allocations by type while it is on. The runtime reports only the object that crosses each further 100 kB.
/// </summary>
sealed class AllocationSampler : EventListener
{
    const int GarbageCollection = 1;
    const string Tick = "GCAllocationTick";

    /// <summary>
    /// Initialised before the base constructor runs, which can already call back into
    /// OnEventSourceCreated.
    /// </summary>
    readonly Dictionary<string, int> samples = [];

    public bool IsOn { get; set; }

    public IEnumerable<string> Lines =>
        samples.OrderByDescending(static type => type.Value).Select(static type => $"{type.Value, 5}  {type.Key}");

    protected override void OnEventSourceCreated(EventSource source)
    {
        // Allocation ticks are verbose events, so a lower level would leave the tally empty.
        if (source.Name == "Microsoft-Windows-DotNETRuntime")
            EnableEvents(source, EventLevel.Verbose, (EventKeywords)GarbageCollection);
    }

    protected override void OnEventWritten(EventWrittenEventArgs written)
    {
        // The runtime appends a version to the event name, hence the prefix match.
        if (
            !IsOn
            || written.EventName?.StartsWith(Tick, StringComparison.Ordinal) != true
            || written.PayloadNames?.IndexOf("TypeName") is not { } place
            || place < 0
        )
            return;
        string type = written.Payload![place] as string ?? "?";
        lock (samples)
            samples[type] = samples.GetValueOrDefault(type) + 1;
    }
}
