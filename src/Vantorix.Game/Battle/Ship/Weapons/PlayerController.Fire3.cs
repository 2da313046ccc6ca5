using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 3: parallel streams of bullets. Their number, size and speed grow with the power level. Some skins replace the
/// outermost pair by two guns that aim by themselves.
/// </summary>
public partial class PlayerController
{
    /// <summary>Damage of most bullets, before all factors and bonuses.</summary>
    const float Ship3Damage = 1.15f;

    /// <summary>A single stream in the middle, or a pair with one stream on each side.</summary>
    /// <param name="X">Offset of the right stream; 0 for a single one.</param>
    /// <param name="Barrel">Counts from 0 in the middle. It decides the usual size and the drawing order.</param>
    /// <param name="LeftDamage">
    /// Damage of the left stream if it differs from that of the right one; otherwise 0.
    /// </param>
    readonly record struct Ship3Stream(
        float X,
        float Y,
        int Barrel,
        float Damage = Ship3Damage,
        bool IsLarge = false,
        float LeftDamage = 0
    )
    {
        public bool IsOutermost => X == Ship3OutermostX;
    }

    const float Ship3OutermostX = 0.47f;

    /// <summary>All seven streams, as the ship has them from power level 6 on.</summary>
    static readonly Ship3Stream[] Ship3AllStreams =
    [
        new(X: 0, Y: 0.15f, Barrel: 0),
        new(X: 0.15f, Y: 0.1f, Barrel: 1),
        new(X: 0.32f, Y: 0.05f, Barrel: 2),
        new(X: Ship3OutermostX, Y: 0, Barrel: 3),
    ];

    /// <summary>By power level.</summary>
    static readonly Ship3Stream[][] Ship3Volleys =
    [
        [new(X: 0, Y: 0, Barrel: 0)],
        [new(X: 0.1f, Y: 0, Barrel: 0)],
        [new(X: 0, Y: 0, Barrel: 0), new(X: 0.28f, Y: -0.1f, Barrel: 1)],
        [new(X: 0.08f, Y: 0, Barrel: 0), new(X: 0.28f, Y: -0.1f, Barrel: 1)],
        [new(X: 0, Y: 0.03f, Barrel: 0), new(X: 0.15f, Y: 0, Barrel: 1), new(X: 0.28f, Y: -0.1f, Barrel: 2)],
        [
            new(X: 0.15f, Y: 0.1f, Barrel: 0),
            new(X: 0.32f, Y: 0.05f, Barrel: 1),
            new(X: Ship3OutermostX, Y: 0, Barrel: 2),
        ],
        Ship3AllStreams,
        CreateShip3Streams(centerDamage: 2.3f),
        CreateShip3Streams(centerDamage: 2.3f),
        Ship3AllStreams,
        CreateShip3Streams(centerDamage: 2.3f),
        [
            Ship3AllStreams[0] with
            {
                Damage = 2.3f,
            },
            Ship3AllStreams[1] with
            {
                Damage = 2.3f,
                LeftDamage = Ship3Damage,
            },
            Ship3AllStreams[2],
            Ship3AllStreams[3],
        ],
        CreateShip3Streams(centerDamage: 2.3f, firstPairDamage: 1.3f, secondPairDamage: 1.3f),
        CreateShip3Streams(centerDamage: 2.3f, firstPairDamage: 1.45f, secondPairDamage: 1.45f),
        CreateShip3Streams(centerDamage: 4.6f, firstPairDamage: 1.45f, secondPairDamage: 1.45f, largeCenter: true),
        CreateShip3Streams(
            centerDamage: 4.6f,
            firstPairDamage: 1.45f,
            secondPairDamage: 2.175f,
            largeCenter: true,
            largeSecond: true
        ),
        CreateShip3Streams(centerDamage: 2.35f, firstPairDamage: 2, secondPairDamage: 2),
    ];

    /// <summary>By power level.</summary>
    public float[] Ship3BulletSpeeds = [14, 14, 14, 14, 14, 14, 14, 14, 16, 18, 20, 22, 23, 24, 24, 24, 29];

    /// <summary>By barrel.</summary>
    public float[] Ship3BulletScales = [1.12f, 1.06f, 1, 0.94f];

