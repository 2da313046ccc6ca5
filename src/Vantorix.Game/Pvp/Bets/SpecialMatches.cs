namespace Vantorix.Game;

/// <summary>
/// Opening times of the special matches, as scheduled by the server: matches with random ships at the weekend, and the
/// champions' room.
/// </summary>
public static class SpecialMatches
{
    /// <summary>Seconds between two requests until the server has sent a schedule.</summary>
    const double Pause = 60;

    /// <summary>Seconds between two requests once the known schedule has run out.</summary>
    const double PauseOnceExpired = 2;

    /// <summary>
    /// Whether matches with random ships were open at the last answer, and when that changes. Null before the first
    /// answer.
    /// </summary>
    static (bool WasOpen, DateTime Until)? schedule;
    static double lastRequest = double.NegativeInfinity;

    static SpecialMatches() =>
        World.OnReset(static () =>
        {
            schedule = null;
            lastRequest = double.NegativeInfinity;
            IsKnown = false;
        });

    /// <summary>Whether the server has answered.</summary>
    public static bool IsKnown { get; private set; }

    /// <summary>
    /// Whether matches with random ships are open. This follows the clock, so it also changes without a new answer.
    /// </summary>
    public static bool AreRandomShipsOpen
    {
        get
        {
            if (schedule is not { } known)
                return false;
            bool hasChangedSince = Left <= TimeSpan.Zero;
            return hasChangedSince ? !known.WasOpen : known.WasOpen;
        }
    }

    /// <summary>Time until matches with random ships open or close.</summary>
    public static TimeSpan Left => schedule is { } known ? known.Until - TrustedTime.Instance.UtcNow : TimeSpan.Zero;

    /// <summary>Requests the schedule again once the known one has run out.</summary>
    public static void Refresh()
    {
        double pause = schedule == null ? Pause : PauseOnceExpired;
        if (Left > TimeSpan.Zero || Time.UnscaledNow < lastRequest + pause)
            return;
        lastRequest = Time.UnscaledNow;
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
        if (!random.enable)
            return;
        long timeLeft = random.ontime ? random.tillEndMs : random.tillNextMs;
        schedule = (random.ontime, TrustedTime.Instance.UtcNow.AddMilliseconds(timeLeft));
    }
}
