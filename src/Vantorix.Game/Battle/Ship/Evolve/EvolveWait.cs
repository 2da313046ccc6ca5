namespace Vantorix.Game;

/// <summary>
/// The time until a ship can evolve again. It is chosen at random, and changed by the evolve talent and by expert
/// items.
/// </summary>
public sealed class EvolveWait
{
    /// <summary>Minimum and maximum. Ships 8 and 12 recharge their shields in the same range.</summary>
    internal static readonly (float Min, float Max) Interval = (16, 23);

    const float MinSeconds = 0.0001f;
    const float TrialFactor = 0.15f;

    /// <summary>Changes the duration of each wait. Set by the developers' panel.</summary>
    public float DurationFactor = 1;

    /// <summary>-1 while the ship is not waiting.</summary>
    public float SecondsLeft = -1;

    float fullSeconds = -1;

    /// <summary>Seconds added to each of the next waits. Can be negative.</summary>
    float extraSeconds;

    /// <summary>Number of waits to which <see cref="extraSeconds"/> are still added; negative for all.</summary>
    int extraWaitsLeft;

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
        AddExtraSeconds();
    }

    internal void Advance(float seconds) => SecondsLeft -= seconds;

    internal void HoldJustBeforeEnd() => SecondsLeft = MinSeconds;

    internal void Stop()
    {
        fullSeconds = -1;
        SecondsLeft = -1;
    }

    /// <summary>Makes the next waits longer or shorter, starting with the current one.</summary>
    /// <param name="seconds">Seconds to add to each wait. Negative values make them shorter.</param>
    /// <param name="times">Number of waits to change; negative for all.</param>
    public void ExtendNext(float seconds, int times)
    {
        extraSeconds = seconds;
        extraWaitsLeft = times;
        // If the current wait is almost over, keep the bonus for the next one.
        bool isWorthShortening = SecondsLeft > Math.Abs(seconds) * 0.5f;
        if (seconds > 0 || isWorthShortening)
            AddExtraSeconds();
    }

    /// <summary>Adds the extra seconds to the current wait, and counts it as one of the changed waits.</summary>
    void AddExtraSeconds()
    {
        if (extraWaitsLeft == 0)
            return;
        SecondsLeft = Math.Min(Math.Max(SecondsLeft + extraSeconds, MinSeconds), fullSeconds);
        if (extraWaitsLeft > 0)
            extraWaitsLeft--;
    }
}
