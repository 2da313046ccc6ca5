using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Starts the fight against a shared boss with the damage that other players have already done. It also ends the phases
/// of the fight in place of the boss, because no health may get lost when the time of a phase is up.
/// </summary>
sealed class PreDamagedBoss : Component
{
    /// <summary>Seconds that the boss would last if it had to face this ship only.</summary>
    const float SoloFightSeconds = 60;

    /// <summary>Shortest time over which to measure the ship's firepower.</summary>
    const float MinMeasureSeconds = 10;

    BossController boss = null!;

    /// <summary>The parts that other players have already destroyed.</summary>
    readonly List<BossPart> brokenParts = [];

    /// <summary>The time limits of the phases. 0 for none.</summary>
    float[] phaseSecondLimits = [];

    int currentPhase;
    float phaseSecondsPassed;
    float fightSeconds;

    /// <summary>The health of the same boss in the campaign.</summary>
    float usualHealth;

    public void ApplyEarlierDamage(BossController boss, long fullHealth, long healthLeft)
    {
        this.boss = boss;
        // This component ends the phases instead of the boss.
        phaseSecondLimits = [.. boss.Phases.Select(static phase => phase.TimeLimit)];
        boss.RemoveTimeLimits();
        usualHealth = boss.Health * boss.HealthFactor;
        boss.GetSoloHealth = CalculateSoloHealth;
        DamageParts(fullHealth, Math.Max(0, fullHealth - healthLeft));
    }

    /// <summary>
    /// Spreads the damage over the parts in the order in which players destroy them. If a boss has lost half of its
    /// health, the parts of its first phases are gone, and one part is damaged.
    /// </summary>
    void DamageParts(long fullHealth, long totalDamage)
    {
        // In each phase, the critical part comes last, because its loss ends the phase.
        IEnumerable<BossPart> partsInOrder = boss.Phases.SelectMany(static phase =>
            phase.Parts.OrderBy(static part => part.IsCritical)
        );
        Dictionary<BossPart, (long Full, long Left)> healthByPart = [];
        long damageLeft = totalDamage;
        foreach (BossPart part in partsInOrder)
        {
            long full = Math.Max(1, (long)(fullHealth * (double)part.HealthShare));
            long damage = Math.Min(full, damageLeft);
            damageLeft -= damage;
            healthByPart[part] = (full, full - damage);
            if (damage == full)
                brokenParts.Add(part);
        }
        // Broken parts keep one point, and are removed when the fight starts.
        SetHealthByPart([.. boss.ChildParts.Select(part => Math.Max(1, healthByPart.GetValueOrDefault(part).Left))]);
        foreach ((BossPart part, (long full, _)) in healthByPart)
            part.MaxHealth = full;
    }

    /// <summary>Sets the health of each part. The boss's health is their sum.</summary>
    void SetHealthByPart(long[] healthByPart)
    {
        boss.Health = healthByPart.Sum();
        // This gives each part its usual share of the sum, so the parts still need their own values.
        boss.DistributeHealth();
        foreach ((BossPart part, long health) in boss.ChildParts.Zip(healthByPart))
        {
            part.SetHealth(health);
            // Only what this player does from now on counts as damage.
            part.DamageTaken = 0;
        }
        // Each change of a part has also changed the boss's health, which was right before.
        boss.Health = boss.MaxHealth;
        boss.IsHealthPreset = true;
    }

    /// <summary>
    /// Returns the health that the boss would have against this ship only. It grows with the ship's firepower, and is
    /// at least that of the campaign boss.
    /// </summary>
    float CalculateSoloHealth()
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
            if (part.Exists() && !part.IsDead)
                part.KillOrWeaken(shouldKeepOneHp: false);
            part.DamageTaken = 0;
        }
    }

    /// <summary>Ends phases after their usual time limits.</summary>
    protected override void Update()
    {
        if (boss.PhaseIndex != currentPhase)
        {
            currentPhase = boss.PhaseIndex;
            phaseSecondsPassed = 0;
        }
        phaseSecondsPassed += Time.Delta;
        fightSeconds += Time.Delta;
        float limit = phaseSecondLimits.ElementAtOrDefault(currentPhase);
        if (limit > 0 && phaseSecondsPassed >= limit)
            StartNextPhase();
    }

    /// <summary>
    /// Starts the next phase. Only damage by players may count, so the remaining health of the current parts goes to
    /// the next ones.
    /// </summary>
    public void StartNextPhase()
    {
        if (boss.IsDying || boss.IsInLastPhase)
            return;
        List<BossPart> nextParts = boss.Phases[boss.PhaseIndex + 1].Parts;
        float healthLeft = boss
            .CurrentPhase.Parts.Where(static part => part is { IsDead: false, Health: > 0 })
            .Sum(static part => part.Health);
        // The new phase destroys the current parts, which takes their health from the boss. So add it before.
        boss.Health += healthLeft;
        boss.StartPhase(boss.PhaseIndex + 1);
        float nextHealth = nextParts.Sum(static part => part.MaxHealth);
        foreach (BossPart part in nextParts)
        {
            float addedHealth = healthLeft * part.MaxHealth / nextHealth;
            part.Health += addedHealth;
            part.MaxHealth += addedHealth;
        }
    }
}
