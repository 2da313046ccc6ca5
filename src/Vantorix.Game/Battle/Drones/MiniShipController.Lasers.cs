using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Drone 4 fires a laser at the first target ahead, for two seconds at a time.</summary>
public partial class MiniShipController
{
    const int LaserTicks = 10;
    const float LaserTickSeconds = 0.2f;
    const float LaserReach = 12.8f;
    const float LaserSpreadAngle = 5.71f;

    /// <summary>The laser, and a second one for fully upgraded drones, which fire both at a slight angle.</summary>
    public ShipBeam[] laserObj = [];
    public float widthLaser = 0.2f;

    Routine? laserRoutine;

    void FireMiniShip4()
    {
        shootDelay = (5 - levelPower / 10f) * GetDroneEvolveBonusCooldownAttack(evolveLevel);
        StopLaser4();
        laserRoutine = StartRoutine(Burn());
    }

    IEnumerator Burn()
    {
        look.Charge(1);
        yield return Wait.Seconds(1);
        PlaySound(Sounds.SOUND_MINI_4);
        widthLaser = 0.2f + 0.03f * levelPower;
        ShowLaser(0, isFullyUpgraded ? -LaserSpreadAngle : 0);
        if (isFullyUpgraded)
            ShowLaser(1, LaserSpreadAngle);
        for (int i = 0; i < LaserTicks; i++)
        {
            if (isFullyUpgraded)
            {
                FireLaserMini4(Angles.Direction(90 - LaserSpreadAngle));
                FireLaserMini4(Angles.Direction(90 + LaserSpreadAngle));
            }
            else
            {
                FireLaserMini4(Vector2.UnitY);
            }
            yield return Wait.Seconds(LaserTickSeconds);
        }
        StopLaser4();
    }

    void ShowLaser(int index, float angle)
    {
        ShipBeam beam = laserObj[index];
        beam.Transform.LocalRotation = angle;
        beam.width = widthLaser * 0.9f;
        beam.GameObject.SetActive(true);
    }

    void StopLaser4()
    {
        StopRoutine(laserRoutine);
        laserRoutine = null;
        foreach (ShipBeam beam in laserObj)
            beam.GameObject.SetActive(false);
    }

    /// <summary>
    /// Hits the first target in the middle of the laser. If there is none, tries its left edge, then its right one.
    /// </summary>
    void FireLaserMini4(Vector2 direction)
    {
        Vector2 origin = Transform.Position;
        float halfWidth = widthLaser / 2;
        Hit? hit =
            HitScan.First(origin + new Vector2(0, 0.5f), 0, direction, LaserReach)
            ?? HitScan.First(origin + new Vector2(-halfWidth, 1), 0, direction, LaserReach)
            ?? HitScan.First(origin + new Vector2(halfWidth, 1), 0, direction, LaserReach);
        if (hit is { } target)
            HitScan.TryDamage(target.Object, damage / 3);
    }
}
