/*
 * Keeps the collider, look and effects of a shield in step with isEngaged, which Engage changes.
 * Wake takes the two fade colours from psImpact, and Fade blends between them. Contacts go through
 * OnCollide, which subclasses can override.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>A shield that can be raised and lowered. It flashes where something touches it.</summary>
public class MGShield : Component
{
    /// <summary>Seconds of the colour fade; 0 for none.</summary>
    public float fadeDur;
    public bool isEngaged;
    public ParticleSystem? psShield;
    public ParticleSystem? psImpact;
    public Collider? col;

    /// <summary>Shown while the shield is raised.</summary>
    public GameObject? look;
    public Color cOn;
    public Color cOff;

    Tween? twnFade;

    protected override void Wake()
    {
        if (psImpact == null)
            return;
        cOn = psImpact.StartColor;
        cOff = cOn.WithAlpha(0);
    }

    public void Engage(bool engage)
    {
        if (isEngaged == engage)
            return;
        isEngaged = engage;
        if (col != null)
            col.Enabled = engage;
        look?.SetActive(engage);
        if (psShield == null)
            return;
        // A fade-out left running would stop psShield at its end, even if the shield had been
        // raised again.
        twnFade?.Kill();
        if (engage)
            psShield.Play();
        if (fadeDur > 0 && psImpact != null)
            Fade(engage);
        else if (!engage)
            psShield.Stop();
    }

    void Fade(bool engaged)
    {
        // Lowering starts from the current colour, so interrupting a fade-in causes no jump in
        // colour.
        Color from = engaged ? cOff : psImpact!.StartColor;
        Color to = engaged ? cOn : cOff;
        twnFade = Tween
            .Value(0, 1, fadeDur, t => psImpact!.StartColor = Color.Lerp(from, to, t), GameObject)
            .Ease(Ease.Linear);
        // The shield effect keeps playing until the fade-out is complete.
        if (!engaged)
            twnFade.OnComplete(() => psShield!.Stop());
    }

    protected override void OnContactBegin(Contact contact) => OnCollide(contact.Other);

    public virtual void OnCollide(Collider other)
    {
        if (psImpact == null)
            return;
        // Halfway between both centres: (0, 0) and (2, 4) give (1, 2).
        psImpact.Transform.Position = (Transform.Position + other.Transform.Position) / 2;
        psImpact.Play();
    }
}
