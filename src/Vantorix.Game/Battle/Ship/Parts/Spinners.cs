namespace Vantorix.Game;

/// <summary>
/// Rotates its object. The speed can be random, with an excluded range, and reversed on the left half of the screen.
/// </summary>
public class Rotator : Component
{
    public float StartDelay;
    public float DelayLeft;

    /// <summary>Degrees per second.</summary>
    public float Speed = 1;
    public float CurrentSpeed = 1;
    public float[] RandomSpeedRange = [];
    public float[] ExcludedSpeedRange = [];
    public bool ShouldReverseOnLeft;
    public bool ShouldResetOnEnable;
    public bool ShouldResetOnDisable;

    public Signal OnRotated { get; } = new();

    protected override void OnEnable()
    {
        if (RandomSpeedRange is [var min, var max])
            Speed = RandomSpeed(min, max);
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
        OnRotated.Raise();
    }

    /// <summary>Returns a speed outside the excluded range, from below or above it with the same chance.</summary>
    float RandomSpeed(float min, float max)
    {
        if (ExcludedSpeedRange is not [var deadzoneMin, var deadzoneMax])
            return GameRandom.Range(min, max);
        return GameRandom.Fraction > 0.5f ? GameRandom.Range(min, deadzoneMin) : GameRandom.Range(deadzoneMax, max);
    }

    void UpdateCurrentSpeed() => CurrentSpeed = ShouldReverseOnLeft && Transform.Position.X < 0 ? -Speed : Speed;

    public void ResetRotation()
    {
        Transform.LocalRotation = 0;
        OnRotated.Raise();
    }

    public void Restart() => ResetRotation();
}

/// <summary>Orbiting shields, of which only the given number is shown.</summary>
public class ShieldRing : Component
{
    public GameObject[] Shields = [];

    public void SetShieldCount(int num)
    {
        for (int i = 0; i < Shields.Length; i++)
            Shields[i].SetActive(i < num);
    }
}
