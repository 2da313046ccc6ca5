using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 11: a volley of piercing shots every second, and a steady stream of small bullets. Rockets accompany every
/// third volley. After ten volleys, a special attack follows: frost slows down the bullets of all enemies, or fire
/// burns the whole field.
/// </summary>
public partial class PlayerController
{
    const int Ship11VolleysBeforeSpecial = 10;
    const int Ship11VolleysPerRocketLaunch = 3;

    public enum Ship11Barrel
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

    /// <summary>Sideways offsets, by <see cref="Ship11Barrel"/>.</summary>
    static readonly float[] Ship11BarrelOffsets = [0, -0.4f, -0.55f, -0.7f, 0.4f, 0.55f, 0.7f, 0];

    static readonly Ship11Barrel[] Ship11Center = [Ship11Barrel.Center];
    static readonly Ship11Barrel[] Ship11InnerPair = [Ship11Barrel.InnerLeft, Ship11Barrel.InnerRight];
    static readonly Ship11Barrel[] Ship11MiddlePair = [Ship11Barrel.MiddleLeft, Ship11Barrel.MiddleRight];
    static readonly Ship11Barrel[] Ship11OuterPair = [Ship11Barrel.OuterLeft, Ship11Barrel.OuterRight];

    /// <summary>
    /// A volley consists of several salvos, one shortly after the other, and each salvo of one or two shots. The first
    /// row whose power level the ship has reached applies.
    /// </summary>
    static readonly (int MinLevel, Ship11Barrel[][] Salvos)[] Ship11Volleys =
    [
        (16, [Ship11Center, Ship11InnerPair, Ship11MiddlePair, Ship11OuterPair, Ship11MiddlePair]),
        (15, [Ship11Center, Ship11InnerPair, Ship11MiddlePair, Ship11OuterPair, Ship11Center]),
        (13, [Ship11Center, Ship11InnerPair, Ship11MiddlePair, Ship11OuterPair]),
        (10, [Ship11InnerPair, Ship11MiddlePair, Ship11OuterPair]),
        (8, [Ship11Center, Ship11InnerPair, Ship11MiddlePair]),
        (6, [Ship11InnerPair, Ship11MiddlePair]),
        (3, [Ship11Center, Ship11InnerPair]),
        (0, [Ship11InnerPair]),
    ];

    enum Ship11Special
    {
        None,
        Frost,
        Fire,
    }

    /// <summary>A shot that is fired after a delay.</summary>
    /// <param name="IsMain">Whether this is a piercing shot of a volley, not a small bullet.</param>
    readonly record struct Ship11Shot(bool IsMain, Ship11Barrel Barrel, float Damage, float Speed, float Scale);

    /// <summary>A rocket that is launched after a delay.</summary>
    readonly record struct Ship11Rocket(bool IsLeft, float Angle, float Damage, Transform? Target);

    // Seconds between the start of a volley and each of its salvos.
    public float Ship11SecondSalvoDelay = 0.1f;
    public float Ship11ThirdSalvoDelay = 0.2f;
    public float Ship11FourthSalvoDelay = 0.3f;
    public float Ship11FifthSalvoDelay = 0.4f;
    public Transform? Ship11LeftRocketMuzzle;
    public Transform? Ship11RightRocketMuzzle;
    public GameObject? Ship11FrostChosenEffect;
    public GameObject? Ship11FireChosenEffect;

    /// <summary>
    /// Damage of each piercing shot and rocket of the current volley, before all factors and bonuses.
    /// </summary>
    public float Ship11VolleyDamage;
    public int Ship11VolleysSinceSpecial;

    /// <summary>Seconds between two volleys. A special attack takes effect after the same time.</summary>
    public float Ship11VolleyInterval = 1;
    public bool IsShip11CoolingDown;

    DelayedShots<Ship11Shot>? ship11DelayedShots;
    DelayedShots<Ship11Rocket>? ship11DelayedRockets;
    float ship11CooldownSecondsLeft;

    /// <summary>The special attack that is about to take effect.</summary>
    Ship11Special ship11ChosenSpecial;
    float secondsToShip11Special;
    int ship11SpecialPower;

