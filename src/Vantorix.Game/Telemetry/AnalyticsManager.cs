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
/// Records how players behave, with one method per event. The other files of this class are lists of events, which need
/// nothing of each other. Developers can read the events here. The server only receives
/// how often each occurred, and adds up the numbers by name, so even misspelt names of events have to stay as they are.
/// </summary>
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

    public void ReportEvent(string name, string parameter, int value) => RecordEvent(name, (parameter, value));

    /// <summary>Records an event for services that tell which advert brought a player.</summary>
    internal void RecordAttributionEvent(string name, string parameter, object value)
    {
        // The arrow marks these events in the list.
        RecordEvent("→ " + name, (parameter, value));
    }
}
