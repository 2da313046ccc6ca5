using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A bomb that explodes once. Its damage can only be set after spawning if it has an explosion delay.
/// </summary>
public class MGSimpleBombPlayer : Component
{
    public float radius = 2;
    public float damage = 10;

    /// <summary>
    /// Percentage of a boss's health that replaces the damage if set, and the damage multiplier for bosses.
    /// </summary>
    public float bossHpPerc;
    public float bossDmgMult = 1;
    public DamageType damageType = DamageType.Explosion;
    public bool explodeOnEnable = true;
    public float explodeDelay;
    public float disableDelay = 1;
    public bool usePool = true;
    public GameObject? bomb;
    public ParticleSystem? fxExplosion;
    public string? seExplosion;

    protected override void OnEnable()
    {
        bomb?.SetActive(true);
        if (explodeOnEnable)
            StartRoutine(CorExplode());
    }

    public IEnumerator CorExplode()
    {
        if (explodeDelay > 0)
            yield return Wait.Seconds(explodeDelay);
        Explode();
    }

    public void Explode()
    {
        bomb?.SetActive(false);
        fxExplosion?.Play();
        if (seExplosion != null)
            SoundManager.instance.PlaySoundFx(seExplosion);
        PlayerController.Instance.DealDamageInCircle(
            Transform.Position,
            radius,
            damage,
            bossHpPerc,
            damageType,
            bossDmgMult
        );
        StartRoutine(CorDisable());
    }

    public IEnumerator CorDisable()
    {
        yield return Wait.Seconds(disableDelay);
        if (usePool)
            Pools.Despawn(GameObject);
        else
            GameObject.SetActive(false);
    }
}
