using System.Collections;

namespace Vantorix.Game;

// Its health, and the one road of all changes to it.
public partial class Enemy
{
    const int gradHealTicks = 10;
    const float gradHealTickDur = 0.1f;

    public float hp, maxHp;

    /// <summary>Max health before it was first scaled.</summary>
    public float oriMaxHP;

    /// <summary>When not, an empty health bar fills up again.</summary>
    public bool canDie = true;
    public bool enableDamage = true;

    /// <summary>Only pure damage hurts.</summary>
    public bool blocksNormalDamage;
    public bool hasLaserShield;

    /// <summary>Worn down by what its bearer does not feel.</summary>
    public LaserShield? laserShield;
    public float relativeDpsResist;

    /// <summary>Health it can lose in half a second; 0 for no cap.</summary>
    public float maxDmgTakenHalfSec;
    public bool useHalfSecLoop;
    public float dmgTakenInHalfSec, damageTaken;
    public MGProgressBar? healthBar;
    public bool autoTurnOnHPBar;

    public Signal onRefillHp { get; } = new();
    public Signal onKilled { get; } = new();

    float _hpDelta;

    public float hpPercent => hp / maxHp;

    /// <summary>Of this, bombs and other weapons take their share.</summary>
    protected virtual float HealthForOne => maxHp;

    /// <summary>Writing applies its own resistance or cap to a loss.</summary>
    public float health
    {
        get => hp;
        set
        {
            if (value < hp)
                value = hp - (_hpDelta = LossOf(hp - value));
            float next = OnHpChanged(value - hp);
            if (next < hp)
                dmgTakenInHalfSec += _hpDelta;
            hp = next;
            UpdateHealthBar();
        }
    }

    /// <summary>Under a cap the resistance has no effect.</summary>
    protected float LossOf(float loss)
    {
        if (maxDmgTakenHalfSec > 0)
            return Math.Clamp(loss, 0, Math.Max(0, maxDmgTakenHalfSec - dmgTakenInHalfSec));
        if (relativeDpsResist == 0 || TheShip.Kind < 0)
            return loss;
        return loss / (Player.relativeDpsSingle[TheShip.Kind] * relativeDpsResist + 1);
    }

    /// <summary>Says what health a change leaves.</summary>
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

    /// <summary>Damage and healing: what protects the enemy, what makes its losses greater, and the count of them.</summary>
    public virtual void AddHealth(float delta, DamageType dmgType, BulletController? bc = null)
    {
        if (delta < 0)
        {
            if (IsProtectedFrom(dmgType))
            {
                laserShield?.Take(-delta, this);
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
                loss = GameManager.ApplyDmgMults(burnedDuration > 0 ? loss * Player.TEMP_BURNED_DMGTAKEN_ENEMY : loss, dmgType, this);
            }
            CountDamage(loss, dmgType);
            delta = -Bear(loss, dmgType);
        }
        health = hp + delta;
        if (delta < 0 && !canDie && hp <= 0)
            OnRefillHp();
    }

    /// <summary>A boss has one, of one piece or of several, and so has who brings a prize; without it every hit takes what it says.</summary>
    public BossEndurance? endurance;

    /// <summary>How much of a hit it feels.</summary>
    protected virtual float Bear(float loss, DamageType dmgType) => (endurance?.Bear(loss, dmgType, maxHp) ?? loss) * LevelManager.Weariness;

    /// <summary>Under a shield that others feed: ordinary shots are wasted on it. In a boss rush none holds. One of its own is <see cref="protectByShield"/>.</summary>
    public bool IsCovered => blocksNormalDamage && Battle is not { bossRush: true };

    bool IsProtectedFrom(DamageType dmgType) =>
        !enableDamage || ItemManager.isPause || (IsCovered && dmgType != DamageType.Pure) || (hasLaserShield && Battle is not { bossRush: true });

    /// <summary>Only counts: <see cref="AddHealth"/> hurts.</summary>
    public virtual void CountDamage(float damage, DamageType dmgType)
    {
        damageTaken += damage;
        GameManager.totalDamageDealt += damage;
    }

    public virtual void OnRefillHp() => onRefillHp.Raise();

    /// <summary>Whatever it has left, also of who bears fire. A resistance or a cap may still save it.</summary>
    public void TakeHeadshot()
    {
        GameManager.PlayHeadshotEffect(mTransform.Position);
        endurance = null;
        AddHealth(-0.01f - hp, DamageType.Final);
    }

    /// <summary>Fixed damage, past all protections; returns the health left.</summary>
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

    /// <summary>Heals in steps, and never quite to the full.</summary>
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
