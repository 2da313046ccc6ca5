namespace Vantorix.Game;

/// <summary>Makes a group of sprites grow and fade out, again and again.</summary>
public class PulsingSprites : Component
{
    public List<SpriteRenderer> Sprites = [];
    public float[] ScaleRange = [1, 1.3f];
    public float StartAlpha = 0.5f;
    public float PulseSeconds = 1;

    float pulseFraction;

    public float Alpha
    {
        get;
        set
        {
            field = value;
            Sprites.ForEach(sprite => sprite.Color = sprite.Color.WithAlpha(value));
        }
    } = 1;

    protected override void OnEnable() => RestartPulse();

    public void RestartPulse() => Show(0);

    protected override void Update() => Show((pulseFraction + Time.Delta / PulseSeconds) % 1);

    void Show(float fraction)
    {
        pulseFraction = fraction;
        float progress = Easing.Evaluate(Ease.OutQuad, fraction);
        Transform.LocalScale = new Vector2(ScaleRange[0] + (ScaleRange[1] - ScaleRange[0]) * progress);
        Alpha = StartAlpha * (1 - progress);
    }
}

/// <summary>Puts one glow around several sprites, as if they were a single one.</summary>
public class SharedSpriteGlow : Component
{
    public List<SpriteRenderer> GlowingSprites = [];
    public Color GlowColor = Color.White;

    /// <summary>Width of the glow in pixels, at full brightness.</summary>
    public float MaxGlowWidth = 8;

    Tween? brightnessTween;

    public float Brightness
    {
        get;
        set
        {
            field = value;
            foreach (SpriteRenderer sprite in GlowingSprites.Where(Alive.Exists))
            {
                sprite.Effects.GlowWidth = MaxGlowWidth * value;
                sprite.Effects.GlowColor = GlowColor.WithAlpha(value);
            }
        }
    }

    /// <summary>
    /// Changes the brightness gradually, starting from its current value unless another one is given.
    /// </summary>
    public void FadeBrightness(float seconds, float to, float from = -1)
    {
        GameUtilities.KillTween(brightnessTween);
        if (from >= 0)
            Brightness = from;
        brightnessTween = Tween.To(() => Brightness, value => Brightness = value, to, seconds, this);
    }
}

/// <summary>Sets one scale for several objects, so that an animation clip needs only one track for them.</summary>
public class SharedScale : Component
{
    public Transform[] ScaledObjects = [];
    public Vector2 Scale = Vector2.One;

    Vector2 appliedScale = Vector2.One;

    protected override void LateUpdate()
    {
        if (Scale == appliedScale)
            return;
        appliedScale = Scale;
        Array.ForEach(ScaledObjects, target => target.LocalScale = appliedScale);
    }
}

/// <summary>Shows a random sprite each time it is activated.</summary>
public class RandomSprite : Component
{
    public Sprite[] Sprites = [];
    public SpriteRenderer SpriteRenderer = null!;

    protected override void OnEnable() => SpriteRenderer.Sprite = GameRandom.Pick(Sprites);
}