    /// <summary>
    /// Creates all seven streams with the given damage. Only that of the outermost pair is always the same.
    /// </summary>
    static Ship3Stream[] CreateShip3Streams(
        float centerDamage,
        float firstPairDamage = Ship3Damage,
        float secondPairDamage = Ship3Damage,
        bool largeCenter = false,
        bool largeSecond = false
    ) =>
        [
            Ship3AllStreams[0] with
            {
                Damage = centerDamage,
                IsLarge = largeCenter,
            },
            Ship3AllStreams[1] with
            {
                Damage = firstPairDamage,
            },
            Ship3AllStreams[2] with
            {
                Damage = secondPairDamage,
                IsLarge = largeSecond,
            },
            Ship3AllStreams[3],
        ];

    public void FireShip3(int level)
    {
        if (level < 0 || level >= Ship3Volleys.Length)
            return;
        bool hasAimedGuns = Skins.HasSpecialAbility(BattleSkins.OfShip(3));
        bool usesSkinDamage = hasAimedGuns && level is >= 1 and <= 4;
        float superFactor = level == WeaponPower.SuperLevel ? SuperMode.WingDamageFactor : 1;
        if (hasAimedGuns)
            FireShip3AimedGuns(level, Ship3Skin4Damage[level] * superFactor);
        Vector2 from = Transform.Position + MainShotOffset;
        float speed = Ship3BulletSpeeds[level];
        foreach (Ship3Stream stream in Ship3Volleys[level])
        {
            // The self-aiming guns replace the outermost pair.
            if (hasAimedGuns && stream.IsOutermost)
                continue;
            float damage = usesSkinDamage ? Ship3Skin4Damage[level] : stream.Damage * superFactor;
            float leftDamage = stream.LeftDamage > 0 ? stream.LeftDamage : damage;
            float scale = stream.IsLarge ? LargeBulletScale : 1;
            FireStreamBullet(new Vector2(stream.X, stream.Y), damage);
            if (stream.X != 0)
                FireStreamBullet(new Vector2(-stream.X, stream.Y), leftDamage);

            void FireStreamBullet(Vector2 offset, float bulletDamage) =>
                FireShip3Bullet(from, offset, bulletDamage, speed, angle: 0, isAimed: false, stream.Barrel, scale);
        }
    }

    void FireShip3AimedGuns(int level, float damage)
    {
        if (Ship3AimingSkin.ActiveInstance is not { } guns)
            return;
        foreach (Transform muzzle in guns.Muzzles)
        {
            FireShip3Bullet(
                muzzle.Position,
                offset: Vector2.Zero,
                damage,
                Ship3BulletSpeeds[level],
                muzzle.Rotation,
                isAimed: true,
                barrel: 3,
                scale: 1
            );
        }
    }

    /// <param name="damage">Damage before all factors and bonuses.</param>
    /// <param name="isAimed">Whether a self-aiming gun fires the bullet, which then glows.</param>
    /// <param name="barrel">Decides the usual size and the drawing order.</param>
    /// <param name="scale">1 for the usual size of the barrel.</param>
    public void FireShip3Bullet(
        Vector2 position,
        Vector2 offset,
        float damage,
        float speed,
        float angle,
        bool isAimed,
        int barrel,
        float scale
    )
    {
        if (SuperMode.IsActive)
            scale = LargeBulletScale;
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("BullPlayer", position + offset, angle);
        bullet.SetAlphaAndScale(1, scale == 1 ? Ship3BulletScales[barrel] : scale);
        if (Ship.Evolution.Duration > 0)
            damage *= Ship3EvolveDamageFactor;
        int sortOrder = PlayerBullet.DefaultSortingOrder - barrel;
        bullet.Initialise(
            BulletHitShape.Needle,
            Damage.OfShot(3, damage, Ship3DamageFactor),
            speed,
            sortOrder: sortOrder
        );
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship3Sprites[BattleSkins.OfShip(3), Power.ShotStrength]);
        if (isAimed)
            bullet.AttachGlow(PlayerBulletLooks.Instance.Ship3Skin4Glow);
    }
}
