using System.Collections;

namespace Vantorix.Game;

/// <summary>Counts down to a date with the world clock, or for a length of time by itself.</summary>
public sealed class CountDownClock : Component
{
    static readonly TimeSpan tickSpan = TimeSpan.FromSeconds(1);

    Action<string>? onTickCallback, onTickCallbackOld;
    Action? onTimeOutCallback, onTimeOutCallbackOld;
    bool counts;
    DateTime toTime;
    TimeSpan countDown;
    Routine? mITimeTick;

    public static CountDownClock CreateClockInstance(bool dontDestroy)
    {
        GameObject home = new("[CountDownClock]");
        if (dontDestroy)
            home.Persist();
        return home.Add<CountDownClock>();
    }

    protected override void OnEnable() => AsyncDateTime.Instance.OnTick += Tick;

    protected override void OnDisable()
    {
        if (!Scenes.IsUnloading)
            AsyncDateTime.Instance.OnTick -= Tick;
    }

    public void StartCountDown(DateTime ToTime, Action<string>? onTick, Action? onTimeOut)
    {
        (toTime, onTickCallback, onTimeOutCallback) = (ToTime, onTick, onTimeOut);
        counts = true;
    }

    void Tick(DateTime now)
    {
        if (!counts)
            return;
        if (now <= toTime)
        {
            string left = Format(toTime - now);
            onTickCallback?.Invoke(left);
            onTickCallbackOld?.Invoke(left);
        }
        if (now < toTime || onTimeOutCallback == null)
            return;
        counts = false;
        onTimeOutCallback();
    }

    public void StartCountdown(int hour, int minute, int second, Action<string>? onTick, Action? onTimeOut)
    {
        (onTickCallbackOld, onTimeOutCallbackOld) = (onTick, onTimeOut);
        countDown = new TimeSpan(hour, minute, second);
        onTickCallbackOld?.Invoke(Format(countDown));
        StopRoutine(mITimeTick);
        mITimeTick = StartRoutine(CountSeconds());
        counts = true;
    }

    IEnumerator CountSeconds()
    {
        while (true)
        {
            while (!counts)
                yield return Wait.EndOfFrame;
            countDown = countDown > tickSpan ? countDown - tickSpan : TimeSpan.Zero;
            onTickCallbackOld?.Invoke(Format(countDown));
            if (countDown <= TimeSpan.Zero)
            {
                counts = false;
                onTimeOutCallbackOld?.Invoke();
            }
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>Both ways of counting stand still; the listeners stay.</summary>
    public void StopCount() => counts = false;

    public void ResetCountDown() => countDown = TimeSpan.Zero;

    /// <summary>Whole days are not shown.</summary>
    internal static string Format(TimeSpan span) => FormatTime(span.Hours, span.Minutes, span.Seconds);

    public static string FormatTime(int hours, int minutes, int seconds) => $"{hours:00}:{minutes:00}:{seconds:00}";
}
