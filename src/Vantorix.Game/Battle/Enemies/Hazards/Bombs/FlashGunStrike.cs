/*
 * Runs one strike as a single timed routine. Fire moves the object to the given position and shows
 * the mark for 1.6 seconds; then the blast collider is switched on for half a second. The object
 * stays another 1.5 seconds without a collider before it goes to BattlePool.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Marks a position, and strikes it a moment later.</summary>
public partial class FlashGunStrike : Component
{
    public const string Template = "FlashGunStrike";
    public const float BlastRadius = 0.65f;

    public ParticleSystem? TrailEffect;
    public ParticleSystem? ExplosionEffect;
    public Collider? BlastCollider;
    public GameObject? TargetMark;

    public void Fire(Vector2 position) => StartRoutine(Strike(position));

    IEnumerator Strike(Vector2 position)
    {
        Transform.Position = position;
        SetBlastActive(false);
        TargetMark?.SetActive(true);
        SoundManager.Instance.PlayEffect("lock", side: SoundManager.GetSide(position));
        yield return Wait.Seconds(1.6f);
        TargetMark?.SetActive(false);
        TrailEffect?.Play();
        yield return null;
        SetBlastActive(true);
        ExplosionEffect?.Play();
        SoundManager.Instance.PlayEffect("explosion-medium", side: SoundManager.GetSide(Transform.Position));
        yield return Wait.Seconds(0.5f);
        SetBlastActive(false);
        yield return Wait.Seconds(1.5f);
        BattlePool.Despawn(Transform);
    }

    void SetBlastActive(bool isOn)
    {
        if (!BlastCollider.Exists())
            return;
        // A growth tween left from an earlier blast would go on changing the scale that is set
        // below, so it ends before the collider is switched either way.
        Tweens.StopAll(BlastCollider.GameObject);
        BlastCollider.Enabled = isOn;
        if (!isOn)
            return;
        BlastCollider.Transform.LocalScale = new Vector2(0.01f);
        BlastCollider.Transform.TweenScale(BlastRadius, 0.2f);
    }
}
