using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 3: parallel streams that grow in number, size and speed. Some skins have two guns that aim by themselves.
/// </summary>
public partial class PlayerController
{
    const float Ship3Damage = 1.15f;

    /// <summary>A stream in the middle, or one on each side of the ship.</summary>
    /// <param name="X">Offset of the right stream; 0 for a single one in the middle.</param>
    /// <param name="Barrel">Sets the default scale and the drawing order.</param>
    /// <param name="LeftDamage">Damage of the left stream; 0 if both deal the same.</param>
    readonly record struct Stream(
        float X,
        float Y,
        int Barrel,
        float Damage = Ship3Damage,
        bool IsLarge = false,
        float LeftDamage = 0
    )
    {
        public bool IsOutermost => X == OutermostX3;
    }

    const float OutermostX3 = 0.47f;

    static readonly Stream[] Ship3Full =
    [
        new(0, 0.15f, 0),
        new(0.15f, 0.1f, 1),
        new(0.32f, 0.05f, 2),
        new(OutermostX3, 0, 3),
    ];

    /// <summary>By power level.</summary>
    static readonly Stream[][] Ship3Volleys =
    [
        [new(0, 0, 0)],
        [new(0.1f, 0, 0)],
        [new(0, 0, 0), new(0.28f, -0.1f, 1)],
        [new(0.08f, 0, 0), new(0.28f, -0.1f, 1)],
        [new(0, 0.03f, 0), new(0.15f, 0, 1), new(0.28f, -0.1f, 2)],
        [new(0.15f, 0.1f, 0), new(0.32f, 0.05f, 1), new(OutermostX3, 0, 2)],
        Ship3Full,
        CreateStreams3(2.3f),
        CreateStreams3(2.3f),
        Ship3Full,
        CreateStreams3(2.3f),
        [
            Ship3Full[0] with
            {
                Damage = 2.3f,
            },
            Ship3Full[1] with
            {
                Damage = 2.3f,
                LeftDamage = Ship3Damage,
            },
            Ship3Full[2],
            Ship3Full[3],
        ],
        CreateStreams3(2.3f, 1.3f, 1.3f),
        CreateStreams3(2.3f, 1.45f, 1.45f),
        CreateStreams3(4.6f, 1.45f, 1.45f, largeCentre: true),
        CreateStreams3(4.6f, 1.45f, 2.175f, largeCentre: true, largeSecond: true),
        CreateStreams3(2.35f, 2, 2),
    ];

    /// <summary>By power level.</summary>
    public float[] Ship3BulletSpeeds = [14, 14, 14, 14, 14, 14, 14, 14, 16, 18, 20, 22, 23, 24, 24, 24, 29];

    /// <summary>By barrel.</summary>
    public float[] Ship3BulletScales = [1.12f, 1.06f, 1, 0.94f];

    /// <summary>
    /// Creates a full volley whose inner streams deal other damage. The outermost pair is always the same.
    /// </summary>
    static Stream[] CreateStreams3(
        float centreDamage,
        float firstPairDamage = Ship3Damage,
        float secondPairDamage = Ship3Damage,
        bool largeCentre = false,
        bool largeSecond = false
    ) =>
        [
            Ship3Full[0] with
            {
                Damage = centreDamage,
                IsLarge = largeCentre,
            },
            Ship3Full[1] with
            {
                Damage = firstPairDamage,
            },
            Ship3Full[2] with
            {
                Damage = secondPairDamage,
                IsLarge = largeSecond,
            },
            Ship3Full[3],
        ];

    public void FireShip3(int level)
    {
        if (level < 0 || level >= Ship3Volleys.Length)
            return;
        bool hasAimedGuns = Skins.HasSpecialAbility(BattleSkins.OfShip(3));
        bool usesSkinDamage = hasAimedGuns && level is >= 1 and <= 4;
        float superFactor = level == SuperModePower ? WingDamageFactorInSuper : 1;
        if (hasAimedGuns)
            FireAimedGuns3(level, Ship3Skin4Damage[level] * superFactor);
        Vector2 from = Transform.Position + MainShotOffset;
        float speed = Ship3BulletSpeeds[level];
        foreach (Stream stream in Ship3Volleys[level])
        {
            // The self-aiming guns replace the outermost pair.
            if (hasAimedGuns && stream.IsOutermost)
                continue;
            float damage = usesSkinDamage ? Ship3Skin4Damage[level] : stream.Damage * superFactor;
            float leftDamage = stream.LeftDamage > 0 ? stream.LeftDamage : damage;
            float scale = stream.IsLarge ? LargeBulletScale : 1;
            FireBullet3(from, new Vector2(stream.X, stream.Y), damage, speed, 0, false, stream.Barrel, scale);
            if (stream.X != 0)
                FireBullet3(from, new Vector2(-stream.X, stream.Y), leftDamage, speed, 0, false, stream.Barrel, scale);
        }
    }

    void FireAimedGuns3(int level, float damage)
    {
        if (Ship3AimingSkin.ActiveInstance is not { } guns)
            return;
        foreach (Transform muzzle in guns.Muzzles)
            FireBullet3(muzzle.Position, Vector2.Zero, damage, Ship3BulletSpeeds[level], muzzle.Rotation, true, 3, 1);
    }

    /// <param name="barrel">Sets the default scale and the drawing order.</param>
    /// <param name="scale">1 for the barrel's default scale.</param>
    public void FireBullet3(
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
        if (IsSuper)
            scale = LargeBulletScale;
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("BullPlayer", position + offset, angle);
        bullet.SetAlphaAndScale(1, scale == 1 ? Ship3BulletScales[barrel] : scale);
        if (Ship.EvolvedSeconds > 0)
            damage *= Ship3EvolveDamageFactor;
        int sortOrder = PlayerBullet.DefaultSortingOrder - barrel;
        bullet.Initialise(BulletHitShape.Needle, ShotDamage(3, damage, Ship3DamageFactor), speed, sortOrder: sortOrder);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship3Sprites[BattleSkins.OfShip(3), ShotStrength]);
        if (isAimed)
            bullet.AttachGlow(PlayerBulletLooks.Instance.Ship3Skin4Glow);
    }
}
