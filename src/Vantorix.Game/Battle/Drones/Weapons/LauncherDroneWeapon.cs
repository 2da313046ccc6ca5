using System.Numerics;

namespace Vantorix.Game;

/// <summary>Drone 3 fires homing rockets.</summary>
public sealed class LauncherDroneWeapon(DroneController drone) : DroneGun(drone, Attack, Volleys)
{
    /// <summary>Limit for turning towards the target, in degrees per update.</summary>
    const float MaxTurn = 15;
    const float SecondsBetweenRockets = 0.1f;

    /// <summary>By power level.</summary>
    static readonly float[] RocketSpeeds = [15, 17, 18, 18, 19, 20, 21, 22, 23, 24, 25];

    static readonly DroneAttack Attack = new(
        VolleyDelay: 2.5f,
        DelayReduction: 0.05f,
        Damage: [18, 21.2f, 24.4f, 13.8f, 15.4f, 11.3f, 12.4f, 10.1f, 10.9f, 9.4f, 10],
        RocketSpeeds
    );

    /// <summary>
    /// One volley for each volley level, and one for fully upgraded drones. The rockets of a volley start one after
    /// another. The only rocket of the first volley comes with a short delay.
    /// </summary>
    static readonly Shot[][] Volleys =
    [
        [CreateRocket(0) with { Delay = SecondsBetweenRockets }],
        CreateRockets(0, -15),
        CreateRockets(0, -15, 15),
        CreateRockets(0, -10, 10, 0),
        CreateRockets(0, -10, 10, -5, 5),
        // Starts with a pair of rockets at the same time.
        CreateSalvo(
            SecondsBetweenRockets,
            [new(X: 0, Angle: 2), new(X: 0, Angle: -2)],
            [CreateRocket(-12)],
            [CreateRocket(12)],
            [CreateRocket(-7)],
            [CreateRocket(7)]
        ),
    ];

    static Shot[] CreateRockets(params float[] angles) =>
        CreateSalvo(SecondsBetweenRockets, [.. angles.Select(static angle => new[] { CreateRocket(angle) })]);

    /// <summary>A rocket that starts to one side also looks for its target there.</summary>
    static Shot CreateRocket(float angle) => new(0, angle, Lane: Math.Sign(angle));

    protected override void FireShot(Shot shot, Vector2 position)
    {
        Transform? target = FindTarget(shot.Lane);
        PlaySound(Sounds.RocketDroneShot);
        Pools
            .Spawn<PlayerBullet>("DroneRocket", position, shot.Angle)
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
