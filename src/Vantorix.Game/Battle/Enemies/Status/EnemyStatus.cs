using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The states that attackers inflict on an enemy: it can be slowed, burned, frozen, ruptured, infected with a toxic
/// blast, or take damage over time. The timer of a state is -1 while the enemy is not in it.
/// </summary>
public sealed class EnemyStatus(Enemy enemy)
{
    /// <summary>Seconds between two steps of damage over time.</summary>
    const float DamageInterval = 0.1f;

    const string DamageEffect = "EnemyDoTEffect";

    public readonly AttachedEffects Effects = new(enemy);

    public float SlowSecondsLeft = -1;
    public float BurnSecondsLeft = -1;
    public bool HasOpenWeakSpot;
    public bool IsFrozen;

    /// <summary>Whether the ship has injected an explosion, which goes off when the enemy dies.</summary>
    public bool HasToxicBlast;

    Routine? weakSpotRoutine;
    Routine? damageRoutine;
    float damageSecondsLeft;
    float damagePerStep;

    public float MoveSpeedFactor { get; private set; } = 1;

    internal void OnSpawned()
    {
        BurnSecondsLeft = -1;
        HasOpenWeakSpot = false;
    }

    internal void OnEnable()
    {
        HasToxicBlast = false;
        // Makes the next update set the normal speed.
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
    /// Counts down the timer of a state. Returns true when its time is up. The caller then has to end the state.
    /// </summary>
    internal static bool TickDown(ref float secondsLeft)
    {
        if (secondsLeft > 0)
        {
            secondsLeft -= Time.Delta;
            return false;
        }
        bool isInState = secondsLeft > -1;
        return isInState;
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
        if (duration <= SlowSecondsLeft || IsFrozen || speedFactor > MoveSpeedFactor)
            return;
        SlowSecondsLeft = duration;
        SetMoveSpeedFactor(speedFactor);
        enemy.Guns.SetFireRateFactor(ExtraFireRateFactor * speedFactor);
        Effects.Attach("EnemyChilledEffect", duration);
    }

    public void RemoveSlow()
    {
        SlowSecondsLeft = -1;
        SetMoveSpeedFactor(1);
        enemy.Guns.SetFireRateFactor(1);
        enemy.Fire.RestoreNormalInterval();
        Effects.Detach("EnemyChilledEffect");
    }

    void SetMoveSpeedFactor(float factor)
    {
        MoveSpeedFactor = factor;
        enemy.FormationAttacks?.SetMoveSpeedFactor(factor);
        enemy.Flight?.SetMoveSpeedFactor(factor);
        enemy.BossMove?.SetBuffSpeedFactor(factor);
    }

    /// <summary>Burns the enemy, which then takes more damage from every hit.</summary>
    public void ApplyBurn(float duration)
    {
        if (duration <= BurnSecondsLeft)
            return;
        BurnSecondsLeft = duration;
        Effects.Attach("EnemyBurnedEffect", duration);
    }

    void RemoveBurn()
    {
        BurnSecondsLeft = -1;
        Effects.Detach("EnemyBurnedEffect");
    }

    /// <summary>Ruptures the enemy, which then takes more damage from every hit.</summary>
    public void OpenWeakSpot(float duration)
    {
        if (!enemy.GameObject.IsActive)
            return;
        weakSpotRoutine?.Stop();
        weakSpotRoutine = enemy.StartRoutine(KeepWeakSpotOpen(duration));
        Effects.Attach("EnemyRupturedEffect", duration);
    }

    IEnumerator KeepWeakSpotOpen(float duration)
    {
        HasOpenWeakSpot = true;
        Explosions.Play("FxRupture", enemy.Transform.Position);
        yield return Wait.Seconds(duration);
        HasOpenWeakSpot = false;
    }

    public void ApplyToxicBlast()
    {
        HasToxicBlast = true;
        Effects.Attach("EnemyInjExpEffect");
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
