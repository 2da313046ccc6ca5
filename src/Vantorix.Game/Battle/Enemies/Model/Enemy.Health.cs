using System.Collections;

namespace Vantorix.Game;

// How much health an enemy has, and what else than damage changes that.
public partial class Enemy
{
    const int GradualHealSteps = 10;
    const float GradualHealStepSeconds = 0.1f;

    /// <summary>
    /// What the health bar shows at least while the enemy lives. A world boss can fight on for minutes with even less.
    /// </summary>
    const float MinShownHealth = 0.02f;

    public float Health;
    public float MaxHealth;

    /// <summary>Whether the enemy can die. If not, its health refills when it runs out.</summary>
    public bool CanDie = true;
    public ProgressBar? HealthBar;
    public bool ShouldShowHealthBar;
    public bool ShouldHopOnHit = true;

    /// <summary>Maximum health before <see cref="ScaleMaxHealth"/> first changed it; 0 if it never has.</summary>
    float unscaledMaxHealth;

    /// <summary>Health that <see cref="AddMatchHealth"/> has added since the enemy was spawned.</summary>
    float addedMatchHealth;

    /// <summary>Raised when the health of an enemy that cannot die has run out.</summary>
    public Signal HealthRefilled { get; } = new();
    public Signal Killed { get; } = new();

    public float HealthFraction => Health / MaxHealth;

    /// <summary>
    /// Changes the health during a fight. Unlike setting the field, this also updates the health bar, and a part of a
    /// boss passes the change on to the boss.
    /// </summary>
    public void SetHealth(float health)
    {
        Health = ApplyHealthChange(health - Health);
        UpdateHealthBar();
    }

    /// <summary>Returns the health after a change.</summary>
    protected virtual float ApplyHealthChange(float delta) => Health + delta;

    public void UpdateHealthBar()
    {
        if (!HealthBar.Exists() || !HealthBar.GameObject.IsActive)
            return;
        HealthBar.Progress = Health > 0 ? Math.Max(MinShownHealth, Health / MaxHealth) : 0;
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

    /// <summary>In a match, enemies of a strong player have more health.</summary>
    void ApplyMatchHandicap()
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
            SetHealth(Math.Clamp(Health + step, 0, MaxHealth - 0.1f));
            yield return Wait.Seconds(GradualHealStepSeconds);
        }
    }
}
