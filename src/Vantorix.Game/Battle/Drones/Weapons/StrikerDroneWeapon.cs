/*
 * Rolls once per attack between a dive, a ship weapon upgrade and a call for another drone. The
 * upgrade and the call report whether they could happen, and a refusal leads to the dive. A called
 * drone comes as a pickup, sent after a delay by a routine on this drone.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Drone 10 dives through the enemies, upgrades the ship's weapon, or calls another drone.</summary>
public sealed class StrikerDroneWeapon(DroneController drone) : DroneWeapon(drone, Attack)
{
    // In the remaining cases, the drone calls another one.
    const int DiveChancePercent = 60;
    const int UpgradeChancePercent = 20;

    /// <summary>Drones 1 to 9 can be called, but not another drone 10.</summary>
    const int LastCallableDrone = 9;

    static readonly DroneAttack Attack = new(
        VolleyDelay: 4.5f,
        DelayReduction: 0.1f,
        Damage: [16, 18.4f, 20.8f, 23.2f, 25.6f, 28, 30.4f, 32.8f, 35.2f, 37.6f, 40]
    );

    /// <summary>If an upgrade or another drone is not possible now, the drone dives instead.</summary>
    protected override void Fire()
    {
        // Rolls 0 to 99: below 60 dives, 60 to 79 tries the upgrade, and 80 to 99 tries the call.
        // The arms are tested in order, so the second needs no lower bound.
        bool hasHelped = GameRandom.Range(0, 100) switch
        {
            < DiveChancePercent => false,
            < DiveChancePercent + UpgradeChancePercent => TryUpgradeShipWeapon(),
            _ => TryCallDrone(),
        };
        if (!hasHelped)
            DiveThroughEnemies();
    }

    bool TryUpgradeShipWeapon()
    {
        PlayerController ship = PlayerController.Instance;
        // Checked before any effect, so a refused upgrade adds no sound or flash to the dive.
        if (ship.Power.Level >= WeaponPower.GetCap(ship.CurrentShip))
            return false;
        PlaySound(Sounds.Coin, 1);
        PlayerShip.Instance.ShowUpgradeFlash();
        ship.Power.Raise(1);
        PowerDisplay.Refresh();
        Drone.Look.PlaySignal();
        return true;
    }

    bool TryCallDrone()
    {
        if (!BattleManager.Instance.Drones.HasFreePlace)
            return false;
        PlaySound(Sounds.Drone10Call, 1);
        Drone.Look.PlaySignal();
        Drone.StartRoutine(SendDroneLater());
        return true;
    }

    static IEnumerator SendDroneLater()
    {
        yield return Wait.Seconds(1);
        // The ship's position is read after the wait, so the pickup appears where the ship is
        // then. The upper limit is exclusive, hence the added 1.
        Pools
            .Spawn<DronePickup>("DronePickup", PlayerShip.Instance.Transform.Position)
            .SetDrone(GameRandom.Range(1, LastCallableDrone + 1));
    }

    void DiveThroughEnemies()
    {
        PlaySound(Sounds.Drone10Launch);
        Drone.Look.SetHidden(true);
        // Drawn once, so that both dives of a fully upgraded drone get the same height.
        float height = GameRandom.Range(5f, 6f);
        if (IsFullyUpgraded)
        {
            Dive(1.5f, height);
            Dive(-1.5f, height);
        }
        else
        {
            Dive(0, height);
        }
    }

    void Dive(float offsetX, float height)
    {
        DivingDrone divingDrone = Pools.Spawn<DivingDrone>(DivingDrone.Template, Transform.Position);
        divingDrone.Initialise(Damage, Drone);
        divingDrone.FlyUp(offsetX, height);
    }
}
