using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 11: a volley of piercing shots every second, and a steady stream of small bullets. Rockets accompany every
/// third volley. After ten volleys, a special attack follows: frost slows down the bullets of all enemies, or fire
/// burns the whole field.
/// </summary>
public sealed partial class Ship11Weapon(PlayerController controller) : ShipWeapon(controller, ship: 11)
{
    const int VolleysBeforeSpecial = 10;
    const int VolleysPerRocketLaunch = 3;
    const int MaxRocketPairs = 3;

    /// <summary>Seconds between two volleys. A special attack takes effect after the same time.</summary>
    const float VolleyInterval = 1;

    /// <summary>Seconds between two salvos of a volley.</summary>
    const float SalvoInterval = 0.1f;

    /// <summary>Damage of each piercing shot and rocket, before all factors and bonuses.</summary>
    static readonly float[] MainDamage = CreateDamageByPower(
        levels0To7: [4, 5, 6, 5, 6, 7, 7, 8],
        levels8To15: [8, 9, 9, 10, 11, 11, 12, 12],
        super: 14
    );

    static readonly float[] SmallShotDamage = CreateDamageByPower(
        levels0To7: [2, 2.2f, 2.4f, 2.6f, 2.8f, 3, 3.2f, 3.4f],
        levels8To15: [3.6f, 3.8f, 4, 4.2f, 4.4f, 4.7f, 5.1f, 5.5f],
        super: 8
    );

    enum Gun
    {
        Center,
        InnerLeft,
        MiddleLeft,
        OuterLeft,
        InnerRight,
        MiddleRight,
        OuterRight,
        EvolvedCenter,
    }

    /// <summary>Sideways offsets, by <see cref="Gun"/>.</summary>
    static readonly float[] GunOffsets = [0, -0.4f, -0.55f, -0.7f, 0.4f, 0.55f, 0.7f, 0];

    static readonly Gun[] Center = [Gun.Center];
    static readonly Gun[] InnerPair = [Gun.InnerLeft, Gun.InnerRight];
    static readonly Gun[] MiddlePair = [Gun.MiddleLeft, Gun.MiddleRight];
    static readonly Gun[] OuterPair = [Gun.OuterLeft, Gun.OuterRight];

    /// <summary>
    /// A volley consists of several salvos, one shortly after the other, and each salvo of one or two shots. The first
    /// row whose power level the ship has reached applies.
    /// </summary>
    static readonly (int MinLevel, Gun[][] Salvos)[] Volleys =
    [
        (16, [Center, InnerPair, MiddlePair, OuterPair, MiddlePair]),
        (15, [Center, InnerPair, MiddlePair, OuterPair, Center]),
        (13, [Center, InnerPair, MiddlePair, OuterPair]),
        (10, [InnerPair, MiddlePair, OuterPair]),
        (8, [Center, InnerPair, MiddlePair]),
        (6, [InnerPair, MiddlePair]),
        (3, [Center, InnerPair]),
        (0, [InnerPair]),
    ];

    /// <summary>A shot that is fired after a delay.</summary>
    /// <param name="IsMain">Whether this is a piercing shot of a volley, not a small bullet.</param>
    readonly record struct Shot(bool IsMain, Gun Gun, float Damage, float Speed, float Scale);

    /// <summary>A rocket that is launched after a delay.</summary>
    readonly record struct Rocket(bool IsLeft, float Angle, float Damage, Transform? Target, int TargetSpawnCount);

    public Transform? LeftRocketMuzzle;
    public Transform? RightRocketMuzzle;
    public GameObject? FrostPulseEffect;

    /// <summary>Whether the next volley has to wait.</summary>
    public bool IsCoolingDown;

    int volleysSinceSpecial;

    DelayedShots<Shot>? delayedShots;
    DelayedShots<Rocket>? delayedRockets;
    float cooldownSecondsLeft;

    public override ShotSound Sound => new("shot-wave");
    public override float[] PowerFactors { get; } =
        CreateFactorsByPower(
            levels0To2: [1, 1.05f, 1.05f],
            levels11To15: [1.05f, 1.05f, 0.9429f, 0.914613f, 0.867468f],
            super: 1.19748f
        );

    public override void StartEvolving(float seconds)
    {
        FrostPulseEffect?.SetActive(true);
        if (Ship.EvolveStage >= 2)
            Ship.Evolution.Drones.LaunchForShip11(Ship.EvolveStage, seconds);
    }

    public override void EndEvolving() => Ship.Evolution.Drones.RecallForShip11();

    public override void Fire()
    {
        if (!IsCoolingDown)
            FireMainGuns(TableLevel);
        FireSmallShots(TableLevel);
    }

    /// <summary>Starts the next volley or special attack.</summary>
    void FireMainGuns(int level)
    {
        IsCoolingDown = true;
        cooldownSecondsLeft = VolleyInterval;
        if (volleysSinceSpecial >= VolleysBeforeSpecial)
        {
            volleysSinceSpecial = 0;
            ChooseSpecial(level);
            return;
        }
        volleysSinceSpecial++;
        if (volleysSinceSpecial % VolleysPerRocketLaunch == 0)
            LaunchRockets(level);
        FireVolley(level);
    }

