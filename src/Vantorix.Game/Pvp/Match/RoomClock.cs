using System.Diagnostics;

namespace Vantorix.Game;

/// <summary>
/// The clock of a match, which follows the server's time in the room. Every message contains that time. The latest
/// value counts, because its message had the shortest delay, and the clock runs on from there. Neither a pause of the
/// game nor the player's own clock affects it. It is set back only after the server itself has stood still.
/// </summary>
public sealed class RoomClock
{
    /// <summary>Speed of the room's time, relative to real time.</summary>
    double pace = 1;

    /// <summary>The room time that the server has sent, in milliseconds.</summary>
    double serverTime;

    /// <summary>When <see cref="serverTime"/> was received, in real seconds like <see cref="lastMessageAt"/>.</summary>
    double serverTimeSetAt;
    double lastMessageAt;

    // The times at which the comparison of game and room has started.
    double gameTimeAtStart;
    double roomTimeAtStart;

    static double RealSeconds => (double)Stopwatch.GetTimestamp() / Stopwatch.Frequency;

    /// <summary>Room time in milliseconds.</summary>
    public double NowMilliseconds => serverTime + (RealSeconds - serverTimeSetAt) * 1000 * pace;

    /// <summary>Real seconds since the last message from the room.</summary>
    public double SecondsSinceLastMessage => RealSeconds - lastMessageAt;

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

    /// <summary>Sets the clock to the time in a message, unless that message was merely delayed.</summary>
    public void Synchronise(long time)
    {
        const double MaxDelayMilliseconds = 5000;
        lastMessageAt = RealSeconds;
        double delay = NowMilliseconds - time;
        bool isMerelyDelayed = delay >= 0 && delay <= MaxDelayMilliseconds * pace;
        if (isMerelyDelayed)
            return;
        serverTime = time;
        serverTimeSetAt = RealSeconds;
    }

    /// <summary>Starts the comparison of the game's own time with the room's.</summary>
    public void StartComparison()
    {
        gameTimeAtStart = Time.NowIncludingPauses;
        roomTimeAtStart = NowMilliseconds;
    }

    /// <summary>
    /// Whether the game must wait for the room's time. Without a window, it would otherwise run through a match within
    /// a second.
    /// </summary>
    public bool IsGameAhead => (Time.NowIncludingPauses - gameTimeAtStart) * 1000 > NowMilliseconds - roomTimeAtStart;
}
