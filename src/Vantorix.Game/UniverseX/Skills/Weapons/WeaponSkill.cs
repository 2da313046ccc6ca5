namespace Vantorix.Game;

/// <summary>The weapon that the ship carries through a run. Every weapon card upgrades it.</summary>
public abstract class WeaponSkill : UniverseXSkill
{
    public sealed override TYPE SkillType => TYPE.WEAPON;

    public override CardData CardData => new(Data, TYPE.WEAPON);

    /// <summary>Number of shots in a volley, by level.</summary>
    protected abstract int[] Shots { get; }

    protected override float amplifyDamage => Shots[Data.Level];

    /// <summary>Factor for the chance of status effects, by level.</summary>
    static readonly float[] Chances = [0.2f, 0.25f, 0.3f, 0.35f, 0.4f];

    protected float Chance => Data.EffectHIT / 100 * Chances[Data.Level];

    public override void Initialize() => SetLevel(1);
}
