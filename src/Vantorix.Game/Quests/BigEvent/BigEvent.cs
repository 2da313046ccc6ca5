using System.Globalization;

namespace Vantorix.Game;

/// <summary>What the big event is doing.</summary>
public enum BigEventStatus
{
    /// <summary>There is no event.</summary>
    None,

    /// <summary>The event begins within a day.</summary>
    Upcoming,

    /// <summary>The event can be played.</summary>
    Running,

    /// <summary>The event is over, and its award can be claimed.</summary>
    Over,
}

/// <summary>
/// The big event as last reported by the server. It is stored, so that the event continues without a connection.
/// </summary>
public static class BigEvent
{
    /// <summary>The campaign level that unlocks the event.</summary>
    public const int UnlockLevel = 20;

    const string InfoKey = "BigEventInfo";
    const int AnnouncementDays = 1;

    static EventInfo? cachedInfo;

    static BigEvent() => World.OnReset(static () => cachedInfo = null);

    /// <summary>The latest event; empty if there was none yet.</summary>
    public static EventInfo Info => cachedInfo ??= LoadInfo();

    static EventInfo LoadInfo()
    {
        string[] numbers = SaveData.GetString(InfoKey).Split(' ');
        if (numbers.Length != 3)
            return new EventInfo();
        long endTime = ParseOrZero(numbers[2]);
        return new EventInfo
        {
            Id = (int)ParseOrZero(numbers[0]),
            StartTime = ParseOrZero(numbers[1]),
            EndTime = endTime,
            IsEnabled = endTime > 0,
        };
    }

    static long ParseOrZero(string text) =>
        long.TryParse(text, CultureInfo.InvariantCulture, out long number) ? number : 0;

    public static void StoreInfo(EventInfo info)
    {
        cachedInfo = info;
        string text = "";
        if (info.IsEnabled)
            text = string.Create(CultureInfo.InvariantCulture, $"{info.Id} {info.StartTime} {info.EndTime}");
        SaveData.SetString(InfoKey, text);
    }

    /// <summary>The name of this event in save keys. Each event has another one, so that it starts empty.</summary>
    public static string RunName => "event" + Info.Id.ToString(CultureInfo.InvariantCulture);

    static DateTime StartTime => TrustedTime.ToDate(Info.StartTime);
    static DateTime EndTime => TrustedTime.ToDate(Info.EndTime);

    public static BigEventStatus Status
    {
        get
        {
            if (!Info.IsEnabled)
                return BigEventStatus.None;
            DateTime now = TrustedTime.Instance.UtcNow;
            bool isAnnounced = now >= StartTime.AddDays(-AnnouncementDays);
            bool isClaimPeriodOver = now >= EndTime + EventAwards.ClaimPeriod;
            if (!isAnnounced || isClaimPeriodOver)
                return BigEventStatus.None;
            if (now < StartTime)
                return BigEventStatus.Upcoming;
            return now < EndTime ? BigEventStatus.Running : BigEventStatus.Over;
        }
    }

    /// <summary>Whether the event is over and the player still has enough coins for the prize board.</summary>
    public static bool HasCoinsLeft =>
        Status == BigEventStatus.Over && EventCounters.GetCoins() >= EventPrizeBoard.CoinsForOneTurn;

    /// <summary>Text that says what the event is doing, and for how much longer.</summary>
    public static string CountdownText =>
        Localize(
            Status switch
            {
                BigEventStatus.Upcoming => "time_begins_in",
                BigEventStatus.Running => "time_ends_in",
                BigEventStatus.Over when EventLeaderboard.Award == AwardState.Unclaimed => "event_award_in",
                BigEventStatus.Over when HasCoinsLeft => "event_spend_in",
                _ => "event_over",
            },
            EventTime.FormatTimeLeft(TimeUntilStatusChange)
        );

    public static TimeSpan TimeUntilStatusChange =>
        Status switch
        {
            BigEventStatus.Upcoming => StartTime - TrustedTime.Instance.UtcNow,
            BigEventStatus.Running => EndTime - TrustedTime.Instance.UtcNow,
            BigEventStatus.Over => EndTime + EventAwards.ClaimPeriod - TrustedTime.Instance.UtcNow,
            _ => TimeSpan.Zero,
        };
}
