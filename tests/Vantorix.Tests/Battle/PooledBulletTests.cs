using System.Numerics;
using System.Reflection;

namespace Vantorix.Tests;

public class PooledBulletTests
{
    readonly TestShip ship = new();

    public PooledBulletTests()
    {
        GameStart.Register();
        ship.Controller.Enabled = false;
    }

    static BulletController Fire()
    {
        BulletController bullet = Pools.Spawn<BulletController>("BullPlayer", new Vector2(0, -3));
        bullet.setBull(BulletBox.Spark, 10, 5);
        bullet.SetSprite(Sprite.Load("bullets/orb-1"));
        return bullet;
    }

    /// <summary>Returns all primitive fields of the bullet and everything that is visible of it.</summary>
    static Dictionary<string, object?> Values(BulletController bullet)
    {
        Dictionary<string, object?> values = [];
        foreach (FieldInfo field in bullet.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            if (field.FieldType.IsPrimitive || field.FieldType.IsEnum)
                values[field.Name] = field.GetValue(bullet);
        }
        SpriteRenderer picture = bullet.GetInChildren<SpriteRenderer>(inactive: true)!;
        values["picture"] = (picture.Enabled, picture.Sprite, picture.Color);
        values["size"] = bullet.Transform.LocalScale;
        values["turn"] = bullet.Transform.LocalRotation;
        values["listeners"] = bullet.onHitTarget.Count;
        values["hits"] = bullet.hitTargets.Count;
        values["callback"] = bullet.tempImpactCallback;
        values.Remove(nameof(bullet.randomY10));
        return values;
    }

    [Fact]
    public void Bullet_from_the_pool_behaves_like_a_new_one()
    {
        BulletController bullet = Fire();
        Dictionary<string, object?> fresh = Values(bullet);

        bullet.hitsBeforeDes = 3;
        bullet.critChance =
            bullet.headShotChance =
            bullet.stunDuration =
            bullet.frozenDur =
            bullet.shieldPiercingChance =
                1;
        bullet.bossMult = bullet.critDmgMult = bullet.expDmgMult = 7;
        bullet.canDestroyEBulls = true;
        bullet.tempState = TemperatureState.burned;
        bullet.hitTargets.Add(ship.Controller.GameObject);
        bullet.onHitTarget.Add(static _ => Assert.Fail("A listener from the previous use of the bullet was called"));
        bullet.tempImpactCallback = static (_, _) =>
            Assert.Fail("A callback from the previous use of the bullet was called");
        bullet.Transform.LocalScale = new Vector2(3);
        bullet.PlayScaleFade(1, 1, 0, 1, 0.33f);
        bullet.DelayDestroy(0.1f);
        TestShip.Run(0.2f);
        bullet.Destroy2(true);
        Assert.False(bullet.GameObject.Active);

        BulletController next = Fire();
        Assert.Same(bullet, next);
        Assert.Empty(Values(next).Except(fresh));
        TestShip.Run(0.2f);
        Assert.True(next.GameObject.Active);
        next.Destroy();
        Assert.False(next.GameObject.Active);
    }
}
