/*
 * Checks that temporary effects on an enemy, such as an EMP, a freeze, a slowdown or a shield,
 * work while they last and leave nothing behind. A test lets the enemy settle, applies the effect,
 * and then lets time run to just before or well past its end. Firing is measured through
 * PatternField, which is cleared at the start of a measured span so that older bullets are not
 * counted. The lengths of the runs therefore depend on the durations of the effects and must be
 * changed together with them.
 */
namespace Vantorix.Tests;

public class EnemyStatusTests : GameTest
{
    readonly TestShip ship;

    public EnemyStatusTests() => ship = TestShip.CreateIdle(new Vector2(3, -6));

    /// <summary>Some guns fire in a rhythm, others are fired by an animation or by the enemy itself.</summary>
    [Theory]
    [InlineData("Bosses/MiniTwoGuns")]
    [InlineData("Bosses/MiniGolem")]
    [InlineData("Hell/Turret")]
    [InlineData("Enemies/Terra", "Guns/Void")]
    public void EMP_silences_every_kind_of_gun_until_it_is_over(string template, string addOn = "")
    {
        // The enemy is searched for among the children too, since it need not be on the root
        // object of the template.
        Enemy enemy = Pools.Spawn(template, new Vector2(0, 3)).GetInChildren<Enemy>()!;
        if (addOn != "")
            PlanetEnemyAddOn.Attach(enemy, addOn).GetInChildren<BaseShot>()!.BulletTemplate = "orb";
        Run(8);
        // The gun must have fired before the EMP; a gun that never fires would pass the check for
        // silence.
        Assert.NotEqual(0, PatternField.Count);
        enemy.Guns.ApplyEmp(10);
        // Attacks that began before the EMP may finish.
        Run(2);
        PatternField.Clear();
        // The silent span reaches from 2 to 9 seconds after the start of the ten-second EMP. The
        // next 8 seconds go on to 17, which leaves the gun 7 seconds to fire again.
        Run(7);
        Assert.Equal(0, PatternField.Count);
        Run(8);
        Assert.NotEqual(0, PatternField.Count);
    }

    [Fact]
    public void Frozen_enemy_does_not_fire()
    {
        Enemy enemy = TestEnemy.Send();
        Run(2);
        Assert.NotEqual(0, PatternField.Count);
        enemy.Flight!.Freeze(3);
        PatternField.Clear();
        // Stops 0.2 seconds before the freeze ends, so a shot fired after thawing cannot spoil the
        // count.
        Run(2.8f);
        Assert.Equal(0, PatternField.Count);
    }

    /// <summary>
    /// The ice shield slows everything to a twentieth, so a delay that starts under it would last for minutes.
    /// </summary>
    [Theory]
    [InlineData(0, 0.3f)]
    [InlineData(Enemy.Sniper, 2)]
    public void Enemy_fires_at_its_usual_rate_after_any_two_status_effects_have_ended(int kind, float after)
    {
        (string Name, Action<Enemy> Do)[] effects =
        [
            ("nothing", static _ => { }),
            ("ice", static enemy => enemy.Flight!.Freeze(1.5f)),
            ("a stun", static enemy => enemy.Flight!.Stun(1)),
            ("a pulse", static enemy => enemy.Guns.ApplyEmp(2)),
            ("a chill", static enemy => enemy.Status.ApplySlow(2, 0.5f)),
            ("the ice shield", static enemy => enemy.Status.ApplySlow(3, 0.05f)),
        ];
        // The baseline goes through the same steps with two empty effects, so its timing matches
        // that of the real pairs.
        int usual = Shots(effects[0].Do, effects[0].Do);
        foreach ((string first, Action<Enemy> begin) in effects)
        {
            // Covers all 36 ordered pairs, including an effect followed by itself. Up to three
            // shots more or fewer are allowed, because an effect may shift the rhythm of firing.
            foreach ((string second, Action<Enemy> follow) in effects)
                Assert.True(Math.Abs(Shots(begin, follow) - usual) <= 3, $"{first}, then {second}");
        }

        int Shots(Action<Enemy> begin, Action<Enemy> follow)
        {
            // With the same seed for each measurement, a difference in the count comes from the
            // effects and not from chance.
            GameRandom.Seed(3);
            Enemy enemy = TestEnemy.Send();
            enemy.Kind = kind;
            enemy.Fire.IsShooter = kind != Enemy.Sniper;
            Run(after);
            begin(enemy);
            // Shorter than the shortest effect, the stun of one second, so the second effect
            // begins while the first is still active.
            Run(0.4f);
            follow(enemy);
            // The longest effect lasts 3 seconds, so both are over when counting starts.
            Run(4.5f);
            int shots = 0;
            // Counts fifteen spans of one second, each from an empty field. Over one long span,
            // bullets that had already left the field would be missing from the count.
            for (int second = 0; second < 15; second++)
            {
                PatternField.Clear();
                Run(1);
                shots += PatternField.Count;
            }
            enemy.Kill();
            return shots;
        }
    }

