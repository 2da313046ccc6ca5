namespace Vantorix.Game;

/// <summary>
/// A beam that hurts everything in it at regular intervals while it is on. It points up from its object.
/// </summary>
public sealed class DamageBeam : Component
{
    const int MaxTargets = 30;

    readonly List<IDamageable> targets = [];

    /// <summary>Sprites of the beam, stretched to its size. They are only visible while it is on.</summary>
    public List<SpriteRenderer> pictures = [];

    /// <summary>Glow at the start of the beam.</summary>
    public ParticleSystem? mouth;

    public float length = 14;
    public float width = 0.3f;

    float interval;
    float untilNext;
    int damage;
    float flicker;

    public bool IsOn { get; private set; }

    protected override void OnSpawned() => TurnOff();

    public void TurnOn(float interval, int damage)
    {
        this.interval = Math.Max(0.02f, interval);
        untilNext = interval;
        this.damage = damage;
        IsOn = true;
        mouth?.Play();
        Draw();
    }

    public void TurnOff()
    {
        IsOn = false;
        mouth?.Stop(clear: true);
        foreach (SpriteRenderer picture in pictures)
            picture.Enabled = false;
    }

    void Draw()
    {
        flicker = 0.9f + 0.2f * Rng.Value;
        for (int i = 0; i < pictures.Count; i++)
        {
            pictures[i].Enabled = true;
            pictures[i].Size = new Vector2(width * flicker * (i == 0 ? 2.4f : 0.9f), length);
            pictures[i].Transform.LocalPosition = new Vector2(0, length / 2);
        }
    }

    protected override void Update()
    {
        if (!IsOn || Time.Delta <= 0)
            return;
        Draw();
        SoundManager.Instance.Sustain("beam-loop");
        untilNext -= Time.Delta;
        if (untilNext > 1e-4f)
            return;
        untilNext += interval;
        Vector2 centre = Transform.Position + Transform.Up * (length / 2);
        TargetDetection.InBox(centre, new Vector2(width, length), Transform.Rotation, targets, MaxTargets);
        foreach (IDamageable target in targets)
        {
            target.TakeDamage(damage);
            target.RunTakeDamageAnim(0.2f);
            target.SpawnHitImpact(IDamageable.HitImpactType.Laser, 1);
        }
    }
}
