namespace Vantorix.Game;

/// <summary>
/// Electric balls that circle the ship, absorb bullets and strike the enemies that fired them. They explode when they
/// touch an enemy.
/// </summary>
sealed class ElectricBallProtectionSkill : ActiveSkill
{
    const float RingRadius = 1.5f;
    const float BoltSeconds = 0.08f;

    readonly ShipRing ring = new();
    SkillSteps? steps;

    public override int Id => 8;

    protected override void ApplyLevel()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        // The ring shrinks towards the ship, and then disappears.
        steps
            .AddStep(Data.Lifetime, () => ring.TargetRadius = 0)
            .AddStep(Data.Lifetime + Data.WaitTime, ring.RemoveShots);
    }

    protected override void Activate()
    {
        ring.RemoveShots();
        ring.StartGrowing(RingRadius, Data.Speed);
        for (int i = 0; i < SkillLevel + 1; i++)
            ring.Add(PlaceShot("UniverseX/Shots/ElectricBall", ShipPosition, size: 1.2f + 0.1f * SkillLevel));
        steps!.Run();
    }

    public override void OnBulletHit(SkillShot shot, IEnemyProjectile bullet)
    {
        Enemy? source = bullet.Source;
        bullet.Despawn();
        if (!source.Exists() || source.Health <= 0 || UniverseXTarget.FindOrAdd(source.GameObject) is not { } target)
            return;
        // There is always a bolt, but it does damage only with the skill's chance.
        if (UniverseXRandom.RollChance(Data.EffectChancePercent / 100))
            target.TakeDamage((int)Data.Damage);
        LightningBolt.ShowBetween(shot.Transform, source.Transform, BoltSeconds);
        PlaySound("thunder", 0.4f, 2);
    }

    public override void OnTargetHit(SkillShot shot, IDamageable target)
    {
        ring.Remove(shot);
        shot.End();
        CauseBlast("UniverseX/Blasts/Electric", shot.Transform.Position);
        PlaySound("explosion-small");
    }

    protected override void Update() => ring.Advance(Time.Delta);

    public override void Stop()
    {
        base.Stop();
        steps?.Stop();
        ring.RemoveShots();
    }
}
