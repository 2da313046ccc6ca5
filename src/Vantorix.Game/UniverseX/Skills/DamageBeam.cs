namespace Vantorix.Game;

/// <summary>
/// A beam that points up from its object. While it is on, it hurts everything in it at regular intervals.
/// </summary>
public sealed class DamageBeam : Component
{
    const int MaxTargets = 30;

    /// <summary>Rounding errors up to this must not delay a hit by a frame.</summary>
    const float ToleranceSeconds = 1e-4f;

    readonly List<IDamageable> targets = [];

    /// <summary>Sprites of the beam, stretched to its size. They are only visible while it is on.</summary>
    public List<SpriteRenderer> BeamSprites = [];

    /// <summary>Glow at the start of the beam.</summary>
    public ParticleSystem? MuzzleGlow;

    public float Length = 14;
    public float Width = 0.3f;

    float secondsBetweenHits;
    float secondsUntilHit;
    int damagePerHit;
    float flicker;

    public bool IsOn { get; private set; }

    protected override void OnSpawned() => TurnOff();

    public void TurnOn(float interval, int damage)
    {
        secondsBetweenHits = Math.Max(0.02f, interval);
        secondsUntilHit = interval;
        damagePerHit = damage;
        IsOn = true;
        MuzzleGlow?.Play();
        Draw();
    }

    public void TurnOff()
    {
        IsOn = false;
        MuzzleGlow?.Stop(clear: true);
        foreach (SpriteRenderer sprite in BeamSprites)
            sprite.Enabled = false;
    }

    void Draw()
    {
        flicker = 0.9f + 0.2f * GameRandom.Fraction;
        for (int i = 0; i < BeamSprites.Count; i++)
        {
            // The first sprite is the glow around the others.
            float widthFactor = i == 0 ? 2.4f : 0.9f;
            BeamSprites[i].Enabled = true;
            BeamSprites[i].Size = new Vector2(Width * flicker * widthFactor, Length);
            BeamSprites[i].Transform.LocalPosition = new Vector2(0, Length / 2);
        }
    }

    protected override void Update()
    {
        if (!IsOn || Time.Delta <= 0)
            return;
        Draw();
        SoundManager.Instance.SustainLoop("beam-loop");
        secondsUntilHit -= Time.Delta;
        if (secondsUntilHit > ToleranceSeconds)
            return;
        secondsUntilHit += secondsBetweenHits;
        Vector2 center = Transform.Position + Transform.Up * (Length / 2);
        TargetDetection.FindInBox(center, new Vector2(Width, Length), Transform.Rotation, targets, MaxTargets);
        foreach (IDamageable target in targets)
        {
            target.TakeDamage(damagePerHit);
            target.PlayHitAnimation(0.2f);
            target.SpawnHitImpact(IDamageable.HitImpactType.Laser);
        }
    }
}
