using System.Collections;

namespace Vantorix.Game;

/// <summary>A bomb that goes off once. Only with a fuse can whoever drops it still set its damage.</summary>
public class MGSimpleBombPlayer : Component
{
    public float radius = 2;
    public float damage = 10;

    /// <summary>Share of a boss's health in percent, and the factor on bosses.</summary>
    public float bossHpPerc, bossDmgMult = 1;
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
        PlayerController.Instance.DealDamageInCircle(Transform.Position, radius, damage, bossHpPerc, damageType, bossDmgMult);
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
