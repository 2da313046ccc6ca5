namespace Vantorix.Game;

/// <summary>
/// A weak spot of the boss that is exposed during the convoy minigame. It cannot be destroyed; hits on it reduce the
/// bar of the enemy side.
/// </summary>
public class ConvoyBossPart : Enemy
{
    /// <summary>Percentage of the bar that one point of damage takes.</summary>
    public float BarPercentPerDamage = 0.001f;

    /// <summary>
    /// If above 0, the bar is worth this fraction of the boss's health, and <see cref="BarPercentPerDamage"/> is
    /// ignored.
    /// </summary>
    public float BossHealthShare;

    float BarLossPerDamage =>
        BossHealthShare > 0 && GetInParent<BossController>() is { MaxHealth: > 0 } boss
            ? 1 / boss.CalculateHelperHealth(BossHealthShare)
            : BarPercentPerDamage * 0.01f;

    public override void ChangeHealth(float delta, DamageType damageType, PlayerBullet? bullet = null)
    {
        if (delta >= 0 || !IsVulnerable)
            return;
        float loss = HitDamage.ApplyBonuses(-delta, damageType, this);
        ConvoyDefenseGame.Instance?.ChangeEnemyStrength(-loss * BarLossPerDamage);
    }

    /// <summary>
    /// Keeps the health constant even against pure damage, which bypasses <see cref="ChangeHealth"/>.
    /// </summary>
    protected override float ApplyHealthChange(float delta) => Health;
}

/// <summary>Marks an enemy whose death counts as a loss for the enemy side.</summary>
public class ConvoyAttacker : Component
{
    protected override void Wake() => Get<Enemy>()!.Killed.Add(OnDeath);

    static void OnDeath() => ConvoyDefenseGame.Instance?.OnFighterLost();
}
