using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The drones that fire bullets: a stream, a fan, rockets, homing shots with frost, and balls that grow.
/// </summary>
public partial class DroneController
{
    const float MuzzleHeight = 0.2f;
    const float RocketTurn = 15;

    /// <summary>
    /// Stands for the shots with which drone 6 freezes enemies, where the other shots have the number of their drone.
    /// </summary>
    internal const int FrostShot = 0;

    /// <summary>One shot of a volley.</summary>
    /// <param name="Lane">Where the shot looks for its target: -1 to the left, 0 ahead, 1 to the right.</param>
    /// <param name="Delay">Seconds from the start of the volley.</param>
    readonly record struct Shot(float X, float Angle = 0, float Y = MuzzleHeight, int Lane = 0, float Delay = 0);

    /// <summary>
    /// The volleys of each kind of drone: one for each value of <see cref="VolleyLevel"/>, and one for fully upgraded
    /// drones.
    /// </summary>
    static readonly Dictionary<int, Shot[][]> Volleys = new()
    {
        [Gunner] =
        [
            [new(0)],
            Pair(0.1f),
            [new(0), .. Pair(0.15f)],
            Salvo(0.01f, Pair(0.1f), Pair(0.2f)),
            Salvo(0.01f, [new(0)], Pair(0.1f), Pair(0.2f)),
            Salvo(0.01f, Pair(0.1f), Pair(0.2f), Pair(0.3f)),
        ],
        [Spreader] =
        [
            Pair(0.12f, 5),
            [new(0), .. Pair(0.12f, 6)],
            [.. Pair(0.1f), .. Pair(0.15f, 6)],
            [new(0), .. Pair(0.1f, 3), .. Pair(0.15f, 6)],
            [.. Pair(0.1f), .. Pair(0.15f, 3.5f), .. Pair(0.15f, 7, 0)],
            [.. Pair(0.15f, 0, 0.5f), .. Pair(0.3f), .. Pair(0.45f, -3.5f), .. Pair(0.45f, -7, 0)],
        ],
        [Launcher] =
        [
            Salvo(0.1f, [], Rocket(0)),
            Salvo(0.1f, Rocket(0), Rocket(-15)),
            Salvo(0.1f, Rocket(0), Rocket(-15), Rocket(15)),
            Salvo(0.1f, Rocket(0), Rocket(-10), Rocket(10), Rocket(0)),
            Salvo(0.1f, Rocket(0), Rocket(-10), Rocket(10), Rocket(-5), Rocket(5)),
            Salvo(0.1f, [new(0, 2), new(0, -2)], Rocket(-12), Rocket(12), Rocket(-7), Rocket(7)),
        ],
        [Frost] = [Stream(3, 0), Stream(3, 0), Stream(5, 1), Stream(5, 1), Stream(5, 1), Stream(5, 1)],
        [Winged] = [Stream(2, 1), Stream(3, 1), Stream(4, 1), Stream(5, 1), Stream(5, 1), Stream(6, 1)],
    };

    /// <summary>Horizontal offsets of the frost shots, by <see cref="VolleyIndex"/>.</summary>
    static readonly float[][] FrostShotOffsets =
    [
        [0],
        [0],
        [0],
        [-0.2f, 0.2f],
        [-0.2f, 0.2f],
        [0, -0.4f, 0.4f],
    ];

    public float FrostDamage;
    public float FrostSpeed;
    public float FrostDelay;

    /// <summary>
    /// Seconds until the next frost shot of each stream. Every increase in power during a battle adds a stream.
    /// </summary>
    readonly List<float> frostTimers = [];

    readonly DelayedShots<(Shot Shot, Vector2 From)> delayedShots;

    public DroneController() => delayedShots = new(FireShot);

    /// <summary>Two shots that mirror each other.</summary>
    static Shot[] Pair(float x, float angle = 0, float y = MuzzleHeight) => [new(-x, -angle, y), new(x, angle, y)];

    static Shot[] Rocket(float angle) => [new(0, angle, Lane: Math.Sign(angle))];

    /// <summary>Several groups of shots, one after another.</summary>
    static Shot[] Salvo(float pause, params Shot[][] groups) =>
        [.. groups.SelectMany((group, i) => group.Select(shot => shot with { Delay = i * pause }))];

