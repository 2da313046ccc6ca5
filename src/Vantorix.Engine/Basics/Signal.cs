namespace Vantorix.Engine;

/// <summary>A list of listeners. One added twice is called twice; one that throws does not stop the others.</summary>
public sealed class Signal
{
    Action[] listeners = [];

    public int Count => listeners.Length;
    public void Add(Action listener) => listeners = [.. listeners, listener];
    public void Set(Action listener) => listeners = [listener];
    public void Clear() => listeners = [];

    public void Remove(Action listener)
    {
        int at = Array.IndexOf(listeners, listener);
        if (at >= 0)
            listeners = [.. listeners[..at], .. listeners[(at + 1)..]];
    }

    public void Raise()
    {
        foreach (Action listener in listeners)
            Guard.Run(listener);
    }
}

/// <inheritdoc cref="Signal"/>
public sealed class Signal<T>
{
    Action<T>[] listeners = [];

    public int Count => listeners.Length;
    public void Add(Action<T> listener) => listeners = [.. listeners, listener];
    public void Set(Action<T> listener) => listeners = [listener];
    public void Clear() => listeners = [];

    public void Remove(Action<T> listener)
    {
        int at = Array.IndexOf(listeners, listener);
        if (at >= 0)
            listeners = [.. listeners[..at], .. listeners[(at + 1)..]];
    }

    /// <summary>Drops the listeners added after the first ones.</summary>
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
