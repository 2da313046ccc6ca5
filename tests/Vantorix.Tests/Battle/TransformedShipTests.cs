/*
 * Checks ships while they are transformed: damage, weapons, glow, guard balls, and how a
 * transformation starts, ends or is cancelled. Damage and weapon tests use
 * TestBattle.BeginEvolved, which returns a ship already transformed. The others set the evolve
 * stage before the battle begins and then start the transformation or set its timers themselves.
 * Many checks depend on how much time has passed since the start, so the run lengths within a test
 * add up and cannot be changed singly.
 */
namespace Vantorix.Tests;

public class TransformedShipTests : GameTest
{
    public static TheoryData<int> Fleet => [.. Enumerable.Range(1, GameNumbers.ShipCount)];

    [Theory]
    [MemberData(nameof(Fleet))]
    public void Damage_talent_and_evolved_ships_increase_all_damage_of_a_transformed_ship(int ship)
    {
        // Measures the damage dealt in 300 frames, or 5 seconds. Each call starts a new battle
        // with the same random seed, so two results differ by the rank and not by chance.
        float Dealt(float rank)
        {
            Vector2 at = TestBattle.BeginEvolved(ship, rank).Transform.Position;
            Enemy[] foes = [.. Battlefield.Enemies];
            float dealt = 0;
            for (int frame = 0; frame < 5 * 60; frame++)
            {
                // Two enemies are put back beside the ship in each frame, so that weapons with a
                // short or sideways reach hit something too.
                foes[1].Transform.Position = at + new Vector2(-1.2f, 0.7f);
                foes[2].Transform.Position = at + new Vector2(1.2f, 0.7f);
                float before = foes.Sum(static foe => foe.Health);
                World.RunFrame();
                // Health can also rise, because these enemies never die. A drop from 1000 to 990
                // adds 10, while a rise back to 1000 adds 0 instead of cancelling it.
                dealt += Math.Max(0, before - foes.Sum(static foe => foe.Health));
            }
            return dealt;
        }
        // A bonus of 50 percent on all damage gives a ratio of 1.5. If a tenth of the damage
        // missed the bonus, it would be 0.9 * 1.5 + 0.1 = 1.45, and the test would fail.
        Assert.True(Dealt(50) / Dealt(0) > 1.45f);
    }

