namespace Vantorix.Server;

/// <summary>
/// The time of a race. A race looks at it every second: whoever looks later has stood still, as a machine does that was put to sleep, and
/// what nobody could see has not happened.
/// </summary>
/// <param name="real">Seconds that pass whatever the server does.</param>
sealed class RaceClock(Func<double> real, double pace)
{
    const double Standstill = 5;

    double last = real(), flown;

    /// <summary>Milliseconds since it was made.</summary>
    public long Now
    {
        get
        {
            double passed = real() - last;
            last += passed;
            flown += passed < Standstill ? passed : 0;
            return (long)(flown * pace * 1000);
        }
    }
}
