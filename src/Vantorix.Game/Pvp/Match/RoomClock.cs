using System.Diagnostics;

namespace Vantorix.Game;

/// <summary>
/// The clock of a match, which follows the server's time in the room. Neither a pause of the game nor the time set on
/// the player's computer affects it. Every message contains the time at which it was sent. If that is ahead of this
/// clock, the message was faster than those before it, so the clock is put forward. If it is a little behind, the
/// message was merely slow. Only if it is far behind, the server itself has stood still, and the clock is put back.
/// </summary>
public sealed class RoomClock
{
    /// <summary>Speed of the room's time, relative to real time.</summary>
    double pace = 1;

    /// <summary>The room time to which the clock was last set, in milliseconds.</summary>
    double serverTime;

    // In real seconds.
    double serverTimeSetAt;
    double lastMessageAt;

    // The times at which the comparison of game and room has started.
    double gameTimeAtStart;
    double roomTimeAtStart;

    /// <summary>Seconds of a clock that nothing can stop or change.</summary>
    static double RealSeconds => (double)Stopwatch.GetTimestamp() / Stopwatch.Frequency;

    /// <summary>Room time in milliseconds.</summary>
    public double NowMilliseconds => serverTime + (RealSeconds - serverTimeSetAt) * 1000 * pace;

    /// <summary>Real seconds since the last message from the room.</summary>
    public double SecondsSinceLastMessage => RealSeconds - lastMessageAt;

    /// <summary>Starts the clock when the player enters the room.</summary>
    /// <param name="time">Room time in milliseconds.</param>
    public void Begin(long time, double pace)
    {
        this.pace = pace;
        serverTime = time;
        serverTimeSetAt = RealSeconds;
        lastMessageAt = serverTimeSetAt;
        StartComparison();
    }

    /// <summary>
    /// Leaves a standstill of this client out of <see cref="SecondsSinceLastMessage"/>, because no message could be
    /// received during it.
    /// </summary>
    public void IgnoreStandstill(double seconds) => lastMessageAt += seconds;

    /// <summary>Sets the clock to the time in a message, unless the message was merely slow.</summary>
    public void Synchronise(long time)
    {
        const double MaxDelayMilliseconds = 5000;
        lastMessageAt = RealSeconds;
        double millisecondsBehind = NowMilliseconds - time;
        bool isMerelySlow = millisecondsBehind >= 0 && millisecondsBehind <= MaxDelayMilliseconds * pace;
        if (isMerelySlow)
            return;
        serverTime = time;
        serverTimeSetAt = RealSeconds;
    }

    /// <summary>Starts the comparison of the game's own time with the room's.</summary>
    public void StartComparison()
    {
        gameTimeAtStart = Time.UnscaledNow;
        roomTimeAtStart = NowMilliseconds;
    }

    /// <summary>
    /// Whether the game must wait for the room's time. Without a window, it would otherwise run through a match within
    /// a second.
    /// </summary>
    public bool IsGameAhead => (Time.UnscaledNow - gameTimeAtStart) * 1000 > NowMilliseconds - roomTimeAtStart;
}
