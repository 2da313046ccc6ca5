using System.Diagnostics;

namespace Vantorix.Game;

/// <summary>
/// The one clock of a match: the room's. Every message tells it; the furthest value counts, for that message was least on its way, and
/// time goes on from there. Neither a paused game nor the player's own clock moves it. Only a server that has stood still turns it back.
/// </summary>
public sealed class RoomClock
{
    double pace = 1, told, toldAt, heardAt, tiedAt, tiedTo;

    static double Real => (double)Stopwatch.GetTimestamp() / Stopwatch.Frequency;

    /// <summary>Milliseconds.</summary>
    public double Now => told + (Real - toldAt) * 1000 * pace;

    /// <summary>Real seconds since the room was heard last.</summary>
    public double Silence => Real - heardAt;

    public void Begin(long time, double pace)
    {
        (this.pace, told, toldAt, heardAt) = (pace, time, Real, Real);
        Tie();
    }

    /// <summary>Whoever has stood still himself could not hear anything.</summary>
    public void Excuse(double seconds) => heardAt += seconds;

    public void Hear(long time)
    {
        const double Standstill = 5000;
        heardAt = Real;
        if (time > Now || Now - time > Standstill * pace)
            (told, toldAt) = (time, Real);
    }

    /// <summary>From now on the game's own time is to keep step.</summary>
    public void Tie() => (tiedAt, tiedTo) = (Time.UnscaledNow, Now);

    /// <summary>A game without a window would otherwise fly a match in a second.</summary>
    public bool IsGameAhead => (Time.UnscaledNow - tiedAt) * 1000 > Now - tiedTo;
}
