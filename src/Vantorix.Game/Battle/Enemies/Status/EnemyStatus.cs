using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The states that attackers inflict on an enemy: it can be slowed, burned or frozen, have an open weak spot, carry a
/// toxic blast, or take damage over time.
/// </summary>
public sealed class EnemyStatus(Enemy enemy)
{
    /// <summary>Seconds between two steps of damage over time.</summary>
    const float DamageInterval = 0.1f;

    // The effects that show the states.
    const string SlowEffect = "EnemyChilled";
    const string BurnEffect = "EnemyBurned";
    const string WeakSpotEffect = "EnemyWeakSpot";
    const string ToxicBlastEffect = "EnemyToxic";
    const string DamageEffect = "EnemyDamageOverTime";

    public readonly AttachedEffects Effects = new(enemy);

    /// <summary>Seconds until the enemy is no longer slowed; null if it is not.</summary>
    public float? SlowSecondsLeft;

    /// <summary>Seconds until the enemy stops burning; null if it does not burn.</summary>
    public float? BurnSecondsLeft;

    /// <summary>Whether hits do more damage, because a shot has opened a weak spot.</summary>
    public bool HasOpenWeakSpot;
    public bool IsFrozen;

    /// <summary>Whether the ship has infected the enemy with an explosion that goes off when it dies.</summary>
    public bool HasToxicBlast;

    Routine? weakSpotRoutine;
    Routine? damageRoutine;
    float damageSecondsLeft;
    float damagePerStep;

    public float MoveSpeedFactor { get; private set; } = 1;

    internal void OnSpawned()
    {
        RemoveSlow();
        BurnSecondsLeft = null;
        HasOpenWeakSpot = false;
    }

    internal void OnEnable()
    {
        HasToxicBlast = false;
        // The enemy may have been hidden during a slow. With no time left, the next update restores the normal speed.
        SlowSecondsLeft = 0;
    }

    internal void OnDisable()
    {
        IsFrozen = false;
        Effects.DetachAll();
        damageSecondsLeft = 0;
        damagePerStep = 0;
    }

    internal void Update()
    {
        if (TickDown(ref SlowSecondsLeft))
            RemoveSlow();
        if (TickDown(ref BurnSecondsLeft))
            RemoveBurn();
    }

    /// <summary>
    /// Counts down the timer of a state, which is null while the state is not active. Returns true once no time is
    /// left. The caller then has to end the state and set the timer to null.
    /// </summary>
    internal static bool TickDown(ref float? secondsLeft)
    {
        if (secondsLeft > 0)
        {
            secondsLeft -= Time.Delta;
            return false;
        }
        return secondsLeft != null;
    }

    /// <summary>Burns or chills the enemy, as the temperature of a hit demands. Bosses are immune.</summary>
    internal void ApplyTemperature(TemperatureState temperature)
    {
        if (enemy.IsBossOrPart || enemy.Health <= 0)
            return;
        if (temperature == TemperatureState.Burned)
            ApplyBurn(ElementRules.EnemyBurnedSeconds);
        else if (temperature == TemperatureState.Chilled)
            ApplySlow(ElementRules.EnemyChilledSeconds, ElementRules.EnemyChilledSpeedFactor);
    }

    /// <summary>Slows the enemy, and its fire even more. A weaker slow never replaces a stronger one.</summary>
    public void ApplySlow(float duration, float speedFactor)
    {
        const float ExtraFireRateFactor = 0.75f;
        if (SlowSecondsLeft >= duration || IsFrozen || speedFactor > MoveSpeedFactor)
            return;
        SlowSecondsLeft = duration;
        SetMoveSpeedFactor(speedFactor);
        enemy.Guns.SetFireRateFactor(ExtraFireRateFactor * speedFactor);
        Effects.Attach(SlowEffect, duration);
    }

    public void RemoveSlow()
    {
        SlowSecondsLeft = null;
        SetMoveSpeedFactor(1);
        enemy.Guns.SetFireRateFactor(1);
        enemy.Fire.RestoreNormalInterval();
        Effects.Detach(SlowEffect);
    }

    void SetMoveSpeedFactor(float factor)
    {
        MoveSpeedFactor = factor;
        enemy.FormationAttacks?.SetMoveSpeedFactor(factor);
        enemy.Flight?.SetMoveSpeedFactor(factor);
        enemy.BossMove?.SetStatusSpeedFactor(factor);
    }

    /// <summary>Burns the enemy, which then takes more damage from every hit.</summary>
    public void ApplyBurn(float duration)
    {
        if (BurnSecondsLeft >= duration)
            return;
        BurnSecondsLeft = duration;
        Effects.Attach(BurnEffect, duration);
    }

    void RemoveBurn()
    {
        BurnSecondsLeft = null;
        Effects.Detach(BurnEffect);
    }

    /// <summary>Opens a weak spot, so that the enemy takes more damage from every hit.</summary>
    public void OpenWeakSpot(float duration)
    {
        if (!enemy.GameObject.IsActive)
            return;
        weakSpotRoutine?.Stop();
        weakSpotRoutine = enemy.StartRoutine(KeepWeakSpotOpen(duration));
        Effects.Attach(WeakSpotEffect, duration);
    }

    IEnumerator KeepWeakSpotOpen(float duration)
    {
        HasOpenWeakSpot = true;
        Explosions.Play("WeakSpotBurst", enemy.Transform.Position);
        yield return Wait.Seconds(duration);
        HasOpenWeakSpot = false;
    }

    public void ApplyToxicBlast()
    {
        HasToxicBlast = true;
        Effects.Attach(ToxicBlastEffect);
    }

    /// <summary>Applies damage over time. A second dose renews the duration and replaces the strength.</summary>
    public void ApplyDamageOverTime(float totalDamage, float seconds, DamageType damageType)
    {
        if (enemy.Health <= 0 || !enemy.GameObject.IsActive)
            return;
        damagePerStep = totalDamage * DamageInterval / seconds;
        if (damageRoutine is { IsDone: false } && damageSecondsLeft > 0)
        {
            damageSecondsLeft = seconds;
            return;
        }
        Effects.Attach(DamageEffect);
        damageRoutine?.Stop();
        damageRoutine = enemy.StartRoutine(TakeDamageOverTime(seconds, damageType));
    }

    IEnumerator TakeDamageOverTime(float seconds, DamageType damageType)
    {
        const float Tolerance = 0.001f;
        damageSecondsLeft = seconds;
        while (damageSecondsLeft > Tolerance)
        {
            enemy.TakeAreaDamage(damagePerStep, damageType);
            yield return Wait.Seconds(DamageInterval);
            damageSecondsLeft -= DamageInterval;
        }
        Effects.Detach(DamageEffect);
    }

    public void StopDamageOverTime()
    {
        damageRoutine?.Stop();
        damageSecondsLeft = 0;
        damagePerStep = 0;
        Effects.Detach(DamageEffect);
    }
}
