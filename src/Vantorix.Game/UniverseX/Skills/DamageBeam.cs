namespace Vantorix.Game;

/// <summary>
/// A beam that hurts everything in it at regular intervals while it is on. It points up from its object.
/// </summary>
public sealed class DamageBeam : Component
{
    const int MaxTargets = 30;

    readonly List<IDamageable> targets = [];

    /// <summary>Sprites of the beam, stretched to its size. They are only visible while it is on.</summary>
    public List<SpriteRenderer> BeamSprites = [];

    /// <summary>Glow at the start of the beam.</summary>
    public ParticleSystem? MouthGlow;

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
        this.secondsBetweenHits = Math.Max(0.02f, interval);
        secondsUntilHit = interval;
        this.damagePerHit = damage;
        IsOn = true;
        MouthGlow?.Play();
        Draw();
    }

    public void TurnOff()
    {
        IsOn = false;
        MouthGlow?.Stop(clear: true);
        foreach (SpriteRenderer picture in BeamSprites)
            picture.Enabled = false;
    }

    void Draw()
    {
        flicker = 0.9f + 0.2f * GameRandom.Fraction;
        for (int i = 0; i < BeamSprites.Count; i++)
        {
            BeamSprites[i].Enabled = true;
            BeamSprites[i].Size = new Vector2(Width * flicker * (i == 0 ? 2.4f : 0.9f), Length);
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
        if (secondsUntilHit > 1e-4f)
            return;
        secondsUntilHit += secondsBetweenHits;
        Vector2 centre = Transform.Position + Transform.Up * (Length / 2);
        TargetDetection.InBox(centre, new Vector2(Width, Length), Transform.Rotation, targets, MaxTargets);
        foreach (IDamageable target in targets)
        {
            target.TakeDamage(damagePerHit);
            target.PlayHitAnimation(0.2f);
            target.SpawnHitImpact(IDamageable.HitImpactType.Laser, 1);
        }
    }
}
