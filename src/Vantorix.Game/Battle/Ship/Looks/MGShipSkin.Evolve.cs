using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The transformation of a ship: it gathers light, then bursts out larger, with unfolded blades and a glow. A skin with
/// its own animations plays those instead, and they report when they end.
/// </summary>
public partial class MGShipSkin
{
    const float GatherTime = 0.4f;
    const float BurstTime = 0.45f;
    const float FoldTime = 0.4f;
    const float EvolvedScale = 1.14f;
    const float FoldedScale = 0.35f;
    const float MorphTime = 0.9f;
    const float LastingGlow = 0.5f;

    /// <summary>Blades of light that unfold from behind the hull, shown only in the evolved form.</summary>
    public Renderer? blades;

    /// <summary>The part of the ship that is scaled during the transformation; by default the whole ship.</summary>
    public Transform? body;
    public ParticleSystem? psGather;
    public ParticleSystem? psBurst;

    /// <summary>Glow behind the evolved ship, in <see cref="glowColor"/>.</summary>
    public Renderer? halo;
    public Color glowColor = new(0.4f, 0.8f, 1);

    /// <summary>The outline glow of the evolved hull, and the ghost image that keeps pulsing out of it.</summary>
    public MGSpriteGlowGroup? evolveGlow;
    public MGSpriteRendererGroup? evolveGhost;

    /// <summary>At the highest evolve level, the ship keeps glowing between evolves.</summary>
    float GlowAtRest => evolveLevel >= 3 && !isUI ? LastingGlow : 0;

    /// <summary>Whether this skin replaces another one while the ship is in its evolved form.</summary>
    bool IsEvolvedAlready =>
        !isUI
        && Player.instanceExists
        && Player.Instance is { IsEvolving: true } ship
        && ship.currentPlayerType == shipIndex
        && ship.lastEvolveShipType == shipIndex;

    public void ActivateEvolve()
    {
        RefreshEvolveGlow();
        if (anim != null && anim.HasState("Evolve"))
        {
            anim.Play("Evolve");
            return;
        }
        Tweens.KillAll(body!);
        PlayerController.Play(psGather, true);
        Flash(0, 1, GatherTime, Ease.InQuad);
        body!.TweenScale(0.86f, GatherTime).Ease(Ease.InQuad).OnComplete(Burst);
    }

    void Burst()
    {
        PlayerController.Play(psGather, false);
        psBurst?.Play();
        Flash(1, 0, BurstTime, Ease.OutQuad);
        ShowEvolved(true);
        body!
            .TweenScale(EvolvedScale, BurstTime)
            .Ease(Ease.OutBack)
            .OnComplete(static () => NotifyPlayer(static ship => ship.Evolve_OnFinishAnim_Intro()));
    }

    /// <summary>Cancels the evolve and restores the normal form at once.</summary>
    public void CancelEvolve()
    {
        Tweens.KillAll(body!);
        PlayerController.Play(psGather, false);
        twnFlash?.Kill();
        FlashMult = 0;
        ShowEvolved(false);
    }

    public void DeactivateEvolve()
    {
        RefreshEvolveGlow();
        if (anim != null && anim.HasState("Evolve_Out"))
        {
            anim.Play("Evolve_Out");
            return;
        }
        Tweens.KillAll(body!);
        Tween.Delay(0, static () => NotifyPlayer(static ship => ship.Evolve_OnStartAnim_Outro()), GameObject);
        Flash(0.8f, 0, FoldTime, Ease.OutQuad);
        evolveGhost?.GameObject.SetActive(false);
        evolveGlow?.TweenBrightnessMult(FoldTime, GlowAtRest);
        blades?.Transform.TweenScale(FoldedScale, FoldTime).Ease(Ease.InQuad);
        blades?.TweenAlpha(0, FoldTime);
        halo?.TweenAlpha(0, FoldTime);
        body!
            .TweenScale(1, FoldTime)
            .Ease(Ease.OutQuad)
            .OnComplete(static () => NotifyPlayer(static ship => ship.Evolve_OnFinishAnim_Outro()));
    }

    /// <summary>Plays the change to ship 10's second life: the ship grows out of a white flash.</summary>
    public void Morph()
    {
        Flash(1, 0, MorphTime, Ease.InQuad);
        // A running transformation already animates the scale.
        if (PlayerController.Instance.isPlayingTransAnim)
            return;
        Vector2 scale = body!.LocalScale;
        body.LocalScale = scale * FoldedScale;
        body.TweenScale(scale, MorphTime).Ease(Ease.OutBack);
    }

    void ShowEvolved(bool isEvolved)
    {
        UnfoldBlades(isEvolved);
        if (halo != null)
            halo.Color = glowColor.WithAlpha(isEvolved ? 0.55f : 0);
        evolveGhost?.GameObject.SetActive(isEvolved);
        if (evolveGlow != null)
        {
            evolveGlow.glowColor = glowColor;
            evolveGlow.TweenBrightnessMult(BurstTime, isEvolved ? LastingGlow : GlowAtRest, isEvolved ? 1 : -1);
        }
        if (!isEvolved && body != null)
            body.LocalScale = Vector2.One;
    }

    void UnfoldBlades(bool isUnfolded)
    {
        if (blades == null)
            return;
        Tweens.KillAll(blades);
        blades.Color = blades.Color.WithAlpha(isUnfolded ? 1 : 0);
        blades.Transform.LocalScale = new Vector2(FoldedScale);
        if (isUnfolded)
            blades.Transform.TweenScale(1, BurstTime).Ease(Ease.OutBack);
    }

    /// <summary>Shows the effect of the highest evolve level, which is brighter while the ship is evolved.</summary>
    public void RefreshEvolveGlow()
    {
        if (evolveLevel < 3)
        {
            MGEvolveL3Shine.Stop();
            return;
        }
        bool isActive = Player.instanceExists && Player.Instance.IsEvolving;
        MGEvolveL3Shine.SetStartColor(glowColor.WithAlpha(isActive ? 1 : 0.4f));
        MGEvolveL3Shine.Play();
    }

    static void NotifyPlayer(Action<Player> notify)
    {
        if (Player.instanceExists)
            notify(Player.Instance);
    }
}
