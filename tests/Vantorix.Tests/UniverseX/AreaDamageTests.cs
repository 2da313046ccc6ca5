/*
 * Tests blasts and the search for targets in a running UniverseX battle. The blast tests first
 * remove the ship's skills and let the battle run for 1.5 seconds, so that no other weapon spoils
 * the measured damage. They then place enemies with 1000 health and read the damage from what is
 * left.
 */
namespace Vantorix.Tests;

public class AreaDamageTests
{
    /// <summary>Damage 90 in three strikes within a radius of 3, on somebody near and somebody far.</summary>
    [Theory]
    [InlineData(AOEDamage.TYPE.SINGLE_EXPLODE, 90, 90)]
    [InlineData(AOEDamage.TYPE.MULTIPLE_EXPLODE, 90, 90)]
    [InlineData(AOEDamage.TYPE.INCREASE_MULTIPLE_EXPLODE, 90, 30)]
    [InlineData(AOEDamage.TYPE.INCREASE_SINGLE_EXPLODE, 90, 90)]
    public void Each_kind_of_blast_hurts_in_its_own_way(AOEDamage.TYPE type, float near, float far)
    {
        TestBattle.Begin(scene: "UniverseX");
        UniverseXCallSkill.Instance!.RemoveAllSkills();
        TestShip.Run(1.5f);
        // The blast is at the same height, so these are the distances 0.3, 2.5 and 3.6 from its
        // centre; the last is beyond the radius of 3.
        Enemy[] targets = [Place(0.3f), Place(2.5f), Place(3.6f)];
        AOEDamage blast = Pools.Spawn<AOEDamage>("UniverseX/Blasts/Cannon", new Vector2(0, 2));
        (blast.type, blast.numOfExplode, blast.timeExplode, blast.Damage) = (type, 3, 0.3f, 90);
        blast.Reach(3);
        blast.Trigger();
        // Longer than the 0.3 seconds of the strikes, so the last one has happened.
        TestShip.Run(0.4f);
        Assert.Equal([near, far, 0], targets.Select(static enemy => 1000 - enemy.hp));
    }

    [Fact]
    public void Who_flies_on_from_a_masters_missile_explodes_where_he_is_then()
    {
        TestBattle.Begin(scene: "UniverseX");
        UniverseXCallSkill host = UniverseXCallSkill.Instance!;
        host.RemoveAllSkills();
        TestShip.Run(1.5f);
        Enemy enemy = Place(-1.5f);
        UniverseXSkill missiles = host.activeSkills.Find(static skill => skill is TrackingMissileSkill)!;
        missiles.SetLevel(UniverseXSkill.MAX_LEVEL);
        missiles.OnHit(Pools.Spawn<SkillShot>("UniverseX/Shots/Tracking", enemy.mTransform.Position), enemy.Get<UniverseXImpact>()!);
        // Read after the hit, so that only the later explosion counts. The enemy then moves from
        // -1.5 to 1.5, away from the place of the hit.
        float left = enemy.hp;
        enemy.mTransform.Position += new Vector2(3, 0);
        TestShip.Run(0.5f);
        // Others of the wave may explode beside him.
        Assert.True(enemy.hp < left);
    }

    /// <summary>A boss has many shapes that only he knows.</summary>
    [Fact]
    public void What_cannot_be_hurt_takes_no_targets_place()
    {
        TestBattle.Begin(scene: "UniverseX");
        // Three bare colliders could fill all three places if the limit counted them before
        // looking for something that can be hurt.
        for (int i = 0; i < 3; i++)
            new GameObject("Shield") { Layer = Layers.Enemy }.Add<CircleCollider>();
        Enemy enemy = Pools.Spawn<Enemy>("EnemyNew", Vector2.Zero);
        World.Tick();
        List<IDamageable> found = [];
        TargetDetection.InCircle(Vector2.Zero, 1, found, most: 3);
        Assert.Equal([enemy.GameObject], found.Select(static target => target.GameObject));
    }

    static Enemy Place(float aside)
    {
        Enemy enemy = Pools.Spawn<Enemy>("EnemyNew", new Vector2(aside, 2));
        enemy.SetHp(1000);
        return enemy;
    }
}
