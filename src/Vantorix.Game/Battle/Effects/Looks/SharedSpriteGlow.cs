namespace Vantorix.Game;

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

    /// <param name="from">The brightness at the start; the current one if null.</param>
    public void FadeBrightness(float seconds, float to, float? from = null)
    {
        GameUtilities.KillTween(brightnessTween);
        if (from is { } start)
            Brightness = start;
        brightnessTween = Tween.To(() => Brightness, value => Brightness = value, to, seconds, this);
    }
}
