using System.Numerics;

namespace Vantorix.Game;

/// <summary>Drone 3 fires homing rockets.</summary>
public sealed class LauncherDroneWeapon(DroneController drone) : DroneGun(drone, Attack, Volleys)
{
    /// <summary>Limit for turning towards the target, in degrees per update.</summary>
    const float MaxTurn = 15;

    static readonly float[] RocketSpeeds = [15, 17, 18, 18, 19, 20, 21, 22, 23, 24, 25];

    static readonly DroneAttack Attack = new(
        VolleyDelay: 2.5f,
        DelayReduction: 0.05f,
        Damage: [18, 21.2f, 24.4f, 13.8f, 15.4f, 11.3f, 12.4f, 10.1f, 10.9f, 9.4f, 10],
        RocketSpeeds
    );

    static readonly Shot[][] Volleys =
    [
        CreateSalvo(0.1f, [], CreateRocket(0)),
        CreateSalvo(0.1f, CreateRocket(0), CreateRocket(-15)),
        CreateSalvo(0.1f, CreateRocket(0), CreateRocket(-15), CreateRocket(15)),
        CreateSalvo(0.1f, CreateRocket(0), CreateRocket(-10), CreateRocket(10), CreateRocket(0)),
        CreateSalvo(0.1f, CreateRocket(0), CreateRocket(-10), CreateRocket(10), CreateRocket(-5), CreateRocket(5)),
        CreateSalvo(
            0.1f,
            [new(0, 2), new(0, -2)],
            CreateRocket(-12),
            CreateRocket(12),
            CreateRocket(-7),
            CreateRocket(7)
        ),
    ];

    static Shot[] CreateRocket(float angle) => [new(0, angle, Lane: Math.Sign(angle))];

    protected override void FireShot(Shot shot, Vector2 position)
    {
        Transform? target = FindTarget(shot.Lane);
        PlaySound(Sounds.RocketDrone);
        Pools
            .Spawn<PlayerBullet>("RocketMiniShip", position, shot.Angle)
            .InitialiseAsDroneRocket(
                GetSprite(Drone.Kind.Shot),
                Damage,
                BulletSpeed,
                target,
                scale: PowerLevel / 60f + 0.65f,
                PlayerBulletType.Drone3Rocket,
                MaxTurn
            );
    }
}
