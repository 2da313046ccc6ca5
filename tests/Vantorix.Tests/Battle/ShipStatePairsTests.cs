/*
 * Starts every listed effect during every other one and during itself, and compares a text
 * snapshot of the ship with one taken beforehand. Each first effect gets a new battle and its own
 * snapshot. All second effects then run in that same battle, one pair after the other, so anything
 * left behind by one pair would also show in the later ones. With 15 effects, that makes 225
 * pairs.
 */
using System.Numerics;

namespace Vantorix.Tests;

/// <summary>
/// Combines any two effects on a ship, the second starting during the first. Once both are over, the ship must be in
/// its original state.
/// </summary>
public class ShipStatePairsTests : GameTest
{
    /// <summary>
    /// Every effect that changes the ship has to return to this number, as the snapshot contains
    /// it.
    /// </summary>
    const int ShipNumber = 12;

    /// <summary>
    /// Looked up on each access, because every first effect begins a new battle while the delegates
    /// in Effects are created only once.
    /// </summary>
    static PlayerShip Ship => PlayerShip.Instance;
    static PlayerController Guns => PlayerController.Instance;

    static readonly (string Name, Action Begin)[] Effects =
    [
        ("super mode", static () => Ship.Controller.SuperMode.Start(0)),
        ("a transformation", static () => Ship.Evolution.Start(false)),
        ("a while as ship 2, transformed", static () => SwitchShipBriefly(2, static () => Ship.Evolution.Start(false))),
        (
            "a while as ship 5, super",
            static () => SwitchShipBriefly(5, static () => Ship.Controller.SuperMode.Start(5))
        ),
        ("the same ship again", static () => Ship.ChangeShipAndLimitPower(ShipNumber)),
        ("a shield", static () => Ship.Shields.ActivateShip12Shield(5, true)),
        ("the hawk's shield", static () => Ship.HawkShield.Start()),
        ("disorientation", static () => Guns.Debuffs.Apply(PlayerDebuff.Disoriented, 4)),
        ("acid", static () => Guns.Debuffs.Apply(PlayerDebuff.Corroded, 2)),
        ("a disruption", static () => Guns.Debuffs.Apply(PlayerDebuff.Disrupted, 3)),
        ("frost", static () => Guns.Stun.FreezeWeaponInIce(3)),
        ("a block of ice", static () => Ship.IceBlock.Start()),
        ("cold", static () => Ship.Temperature.Value = 28),
        ("a dodge", static () => Ship.Cloak.Evade(1, false)),
        ("a death turned back", DieAndRewind),
    ];

    /// <summary>
    /// Runs the given action as the other ship and changes back 2 seconds later, so what the action
    /// started has to be cleaned up by a ship that did not start it.
    /// </summary>
    static void SwitchShipBriefly(int other, Action and)
    {
        Ship.ChangeShipAndLimitPower(other);
        and();
        Ship.CallLater(static () => Ship.ChangeShipAndLimitPower(ShipNumber), 2);
    }

    static void DieAndRewind()
    {
        // When this effect is paired with itself, the second death comes 0.4 seconds after the
        // first and would interrupt the rewinding.
        if (Ship.Chronosphere.IsRewinding)
            return;
        Ship.Chronosphere.IsReady = true;
        // Protection left by the first effect could otherwise prevent the death.
        Ship.Protection.Clear();
        Ship.Die(false);
    }

    [Fact]
    public void Ship_returns_to_its_original_state_after_any_two_overlapping_effects() =>
        Assert.All(
            Effects,
            static first =>
            {
                TestProfile.CreatePlayer();
                for (int ship = 1; ship <= GameNumbers.ShipCount; ship++)
                    BattleEquipment.EvolveStages[ship] = 2;
                TestBattle.Begin(scene: "ShipTest");
                // Prevent automatic transformations.
                Ship.Evolution.Wait.DurationFactor = 1000;
                Ship.ChangeShipAndLimitPower(ShipNumber);
                // Loading the scene and changing the ship have effects of their own, which must
                // not become part of the snapshot.
                WaitForEffectsToEnd();
                string before = State();
                foreach ((string name, Action begin) in Effects)
                {
                    first.Begin();
                    Run(0.4f);
                    begin();
                    WaitForEffectsToEnd();
                    Assert.True(State() == before, $"{first.Name}, then {name}:\n{State()}\nbefore:\n{before}");
                }
            }
        );

    /// <summary>The longest effect lasts ten seconds, and the temperature recovers slowly.</summary>
    static void WaitForEffectsToEnd()
    {
        // Leaves a margin over the longest effect, even though the second one starts 0.4 seconds
        // late. The ship is then put back, so that each pair starts from the same place.
        Run(14);
        Ship.Transform.Position = new Vector2(0, -4);
    }

    /// <summary>
    /// Particle systems are listed only while they emit, and are left out of the other renderers
    /// because they may stay enabled without emitting. The muzzle lights are skipped since they
    /// depend on the moment of firing.
    /// </summary>
    static string State() =>
        string.Join(
            '\n',
            [
                $"ship {Guns.CurrentShip} super {Guns.SuperMode.IsActive} evolved {Ship.IsEvolved} transforms {Guns.IsTransforming} silent {Guns.FiringBan.IsActive} moves {Guns.Steering.CanMove}",
                $"damage {Guns.Damage.TeamFactor} cloak {Ship.Cloak.Alpha} heat {Ship.Temperature.State} size {Guns.CurrentSkin!.Body!.LocalScale} time {GameSpeed.Current}",
                .. Ship.GetAllInChildren<ParticleSystem>()
                    .Where(static light => light is { IsEmitting: true, GameObject.Name: not "Muzzle" })
                    .Select(static light => light.GameObject.Name),
                .. Ship.GetAllInChildren<Renderer>()
                    .Where(static part => part.IsActiveAndEnabled && part is not ParticleSystem)
                    .Select(static part => part.GameObject.Name),
            ]
        );
}
