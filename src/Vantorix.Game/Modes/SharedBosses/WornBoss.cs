using System.Collections;

namespace Vantorix.Game;

/// <summary>A boss that others have fought before: what they shot off is missing from the start.</summary>
sealed class WornBoss : Component
{
    /// <summary>How long a fight against one ship lasts, and how much of one tells how strong its fire is.</summary>
    const float FightOfOne = 60, Telling = 10;

    readonly List<MGBaseModule> broken = [];
    MGBossController boss = null!;
    float[] seconds = [];
    int phase;
    float passed, usual, fought;

    /// <summary>The first parts bear the losses first, as in a fight, and last of its phase the one without which he falls.</summary>
    public void Wear(MGBossController boss, long whole, long left)
    {
        (this.boss, seconds, boss.phaseDuration) = (boss, boss.phaseDuration, []);
        (usual, boss.healthForOne) = (boss.hp * boss.hpMult, HealthForOne);
        Dictionary<MGBaseModule, (long Whole, long Left)> health = [];
        long lost = Math.Max(0, whole - left);
        foreach (MGBaseModule part in boss.phaseObjects.SelectMany(static phase => phase.OrderBy(static part => part.isCritical)))
        {
            long own = Math.Max(1, (long)(whole * (double)part.parentHealthShare)), gone = Math.Min(own, lost);
            lost -= gone;
            health[part] = (own, own - gone);
            if (gone == own)
                broken.Add(part);
        }
        boss.Multi_SetBossHP(whole, [.. boss.childModules.Select(part => Math.Max(1, health.GetValueOrDefault(part).Left))]);
        foreach ((MGBaseModule part, (long full, _)) in health)
            part.maxHp = full;
    }

    /// <summary>At least that of the campaign's boss with his body. The stronger the ship's fire, the more.</summary>
    float HealthForOne() => Math.Max(usual, FightOfOne * boss.childModules.Sum(static part => part.damageTaken) / Math.Max(Telling, fought));

    protected override void Start() => StartRoutine(BreakOff());

    IEnumerator BreakOff()
    {
        yield return null;
        foreach (MGBaseModule part in broken)
        {
            if (part.IsAlive() && !part.isDead)
                part.Kill(false);
            part.damageTaken = 0;
        }
    }

    /// <summary>He goes on by the clock, as ever.</summary>
    protected override void Update()
    {
        if (boss.currentPhase != phase)
            (phase, passed) = (boss.currentPhase, 0);
        passed += Time.Delta;
        fought += Time.Delta;
        if (seconds.ElementAtOrDefault(phase) is > 0 and var limit && passed >= limit)
            GoOn();
    }

    /// <summary>To his next phase, without a loss: only what was shot off is off for the clan.</summary>
    public void GoOn()
    {
        int now = boss.currentPhase;
        if (boss.phaseObjects.ElementAtOrDefault(now + 1) is not { Count: > 0 } next || boss.isBossDestroyed || boss.isPlayingDieAnim)
            return;
        float left = boss.phaseObjects[now].Where(static part => part is { isDead: false, hp: > 0 }).Sum(static part => part.hp);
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
