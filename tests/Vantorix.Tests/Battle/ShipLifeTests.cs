/*
 * Checks what can kill the player's ship, what protects it and how long its timed states last.
 * Most tests build a single ship with TestShip, while those that need a running battle start one
 * through TestBattle. They then set or trigger a state, let game time pass with Run and read the
 * state objects of the ship. PlayerShip.Instance and PlayerController.Instance refer to the ship
 * of the current test, so the ship or battle must be created before they are read. Many assertions
 * come in pairs just before and just after the moment at which an effect has to end.
 */
using System.Numerics;

namespace Vantorix.Tests;

public class ShipLifeTests : GameTest
{
    [Fact]
    public void Revive_resets_all_states_of_the_lost_ship()
    {
        // Ship 9 at power 12. The states set below also belong to weapons of other ships (11 and
        // 13), since a revive must reset those that the current ship does not use.
        TestShip test = new(9, 12);
        PlayerShip state = test.State;
        PlayerController controller = test.Controller;
        state.IceBlock.Start();
        controller.Damage.TeamFactor = 1.2f;
        Ship11Weapon ship11 = controller.Weapons.Get<Ship11Weapon>();
        Ship13Blades blades = controller.Weapons.Get<Ship13Weapon>().Blades;
        ship11.IsCoolingDown = blades.IsAttacking = true;
        state.Protection.IsChargingFireball = true;
        state.HawkShield.Start();
        state.Shields.ActivateShip8Shield(1, forced: false);
        controller.Stun.Start(9);
        BattleEquipment.EvolveStages[9] = 1;
        // Stopped by hand, so that the running wait asserted after the revive shows that it was
        // started again.
        state.Evolution.Wait.Stop();
        state.Die(true);
        Assert.True(state.IsDead && BattleManager.State == BattleState.ShipLost);
        Run(1);
        // The test brings the battle back to a playable state itself: Playing replaces ShipLost
        // and the ship's object is activated before Revive is called on it.
        BattleManager.State = BattleState.Playing;
        state.GameObject.SetActive(true);
        state.Revive();
        Assert.True(controller.Steering.CanMove);
        Assert.False(controller.Stun.IsWeaponFrozen || ship11.IsCoolingDown || blades.IsAttacking);
        Assert.Equal((false, true), (controller.Stun.IsStunned, state.Evolution.Wait.IsRunning));
        Assert.Equal(1, controller.Damage.TeamFactor);
        // This has to be checked before time passes, because the protection after a revive is over
        // within the four seconds that follow.
        Assert.True(state.Protection.IsInvulnerable);
        Run(4);
        Assert.False(state.Protection.IsActive || state.IsDead);
        Assert.False(state.SafeZone.Ring!.IsActiveSelf);
        // The shield need not recharge, and another stun can be shorter than the last one.
        state.Shields.ActivateShip8Shield(1, forced: false);
        // The stun from before the death was to last 9 seconds, of which only 1 + 4 have passed.
        // If its end were still remembered, this one-second freeze would be the shorter effect and
        // might not take hold.
        controller.Stun.FreezeWeapon(1);
        Assert.Equal((true, true), (state.Protection.HasTimedShield, controller.Stun.IsWeaponFrozen));
    }

    [Fact]
    public void Unused_ice_shield_charges_its_pulses_after_a_revive_too()
    {
        TestBattle.Begin();
        PlayerShip ship = PlayerShip.Instance;
        GameObject bar = ship.Bars.ShieldPulseBar!.GameObject;
        TestBattle.LoseShip();
        Assert.False(bar.IsActiveSelf);
        // The ice shield is equipped only between the loss and the revive. The bar is hidden at
        // that point, so it can become visible only through what happens from the revive on.
        ship.Controller.ShieldType = ShieldType.Ice;
        ActiveBoosters.HasShield = true;
        BattleScreen.Instance!.ReviveDialog.AcceptFree();
        Run(1);
        Assert.True(bar.IsActiveSelf);
    }

    [Fact]
    public void Shield_of_a_ship_recharges_after_each_use()
    {
        // Creating the TestShip also makes it PlayerShip.Instance, so the protection read on the
        // next line belongs to the same ship as these shields.
        ShipShields shields = new TestShip().State.Shields;
        ShipProtection protection = PlayerShip.Instance.Protection;
        for (int use = 0; use < 3; use++)
        {
            shields.ActivateShip8Shield(2, forced: false);
            Assert.True(protection.HasTimedShield);
            Run(3);
            // The first activation lasted 2 seconds and has ended after 3, so this unforced one
            // comes too early and must have no effect.
            shields.ActivateShip8Shield(2, forced: false);
            Assert.False(protection.HasTimedShield);
            // Waiting for the upper end of the interval is enough for the next round to activate
            // the shield again. Three rounds show that neither a use nor a refused attempt blocks
            // the recharging for good.
            Run(EvolveWait.Interval.Max);
        }
    }

