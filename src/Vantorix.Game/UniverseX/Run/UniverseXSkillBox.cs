namespace Vantorix.Game;

/// <summary>
/// A box that drops before a wave that brings skill points. Shooting it open starts the choice of cards. Each hit
/// counts as one, whatever its damage.
/// </summary>
public sealed class UniverseXSkillBox : Component, IDamageable
{
    public const string Template = "UniverseX/SkillBox";

    const float CAN_TAKE_DAME_TIME = 2.5f;
    const float FallDistance = 5;
    const float FallSeconds = 2.4f;

    /// <summary>If nobody opens it, the box sinks after a while, because some ships have a short range.</summary>
    const float SinkDelay = 4;
    const float SinkSpeed = 0.9f;
    const float MinY = -1.5f;

    public int maxHp = 8;
    public SpriteRenderer spriteRenderer = null!;

    /// <summary>Sprites for one skill point and for several.</summary>
    public Sprite[] sprites = [];

    int currentHealth;
    float untilVulnerable;
    Vector2 size;

    public float Hp => currentHealth;

    protected override void Wake() => size = spriteRenderer.Transform.LocalScale;

    protected override void OnSpawned()
    {
        currentHealth = maxHp;
        untilVulnerable = CAN_TAKE_DAME_TIME;
    }

    public void Drop(int type)
    {
        spriteRenderer.Sprite = sprites[type];
        Transform.TweenY(Transform.Position.Y - FallDistance, FallSeconds).Ease(Ease.OutBack);
    }

    protected override void Update()
    {
        untilVulnerable -= Time.Delta;
        if (untilVulnerable < -SinkDelay && Transform.Position.Y > MinY)
            Transform.Position -= new Vector2(0, SinkSpeed * Time.Delta);
        spriteRenderer.Transform.LocalScale +=
            (size - spriteRenderer.Transform.LocalScale) * Math.Min(1, 12 * Time.Delta);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Layer != Layers.PlayerBullet)
            return;
        contact.Object.Get<BulletController>()?.Destroy();
        TakeDamage(1);
        SpawnHitImpact(IDamageable.HitImpactType.Laser, 1);
    }

    public float TakeDamage(int damage)
    {
        if (currentHealth <= 0 || untilVulnerable > 0)
            return currentHealth;
        spriteRenderer.Transform.LocalScale = size * 1.15f;
        if (--currentHealth == 0)
            Open();
        return currentHealth;
    }

    void Open()
    {
        SpawnHitImpact(IDamageable.HitImpactType.ExplodeSpecial, 3);
        SoundManager.Instance.PlaySoundFx("chest");
        UniverseXEvent
            .ReadPost<UIUniverseXGameplay.Post>()
            ?.PlayCharacterVFX?.Invoke(UIUniverseXGameplay.BoxOpenedEffect);
        Pools.Despawn(GameObject);
        UniverseXGameplay.instance?.OnBoxOpened();
    }

    public void RunTakeDamageAnim(float intensity) { }

    public void SpawnHitImpact(IDamageable.HitImpactType type, float scale) =>
        HitImpacts.Show(type, Transform.Position, scale);

    public void StartEffect(AOEDamage.EFFECT type, float time, float damage) { }
}