    void FireVolley(int level)
    {
        float damage = MainDamage[level] * SuperWingFactor;
        Gun[][] salvos = Array.Find(Volleys, volley => level >= volley.MinLevel).Salvos;
        for (int salvo = 0; salvo < salvos.Length; salvo++)
        {
            foreach (Gun gun in salvos[salvo])
            {
                float speed = level switch
                {
                    <= 2 => 30,
                    >= 13 when gun == Gun.Center => 40,
                    _ => 35,
                };
                QueueShot(SalvoInterval * salvo, new Shot(IsMain: true, gun, damage, speed, Scale: 1));
            }
        }
    }

    void QueueShot(float delay, Shot shot)
    {
        delayedShots ??= new(FireShot);
        delayedShots.Add(delay, shot);
    }

    /// <summary>
    /// Launches pairs of rockets, one shortly after the other. The further apart they fly, the later.
    /// </summary>
    void LaunchRockets(int level)
    {
        int pairs = Math.Min(level / 4, MaxRocketPairs);
        for (int i = 0; i < pairs; i++)
        {
            float outwardAngle = 25 + 15 * i;
            float delay = 0.2f * i;
            QueueRocket(isLeft: true, -outwardAngle, MainDamage[level], delay, FindTargetOnLeft());
            QueueRocket(isLeft: false, outwardAngle, MainDamage[level], delay, FindTargetOnRight());
        }
    }

    /// <summary>Fires a shower of small bullets. That of the evolved ship is denser and wider.</summary>
    void FireSmallShots(int level)
    {
        float delay = GameRandom.Range(0f, 0.1f);
        float damage = SmallShotDamage[level];
        if (Ship.IsEvolved)
        {
            int evolvedCount = Math.Min(level + 12, 25);
            QueueSmallShots(evolvedCount, Gun.EvolvedCenter, damage * 0.5f, speed: 34, delay, scale: 1.2f);
            return;
        }
        int count = level == SuperLevel ? 11 : level / 2 + 4;
        QueueSmallShots(count, Gun.Center, damage, speed: 32, delay, scale: 0.9f + 0.02f * level);
    }

    /// <summary>Queues several small bullets at once.</summary>
    void QueueSmallShots(int count, Gun gun, float damage, float speed, float delay, float scale)
    {
        for (int i = 0; i < count; i++)
            QueueShot(delay, new Shot(IsMain: false, gun, damage, speed, scale));
    }

    void FireShot(Shot shot)
    {
        Vector2 muzzle = Transform.Position + new Vector2(GunOffsets[(int)shot.Gun], 0);
        float damage = CalculateDamage(shot.Damage);
        if (shot.IsMain)
        {
            PlayerBullet piercingShot = Pools.Spawn<PlayerBullet>("Ship11PiercingShot", muzzle);
            piercingShot.Initialise(BulletHitShape.Bolt, damage, shot.Speed, type: PlayerBulletType.Ship11PiercingShot);
            return;
        }
        // Random offsets make the bullets look like a shower instead of rows.
        float spread = shot.Gun switch
        {
            Gun.EvolvedCenter => 0.8f,
            Gun.Center => 0.3f,
            _ => 0,
        };
        Vector2 offset = new(GameRandom.Range(-spread, spread), GameRandom.Range(0f, 1.4f));
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("PlayerBullet", muzzle + offset);
        bullet.InitialiseWithTurnLimit(damage, shot.Speed, type: PlayerBulletType.Ship11SmallShot);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship11MainSprites[Skin, ShotStrength]);
        float scale = IsSuper ? LargeBulletScale : shot.Scale;
        if (scale != 1)
            bullet.SetAlphaAndScale(1, scale);
    }

    void QueueRocket(bool isLeft, float angle, float damage, float delay, Transform? target)
    {
        delayedRockets ??= new(LaunchRocket);
        delayedRockets.Add(delay, new Rocket(isLeft, angle, damage, target, target?.GameObject.SpawnCount ?? 0));
    }

    void LaunchRocket(Rocket rocket)
    {
        Transform muzzle = (rocket.IsLeft ? LeftRocketMuzzle : RightRocketMuzzle) ?? Transform;
        float damage = CalculateDamage(rocket.Damage) * SuperWingFactor;
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("Ship11Rocket", muzzle.Position, rocket.Angle);
        bullet.Initialise(
            BulletHitShape.Missile,
            damage,
            bulletSpeed: 10,
            rocket.Target,
            PlayerBulletType.Ship11FreezingRocket
        );
        // If the target has died during the delay, the rocket turns upwards instead of flying on sideways.
        bullet.Flight.TargetSpawnCount = rocket.TargetSpawnCount;
    }

    public override void ReleaseDelayedShots(float delta)
    {
        delayedShots?.ReleaseDueShots(delta);
        delayedRockets?.ReleaseDueShots(delta);
        AdvanceCooldown(delta);
        AdvanceSpecial(delta);
    }

    void AdvanceCooldown(float delta)
    {
        if (!IsCoolingDown)
            return;
        cooldownSecondsLeft -= delta;
        IsCoolingDown = cooldownSecondsLeft > 0;
    }

    public override void Reset()
    {
        delayedShots?.Clear();
        delayedRockets?.Clear();
        IsCoolingDown = false;
        chosenSpecial = Special.None;
    }
}
