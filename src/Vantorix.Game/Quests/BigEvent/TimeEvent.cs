using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The big event as last reported by the server. It is stored, so that the event continues without a connection.
/// </summary>
public static class TimeEvent
{
    /// <summary>The campaign level that unlocks the event.</summary>
    public const int FirstLevel = 20;

    const string InfoKey = "BigEventInfo";
    const int DaysOfAnnouncement = 1;

    static EventInfo? known;

    static TimeEvent() => World.OnReset(static () => known = null);

    /// <summary>The latest event; empty if there was none yet.</summary>
    public static EventInfo Info => known ??= Read();

    static EventInfo Read()
    {
        long[] stored =
        [
            .. MGEncryptedData
                .GetString(InfoKey)
                .Split(' ')
                .Select(static text => long.TryParse(text, CultureInfo.InvariantCulture, out long number) ? number : 0),
        ];
        return stored is [var id, var begin, var end]
            ? new EventInfo
            {
                id = (int)id,
                beginTime = begin,
                endTime = end,
                enable = end > 0,
            }
            : new EventInfo();
    }

    public static void StoreInfo(EventInfo info)
    {
        known = info;
        MGEncryptedData.SetString(
            InfoKey,
            info.enable ? string.Create(CultureInfo.InvariantCulture, $"{info.id} {info.beginTime} {info.endTime}") : ""
        );
    }

    public static string Name => "event" + Info.id.ToString(CultureInfo.InvariantCulture);

    static DateTime Begin => TrustedTime.DateOf(Info.beginTime);
    static DateTime End => TrustedTime.DateOf(Info.endTime);

    /// <summary>A <see cref="status"/>: there is no event.</summary>
    public const int None = 0;

    /// <summary>A <see cref="status"/>: the event begins within a day.</summary>
    public const int Upcoming = 1;

    /// <summary>A <see cref="status"/>: the event can be played.</summary>
    public const int Running = 2;

    /// <summary>A <see cref="status"/>: the event is over, and its award can be claimed.</summary>
    public const int Over = 3;

    /// <summary>What the event is doing: one of the constants above.</summary>
    public static int status
    {
        get
        {
            DateTime now = TrustedTime.Instance.UtcNow;
            if (!Info.enable || now < Begin.AddDays(-DaysOfAnnouncement) || now >= End + EventStt.AwardPeriod)
                return None;
            if (now < Begin)
                return Upcoming;
            return now < End ? Running : Over;
        }
    }

    /// <summary>Whether the event is over and the player still has enough coins for the prize board.</summary>
    public static bool HasCoinsLeft => status == Over && ItemManager.GetEventCoin() >= EventMatrix.CostOfOne;

    /// <summary>Countdown text for the player.</summary>
    public static string CountdownText =>
        Localize(
            status switch
            {
                Upcoming => "event_begins_in",
                Running => "txt_end_in",
                Over when EventBoard.Award == AwardState.Waits => "event_award_in",
                Over when HasCoinsLeft => "event_spend_in",
                _ => "event_over",
            },
            EventTime.Text(Left)
        );

    /// <summary>Time until the status changes.</summary>
    public static TimeSpan Left =>
        status switch
        {
            Upcoming => Begin - TrustedTime.Instance.UtcNow,
            Running => End - TrustedTime.Instance.UtcNow,
            Over => End + EventStt.AwardPeriod - TrustedTime.Instance.UtcNow,
            _ => TimeSpan.Zero,
        };
}
