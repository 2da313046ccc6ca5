using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A bomb of drone 9. It drifts to a random place on the field, blinks faster and faster, and explodes.
/// </summary>
public sealed class BombDrone9 : Component
{
    const float FuseSeconds = 1.6f;

    /// <summary>Above this height, the bomb takes longer to reach its place.</summary>
    const float LongFlightMinY = 0;

    public float damage;
    public SpriteRenderer imgBullet = null!;
    public SpriteRenderer lamp = null!;

    float left;
    float blink;

    public void SetInfo(float damage) => this.damage = damage;

    protected override void OnEnable()
    {
        left = FuseSeconds;
        blink = 0;
        int skin = GameManager.hasInstance && GameManager.Instance.survival ? 0 : MiniShipController.SkinOf(9);
        imgBullet.Sprite = Sprite.Load("drones/bomb", ShipLooks.PaletteOf(skin));
        float side = Transform.Position.X >= 0 ? 1 : -1;
        Vector2 target = new(side * Rng.Range(0f, 3f), Rng.Range(-2f, 5f));
        Transform.TweenPosition(target, target.Y <= LongFlightMinY ? 0.5f : 1).Ease(Ease.Linear);
        Transform.LocalScale = new Vector2(0.4f);
        Transform.TweenScale(1, 0.3f);
    }

    protected override void OnDisable() => Tweens.KillAll(Transform);

    protected override void Update()
    {
        float delta = Time.Delta;
        left -= delta;
        blink += delta * (4 + 14 * (1 - left / FuseSeconds));
        lamp.Color = lamp.Color.WithAlpha(0.25f + 0.75f * Math.Max(0, MathF.Sin(blink * MathF.PI)));
        if (left > 0)
            return;
        SoundManager.instance.PlaySoundFx("explosion-medium", side: SoundManager.PanOf(Transform.Position));
        Pools.Spawn<BombDrone9Explose>("BombDrone9Explose", Transform.Position).SetInfo(damage);
        Pools.Despawn(GameObject);
    }
}

/// <summary>
/// The explosion of a drone's bomb. It damages everything that it touches in the first moment, and removes enemy
/// bullets.
/// </summary>
public sealed class BombDrone9Explose : Component
{
    const float DamageSeconds = 0.2f;
    const float EffectSeconds = 0.9f;

    public float damage;
    public Collider shape = null!;

    float age;

    public void SetInfo(float dmg) => damage = dmg;

    protected override void OnEnable()
    {
        age = 0;
        shape.Enabled = true;
    }

    protected override void Update()
    {
        age += Time.Delta;
        if (age > DamageSeconds)
            shape.Enabled = false;
        if (age > EffectSeconds)
            Pools.Despawn(GameObject);
    }
}
