using System.Collections;

namespace Vantorix.Game;

// The health of an enemy, and everything that changes it.
public partial class Enemy
{
    const int gradHealTicks = 10;
    const float gradHealTickDur = 0.1f;

    public float hp;
    public float maxHp;

    /// <summary>Maximum health before it was first scaled.</summary>
    public float oriMaxHP;

    /// <summary>Whether the enemy can die. If not, its health refills when it runs out.</summary>
    public bool canDie = true;
    public bool enableDamage = true;

    /// <summary>Whether only pure damage hurts the enemy.</summary>
    public bool blocksNormalDamage;
    public bool hasLaserShield;

    /// <summary>Takes the damage in place of the enemy.</summary>
    public LaserShield? laserShield;
    public float relativeDpsResist;

    /// <summary>Maximum health that it can lose in half a second; 0 means no limit.</summary>
    public float maxDmgTakenHalfSec;
    public bool useHalfSecLoop;
    public float dmgTakenInHalfSec;
    public float damageTaken;
    public MGProgressBar? healthBar;
    public bool autoTurnOnHPBar;

    public Signal onRefillHp { get; } = new();
    public Signal onKilled { get; } = new();

    float _hpDelta;

    public float hpPercent => hp / maxHp;

    /// <summary>
    /// Health on which percentage damage is based. It differs from <see cref="maxHp"/> for a boss shared by many
    /// players.
    /// </summary>
    protected virtual float PercentDamageBase => maxHp;

    /// <summary>Current health. The enemy's resistance or damage cap reduces any loss set here.</summary>
    public float health
    {
        get => hp;
        set
        {
            if (value < hp)
            {
                _hpDelta = ReduceDamage(hp - value);
                value = hp - _hpDelta;
            }
            float newHp = OnHpChanged(value - hp);
            if (newHp < hp)
                dmgTakenInHalfSec += _hpDelta;
            hp = newHp;
            UpdateHealthBar();
        }
    }

    /// <summary>Applies the damage cap or, without one, the resistance.</summary>
    protected float ReduceDamage(float loss)
    {
        if (maxDmgTakenHalfSec > 0)
            return Math.Clamp(loss, 0, Math.Max(0, maxDmgTakenHalfSec - dmgTakenInHalfSec));
        if (relativeDpsResist == 0 || TheShip.Index < 0)
            return loss;
        return loss / (Player.relativeDpsSingle[TheShip.Index] * relativeDpsResist + 1);
    }

    /// <summary>Returns the health after a change.</summary>
    protected virtual float OnHpChanged(float delta) => hp + delta;

    public void UpdateHealthBar()
    {
        if (!healthBar.IsAlive() || !healthBar.GameObject.Active)
            return;
        healthBar.progress = hp / maxHp;
        if (hp <= 0)
            healthBar.GameObject.SetActive(false);
    }

    public void EnableHealthBar() => healthBar?.GameObject.SetActive(true);

    /// <summary>Applies damage or healing, including protection, damage multipliers and statistics.</summary>
    public virtual void AddHealth(float delta, DamageType dmgType, BulletController? bc = null)
    {
        if (delta < 0)
        {
            if (IsProtectedFrom(dmgType))
            {
                laserShield?.TakeDamage(-delta, this);
                return;
            }
            float loss = -delta;
            if (dmgType != DamageType.Final)
            {
                if (!boss && !enemyOld && Battle?.mod_Headshot.Check(hp / maxHp) == true)
                {
                    TakeHeadshot();
                    return;
                }
                GameManager.ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.OnHitEnemy, false, this);
                loss = GameManager.ApplyDmgMults(
                    burnedDuration > 0 ? loss * Player.TEMP_BURNED_DMGTAKEN_ENEMY : loss,
                    dmgType,
                    this
                );
            }
            RecordDamage(loss, dmgType);
            delta = -ScaleDamage(loss, dmgType);
        }
        health = hp + delta;
        if (delta < 0 && !canDie && hp <= 0)
            OnRefillHp();
    }

    /// <summary>
    /// Adapts damage to the length of the fight. Bosses and prize carriers have one; without it, hits deal their full
    /// damage.
    /// </summary>
    public BossEndurance? endurance;

    /// <summary>Returns how much of a hit's damage the enemy takes.</summary>
    protected virtual float ScaleDamage(float loss, DamageType dmgType) =>
        (endurance?.ScaleDamage(loss, dmgType, maxHp) ?? loss) * LevelManager.LateDamageFactor;

    /// <summary>
    /// Whether a shield provided by others blocks ordinary shots, which never happens in a boss rush. The enemy's own
    /// shield is <see cref="protectByShield"/>.
    /// </summary>
    public bool IsShieldedByOthers => blocksNormalDamage && Battle is not { bossRush: true };

    bool IsProtectedFrom(DamageType dmgType) =>
        !enableDamage
        || ItemManager.isPause
        || (IsShieldedByOthers && dmgType != DamageType.Pure)
        || (hasLaserShield && Battle is not { bossRush: true });

    /// <summary>Only records the damage; <see cref="AddHealth"/> applies it.</summary>
    public virtual void RecordDamage(float damage, DamageType dmgType)
    {
        damageTaken += damage;
        GameManager.totalDamageDealt += damage;
    }

    public virtual void OnRefillHp() => onRefillHp.Raise();

    /// <summary>
    /// Takes all remaining health, even from an enemy with <see cref="endurance"/>. A resistance or a damage cap may
    /// still save it.
    /// </summary>
    public void TakeHeadshot()
    {
        GameManager.PlayHeadshotEffect(mTransform.Position);
        endurance = null;
        AddHealth(-0.01f - hp, DamageType.Final);
    }

    /// <summary>
    /// Deals fixed damage that ignores shields and invulnerability, and returns the remaining health.
    /// </summary>
    public virtual float TakePureDamage(int damage)
    {
        health = hp - damage;
        if (hp <= 0)
        {
            health = 0;
            CheckDie();
        }
        return hp;
    }

    public virtual void Kill()
    {
        health = 0;
        CheckDie();
    }

    /// <summary>Heals in steps, but never quite to full health.</summary>
    public void GradAddHealth(float amount)
    {
        if (GameObject.Active)
            StartRoutine(Heal(amount / gradHealTicks));
    }

    IEnumerator Heal(float step)
    {
        for (int i = 0; i < gradHealTicks && hp > 0; i++)
        {
            health = Math.Clamp(hp + step, 0, maxHp - 0.1f);
            yield return Wait.Seconds(gradHealTickDur);
        }
    }
}
