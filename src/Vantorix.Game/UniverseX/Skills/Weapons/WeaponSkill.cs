namespace Vantorix.Game;

/// <summary>The one weapon that the ship carries through a run. Every weapon card makes it stronger.</summary>
public abstract class WeaponSkill : UniverseXSkill
{
    public sealed override TYPE SkillType => TYPE.WEAPON;

    public override CardData CardData => new(Data, TYPE.WEAPON);

    /// <summary>Shots of a volley, by level.</summary>
    protected abstract int[] Shots { get; }

    protected override float amplifyDamage => Shots[Data.Level];

    /// <summary>What part of its chance an effect has, by level.</summary>
    static readonly float[] Chances = [0.2f, 0.25f, 0.3f, 0.35f, 0.4f];

    protected float Chance => Data.EffectHIT / 100 * Chances[Data.Level];

    public override void Initialize() => SetLevel(1);
}
