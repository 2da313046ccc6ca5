namespace Vantorix.Game;

/// <summary>
/// Rotates its object at a constant speed, which can be chosen at random whenever the object appears.
/// </summary>
public class Rotator : Component
{
    public float StartDelay;
    public float DelayLeft;

    /// <summary>Degrees per second.</summary>
    public float Speed = 1;

    /// <summary>The <see cref="Speed"/> with its sign reversed if the object turns the other way.</summary>
    public float CurrentSpeed = 1;

    /// <summary>Minimum and maximum of a random speed; empty for a fixed speed.</summary>
    public float[] RandomSpeedRange = [];

    /// <summary>Speeds that the random one skips, such as those near 0; empty for none.</summary>
    public float[] ExcludedSpeedRange = [];

    /// <summary>Whether objects on the left half of the screen turn the other way.</summary>
    public bool ShouldReverseOnLeft;
    public bool ShouldResetOnEnable;
    public bool ShouldResetOnDisable;

    public Signal Rotated { get; } = new();

    protected override void OnEnable()
    {
        if (RandomSpeedRange is [var min, var max])
            Speed = ChooseSpeed(min, max);
        DelayLeft = StartDelay;
        UpdateCurrentSpeed();
        if (ShouldResetOnEnable)
            ResetRotation();
    }

    protected override void OnDisable()
    {
        if (ShouldResetOnDisable)
            ResetRotation();
    }

    protected override void Update()
    {
        if (DelayLeft > 0)
        {
            DelayLeft -= Time.Delta;
            return;
        }
        UpdateCurrentSpeed();
        if (CurrentSpeed != 0)
            Transform.LocalRotation += Time.Delta * CurrentSpeed;
        Rotated.Raise();
    }

    /// <summary>Returns a speed outside the excluded range, from below or above it with the same chance.</summary>
    float ChooseSpeed(float min, float max)
    {
        if (ExcludedSpeedRange is not [var excludedMin, var excludedMax])
            return GameRandom.Range(min, max);
        return GameRandom.Fraction > 0.5f ? GameRandom.Range(min, excludedMin) : GameRandom.Range(excludedMax, max);
    }

    void UpdateCurrentSpeed() => CurrentSpeed = ShouldReverseOnLeft && Transform.Position.X < 0 ? -Speed : Speed;

    public void ResetRotation()
    {
        Transform.LocalRotation = 0;
        Rotated.Raise();
    }

    public void Restart() => ResetRotation();
}

/// <summary>Orbiting shields, of which only the given number is shown.</summary>
public class ShieldRing : Component
{
    public GameObject[] Shields = [];

    public void SetShieldCount(int count)
    {
        for (int i = 0; i < Shields.Length; i++)
            Shields[i].SetActive(i < count);
    }
}