    /// <summary>Shots straight ahead, a tenth of a second apart. The first one comes after that many tenths.</summary>
    static Shot[] Stream(int count, int firstTenth) =>
        [.. Enumerable.Range(firstTenth, count).Select(static tenth => new Shot(0, Y: 0, Delay: tenth * 0.1f))];

    int VolleyIndex => IsFullyUpgraded ? 5 : VolleyLevel - 1;

    Sprite SpriteOf(int shot) => PlayerBulletLooks.Instance.DroneSprites.SpriteOf(shot, Skin);

    void FireVolley()
    {
        if (DroneNumber is Gunner or Spreader)
            PlaySound(Sounds.GunDrone);
        else if (DroneNumber == Winged)
            PlaySound(Sounds.CannonDrone);
        Vector2 from = Transform.Position;
        Look.Recoil();
        foreach (Shot shot in Volleys[DroneNumber][VolleyIndex])
        {
            if (shot.Delay == 0)
                FireShot((shot, from));
            else
                delayedShots.Add(shot.Delay, (shot, from));
        }
    }

    /// <summary>
    /// Fires one shot of a volley. With drone 1, it starts where the volley began; with all others, where the drone is
    /// at that moment.
    /// </summary>
    void FireShot((Shot Shot, Vector2 From) volley)
    {
        if (DroneNumber == Bomber)
        {
            ThrowBomb();
            return;
        }
        Shot shot = volley.Shot;
        Vector2 origin = DroneNumber == Gunner ? volley.From : Transform.Position;
        Vector2 position = origin + new Vector2(shot.X, shot.Y);
        switch (DroneNumber)
        {
            case Launcher:
                FireRocket(position, shot.Angle, FindTarget(shot.Lane));
                break;
            case Frost:
                PlaySound(Sounds.DroneFlight);
                FireBullet(position, angle: 0, Frost, Damage, CurrentBulletSpeed, target: FindTarget(shot.Lane));
                break;
            case Winged:
                FireBullet(
                    position,
                    angle: 0,
                    Winged,
                    Damage,
                    CurrentBulletSpeed,
                    PlayerBullet.Drone7PiercingBullet,
                    BulletHitShape.Ball
                );
                break;
            default:
                FireBullet(position, shot.Angle, DroneNumber, Damage, CurrentBulletSpeed);
                break;
        }
    }

    void FireBullet(
        Vector2 position,
        float angle,
        int shot,
        float damage,
        float speed,
        int type = PlayerBullet.OrdinaryBullet,
        int hitShape = BulletHitShape.Bolt,
        Transform? target = null
    ) =>
        Pools
            .Spawn<PlayerBullet>("BullPlayer", position, angle)
            .InitialiseForDrone(SpriteOf(shot), hitShape, damage, speed, target, type);

    void FireRocket(Vector2 position, float angle, Transform? target)
    {
        PlaySound(Sounds.RocketDrone);
        Pools
            .Spawn<PlayerBullet>("RocketMiniShip", position, angle)
            .InitialiseAsDroneRocket(
                SpriteOf(Launcher),
                Damage,
                CurrentBulletSpeed,
                target,
                scale: PowerLevel / 60f + 0.65f,
                PlayerBullet.Drone3Rocket,
                RocketTurn
            );
    }

    /// <summary>Returns the first target ahead, or in the lane to the left or right.</summary>
    Transform? FindTarget(int lane) => ShotTargets.FindNearest(Transform, lane);

    void AddFrostStream()
    {
        FrostDamage = (1.5f + 0.5f * PowerLevel) * (1 + DamageBonusFraction);
        FrostSpeed = 16 + 0.6f * PowerLevel;
        FrostDelay = 2 - 0.1f * PowerLevel;
        frostTimers.Add(FrostDelay);
    }

    void UpdateFrostShots(float delta)
    {
        for (int i = 0; i < frostTimers.Count; i++)
        {
            frostTimers[i] -= delta;
            if (frostTimers[i] > 0)
                continue;
            frostTimers[i] += FrostDelay;
            FireFrostShots();
        }
    }

    void FireFrostShots()
    {
        foreach (float x in FrostShotOffsets[VolleyIndex])
        {
            PlaySound(Sounds.GunDrone);
            FireBullet(
                Transform.Position + new Vector2(x, 0),
                angle: 0,
                FrostShot,
                FrostDamage,
                FrostSpeed,
                PlayerBullet.Drone6FreezingBullet
            );
        }
    }
}
