namespace Vantorix.Game;

/// <summary>Bursts of ice bullets, some of which freeze the enemies they hit.</summary>
sealed class FrozenGunWeapon : WeaponSkill
{
    SkillSteps? burst;

    protected override int[] Shots => [4, 6, 8, 10, 12];

    protected override void OnLevel() => (burst ??= new SkillSteps()).Clear();

    protected override void Activate()
    {
        burst!.Clear();
        burst.Repeat(Shots[Data.Level], Data.DamagingInterval, Data.DamagingInterval, fire ??= Fire).Run();
    }

    Action? fire;
    Action<Collider, BulletController>? freeze;

    void Fire()
    {
        BulletController bullet = Bullet(ShipPosition + Vector2.UnitY, Rng.Range(-3, 3));
        Pools.Spawn<MGEffectAttacher>("UniverseX/Effects/FrostTrail", bullet.Transform.Position).target =
            bullet.Transform;
        if (Utilities.PercentRandom(Chance))
            bullet._OnHitContact = freeze ??= Freeze;
    }

    void Freeze(Collider other, BulletController bullet)
    {
        if (other.GameObject.Layer == Layers.Enemy)
            IDamageable.Of(other)?.StartEffect(AOEDamage.EFFECT.FREEZE, Data.EffectTime, Data.Damage);
    }

    public override void Stop()
    {
        base.Stop();
        burst?.Stop();
    }
}
