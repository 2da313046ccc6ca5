namespace Vantorix.Game;

/// <summary>
/// Opening times of the special matches, as scheduled by the server: matches with random ships at the weekend, and the
/// champions' room.
/// </summary>
public static class SpecialMatchSchedule
{
    /// <summary>Seconds between two requests until the server has sent a schedule.</summary>
    const double RetryInterval = 60;

    /// <summary>Seconds between two requests once the known schedule has run out.</summary>
    const double ExpiredRetryInterval = 2;

    /// <summary>
    /// Whether matches with random ships were open when the server last answered, and until when. Null before the first
    /// answer.
    /// </summary>
    static (bool WasOpen, DateTime Until)? schedule;
    static double lastRequestTime = double.NegativeInfinity;

    static SpecialMatchSchedule() =>
        World.OnReset(static () =>
        {
            schedule = null;
            lastRequestTime = double.NegativeInfinity;
            HasServerAnswered = false;
        });

    public static bool HasServerAnswered { get; private set; }

    /// <summary>
    /// Whether matches with random ships are open. This follows the clock, so it also changes without a new answer.
    /// </summary>
    public static bool AreRandomShipsOpen
    {
        get
        {
            if (schedule is not { } known)
                return false;
            bool hasChangedSince = TimeToRandomShipChange <= TimeSpan.Zero;
            return hasChangedSince ? !known.WasOpen : known.WasOpen;
        }
    }

    /// <summary>Time until matches with random ships open or close.</summary>
    public static TimeSpan TimeToRandomShipChange =>
        schedule is { } known ? known.Until - TrustedTime.Instance.UtcNow : TimeSpan.Zero;

    /// <summary>Requests the schedule again once the known one has run out.</summary>
    public static void RequestIfOutdated()
    {
        double pause = schedule == null ? RetryInterval : ExpiredRetryInterval;
        if (TimeToRandomShipChange > TimeSpan.Zero || Time.UnscaledNow < lastRequestTime + pause)
            return;
        lastRequestTime = Time.UnscaledNow;
        MatchRequests.ReadSpecialMatches(
            static (randomShipTimes, championRoom) =>
            {
                ServerAnnouncements.ChampionRoomSettings = championRoom;
                ApplySchedule(randomShipTimes);
            }
        );
    }

    /// <summary>Stores the next time at which matches with random ships open or close.</summary>
    internal static void ApplySchedule(RandomShipMatchTimes times)
    {
        HasServerAnswered = true;
        if (!times.IsEnabled)
            return;
        long timeLeft = times.IsOpen ? times.MillisecondsUntilClosing : times.MillisecondsUntilOpening;
        schedule = (times.IsOpen, TrustedTime.Instance.UtcNow.AddMilliseconds(timeLeft));
    }
}
