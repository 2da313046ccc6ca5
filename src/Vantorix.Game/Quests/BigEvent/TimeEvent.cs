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

    /// <summary>0 = no event, 1 = begins within a day, 2 = running, 3 = over, and its award can be claimed.</summary>
    public static int status
    {
        get
        {
            DateTime now = TrustedTime.Instance.UtcNow;
            return !Info.enable || now < Begin.AddDays(-DaysOfAnnouncement) || now >= End + EventStt.AwardPeriod ? 0
                : now < Begin ? 1
                : now < End ? 2
                : 3;
        }
    }

    /// <summary>Whether the event is over and the player still has enough coins for the prize board.</summary>
    public static bool HasCoinsLeft => status == 3 && ItemManager.GetEventCoin() >= EventMatrix.CostOfOne;

    /// <summary>Countdown text for the player.</summary>
    public static string CountdownText =>
        Localize(
            status switch
            {
                1 => "event_begins_in",
                2 => "txt_end_in",
                3 when EventBoard.Award == AwardState.Waits => "event_award_in",
                3 when HasCoinsLeft => "event_spend_in",
                _ => "event_over",
            },
            EventTime.Text(Left)
        );

    /// <summary>Time until the status changes.</summary>
    public static TimeSpan Left =>
        status switch
        {
            1 => Begin - TrustedTime.Instance.UtcNow,
            2 => End - TrustedTime.Instance.UtcNow,
            3 => End + EventStt.AwardPeriod - TrustedTime.Instance.UtcNow,
            _ => TimeSpan.Zero,
        };
}
