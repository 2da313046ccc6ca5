namespace Vantorix.Game;

/// <summary>
/// Requests from the server when special matches are open. This class knows when players can fly random ships, usually
/// at the weekend. The terms of the champions' room are in <see cref="ServerAnnouncements"/>.
/// </summary>
public static class SpecialMatchSchedule
{
    /// <summary>Seconds between two requests until the server has sent opening times.</summary>
    const double RetryInterval = 60;

    /// <summary>Seconds between two requests once the known opening times have run out.</summary>
    const double ExpiredRetryInterval = 2;

    /// <summary>
    /// Whether matches with random ships were open when the server last answered, and until when. Null before the first
    /// answer.
    /// </summary>
    static (bool WasOpen, DateTime Until)? randomShipTimes;
    static double lastRequestTime = double.NegativeInfinity;

    static SpecialMatchSchedule() =>
        World.OnReset(static () =>
        {
            randomShipTimes = null;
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
            if (randomShipTimes is not { } known)
                return false;
            bool hasChangedSince = TimeToRandomShipChange <= TimeSpan.Zero;
            return hasChangedSince ? !known.WasOpen : known.WasOpen;
        }
    }

    /// <summary>Time until matches with random ships open or close.</summary>
    public static TimeSpan TimeToRandomShipChange =>
        randomShipTimes is { } known ? known.Until - TrustedTime.Instance.UtcNow : TimeSpan.Zero;

    /// <summary>
    /// Requests everything again once the opening time of matches with random ships has begun or ended.
    /// </summary>
    public static void RequestIfOutdated()
    {
        double pause = randomShipTimes == null ? RetryInterval : ExpiredRetryInterval;
        if (TimeToRandomShipChange > TimeSpan.Zero || Time.UnscaledNow < lastRequestTime + pause)
            return;
        lastRequestTime = Time.UnscaledNow;
        MatchRequests.ReadSpecialMatches(
            static (receivedTimes, championRoom) =>
            {
                ServerAnnouncements.ChampionRoomSettings = championRoom;
                ApplyRandomShipTimes(receivedTimes);
            }
        );
    }

    /// <summary>
    /// Stores the next time at which matches with random ships open or close. If the server has disabled them, the
    /// times that are already known stay.
    /// </summary>
    internal static void ApplyRandomShipTimes(RandomShipMatchTimes times)
    {
        HasServerAnswered = true;
        if (!times.IsEnabled)
            return;
        long timeLeft = times.IsOpen ? times.MillisecondsUntilClosing : times.MillisecondsUntilOpening;
        randomShipTimes = (times.IsOpen, TrustedTime.Instance.UtcNow.AddMilliseconds(timeLeft));
    }
}
