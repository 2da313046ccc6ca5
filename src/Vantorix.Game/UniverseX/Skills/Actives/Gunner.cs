namespace Vantorix.Game;

/// <summary>A barrel that turns to the nearest enemy before it and fires bursts. Its skill makes the bullets.</summary>
public sealed class Gunner : Component
{
    const float MostAside = 60, AimSeconds = 0.3f, RecoilSeconds = 0.05f;

    readonly List<IDamageable> targets = [];

    /// <summary>What turns, and what jumps back at each shot.</summary>
    public Transform turning = null!, barrel = null!;
    public ParticleSystem? flash;

    Action<Vector2, float> fire = null!;
    int left;
    float every, untilNext, spread, wanted, rest;

    protected override void Wake() => rest = barrel.LocalPosition.Y;

    protected override void OnSpawned()
    {
        left = 0;
        wanted = 0;
        turning.LocalRotation = 0;
    }

    /// <summary>Fires so many shots, each up to the spread beside its aim.</summary>
    public void Burst(int shots, float every, float spread, Action<Vector2, float> fire)
    {
        (left, this.every, this.spread, this.fire) = (shots, every, spread, fire);
        untilNext = AimSeconds;
        Aim(0);
    }

    void Aim(float aside)
    {
        Vector2 from = Transform.Position;
        TargetDetection.InBox(from + new Vector2(0, 7), new Vector2(8, 14), 0, targets, 20);
        float angle = TargetDetection.Nearest(from, targets) is { } target ? TargetDetection.AngleTo(from, target.Transform.Position) : 0;
        wanted = Math.Clamp(angle, -MostAside, MostAside) + aside;
    }

    protected override void Update()
    {
        float turn = Math.Min(1, Time.Delta / AimSeconds * 3);
        turning.Rotation += Angles.Delta(turning.Rotation, left > 0 ? wanted : 0) * turn;
        barrel.LocalPosition = new Vector2(0, barrel.LocalPosition.Y + (rest - barrel.LocalPosition.Y) * Math.Min(1, Time.Delta / RecoilSeconds));
        if (left <= 0 || (untilNext -= Time.Delta) > 0)
            return;
        untilNext += every;
        left--;
        fire(Transform.Position + Angles.Direction(wanted + 90) * 0.4f, wanted);
        flash?.Play();
        barrel.LocalPosition = new Vector2(0, rest - 0.1f);
        Aim(Rng.Range(-spread, spread));
    }
}
