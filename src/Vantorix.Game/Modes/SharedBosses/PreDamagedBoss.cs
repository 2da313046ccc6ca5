using System.Collections;

namespace Vantorix.Game;

/// <summary>Starts the fight with the damage that other players have already done to the boss.</summary>
sealed class PreDamagedBoss : Component
{
    /// <summary>Seconds that the boss would last if it had to face this ship only.</summary>
    const float SoloFightSeconds = 60;

    /// <summary>Shortest time over which to measure the ship's firepower.</summary>
    const float MinMeasureSeconds = 10;

    readonly List<MGBaseModule> brokenParts = [];
    MGBossController boss = null!;
    float[] seconds = [];
    int phase;
    float passed;
    float usualHealth;
    float fightSeconds;

    /// <summary>
    /// Spreads the earlier damage over the parts in the order of a fight. In each phase, the critical part comes last,
    /// because its loss ends the phase.
    /// </summary>
    public void ApplyEarlierDamage(MGBossController boss, long fullHealth, long healthLeft)
    {
        this.boss = boss;
        // This component ends the phases instead of the boss.
        seconds = boss.phaseDuration;
        boss.phaseDuration = [];
        usualHealth = boss.hp * boss.hpMult;
        boss.soloHealth = HealthAgainstOneShip;
        Dictionary<MGBaseModule, (long Full, long Left)> health = [];
        long damageLeft = Math.Max(0, fullHealth - healthLeft);
        IEnumerable<MGBaseModule> parts = boss.phaseObjects.SelectMany(static phase =>
            phase.OrderBy(static part => part.isCritical)
        );
        foreach (MGBaseModule part in parts)
        {
            long full = Math.Max(1, (long)(fullHealth * (double)part.parentHealthShare));
            long damage = Math.Min(full, damageLeft);
            damageLeft -= damage;
            health[part] = (full, full - damage);
            if (damage == full)
                brokenParts.Add(part);
        }
        boss.Multi_SetBossHP(
            fullHealth,
            [.. boss.childModules.Select(part => Math.Max(1, health.GetValueOrDefault(part).Left))]
        );
        foreach ((MGBaseModule part, (long full, _)) in health)
            part.maxHp = full;
    }

    /// <summary>
    /// Returns the health that the boss would have against this ship only. It grows with the ship's firepower, and is
    /// at least that of the campaign boss.
    /// </summary>
    float HealthAgainstOneShip()
    {
        float damage = boss.childModules.Sum(static part => part.damageTaken);
        float measuredSeconds = Math.Max(MinMeasureSeconds, fightSeconds);
        return Math.Max(usualHealth, SoloFightSeconds * damage / measuredSeconds);
    }

    protected override void Start() => StartRoutine(RemoveBrokenParts());

    IEnumerator RemoveBrokenParts()
    {
        yield return null;
        foreach (MGBaseModule part in brokenParts)
        {
            if (part.IsAlive() && !part.isDead)
                part.Kill(false);
            part.damageTaken = 0;
        }
    }

    /// <summary>Ends phases after their usual time limits.</summary>
    protected override void Update()
    {
        if (boss.currentPhase != phase)
        {
            phase = boss.currentPhase;
            passed = 0;
        }
        passed += Time.Delta;
        fightSeconds += Time.Delta;
        if (seconds.ElementAtOrDefault(phase) is > 0 and var limit && passed >= limit)
            StartNextPhase();
    }

    /// <summary>
    /// Starts the next phase without a loss of health: the next parts take over the remaining health of the current
    /// ones, because only damage by players may count.
    /// </summary>
    public void StartNextPhase()
    {
        if (boss.isBossDestroyed || boss.isPlayingDieAnim)
            return;
        int current = boss.currentPhase;
        if (boss.phaseObjects.ElementAtOrDefault(current + 1) is not { Count: > 0 } nextParts)
            return;
        float healthLeft = boss.phaseObjects[current]
            .Where(static part => part is { isDead: false, hp: > 0 })
            .Sum(static part => part.hp);
        boss.hp += healthLeft;
        boss.ChangePhase(current + 1);
        float nextHealth = nextParts.Sum(static part => part.maxHp);
        foreach (MGBaseModule part in nextParts)
        {
            float addedHealth = healthLeft * part.maxHp / nextHealth;
            part.hp += addedHealth;
            part.maxHp += addedHealth;
        }
    }
}
