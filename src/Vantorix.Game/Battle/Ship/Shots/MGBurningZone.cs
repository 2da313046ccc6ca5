namespace Vantorix.Game;

/// <summary>
/// Burning ground that helps the player: it damages every enemy and rock within its radius for a few seconds.
/// </summary>
public class MGBurningZone : Component
{
    const float DefaultDamagePerSecond = 10;

    static readonly Collider[] ColliderBuffer = new Collider[128];

    public ParticleSystem? fxZone;
    public ParticleSystem? fxImpact;
    public float dmgPerSec = DefaultDamagePerSecond;
    public float radius = 2;

    /// <summary>Seconds during which it does damage; 0 or less for no limit.</summary>
    public float lifeTime = 3;

    /// <summary>Seconds between the last damage and its return to the pool.</summary>
    public float fadeOutDur = 1;
    public int targetMask = Layers.Mask("Enemy", "Wall");
    public string? acExplode;
    public bool dmgEnabled = true;
    public float dmgPerTick;

    float age;

    protected override void OnEnable()
    {
        age = 0;
        dmgPerSec = DefaultDamagePerSecond;
        dmgEnabled = true;
        fxZone?.Play();
        if (acExplode != null)
            SoundManager.instance.PlaySoundFx(acExplode);
    }

    protected override void Update()
    {
        if (dmgEnabled)
            SoundManager.Instance.Sustain("fire-loop");
        if (lifeTime <= 0)
            return;
        age += Time.Delta;
        if (dmgEnabled && age >= lifeTime)
        {
            dmgEnabled = false;
            fxZone?.Stop();
        }
        if (age >= lifeTime + fadeOutDur)
            Pools.Despawn(GameObject);
    }

    protected override void PhysicsStep()
    {
        if (dmgEnabled)
            Cast();
    }

    public void Cast()
    {
        dmgPerTick = dmgPerSec * Time.StepDelta;
        int count = Physics.OverlapCircle(Transform.Position, radius, ColliderBuffer, targetMask);
        for (int i = 0; i < count; i++)
        {
            GameObject target = ColliderBuffer[i].GameObject;
            if (target.Get<Enemy>() is { } enemy)
                enemy.TakeDamageByLaser(dmgPerTick, 0, DamageType._NONE, 1);
            else
                target.Get<Stone>()?.TakeDamageByLaser(dmgPerTick, DamageType._NONE);
            fxImpact?.Play();
        }
    }
}
