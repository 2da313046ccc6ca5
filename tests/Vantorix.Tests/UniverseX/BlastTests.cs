/*
 * Tests what explosions, shots and the search for targets do in a UniverseX battle, with a focus
 * on pooled objects. Such an object comes back from Despawn or End to be spawned again, so
 * settings from its first use must not affect the second. Damage is measured as the health that
 * enemies lose while the game runs for a fraction of a second.
 */
namespace Vantorix.Tests;

public class BlastTests : GameTest
{
    /// <summary>
    /// Each explosion deals 90 damage in three strikes within a radius of 3. One target is near, one far, and one
    /// outside.
    /// </summary>
    [Theory]
    [InlineData(Blast.ExplosionPattern.SingleExplosion, 90, 90)]
    [InlineData(Blast.ExplosionPattern.RepeatedExplosions, 90, 90)]
    [InlineData(Blast.ExplosionPattern.GrowingExplosions, 90, 30)]
    [InlineData(Blast.ExplosionPattern.GrowingExplosionsHitOnce, 90, 90)]
    public void Each_explosion_type_deals_its_own_damage_to_near_and_far_targets(
        Blast.ExplosionPattern type,
        float near,
        float far
    )
    {
        TestRun.BeginEmpty();
        // At the height of the blast, with distances of 0.3, 2.5 and 3.6 from it. With
        // GrowingExplosions, the far target loses 30, which is one of three strikes of 30.
        Enemy[] targets = [Place(0.3f), Place(2.5f), Place(3.6f)];
        // The second explosion reuses the object of the first one.
        for (int use = 0; use < 2; use++)
        {
            // Health is filled up again, or the second round would also count the damage of the
            // first.
            Array.ForEach(targets, static enemy => enemy.SetFullHealth(1000));
            Blast blast = Pools.Spawn<Blast>("UniverseX/Blasts/Cannon", new Vector2(0, 2));
            blast.Pattern = type;
            blast.ExplosionCount = 3;
            blast.SecondsToLastExplosion = 0.3f;
            blast.Damage = 90;
            blast.SetRadius(3);
            blast.Trigger();
            Run(0.4f);
            Assert.Equal([near, far, 0], targets.Select(static enemy => 1000 - enemy.Health));
            // Returns the blast to its pool, from which the next round takes it.
            Pools.Despawn(blast.GameObject);
        }
    }

    [Fact]
    public void Shot_of_a_skill_is_like_new_when_it_is_reused()
    {
        TestBattle.Begin(scene: "UniverseX");
        SkillShot shot = Pools.Spawn<SkillShot>("UniverseX/Shots/Tracking", Vector2.Zero);
        // Changes the values that are compared below, so that each would show if it survived the
        // reuse.
        shot.AimTarget = PlayerShip.Instance.Transform;
        shot.CanLeaveScreen = true;
        shot.Transform.LocalScale = new Vector2(3);
        shot.Fly(5);
        shot.End(after: 0.1f);
        // The shot ends after 0.1 seconds and is then back in the pool. Assert.Same confirms that
        // the next spawn returns this very object.
        Run(0.2f);
        Assert.Same(shot, Pools.Spawn<SkillShot>("UniverseX/Shots/Tracking", Vector2.Zero));
        Assert.Equal(
            (null, false, Vector2.One, 0, true),
            (shot.AimTarget, shot.CanLeaveScreen, shot.Transform.LocalScale, shot.Speed, shot.Get<Collider>()!.Enabled)
        );
    }

    [Fact]
    public void Second_explosion_of_a_missile_at_the_highest_level_follows_the_enemy_that_was_hit()
    {
        TestRun.BeginEmpty();
        Enemy enemy = Place(-1.5f);
        TestRun
            .Learn<TrackingMissileSkill>()
            .OnTargetHit(
                Pools.Spawn<SkillShot>("UniverseX/Shots/Tracking", enemy.Transform.Position),
                UniverseXTarget.FindOrAdd(enemy.GameObject)!
            );
        // Health after the hit itself, so a further loss must come from the second explosion. It
        // has to find the enemy 3 units away from where he was hit.
        float left = enemy.Health;
        enemy.Transform.Position += new Vector2(3, 0);
        Run(0.5f);
        Assert.True(enemy.Health < left);
    }

    /// <summary>Bosses have many colliders that are not targets themselves.</summary>
    [Fact]
    public void Colliders_without_health_do_not_use_up_the_limit_of_targets()
    {
        TestBattle.Begin(scene: "UniverseX");
        // As many colliders as the limit allows: if they counted, there might be no place left for
        // the enemy.
        for (int i = 0; i < 3; i++)
            new GameObject("Shield") { Layer = CollisionLayers.Enemy }.Add<CircleCollider>();
        Enemy enemy = Pools.Spawn<Enemy>("Enemies/WaveEnemy", Vector2.Zero);
        World.RunFrame();
        List<IDamageable> found = [];
        TargetDetection.FindInCircle(Vector2.Zero, 1, found, maxCount: 3);
        Assert.Equal([enemy.GameObject], found.Select(static target => target.GameObject));
    }

    static Enemy Place(float aside) => TestBattle.AddEnemy(new Vector2(aside, 2));
}
