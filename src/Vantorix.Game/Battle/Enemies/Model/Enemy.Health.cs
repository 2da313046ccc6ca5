using System.Collections;

namespace Vantorix.Game;

// The health of an enemy, and everything that changes it. Hits call ChangeHp, which first adds the player's bonuses to
// the damage, and then adapts it to the length of the fight.
public partial class Enemy
{
    const int GradualHealSteps = 10;
    const float GradualHealStepSeconds = 0.1f;

    public float Hp;
    public float MaxHp;

    /// <summary>Maximum health before <see cref="ScaleMaxHp"/> first changed it; 0 if it never has.</summary>
    public float UnscaledMaxHp;

    /// <summary>Whether the enemy can die. If not, its health refills when it runs out.</summary>
    public bool CanDie = true;
    public bool IsVulnerable = true;

    /// <summary>Whether a shield blocks all damage except that which pierces shields.</summary>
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

    public Signal HpRefilled { get; } = new();
    public Signal Killed { get; } = new();

    public float HpFraction => Hp / MaxHp;

    /// <summary>
    /// Health on which percentage damage is based. It differs from <see cref="MaxHp"/> for a boss shared by many
    /// players.
    /// </summary>
    protected virtual float PercentDamageBase => MaxHp;

    /// <summary>
    /// The same as <see cref="Hp"/>. But if it is set, the health bar follows, and a part of a boss passes the change
    /// on to the boss.
    /// </summary>
    public float TrackedHp
    {
        get => Hp;
        set
        {
            Hp = ApplyHpChange(value - Hp);
            UpdateHealthBar();
        }
    }

    /// <summary>Returns the health after a change.</summary>
    protected virtual float ApplyHpChange(float delta) => Hp + delta;

    public void UpdateHealthBar()
    {
        if (!HealthBar.Exists() || !HealthBar.GameObject.Active)
            return;
        HealthBar.Progress = Hp / MaxHp;
        if (Hp <= 0)
            HealthBar.GameObject.SetActive(false);
    }

    public void ShowHealthBar() => HealthBar?.GameObject.SetActive(true);

    /// <summary>
    /// Heals the enemy, or damages it like a hit: with the player's bonuses, if no protection blocks it.
    /// </summary>
    /// <param name="delta">The health gained, or the damage as a negative number.</param>
    public virtual void ChangeHp(float delta, DamageType damageType, PlayerBullet? bullet = null)
    {
        if (delta < 0)
            ApplyDamage(-delta, damageType);
        else
            TrackedHp = Hp + delta;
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
            if (!isAnyBoss && Battle?.HeadshotChance.RollChance(Hp / MaxHp) == true)
            {
                TakeHeadshot();
                return;
            }
            BattleManager.ReportExpertEvent(ExpertItemConditionId.OnHitEnemy, enemy: this);
            if (BurnSecondsLeft > 0)
                damage *= PlayerShip.EnemyBurnedDamageFactor;
            damage = BattleManager.DamageWithBonuses(damage, damageType, this);
        }
        RecordDamage(damage, damageType);
        float lostHealth = HpLossFrom(damage, damageType);
        TrackedHp = Hp - lostHealth;
        if (lostHealth > 0 && !CanDie && Hp <= 0)
            OnRefillHp();
    }

    /// <summary>Returns how much health a hit costs, which depends on the length of the fight.</summary>
    protected virtual float HpLossFrom(float damage, DamageType damageType) =>
        (Endurance?.AdaptDamage(damage, damageType, MaxHp) ?? damage) * LevelManager.LateDamageFactor;

    /// <summary>
    /// Whether a shield from somebody else blocks ordinary shots. There are none in a boss rush. The enemy's own shield
    /// is <see cref="IsProtectedByShield"/>.
    /// </summary>
    public bool IsShieldedByOthers => IsImmuneToOrdinaryDamage && Battle is not { IsBossRush: true };

    bool IsProtectedFrom(DamageType damageType) =>
        !IsVulnerable
        || GameSession.IsBattlePaused
        || (IsShieldedByOthers && damageType != DamageType.ShieldPiercing)
        || (HasLaserShield && Battle is not { IsBossRush: true });

    /// <summary>Only records the damage; <see cref="ChangeHp"/> applies it.</summary>
    public virtual void RecordDamage(float damage, DamageType damageType)
    {
        DamageTaken += damage;
        BattleManager.TotalDamageDealt += damage;
    }

    /// <summary>Called when the health of an enemy that cannot die has run out.</summary>
    public virtual void OnRefillHp() => HpRefilled.Raise();

    /// <summary>Takes all remaining health, however long the fight should last.</summary>
    public void TakeHeadshot()
    {
        // Keeps a rounding error from saving the enemy.
        const float ExtraDamage = 0.01f;
        BattleManager.PlayHeadshotEffect(Transform.Position);
        Endurance = null;
        ChangeHp(-ExtraDamage - Hp, DamageType.Fixed);
    }

    /// <summary>
    /// Takes exactly this much health, in spite of shields and invulnerability. Returns the remaining health.
    /// </summary>
    public virtual float TakePureDamage(int damage)
    {
        TrackedHp = Hp - damage;
        if (Hp <= 0)
        {
            TrackedHp = 0;
            DieIfOutOfHp();
        }
        return Hp;
    }

    public virtual void Kill()
    {
        TrackedHp = 0;
        DieIfOutOfHp();
    }

    /// <summary>Heals in steps, but never quite to full health.</summary>
    public void HealGradually(float amount)
    {
        if (GameObject.Active)
            StartRoutine(HealInSteps(amount / GradualHealSteps));
    }

    IEnumerator HealInSteps(float step)
    {
        for (int i = 0; i < GradualHealSteps && Hp > 0; i++)
        {
            TrackedHp = Math.Clamp(Hp + step, 0, MaxHp - 0.1f);
            yield return Wait.Seconds(GradualHealStepSeconds);
        }
    }
}
