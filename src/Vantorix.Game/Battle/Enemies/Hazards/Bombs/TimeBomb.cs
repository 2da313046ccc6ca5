/*
 * Warns and then explodes in one routine, which starts each time the object is enabled. The blast
 * collider's object is off during the warning and grows from almost nothing to scale 1 afterwards.
 * ExplosionSeconds counts from the start of that growth, so it has to cover BlastGrowthSeconds for
 * the blast to reach full size.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Shows a warning, and then explodes.</summary>
public class TimeBomb : Component
{
    const float MinSize = 0.001f;

    public float WarningSeconds = 1.5f;
    public string WarningSound = "";
    public string ExplosionSound = "";
    public ParticleSystem? ExplosionEffect;
    public Collider BlastCollider = null!;
    public GameObject? Visual;
    public float ExplosionSeconds = 0.5f;
    public float BlastGrowthSeconds = 0.2f;
    public Tween? BlastTween;

    protected override void OnEnable() => StartRoutine(WarnThenExplode());

    IEnumerator WarnThenExplode()
    {
        // BlastTween outlives the routine, so growth from an earlier life is ended before the
        // collider is used again.
        GameUtilities.KillTween(BlastTween);
        BlastCollider.GameObject.SetActive(false);
        Visual?.SetActive(true);
        SoundManager.Instance.PlayEffect(WarningSound, side: SoundManager.GetSide(Transform.Position));
        yield return Wait.Seconds(WarningSeconds);
        Visual?.SetActive(false);
        BlastCollider.Transform.LocalScale = new Vector2(MinSize);
        BlastCollider.GameObject.SetActive(true);
        ExplosionEffect?.Play();
        SoundManager.Instance.PlayEffect(ExplosionSound, side: SoundManager.GetSide(Transform.Position));
        BlastTween = BlastCollider.Transform.TweenScale(1, BlastGrowthSeconds);
        yield return Wait.Seconds(ExplosionSeconds);
        if (!BattlePool.Despawn(Transform))
            GameObject.SetActive(false);
    }
}
