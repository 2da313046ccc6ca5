namespace Vantorix.Server;

/// <summary>
/// Clock of a race, which is read every second. A longer gap means that the machine was asleep. It is not counted,
/// because nobody could see the race go on.
/// </summary>
/// <param name="readSeconds">Returns seconds that pass whatever the server does.</param>
sealed class RaceClock(Func<double> readSeconds, double pace)
{
    const double MaxGapSeconds = 5;

    double last = readSeconds();
    double elapsed;

    /// <summary>Milliseconds of race time since the clock was created.</summary>
    public long Now
    {
        get
        {
            double passed = readSeconds() - last;
            last += passed;
            elapsed += passed < MaxGapSeconds ? passed : 0;
            return (long)(elapsed * pace * 1000);
        }
    }
}
