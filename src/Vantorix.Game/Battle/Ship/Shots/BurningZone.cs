namespace Vantorix.Game;

/// <summary>
/// Burning ground that helps the player: it damages every enemy and rock within its radius for a few seconds.
/// </summary>
public class BurningZone : Component
{
    const float DefaultDamagePerSecond = 10;

    static readonly Collider[] ColliderBuffer = new Collider[128];

    public ParticleSystem? ZoneEffect;
    public ParticleSystem? HitEffect;

    /// <summary>Set by the caller after spawning, because it is reset each time.</summary>
    public float DamagePerSecond = DefaultDamagePerSecond;
    public float Radius = 2;

    /// <summary>Seconds during which it does damage; 0 or less for no limit.</summary>
    public float BurnSeconds = 3;

    /// <summary>Seconds between the last damage and its return to the pool.</summary>
    public float FadeOutSeconds = 1;
    public int TargetMask = CollisionLayers.GetMask("Enemy", "Wall");
    public string? StartSound;
    public bool IsBurning = true;

    float age;

    protected override void OnEnable()
    {
        age = 0;
        DamagePerSecond = DefaultDamagePerSecond;
        IsBurning = true;
        ZoneEffect?.Play();
        if (StartSound != null)
            SoundManager.Instance.PlayEffect(StartSound);
    }

    protected override void Update()
    {
        if (IsBurning)
            SoundManager.Instance.SustainLoop("fire-loop");
        if (BurnSeconds <= 0)
            return;
        age += Time.Delta;
        if (IsBurning && age >= BurnSeconds)
        {
            IsBurning = false;
            ZoneEffect?.Stop();
        }
        if (age >= BurnSeconds + FadeOutSeconds)
            Pools.Despawn(GameObject);
    }

    /// <summary>The zone does its damage in physics steps, so that it does not depend on the frame rate.</summary>
    protected override void PhysicsStep()
    {
        if (IsBurning)
            DamageTargets();
    }

    void DamageTargets()
    {
        float damage = DamagePerSecond * Time.PhysicsDelta;
        int count = Physics.FindInCircle(Transform.Position, Radius, ColliderBuffer, TargetMask);
        for (int i = 0; i < count; i++)
        {
            GameObject target = ColliderBuffer[i].GameObject;
            if (target.Get<Enemy>() is { } enemy)
                enemy.TakeAreaDamage(damage, DamageType.None);
            else
                target.Get<Rock>()?.TakeAreaDamage(damage, DamageType.None);
            HitEffect?.Play();
        }
    }
}
