namespace Vantorix.Game;

/// <summary>Thins an effect out while the machine is too slow for it, and lets it grow dense again when there is room.</summary>
public class MGOptimize_Particle : Component
{
    public static int minFrameRate = 55;

    /// <summary>The least and the greatest part of its particles.</summary>
    public float[] range = [0.25f, 1];

    /// <summary>Changed by so much at a time, and so often.</summary>
    public float step = 0.15f, loopInterval = 0.5f;

    ParticleSystem ps = null!;
    double since;
    int frames;

    protected override void Wake() => ps = Get<ParticleSystem>()!;

    protected override void OnEnable() => (since, frames) = (Time.RealSinceStart, 0);

    protected override void Update()
    {
        frames++;
        double passed = Time.RealSinceStart - since;
        if (passed < loopInterval)
            return;
        Optimize((int)(frames / passed));
        (since, frames) = (Time.RealSinceStart, 0);
    }

    public void Optimize(int frameRate)
    {
        if (frameRate != minFrameRate)
            ps.Rate = Math.Clamp(ps.Rate + (frameRate < minFrameRate ? -step : step), range[0], range[1]);
    }
}
