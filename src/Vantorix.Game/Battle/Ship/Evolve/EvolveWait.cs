namespace Vantorix.Game;

/// <summary>
/// The time until a ship can evolve again. It is chosen at random, and shortened by the evolve talent and by expert
/// items.
/// </summary>
public sealed class EvolveWait
{
    /// <summary>Minimum and maximum. Ships 8 and 12 recharge their shields in the same range.</summary>
    internal static readonly (float Min, float Max) Interval = (16, 23);

    /// <summary>
    /// What is left of a wait that is held back just before its end, or shortened as far as possible.
    /// </summary>
    const float MinSecondsLeft = 0.0001f;
    const float TrialFactor = 0.15f;

    /// <summary>Changes the duration of each wait. Set by the developers' panel.</summary>
    public float DurationFactor = 1;

    /// <summary>-1 while the ship is not waiting.</summary>
    public float SecondsLeft = -1;

    float fullSeconds = -1;

    /// <summary>Seconds by which each of the next waits is shorter.</summary>
    float savedSeconds;

    /// <summary>Number of waits that are still shortened; negative for all.</summary>
    int shortenedWaitsLeft;

    public bool IsRunning => SecondsLeft > 0;

    /// <summary>From 0 to 1.</summary>
    internal float Progress => (fullSeconds - SecondsLeft) / fullSeconds;

    /// <summary>The range from which a wait is chosen, including the evolve talent.</summary>
    internal static (float Min, float Max) IntervalWithTalent
    {
        get
        {
            float talentSeconds = Talent.Of(TalentId.EvolveTime).Bonus;
            return (Interval.Min - talentSeconds, Interval.Max - talentSeconds);
        }
    }

    /// <summary>Starts a new wait. Its duration is random, with all bonuses.</summary>
    internal void Restart()
    {
        (float min, float max) = IntervalWithTalent;
        fullSeconds = GameRandom.Range(min, max) * DurationFactor;
        bool isTrial = CurrentTrial.Ship != 0 || CurrentTrial.Skin != 0 || CurrentTrial.Drone != 0;
        if (isTrial)
            fullSeconds *= TrialFactor;
        SecondsLeft = fullSeconds;
        Shorten();
    }

    internal void Advance(float seconds) => SecondsLeft -= seconds;

    internal void HoldJustBeforeEnd() => SecondsLeft = MinSecondsLeft;

    internal void Stop()
    {
        fullSeconds = -1;
        SecondsLeft = -1;
    }

    /// <summary>Shortens the next waits, starting with the current one.</summary>
    /// <param name="seconds">Seconds by which each wait is shorter.</param>
    /// <param name="times">Number of waits to shorten; negative for all.</param>
    public void ShortenNext(float seconds, int times)
    {
        savedSeconds = seconds;
        shortenedWaitsLeft = times;
        // If the current wait is almost over, keep the bonus for the next one.
        bool isWorthShortening = SecondsLeft > seconds * 0.5f;
        if (isWorthShortening)
            Shorten();
    }

    /// <summary>Shortens the current wait, and counts it as one of the shortened waits.</summary>
    void Shorten()
    {
        if (shortenedWaitsLeft == 0)
            return;
        SecondsLeft = Math.Max(SecondsLeft - savedSeconds, MinSecondsLeft);
        if (shortenedWaitsLeft > 0)
            shortenedWaitsLeft--;
    }
}