    /// <summary>Starts the next volley or special attack, once a second.</summary>
    public void FireShip11(int level)
    {
        if (IsShip11CoolingDown || level > WeaponPower.SuperLevel)
            return;
        IsShip11CoolingDown = true;
        ship11CooldownSecondsLeft = Ship11VolleyInterval;
        if (Ship11VolleysSinceSpecial >= Ship11VolleysBeforeSpecial)
        {
            Ship11VolleysSinceSpecial = 0;
            ChooseShip11Special(level);
            return;
        }
        Ship11VolleysSinceSpecial++;
        Ship11VolleyDamage = Ship11MainDamage[level] * 0.5f;
        if (Ship11VolleysSinceSpecial % Ship11VolleysPerRocketLaunch == 0)
            LaunchShip11Rockets(level);
        FireShip11Volley(level);
    }

    void FireShip11Volley(int level)
    {
        float damage = Ship11VolleyDamage * (level == WeaponPower.SuperLevel ? SuperMode.WingDamageFactor : 1);
        Ship11Barrel[][] salvos = Array.Find(Ship11Volleys, volley => level >= volley.MinLevel).Salvos;
        for (int salvo = 0; salvo < salvos.Length; salvo++)
        {
            foreach (Ship11Barrel barrel in salvos[salvo])
            {
                float speed = level switch
                {
                    <= 2 => 30,
                    >= 13 when barrel == Ship11Barrel.Center => 40,
                    _ => 35,
                };
                QueueShip11Shot(
                    DelayOfShip11Salvo(salvo),
                    new Ship11Shot(IsMain: true, barrel, damage, speed, Scale: 1)
                );
            }
        }
    }

    void QueueShip11Shot(float delay, Ship11Shot shot)
    {
        ship11DelayedShots ??= new(FireShip11Shot);
        ship11DelayedShots.Add(delay, shot);
    }

    float DelayOfShip11Salvo(int salvo) =>
        salvo switch
        {
            0 => 0,
            1 => Ship11SecondSalvoDelay,
            2 => Ship11ThirdSalvoDelay,
            3 => Ship11FourthSalvoDelay,
            _ => Ship11FifthSalvoDelay,
        };

    /// <summary>
    /// Launches pairs of rockets, one shortly after the other. The further apart they fly, the later.
    /// </summary>
    void LaunchShip11Rockets(int level)
    {
        int rockets = level < 14 ? level / 2 : 6;
        int pairs = rockets / 2;
        for (int i = 0; i < pairs; i++)
        {
            float outwardAngle = 25 + 15 * i;
            float delay = 0.2f * i;
            QueueShip11Rocket(
                isLeft: true,
                -outwardAngle,
                Ship11VolleyDamage,
                delay,
                ShotTargets.FindNearest(Transform, side: -1)
            );
            QueueShip11Rocket(
                isLeft: false,
                outwardAngle,
                Ship11VolleyDamage,
                delay,
                ShotTargets.FindNearest(Transform, side: 1)
            );
        }
    }

    /// <summary>Fires a shower of small bullets. That of the evolved ship is denser and wider.</summary>
    public void FireShip11SmallShots(int level)
    {
        float delay = GameRandom.Range(0f, 0.1f);
        float damage = Ship11SmallShotDamage[level];
        if (Ship.IsEvolved)
        {
            int evolvedCount = Math.Min(level + 12, 25);
            QueueShip11SmallShots(
                evolvedCount,
                Ship11Barrel.EvolvedCenter,
                damage * 0.5f,
                speed: 34,
                delay,
                scale: 1.2f
            );
            return;
        }
        int count = level == WeaponPower.SuperLevel ? 11 : level / 2 + 4;
        QueueShip11SmallShots(count, Ship11Barrel.Center, damage, speed: 32, delay, scale: 0.9f + 0.02f * level);
    }

    /// <summary>Queues several small bullets at once.</summary>
    public void QueueShip11SmallShots(
        int count,
        Ship11Barrel barrel,
        float damage,
        float speed,
        float delay,
        float scale
    )
    {
        for (int i = 0; i < count; i++)
            QueueShip11Shot(delay, new Ship11Shot(IsMain: false, barrel, damage, speed, scale));
    }

