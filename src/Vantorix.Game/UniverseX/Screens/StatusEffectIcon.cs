/*
 * Runs a pooled icon that follows an enemy and returns itself to the pool. Play chooses the look
 * from a table and resets the clock; Update then advances the clock, moves the icon and has
 * UpdateLook derive size and opacity from the elapsed time. No tweens are involved, so resetting
 * elapsedSeconds is enough to restart the animation.
 */
namespace Vantorix.Game;

/// <summary>Icon of a status effect that appears above an enemy for a moment.</summary>
public sealed class StatusEffectIcon : Component
{
    public const string Template = "UniverseX/StatusEffectIcon";

    const float GrowSeconds = 0.16f;
    const float StaySeconds = 0.3f;
    const float FadeSeconds = 0.1f;

    /// <summary>
    /// An effect needs an entry here before it can be passed to GetIcon or Play, because the
    /// indexer throws on a missing key.
    /// </summary>
    static readonly Dictionary<StatusEffectType, (string Icon, string Color)> Looks = new()
    {
        [StatusEffectType.Freeze] = ("icons/frost", "#7ADCFF"),
        [StatusEffectType.Wind] = ("icons/state-wind", "#C8F0E8"),
        [StatusEffectType.Burn] = ("icons/fire", "#FF9A4A"),
        [StatusEffectType.Zap] = ("icons/state-shock", "#FFE86A"),
        [StatusEffectType.Wound] = ("icons/state-wound", "#FF5A6A"),
        [StatusEffectType.Poison] = ("icons/state-poison", "#E8D85A"),
    };

    public static Sprite GetIcon(StatusEffectType effect) => Sprite.Load(Looks[effect].Icon);

    public SpriteRenderer IconRenderer = null!;
    public SpriteRenderer BackgroundRenderer = null!;

    LastKnownPosition target;
    Color tint;
    float elapsedSeconds;

    public void Play(StatusEffectType effect, Transform enemy)
    {
        IconRenderer.Sprite = GetIcon(effect);
        target = new LastKnownPosition(enemy);
        tint = Color.FromHex(Looks[effect].Color);
        elapsedSeconds = 0;
        // Applies the look for time 0 at once, so a reused icon does not keep the size and opacity
        // of its last use until the next Update.
        UpdateLook();
    }

    /// <summary>The icon grows and fades in, stays for a moment, and fades out.</summary>
    void UpdateLook()
    {
        float growth = Math.Min(1, elapsedSeconds / GrowSeconds);
        // OutBack overshoots, so the size briefly exceeds 1 before it settles there.
        Transform.LocalScale = new Vector2(0.6f + 0.4f * Easing.Evaluate(Ease.OutBack, growth));
        bool isFading = elapsedSeconds >= StaySeconds;
        // While the icon grows, opacity equals growth: 0.5 at 0.08 seconds. From 0.3 seconds it
        // falls, for example to 1 - 0.05 / 0.1 = 0.5 at 0.35 seconds.
        float alpha = isFading ? Math.Max(0, 1 - (elapsedSeconds - StaySeconds) / FadeSeconds) : growth;
        IconRenderer.Color = Color.White.WithAlpha(alpha);
        BackgroundRenderer.Color = tint.WithAlpha(0.7f * alpha);
    }

    protected override void Update()
    {
        elapsedSeconds += Time.Delta;
        if (elapsedSeconds >= StaySeconds + FadeSeconds)
        {
            Pools.Despawn(GameObject);
            return;
        }
        Transform.Position = target.GetPosition() + new Vector2(0, 0.25f);
        UpdateLook();
    }
}
