namespace Vantorix.Game;

/// <summary>An event of the analytics, with what it says of itself.</summary>
public sealed record AnalyticsEvent(string Name, (string Name, object? Value)[] Parameters)
{
    public override string ToString() => Name + string.Concat(Parameters.Select(static p => $"  {p.Name}={p.Value}"));
}

/// <summary>Through this the features report how players behave: one operation for each event. Developers read them here; the server hears how often there was each.</summary>
public partial class AnalyticsManager : Singleton<AnalyticsManager>
{
    const int Kept = 300;

    /// <summary>The last events of this run, the newest last.</summary>
    public readonly List<AnalyticsEvent> Events = [];

    /// <summary>What is known of the player, by name.</summary>
    public readonly Dictionary<string, string> Properties = [];

    protected override void Wake()
    {
        SetInstance(this);
        GameObject.Persist();
    }

    void Send(string name, params (string Name, object? Value)[] parameters)
    {
        Events.Add(new AnalyticsEvent(name, parameters));
        FareTally.Instance.Count(Events[^1]);
        if (Events.Count > Kept)
            Events.RemoveAt(0);
    }

    public void LogEvent(string name, string parameter, int value) => Send(name, (parameter, value));

    /// <summary>For services that tell which advert brought a player; the arrow marks theirs.</summary>
    internal void Attribute(string name, string parameter, object value) => Send("→ " + name, (parameter, value));

    public void SetUserProperty(string name, string value) => Properties[name] = value;
}