    [Fact]
    public void Dead_ship_cannot_die_a_second_time()
    {
        PlayerShip state = new TestShip().State;
        state.Die(true);
        state.Die(true);
        Assert.Equal(1, state.DeathCount);
    }

    /// <summary>
    /// All rows fit (before - 1) / 2 in whole numbers: 4 gives 1 and 10 gives 4. The floor holds
    /// only for a ship that was above it: with a floor of 3, power 5 would drop to 2 and is kept at
    /// 3, but power 3 still falls to 1.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(3, 1, 0)]
    [InlineData(4, 1, 0)]
    [InlineData(10, 4, 0)]
    [InlineData(5, 3, 3)]
    [InlineData(3, 1, 3)]
    public void Losing_a_life_halves_the_power_of_the_ship_but_not_below_the_minimum(int before, int after, int floor)
    {
        TestShip test = new(1, before);
        test.Battle.Mode = BattleMode.Endless;
        test.State.PowerLoss.MinPower = floor;
        // With two lives left, the death takes one of them and the ship plays on, which is why
        // IsDead is expected to be false.
        test.Battle.Lives.Remaining = 2;
        test.State.Die(false);
        Assert.Equal((after, 1, false), (test.Controller.Power.Level, test.Battle.Lives.Remaining, test.State.IsDead));
    }

    /// <summary>
    /// Explosions, sweeping attacks, goo, gas and the ship's own bombs must not matter while the protective ring is
    /// visible.
    /// </summary>
    [Fact]
    public void Ship_that_has_just_arrived_takes_no_damage_from_any_source()
    {
        TestBattle.Begin(scene: "UniverseX");
        PlayerShip ship = PlayerShip.Instance;
        // Sixty seconds outlast the twenty simulated below, so the ship is invulnerable during the
        // whole test.
        ship.Protection.ExtendInvulnerability(60);
        ship.Transform.Position = new Vector2(0, 1.4f);
        int hp = UniverseXShipStats.Instance.CurrentHealth;
        // The local variable receives the same 6 that is assigned to the level, and serves as the
        // expected value at the end.
        int power = PlayerController.Instance.Power.Level = 6;
        TestRun.Learn<MassGenocideSkill>(level: 1);
        // The gas lies exactly on the ship, with the tag and layer that make it a hazard, so the
        // two overlap from the start. The explosion and the deadly path below are aimed at the
        // same point.
        GameObject gas = new("Gas")
        {
            Tag = "Poison",
            Layer = CollisionLayers.EnemyBullet,
            Transform = { Position = ship.Transform.Position },
        };
        gas.Add<CircleCollider>();
        new GameObject("Blast").Add<InstantExplosion>().ExplodeAt(ship.Transform.Position);
        DeadlyPath.KillShip(ship.Transform.Position, 1, Vector2.UnitY, 1);
        for (int second = 0; second < 20; second++)
        {
            // Acid is added again each second, 2 in total over the loop, so that it cannot simply
            // fade away before it would do harm.
            ship.Acid.Amount += 0.1f;
            Run(1);
        }
        Assert.Equal(
            (false, hp, power),
            (ship.IsDead, UniverseXShipStats.Instance.CurrentHealth, PlayerController.Instance.Power.Level)
        );
    }

