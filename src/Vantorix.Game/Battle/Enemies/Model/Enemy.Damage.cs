namespace Vantorix.Game;

// The damage that an enemy takes.
//
// ChangeHealth applies ordinary damage: it adds the player's bonuses, and then adapts the damage to the length of the
// fight. TakeAreaDamage does the same for beams and explosions, but also shows the hit and checks whether the enemy is
// dead. TakePureDamage takes exactly the given health, and Kill takes all of it, whatever protects the enemy.
public partial class Enemy
{
    public bool IsVulnerable = true;

    /// <summary>
    /// Whether a shield from somebody else blocks all damage except that which pierces shields. The enemy's own shield
    /// is <see cref="EnemyShield.IsUp"/>.
    /// </summary>
    public bool IsImmuneToOrdinaryDamage;

    /// <summary>Takes the damage in place of the enemy. Null if the enemy has none.</summary>
    public LaserShield? LaserShield;

    /// <summary>
    /// Adapts damage to the length of the fight. Bosses and prize carriers have one; without it, hits deal their full
    /// damage.
    /// </summary>
    public BossEndurance? Endurance;

    /// <summary>All damage since the enemy appeared, before it was adapted to the length of the fight.</summary>
    public float DamageTaken;

    /// <summary>
    /// Health on which percentage damage is based. It differs from <see cref="MaxHealth"/> for a boss shared by many
    /// players.
    /// </summary>
    internal virtual float PercentDamageBase => MaxHealth;

    /// <summary>Whether shots fly through the enemy, to what lies behind.</summary>
    public virtual bool IsPassableByShots => false;

    /// <summary>
    /// Whether a weapon may aim at the enemy. False while something covers the enemy or nothing can touch it. Also
    /// false for a boss in parts, because there may be nothing at its centre.
    /// </summary>
    public virtual bool IsTargetable => !IsImmuneToOrdinaryDamage && IsTouchable;

    /// <summary>
    /// Heals or damages the enemy. The player's bonuses increase the damage, and the enemy's protections can block it.
    /// The caller has to call <see cref="DieIfOutOfHealth"/> afterwards.
    /// </summary>
    /// <param name="delta">The health gained, or the damage as a negative number.</param>
    public virtual void ChangeHealth(float delta, DamageType damageType, PlayerBullet? bullet = null)
    {
        if (delta < 0)
            ApplyDamage(-delta, damageType);
        else
            SetHealth(Health + delta);
    }

    void ApplyDamage(float damage, DamageType damageType)
    {
        if (IsProtectedFrom(damageType))
        {
            LaserShield?.TakeDamage(damage, this);
            return;
        }
        if (damageType != DamageType.Fixed)
        {
            bool isAnyBoss = IsBossOrPart || IsMiniBoss;
            if (!isAnyBoss && Battle?.Stats.InstantKillChance.RollChance(Health / MaxHealth) == true)
            {
                TakeHeadshot();
                return;
            }
            BattleExpertItems.Report(ExpertItemConditionId.OnHitEnemy, enemy: this);
            if (Status.BurnSecondsLeft > 0)
                damage *= ElementRules.EnemyBurnedDamageFactor;
            damage = HitDamage.ApplyBonuses(damage, damageType, this);
        }
        RecordDamage(damage, damageType);
        float lostHealth = CalculateHealthLoss(damage, damageType);
        SetHealth(Health - lostHealth);
        if (lostHealth > 0 && !CanDie && Health <= 0)
            OnHealthDepleted();
    }

    bool IsProtectedFrom(DamageType damageType) =>
        !IsVulnerable
        || CurrentBattle.IsPaused
        || (IsImmuneToOrdinaryDamage && damageType != DamageType.ShieldPiercing)
        || LaserShield != null;

    /// <summary>Returns how much health a hit costs, which depends on the length of the fight.</summary>
    protected virtual float CalculateHealthLoss(float damage, DamageType damageType) =>
        (Endurance?.AdaptDamage(damage, damageType, MaxHealth) ?? damage) * LevelManager.LateDamageFactor;

    /// <summary>Applies a hit by a beam or an explosion, with everything that belongs to it.</summary>
    /// <param name="bossPercent">
    /// Percentage of its health that a boss loses in place of the damage; 0 to apply the damage.
    /// </param>
    /// <param name="bossFactor">Factor on the damage of bosses.</param>
    public void TakeAreaDamage(float damage, DamageType damageType, float bossPercent = 0, float bossFactor = 1)
    {
        bool isDead = Health <= 0 && CanDie;
        if (ShieldBubble is { IsActive: true } || !GameObject.IsActive || isDead)
            return;
        Flight?.Jump.ReactToHit();
        if (IsBossOrPart)
        {
            float percentDamage = PercentDamageBase * bossPercent / 100;
            damage = (percentDamage != 0 ? percentDamage : damage) * bossFactor;
        }
        bool hasBurningShield =
            TheShip.Player is { Temperature.State: TemperatureState.Burned }
            && ElementalShieldEffect.IsShieldOn
            && TheShip.Controller?.ShieldType == ShieldType.Fire;
        if (hasBurningShield)
            damage *= 2;
        Status.ApplyTemperature(TheShip.Player?.Temperature.State ?? TemperatureState.Normal);
        ChangeHealth(-damage, damageType);
        Hits.ShowHit();
        OnHit();
        DieIfOutOfHealth();
    }

    /// <summary>Called after a hit by the ship's fire.</summary>
    internal virtual void OnHit() { }

    /// <summary>Only records the damage; <see cref="ChangeHealth"/> applies it.</summary>
    public virtual void RecordDamage(float damage, DamageType damageType)
    {
        DamageTaken += damage;
        Battlefield.TotalDamage += damage;
    }

    /// <summary>Called when the health of an enemy that cannot die has run out.</summary>
    public virtual void OnHealthDepleted() => HealthRefilled.Raise();

    /// <summary>
    /// Takes all remaining health in a single hit, even if the fight should last longer. Shields still protect the
    /// enemy.
    /// </summary>
    public void TakeHeadshot()
    {
        // Keeps a rounding error from saving the enemy.
        const float ExtraDamage = 0.01f;
        Explosions.Play("Headshot", Transform.Position);
        Endurance = null;
        ChangeHealth(-ExtraDamage - Health, DamageType.Fixed);
    }

    /// <summary>
    /// Takes exactly this much health, in spite of shields and invulnerability. Returns the remaining health.
    /// </summary>
    public float TakePureDamage(int damage)
    {
        SetHealth(Health - damage);
        if (Health <= 0)
        {
            SetHealth(0);
            DieIfOutOfHealth();
        }
        return Health;
    }

    /// <summary>Kills the enemy, whatever protects it.</summary>
    public void Kill()
    {
        SetHealth(0);
        DieIfOutOfHealth();
    }
}
