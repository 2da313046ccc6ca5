/*
 * Runs one strike as a timed routine and then returns to the pool. The mark shows for 1.6 seconds,
 * the trail starts a frame before the blast, the collider is on for 0.5 seconds, and the object
 * stays another 1.5 seconds before it despawns.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Marks a position, and strikes it a moment later.</summary>
public partial class BulletFlashGun : Component
{
    public const float BlastRadius = 0.65f;

    public ParticleSystem? psTrail;
    public ParticleSystem? psExplosion;
    public Collider? col;
    public GameObject? target;

    public void Fire(Vector2 targetPos) => StartRoutine(Strike(targetPos));

    IEnumerator Strike(Vector2 position)
    {
        Transform.Position = position;
        SwitchBlast(false);
        target?.SetActive(true);
        SoundManager.Instance.PlaySoundFx("lock", side: SoundManager.PanOf(position));
        yield return Wait.Seconds(1.6f);
        target?.SetActive(false);
        psTrail?.Play();
        yield return null;
        SwitchBlast(true);
        psExplosion?.Play();
        SoundManager.Instance.PlaySoundFx("explosion-medium", side: SoundManager.PanOf(Transform.Position));
        yield return Wait.Seconds(0.5f);
        SwitchBlast(false);
        yield return Wait.Seconds(1.5f);
        PoolUtils.Despawn(Transform);
    }

    void SwitchBlast(bool on)
    {
        if (!col.IsAlive())
            return;
        // Ends a growth that is still running, so that it cannot change the scale after the
        // switch.
        Tweens.KillAll(col.GameObject);
        col.Enabled = on;
        if (!on)
            return;
        // Grows from almost nothing to full size in 0.2 seconds, which leaves about 0.3 seconds at
        // full size.
        col.Transform.LocalScale = new Vector2(0.01f);
        col.Transform.TweenScale(BlastRadius, 0.2f);
    }
}
