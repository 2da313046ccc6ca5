using System.Collections;

namespace Vantorix.Game;

/// <summary>Starts the fight with the damage that other players have already done to the boss.</summary>
sealed class PreDamagedBoss : Component
{
    /// <summary>Seconds that the boss would last if it had to face this ship only.</summary>
    const float SoloFightSeconds = 60;

    /// <summary>Shortest time over which to measure the ship's firepower.</summary>
    const float MinMeasureSeconds = 10;

    readonly List<BossPart> brokenParts = [];
    BossController boss = null!;
    float[] phaseSecondLimits = [];
    int currentPhase;
    float phaseSecondsPassed;
    float usualHealth;
    float fightSeconds;

    /// <summary>
    /// Spreads the earlier damage over the parts in the order of a fight. In each phase, the critical part comes last,
    /// because its loss ends the phase.
    /// </summary>
    public void ApplyEarlierDamage(BossController boss, long fullHealth, long healthLeft)
    {
        this.boss = boss;
        // This component ends the phases instead of the boss.
        phaseSecondLimits = boss.PhaseTimeLimits;
        boss.PhaseTimeLimits = [];
        usualHealth = boss.Hp * boss.HealthFactor;
        boss.GetSoloHealth = HealthAgainstOneShip;
        Dictionary<BossPart, (long Full, long Left)> health = [];
        long damageLeft = Math.Max(0, fullHealth - healthLeft);
        IEnumerable<BossPart> parts = boss.PartsByPhase.SelectMany(static phase =>
            phase.OrderBy(static part => part.IsCritical)
        );
        foreach (BossPart part in parts)
        {
            long full = Math.Max(1, (long)(fullHealth * (double)part.HealthShare));
            long damage = Math.Min(full, damageLeft);
            damageLeft -= damage;
            health[part] = (full, full - damage);
            if (damage == full)
                brokenParts.Add(part);
        }
        boss.SetHealthByPart(
            fullHealth,
            [.. boss.ChildParts.Select(part => Math.Max(1, health.GetValueOrDefault(part).Left))]
        );
        foreach ((BossPart part, (long full, _)) in health)
            part.MaxHp = full;
    }

    /// <summary>
    /// Returns the health that the boss would have against this ship only. It grows with the ship's firepower, and is
    /// at least that of the campaign boss.
    /// </summary>
    float HealthAgainstOneShip()
    {
        float damage = boss.ChildParts.Sum(static part => part.DamageTaken);
        float measuredSeconds = Math.Max(MinMeasureSeconds, fightSeconds);
        return Math.Max(usualHealth, SoloFightSeconds * damage / measuredSeconds);
    }

    protected override void Start() => StartRoutine(RemoveBrokenParts());

    IEnumerator RemoveBrokenParts()
    {
        yield return null;
        foreach (BossPart part in brokenParts)
        {
            if (part.IsAlive() && !part.IsDead)
                part.KillOrWeaken(false);
            part.DamageTaken = 0;
        }
    }

    /// <summary>Ends phases after their usual time limits.</summary>
    protected override void Update()
    {
        if (boss.CurrentPhase != currentPhase)
        {
            currentPhase = boss.CurrentPhase;
            phaseSecondsPassed = 0;
        }
        phaseSecondsPassed += Time.Delta;
        fightSeconds += Time.Delta;
        if (phaseSecondLimits.ElementAtOrDefault(currentPhase) is > 0 and var limit && phaseSecondsPassed >= limit)
            StartNextPhase();
    }

    /// <summary>
    /// Starts the next phase without a loss of health: the next parts take over the remaining health of the current
    /// ones, because only damage by players may count.
    /// </summary>
    public void StartNextPhase()
    {
        if (boss.HasFallenApart || boss.IsPlayingDeathAnimation)
            return;
        int current = boss.CurrentPhase;
        if (boss.PartsByPhase.ElementAtOrDefault(current + 1) is not { Count: > 0 } nextParts)
            return;
        float healthLeft = boss.PartsByPhase[current]
            .Where(static part => part is { IsDead: false, Hp: > 0 })
            .Sum(static part => part.Hp);
        boss.Hp += healthLeft;
        boss.StartPhase(current + 1);
        float nextHealth = nextParts.Sum(static part => part.MaxHp);
        foreach (BossPart part in nextParts)
        {
            float addedHealth = healthLeft * part.MaxHp / nextHealth;
            part.Hp += addedHealth;
            part.MaxHp += addedHealth;
        }
    }
}
