namespace Vantorix.Game;

/// <summary>Evading: the ship fades for a moment, and ordinary hits miss it.</summary>
public partial class PlayerShip
{
    public bool IsEvading;
    public float MinCloakAlpha = 0.38f;
    public float EvadeSeconds = 1;
    public string? EvadeSound;

    readonly List<Renderer> cloakedRenderers = [];
    float cloakAlpha = 1;
    Tween? cloakFade;

    /// <summary>1 is fully visible; the lower the value, the more the ship dissolves.</summary>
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

    public void Evade(float seconds, bool showText)
    {
        if (showText)
            BattleManager.Instance.PlayEvadeEffect(Transform.Position);
        PrepareCloak();
        cloakFade = FadeCloak(MinCloakAlpha, seconds / 2, Ease.OutQuint).OnComplete(() => EndCloak(seconds / 2));
    }

    /// <summary>Starts a cloak that lasts until <see cref="EndCloak"/> is called.</summary>
    public void StartCloak(float fadeSeconds)
    {
        PrepareCloak();
        cloakFade = FadeCloak(MinCloakAlpha, fadeSeconds, Ease.OutQuint);
    }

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
        if (Controller.CurrentSkin.IsAlive())
            Controller.CurrentSkin.GameObject.GetAllInChildren(cloakedRenderers, inactive: true);
        cloakedRenderers.RemoveAll(static renderer => renderer.Additive);
    }

    Tween FadeCloak(float alpha, float seconds, Ease ease) =>
        Tween.Value(CloakAlpha, alpha, seconds, value => CloakAlpha = value, GameObject).Ease(ease);

    public void StopEvading()
    {
        IsEvading = false;
        cloakFade?.Stop();
        CloakAlpha = 1;
    }
}