    [Fact]
    public void Enemy_jumps_only_after_it_has_thawed_and_can_jump_again_when_reused()
    {
        Vector2 place = new(0, 3);
        Enemy enemy = TestEnemy.Send();
        Run(1);
        enemy.Flight!.Freeze(1);
        // The jump is asked for while the enemy is frozen. At 0.8 seconds it must not have moved
        // at all; at 1.4, which is 0.4 after thawing, it must be on its way.
        enemy.Flight.Jump.Start();
        Run(0.8f);
        Assert.Equal(place, enemy.Transform.Position);
        Run(0.6f);
        Assert.True(Vector2.Distance(place, enemy.Transform.Position) > 0.5f);
        enemy.Kill();

        // The first life ended in the middle of a jump. The new one must keep its place until a
        // jump is started again.
        Assert.Same(enemy, TestEnemy.Send(appears: EnemyAppearance.TeleportsIn));
        Run(1);
        Assert.Equal(place, enemy.Transform.Position);
        enemy.Flight.Jump.Start();
        Run(0.4f);
        Assert.True(Vector2.Distance(place, enemy.Transform.Position) > 0.5f);
    }

    [Fact]
    public void Enemy_frozen_during_a_dive_returns_to_its_normal_size()
    {
        Enemy enemy = TestEnemy.Send();
        Run(1);
        DiveAttack dive = enemy.FormationAttacks!.Dive;
        dive.Interval = 0.1f;
        dive.AimedChance = 101;
        dive.Begin();
        Run(1);
        // Shows that the dive has already enlarged the enemy; otherwise its normal size at the end
        // would prove nothing.
        Assert.True(enemy.Transform.LocalScale.X > 1);
        enemy.Flight!.Freeze(1.5f);
        Run(2.4f);
        Assert.Equal(Vector2.One, enemy.Transform.LocalScale);
    }

    /// <summary>
    /// The last number is the health lost when the hit is worth 40 points. Burning adds a quarter,
    /// 40 * 1.25 = 50, but does not change fixed damage.
    /// </summary>
    public static TheoryData<string, Action<Enemy>, DamageType, float> Losses =>
        new()
        {
            { "plain", _ => { }, DamageType.Projectile, 40 },
            { "burned", enemy => enemy.Status.BurnSecondsLeft = 1, DamageType.Projectile, 50 },
            { "burned, final", enemy => enemy.Status.BurnSecondsLeft = 1, DamageType.Fixed, 40 },
            { "not to be hurt", enemy => enemy.IsVulnerable = false, DamageType.Fixed, 0 },
            { "laser shield", enemy => enemy.LaserShield = new LaserShield(), DamageType.Projectile, 0 },
            { "only pure", enemy => enemy.IsImmuneToOrdinaryDamage = true, DamageType.Explosion, 0 },
            { "only pure, pure", enemy => enemy.IsImmuneToOrdinaryDamage = true, DamageType.ShieldPiercing, 40 },
        };

    [Theory]
    [MemberData(nameof(Losses))]
    public void Protection_and_weaknesses_change_the_damage_taken(
        string what,
        Action<Enemy> prepare,
        DamageType kind,
        float loss
    )
    {
        ship.Controller.CurrentShip = 2;
        Enemy enemy = TestEnemy.Send();
        // Measured before the enemy is prepared, so it holds only the usual bonus for this kind of
        // damage. Dividing by it cancels that bonus: with a factor of 2, a hit of 20 would count
        // as 40. Fixed damage is passed on undivided.
        float factor = HitDamage.ApplyBonuses(1, kind, enemy);
        prepare(enemy);
        enemy.ChangeHealth(kind == DamageType.Fixed ? -40 : -40 / factor, kind);
        Assert.True(Math.Abs(100 - loss - enemy.Health) < 0.01f, $"{what}: {enemy.Health}");
    }

    [Fact]
    public void Gradual_healing_stops_just_below_full_health_and_does_not_revive_the_dead()
    {
        Enemy enemy = TestEnemy.Send();
        enemy.Health = 95;
        enemy.HealGradually(50);
        // 95 plus 50 would go far beyond 100, so the limit is certain to be reached.
        Run(1.5f);
        Assert.Equal(99.9f, enemy.Health, 0.01f);
        // The health is set directly, without Kill, so the object stays active and only the
        // healing itself can refuse to raise it.
        enemy.Health = 0;
        enemy.HealGradually(50);
        Run(0.5f);
        Assert.Equal(0, enemy.Health);
    }

    [Fact]
    public void Thin_shield_of_an_enemy_that_flies_in_can_be_broken_and_does_not_affect_its_next_shield()
    {
        Enemy enemy = TestEnemy.Send();
        enemy.Shield.SetEntryShield(true);
        EnemyShield.Break(enemy.ShieldBubble!);
        Assert.False(enemy.Shield.IsUp);
        // Unlike the first thin shield, this one is still up when the enemy dies, so the next life
        // starts from an unbroken one.
        enemy.Shield.SetEntryShield(true);
        enemy.Kill();
        Assert.Same(enemy, TestEnemy.Send(isShield: true));
        Run(1.2f);
        // Full opacity shows that the ordinary shield did not take over the look of the thin one.
        Assert.Equal((true, 1f), (enemy.Shield.IsUp, enemy.ShieldBubble!.Get<SpriteRenderer>()!.Color.A));
    }
}
