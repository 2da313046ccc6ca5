namespace Vantorix.Game;

/// <summary>
/// A weak spot of the boss that is exposed during the convoy minigame. It cannot be destroyed; hits on it reduce the
/// bar of the enemy side.
/// </summary>
public class MGCD_EnemyHit : Enemy
{
    /// <summary>Percentage of the bar that one point of damage takes.</summary>
    public float hpPercPerDmg = 0.001f;

    /// <summary>
    /// If above 0, the bar is worth this fraction of the boss's health, and <see cref="hpPercPerDmg"/> is ignored.
    /// </summary>
    public float bossShare;

    float BarLossPerDamage =>
        bossShare > 0 && GetInParent<MGBossController>() is { maxHp: > 0 } boss
            ? 1 / boss.HelperHealth(bossShare)
            : hpPercPerDmg * 0.01f;

    public override void AddHealth(float delta, DamageType dmgType, BulletController? bc = null)
    {
        if (delta >= 0 || !enableDamage)
            return;
        float loss = ReduceDamage(GameManager.ApplyDmgMults(-delta, dmgType, this));
        dmgTakenInHalfSec += loss;
        MGMinigame_ConvoyDefense.instance?.OnEnemyHit(-loss * BarLossPerDamage);
    }

    /// <summary>Keeps the health constant even against pure damage, which bypasses <see cref="AddHealth"/>.</summary>
    protected override float OnHpChanged(float delta) => hp;
}

/// <summary>Marks an enemy whose death counts as a loss for the enemy side.</summary>
public class MGCD_Enemy : Component
{
    protected override void Wake() => Get<Enemy>()!.onKilled.Add(OnDie);

    static void OnDie() => MGMinigame_ConvoyDefense.instance?.OnEnemyDie();
}
