namespace Vantorix.Game;

/// <summary>
/// The clock of a match, which follows the server's time in the room. Neither a pause of the game nor the time set on
/// the player's computer affects it.
/// </summary>
public sealed class RoomClock
{
    /// <summary>Speed of the room's time, relative to real time.</summary>
    double pace = 1;

    /// <summary>The room time to which the clock was last set.</summary>
    double lastSetMilliseconds;

    // In real seconds.
    double lastSetAt;
    double lastMessageAt;

    // The start of the comparison for IsGameAhead, by both clocks.
    double comparisonStartSeconds;
    double comparisonStartMilliseconds;

    /// <summary>Room time in milliseconds.</summary>
    public double NowMilliseconds => lastSetMilliseconds + (Time.SecondsSinceLaunch - lastSetAt) * 1000 * pace;

    /// <summary>Real seconds since the last message from the room.</summary>
    public double SecondsSinceLastMessage => Time.SecondsSinceLaunch - lastMessageAt;

    /// <summary>Starts the clock when the player enters the room.</summary>
    public void Begin(long roomMilliseconds, double pace)
    {
        this.pace = pace;
        lastSetMilliseconds = roomMilliseconds;
        lastSetAt = Time.SecondsSinceLaunch;
        lastMessageAt = lastSetAt;
        StartComparison();
    }

    /// <summary>
    /// Leaves a standstill of this client out of <see cref="SecondsSinceLastMessage"/>, because no message could be
    /// received during it.
    /// </summary>
    public void IgnoreStandstill(double seconds) => lastMessageAt += seconds;

    /// <summary>
    /// Sets the clock to the time at which a message was sent. If that is ahead of this clock, the message was faster
    /// than those before it. If it is a little behind, the message was merely slow, and the clock stays the same. Only
    /// if it is far behind, the server itself has stood still, and the clock is put back.
    /// </summary>
    public void Synchronise(long roomMilliseconds)
    {
        const double MaxDelayMilliseconds = 5000;
        lastMessageAt = Time.SecondsSinceLaunch;
        double millisecondsBehind = NowMilliseconds - roomMilliseconds;
        bool isMerelySlow = millisecondsBehind >= 0 && millisecondsBehind <= MaxDelayMilliseconds * pace;
        if (isMerelySlow)
            return;
        lastSetMilliseconds = roomMilliseconds;
        lastSetAt = Time.SecondsSinceLaunch;
    }

    /// <summary>Starts to compare the game's own time with the room's, for <see cref="IsGameAhead"/>.</summary>
    public void StartComparison()
    {
        comparisonStartSeconds = Time.UnscaledNow;
        comparisonStartMilliseconds = NowMilliseconds;
    }

    /// <summary>
    /// Whether the game must wait for the room's time. Without a window, it would otherwise run through a match within
    /// a second.
    /// </summary>
    public bool IsGameAhead =>
        (Time.UnscaledNow - comparisonStartSeconds) * 1000 > NowMilliseconds - comparisonStartMilliseconds;
}
