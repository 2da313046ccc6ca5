namespace Vantorix.Game;

/// <summary>Increases damage and evasion for each boss beaten in the run.</summary>
sealed class ThrillOfTheHuntSkill() : PassiveSkill(CONSTANTS.PASSIVE_SKILL.THRILL_OF_THE_HUNT)
{
    const int MaxBosses = 3;

    float damage;
    float evade;

    protected override void OnLevel() => Count(Mode.CurrentWave);

    void Count(int wave)
    {
        int bosses = Math.Clamp((wave - 1) / LevelPathSO.WavesPerBoss, 0, MaxBosses);
        ApplyBonus(bosses * ByLevel(6, 7, 8, 9, 10), bosses * ByLevel(4, 5, 6, 7, 8));
        Show(bosses);
    }

    void ApplyBonus(float damage, float evade)
    {
        Ship.BonusDamage += damage - this.damage;
        Ship.BonusEvade += evade - this.evade;
        this.damage = damage;
        this.evade = evade;
    }

    protected override void Follow() => Mode.OnStartWave += Count;

    protected override void Unfollow()
    {
        Mode.OnStartWave -= Count;
        ApplyBonus(0, 0);
    }
}
