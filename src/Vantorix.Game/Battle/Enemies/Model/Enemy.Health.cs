namespace Vantorix.Game;

public partial class Enemy
{
    public float hp, maxHp;

    /// <summary>Max health before it was first scaled.</summary>
    public float oriMaxHP;
    public bool isMaxHPInitted;

    /// <summary>When not, an empty health bar fills up again.</summary>
    public bool canDie = true;
    public bool enableDamage = true;

    /// <summary>Only pure damage hurts.</summary>
    public bool blocksNormalDamage;
    public bool hasLaserShield;
    public float relativeDpsResist;

    /// <summary>Health it can lose in half a second; 0 for no cap.</summary>
    public float maxDmgTakenHalfSec;
    public bool useHalfSecLoop;
    public float dmgTakenInHalfSec;
    public float damageTaken;

    public Signal onRefillHp { get; } = new();
    public Signal onKilled { get; } = new();

    public float hpPercent => hp / maxHp;

    /// <summary>Writing applies resistances and caps to a loss.</summary>
    [Unbuilt("enemy damage")]
    public float health { get => hp; set => hp = value; }

    [Unbuilt("enemy damage")]
    public virtual void AddHealth(float delta, DamageType dmgType, BulletController? bc = null) { }

    [Unbuilt("enemy damage")]
    public void OnGetHit(GameObject other) { }

    [Unbuilt("enemy damage")]
    public virtual void DoCollideWithBullet(BulletController bc) { }

    [Unbuilt("enemy damage")]
    public void TakeDamageByLazer(float dmg, float dmgPercentatePerBoss, DamageType dmgType, float dmgMultBoss) { }

    /// <summary>Fixed damage, past all protections; returns the health left.</summary>
    [Unbuilt("enemy damage")]
    public virtual float TakeDame(int dame) => hp;

    [Unbuilt("enemy damage")]
    public void TakeHeadshot() { }

    [Unbuilt("enemy damage")]
    public void Kill() { }

    [Unbuilt("enemy damage")]
    public void ApplyDoT(float totalDmg, float dur, DamageType dmgType) { }

    [Unbuilt("enemy damage")]
    public void StopDoT() { }

    [Unbuilt("enemy damage")]
    public void GradAddHealth(float amount) { }
}
