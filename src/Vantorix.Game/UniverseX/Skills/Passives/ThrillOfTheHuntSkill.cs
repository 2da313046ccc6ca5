/*
 * Recomputes the damage and evasion bonuses at each new wave and level from the number of boss
 * waves passed, and adds only the difference from what it applied before, as the stats are shared.
 */
namespace Vantorix.Game;

/// <summary>Increases damage and evasion for each boss beaten in the run.</summary>
sealed class ThrillOfTheHuntSkill() : PassiveSkill(UniverseXTypes.PassiveSkillId.ThrillOfTheHunt)
{
    const int MaxBosses = 3;

    float appliedDamageBonus;
    float appliedEvadeBonus;

    protected override void ApplyLevel() => UpdateBonus(Mode.Run.CurrentWave);

    void UpdateBonus(int wave)
    {
        // A boss counts from the wave after its own: wave WavesPerBoss still gives 0, the next one
        // 1.
        int bosses = Math.Clamp((wave - 1) / UniverseXWaves.WavesPerBoss, 0, MaxBosses);
        ApplyBonus(bosses * GetValueAtLevel(6, 7, 8, 9, 10), bosses * GetValueAtLevel(4, 5, 6, 7, 8));
        ShowIcon(bosses);
    }

    void ApplyBonus(float damage, float evade)
    {
        Ship.RunDamageBonusPercent += damage - appliedDamageBonus;
        Ship.RunEvadePercent += evade - appliedEvadeBonus;
        appliedDamageBonus = damage;
        appliedEvadeBonus = evade;
    }

    protected override void SubscribeToEvents() => Mode.Run.OnWaveStarted += UpdateBonus;

    protected override void UnsubscribeFromEvents()
    {
        Mode.Run.OnWaveStarted -= UpdateBonus;
        // Takes back both shares and zeroes the applied values, so a later start begins afresh.
        ApplyBonus(0, 0);
    }
}
