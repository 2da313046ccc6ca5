namespace Vantorix.Game;

// Shows a hit on the part that took it.
public partial class MGBaseModule
{
    const float FlashTime = 0.2f;
    const float FlashStrength = 0.4f;

    /// <summary>
    /// Large areas that flash red more than three times a second can trigger seizures, and the boss's lights and
    /// explosions count as well. All its parts therefore share one beat, and flash at most once in it.
    /// </summary>
    const float FlashGap = 0.4f;
    const float FlashBeat = 0.5f;

    /// <summary>Sprites that flash when the part is hit.</summary>
    public SpriteRenderer? hitFlash;
    public SpriteRenderer? hitFlash2;
    public Color flashColor = new(1, 0, 0, 1);
    public Tween? twnFlash;
    public Tween? twnFlash2;
    public double lastFlashTime = -1;
    public ParticleSystem? psCritDmgImpact;

    public void FlashOnHit()
    {
        if (
            hitFlash == null
            || isDead
            || Time.Now - lastFlashTime < FlashGap
            || Math.Floor(Time.Now / FlashBeat) == Math.Floor(lastFlashTime / FlashBeat)
        )
            return;
        lastFlashTime = Time.Now;
        Flash(hitFlash, ref twnFlash);
        if (hitFlash2 is { IsActiveAndEnabled: true })
            Flash(hitFlash2, ref twnFlash2);
    }

    void Flash(SpriteRenderer renderer, ref Tween? tween)
    {
        tween?.Kill();
        tween = Tween.Value(FlashStrength, 0, FlashTime, strength => ShowFlash(renderer, strength), renderer);
    }

    void ShowFlash(SpriteRenderer renderer, float strength)
    {
        renderer.Effects.Flash = strength;
        renderer.Effects.FlashColor = flashColor;
    }

    void EndFlash()
    {
        twnFlash?.Kill();
        twnFlash2?.Kill();
        if (hitFlash != null)
            ShowFlash(hitFlash, 0);
        if (hitFlash2 != null)
            ShowFlash(hitFlash2, 0);
    }
}