    [Fact]
    public void Bomb_protects_the_ship_while_it_explodes_and_does_not_cut_a_shield_short()
    {
        ShipProtection protection = new TestShip().State.Protection;
        BombAndShield boosters = BombAndShield.Instance;
        boosters.DetonateBomb(isFree: false);
        Assert.True(protection.IsActive);
        Run(3);
        Assert.False(protection.IsActive);

        boosters.ActivateShield();
        // Bomb and shield start together. After 3 seconds the bomb's own protection would be over,
        // as shown above, so what is still active must be the shield, and that is gone after 3 + 8
        // = 11 seconds.
        boosters.DetonateBomb(isFree: false);
        Run(3);
        Assert.True(protection.IsActive);
        Run(8);
        Assert.False(protection.IsActive);

        // The next ones last just as long, also if they overlap.
        boosters.DetonateBomb(isFree: false);
        Run(1.5f);
        boosters.DetonateBomb(isFree: false);
        Run(1.5f);
        // Three seconds after the first bomb, its protection has run out, so this is the second
        // bomb's, now 1.5 seconds old. One second later it must be over too, so the durations do
        // not add up.
        Assert.True(protection.IsActive);
        Run(1);
        Assert.False(protection.IsActive);
        boosters.ActivateShield();
        Run(6);
        boosters.ActivateShield();
        Run(9);
        // Fifteen seconds after the first shield and 9 after the second, only the second can still
        // be active. It ends no later than 11 seconds after its own start, just like a single one.
        Assert.True(protection.IsActive);
        Run(2);
        Assert.False(protection.IsActive);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Timed_shield_blocks_hits_except_from_bullets_that_pierce_it(bool pierces)
    {
        PlayerShip ship = new TestShip().State;
        // The bullet stays inactive and is passed to TakeHit directly, so the test depends on
        // neither its flight nor a collision.
        EnemyBullet bullet = new GameObject("Bullet", active: false).Add<EnemyBullet>();
        bullet.CanPierceShield = pierces;
        ship.Protection.ExtendShield(9);
        ship.TakeHit(bullet, 0.2f);
        Assert.Equal(pierces, ship.IsDead);
    }

    [Fact]
    public void Bullet_that_freezes_the_ship_does_not_destroy_it()
    {
        PlayerShip ship = new TestShip().State;
        EnemyBullet bullet = new GameObject("Bullet", active: false).Add<EnemyBullet>();
        // No shield is active here, so the freezing flag alone has to keep the hit from being
        // deadly.
        bullet.CanFreezeShip = true;
        ship.TakeHit(bullet, 0.2f);
        Assert.False(ship.IsDead);
    }

    [Fact]
    public void Acid_effect_stays_visible_until_the_longest_of_several_has_ended()
    {
        TestBattle.Begin(3);
        PlayerController ship = PlayerController.Instance;
        ship.Debuffs.Apply(PlayerDebuff.Corroded, 9);
        // The second corrosion would be over after 1 second. At 3 seconds, both the debuff and its
        // screen effect must still follow the first one, and the two are checked separately
        // because one could end without the other.
        ship.Debuffs.Apply(PlayerDebuff.Corroded, 1);
        Run(3);
        Assert.True(ship.Debuffs.Has(PlayerDebuff.Corroded));
        Assert.True(
            Camera
                .Main.Transform.Find(nameof(ScreenEffect.Corroded))!
                .GameObject.GetInChildren<ParticleSystem>(true)!
                .IsEmitting
        );
    }

    /// <summary>Merged ships, the champions' squad and the golden gauge grant a few seconds of super mode.</summary>
    [Theory]
    [InlineData(0, 2, 5, 8)]
    [InlineData(0, 7, 5, 5)]
    [InlineData(5, 1, 0, 10)]
    public void Super_mode_is_never_cut_short_by_a_shorter_one(float first, float passed, float second, float left)
    {
        // A duration of 0 stands for the full ten seconds. In the first row, 8 of them are left
        // after 2, so 5 more change nothing. In the second, only 3 are left after 7, so the new 5
        // count. In the third, the full ten replace the remaining 4.
        TestShip test = new();
        test.Controller.SuperMode.Start(first);
        Run(passed);
        test.Controller.SuperMode.Start(second);
        // The end is checked to within a tenth of a second on both sides: still active at left -
        // 0.1, over at left + 0.1.
        Run(left - 0.1f);
        Assert.True(test.Controller.SuperMode.IsActive);
        Run(0.2f);
        Assert.False(test.Controller.SuperMode.IsActive);
    }

    [Fact]
    public void Bubble_shield_of_ship_12_ends_on_time_even_after_changing_the_ship()
    {
        TestShip test = new(12, 4);
        // The test supplies its own object as the bubble, inactive at first and attached to the
        // ship.
        test.State.Shields.Ship12Shield = new GameObject("Bubble", active: false, test.State.Transform);
        // An earlier shield that was cut short does not prolong the next one.
        test.State.Shields.ActivateShip12Shield(9, true);
        test.State.RemoveShieldsAndItem();
        test.State.Shields.ActivateShip12Shield(2, true);
        test.State.ChangeShip(1);
        Assert.True(test.State.Shields.Ship12Shield.IsActive);
        // A leftover of the first shield would last for almost 9 seconds, so 2.1 seconds tell the
        // two durations apart.
        Run(2.1f);
        Assert.False(test.State.Shields.Ship12Shield.IsActive);
    }

    /// <summary>The ship's own shield, its super wings and the item from the loadout may be active at once.</summary>
    [Theory]
    [InlineData("Ship/Ship8Shield")]
    [InlineData("Ship/Ship12Shield")]
    [InlineData("Ship/HawkWing")]
    public void Remaining_time_of_each_shield_is_on_the_screen_while_the_ship_is_at_its_bottom(string template)
    {
        GameObject ship = TestShip.CreateIdle(new(0, -PlayerShip.MaxY)).Controller.GameObject;
        BombAndShieldBuilder.Build(ship);
        // One countdown comes from the item shield that the builder has just attached, the other
        // from the template of the test case. Both must be active for two heights to be found.
        ship.Transform.Find("ItemShield")!.GameObject.SetActive(true);
        Templates.Create(template, parent: ship.Transform).SetActive(true);
        RunFrames(2);
        float[] heights =
        [
            .. GameObject.FindAll<ShieldCountdown>().Select(static shield => shield.PercentText!.Transform.Position.Y),
        ];
        Assert.Equal(2, heights.Length);
        // The texts must be at least 0.15 above the lower edge of the view and not above its
        // middle. The next check keeps them more than 0.3 apart, so that they do not cover each
        // other.
        Assert.All(heights, static height => Assert.InRange(height, 0.15f - Camera.ViewHalfHeight, 0));
        Assert.True(Math.Abs(heights[0] - heights[1]) > 0.3f);
    }

    [Fact]
    public void Ring_around_the_ship_is_visible_exactly_as_long_as_the_ship_is_invulnerable()
    {
        PlayerShip ship = new TestShip().State;
        ship.SafeZone.Activate(1);
        Run(0.7f);
        ship.SafeZone.Activate(2);
        // Fifteen steps of 0.2 seconds outlast the second activation of 2 seconds. The assertion
        // after the loop makes sure that the end was really reached, as otherwise both values
        // might just have stayed true.
        for (int i = 0; i < 15; i++)
        {
            Run(0.2f);
            Assert.Equal(ship.Protection.IsInvulnerable, ship.SafeZone.Ring!.IsActiveSelf);
        }
        Assert.False(ship.Protection.IsInvulnerable);
    }

    /// <summary>
    /// Each entry holds how to start an effect for a number of seconds and how to tell whether it
    /// is active. Both delegates get the ship and the enemy and ignore the one they do not need, so
    /// one test can cover them all. A new entry is tested without further changes.
    /// </summary>
    static readonly Dictionary<
        string,
        (Action<TestShip, Enemy, float> Start, Func<TestShip, Enemy, bool> IsActive)
    > TimedStates = new()
    {
        ["shield"] = (
            static (ship, _, seconds) => ship.State.Protection.ExtendShield(seconds),
            static (ship, _) => ship.State.Protection.HasTimedShield
        ),
        ["invulnerability"] = (
            static (ship, _, seconds) => ship.State.Protection.ExtendInvulnerability(seconds),
            static (ship, _) => ship.State.Protection.IsInvulnerable
        ),
        ["stun"] = (
            static (ship, _, seconds) => ship.Controller.Stun.Start(seconds),
            static (ship, _) => ship.Controller.Stun.IsStunned
        ),
        ["frozen weapon"] = (
            static (ship, _, seconds) => ship.Controller.Stun.FreezeWeapon(seconds),
            static (ship, _) => ship.Controller.Stun.IsWeaponFrozen
        ),
        ["slowed enemy"] = (
            static (_, enemy, seconds) => enemy.Status.ApplySlow(seconds, speedFactor: 0.5f),
            static (_, enemy) => enemy.Status.MoveSpeedFactor < 1
        ),
        ["burning enemy"] = (
            static (_, enemy, seconds) => enemy.Status.ApplyBurn(seconds),
            static (_, enemy) => enemy.Status.BurnSecondsLeft != null
        ),
        ["frozen enemy"] = (
            static (_, enemy, seconds) => enemy.Flight!.Freeze(seconds),
            static (_, enemy) => enemy.Status.IsFrozen
        ),
        ["stunned enemy"] = (
            static (_, enemy, seconds) => enemy.Flight!.Stun(seconds),
            static (_, enemy) => enemy.Flight!.IsStunned
        ),
    };

    public static TheoryData<string> TimedStateNames => [.. TimedStates.Keys];

    [Theory]
    [MemberData(nameof(TimedStateNames))]
    public void Shorter_effect_does_not_end_a_longer_one_of_the_same_kind(string name)
    {
        TestShip ship = new();
        Enemy enemy = TestBattle.AddEnemy(new Vector2(0, 3), 100_000);
        Run(0.1f);
        (Action<TestShip, Enemy, float> start, Func<TestShip, Enemy, bool> isActive) = TimedStates[name];
        // Without this check, a state that is active from the start would pass the first assertion
        // below for the wrong reason.
        Assert.False(isActive(ship, enemy));
        start(ship, enemy, 2);
        start(ship, enemy, 0.5f);
        Run(1.8f);
        Assert.True(isActive(ship, enemy));
        // At 1.8 seconds, the short effect has not cut the long one. At 2.2 it must be over, which
        // also rules out that the durations were added up to 2.5.
        Run(0.4f);
        Assert.False(isActive(ship, enemy));
    }
}
