namespace Vantorix.Game;

/// <summary>Shots of a volley that are fired a little later. They wait in one list instead of a routine each.</summary>
sealed class DelayedShots<T>(Action<T> release)
    where T : struct
{
    readonly List<(float Left, T Shot)> waiting = [];

    public void Add(float delay, T shot) => waiting.Add((delay, shot));

    public void Clear() => waiting.Clear();

    public void ReleaseDueShots(float delta)
    {
        for (int i = waiting.Count - 1; i >= 0; i--)
        {
            (float left, T shot) = waiting[i];
            left -= delta;
            waiting[i] = (left, shot);
            if (left > 0)
                continue;
            waiting.RemoveAt(i);
            release(shot);
        }
    }
}
