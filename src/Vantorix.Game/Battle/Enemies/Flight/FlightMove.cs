namespace Vantorix.Game;

/// <summary>
/// A move that an enemy makes after its arrival, usually again and again. The wave's <see cref="FlightData"/> decides
/// which one it is.
/// </summary>
public abstract class FlightMove
{
    protected readonly EnemyFlight Flight;

    /// <summary>Calls <see cref="Start"/>. It is kept, because moves are scheduled all the time.</summary>
    readonly Action start;

    protected FlightMove(EnemyFlight flight)
    {
        Flight = flight;
        start = Start;
    }

    protected Transform Transform => Flight.Transform;
    protected FlightData Data => Flight.FlightData;

    public abstract void Start();

    internal void StartLater(float seconds) => Flight.CallLater(start, seconds);
}
