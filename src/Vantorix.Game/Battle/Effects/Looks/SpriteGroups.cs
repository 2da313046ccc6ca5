namespace Vantorix.Game;

/// <summary>Makes a group of sprites grow and fade out, again and again.</summary>
public class MGSpriteRendererGroup : Component
{
    public List<SpriteRenderer> srs = [];
    public float[] pulseScale = [1, 1.3f];
    public float pulseFromAlpha = 0.5f;
    public float pulseDur = 1;

    float age;

    public float Alpha
    {
        get;
        set
        {
            field = value;
            srs.ForEach(picture => picture.Color = picture.Color.WithAlpha(value));
        }
    } = 1;

    protected override void OnEnable() => PlayPulse();

    public void PlayPulse() => Show(0);

    protected override void Update() => Show((age + Time.Delta / pulseDur) % 1);

    void Show(float age)
    {
        this.age = age;
        float progress = Easing.At(Ease.OutQuad, age);
        Transform.LocalScale = new Vector2(pulseScale[0] + (pulseScale[1] - pulseScale[0]) * progress);
        Alpha = pulseFromAlpha * (1 - progress);
    }
}

/// <summary>Puts one glow around several sprites, as if they were a single one.</summary>
public class MGSpriteGlowGroup : Component
{
    public List<SpriteRenderer> spriteRenderers = [];
    public Color glowColor = Color.White;

    /// <summary>Width of the glow in pixels, at full brightness.</summary>
    public float outlineWidth = 8;

    Tween? twnBrightnessMult;

    public float BrightnessMult
    {
        get;
        set
        {
            field = value;
            foreach (SpriteRenderer picture in spriteRenderers.Where(Alive.IsAlive))
            {
                picture.Effects.GlowWidth = outlineWidth * value;
                picture.Effects.GlowColor = glowColor.WithAlpha(value);
            }
        }
    }

    /// <summary>
    /// Changes the brightness gradually, starting from its current value unless another one is given.
    /// </summary>
    public void TweenBrightnessMult(float dur, float to, float from = -1)
    {
        MGUtils.KillTween(twnBrightnessMult);
        if (from >= 0)
            BrightnessMult = from;
        twnBrightnessMult = Tween.To(() => BrightnessMult, value => BrightnessMult = value, to, dur, this);
    }
}

/// <summary>Sets one scale for several objects, so that an animation clip needs only one track for them.</summary>
public class MGTransforms : Component
{
    public Transform[] transforms = [];
    public Vector2 localScale = Vector2.One;

    Vector2 applied = Vector2.One;

    protected override void LateUpdate()
    {
        if (localScale == applied)
            return;
        applied = localScale;
        Array.ForEach(transforms, target => target.LocalScale = applied);
    }
}

/// <summary>Shows a random sprite each time it is activated.</summary>
public class MGRandomSprite : Component
{
    public Sprite[] sprites = [];
    public SpriteRenderer spriteRenderer = null!;

    protected override void OnEnable() => spriteRenderer.Sprite = Rng.Pick(sprites);
}
