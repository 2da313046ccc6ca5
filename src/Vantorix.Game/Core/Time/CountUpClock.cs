namespace Vantorix.Game;

/// <summary>Stopwatch that advances with the world clock.</summary>
public sealed class CountUpClock : Component
{
    static readonly TimeSpan tickSpan = TimeSpan.FromSeconds(1);

    Action<string>? onTickCallback;
    bool isCounting;
    TimeSpan startTime;

    public static CountUpClock CreateClockInstance(bool dontDestroy)
    {
        GameObject host = new("[CountUpClock]");
        if (dontDestroy)
            host.Persist();
        return host.Add<CountUpClock>();
    }

    protected override void OnEnable() => AsyncDateTime.Instance.OnTick += Tick;

    protected override void OnDisable()
    {
        if (!Scenes.IsUnloading)
            AsyncDateTime.Instance.OnTick -= Tick;
    }

    public void StartCountUp(Action<string>? onTick)
    {
        onTickCallback = onTick;
        startTime = TimeSpan.Zero;
        isCounting = true;
    }

    void Tick(DateTime _)
    {
        if (!isCounting)
            return;
        startTime += tickSpan;
        onTickCallback?.Invoke(CountDownClock.Format(startTime));
    }

    public void StopCount() => isCounting = false;

    public static string FormatTime(int hours, int minutes, int seconds) =>
        CountDownClock.FormatTime(hours, minutes, seconds);
}
