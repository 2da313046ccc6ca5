namespace Vantorix.Game;

/// <summary>The shot timer, and the attack of each kind of drone.</summary>
public partial class MiniShipController
{
    // The kinds of drones, which are also their numbers.
    /// <summary>Fires straight ahead.</summary>
    internal const int Gunner = 1;

    /// <summary>Fires in a fan.</summary>
    internal const int Spreader = 2;

    /// <summary>Fires rockets.</summary>
    internal const int Launcher = 3;
    internal const int Laser = 4;
    internal const int Thunder = 5;

    /// <summary>Fires homing shots, and others that freeze enemies.</summary>
    internal const int Frost = 6;

    /// <summary>Protects the ship with a pair of wings.</summary>
    internal const int Winged = 7;

    /// <summary>Sweeps the field with a beam, and explodes at the end.</summary>
    internal const int SelfDestructor = 8;
    internal const int Bomber = 9;

    /// <summary>Dives through the enemies, upgrades the ship, or calls another drone.</summary>
    internal const int Striker = 10;

    /// <summary>Seconds since the last volley.</summary>
    float sec;

    /// <summary>Prepares what some kinds of drones have in addition to their volleys.</summary>
    void PrepareWeapon()
    {
        switch (typeMiniShip)
        {
            case Frost:
                AddFrostStream();
                break;
            case Winged when isTrial || ItemManager.isSpecialDrone:
                ShowWings();
                break;
            case SelfDestructor:
                ChargeLaser8();
                break;
        }
    }

    void UpdateWeapons(float delta)
    {
        sec += delta;
        Shoot();
        delayedShots.Step(delta);
        UpdateFrostShots(delta);
        UpdateThunder(delta);
    }

    internal void HoldFire()
    {
        delayedShots.Clear();
        frostTimers.Clear();
        StopLaser4();
        StopThunder();
        StopLaser8();
    }

    public void Shoot()
    {
        if (GameManager.state != GameManager.State.Playing || sec < shootDelay)
            return;
        if (typeMiniShip == Striker)
            RandomSkillDrone10();
        Fire();
        sec = 0;
    }

    public void Fire()
    {
        switch (typeMiniShip)
        {
            case Laser:
                FireMiniShip4();
                break;
            case Thunder:
                FireMiniShip5();
                break;
            case SelfDestructor:
                break;
            case Bomber:
                FireMiniShip9();
                break;
            case Striker:
                if (typeSkill10 == TypeSkillDrone10.ATTACK)
                    FireMiniShip10();
                break;
            default:
                FireVolley();
                break;
        }
    }
}
