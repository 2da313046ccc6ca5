using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Counts down to a date or for a duration, and passes the time left to a callback, for example as "01:05:09". A clock
/// is meant for one countdown at a time. If both have been started, they stop together as soon as one of them ends.
/// </summary>
public sealed class CountdownClock : Component
{
    static readonly TimeSpan tickLength = TimeSpan.FromSeconds(1);

    /// <summary>Applies to both countdowns.</summary>
    bool isCounting;

    // The countdown to a date, which follows the world clock.
    DateTime endDate;
    Action<string>? dateTickCallback;
    Action? dateReachedCallback;

    // The countdown for a duration, which follows game time.
    TimeSpan durationLeft;
    Action<string>? durationTickCallback;
    Action? durationOverCallback;
    Routine? durationRoutine;

    /// <param name="isPersistent">Whether the clock goes on when the scene changes.</param>
    public static CountdownClock Create(bool isPersistent)
    {
        GameObject host = new("[CountDownClock]");
        if (isPersistent)
            host.KeepAcrossScenes();
        return host.Add<CountdownClock>();
    }

    protected override void OnEnable() => WorldClock.Instance.Ticked += TickTowardDate;

    protected override void OnDisable()
    {
        if (!Scenes.IsUnloading)
            WorldClock.Instance.Ticked -= TickTowardDate;
    }

    public void CountDownToDate(DateTime endTime, Action<string>? onTick, Action? onTimeOut)
    {
        endDate = endTime;
        dateTickCallback = onTick;
        dateReachedCallback = onTimeOut;
        isCounting = true;
    }

    void TickTowardDate(DateTime now)
    {
        if (!isCounting)
            return;
        if (now <= endDate)
            ReportTimeToDate(endDate - now);
        if (now >= endDate && dateReachedCallback != null)
        {
            isCounting = false;
            dateReachedCallback();
        }
    }

    /// <summary>
    /// Also tells the callback of an earlier duration, so that a text that has shown the duration goes on with the
    /// date.
    /// </summary>
    void ReportTimeToDate(TimeSpan left)
    {
        string timeLeft = Format(left);
        dateTickCallback?.Invoke(timeLeft);
        durationTickCallback?.Invoke(timeLeft);
    }

    public void CountDownDuration(int hour, int minute, int second, Action<string>? onTick, Action? onTimeOut)
    {
        durationTickCallback = onTick;
        durationOverCallback = onTimeOut;
        durationLeft = new TimeSpan(hour, minute, second);
        ReportDurationLeft();
        StopRoutine(durationRoutine);
        durationRoutine = StartRoutine(CountSeconds());
        isCounting = true;
    }

    IEnumerator CountSeconds()
    {
        while (true)
        {
            while (!isCounting)
                yield return Wait.EndOfFrame;
            durationLeft = durationLeft > tickLength ? durationLeft - tickLength : TimeSpan.Zero;
            ReportDurationLeft();
            if (durationLeft <= TimeSpan.Zero)
            {
                isCounting = false;
                durationOverCallback?.Invoke();
            }
            yield return Wait.Seconds(1);
        }
    }

    void ReportDurationLeft() => durationTickCallback?.Invoke(Format(durationLeft));

    /// <summary>Stops both countdowns but keeps their callbacks.</summary>
    public void StopCounting() => isCounting = false;

    /// <summary>Lets the countdown for a duration end with its next tick.</summary>
    public void ClearDuration() => durationLeft = TimeSpan.Zero;

    /// <summary>Formats hours, minutes and seconds. Whole days are left out.</summary>
    internal static string Format(TimeSpan span) => FormatTime(span.Hours, span.Minutes, span.Seconds);

    public static string FormatTime(int hours, int minutes, int seconds) => $"{hours:00}:{minutes:00}:{seconds:00}";
}
