/*
 * Each activation schedules a burst of single bullets for the current level, and a roll at the
 * moment of firing decides whether a bullet gets the handler that freezes what it hits.
 */
namespace Vantorix.Game;

/// <summary>Bursts of ice bullets, some of which freeze the enemies they hit.</summary>
sealed class FrozenGunWeapon : WeaponSkill
{
    SkillSteps? steps;
    Action? fire;
    Action<Collider, PlayerBullet>? freeze;

    protected override int[] NominalShotsByLevel => [4, 6, 8, 10, 12];

    protected override void ApplyLevel() => steps ??= new SkillSteps();

    protected override void Activate()
    {
        // Steps left from the previous activation would otherwise fire again along with the new
        // ones.
        steps!.Clear();
        steps
            .AddRepeatedSteps(NominalShotsByLevel[Data.LevelIndex], Data.HitInterval, Data.HitInterval, fire ??= Fire)
            .Run();
    }

    void Fire()
    {
        PlayerBullet bullet = FireBullet(ShipPosition + Vector2.UnitY, GameRandom.Range(-3, 3));
        FollowingEffect trail = Pools.Spawn<FollowingEffect>("UniverseX/Effects/FrostTrail", bullet.Transform.Position);
        trail.Target = bullet.Transform;
        if (UniverseXRandom.RollChance(EffectChance))
            bullet.ColliderHitHandler = freeze ??= Freeze;
    }

    void Freeze(Collider other, PlayerBullet bullet)
    {
        // Hits on other layers freeze nothing. In UniverseXTarget, an enemy that is already frozen
        // keeps its effect, and its time is not extended.
        if (other.GameObject.Layer == CollisionLayers.Enemy)
            IDamageable.FindTarget(other)?.ApplyStatusEffect(StatusEffectType.Freeze, Data.EffectDuration, Data.Damage);
    }

    public override void Stop()
    {
        base.Stop();
        steps?.Stop();
    }
}
