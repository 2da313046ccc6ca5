/*
 * Checks that objects from the pools behave like new ones, and that a hit works even though it
 * sends the bullet back to its pool. Fire sets up each bullet in the same way, and Values turns
 * its state into a dictionary, so that two lives of one bullet can be compared entry by entry.
 * Reflection finds the fields to compare: a new public field of a primitive or enum type is
 * included unless FieldsOfTemplates names it. The tests rely on the pool handing out the object
 * that was despawned before, and two of them assert this with Assert.Same.
 */
using System.Numerics;
using System.Reflection;

namespace Vantorix.Tests;

public class PooledBulletTests : GameTest
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test, so each test gets its own idle
    /// ship.
    /// </summary>
    readonly TestShip ship;

    public PooledBulletTests() => ship = TestShip.CreateIdle();

    static PlayerBullet Fire()
    {
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("PlayerBullet", new Vector2(0, -3));
        bullet.Initialise(BulletHitShape.Spark, 10, 5);
        bullet.SetSprite(Sprite.Load("bullets/orb-1"));
        return bullet;
    }

    /// <summary>Only templates set these, or each shot that uses them.</summary>
    static readonly string[] FieldsOfTemplates =
    [
        nameof(PlayerBullet.BurningZoneDamagePerSecond),
        nameof(PlayerBullet.CanGlow),
        nameof(PlayerBullet.CanTakeShipTemperature),
        nameof(PlayerBullet.CustomImpactType),
        nameof(PlayerBullet.DespawnDelay),
        nameof(PlayerBullet.HitLayers),
        nameof(PlayerBullet.IsCustomImpactOneShot),
        nameof(PlayerBullet.ShouldDetectHitsByContact),
        nameof(PlayerBullet.ShouldHideAtEnd),
        nameof(PlayerBullet.ShouldShowImpactOnShields),
        nameof(PlayerBullet.ShouldStopAtEnd),
    ];

    /// <summary>The numbers and switches that a weapon may change for a single shot.</summary>
    static readonly FieldInfo[] ShotFields = Array.FindAll(
        typeof(PlayerBullet).GetFields(BindingFlags.Public | BindingFlags.Instance),
        static field =>
            (field.FieldType.IsPrimitive || field.FieldType.IsEnum) && !FieldsOfTemplates.Contains(field.Name)
    );

    /// <summary>
    /// Returns a value that differs from the given one, such as false for true or 11 for 10. Enums
    /// reach the last arm and go through their number, so the result may have no named member.
    /// Enum.ToObject accepts only enum types, so a field of another primitive type, such as long,
    /// needs an arm of its own.
    /// </summary>
    static object Change(object value) =>
        value switch
        {
            bool isOn => !isOn,
            float number => number + 1,
            int number => number + 1,
            _ => Enum.ToObject(value.GetType(), Convert.ToInt32(value) + 1),
        };

    /// <summary>Returns everything that a weapon may change, and everything that is visible of the bullet.</summary>
    static Dictionary<string, object?> Values(PlayerBullet bullet)
    {
        // GetValue boxes a copy of each number or switch, so the result stays as it was when the
        // bullet changes later.
        Dictionary<string, object?> values = ShotFields.ToDictionary(
            static field => field.Name,
            field => field.GetValue(bullet)
        );
        SpriteRenderer picture = bullet.GetInChildren<SpriteRenderer>(inactive: true)!;
        values["picture"] = (picture.Enabled, picture.Sprite, picture.Color);
        values["size"] = bullet.Transform.LocalScale;
        values["turn"] = bullet.Transform.LocalRotation;
        values["listeners"] = bullet.TargetHit.Count;
        values["callback"] = bullet.NextHitCallback;
        values["effects"] = (bullet.ExtraHitExplosion, bullet.BurningZoneTemplate);
        return values;
    }

    /// <summary>The bullet returns to its pool with the hit.</summary>
    [Fact]
    public void Bullet_that_ends_at_an_enemy_can_freeze_it()
    {
        Enemy enemy = TestBattle.AddEnemy(new Vector2(0, 1));
        Run(0.1f);
        PlayerBullet bullet = Fire();
        bullet.FreezeSeconds = 2;
        // The hit is delivered by hand and no frame runs before the check, so the freeze has to
        // come from this call, although the same call deactivates the bullet.
        enemy.Hits.TakeShot(bullet);
        Assert.Equal((false, true), (bullet.GameObject.IsActive, enemy.Status.IsFrozen));
    }

    [Fact]
    public void Shot_that_may_hit_each_target_once_does_no_more_damage_to_it()
    {
        Enemy enemy = TestBattle.AddEnemy(new Vector2(0, 1));
        Run(0.1f);
        PlayerBullet bullet = Fire();
        // With several hits left, the bullet outlives the first one, so only its memory of the
        // target can stop the second.
        bullet.HitsLeft = 5;
        bullet.CanHitTargetAgain = false;
        enemy.Hits.TakeShot(bullet);
        enemy.Hits.TakeShot(bullet);
        Assert.Equal(1000 - bullet.Damage, enemy.Health);

        // While the shot still flies, the pool may reuse the object of a dead enemy for the next one.
        Pools.Despawn(enemy.GameObject);
        // It is the same object again, so a bullet that remembered its targets only by reference
        // would refuse the next hit.
        Assert.Same(enemy, Pools.Spawn<Enemy>("Enemies/WaveEnemy", new Vector2(0, 1)));
        enemy.SetFullHealth(1000);
        enemy.Hits.TakeShot(bullet);
        Assert.Equal(1000 - bullet.Damage, enemy.Health);
    }

    [Fact]
    public void Burning_ground_from_the_pool_burns_as_long_and_as_hot_as_new_ground()
    {
        float[] damages = new float[2];
        for (int life = 0; life < 2; life++)
        {
            BurningZone ground = Pools.Spawn<BurningZone>("BurningZone", new Vector2(0, 3));
            // Read before it is overwritten: if the 99 of the first life survived in the pool, the
            // second life would report it here.
            float usualDamage = ground.DamagePerSecond;
            ground.DamagePerSecond = 99;
            // Checks 0.2 seconds before the end of the burning and 0.2 seconds after it, which
            // leaves room for the length of a frame.
            Run(ground.BurnSeconds - 0.2f);
            Assert.True(ground.IsBurning);
            Run(0.4f);
            Assert.False(ground.IsBurning);
            // The fade has already begun, so its full length is enough to end it. The object must
            // be inactive by then for the second round to get it from the pool.
            Run(ground.FadeOutSeconds);
            Assert.False(ground.GameObject.IsActive);
            damages[life] = usualDamage;
        }
        Assert.Equal(damages[0], damages[1]);
    }

    [Fact]
    public void Bullet_from_the_pool_behaves_like_a_new_one()
    {
        PlayerBullet bullet = Fire();
        Dictionary<string, object?> fresh = Values(bullet);

        foreach (FieldInfo field in ShotFields)
            field.SetValue(bullet, Change(field.GetValue(bullet)!));
        // Gives the bullet a target to remember. The next life has to hit the same ship, although
        // it may not hit a target again.
        bullet.TryHit(ship.Controller.GameObject);
        bullet.TargetHit.Add(static _ => Assert.Fail("A listener from the previous use of the bullet was called"));
        bullet.NextHitCallback = static (_, _) =>
            Assert.Fail("A callback from the previous use of the bullet was called");
        bullet.Transform.LocalScale = new Vector2(3);
        // Takes 0.33 seconds, but the bullet ends after 0.2, so the animation is still unfinished
        // when the bullet returns to the pool.
        bullet.AnimateAlphaAndScale(1, 1, 0, 1, 0.33f);
        bullet.HitAfterDelay(0.1f);
        Run(0.2f);
        bullet.ExtraHitExplosion = bullet.BurningZoneTemplate = "Explosion";
        // This hit is still pending when the bullet ends. If it were not cancelled, it would
        // strike the next life after 0.1 seconds, before the check that the bullet is still
        // active.
        bullet.HitAfterDelay(0.1f);
        bullet.EndAtOnce();
        Assert.False(bullet.GameObject.IsActive);

        PlayerBullet next = Fire();
        Assert.Same(bullet, next);
        // Pairs are compared by name and value, so any entry that remains is a leftover of the
        // first life.
        Assert.Empty(Values(next).Except(fresh));
        next.CanHitTargetAgain = false;
        Assert.True(next.TryHit(ship.Controller.GameObject));
        Run(0.2f);
        Assert.True(next.GameObject.IsActive);
        // The new life has used its hit, so it ends here. Additional hits left over from the
        // changed fields would keep it active.
        next.SurviveHitOrEnd();
        Assert.False(next.GameObject.IsActive);
    }
}
