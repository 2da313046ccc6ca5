namespace Vantorix.Game;

/// <summary>A stream of sparks, some of which jump on to other enemies nearby.</summary>
sealed class TaserGunWeapon : WeaponSkill
{
    const float DetectRadius = 2;
    const float LineSeconds = 0.08f;
    const int MaxJumps = 3;

    readonly List<IDamageable> near = [];
    SkillSteps? volley;
    Action? fire;

    protected override int[] Shots => [3, 4, 5, 6, 8];

    protected override void OnLevel()
    {
        volley ??= new SkillSteps();
        volley.Clear();
        volley.Repeat(
            Shots[Data.Level],
            0,
            Data.DamagingInterval,
            fire ??= () => Shoot("UniverseX/Shots/Taser", ShipPosition + new Vector2(0, 0.5f), 0)
        );
    }

    protected override void Activate() => volley!.Run();

    public override void OnHit(SkillShot shot, IDamageable target)
    {
        shot.End();
        Hurt(target, IDamageable.HitImpactType.Laser);
        if (!Utilities.PercentRandom(Chance))
            return;
        TargetDetection.InCircle(shot.Transform.Position, DetectRadius, near, MaxJumps);
        foreach (IDamageable other in near)
        {
            other.StartEffect(AOEDamage.EFFECT.ZAP, 1, Data.Damage);
            ThunderLightning.Between(target.Transform, other.Transform, LineSeconds);
        }
    }

    public override void Stop()
    {
        base.Stop();
        volley?.Stop();
    }
}
