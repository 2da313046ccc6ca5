using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The transformation of a ship: it gathers light, and then bursts out larger, in its evolved form. That adds four
/// things to the ship: blades, a halo behind the hull, a glow around its outline, and a ghost image that pulses out of
/// it.
/// </summary>
public partial class ShipSkin
{
    const float GatherSeconds = 0.4f;
    const float BurstSeconds = 0.45f;
    const float FoldSeconds = 0.4f;
    const float GatheringScale = 0.86f;
    const float EvolvedScale = 1.14f;
    const float FoldedScale = 0.35f;
    const float MorphSeconds = 0.9f;
    const float HaloAlpha = 0.55f;

    /// <summary>Brightness that the outline glow keeps after the burst.</summary>
    const float LastingGlow = 0.5f;

    /// <summary>Blades of light that unfold from behind the hull, shown only in the evolved form.</summary>
    public Renderer? EvolvedBlades;

    /// <summary>The part of the ship that is scaled during the transformation; by default the whole ship.</summary>
    public Transform? Body;
    public ParticleSystem? GatherEffect;
    public ParticleSystem? BurstEffect;

    /// <summary>Glow behind the evolved ship, in <see cref="GlowColor"/>.</summary>
    public Renderer? Halo;
    public Color GlowColor = new(0.4f, 0.8f, 1);

    /// <summary>Outline glow of the evolved hull.</summary>
    public SharedSpriteGlow? EvolveGlow;

    /// <summary>Ghost image that keeps pulsing out of the evolved hull.</summary>
    public PulsingSprites? EvolveGhost;

    public int EvolveStage => BattleEquipment.EvolveStages[Ship];

    /// <summary>The ship that the player flies; null outside battles.</summary>
    static PlayerShip? ShipInBattle => PlayerShip.HasInstance ? PlayerShip.Instance : null;

    /// <summary>Outline glow in the normal form. At the highest evolve stage, the ship never stops glowing.</summary>
    float GlowAtRest => EvolveStage >= 3 && !IsInMenu ? LastingGlow : 0;

    /// <summary>Whether this skin replaces another one while the ship is in its evolved form.</summary>
    bool IsAlreadyEvolved =>
        !IsInMenu
        && ShipInBattle is { IsEvolved: true } ship
        && ship.Bodies.ShownShip == Ship
        && ship.Evolution.LastShip == Ship;

    /// <summary>First half of the transformation: the ship shrinks a little, turns white and gathers light.</summary>
    public void StartEvolving()
    {
        RefreshTopEvolveShine();
        Tweens.StopAll(Body!);
        BattleEffects.SetPlaying(GatherEffect, true);
        FadeWhiteness(from: 0, to: 1, GatherSeconds, Ease.InQuad);
        Body!.TweenScale(GatheringScale, GatherSeconds).Ease(Ease.InQuad).OnComplete(Burst);
    }

    /// <summary>Second half of the transformation: the ship bursts out of the light in its evolved form.</summary>
    void Burst()
    {
        BattleEffects.SetPlaying(GatherEffect, false);
        BurstEffect?.Play();
        FadeWhiteness(from: 1, to: 0, BurstSeconds, Ease.OutQuad);
        ShowEvolvedParts();
        Body!
            .TweenScale(EvolvedScale, BurstSeconds)
            .Ease(Ease.OutBack)
            .OnComplete(static () => ShipInBattle?.Evolution.OnTransformed());
    }

    /// <summary>Cancels the evolve and restores the normal form at once.</summary>
    public void CancelEvolve()
    {
        Tweens.StopAll(Body!);
        BattleEffects.SetPlaying(GatherEffect, false);
        flashFade?.Stop();
        Whiteness = 0;
        HideEvolvedParts();
    }

    /// <summary>
    /// Folds the blades in, fades the other evolved parts and shrinks the ship back to its normal size.
    /// </summary>
    public void TransformBack()
    {
        RefreshTopEvolveShine();
        Tweens.StopAll(Body!);
        FadeWhiteness(from: 0.8f, to: 0, FoldSeconds, Ease.OutQuad);
        EvolveGhost?.GameObject.SetActive(false);
        EvolveGlow?.FadeBrightness(FoldSeconds, GlowAtRest);
        EvolvedBlades?.Transform.TweenScale(FoldedScale, FoldSeconds).Ease(Ease.InQuad);
        EvolvedBlades?.TweenAlpha(0, FoldSeconds);
        Halo?.TweenAlpha(0, FoldSeconds);
        Body!
            .TweenScale(1, FoldSeconds)
            .Ease(Ease.OutQuad)
            .OnComplete(static () => ShipInBattle?.Evolution.OnTransformBackFinished());
    }

    /// <summary>Plays the change to ship 10's second life: the ship grows out of a white flash.</summary>
    public void PlaySecondLifeMorph()
    {
        FadeWhiteness(from: 1, to: 0, MorphSeconds, Ease.InQuad);
        // A running transformation already animates the scale.
        if (PlayerController.Instance.IsTransforming)
            return;
        Vector2 scale = Body!.LocalScale;
        Body.LocalScale = scale * FoldedScale;
        Body.TweenScale(scale, MorphSeconds).Ease(Ease.OutBack);
    }

    /// <summary>Shows the form in which the ship is when this skin appears.</summary>
    void ShowCurrentForm()
    {
        if (IsAlreadyEvolved)
        {
            ShowEvolvedParts();
            Body!.LocalScale = new Vector2(EvolvedScale);
        }
        else
        {
            HideEvolvedParts();
        }
        RefreshTopEvolveShine();
    }

    void ShowEvolvedParts()
    {
        if (EvolvedBlades != null)
        {
            FoldBlades(alpha: 1);
            EvolvedBlades.Transform.TweenScale(1, BurstSeconds).Ease(Ease.OutBack);
        }
        if (Halo != null)
            Halo.Color = GlowColor.WithAlpha(HaloAlpha);
        EvolveGhost?.GameObject.SetActive(true);
        if (EvolveGlow != null)
        {
            EvolveGlow.GlowColor = GlowColor;
            EvolveGlow.FadeBrightness(BurstSeconds, LastingGlow, from: 1);
        }
    }

    /// <summary>Hides the evolved parts, and restores the normal size. Only the outline glow needs a moment.</summary>
    void HideEvolvedParts()
    {
        FoldBlades(alpha: 0);
        if (Halo != null)
            Halo.Color = GlowColor.WithAlpha(0);
        EvolveGhost?.GameObject.SetActive(false);
        if (EvolveGlow != null)
        {
            EvolveGlow.GlowColor = GlowColor;
            EvolveGlow.FadeBrightness(BurstSeconds, GlowAtRest);
        }
        if (Body != null)
            Body.LocalScale = Vector2.One;
    }

    void FoldBlades(float alpha)
    {
        if (EvolvedBlades == null)
            return;
        Tweens.StopAll(EvolvedBlades);
        EvolvedBlades.Color = EvolvedBlades.Color.WithAlpha(alpha);
        EvolvedBlades.Transform.LocalScale = new Vector2(FoldedScale);
    }

    /// <summary>
    /// Updates the shining particles around a ship of the highest evolve stage. They are brighter while it is evolved.
    /// </summary>
    public void RefreshTopEvolveShine()
    {
        if (EvolveStage < 3)
        {
            TopEvolveShine.Stop();
            return;
        }
        bool isEvolved = ShipInBattle is { IsEvolved: true };
        TopEvolveShine.SetStartColor(GlowColor.WithAlpha(isEvolved ? 1 : 0.4f));
        TopEvolveShine.Play();
    }
}
