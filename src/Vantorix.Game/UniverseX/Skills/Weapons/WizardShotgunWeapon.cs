/*
 * Fires a fan whose size depends on the level, with an element drawn separately for each shot.
 * Activate stores the drawn index in the shot's Kind, and OnTargetHit uses it to look up the
 * effect that belongs to the shot's template.
 */
namespace Vantorix.Game;

/// <summary>A fan of shots, each with a random element.</summary>
sealed class WizardShotgunWeapon : WeaponSkill
{
    static readonly (string Template, StatusEffectType Effect)[] Elements =
    [
        ("UniverseX/Shots/WizardFire", StatusEffectType.Burn),
        ("UniverseX/Shots/WizardElectric", StatusEffectType.Zap),
        ("UniverseX/Shots/WizardIce", StatusEffectType.Freeze),
    ];

    /// <summary>By level: horizontal offset and angle of each shot.</summary>
    static readonly (float X, float Angle)[][] Volleys =
    [
        [(0.15f, 0), (-0.15f, 0)],
        [(0, 0), (0, -7), (0, 7)],
        [(0.3f, 0), (-0.3f, 0), (0, -7), (0, 7)],
        [(0, 0), (0, -7), (0, 7), (0, -14), (0, 14)],
        [(0.3f, 0), (-0.3f, 0), (0, -7), (0, 7), (0, -14), (0, 14)],
    ];

    /// <summary>
    /// Twice the number of shots in each row of Volleys, such as 4 for the 2 shots of the first
    /// level.
    /// </summary>
    protected override int[] NominalShotsByLevel => [4, 6, 8, 10, 12];

    protected override void Activate()
    {
        foreach ((float x, float angle) in Volleys[Data.LevelIndex])
        {
            int element = GameRandom.Range(0, Elements.Length);
            Shoot(Elements[element].Template, ShipPosition + new Vector2(x, 1), angle).Kind = element;
        }
    }

    public override void OnTargetHit(SkillShot shot, IDamageable target)
    {
        StatusEffectType effect = Elements[shot.Kind].Effect;
        shot.End();
        Hurt(target, IDamageable.HitImpactType.None);
        // Uses the plain percentage, not EffectChance, so the base class's factors by level don't
        // lower it.
        RollEffect(target, effect, Data.EffectChancePercent / 100, damageFactor: 0.5f);
    }
}
