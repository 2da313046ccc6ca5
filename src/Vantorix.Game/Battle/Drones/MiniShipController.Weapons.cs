namespace Vantorix.Game;

/// <summary>The shot timer, and the attack of each kind of drone.</summary>
public partial class MiniShipController
{
    const int Laser = 4;
    const int Thunder = 5;
    const int Frost = 6;
    const int Winged = 7;
    const int SelfDestructor = 8;
    const int Bomber = 9;
    const int Striker = 10;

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
