using System.Collections;

namespace Vantorix.Game;

/// <summary>Starts the fight with the damage that other players have already done to the boss.</summary>
sealed class PreDamagedBoss : Component
{
    /// <summary>
    /// Seconds that the boss would last if it had to face this ship only, and shortest time over which to measure the
    /// ship's firepower.
    /// </summary>
    const float SoloFightSeconds = 60;
    const float MinMeasureSeconds = 10;

    readonly List<MGBaseModule> broken = [];
    MGBossController boss = null!;
    float[] seconds = [];
    int phase;
    float passed,
        usualHealth,
        fightSeconds;

    /// <summary>
    /// Spreads the earlier damage over the parts in the order of a fight. In each phase, the critical part comes last,
    /// because its loss ends the phase.
    /// </summary>
    public void ApplyEarlierDamage(MGBossController boss, long whole, long left)
    {
        (this.boss, seconds, boss.phaseDuration) = (boss, boss.phaseDuration, []);
        (usualHealth, boss.soloHealth) = (boss.hp * boss.hpMult, HealthAgainstOneShip);
        Dictionary<MGBaseModule, (long Whole, long Left)> health = [];
        long lost = Math.Max(0, whole - left);
        foreach (
            MGBaseModule part in boss.phaseObjects.SelectMany(static phase =>
                phase.OrderBy(static part => part.isCritical)
            )
        )
        {
            long own = Math.Max(1, (long)(whole * (double)part.parentHealthShare));
            long gone = Math.Min(own, lost);
            lost -= gone;
            health[part] = (own, own - gone);
            if (gone == own)
                broken.Add(part);
        }
        boss.Multi_SetBossHP(
            whole,
            [.. boss.childModules.Select(part => Math.Max(1, health.GetValueOrDefault(part).Left))]
        );
        foreach ((MGBaseModule part, (long full, _)) in health)
            part.maxHp = full;
    }

    /// <summary>
    /// Returns the health that the boss would have against this ship only. It grows with the ship's firepower, and is
    /// at least that of the campaign boss.
    /// </summary>
    float HealthAgainstOneShip() =>
        Math.Max(
            usualHealth,
            SoloFightSeconds
                * boss.childModules.Sum(static part => part.damageTaken)
                / Math.Max(MinMeasureSeconds, fightSeconds)
        );

    protected override void Start() => StartRoutine(RemoveBrokenParts());

    IEnumerator RemoveBrokenParts()
    {
        yield return null;
        foreach (MGBaseModule part in broken)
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
    /// Starts the next phase without a loss of health: it takes over what the current one has left, because only damage
    /// by players may count.
    /// </summary>
    public void StartNextPhase()
    {
        int now = boss.currentPhase;
        if (
            boss.phaseObjects.ElementAtOrDefault(now + 1) is not { Count: > 0 } next
            || boss.isBossDestroyed
            || boss.isPlayingDieAnim
        )
            return;
        float left = boss.phaseObjects[now]
            .Where(static part => part is { isDead: false, hp: > 0 })
            .Sum(static part => part.hp);
        boss.hp += left;
        boss.ChangePhase(now + 1);
        float whole = next.Sum(static part => part.maxHp);
        foreach (MGBaseModule part in next)
        {
            float more = left * part.maxHp / whole;
            (part.hp, part.maxHp) = (part.hp + more, part.maxHp + more);
        }
    }
}
