/*
 * Drives a pooled icon that stays just above an enemy for 0.4 seconds. Play sets sprite, tint and
 * target and resets the clock, Update advances the clock and follows the target, and Draw computes
 * the look purely from the time passed. When the time is up, Update gives the object back to the
 * pool.
 */
namespace Vantorix.Game;

/// <summary>Icon of a status effect that appears above an enemy for a moment.</summary>
public sealed class UIEffectIndicator : Component
{
    public const string Template = "UniverseX/EffectIndicator";

    const float GrowSeconds = 0.16f;
    const float StaySeconds = 0.3f;
    const float FadeSeconds = 0.1f;

    /// <summary>In the order of <see cref="AOEDamage.EFFECT"/>.</summary>
    static readonly (string Icon, string Color)[] Looks =
    [
        ("icons/frost", "#7ADCFF"),
        ("icons/state-wind", "#C8F0E8"),
        ("icons/fire", "#FF9A4A"),
        ("icons/state-shock", "#FFE86A"),
        ("icons/state-wound", "#FF5A6A"),
        ("icons/state-wind", "#A0A0C0"),
        ("icons/state-poison", "#E8D85A"),
    ];

    /// <summary>
    /// The number of the effect is the index in Looks, so a change to the order of the enum must be
    /// made in the table too.
    /// </summary>
    public static Sprite IconOf(AOEDamage.EFFECT effect) => Sprite.Load(Looks[(int)effect].Icon);

    public SpriteRenderer iconRender = null!;
    public SpriteRenderer backgroundRenderer = null!;

    LastSeen target;
    Color tint;
    float passed;

    public void Play(AOEDamage.EFFECT effect, Transform enemy)
    {
        iconRender.Sprite = IconOf(effect);
        target = new LastSeen(enemy);
        tint = Color.Hex(Looks[(int)effect].Color);
        passed = 0;
        Draw();
    }

    void Draw()
    {
        // StaySeconds includes the growth: the icon is opaque from 0.16 to 0.3 seconds, and then
        // loses its opacity within 0.1 seconds.
        float alpha =
            passed < StaySeconds
                ? Math.Min(1, passed / GrowSeconds)
                : Math.Max(0, 1 - (passed - StaySeconds) / FadeSeconds);
        Transform.LocalScale = new Vector2(0.6f + 0.4f * Easing.At(Ease.OutBack, Math.Min(1, passed / GrowSeconds)));
        iconRender.Color = Color.White.WithAlpha(alpha);
        backgroundRenderer.Color = tint.WithAlpha(0.7f * alpha);
    }

    protected override void Update()
    {
        passed += Time.Delta;
        if (passed >= StaySeconds + FadeSeconds)
        {
            // Returns right after despawning, so that an object already handed back to the pool is
            // not moved or drawn again.
            Pools.Despawn(GameObject);
            return;
        }
        Transform.Position = target.Follow() + new Vector2(0, 0.25f);
        Draw();
    }
}
