namespace Vantorix.Game;

/// <summary>How much time is left, in words.</summary>
public static class EventTime
{
    /// <summary>Whole days, or the clock on the last one.</summary>
    public static string Text(TimeSpan left) => left.TotalDays >= 1
        ? Say("txt_event_day", (int)left.TotalDays)
        : CountDownClock.FormatTime(Math.Max(0, left.Hours), Math.Max(0, left.Minutes), Math.Max(0, left.Seconds));
}
