using System.Numerics;

namespace Vantorix.Game;

/// <summary>Drone 6 fires homing shots, and others that freeze enemies.</summary>
public sealed class FrostDroneWeapon(DroneController drone) : DroneGun(drone, Attack, Volleys)
{
    static readonly DroneAttack Attack = new(
        VolleyDelay: 2,
        DelayReduction: 0.05f,
        Damage: [4.7f, 5.5f, 6.3f, 7.1f, 7.9f, 6.5f, 7.1f, 7.7f, 8.3f, 8.9f, 9.5f],
        Speed: HomingSpeeds
    );

    /// <summary>The homing shots: one volley for each volley level, and one for fully upgraded drones.</summary>
    static readonly Shot[][] Volleys =
    [
        CreateStream(3),
        CreateStream(3),
        CreateStream(5, startsWithPause: true),
        CreateStream(5, startsWithPause: true),
        CreateStream(5, startsWithPause: true),
        CreateStream(5, startsWithPause: true),
    ];

    static readonly DroneShot FreezingShot = new("bullets/shard-2", ShotColor.Cyan);

    /// <summary>
    /// Horizontal offsets of the freezing shots that leave together, for the same levels as <see cref="Volleys"/>.
    /// </summary>
    static readonly float[][] FreezingShotOffsets =
    [
        [0],
        [0],
        [0],
        [-0.2f, 0.2f],
        [-0.2f, 0.2f],
        [0, -0.4f, 0.4f],
    ];

    float freezingShotDamage;
    float freezingShotSpeed;
    float freezingShotDelay;

    /// <summary>
    /// Seconds until the next freezing shots of each stream. One stream begins when the drone arrives, and another one
    /// whenever its power changes during the battle.
    /// </summary>
    readonly List<float> streamTimers = [];

    protected override void UpdateOtherAttacks()
    {
        freezingShotDamage = (1.5f + 0.5f * PowerLevel) * (1 + DamageBonusFraction);
        freezingShotSpeed = 16 + 0.6f * PowerLevel;
        freezingShotDelay = 2 - 0.1f * PowerLevel;
        StartStream();
    }

    void StartStream() => streamTimers.Add(freezingShotDelay);

    protected override void FireShot(Shot shot, Vector2 position)
    {
        PlaySound(Sounds.DroneFlight);
        FireBullet(position, target: FindTarget(shot.Lane));
    }

    public override void Update(float delta)
    {
        base.Update(delta);
        for (int i = 0; i < streamTimers.Count; i++)
        {
            streamTimers[i] -= delta;
            if (streamTimers[i] > 0)
                continue;
            streamTimers[i] += freezingShotDelay;
            FireFreezingShots();
        }
    }

    void FireFreezingShots()
    {
        foreach (float x in FreezingShotOffsets[VolleyIndex])
        {
            PlaySound(Sounds.GunDroneShot);
            Pools
                .Spawn<PlayerBullet>("PlayerBullet", Transform.Position + new Vector2(x, 0))
                .InitialiseForDrone(
                    GetSprite(FreezingShot),
                    BulletHitShape.Bolt,
                    freezingShotDamage,
                    freezingShotSpeed,
                    target: null,
                    PlayerBulletType.Drone6FreezingBullet
                );
        }
    }

    public override void HoldFire()
    {
        base.HoldFire();
        streamTimers.Clear();
    }
}
