using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A shield that can be raised and lowered. When something touches it, an effect shows where. The colour of that effect
/// can fade in and out with the shield.
/// </summary>
public class Shield : Component
{
    /// <summary>Seconds over which the colour of the <see cref="ImpactEffect"/> fades; 0 for no fade.</summary>
    public float FadeSeconds;
    public bool IsRaised;

    /// <summary>Plays while the shield is raised.</summary>
    public ParticleSystem? ShieldEffect;

    /// <summary>Plays where something touches the shield.</summary>
    public ParticleSystem? ImpactEffect;
    public Collider? HitCollider;

    /// <summary>Shown while the shield is raised.</summary>
    public GameObject? Look;

    // Colours of the impact effect.
    public Color RaisedColor;
    public Color LoweredColor;

    Tween? colorFade;

    protected override void Wake()
    {
        if (ImpactEffect == null)
            return;
        RaisedColor = ImpactEffect.StartColor;
        LoweredColor = RaisedColor.WithAlpha(0);
    }

    public void SetRaised(bool isRaised)
    {
        if (IsRaised == isRaised)
            return;
        IsRaised = isRaised;
        if (HitCollider != null)
            HitCollider.Enabled = isRaised;
        Look?.SetActive(isRaised);
        if (ShieldEffect == null)
            return;
        colorFade?.Stop();
        colorFade = FadeSeconds > 0 && ImpactEffect != null ? FadeImpactColor(ImpactEffect, isRaised) : null;
        if (isRaised)
            ShieldEffect.Play();
        else if (colorFade != null)
            colorFade.OnComplete(() => ShieldEffect.Stop());
        else
            ShieldEffect.Stop();
    }

    Tween FadeImpactColor(ParticleSystem impact, bool isRaised)
    {
        Color from = isRaised ? LoweredColor : impact.StartColor;
        Color to = isRaised ? RaisedColor : LoweredColor;
        return Tween
            .Value(0, 1, FadeSeconds, t => impact.StartColor = Color.Lerp(from, to, t), GameObject)
            .Ease(Ease.Linear);
    }

    protected override void OnContactBegin(Contact contact) => ShowImpact(contact.OtherCollider);

    public virtual void ShowImpact(Collider other)
    {
        if (ImpactEffect == null)
            return;
        ImpactEffect.Transform.Position = (Transform.Position + other.Transform.Position) / 2;
        ImpactEffect.Play();
    }
}
