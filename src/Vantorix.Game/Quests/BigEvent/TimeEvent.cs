using System.Globalization;

namespace Vantorix.Game;

/// <summary>The big event as the server last told of it. It is remembered, so that it goes on while the server is away.</summary>
public static class TimeEvent
{
    /// <summary>The campaign level that opens it.</summary>
    public const int FirstLevel = 20;

    const string InfoKey = "BigEventInfo";
    const int DaysOfAnnouncement = 1;

    static EventInfo? known;

    static TimeEvent() => World.OnReset(static () => known = null);

    /// <summary>Empty before the first one.</summary>
    public static EventInfo Info => known ??= Read();

    static EventInfo Read()
    {
        long[] stored = [.. MGEncryptedData.GetString(InfoKey).Split(' ').Select(static text => long.TryParse(text, CultureInfo.InvariantCulture, out long number) ? number : 0)];
        return stored is [var id, var begin, var end] ? new EventInfo { id = (int)id, beginTime = begin, endTime = end, enable = end > 0 } : new EventInfo();
    }

    public static void Take(EventInfo info)
    {
        known = info;
        MGEncryptedData.SetString(InfoKey, info.enable ? string.Create(CultureInfo.InvariantCulture, $"{info.id} {info.beginTime} {info.endTime}") : "");
    }

    public static string Name => "event" + Info.id.ToString(CultureInfo.InvariantCulture);

    static DateTime Begin => TrustedTime.DateOf(Info.beginTime);
    static DateTime End => TrustedTime.DateOf(Info.endTime);

    /// <summary>0 for none, 1 on the day before it begins, 2 while it runs, 3 while its award can be taken.</summary>
    public static int status
    {
        get
        {
            DateTime now = TrustedTime.Instance.UtcNow;
            return !Info.enable || now < Begin.AddDays(-DaysOfAnnouncement) || now >= End + EventStt.AwardPeriod ? 0 : now < Begin ? 1 : now < End ? 2 : 3;
        }
    }

    /// <summary>It is over, and they are enough for something.</summary>
    public static bool HasCoinsLeft => status == 3 && ItemManager.GetEventCoin() >= EventMatrix.CostOfOne;

    /// <summary>What the player reads of it.</summary>
    public static string Words => Say(status switch
    {
        1 => "event_begins_in",
        2 => "txt_end_in",
        3 when EventBoard.Award == AwardState.Waits => "event_award_in",
        3 when HasCoinsLeft => "event_spend_in",
        _ => "event_over",
    }, EventTime.Text(Left));

    /// <summary>Until the next status.</summary>
    public static TimeSpan Left => status switch
    {
        1 => Begin - TrustedTime.Instance.UtcNow,
        2 => End - TrustedTime.Instance.UtcNow,
        3 => End + EventStt.AwardPeriod - TrustedTime.Instance.UtcNow,
        _ => TimeSpan.Zero,
    };
}
