namespace Vantorix.Game;

/// <summary>Shots of a volley that are fired a little later. They wait in one list instead of a routine each.</summary>
sealed class DelayedShots<T>(Action<T> release)
    where T : struct
{
    readonly List<(float SecondsLeft, T Shot)> waiting = [];

    public void Add(float delay, T shot) => waiting.Add((delay, shot));

    public void Clear() => waiting.Clear();

    public void ReleaseDueShots(float delta)
    {
        // Backwards, because released shots are removed.
        for (int i = waiting.Count - 1; i >= 0; i--)
        {
            (float secondsLeft, T shot) = waiting[i];
            secondsLeft -= delta;
            waiting[i] = (secondsLeft, shot);
            if (secondsLeft > 0)
                continue;
            waiting.RemoveAt(i);
            release(shot);
        }
    }
}
