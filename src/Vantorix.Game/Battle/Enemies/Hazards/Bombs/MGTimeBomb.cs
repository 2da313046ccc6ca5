/*
 * Runs its whole life in one routine that starts whenever the object is enabled, so a pooled bomb
 * begins anew each time. The warning lasts lifeTime seconds, then the collider's object appears
 * tiny and grows to full scale, and expFxDur seconds after the explosion began the bomb is
 * removed.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Shows a warning, and then explodes.</summary>
public partial class MGTimeBomb : Component
{
    const float minSize = 0.001f;

    public bool usePool = true;

    /// <summary>Seconds of warning.</summary>
    public float lifeTime = 1.5f;
    public string acWarning = "";
    public string acExplosion = "";
    public ParticleSystem? psWarning;
    public ParticleSystem? psExplosion;
    public Collider col = null!;
    public GameObject? spriteContainer;
    public float expFxDur = 0.5f;
    public float expBlastDur = 0.2f;
    public bool shakes = true;
    public Tween? twnExp;

    protected override void OnEnable() => StartRoutine(Run());

    IEnumerator Run()
    {
        MGUtils.KillTween(twnExp);
        // The collider needs an object of its own: if it shared the bomb's, this would disable the
        // bomb too.
        col.GameObject.SetActive(false);
        spriteContainer?.SetActive(true);
        psWarning?.Play();
        SoundManager.Instance.PlaySoundFx(acWarning, side: SoundManager.PanOf(Transform.Position));
        yield return Wait.Seconds(lifeTime);
        psWarning?.Stop();
        spriteContainer?.SetActive(false);
        col.Transform.LocalScale = new Vector2(minSize);
        col.GameObject.SetActive(true);
        psExplosion?.Play();
        SoundManager.Instance.PlaySoundFx(acExplosion, side: SoundManager.PanOf(Transform.Position));
        if (shakes)
            CameraFollow.instance?.ShakeCamera(false, 1, 0.5f, 10, 90, false, true);
        twnExp = col.Transform.TweenScale(1, expBlastDur);
        yield return Wait.Seconds(expFxDur);
        // Without the pool, or if it does not take the bomb, switching the object off ends it
        // instead.
        if (!usePool || !PoolUtils.Despawn(Transform))
            GameObject.SetActive(false);
    }
}
