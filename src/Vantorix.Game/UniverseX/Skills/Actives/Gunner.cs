namespace Vantorix.Game;

/// <summary>
/// A gun that aims at an enemy in front of it and fires bursts. The skill that owns it creates the bullets.
/// </summary>
public sealed class Gunner : Component
{
    const float MaxAngle = 60;
    const float AimSeconds = 0.3f;
    const float RecoilSeconds = 0.05f;
    const float SearchRadius = 8;
    const float SearchOffset = 3;

    /// <summary>Where it aims if there is no enemy in front of it.</summary>
    static readonly Vector2 DefaultAim = new(0, 10);

    readonly List<IDamageable> found = [];

    /// <summary>The part that turns, and the part that recoils at each shot.</summary>
    public Transform turning = null!;
    public Transform barrel = null!;
    public ParticleSystem? flash;

    /// <summary>
    /// Whether it follows its target, and picks a new one once that is gone. Otherwise a whole burst goes in one
    /// direction.
    /// </summary>
    public bool follows;

    Action<Vector2, float> fire = null!;
    IDamageable? target;
    Vector2 lastTargetPosition;
    int life;
    int left;
    float interval;
    float untilNext;
    float spread;
    float aim;
    float shotAngle;
    float rest;

    protected override void Wake() => rest = barrel.LocalPosition.Y;

    protected override void OnSpawned()
    {
        left = 0;
        shotAngle = 0;
        target = null;
        turning.LocalRotation = 0;
    }

    /// <summary>Fires a burst. Each shot deviates from the aim by a random angle up to the spread.</summary>
    public void Burst(int shots, float interval, float spread, Action<Vector2, float> fire)
    {
        left = shots;
        this.interval = interval;
        this.spread = spread;
        this.fire = fire;
        untilNext = AimSeconds;
        if (follows)
        {
            SetTarget(FindTarget(Transform.Position + new Vector2(0, SearchOffset)));
            Follow();
        }
        else
        {
            TargetDetection.InCircle(Transform.Position, SearchRadius, found);
            SetTarget(TargetDetection.Nearest(Transform.Position, found));
            aim =
                target == null
                    ? 0
                    : Math.Clamp(TargetDetection.AngleTo(Transform.Position, lastTargetPosition), -MaxAngle, MaxAngle);
        }
        shotAngle = aim;
    }

    void SetTarget(IDamageable? target)
    {
        this.target = target;
        if (target != null)
        {
            life = target.GameObject.Generation;
            lastTargetPosition = target.Transform.Position;
        }
    }

    /// <summary>Returns the nearest enemy within a wide angle above the given point.</summary>
    IDamageable? FindTarget(Vector2 at)
    {
        TargetDetection.InBox(at, new Vector2(8, 16), 0, found, 20);
        for (int i = found.Count - 1; i >= 0; i--)
        {
            if (Math.Abs(TargetDetection.AngleTo(at, found[i].Transform.Position)) > MaxAngle)
                found.RemoveAt(i);
        }
        return TargetDetection.Nearest(at, found);
    }

    void Follow()
    {
        if (target == null)
            SetTarget(FindTarget(Vector2.Zero));
        else if (TargetDetection.IsStillAlive(target, life))
            lastTargetPosition = target.Transform.Position;
        else
            SetTarget(FindTarget(lastTargetPosition + new Vector2(0, SearchOffset)));
        Aim();
        if (Math.Abs(aim) <= MaxAngle)
            return;
        SetTarget(FindTarget(Vector2.Zero));
        Aim();
    }

    void Aim() => aim = TargetDetection.AngleTo(Transform.Position, target == null ? DefaultAim : lastTargetPosition);

    protected override void Update()
    {
        float turn = Math.Min(1, Time.Delta / AimSeconds * 3);
        turning.Rotation += Angles.Delta(turning.Rotation, left > 0 ? shotAngle : 0) * turn;
        barrel.LocalPosition = new Vector2(
            0,
            barrel.LocalPosition.Y + (rest - barrel.LocalPosition.Y) * Math.Min(1, Time.Delta / RecoilSeconds)
        );
        if (left <= 0 || (untilNext -= Time.Delta) > 0)
            return;
        untilNext += interval;
        left--;
        fire(Transform.Position + Angles.Direction(shotAngle + 90) * 0.4f, shotAngle);
        flash?.Play();
        barrel.LocalPosition = new Vector2(0, rest - 0.1f);
        if (follows)
            Follow();
        shotAngle = aim + Rng.Range(-spread, spread);
    }
}
