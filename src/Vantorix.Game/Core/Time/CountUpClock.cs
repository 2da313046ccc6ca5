/*
 * Counts the ticks of WorldClock and reports the sum as a text, starting from zero with each
 * StartCounting. Ticks arrive only while the component is enabled, and they count only while
 * isCounting is set. StopCounting leaves the sum as it is until the next start clears it.
 */
namespace Vantorix.Game;

/// <summary>A stopwatch that advances with the world clock.</summary>
public sealed class CountUpClock : Component
{
    static readonly TimeSpan tickLength = TimeSpan.FromSeconds(1);

    Action<string>? tickCallback;
    bool isCounting;
    TimeSpan elapsedTime;

    /// <param name="isPersistent">Whether the clock goes on when the scene changes.</param>
    public static CountUpClock Create(bool isPersistent)
    {
        GameObject host = new("[CountUpClock]");
        if (isPersistent)
            host.KeepAcrossScenes();
        return host.Add<CountUpClock>();
    }

    protected override void OnEnable() => WorldClock.Instance.Ticked += Tick;

    protected override void OnDisable()
    {
        if (!Scenes.IsUnloading)
            WorldClock.Instance.Ticked -= Tick;
    }

    public void StartCounting(Action<string>? onTick)
    {
        tickCallback = onTick;
        elapsedTime = TimeSpan.Zero;
        isCounting = true;
    }

    void Tick(DateTime _)
    {
        if (!isCounting)
            return;
        // Each tick adds one second, however much time has really passed, so three ticks give
        // "00:00:03".
        elapsedTime += tickLength;
        tickCallback?.Invoke(CountdownClock.Format(elapsedTime));
    }

    public void StopCounting() => isCounting = false;

    public static string FormatTime(int hours, int minutes, int seconds) =>
        CountdownClock.FormatTime(hours, minutes, seconds);
}
