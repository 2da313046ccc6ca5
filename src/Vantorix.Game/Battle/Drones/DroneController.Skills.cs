/*
 * Carries out a turn of drone 10 whenever its shot timer runs out. FireWhenReady first calls
 * ChooseStrikerSkill, which rolls and performs an upgrade or a call at once; Fire then starts a
 * dive only if CurrentStrikerSkill is still Dive. A skill that can't be used leaves that field at
 * Dive, so the turn isn't lost.
 */
using System.Collections;

namespace Vantorix.Game;

public enum StrikerSkill
{
    UpgradeShip = 0,
    Dive = 1,
    CallDrone = 2,
}

/// <summary>Drone 10 dives through the enemies, upgrades the ship's weapon, or calls another drone.</summary>
public partial class DroneController
{
    // A random number from 0 to 99 chooses the skill. Below both of these, the drone dives.
    const int MinBuffRoll = 60;
    const int MinSupportRoll = 80;

    /// <summary>Drones 1 to 9 can be called, but not another drone 10.</summary>
    const int CallableDroneCount = 9;

    public StrikerSkill CurrentStrikerSkill = StrikerSkill.Dive;

    public void ChooseStrikerSkill()
    {
        int roll = GameRandom.Range(0, 100);
        bool hasFreePlace = Battle.LeftDrone == 0 || Battle.RightDrone == 0;
        CurrentStrikerSkill = StrikerSkill.Dive;
        // A roll of 85 with both places taken matches neither branch, so the drone dives.
        if (roll >= MinSupportRoll && hasFreePlace)
            CallSupport();
        else if (roll is >= MinBuffRoll and < MinSupportRoll)
            UpgradeShipWeapon();
    }

    void UpgradeShipWeapon()
    {
        PlayerController ship = PlayerController.Instance;
        // At the power cap, this returns before the skill is changed, so a roll of 70 ends in a
        // dive.
        if (ship.WeaponPower >= PlayerController.PowerCapOf(ship.CurrentShipIndex + 1))
            return;
        CurrentStrikerSkill = StrikerSkill.UpgradeShip;
        PlaySound(Sounds.Coin, 1);
        PlayerShip.Instance.ShowUpgradeFlash();
        ship.RaisePower(1);
        PowerDisplay.Refresh();
        Look.PlaySignal();
    }

    void CallSupport()
    {
        CurrentStrikerSkill = StrikerSkill.CallDrone;
        PlaySound(Sounds.Drone10Call, 1);
        Look.PlaySignal();
        StartRoutine(SendSupportLater());
    }

    static IEnumerator SendSupportLater()
    {
        // The ship's position is read after this wait. If the drone is disabled before then,
        // OnDisable stops the routine and no pickup appears.
        yield return Wait.Seconds(1);
        Pools
            .Spawn<DronePickup>("BonusMini", PlayerShip.Instance.Transform.Position)
            .SetDrone(GameRandom.Range(0, CallableDroneCount));
    }

    void DiveThroughEnemies()
    {
        PlaySound(Sounds.Drone10Launch);
        Look.Hide(true);
        // Rolled once, so that both dives of a pair get the same height.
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
        DivingDrone dive = Pools.Spawn<DivingDrone>("BulletDrone10", Transform.Position);
        dive.Initialise(Damage, this);
        dive.FlyUp(offsetX, height);
    }

    /// <summary>Shows the drone again after its dive.</summary>
    public void ReappearAfterDive() => Look.Hide(false);
}
