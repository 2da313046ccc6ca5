using System.Globalization;

namespace Vantorix.Game;

public sealed record AnalyticsEvent(string Name, (string Name, object? Value)[] Parameters)
{
    public override string ToString() =>
        Name
        + string.Concat(Parameters.Select(static parameter => $"  {parameter.Name}={FormatValue(parameter.Value)}"));

    /// <summary>Returns the value as the server knows it.</summary>
    public static string? FormatValue(object? value) =>
        value is Enum code ? StoredNames.Get(code) : Convert.ToString(value, CultureInfo.InvariantCulture);
}

/// <summary>
/// Records how players behave. There is a method for each event; those in the other files of this class are sorted by
/// topic. The developers' panel shows the latest events with all values.
/// </summary>
/// <remarks>
/// The server only receives how often each event occurred (<see cref="PlayStatistics"/>). It adds up the numbers by
/// name, so even misspelt names of events have to stay as they are.
/// </remarks>
public partial class AnalyticsManager : PersistentSingleton<AnalyticsManager>
{
    const int MaxEvents = 300;

    public readonly PlayerProperties PlayerProperties;

    public readonly PurchaseReports Purchases;

    public readonly FreeRewardReports FreeRewards;

    /// <summary>Latest events of this run, the newest last.</summary>
    public readonly List<AnalyticsEvent> Events = [];

    public AnalyticsManager()
    {
        PlayerProperties = new(this);
        Purchases = new(this);
        FreeRewards = new(this);
    }

    protected override void Start() => PlayerProperties.SetAll();

    internal void RecordEvent(string name, params (string Name, object? Value)[] parameters)
    {
        Events.Add(new AnalyticsEvent(name, parameters));
        PlayStatistics.Instance.CountEvent(Events[^1]);
        if (Events.Count > MaxEvents)
            Events.RemoveAt(0);
    }

    /// <summary>
    /// Records an event for services that tell which advert brought a player. In the list of events, an arrow marks it.
    /// </summary>
    internal void RecordAttributionEvent(string name, string parameter, object value) =>
        RecordEvent("→ " + name, (parameter, value));
}
