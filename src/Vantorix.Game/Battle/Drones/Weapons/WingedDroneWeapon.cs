using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Drone 7 fires balls that grow, and opens a pair of wings that protects the ship from bullets.
/// </summary>
public sealed class WingedDroneWeapon(DroneController drone) : DroneGun(drone, Attack, Volleys)
{
    static readonly DroneAttack Attack = new(
        VolleyDelay: 2,
        DelayReduction: 0.1f,
        Damage: [8.4f, 9.8f, 11.2f, 8.4f, 9.4f, 7.7f, 8.4f, 7.3f, 7.9f, 8.4f, 9],
        Speed: HomingSpeeds
    );

    /// <summary>One volley for each volley level, and one for fully upgraded drones.</summary>
    static readonly Shot[][] Volleys =
    [
        CreateStream(2, startsWithPause: true),
        CreateStream(3, startsWithPause: true),
        CreateStream(4, startsWithPause: true),
        CreateStream(5, startsWithPause: true),
        CreateStream(5, startsWithPause: true),
        CreateStream(6, startsWithPause: true),
    ];

    DroneWings? wings;
    float wingSeconds;

    /// <summary>The wings. They are not part of the drone, because they stay open when it leaves.</summary>
    public DroneWings Wings =>
        wings.Exists() ? wings : wings = Templates.Create(DroneWings.Template, active: false).Get<DroneWings>()!;

    protected override string VolleySound => Sounds.CannonDroneShot;

    protected override void FireShot(Shot shot, Vector2 position) =>
        FireBullet(position, type: PlayerBulletType.Drone7PiercingBullet, hitShape: BulletHitShape.Ball);

    /// <summary>
    /// Opens the wings if the drone is in a mission or on trial. In all other battles, it comes from a <see
    /// cref="DronePickup"/>, which opens them.
    /// </summary>
    protected override void UpdateOtherAttacks()
    {
        if (DroneController.IsDemonstration)
            OpenWings();
    }

    /// <summary>Opens the wings after two seconds, for a while.</summary>
    public void OpenWings()
    {
        wingSeconds = 6 + 0.4f * PowerLevel;
        Drone.StartRoutine(OpenWingsLater());
    }

    IEnumerator OpenWingsLater()
    {
        yield return Wait.Seconds(2);
        Wings.OpenFor(wingSeconds);
    }
}
