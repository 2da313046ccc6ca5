/*
 * Keeps one signal per name. The first listener of a name creates it; raising or removing under an
 * unknown name does nothing.
 */
namespace Vantorix.Game;

/// <summary>Events by name, for senders and listeners that do not know each other.</summary>
public static class EventManager
{
    static readonly Dictionary<string, Signal> Events = [];

    /// <summary>
    /// A reset of the world forgets the listeners of all names, so they must be added again
    /// afterwards.
    /// </summary>
    static EventManager() => World.OnReset(Events.Clear);

    public static void AddListener(string name, Action action)
    {
        if (!Events.TryGetValue(name, out Signal? signal))
            Events[name] = signal = new Signal();
        signal.Add(action);
    }

    public static void RemoveListener(string name, Action action)
    {
        if (Events.TryGetValue(name, out Signal? signal))
            signal.Remove(action);
    }

    public static void TriggerEvent(string name)
    {
        if (Events.TryGetValue(name, out Signal? signal))
            signal.Raise();
    }
}
