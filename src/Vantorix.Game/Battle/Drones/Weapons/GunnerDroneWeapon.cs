/*
 * Hands its attack values and volley table to DroneGun, then turns each shot it gets back into a
 * bullet at that shot's own angle, without passing a target.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Drone 1 fires straight ahead.</summary>
public sealed class GunnerDroneWeapon(DroneController drone) : DroneGun(drone, Attack, Volleys)
{
    static readonly DroneAttack Attack = new(
        VolleyDelay: 0.8f,
        DelayReduction: 1 / 30f,
        Damage: [3.8f, 4.3f, 4.9f, 2.7f, 3, 2.2f, 2.3f, 1.9f, 2, 1.7f, 1.8f],
        BulletSpeeds
    );

    /// <summary>
    /// Each volley has one bullet more than the one before, from one to six; the last three are
    /// split into groups 0.01 seconds apart.
    /// </summary>
    static readonly Shot[][] Volleys =
    [
        [new(0)],
        CreatePair(0.1f),
        [new(0), .. CreatePair(0.15f)],
        CreateSalvo(0.01f, CreatePair(0.1f), CreatePair(0.2f)),
        CreateSalvo(0.01f, [new(0)], CreatePair(0.1f), CreatePair(0.2f)),
        CreateSalvo(0.01f, CreatePair(0.1f), CreatePair(0.2f), CreatePair(0.3f)),
    ];

    protected override string VolleySound => Sounds.GunDroneShot;

    protected override bool DoesVolleyStayInPlace => true;

    protected override void FireShot(Shot shot, Vector2 position) => FireBullet(position, shot.Angle);
}
