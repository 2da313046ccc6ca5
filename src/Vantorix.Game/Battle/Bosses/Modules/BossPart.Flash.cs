namespace Vantorix.Game;

// Shows a hit on the part that took it.
public partial class BossPart
{
    const float FlashSeconds = 0.2f;
    const float FlashStrength = 0.4f;

    /// <summary>
    /// Large areas that flash red more than three times a second can trigger seizures, and the boss's lights and
    /// explosions count as well. Time is therefore divided into beats of this many seconds, and each part flashes at
    /// most once in a beat.
    /// </summary>
    const float FlashBeat = 0.5f;

    /// <summary>
    /// Smallest time between two flashes. Otherwise they could come at the end of a beat and the start of the next one.
    /// </summary>
    const float MinFlashInterval = 0.4f;

    public SpriteRenderer? FlashingSprite;
    public Color FlashColor = new(1, 0, 0, 1);
    public Tween? FlashTween;
    public double LastFlashTime = -1;

    public void FlashOnHit()
    {
        if (FlashingSprite == null || IsDead)
            return;
        bool hasFlashedInBeat = Math.Floor(Time.Now / FlashBeat) == Math.Floor(LastFlashTime / FlashBeat);
        if (hasFlashedInBeat || Time.Now - LastFlashTime < MinFlashInterval)
            return;
        LastFlashTime = Time.Now;
        FlashTween?.Stop();
        FlashTween = Tween.Value(FlashStrength, 0, FlashSeconds, SetFlashStrength, FlashingSprite);
    }

    void SetFlashStrength(float strength)
    {
        FlashingSprite!.Effects.Flash = strength;
        FlashingSprite.Effects.FlashColor = FlashColor;
    }

    void EndFlash()
    {
        FlashTween?.Stop();
        if (FlashingSprite != null)
            SetFlashStrength(0);
    }
}
