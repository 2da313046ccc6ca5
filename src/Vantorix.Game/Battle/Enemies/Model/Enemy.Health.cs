using System.Collections;

namespace Vantorix.Game;

// The health of an enemy, and everything that changes it.
public partial class Enemy
{
    const int GradualHealSteps = 10;
    const float GradualHealStepSeconds = 0.1f;

    public float Hp;
    public float MaxHp;

    /// <summary>Maximum health before it was first scaled.</summary>
    public float UnscaledMaxHp;

    /// <summary>Whether the enemy can die. If not, its health refills when it runs out.</summary>
    public bool CanDie = true;
    public bool IsVulnerable = true;

    /// <summary>Whether only pure damage hurts the enemy.</summary>
    public bool IsImmuneToOrdinaryDamage;
    public bool HasLaserShield;

    /// <summary>Takes the damage in place of the enemy.</summary>
    public LaserShield? LaserShield;

    /// <summary>
    /// Adapts damage to the length of the fight. Bosses and prize carriers have one; without it, hits deal their full
    /// damage.
    /// </summary>
    public BossEndurance? Endurance;

    /// <summary>Reduces damage: the stronger the type of ship, the more. 0 means no resistance.</summary>
    public float DamageResistance;

    /// <summary>Maximum health that it can lose in half a second; 0 means no limit.</summary>
    public float MaxDamagePerHalfSecond;

    /// <summary>
    /// Whether <see cref="DamageThisHalfSecond"/> starts anew every half second even without that limit.
    /// </summary>
    public bool ShouldTrackHalfSeconds;
    public float DamageThisHalfSecond;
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

    /// <summary>Current health. The enemy's resistance or damage cap reduces any loss set here.</summary>
    public float ProtectedHp
    {
        get => Hp;
        set
        {
            float loss = 0;
            if (value < Hp)
            {
                loss = ReduceDamage(Hp - value);
                value = Hp - loss;
            }
            float newHp = HpAfterChange(value - Hp);
            if (newHp < Hp)
                DamageThisHalfSecond += loss;
            Hp = newHp;
            UpdateHealthBar();
        }
    }

    /// <summary>Applies the damage cap or, without one, the resistance.</summary>
    protected float ReduceDamage(float loss)
    {
        if (MaxDamagePerHalfSecond > 0)
            return Math.Clamp(loss, 0, Math.Max(0, MaxDamagePerHalfSecond - DamageThisHalfSecond));
        if (DamageResistance == 0 || TheShip.Index < 0)
            return loss;
        return loss / (PlayerShip.RelativeDpsByShip[TheShip.Index] * DamageResistance + 1);
    }

    /// <summary>Returns the health after a change.</summary>
    protected virtual float HpAfterChange(float delta) => Hp + delta;

    public void UpdateHealthBar()
    {
        if (!HealthBar.IsAlive() || !HealthBar.GameObject.Active)
            return;
        HealthBar.Progress = Hp / MaxHp;
        if (Hp <= 0)
            HealthBar.GameObject.SetActive(false);
    }

    public void ShowHealthBar() => HealthBar?.GameObject.SetActive(true);

    /// <summary>Applies damage or healing, including protection, damage multipliers and statistics.</summary>
    public virtual void ChangeHp(float delta, DamageType damageType, PlayerBullet? bullet = null)
    {
        if (delta < 0)
            ApplyDamage(-delta, damageType);
        else
            ProtectedHp = Hp + delta;
    }

    void ApplyDamage(float loss, DamageType damageType)
    {
        if (IsProtectedFrom(damageType))
        {
            LaserShield?.TakeDamage(loss, this);
            return;
        }
        if (damageType != DamageType.Fixed)
        {
            if (!IsBossOrPart && !IsMiniBoss && Battle?.HeadshotChance.RollChance(Hp / MaxHp) == true)
            {
                TakeHeadshot();
                return;
            }
            BattleManager.ReportExpertEvent(ExpertItemConditionId.OnHitEnemy, false, this);
            if (BurnSecondsLeft > 0)
                loss *= PlayerShip.EnemyBurnedDamageFactor;
            loss = BattleManager.ScaleDamage(loss, damageType, this);
        }
        RecordDamage(loss, damageType);
        float takenDamage = ScaleDamage(loss, damageType);
        ProtectedHp = Hp - takenDamage;
        if (takenDamage > 0 && !CanDie && Hp <= 0)
            OnRefillHp();
    }

    /// <summary>Returns how much of a hit's damage the enemy takes.</summary>
    protected virtual float ScaleDamage(float loss, DamageType damageType) =>
        (Endurance?.ScaleDamage(loss, damageType, MaxHp) ?? loss) * LevelManager.LateDamageFactor;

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

    public virtual void OnRefillHp() => HpRefilled.Raise();

    /// <summary>
    /// Takes all remaining health, even from an enemy with <see cref="Endurance"/>. A resistance or a damage cap may
    /// still save it.
    /// </summary>
    public void TakeHeadshot()
    {
        BattleManager.PlayHeadshotEffect(OwnTransform.Position);
        Endurance = null;
        ChangeHp(-0.01f - Hp, DamageType.Fixed);
    }

    /// <summary>
    /// Deals fixed damage that ignores shields and invulnerability, and returns the remaining health.
    /// </summary>
    public virtual float TakePureDamage(int damage)
    {
        ProtectedHp = Hp - damage;
        if (Hp <= 0)
        {
            ProtectedHp = 0;
            DieIfOutOfHp();
        }
        return Hp;
    }

    public virtual void Kill()
    {
        ProtectedHp = 0;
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
            ProtectedHp = Math.Clamp(Hp + step, 0, MaxHp - 0.1f);
            yield return Wait.Seconds(GradualHealStepSeconds);
        }
    }
}
