namespace Vantorix.Game;

/// <summary>
/// Thins out an effect's particles while the frame rate is too low, and restores them when there is room again.
/// </summary>
public class ParticleThinner : Component
{
    public static int MinFrameRate = 55;

    /// <summary>Minimum and maximum particle rate, as a factor of the normal one.</summary>
    public float[] RateRange = [0.25f, 1];

    /// <summary>By how much each adjustment changes that factor.</summary>
    public float RateStep = 0.15f;
    public float AdjustmentInterval = 0.5f;

    ParticleSystem effect = null!;
    double intervalStart;
    int frameCount;

    protected override void Wake() => effect = Get<ParticleSystem>()!;

    protected override void OnEnable()
    {
        intervalStart = Time.SecondsSinceLaunch;
        frameCount = 0;
    }

    protected override void Update()
    {
        frameCount++;
        double elapsed = Time.SecondsSinceLaunch - intervalStart;
        if (elapsed < AdjustmentInterval)
            return;
        AdjustRate((int)(frameCount / elapsed));
        intervalStart = Time.SecondsSinceLaunch;
        frameCount = 0;
    }

    public void AdjustRate(int frameRate)
    {
        if (frameRate == MinFrameRate)
            return;
        float change = frameRate < MinFrameRate ? -RateStep : RateStep;
        effect.EmissionFactor = Math.Clamp(effect.EmissionFactor + change, RateRange[0], RateRange[1]);
    }
}
