using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Drone 4 fires a laser at the first target ahead, for two seconds at a time.</summary>
public partial class DroneController
{
    /// <summary>Number of times that the laser does damage before it goes out.</summary>
    const int LaserTicks = 10;
    const float LaserTickSeconds = 0.2f;
    const float LaserReach = 12.8f;
    const float LaserSpreadAngle = 5.71f;

    /// <summary>The laser, and a second one for fully upgraded drones, which fire both at a slight angle.</summary>
    public ShipBeam[] Lasers = [];
    public float LaserWidth = 0.2f;

    Routine? laserRoutine;

    void StartLaser()
    {
        VolleyDelay = (5 - PowerLevel / 10f) * GetEvolveDelayFactor(EvolveStage);
        StopLaser();
        laserRoutine = StartRoutine(FireLaser());
    }

    IEnumerator FireLaser()
    {
        Look.Charge(1);
        yield return Wait.Seconds(1);
        PlaySound(Sounds.LaserDrone);
        LaserWidth = 0.2f + 0.03f * PowerLevel;
        ShowLaser(0, IsFullyUpgraded ? -LaserSpreadAngle : 0);
        if (IsFullyUpgraded)
            ShowLaser(1, LaserSpreadAngle);
        for (int i = 0; i < LaserTicks; i++)
        {
            if (IsFullyUpgraded)
            {
                HitWithLaser(Angles.Direction(90 - LaserSpreadAngle));
                HitWithLaser(Angles.Direction(90 + LaserSpreadAngle));
            }
            else
            {
                HitWithLaser(Vector2.UnitY);
            }
            yield return Wait.Seconds(LaserTickSeconds);
        }
        StopLaser();
    }

    void ShowLaser(int index, float angle)
    {
        ShipBeam beam = Lasers[index];
        beam.Transform.LocalRotation = angle;
        beam.Width = LaserWidth * 0.9f;
        beam.GameObject.SetActive(true);
    }

    void StopLaser()
    {
        StopRoutine(laserRoutine);
        laserRoutine = null;
        foreach (ShipBeam beam in Lasers)
            beam.GameObject.SetActive(false);
    }

    /// <summary>
    /// Hits the first target in the middle of the laser. If there is none, tries its left edge, then its right one.
    /// </summary>
    void HitWithLaser(Vector2 direction)
    {
        Vector2 origin = Transform.Position;
        float halfWidth = LaserWidth / 2;
        CastHit? hit =
            ShotTargets.FindFirst(origin + new Vector2(0, 0.5f), 0, direction, LaserReach)
            ?? ShotTargets.FindFirst(origin + new Vector2(-halfWidth, 1), 0, direction, LaserReach)
            ?? ShotTargets.FindFirst(origin + new Vector2(halfWidth, 1), 0, direction, LaserReach);
        if (hit is { } target)
            ShotTargets.TryDamage(target.Object, Damage / 3);
    }
}
