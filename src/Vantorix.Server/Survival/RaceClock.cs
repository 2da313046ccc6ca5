namespace Vantorix.Server;

/// <summary>
/// Clock of a race. It is read at least every second. After a longer gap, the machine must have been asleep. This time
/// does not count, because nobody could fly on.
/// </summary>
/// <param name="readSeconds">Returns the time of a clock that always runs, in seconds.</param>
/// <param name="speed">How many times faster than real time the race runs.</param>
sealed class RaceClock(Func<double> readSeconds, double speed)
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
            return (long)(elapsedSeconds * speed * 1000);
        }
    }
}