    /// <summary>Survival races change skins during the battle.</summary>
    [Fact]
    public void Arrows_of_ship_4_do_the_same_damage_with_every_skin()
    {
        PlayerController ship = TestBattle.BeginEvolved(4);
        float Arrow()
        {
            Run(2.5f);
            // The skin is looked up at each call, because the second measurement has to read the
            // gun of the new skin.
            return ship.CurrentSkin!.GetInChildren<PlayerPatternGun>()!.LastBullet!.Damage;
        }
        float first = Arrow();
        BattleSkins.SetSkin(4, 2);
        ship.Ship.ChangeShip(4);
        // Changing the ship cancels its transformation, even if the number stays the same, so it
        // has to be started again.
        ship.Ship.Evolution.Start(true);
        Assert.Equal(first, Arrow());
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 5)]
    public void All_guard_balls_of_ship_10_emit_pulses_from_the_second_evolve_stage_on(int stage, int pulses)
    {
        Ship10Guard guard = TestBattle.BeginEvolved(10, stage: stage).Ship.Ship10Guard!;
        Assert.Equal(pulses, guard.Balls.Count(static ball => ball.Get<Ship10GuardBall>()!.CanThrowPulses));
    }

    /// <summary>
    /// Gunships, drones, blades, the arrows of a second life and the support gun all have timers of their own.
    /// </summary>
    [Theory]
    [InlineData(3, "PlayerBullet")]
    [InlineData(10, "Ship10Arrow")]
    [InlineData(13, "Ship13ThrownBlade")]
    [InlineData(1, "SupportGunBullet")]
    public void No_weapon_fires_after_the_battle_is_won(int ship, string shot)
    {
        // Every case gets the second life, a drone and the support gun, whichever ship it flies.
        // Only the kind of shot that is counted differs.
        TestBattle.BeginEvolved(ship).Ship.Ship10Guard!.StartSecondLife();
        DronePickup.AddDroneBesideShip(6);
        Templates.Create("SupportGun").Get<SupportGunship>()!.StartFiring();
        BattleManager.Instance.OnFieldCleared();
        // Shots already in flight get two seconds to disappear. After that, a single shot in any
        // of the 480 frames is a failure.
        Run(2);
        for (int frame = 0; frame < 8 * 60; frame++)
        {
            World.RunFrame();
            Assert.Equal(0, Pools.CountInUse(shot));
        }
    }

    [Theory]
    [InlineData(5)]
    [InlineData(8)]
    public void Lasers_are_switched_off_when_a_match_ends(int ship)
    {
        TestBattle.BeginEvolved(ship);
        Run(1);
        // Makes sure that there are beams to switch off, as the last check would otherwise prove
        // nothing.
        Assert.NotEmpty(GameObject.FindAll<ShipBeam>());
        MatchBattleEnd.EndBattle(MatchOutcome.Won);
        World.RunFrame();
        Assert.Empty(GameObject.FindAll<ShipBeam>());
    }

    /// <summary>Switching back and forth between two ships must not restore the guard every time.</summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(6, 5)]
    public void Guard_balls_of_ship_10_return_with_it_only_after_a_few_seconds_away(float away, int balls)
    {
        PlayerShip ship = TestBattle.BeginEvolved(10).Ship;
        int Guard() => ship.Ship10Guard!.Balls.Count(static ball => ball.IsActive);
        Assert.Equal(5, Guard());
        ship.ChangeShip(1);
        Run(away);
        ship.ChangeShip(10);
        // The guard was complete before the change, yet after one second away no ball comes back.
        // After six seconds all five do.
        Assert.Equal(balls, Guard());
    }

    /// <summary>Ships 1 and 2 glow while transformed. Any ship glows while it has an electro bomb.</summary>
    [Theory]
    [InlineData(false, 1, true)]
    [InlineData(false, 3, false)]
    [InlineData(true, 1, true)]
    [InlineData(true, 3, true)]
    public void Ship_glows_only_while_it_is_transformed_or_has_an_electro_bomb(bool hasBomb, int next, bool glows)
    {
        BattleEquipment.EvolveStages[1] = 2;
        TestBattle.Begin(3);
        PlayerController ship = PlayerController.Instance;
        ActiveBoosters.HasBomb = hasBomb;
        ship.BombType = hasBomb ? BombType.Electro : BombType.Basic;
        // Setting the remaining time directly makes the ship count as transformed at once, without
        // the start sequence.
        ship.Ship.Evolution.SecondsLeft = 5;
        ship.Weapons.Fire();
        Assert.True(ship.Weapons.ElectroBomb.Glow!.IsEmitting);
        if (next != 1)
            ship.Ship.ChangeShipAndLimitPower(next);
        // The glow is updated by Fire, so each change is followed by a shot before the check. Ship
        // 3 without a bomb must not glow, although the transformation time was set to 5 seconds
        // before the change.
        ship.Weapons.Fire();
        Assert.Equal(glows, ship.Weapons.ElectroBomb.Glow!.IsEmitting);
        ship.Ship.Evolution.SecondsLeft = -1;
        ship.Weapons.Fire();
        Assert.Equal(hasBomb, ship.Weapons.ElectroBomb.Glow!.IsEmitting);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(1)]
    public void Changing_the_ship_cancels_its_transformation(int next)
    {
        // Both ships are able to transform, so a missing transformation after the change is due to
        // the cancellation and not to a ship that lacks the ability.
        BattleEquipment.EvolveStages[1] = BattleEquipment.EvolveStages[2] = 2;
        TestBattle.Begin(3);
        PlayerShip state = PlayerShip.Instance;
        BattleManager.State = BattleState.Playing;
        state.Evolution.Start(false);
        Run(0.3f);
        state.ChangeShip(next);
        Run(2);
        // The wait for the next transformation is running and no transformed time is left. This
        // also holds when the ship is changed to itself.
        Assert.True(state.Evolution.Wait.SecondsLeft > 0 && state.Evolution.SecondsLeft <= 0);
        Assert.False(PlayerController.Instance.IsTransforming);
    }

    /// <summary>The end of super mode can trigger a transformation while another one is active.</summary>
    [Fact]
    public void Transformation_that_starts_just_before_another_one_ends_is_not_cut_short()
    {
        BattleEquipment.EvolveStages[1] = 2;
        TestBattle.Begin(3);
        PlayerShip state = PlayerShip.Instance;
        state.Protection.ExtendInvulnerability(30);
        state.Evolution.Start(false);
        Run(6.6f);
        // Pins the second start to the last half second of the first transformation. If the
        // durations change, this fails instead of letting the test miss its case.
        Assert.InRange(state.Evolution.SecondsLeft, 0.01f, 0.5f);
        state.Evolution.Start(false);
        Run(3);
        // The first transformation would have ended by now, so only the second one can keep the
        // ship evolved.
        Assert.True(state.IsEvolved);
    }

    /// <summary>At the highest evolve level, the hull also glows without a transformation.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(3)]
    public void Transformation_leaves_no_visual_effects_on_the_ship(int level)
    {
        BattleEquipment.EvolveStages[1] = level;
        TestBattle.Begin(3);
        PlayerShip state = PlayerShip.Instance;
        ShipSkin skin = PlayerController.Instance.CurrentSkin!;
        float light = skin.EvolveGlow!.Brightness;
        state.Protection.ExtendInvulnerability(30);
        state.Evolution.Start(false);
        Run(3);
        Assert.True(skin.EvolveGhost!.GameObject.IsActive);
        Run(7);
        Assert.False(state.IsEvolved);
        Assert.False(skin.EvolveGhost.GameObject.IsActive);
        // The brightness has to return to the value from before the start, which is above zero
        // only at level 3. Expecting plain darkness would be wrong there.
        Assert.Equal((light, level == 3), (skin.EvolveGlow.Brightness, light > 0));
    }

    [Fact]
    public void Transformed_ship_keeps_its_transformed_look_when_the_skin_changes()
    {
        BattleEquipment.EvolveStages[1] = 2;
        TestBattle.Begin(3);
        PlayerShip state = PlayerShip.Instance;
        state.Protection.ExtendInvulnerability(30);
        state.Evolution.Start(false);
        Run(2);
        Vector2 size = PlayerController.Instance.CurrentSkin!.Body!.LocalScale;
        state.ChangeSkin(1);
        // The new skin is a different object, so it has to be fetched again. Ghost and body size
        // must be carried over to it at once, since no frame runs in between.
        ShipSkin skin = PlayerController.Instance.CurrentSkin;
        Assert.Equal(
            (true, true, size),
            (state.IsEvolved, skin.EvolveGhost!.GameObject.IsActive, skin.Body!.LocalScale)
        );
        Run(7);
        Assert.Equal(
            (false, false, Vector2.One),
            (state.IsEvolved, skin.EvolveGhost.GameObject.IsActive, skin.Body.LocalScale)
        );
    }

    /// <summary>In battles with other players, a dialog does not pause the game.</summary>
    [Fact]
    public void Transformation_that_is_due_while_a_dialog_is_open_starts_after_it_is_closed()
    {
        BattleEquipment.EvolveStages[1] = 2;
        TestBattle.Begin(3);
        PlayerShip state = PlayerShip.Instance;
        state.Protection.ExtendInvulnerability(10);
        state.Evolution.Wait.SecondsLeft = 0.2f;
        ConfirmPopup.Instance.Show("?");
        // The wait of 0.2 seconds runs out while the dialog is open. The transformation must be
        // held back until then, but not lost.
        Run(1);
        Assert.False(state.IsEvolved);
        ConfirmPopup.Instance.Hide();
        Run(2);
        Assert.True(state.IsEvolved);
    }
}
