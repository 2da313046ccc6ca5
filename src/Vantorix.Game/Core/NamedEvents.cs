/*
 * Keeps one Signal per name, made when the first listener registers, so removing from or raising a
 * name without an entry does nothing.
 */
namespace Vantorix.Game;

/// <summary>Events by name, for senders and listeners that do not know each other.</summary>
public static class NamedEvents
{
    static readonly Dictionary<string, Signal> EventsByName = [];

    /// <summary>
    /// Field initializers run before this body, so the dictionary whose Clear is registered here
    /// already exists.
    /// </summary>
    static NamedEvents() => World.OnReset(EventsByName.Clear);

    public static void AddListener(string name, Action action)
    {
        if (!EventsByName.TryGetValue(name, out Signal? signal))
            EventsByName[name] = signal = new Signal();
        signal.Add(action);
    }

    public static void RemoveListener(string name, Action action)
    {
        if (EventsByName.TryGetValue(name, out Signal? signal))
            signal.Remove(action);
    }

    public static void TriggerEvent(string name)
    {
        if (EventsByName.TryGetValue(name, out Signal? signal))
            signal.Raise();
    }
}
