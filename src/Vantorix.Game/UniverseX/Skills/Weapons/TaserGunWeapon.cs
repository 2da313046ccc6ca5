/*
 * ApplyLevel schedules the sparks, Activate runs them, and OnTargetHit damages the enemy hit, then
 * rolls once for jumps to others around the spark.
 */
namespace Vantorix.Game;

/// <summary>A stream of sparks, some of which jump on to other enemies nearby.</summary>
sealed class TaserGunWeapon : WeaponSkill
{
    const float DetectRadius = 2;
    const float LineSeconds = 0.08f;
    const int MaxJumps = 3;

    readonly List<IDamageable> nearbyTargets = [];
    SkillSteps? steps;
    Action? fire;

    protected override int[] NominalShotsByLevel => [3, 4, 5, 6, 8];

    protected override void ApplyLevel()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        // The first spark leaves at once and the others follow one HitInterval apart: at level 1,
        // after 0, 1 and 2 intervals.
        steps.AddRepeatedSteps(
            NominalShotsByLevel[Data.LevelIndex],
            0,
            Data.HitInterval,
            fire ??= () => Shoot("UniverseX/Shots/Taser", ShipPosition + new Vector2(0, 0.5f), 0)
        );
    }

    protected override void Activate() => steps!.Run();

    public override void OnTargetHit(SkillShot shot, IDamageable target)
    {
        shot.End();
        Hurt(target, IDamageable.HitImpactType.Laser);
        if (!UniverseXRandom.RollChance(EffectChance))
            return;
        TargetDetection.FindInCircle(shot.Transform.Position, DetectRadius, nearbyTargets, MaxJumps);
        foreach (IDamageable other in nearbyTargets)
        {
            // UniverseXTarget strikes with Zap at once and does not keep it, so the second is no
            // real duration. It only has to be above 0, or the effect would be ignored.
            other.ApplyStatusEffect(StatusEffectType.Zap, seconds: 1, Data.Damage);
            LightningBolt.ShowBetween(target.Transform, other.Transform, LineSeconds);
        }
    }

    public override void Stop()
    {
        base.Stop();
        steps?.Stop();
    }
}
