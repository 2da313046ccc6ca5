namespace Vantorix.Game;

// Shows a hit on the part that took it.
public partial class BossPart
{
    const float FlashSeconds = 0.2f;
    const float FlashStrength = 0.4f;

    /// <summary>
    /// Large areas that flash red more than three times a second can trigger seizures, and the boss's lights and
    /// explosions count as well. All its parts therefore share one beat, and flash at most once in it.
    /// </summary>
    const float FlashGap = 0.4f;
    const float FlashBeat = 0.5f;

    /// <summary>Sprites that flash when the part is hit.</summary>
    public SpriteRenderer? FlashingSprite;
    public SpriteRenderer? SecondFlashingSprite;
    public Color FlashColor = new(1, 0, 0, 1);
    public Tween? FlashTween;
    public Tween? SecondFlashTween;
    public double LastFlashTime = -1;
    public ParticleSystem? ExtraDamageEffect;

    public void FlashOnHit()
    {
        if (
            FlashingSprite == null
            || IsDead
            || Time.Now - LastFlashTime < FlashGap
            || Math.Floor(Time.Now / FlashBeat) == Math.Floor(LastFlashTime / FlashBeat)
        )
            return;
        LastFlashTime = Time.Now;
        StartFlash(FlashingSprite, ref FlashTween);
        if (SecondFlashingSprite is { IsActiveAndEnabled: true })
            StartFlash(SecondFlashingSprite, ref SecondFlashTween);
    }

    void StartFlash(SpriteRenderer renderer, ref Tween? tween)
    {
        tween?.Stop();
        tween = Tween.Value(FlashStrength, 0, FlashSeconds, strength => SetFlashStrength(renderer, strength), renderer);
    }

    void SetFlashStrength(SpriteRenderer renderer, float strength)
    {
        renderer.Effects.Flash = strength;
        renderer.Effects.FlashColor = FlashColor;
    }

    void EndFlash()
    {
        FlashTween?.Stop();
        SecondFlashTween?.Stop();
        if (FlashingSprite != null)
            SetFlashStrength(FlashingSprite, 0);
        if (SecondFlashingSprite != null)
            SetFlashStrength(SecondFlashingSprite, 0);
    }
}
