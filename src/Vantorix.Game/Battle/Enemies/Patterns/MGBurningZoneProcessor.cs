namespace Vantorix.Game;

/// <summary>Lets the ground that a bullet sets on fire burn with the shot's own damage.</summary>
public class MGBurningZoneProcessor : MGSkarvelBulletProcessor
{
    public override void Process(GameObject bullet, SkarvelBaseShot shot)
    {
        if (bullet.GetInChildren<MGBurningZone>(inactive: true) is { } zone)
            zone.dmgPerSec = shot.damage;
    }
}
