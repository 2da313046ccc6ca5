namespace Vantorix.Game;

/// <summary>
/// Opening times of the special matches, as scheduled by the server: matches with random ships at the weekend, and the
/// champions' room.
/// </summary>
public static class SpecialMatches
{
    /// <summary>
    /// Seconds between two requests: before the server has sent a schedule, and once that schedule has run out.
    /// </summary>
    const double Pause = 60;
    const double Soon = 2;

    /// <summary>
    /// Whether matches with random ships were open at the last answer, and when that changes. Null before the first
    /// answer.
    /// </summary>
    static (bool Was, DateTime Until)? schedule;
    static double lastQuestion = double.NegativeInfinity;

    static SpecialMatches() =>
        World.OnReset(static () => (schedule, lastQuestion, IsKnown) = (null, double.NegativeInfinity, false));

    /// <summary>Whether the server has answered.</summary>
    public static bool IsKnown { get; private set; }

    /// <summary>
    /// Whether matches with random ships are open. This follows the clock, so it also changes without a new answer.
    /// </summary>
    public static bool AreRandomShipsOpen => schedule is (var was, _) && was == Left > TimeSpan.Zero;

    /// <summary>Time until matches with random ships open or close.</summary>
    public static TimeSpan Left => schedule is (_, var until) ? until - TrustedTime.Instance.UtcNow : TimeSpan.Zero;

    /// <summary>Requests the schedule again once the known one has run out.</summary>
    public static void Refresh()
    {
        if (Left > TimeSpan.Zero || Time.UnscaledNow < lastQuestion + (schedule == null ? Pause : Soon))
            return;
        lastQuestion = Time.UnscaledNow;
        GameRequests.mPvPSetting.Request(
            static (random, champions) =>
            {
                GAMESTATE.championRoomSetting = champions;
                ApplySchedule(random);
            }
        );
    }

    internal static void ApplySchedule(PvPRandomSetting random)
    {
        IsKnown = true;
        if (random.enable)
            schedule = (
                random.ontime,
                TrustedTime.Instance.UtcNow.AddMilliseconds(random.ontime ? random.tillEndMs : random.tillNextMs)
            );
    }
}
