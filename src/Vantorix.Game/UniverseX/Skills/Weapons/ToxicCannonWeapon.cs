/*
 * Fires a fixed volley of balls for the current level and decides what each hit does. Activate
 * picks the row of Volleys by Data.LevelIndex and shoots every ball from an offset to the ship.
 * OnTargetHit ends the ball and deals toxic damage, then makes one roll against EffectChance.
 */
namespace Vantorix.Game;

/// <summary>
/// A spread of green balls that may poison enemies. At the highest level, they may burst into poison clouds instead.
/// </summary>
sealed class ToxicCannonWeapon : WeaponSkill
{
    /// <summary>By level: start position and angle of each ball.</summary>
    static readonly (float X, float Y, float Angle)[][] Volleys =
    [
        [(0.4f, 0.8f, 0), (-0.4f, 0.8f, 0), (0, 1, 0)],
        [(0.25f, 0.8f, 0), (-0.25f, 0.8f, 0), (0.4f, 0.8f, -5), (-0.4f, 0.8f, 5)],
        [(0, 1, 0), (0.4f, 0.7f, 0), (-0.4f, 0.7f, 0), (0.8f, 0.4f, 0), (-0.8f, 0.4f, 0)],
        [(0.15f, 0.8f, 0), (-0.15f, 0.8f, 0), (0.45f, 0.7f, 0), (-0.45f, 0.7f, 0), (0.85f, 0.4f, 0), (-0.85f, 0.4f, 0)],
        [
            (0, 1, 0),
            (0.4f, 0.8f, -4),
            (-0.4f, 0.8f, 4),
            (0.8f, 0.4f, -8),
            (-0.8f, 0.4f, 8),
            (0.8f, 0.4f, -12),
            (-0.8f, 0.4f, 12),
        ],
    ];

    const float FadeSeconds = 0.2f;

    /// <summary>
    /// Higher than the ball counts in Volleys, which are 3, 4, 5, 6 and 7. The base class uses the
    /// entry as HitsPerActivation.
    /// </summary>
    protected override int[] NominalShotsByLevel => [4, 5, 6, 7, 10];

    protected override void Activate()
    {
        foreach ((float x, float y, float angle) in Volleys[Data.LevelIndex])
            Shoot("UniverseX/Shots/Toxic", ShipPosition + new Vector2(x, y), angle);
    }

    public override void OnTargetHit(SkillShot shot, IDamageable target)
    {
        shot.Fly(0);
        shot.End(FadeSeconds);
        Hurt(target, IDamageable.HitImpactType.Toxic);
        // Below the highest level the roll can poison this target; at the highest level a blast at
        // the ball's position takes its place.
        if (SkillLevel < MaxLevel)
            RollEffect(target, StatusEffectType.Poison, EffectChance);
        else if (UniverseXRandom.RollChance(EffectChance))
            CauseBlast("UniverseX/Blasts/Poison", shot.Transform.Position, alwaysCausesEffects: true);
    }
}
