namespace Vantorix.Engine;

/// <summary>
/// An event that a template can bind by name. The listener receives the event's value, or null if it has none.
/// </summary>
interface ISignal
{
    void Bind(Action<object?> listener);
}

/// <summary>A list of listeners. One added twice is called twice; one that throws does not stop the others.</summary>
public sealed class Signal : ISignal
{
    /// <summary>Replaced with every change, so that a listener may add or remove others while it is called.</summary>
    Action[] listeners = [];

    void ISignal.Bind(Action<object?> listener) => Add(() => listener(null));

    public int Count => listeners.Length;

    public void Add(Action listener) => listeners = [.. listeners, listener];

    /// <summary>Replaces all listeners by this one.</summary>
    public void SetOnlyListener(Action listener) => listeners = [listener];

    public void Clear() => listeners = [];

    public void Remove(Action listener)
    {
        int index = Array.IndexOf(listeners, listener);
        if (index >= 0)
            listeners = [.. listeners[..index], .. listeners[(index + 1)..]];
    }

    public void Raise()
    {
        foreach (Action listener in listeners)
            SafeCall.Run(listener);
    }
}

/// <inheritdoc cref="Signal"/>
public sealed class Signal<T> : ISignal
{
    Action<T>[] listeners = [];

    void ISignal.Bind(Action<object?> listener) => Add(value => listener(value));

    public int Count => listeners.Length;

    public void Add(Action<T> listener) => listeners = [.. listeners, listener];

    /// <inheritdoc cref="Signal.SetOnlyListener"/>
    public void SetOnlyListener(Action<T> listener) => listeners = [listener];

    public void Clear() => listeners = [];

    public void Remove(Action<T> listener)
    {
        int index = Array.IndexOf(listeners, listener);
        if (index >= 0)
            listeners = [.. listeners[..index], .. listeners[(index + 1)..]];
    }

    /// <summary>Removes all but the first <paramref name="count"/> listeners.</summary>
    public void KeepFirst(int count)
    {
        if (listeners.Length > count)
            listeners = listeners[..count];
    }

    public void Raise(T value)
    {
        foreach (Action<T> listener in listeners)
        {
            try
            {
                listener(value);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }
}
