/*
 * Runs two kinds of countdown, whose methods differ only in a capital letter: StartCountDown
 * follows the ticks of AsyncDateTime to a date, and StartCountdown takes seconds off a duration in
 * a routine. Each has its own callbacks, those of the duration ending in "Old", but both depend on
 * isCounting, so clearing it halts both. Ticks arrive only while the component is enabled.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Counts down to a date by the world clock, or for a given duration by game time.</summary>
public sealed class CountDownClock : Component
{
    static readonly TimeSpan tickSpan = TimeSpan.FromSeconds(1);

    Action<string>? onTickCallback;
    Action<string>? onTickCallbackOld;
    Action? onTimeOutCallback;
    Action? onTimeOutCallbackOld;
    bool isCounting;
    DateTime toTime;
    TimeSpan countDown;
    Routine? mITimeTick;

    public static CountDownClock CreateClockInstance(bool dontDestroy)
    {
        GameObject host = new("[CountDownClock]");
        if (dontDestroy)
            host.Persist();
        return host.Add<CountDownClock>();
    }

    protected override void OnEnable() => AsyncDateTime.Instance.OnTick += Tick;

    protected override void OnDisable()
    {
        // Instance can create a new object when none is alive, so it is not touched while scenes
        // unload.
        if (!Scenes.IsUnloading)
            AsyncDateTime.Instance.OnTick -= Tick;
    }

    public void StartCountDown(DateTime endTime, Action<string>? onTick, Action? onTimeOut)
    {
        toTime = endTime;
        onTickCallback = onTick;
        onTimeOutCallback = onTimeOut;
        isCounting = true;
    }

    void Tick(DateTime now)
    {
        if (!isCounting)
            return;
        // A tick exactly at the end still reports "00:00:00" before the callback. A tick after the
        // end skips the text and goes straight to the callback.
        if (now <= toTime)
        {
            string timeLeft = Format(toTime - now);
            onTickCallback?.Invoke(timeLeft);
            onTickCallbackOld?.Invoke(timeLeft);
        }
        if (now < toTime || onTimeOutCallback == null)
            return;
        // Cleared before the callback, so that a countdown started by the callback is not stopped
        // here.
        isCounting = false;
        onTimeOutCallback();
    }

    public void StartCountdown(int hour, int minute, int second, Action<string>? onTick, Action? onTimeOut)
    {
        onTickCallbackOld = onTick;
        onTimeOutCallbackOld = onTimeOut;
        countDown = new TimeSpan(hour, minute, second);
        onTickCallbackOld?.Invoke(Format(countDown));
        StopRoutine(mITimeTick);
        mITimeTick = StartRoutine(CountSeconds());
        isCounting = true;
    }

    IEnumerator CountSeconds()
    {
        while (true)
        {
            while (!isCounting)
                yield return Wait.EndOfFrame;
            // Stays at zero or above: 5 seconds become 4, and one second or less becomes zero.
            countDown = countDown > tickSpan ? countDown - tickSpan : TimeSpan.Zero;
            onTickCallbackOld?.Invoke(Format(countDown));
            if (countDown <= TimeSpan.Zero)
            {
                isCounting = false;
                onTimeOutCallbackOld?.Invoke();
            }
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>Stops both countdowns but keeps their callbacks.</summary>
    public void StopCount() => isCounting = false;

    /// <summary>
    /// While counting is on, the next step of the routine reports "00:00:00" and calls the callback
    /// for the end.
    /// </summary>
    public void ResetCountDown() => countDown = TimeSpan.Zero;

    /// <summary>Formats hours, minutes and seconds. Whole days are left out.</summary>
    internal static string Format(TimeSpan span) => FormatTime(span.Hours, span.Minutes, span.Seconds);

    public static string FormatTime(int hours, int minutes, int seconds) => $"{hours:00}:{minutes:00}:{seconds:00}";
}
