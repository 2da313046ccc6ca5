/*
 * Gives DroneGun its attack values and volleys, and fires each shot at its stored angle, so the
 * fan comes from the volley table.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Drone 2 fires in a fan.</summary>
public sealed class SpreaderDroneWeapon(DroneController drone) : DroneGun(drone, Attack, Volleys)
{
    static readonly DroneAttack Attack = new(
        VolleyDelay: 1.3f,
        DelayReduction: 0.05f,
        Damage: [3.1f, 3.5f, 4, 2.9f, 3.2f, 2.6f, 2.8f, 2.5f, 2.6f, 2.3f, 2.5f],
        BulletSpeeds
    );

    /// <summary>
    /// The volleys hold 2, 3, 4, 5, 6 and 8 bullets. Odd counts add a centre shot to the pairs: the
    /// fourth has one at 0, a pair at 3 and a pair at 6.
    /// </summary>
    static readonly Shot[][] Volleys =
    [
        CreatePair(0.12f, 5),
        [new(0), .. CreatePair(0.12f, 6)],
        [.. CreatePair(0.1f), .. CreatePair(0.15f, 6)],
        [new(0), .. CreatePair(0.1f, 3), .. CreatePair(0.15f, 6)],
        [.. CreatePair(0.1f), .. CreatePair(0.15f, 3.5f), .. CreatePair(0.15f, 7, 0)],
        [.. CreatePair(0.15f, 0, 0.5f), .. CreatePair(0.3f), .. CreatePair(0.45f, -3.5f), .. CreatePair(0.45f, -7, 0)],
    ];

    protected override string VolleySound => Sounds.GunDroneShot;

    protected override void FireShot(Shot shot, Vector2 position) => FireBullet(position, shot.Angle);
}
