namespace Vantorix.Server;

/// <summary>
/// Clock of a race, which is read every second. A longer gap means that the machine was asleep. It is not counted,
/// because nobody could see the race go on.
/// </summary>
/// <param name="readSeconds">Returns seconds that pass whatever the server does.</param>
/// <param name="pace">How many times faster than real time the race runs.</param>
sealed class RaceClock(Func<double> readSeconds, double pace)
{
    const double MaxGapSeconds = 5;

    double lastReading = readSeconds();
    double elapsedSeconds;

    /// <summary>Milliseconds of race time since the clock was created.</summary>
    public long Now
    {
        get
        {
            double passedSeconds = readSeconds() - lastReading;
            lastReading += passedSeconds;
            if (passedSeconds < MaxGapSeconds)
                elapsedSeconds += passedSeconds;
            return (long)(elapsedSeconds * pace * 1000);
        }
    }
}
