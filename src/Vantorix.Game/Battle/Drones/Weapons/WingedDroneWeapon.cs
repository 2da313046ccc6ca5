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
        HomingSpeeds
    );

    static readonly Shot[][] Volleys =
    [
        CreateStream(2, 1),
        CreateStream(3, 1),
        CreateStream(4, 1),
        CreateStream(5, 1),
        CreateStream(5, 1),
        CreateStream(6, 1),
    ];

    DroneWings? wings;
    float wingSeconds;

    /// <summary>The wings. They are not part of the drone, because they stay open when it leaves.</summary>
    public DroneWings Wings =>
        wings.Exists() ? wings : wings = Templates.Create("DroneWings", active: false).Get<DroneWings>()!;

    protected override string VolleySound => Sounds.CannonDrone;

    protected override void FireShot(Shot shot, Vector2 position) =>
        FireBullet(position, type: PlayerBulletType.Drone7PiercingBullet, hitShape: BulletHitShape.Ball);

    /// <summary>Otherwise, <see cref="DronePickup"/> opens the wings.</summary>
    protected override void OnStrengthChanged()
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
