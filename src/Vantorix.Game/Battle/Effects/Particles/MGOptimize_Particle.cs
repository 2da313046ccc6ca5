namespace Vantorix.Game;

/// <summary>
/// Thins out an effect's particles while the frame rate is too low, and restores them when there is room again.
/// </summary>
public class MGOptimize_Particle : Component
{
    public static int minFrameRate = 55;

    /// <summary>Minimum and maximum particle rate, as a factor of the normal one.</summary>
    public float[] range = [0.25f, 1];

    /// <summary>Change in the rate per adjustment, and the seconds between two adjustments.</summary>
    public float step = 0.15f;
    public float loopInterval = 0.5f;

    ParticleSystem ps = null!;
    double intervalStart;
    int frames;

    protected override void Wake() => ps = Get<ParticleSystem>()!;

    protected override void OnEnable()
    {
        intervalStart = Time.RealSinceStart;
        frames = 0;
    }

    protected override void Update()
    {
        frames++;
        double elapsed = Time.RealSinceStart - intervalStart;
        if (elapsed < loopInterval)
            return;
        Optimize((int)(frames / elapsed));
        intervalStart = Time.RealSinceStart;
        frames = 0;
    }

    public void Optimize(int frameRate)
    {
        if (frameRate != minFrameRate)
            ps.Rate = Math.Clamp(ps.Rate + (frameRate < minFrameRate ? -step : step), range[0], range[1]);
    }
}
