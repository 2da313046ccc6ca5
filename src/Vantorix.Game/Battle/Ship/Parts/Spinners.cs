namespace Vantorix.Game;

/// <summary>
/// Rotates its object. The speed can be random, with an excluded range, and reversed on the left half of the screen.
/// </summary>
public class MGSpin : Component
{
    public float startDelay;
    public float curDelay;

    /// <summary>Degrees per second.</summary>
    public float speed = 1;
    public float actualSpeed = 1;
    public float[] randomOnEnable = [];
    public float[] randomDeadzone = [];
    public bool reverseOnNegX;
    public bool zeroOnEnable;
    public bool zeroOnDisable;

    public Signal onRefresh { get; } = new();

    protected override void OnEnable()
    {
        if (randomOnEnable is [var min, var max])
            speed = RandomSpeed(min, max);
        curDelay = startDelay;
        SetActualSpeed();
        if (zeroOnEnable)
            Zero();
    }

    protected override void OnDisable()
    {
        if (zeroOnDisable)
            Zero();
    }

    protected override void Update()
    {
        if (curDelay > 0)
        {
            curDelay -= Time.Delta;
            return;
        }
        SetActualSpeed();
        if (actualSpeed != 0)
            Transform.LocalRotation += Time.Delta * actualSpeed;
        onRefresh.Raise();
    }

    /// <summary>Returns a speed outside the excluded range, from below or above it with the same chance.</summary>
    float RandomSpeed(float min, float max)
    {
        if (randomDeadzone is not [var deadzoneMin, var deadzoneMax])
            return Rng.Range(min, max);
        return Rng.Value > 0.5f ? Rng.Range(min, deadzoneMin) : Rng.Range(deadzoneMax, max);
    }

    void SetActualSpeed() => actualSpeed = reverseOnNegX && Transform.Position.X < 0 ? -speed : speed;

    public void Zero()
    {
        Transform.LocalRotation = 0;
        onRefresh.Raise();
    }

    public void Restart() => Zero();
}

/// <summary>Orbiting shields, of which only the given number is shown.</summary>
public class MGSpinShield : Component
{
    public GameObject[] shields = [];

    public void SetNumShields(int num)
    {
        for (int i = 0; i < shields.Length; i++)
            shields[i].SetActive(i < num);
    }
}
