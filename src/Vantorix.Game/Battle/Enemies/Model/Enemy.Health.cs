using System.Collections;

namespace Vantorix.Game;

// The health of an enemy, and everything that changes it. Hits call ChangeHealth, which first adds the player's bonuses
// to the damage, and then adapts it to the length of the fight.
public partial class Enemy
{
    const int GradualHealSteps = 10;
    const float GradualHealStepSeconds = 0.1f;

    public float Health;
    public float MaxHealth;

    /// <summary>Whether the enemy can die. If not, its health refills when it runs out.</summary>
    public bool CanDie = true;
    public bool IsVulnerable = true;

    /// <summary>
    /// Whether a shield from somebody else blocks all damage except that which pierces shields. The enemy's own shield
    /// is <see cref="EnemyShield.IsUp"/>.
    /// </summary>
    public bool IsImmuneToOrdinaryDamage;

    /// <summary>Whether <see cref="LaserShield"/> takes the damage in place of the enemy.</summary>
    public bool HasLaserShield;
    public LaserShield? LaserShield;

    /// <summary>
    /// Adapts damage to the length of the fight. Bosses and prize carriers have one; without it, hits deal their full
    /// damage.
    /// </summary>
    public BossEndurance? Endurance;

    /// <summary>All damage since the enemy appeared, before it was adapted to the length of the fight.</summary>
    public float DamageTaken;
    public ProgressBar? HealthBar;
    public bool ShouldShowHealthBar;
    public bool ShouldHopOnHit = true;

    /// <summary>Maximum health before <see cref="ScaleMaxHealth"/> first changed it; 0 if it never has.</summary>
    float unscaledMaxHealth;

    /// <summary>Health that a match has added since the enemy was spawned.</summary>
    float addedMatchHealth;

    public Signal HealthRefilled { get; } = new();
    public Signal Killed { get; } = new();

    public float HealthFraction => Health / MaxHealth;

    /// <summary>
    /// Health on which percentage damage is based. It differs from <see cref="MaxHealth"/> for a boss shared by many
    /// players.
    /// </summary>
    internal virtual float PercentDamageBase => MaxHealth;

    /// <summary>
    /// The same as <see cref="Health"/>, but setting it also updates the health bar. A part of a boss passes the change
    /// on to the boss.
    /// </summary>
    public float TrackedHealth
    {
        get => Health;
        set
        {
            Health = ApplyHealthChange(value - Health);
            UpdateHealthBar();
        }
    }

    /// <summary>Returns the health after a change.</summary>
    protected virtual float ApplyHealthChange(float delta) => Health + delta;

    public void UpdateHealthBar()
    {
        if (!HealthBar.Exists() || !HealthBar.GameObject.IsActive)
            return;
        HealthBar.Progress = Health / MaxHealth;
        if (Health <= 0)
            HealthBar.GameObject.SetActive(false);
    }

    public virtual void SetFullHealth(float health) => Health = MaxHealth = health;

    /// <summary>
    /// Sets the maximum health to a multiple of the original one. The current health changes in proportion.
    /// </summary>
    public void ScaleMaxHealth(float factor)
    {
        if (unscaledMaxHealth == 0)
            unscaledMaxHealth = Math.Max(MaxHealth, Health);
        float fraction = Health <= MaxHealth && MaxHealth > 0 ? Health / MaxHealth : 1;
        MaxHealth = unscaledMaxHealth * factor;
        Health = MaxHealth * fraction;
    }

    /// <summary>Returns the full health of an enemy that has the health from its wave's data.</summary>
    float CalculateFullHealth()
    {
        float health = Health + Health * CurrentBattle.StepsAboveNormal * 0.5f;
        return IsFrostEnemy ? 1.5f * health : health;
    }

    /// <summary>Adds health in a match: the stronger the player, the tougher the enemies.</summary>
    void AddMatchHealth()
    {
        if (BattleMode.Current.EnemyHandicapPercent is { } percent)
            AddMatchHealth(MathF.Ceiling(Health * percent / 100));
    }

    protected virtual void AddMatchHealth(float gain)
    {
        ChangeHealth(gain, DamageType.None);
        addedMatchHealth = gain;
        MaxHealth += gain;
    }

    /// <summary>
    /// Heals or damages the enemy. The player's bonuses increase the damage, and the enemy's protections can block it.
    /// </summary>
    /// <param name="delta">The health gained, or the damage as a negative number.</param>
    public virtual void ChangeHealth(float delta, DamageType damageType, PlayerBullet? bullet = null)
    {
        if (delta < 0)
            ApplyDamage(-delta, damageType);
        else
            TrackedHealth = Health + delta;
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
                DieAtOnce();
                return;
            }
            BattleExpertItems.Report(ExpertItemConditionId.OnHitEnemy, enemy: this);
            if (Status.BurnSecondsLeft > 0)
                damage *= ElementRules.EnemyBurnedDamageFactor;
            damage = HitDamage.ApplyBonuses(damage, damageType, this);
        }
        RecordDamage(damage, damageType);
        float lostHealth = CalculateHealthLoss(damage, damageType);
        TrackedHealth = Health - lostHealth;
        if (lostHealth > 0 && !CanDie && Health <= 0)
            OnHealthDepleted();
    }

    /// <summary>Returns how much health a hit costs, which depends on the length of the fight.</summary>
    protected virtual float CalculateHealthLoss(float damage, DamageType damageType) =>
        (Endurance?.AdaptDamage(damage, damageType, MaxHealth) ?? damage) * LevelManager.LateDamageFactor;

    /// <summary>Whether shots fly through the enemy, to what lies behind.</summary>
    public virtual bool IsPassableByShots => false;

    /// <summary>
    /// Whether a weapon may aim at the enemy. False while something covers the enemy or nothing can touch it. Also
    /// false for a boss in parts, because there may be nothing at its centre.
    /// </summary>
    public virtual bool IsTargetable => !IsImmuneToOrdinaryDamage && IsTouchable;

    bool IsProtectedFrom(DamageType damageType) =>
        !IsVulnerable
        || CurrentBattle.IsPaused
        || (IsImmuneToOrdinaryDamage && damageType != DamageType.ShieldPiercing)
        || HasLaserShield;

    /// <summary>Applies damage by beams and areas.</summary>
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

    /// <summary>Takes all remaining health, however long the fight should last.</summary>
    public void DieAtOnce()
    {
        // Keeps a rounding error from saving the enemy.
        const float ExtraDamage = 0.01f;
        Explosions.Play("FxHeadshot", Transform.Position);
        Endurance = null;
        ChangeHealth(-ExtraDamage - Health, DamageType.Fixed);
    }

    /// <summary>
    /// Takes exactly this much health, in spite of shields and invulnerability. Returns the remaining health.
    /// </summary>
    public float TakePureDamage(int damage)
    {
        TrackedHealth = Health - damage;
        if (Health <= 0)
        {
            TrackedHealth = 0;
            DieIfOutOfHealth();
        }
        return Health;
    }

    public void Kill()
    {
        TrackedHealth = 0;
        DieIfOutOfHealth();
    }

    /// <summary>Heals in steps, but never quite to full health.</summary>
    public void HealGradually(float amount)
    {
        if (GameObject.IsActive)
            StartRoutine(HealInSteps(amount / GradualHealSteps));
    }

    IEnumerator HealInSteps(float step)
    {
        for (int i = 0; i < GradualHealSteps && Health > 0; i++)
        {
            TrackedHealth = Math.Clamp(Health + step, 0, MaxHealth - 0.1f);
            yield return Wait.Seconds(GradualHealStepSeconds);
        }
    }
}
