namespace Vantorix.Game;

/// <summary>
/// Electric balls that circle the ship, absorb bullets and strike the enemies that fired them. They explode when they
/// touch an enemy.
/// </summary>
sealed class ElectricBallProtectionSkill : ActiveSkill
{
    const float RingRadius = 1.5f;
    const float LineSeconds = 0.08f;

    readonly ShipRing ring = new();
    SkillSteps? life;

    public override int Id => 8;

    protected override void OnLevel()
    {
        life ??= new SkillSteps();
        life.Clear();
        life.At(Data.ExistTime, () => ring.Radius = 0).At(Data.ExistTime + Data.WaitTime, ring.End);
    }

    protected override void Activate()
    {
        ring.End();
        ring.Begin(RingRadius, Data.Speed);
        for (int i = 0; i < SkillLevel + 1; i++)
            ring.Add(Place("UniverseX/Shots/ElectricBall", ShipPosition, size: 1.2f + 0.1f * SkillLevel));
        life!.Run();
    }

    public override void OnBullet(SkillShot shot, IDealDamageable bullet)
    {
        Enemy? source = bullet.Source;
        bullet.Despawn();
        if (!source.IsAlive() || source.hp <= 0 || source.Get<UniverseXImpact>() is not { } impact)
            return;
        if (Utilities.PercentRandom(Data.EffectHIT / 100))
            impact.TakeDamage((int)Data.Damage);
        ThunderLightning.Between(shot.Transform, source.Transform, LineSeconds);
        Play("thunder", 0.4f, 2);
    }

    public override void OnHit(SkillShot shot, IDamageable target)
    {
        ring.Remove(shot);
        shot.End();
        Blast("UniverseX/Blasts/Electric", shot.Transform.Position);
        Play("explosion-small");
    }

    protected override void Update() => ring.Step(Time.Delta);

    public override void Stop()
    {
        base.Stop();
        life?.Stop();
        ring.End();
    }
}
