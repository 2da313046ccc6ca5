namespace Vantorix.Game;

/// <summary>Crosses the field again and again until it is shot. Its tail cools the ship.</summary>
public sealed class IceComet : Component
{
    const float StartY = 7.8f;
    const float EndY = -8;
    const float Side = 2.6f;
    const float AudibleHeight = 6.4f;

    /// <summary>
    /// Temperature at which the tail stops cooling. If it could freeze, it would freeze a ship again as soon as it has
    /// thawed.
    /// </summary>
    const float MinTailTemperature = 5;

    public MGTrailCollider tail = null!;
    public MGAutoClearEffect trace = null!;

    /// <summary>Seconds until it first comes into sight.</summary>
    public float wait;
    public float speed = 2.6f;
    public float sway = 0.9f;
    public float swaySpeed = 1.5f;
    public float tempPerSec = -55;

    float centerX;
    float phase;

    protected override void Wake() => tail.onCollide.Add(_ => Chill());

    protected override void OnEnable() => Enter(StartY + wait * speed);

    void Chill()
    {
        if (TheShip.Player is { temperature: > MinTailTemperature })
            ElementalEffects.ChangeTemperature(tempPerSec * Time.StepDelta);
    }

    void Enter(float height)
    {
        centerX = Rng.Range(-Side, Side);
        phase = Rng.Range(0, MathF.Tau);
        Transform.Position = new Vector2(centerX, height);
        trace.Clear();
    }

    protected override void Update()
    {
        phase += swaySpeed * Time.Delta;
        Transform.Position = new Vector2(centerX + sway * MathF.Sin(phase), Transform.Position.Y - speed * Time.Delta);
        if (MathF.Abs(Transform.Position.Y) < AudibleHeight)
            SoundManager.Instance.Sustain("cold-loop");
        if (Transform.Position.Y < EndY)
            Enter(StartY);
    }
}
