using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The big event as last reported by the server. It is stored, so that the event continues without a connection.
/// </summary>
public static class BigEvent
{
    /// <summary>The campaign level that unlocks the event.</summary>
    public const int UnlockLevel = 20;

    const string InfoKey = "BigEventInfo";
    const int DaysOfAnnouncement = 1;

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
            BeginTime = ParseOrZero(numbers[1]),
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
            text = string.Create(CultureInfo.InvariantCulture, $"{info.Id} {info.BeginTime} {info.EndTime}");
        SaveData.SetString(InfoKey, text);
    }

    public static string RunName => "event" + Info.Id.ToString(CultureInfo.InvariantCulture);

    static DateTime Begin => TrustedTime.DateOf(Info.BeginTime);
    static DateTime End => TrustedTime.DateOf(Info.EndTime);

    /// <summary>A <see cref="Status"/>: there is no event.</summary>
    public const int NoEvent = 0;

    /// <summary>A <see cref="Status"/>: the event begins within a day.</summary>
    public const int Upcoming = 1;

    /// <summary>A <see cref="Status"/>: the event can be played.</summary>
    public const int Running = 2;

    /// <summary>A <see cref="Status"/>: the event is over, and its award can be claimed.</summary>
    public const int Over = 3;

    /// <summary>What the event is doing: one of the constants above.</summary>
    public static int Status
    {
        get
        {
            if (!Info.IsEnabled)
                return NoEvent;
            DateTime now = TrustedTime.Instance.UtcNow;
            bool isAnnounced = now >= Begin.AddDays(-DaysOfAnnouncement);
            bool isClaimPeriodOver = now >= End + EventAwards.ClaimPeriod;
            if (!isAnnounced || isClaimPeriodOver)
                return NoEvent;
            if (now < Begin)
                return Upcoming;
            return now < End ? Running : Over;
        }
    }

    /// <summary>Whether the event is over and the player still has enough coins for the prize board.</summary>
    public static bool HasCoinsLeft => Status == Over && EventCounters.GetCoins() >= EventPrizeBoard.CoinsForOneTurn;

    /// <summary>Countdown text for the player.</summary>
    public static string CountdownText =>
        Localize(
            Status switch
            {
                Upcoming => "event_begins_in",
                Running => "txt_end_in",
                Over when EventLeaderboard.Award == AwardState.Unclaimed => "event_award_in",
                Over when HasCoinsLeft => "event_spend_in",
                _ => "event_over",
            },
            EventTime.FormatTimeLeft(TimeUntilStatusChange)
        );

    /// <summary>Time until the status changes.</summary>
    public static TimeSpan TimeUntilStatusChange =>
        Status switch
        {
            Upcoming => Begin - TrustedTime.Instance.UtcNow,
            Running => End - TrustedTime.Instance.UtcNow,
            Over => End + EventAwards.ClaimPeriod - TrustedTime.Instance.UtcNow,
            _ => TimeSpan.Zero,
        };
}
