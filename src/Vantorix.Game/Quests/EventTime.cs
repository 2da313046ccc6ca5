namespace Vantorix.Game;

/// <summary>Formats the time left of events and offers.</summary>
public static class EventTime
{
    /// <summary>Returns whole days, or hours, minutes and seconds if less than a day is left.</summary>
    public static string FormatTimeLeft(TimeSpan left) =>
        left.TotalDays >= 1
            ? Localize("txt_event_day", (int)left.TotalDays)
            : CountdownClock.FormatTime(Math.Max(0, left.Hours), Math.Max(0, left.Minutes), Math.Max(0, left.Seconds));
}
