/*
 * Fades the ship's renderers out and back while isEvading makes TakeHit ignore hits small enough
 * to dodge. Evade runs the whole cycle by itself; TweenStartEvade holds the fade until
 * TweenStopEvade. Both begin in BeginCloak and end in StopEvade, and they share one tween, so a
 * new fade must kill the old one first.
 */
namespace Vantorix.Game;

/// <summary>Evading: the ship fades for a moment, and ordinary hits miss it.</summary>
public partial class Player
{
    public bool isEvading;
    public float evadeCloakMin = 0.38f;
    public float defaultEvadeDur = 1;
    public string? acEvade;

    readonly List<Renderer> cloaked = [];
    float _cloakAlpha = 1;
    Tween? twnEvade;

    /// <summary>1 is fully visible; the lower the value, the more the ship dissolves.</summary>
    public float cloakAlpha
    {
        get => _cloakAlpha;
        set
        {
            _cloakAlpha = value;
            foreach (Renderer renderer in cloaked)
                renderer.Effects.Dissolve = 1 - value;
        }
    }

    public void Evade(float dur, bool showText)
    {
        if (showText)
            GameManager.Instance.PlayEvadeEffect(Transform.Position);
        BeginCloak();
        // With dur 1, the ship fades to 0.38 in 0.5 seconds and returns in the other 0.5; it
        // counts as evading until the second tween completes.
        twnEvade = TweenCloakAlpha(evadeCloakMin, dur / 2, Ease.OutQuint)
            .OnComplete(() => twnEvade = TweenCloakAlpha(1, dur / 2, Ease.InCubic).OnComplete(StopEvade));
    }

    /// <summary>Starts a cloak that lasts until <see cref="TweenStopEvade"/> is called.</summary>
    public void TweenStartEvade(float dur)
    {
        BeginCloak();
        twnEvade = TweenCloakAlpha(evadeCloakMin, dur, Ease.OutQuint);
    }

    public void TweenStopEvade(float dur)
    {
        if (!isEvading)
            return;
        twnEvade?.Kill();
        twnEvade = TweenCloakAlpha(1, dur, Ease.InCubic).OnComplete(StopEvade);
    }

    void BeginCloak()
    {
        if (acEvade != null)
            SoundManager.instance.PlaySoundFx(acEvade);
        // StopEvade must run before the list is cleared: the alpha setter reaches only listed
        // renderers, so those of an earlier skin would stay dissolved.
        if (isEvading)
            StopEvade();
        else
            twnEvade?.Kill();
        isEvading = true;
        cloaked.Clear();
        if (playerCtrl.currentMGShipSkin.IsAlive())
            playerCtrl.currentMGShipSkin.GameObject.GetAllInChildren(cloaked, inactive: true);
        cloaked.RemoveAll(static r => r.Additive);
    }

    Tween TweenCloakAlpha(float alpha, float seconds, Ease ease) =>
        Tween.Value(cloakAlpha, alpha, seconds, value => cloakAlpha = value, GameObject).Ease(ease);

    public void StopEvade()
    {
        isEvading = false;
        twnEvade?.Kill();
        cloakAlpha = 1;
    }
}
