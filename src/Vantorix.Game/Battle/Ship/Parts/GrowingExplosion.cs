using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// An explosion that hits enemies as it reaches them. Its collider grows from the centre to its full size, and carries
/// a bullet, which has the damage.
/// </summary>
public class GrowingExplosion : Component
{
    const float MinScale = 0.01f;

    public bool ShouldExplodeOnEnable = true;

    /// <summary>Seconds until the object despawns.</summary>
    public float LifeSeconds = 3;

    /// <summary>Seconds during which the explosion hits what it touches.</summary>
    public float HitSeconds = 0.5f;

    /// <summary>Seconds until the collider has its full size.</summary>
    public float GrowSeconds = 0.25f;
    public Collider? HitCollider;
    public PlayerBullet? Bullet;

    /// <summary>A second bullet, which hits only what is near the centre.</summary>
    public PlayerBullet? CenterBullet;
    public ParticleSystem? ExplosionEffect;
    public ParticleSystem? CenterEffect;
    public string? ExplosionSound;

    /// <summary>Damage of the <see cref="CenterBullet"/>, as a multiple of that of the <see cref="Bullet"/>.</summary>
    public float CenterDamageFactor = 1;
    public bool ShouldReturnToPool = true;

    protected override void OnEnable()
    {
        if (ShouldExplodeOnEnable)
            Explode();
    }

    public void Explode()
    {
        if (CenterBullet != null && Bullet != null)
            CenterBullet.Damage = CenterDamageFactor * Bullet.Damage;
        if (HitCollider != null)
        {
            Tweens.StopAll(HitCollider);
            HitCollider.Transform.LocalScale = new Vector2(MinScale);
            HitCollider.Enabled = true;
            HitCollider.Transform.TweenScale(1, GrowSeconds);
        }
        ExplosionEffect?.Play();
        CenterEffect?.Play();
        if (ExplosionSound != null)
            SoundManager.Instance.PlayEffect(ExplosionSound, side: SoundManager.GetSide(Transform.Position));
        StopAllRoutines();
        StartRoutine(BurnOut());
    }

    /// <summary>Ends the hits, and removes the explosion later, when its effects are over.</summary>
    IEnumerator BurnOut()
    {
        yield return Wait.Seconds(HitSeconds);
        if (HitCollider != null)
            HitCollider.Enabled = false;
        yield return Wait.Seconds(LifeSeconds - HitSeconds);
        if (ShouldReturnToPool)
            Pools.Despawn(GameObject);
        else
            GameObject.SetActive(false);
    }
}
