namespace Vantorix.Game;

/// <summary>The weapon that the ship carries through a run. Every weapon card upgrades it.</summary>
public abstract class WeaponSkill : UniverseXSkill
{
    /// <summary>Factor for the chance of status effects, by level.</summary>
    static readonly float[] EffectChanceFactors = [0.2f, 0.25f, 0.3f, 0.35f, 0.4f];

    public sealed override SkillCategory Category => SkillCategory.Weapon;

    public override CardData CardData => new(Data, SkillCategory.Weapon);

    /// <summary>
    /// Number of shots in a volley, by level. For some weapons, it is only a rough number of hits. It decides how much
    /// damage the weapon adds to the super laser (<see cref="SuperLaserSkill"/>).
    /// </summary>
    protected abstract int[] NominalShotsByLevel { get; }

    protected override float HitsPerActivation => NominalShotsByLevel[Data.LevelIndex];

    protected float EffectChance => Data.EffectChancePercent / 100 * EffectChanceFactors[Data.LevelIndex];

    public override void Initialize() => SetLevel(1);
}
