using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Drone 4 fires a laser at the first target ahead, for two seconds at a time.</summary>
public sealed class LaserDroneWeapon(DroneController drone) : DroneWeapon(drone, Attack)
{
    /// <summary>
    /// How often the laser does damage before it goes out. Each time, it does a third of <see
    /// cref="DroneWeapon.Damage"/>.
    /// </summary>
    const int DamageTicks = 10;
    const float SecondsPerTick = 0.2f;
    const float Reach = 12.8f;
    const float SpreadAngle = 5.71f;

    static readonly DroneAttack Attack = new(
        VolleyDelay: 1,
        DelayReduction: 0,
        Damage: [10.9f, 12.8f, 14.6f, 16.5f, 18.4f, 20.2f, 22.1f, 24, 25.8f, 27.7f, 29.6f]
    );

    /// <summary>The laser, and a second one for fully upgraded drones, which fire both at a slight angle.</summary>
    public ShipBeam[] Beams = [];

    float width;
    Routine? routine;

    /// <summary>
    /// Fires the laser. The first one comes a second after the arrival. The next ones follow every 4 to 5 seconds,
    /// depending on the power level, and faster if the drone has evolved.
    /// </summary>
    protected override void Fire()
    {
        VolleyDelay = (5 - PowerLevel / 10f) * EvolveDelayFactor;
        HoldFire();
        routine = Drone.StartRoutine(ChargeAndFire());
    }

    IEnumerator ChargeAndFire()
    {
        Drone.Look.Charge(1);
        yield return Wait.Seconds(1);
        PlaySound(Sounds.LaserDroneShot);
        width = 0.2f + 0.03f * PowerLevel;
        ShowBeam(0, IsFullyUpgraded ? -SpreadAngle : 0);
        if (IsFullyUpgraded)
            ShowBeam(1, SpreadAngle);
        for (int i = 0; i < DamageTicks; i++)
        {
            if (IsFullyUpgraded)
            {
                HitFirstTarget(Angles.ToDirection(90 - SpreadAngle));
                HitFirstTarget(Angles.ToDirection(90 + SpreadAngle));
            }
            else
            {
                HitFirstTarget(Vector2.UnitY);
            }
            yield return Wait.Seconds(SecondsPerTick);
        }
        HoldFire();
    }

    void ShowBeam(int index, float angle)
    {
        ShipBeam beam = Beams[index];
        beam.Transform.LocalRotation = angle;
        beam.Width = width * 0.9f;
        beam.GameObject.SetActive(true);
    }

    public override void HoldFire()
    {
        routine?.Stop();
        routine = null;
        foreach (ShipBeam beam in Beams)
            beam.GameObject.SetActive(false);
    }

    /// <summary>
    /// Hits the first target in the middle of the laser. If there is none, tries its left edge, then its right one.
    /// </summary>
    void HitFirstTarget(Vector2 direction)
    {
        Vector2 origin = Transform.Position;
        float halfWidth = width / 2;
        CastHit? hit =
            ShotTargets.FindFirst(origin + new Vector2(0, 0.5f), 0, direction, Reach)
            ?? ShotTargets.FindFirst(origin + new Vector2(-halfWidth, 1), 0, direction, Reach)
            ?? ShotTargets.FindFirst(origin + new Vector2(halfWidth, 1), 0, direction, Reach);
        if (hit is { } target)
            ShotTargets.TryDamage(target.Object, Damage / 3);
    }
}
