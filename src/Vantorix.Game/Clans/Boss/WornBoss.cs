using System.Collections;

namespace Vantorix.Game;

/// <summary>A boss that others have fought before: what they shot off is missing from the start.</summary>
sealed class WornBoss : Component
{
    readonly List<MGBaseModule> broken = [];
    bool hasEnded;

    /// <summary>The first parts bear the losses first, as in a fight.</summary>
    public void Wear(MGBossController boss, long whole, long left)
    {
        Dictionary<MGBaseModule, (long Whole, long Left)> health = [];
        long lost = Math.Max(0, whole - left);
        foreach (MGBaseModule part in boss.phaseObjects.SelectMany(static phase => phase))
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

    /// <summary>A closed window is a way out like any other: what was done counts.</summary>
    protected override void OnAppQuit()
    {
        if (!hasEnded && GameManager.Instance is { Ended: BattleEnd.None })
            ClanBossFight.End(false);
        hasEnded = true;
    }
}
