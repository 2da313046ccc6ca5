namespace Vantorix.Game;

/// <summary>
/// A box that drops before a wave that brings cards. Shooting it open starts the choice of cards. Each hit takes one
/// point of its health, whatever the damage.
/// </summary>
public sealed class UniverseXSkillBox : Component, IDamageable
{
    public const string Template = "UniverseX/SkillBox";

    // Indexes in Sprites.
    public const int OneCardSprite = 0;
    public const int SeveralCardsSprite = 1;

    const float InvulnerableSeconds = 2.5f;
    const float FallDistance = 5;
    const float FallSeconds = 2.4f;

    /// <summary>If the player does not open the box, it sinks, because some weapons have a short range.</summary>
    const float SinkDelay = 4;
    const float SinkSpeed = 0.9f;
    const float MinY = -1.5f;

    /// <summary>The box grows at each hit, and then returns to its normal size.</summary>
    const float SizeAfterHit = 1.15f;
    const float ShrinkSpeed = 12;

    public int MaxHealth = 8;
    public SpriteRenderer SpriteRenderer = null!;

    /// <summary>Sprites for one card and for several.</summary>
    public Sprite[] Sprites = [];

    int currentHealth;
    float secondsUntilVulnerable;
    Vector2 normalScale;

    public float Health => currentHealth;

    protected override void Wake() => normalScale = SpriteRenderer.Transform.LocalScale;

    protected override void OnSpawned()
    {
        currentHealth = MaxHealth;
        secondsUntilVulnerable = InvulnerableSeconds;
    }

    public void Drop(int spriteIndex)
    {
        SpriteRenderer.Sprite = Sprites[spriteIndex];
        Transform.TweenY(Transform.Position.Y - FallDistance, FallSeconds).Ease(Ease.OutBack);
    }

    protected override void Update()
    {
        secondsUntilVulnerable -= Time.Delta;
        if (secondsUntilVulnerable < -SinkDelay && Transform.Position.Y > MinY)
            Transform.Position -= new Vector2(0, SinkSpeed * Time.Delta);
        SpriteRenderer.Transform.LocalScale +=
            (normalScale - SpriteRenderer.Transform.LocalScale) * Math.Min(1, ShrinkSpeed * Time.Delta);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Layer != CollisionLayers.PlayerBullet)
            return;
        contact.Object.Get<PlayerBullet>()?.SurviveHitOrEnd();
        TakeDamage(1);
        SpawnHitImpact(IDamageable.HitImpactType.Laser);
    }

    public float TakeDamage(int damage)
    {
        if (currentHealth <= 0 || secondsUntilVulnerable > 0)
            return currentHealth;
        SpriteRenderer.Transform.LocalScale = normalScale * SizeAfterHit;
        currentHealth--;
        if (currentHealth == 0)
            Open();
        return currentHealth;
    }

    void Open()
    {
        SpawnHitImpact(IDamageable.HitImpactType.ExplodeSpecial, scale: 3);
        SoundManager.Instance.PlayEffect("chest");
        UniverseXRunScreen.Instance?.PlayShipEffect(UniverseXRunScreen.ShipEffect.BoxOpened);
        Pools.Despawn(GameObject);
        UniverseXRun.Instance?.OnBoxOpened();
    }

    // The box grows at a hit instead, and status effects do nothing to it.
    public void PlayHitAnimation(float intensity) { }

    public void SpawnHitImpact(IDamageable.HitImpactType type, float scale = 1) =>
        HitImpacts.Show(type, Transform.Position, scale);

    public void ApplyStatusEffect(StatusEffectType type, float seconds, float damage) { }
}
