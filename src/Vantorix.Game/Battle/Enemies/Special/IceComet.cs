namespace Vantorix.Game;

/// <summary>A comet that falls through the field again and again until it is shot. Its tail cools the ship.</summary>
public sealed class IceComet : Component
{
    const float StartY = 7.8f;
    const float EndY = -8;

    /// <summary>Greatest distance of a fall from the middle of the field.</summary>
    const float MaxX = 2.6f;
    const float AudibleHeight = 6.4f;

    /// <summary>
    /// The tail cools the ship down to this temperature, but does not freeze it. Otherwise, it could freeze the ship
    /// again as soon as that has thawed.
    /// </summary>
    const float MinTailTemperature = 5;

    public TrailCollider Tail = null!;

    /// <summary>Removes the tail when the comet jumps back to the top.</summary>
    public EffectClearer TailClearer = null!;

    /// <summary>Seconds until it first comes into sight.</summary>
    public float SecondsBeforeEntry;
    public float Speed = 2.6f;
    public float Sway = 0.9f;
    public float SwaySpeed = 1.5f;
    public float TemperaturePerSecond = -55;

    float centerX;
    float phase;

    protected override void Wake() => Tail.Touched.Add(_ => Chill());

    protected override void OnEnable() => StartFall(StartY + SecondsBeforeEntry * Speed);

    void Chill()
    {
        if (TheShip.Player is { Temperature.Value: > MinTailTemperature })
            ElementalEffects.ChangeTemperature(TemperaturePerSecond * Time.PhysicsDelta);
    }

    /// <summary>Lets the comet fall from this height, at a random distance from the middle.</summary>
    void StartFall(float height)
    {
        centerX = GameRandom.Range(-MaxX, MaxX);
        phase = GameRandom.Range(0, MathF.Tau);
        Transform.Position = new Vector2(centerX, height);
        TailClearer.Clear();
    }

    protected override void Update()
    {
        phase += SwaySpeed * Time.Delta;
        Transform.Position = new Vector2(centerX + Sway * MathF.Sin(phase), Transform.Position.Y - Speed * Time.Delta);
        if (MathF.Abs(Transform.Position.Y) < AudibleHeight)
            SoundManager.Instance.SustainLoop("cold-loop");
        if (Transform.Position.Y < EndY)
            StartFall(StartY);
    }
}
