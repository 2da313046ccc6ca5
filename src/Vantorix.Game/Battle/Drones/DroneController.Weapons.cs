namespace Vantorix.Game;

/// <summary>The shot timer, and the attack of each kind of drone.</summary>
public partial class DroneController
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

    float secondsSinceVolley;

    /// <summary>Prepares what some kinds of drones have in addition to their volleys.</summary>
    void PrepareWeapon()
    {
        switch (DroneNumber)
        {
            case Frost:
                AddFrostStream();
                break;
            case Winged when IsTrial || CurrentMission.IsForDrone:
                PrepareWings();
                break;
            case SelfDestructor:
                StartSweeping();
                break;
        }
    }

    void UpdateWeapons(float delta)
    {
        secondsSinceVolley += delta;
        FireWhenReady();
        delayedShots.ReleaseDueShots(delta);
        UpdateFrostShots(delta);
        UpdateThunder(delta);
    }

    internal void HoldFire()
    {
        delayedShots.Clear();
        frostTimers.Clear();
        StopLaser();
        StopThunder();
        StopSweeping();
    }

    public void FireWhenReady()
    {
        if (BattleManager.State != BattleState.Playing || secondsSinceVolley < VolleyDelay)
            return;
        if (DroneNumber == Striker)
            ChooseStrikerSkill();
        Fire();
        secondsSinceVolley = 0;
    }

    public void Fire()
    {
        switch (DroneNumber)
        {
            case Laser:
                StartLaser();
                break;
            case Thunder:
                StrikeWithThunder();
                break;
            case SelfDestructor:
                // Its beam sweeps all the time; see StartSweeping.
                break;
            case Bomber:
                ThrowBombs();
                break;
            case Striker:
                if (CurrentStrikerSkill == StrikerSkill.Dive)
                    DiveThroughEnemies();
                break;
            default:
                FireVolley();
                break;
        }
    }
}