    void FireShip11Shot(Ship11Shot shot)
    {
        Vector2 muzzle = Transform.Position + new Vector2(Ship11BarrelOffsets[(int)shot.Barrel], 0);
        float damage = Damage.OfShot(11, shot.Damage);
        if (shot.IsMain)
        {
            PlayerBullet piercingShot = Pools.Spawn<PlayerBullet>("BulletMain11", muzzle);
            piercingShot.Initialise(BulletHitShape.Bolt, damage, shot.Speed, type: PlayerBullet.Ship11PiercingShot);
            return;
        }
        // Random offsets make the bullets look like a shower instead of rows.
        float spread = shot.Barrel switch
        {
            Ship11Barrel.EvolvedCenter => 0.8f,
            Ship11Barrel.Center => 0.3f,
            _ => 0,
        };
        Vector2 offset = new(GameRandom.Range(-spread, spread), GameRandom.Range(0f, 1.4f));
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("BullPlayer", muzzle + offset);
        bullet.InitialiseWithTurnLimit(damage, shot.Speed, type: PlayerBullet.Ship11SmallShot);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship11MainSprites[BattleSkins.OfShip(11), Power.ShotStrength]);
        float scale = SuperMode.IsActive ? LargeBulletScale : shot.Scale;
        if (scale != 1)
            bullet.SetAlphaAndScale(1, scale);
    }

    public void QueueShip11Rocket(bool isLeft, float angle, float damage, float delay, Transform? target)
    {
        ship11DelayedRockets ??= new(LaunchRocket);
        ship11DelayedRockets.Add(delay, new Ship11Rocket(isLeft, angle, damage, target));
    }

    void LaunchRocket(Ship11Rocket rocket)
    {
        Transform muzzle = (rocket.IsLeft ? Ship11LeftRocketMuzzle : Ship11RightRocketMuzzle) ?? Transform;
        float damage = Damage.OfShot(11, rocket.Damage) * SuperWingDamageFactor;
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("BulletRocket11", muzzle.Position, rocket.Angle);
        bullet.Initialise(
            BulletHitShape.Missile,
            damage,
            bulletSpeed: 10,
            rocket.Target,
            PlayerBullet.Ship11FreezingRocket
        );
    }

    void UpdateShip11(float delta)
    {
        ship11DelayedShots?.ReleaseDueShots(delta);
        ship11DelayedRockets?.ReleaseDueShots(delta);
        if (IsShip11CoolingDown)
        {
            ship11CooldownSecondsLeft -= delta;
            IsShip11CoolingDown = ship11CooldownSecondsLeft > 0;
        }
        if (ship11ChosenSpecial == Ship11Special.None)
            return;
        secondsToShip11Special -= delta;
        if (secondsToShip11Special <= 0)
            ReleaseShip11Special();
    }

    /// <summary>Chooses frost or fire at random, and announces it with an effect before it begins.</summary>
    void ChooseShip11Special(int level)
    {
        bool isFrost = GameRandom.Range(0, 2) == 1;
        ship11ChosenSpecial = isFrost ? Ship11Special.Frost : Ship11Special.Fire;
        ship11SpecialPower = level;
        secondsToShip11Special = Ship11VolleyInterval;
        GameObject? effect = isFrost ? Ship11FrostChosenEffect : Ship11FireChosenEffect;
        effect?.SetActive(true);
    }

    void ReleaseShip11Special()
    {
        bool isFrost = ship11ChosenSpecial == Ship11Special.Frost;
        ship11ChosenSpecial = Ship11Special.None;
        SoundManager.SharedInstance.PlayEffect(isFrost ? Sounds.Ship11Frost : Sounds.Ship11Fire);
        if (isFrost)
        {
            FrostEnemies();
        }
        else if (SuperMode.BurningFieldTemplate != null)
        {
            BurningZone zone = Pools.Spawn<BurningZone>(SuperMode.BurningFieldTemplate);
            zone.DamagePerSecond = PlayerBullet.WithDamageBonuses(Ship11BurnDamagePerSecond[ship11SpecialPower]);
        }
    }

    /// <summary>Slows down the bullets of all enemies. The effect lasts, and every frost adds to it.</summary>
    void FrostEnemies()
    {
        Ship.ShieldPulses.IceEffect?.Play();
        FrostPulseEffect?.SetActive(true);
        bool breaksShields = BattleSkins.OfShip(11) == 1;
        foreach (Enemy enemy in Battlefield.Enemies)
        {
            if (!enemy.IsBoss)
                enemy.Fire.BaseBulletSpeed *= 0.7f;
            if (breaksShields && enemy.ShieldBubble != null)
            {
                enemy.Shield.HasCycle = false;
                enemy.Shield.TurnOff();
            }
        }
    }

    void ResetShip11()
    {
        ship11DelayedShots?.Clear();
        ship11DelayedRockets?.Clear();
        IsShip11CoolingDown = false;
        ship11ChosenSpecial = Ship11Special.None;
    }
}
