using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Counts down to a date by the world clock, and for a given duration by game time. Both countdowns pass the time left
/// as a text to their callbacks.
/// </summary>
public sealed class CountdownClock : Component
{
    static readonly TimeSpan tickLength = TimeSpan.FromSeconds(1);

    bool isCounting;

    // The countdown to a date.
    DateTime endDate;
    Action<string>? dateTickCallback;
    Action? dateReachedCallback;

    // The countdown for a duration.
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

    protected override void OnEnable() => WorldClock.Instance.Ticked += Tick;

    protected override void OnDisable()
    {
        if (!Scenes.IsUnloading)
            WorldClock.Instance.Ticked -= Tick;
    }

    public void CountDownToDate(DateTime endTime, Action<string>? onTick, Action? onTimeOut)
    {
        endDate = endTime;
        dateTickCallback = onTick;
        dateReachedCallback = onTimeOut;
        isCounting = true;
    }

    void Tick(DateTime now)
    {
        if (!isCounting)
            return;
        if (now <= endDate)
        {
            string timeLeft = Format(endDate - now);
            dateTickCallback?.Invoke(timeLeft);
            durationTickCallback?.Invoke(timeLeft);
        }
        if (now < endDate || dateReachedCallback == null)
            return;
        isCounting = false;
        dateReachedCallback();
    }

    public void CountDownDuration(int hour, int minute, int second, Action<string>? onTick, Action? onTimeOut)
    {
        durationTickCallback = onTick;
        durationOverCallback = onTimeOut;
        durationLeft = new TimeSpan(hour, minute, second);
        durationTickCallback?.Invoke(Format(durationLeft));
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
            durationTickCallback?.Invoke(Format(durationLeft));
            if (durationLeft <= TimeSpan.Zero)
            {
                isCounting = false;
                durationOverCallback?.Invoke();
            }
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>Stops both countdowns but keeps their callbacks.</summary>
    public void StopCounting() => isCounting = false;

    public void ClearDuration() => durationLeft = TimeSpan.Zero;

    /// <summary>Formats hours, minutes and seconds. Whole days are left out.</summary>
    internal static string Format(TimeSpan span) => FormatTime(span.Hours, span.Minutes, span.Seconds);

    public static string FormatTime(int hours, int minutes, int seconds) => $"{hours:00}:{minutes:00}:{seconds:00}";
}
