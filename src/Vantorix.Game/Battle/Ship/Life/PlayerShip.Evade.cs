namespace Vantorix.Game;

/// <summary>
/// Evading: the ship puts on a cloak, which makes it half transparent. Ordinary hits miss it until the cloak has faded.
/// </summary>
public partial class PlayerShip
{
    public bool IsEvading;

    /// <summary>How visible the ship remains under its cloak, 0 to 1.</summary>
    public float MinCloakAlpha = 0.38f;
    public float EvadeSeconds = 1;
    public string? EvadeSound;

    readonly List<Renderer> cloakedRenderers = [];
    float cloakAlpha = 1;
    Tween? cloakFade;

    /// <summary>1 without a cloak; the lower the value, the more the ship dissolves.</summary>
    public float CloakAlpha
    {
        get => cloakAlpha;
        set
        {
            cloakAlpha = value;
            foreach (Renderer renderer in cloakedRenderers)
                renderer.Effects.Dissolve = 1 - value;
        }
    }

    /// <summary>Evades for some seconds: the cloak appears in the first half, and fades in the second.</summary>
    public void Evade(float seconds, bool showText)
    {
        if (showText)
            Pools.Spawn("FxEvade", Transform.Position);
        PrepareCloak();
        cloakFade = FadeCloak(MinCloakAlpha, seconds / 2, Ease.OutQuint).OnComplete(() => EndCloak(seconds / 2));
    }

    /// <summary>Starts a cloak that lasts until <see cref="EndCloak"/> is called.</summary>
    public void StartCloak(float fadeSeconds)
    {
        PrepareCloak();
        cloakFade = FadeCloak(MinCloakAlpha, fadeSeconds, Ease.OutQuint);
    }

    /// <summary>Lets the cloak fade. The ship evades until it is gone.</summary>
    public void EndCloak(float fadeSeconds)
    {
        if (!IsEvading)
            return;
        cloakFade?.Stop();
        cloakFade = FadeCloak(1, fadeSeconds, Ease.InCubic).OnComplete(StopEvading);
    }

    void PrepareCloak()
    {
        if (EvadeSound != null)
            SoundManager.SharedInstance.PlayEffect(EvadeSound);
        if (IsEvading)
            StopEvading();
        else
            cloakFade?.Stop();
        IsEvading = true;
        cloakedRenderers.Clear();
        if (Controller.CurrentSkin.Exists())
            Controller.CurrentSkin.GameObject.GetAllInChildren(cloakedRenderers, inactive: true);
        cloakedRenderers.RemoveAll(static renderer => renderer.Additive);
    }

    Tween FadeCloak(float alpha, float seconds, Ease ease) =>
        Tween.Value(CloakAlpha, alpha, seconds, value => CloakAlpha = value, GameObject).Ease(ease);

    /// <summary>Removes the cloak at once.</summary>
    public void StopEvading()
    {
        IsEvading = false;
        cloakFade?.Stop();
        CloakAlpha = 1;
    }
}
