using System.Collections;

namespace Vantorix.Game;

/// <summary>A bomb that damages everything in a circle when it explodes.</summary>
public class PlayerBomb : Component
{
    public float Radius = 2;
    public float Damage = 10;

    /// <summary>Percentage of its health that a boss loses instead; 0 for the usual damage.</summary>
    public float BossHealthPercent;
    public float BossDamageFactor = 1;
    public DamageType DamageType = DamageType.Explosion;
    public bool ShouldExplodeOnEnable = true;

    /// <summary>
    /// Seconds until the explosion. If it is 0, the bomb explodes while it is spawned, before the caller can change its
    /// damage.
    /// </summary>
    public float ExplodeDelay;

    /// <summary>Seconds between the explosion and the end of its effects.</summary>
    public float DespawnDelay = 1;
    public bool ShouldReturnToPool = true;

    /// <summary>What is visible until the explosion.</summary>
    public GameObject? BombLook;
    public ParticleSystem? ExplosionEffect;
    public string? ExplosionSound;

    protected override void OnEnable()
    {
        BombLook?.SetActive(true);
        if (ShouldExplodeOnEnable)
            StartRoutine(ExplodeAfterDelay());
    }

    public IEnumerator ExplodeAfterDelay()
    {
        if (ExplodeDelay > 0)
            yield return Wait.Seconds(ExplodeDelay);
        Explode();
    }

    public void Explode()
    {
        BombLook?.SetActive(false);
        ExplosionEffect?.Play();
        if (ExplosionSound != null)
            SoundManager.Instance.PlayEffect(ExplosionSound);
        ShotTargets.DamageAround(Transform.Position, Radius, Damage, DamageType, BossHealthPercent, BossDamageFactor);
        StartRoutine(DespawnAfterDelay());
    }

    public IEnumerator DespawnAfterDelay()
    {
        yield return Wait.Seconds(DespawnDelay);
        if (ShouldReturnToPool)
            Pools.Despawn(GameObject);
        else
            GameObject.SetActive(false);
    }
}
