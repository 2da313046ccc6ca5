namespace Vantorix.Game;

/// <summary>Rotates its object at a constant speed.</summary>
public class Rotator : Component
{
    /// <summary>Seconds that the object stands still when it has appeared.</summary>
    public float StartDelay;

    /// <summary>Degrees per second.</summary>
    public float Speed = 1;

    /// <summary>
    /// Minimum and maximum of a random speed, which is chosen whenever the object appears; empty for a fixed speed.
    /// </summary>
    public float[] RandomSpeedRange = [];

    /// <summary>Speeds that the random one skips, such as those near 0; empty for none.</summary>
    public float[] ExcludedSpeedRange = [];

    /// <summary>Whether objects on the left half of the field turn the other way.</summary>
    public bool ShouldReverseOnLeft;

    // Whether the rotation starts again from 0 whenever the object appears or disappears.
    public bool ShouldResetOnEnable;
    public bool ShouldResetOnDisable;

    float delayLeft;

    /// <summary>Raised whenever the object has turned.</summary>
    public Signal Rotated { get; } = new();

    protected override void OnEnable()
    {
        if (RandomSpeedRange is [var min, var max])
            Speed = ChooseSpeed(min, max);
        delayLeft = StartDelay;
        if (ShouldResetOnEnable)
            ResetRotation();
    }

    /// <summary>Returns a speed outside the excluded range, from below or above it with the same chance.</summary>
    float ChooseSpeed(float min, float max)
    {
        if (ExcludedSpeedRange is not [var excludedMin, var excludedMax])
            return GameRandom.Range(min, max);
        return GameRandom.Fraction > 0.5f ? GameRandom.Range(min, excludedMin) : GameRandom.Range(excludedMax, max);
    }

    protected override void OnDisable()
    {
        if (ShouldResetOnDisable)
            ResetRotation();
    }

    public void ResetRotation()
    {
        Transform.LocalRotation = 0;
        Rotated.Raise();
    }

    protected override void Update()
    {
        if (delayLeft > 0)
        {
            delayLeft -= Time.Delta;
            return;
        }
        if (Speed == 0)
            return;
        bool isReversed = ShouldReverseOnLeft && Transform.Position.X < 0;
        Transform.LocalRotation += Time.Delta * (isReversed ? -Speed : Speed);
        Rotated.Raise();
    }
}
