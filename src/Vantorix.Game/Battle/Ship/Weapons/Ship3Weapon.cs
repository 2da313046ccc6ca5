using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 3: parallel streams of bullets. Their number, size and speed grow with the power level. Some skins replace the
/// outermost pair by two guns that aim by themselves.
/// </summary>
public sealed class Ship3Weapon(PlayerController controller) : ShipWeapon(controller, ship: 3)
{
    const float BulletDamageFactor = 1.1f;
    const float EvolveDamageFactor = 1.064f;

    /// <summary>
    /// Damage of the bullets of the self-aiming guns, by power level. At some levels, it also applies to the streams.
    /// </summary>
    static readonly float[] AimedDamage = CreateDamageByPower(
        levels0To7: [0.384f, 0.575f, 0.69f, 0.767f, 0.821f, 1.15f, 1.15f, 1.15f],
        levels8To15: [1.15f, 1.15f, 1.15f, 1.15f, 1.15f, 1.15f, 1.15f, 1.15f],
        super: 1.15f
    );

    /// <summary>Damage of most bullets, before all factors and bonuses.</summary>
    const float StreamDamage = 1.15f;

    /// <summary>A single stream in the middle, or a pair with one stream on each side.</summary>
    /// <param name="X">Offset of the right stream; 0 for a single one.</param>
    /// <param name="Barrel">Counts from 0 in the middle. It decides the usual size and the drawing order.</param>
    /// <param name="LeftDamage">Damage of the left stream; null for that of the right one.</param>
    readonly record struct Stream(
        float X,
        float Y,
        int Barrel,
        float Damage = StreamDamage,
        bool IsLarge = false,
        float? LeftDamage = null
    )
    {
        public bool IsOutermost => X == OutermostX;
    }

    const float OutermostX = 0.47f;

    /// <summary>All seven streams, as the ship has them from power level 6 on.</summary>
    static readonly Stream[] AllStreams =
    [
        new(X: 0, Y: 0.15f, Barrel: 0),
        new(X: 0.15f, Y: 0.1f, Barrel: 1),
        new(X: 0.32f, Y: 0.05f, Barrel: 2),
        new(X: OutermostX, Y: 0, Barrel: 3),
    ];

    /// <summary>By power level.</summary>
    static readonly Stream[][] Volleys =
    [
        [new(X: 0, Y: 0, Barrel: 0)],
        [new(X: 0.1f, Y: 0, Barrel: 0)],
        [new(X: 0, Y: 0, Barrel: 0), new(X: 0.28f, Y: -0.1f, Barrel: 1)],
        [new(X: 0.08f, Y: 0, Barrel: 0), new(X: 0.28f, Y: -0.1f, Barrel: 1)],
        [new(X: 0, Y: 0.03f, Barrel: 0), new(X: 0.15f, Y: 0, Barrel: 1), new(X: 0.28f, Y: -0.1f, Barrel: 2)],
        [new(X: 0.15f, Y: 0.1f, Barrel: 0), new(X: 0.32f, Y: 0.05f, Barrel: 1), new(X: OutermostX, Y: 0, Barrel: 2)],
        AllStreams,
        CreateStreams(centerDamage: 2.3f),
        CreateStreams(centerDamage: 2.3f),
        AllStreams,
        CreateStreams(centerDamage: 2.3f),
        [
            AllStreams[0] with
            {
                Damage = 2.3f,
            },
            AllStreams[1] with
            {
                Damage = 2.3f,
                LeftDamage = StreamDamage,
            },
            AllStreams[2],
            AllStreams[3],
        ],
        CreateStreams(centerDamage: 2.3f, firstPairDamage: 1.3f, secondPairDamage: 1.3f),
        CreateStreams(centerDamage: 2.3f, firstPairDamage: 1.45f, secondPairDamage: 1.45f),
        CreateStreams(centerDamage: 4.6f, firstPairDamage: 1.45f, secondPairDamage: 1.45f, largeCenter: true),
        CreateStreams(
            centerDamage: 4.6f,
            firstPairDamage: 1.45f,
            secondPairDamage: 2.175f,
            largeCenter: true,
            largeSecond: true
        ),
        CreateStreams(centerDamage: 2.35f, firstPairDamage: 2, secondPairDamage: 2),
    ];

    /// <summary>By power level.</summary>
    static readonly float[] BulletSpeeds = [14, 14, 14, 14, 14, 14, 14, 14, 16, 18, 20, 22, 23, 24, 24, 24, 29];

    /// <summary>By barrel.</summary>
    static readonly float[] BulletScales = [1.12f, 1.06f, 1, 0.94f];

    /// <summary>
    /// Creates all seven streams with the given damage. Only that of the outermost pair is always the same.
    /// </summary>
    static Stream[] CreateStreams(
        float centerDamage,
        float firstPairDamage = StreamDamage,
        float secondPairDamage = StreamDamage,
        bool largeCenter = false,
        bool largeSecond = false
    ) =>
        [
            AllStreams[0] with
            {
                Damage = centerDamage,
                IsLarge = largeCenter,
            },
            AllStreams[1] with
            {
                Damage = firstPairDamage,
            },
            AllStreams[2] with
            {
                Damage = secondPairDamage,
                IsLarge = largeSecond,
            },
            AllStreams[3],
        ];

    public override ShotSound Sound => new("shot-needle", MinInterval: 0.12f);
    public override float DamageFactor => 1.0341f;
    public override bool KeepsEvolveDrones => Ship.IsEvolved;
    public override float[] PowerFactors { get; } =
        CreateFactorsByPower(
            levels0To2: [0.95f, 0.875f, 0.82f],
            levels11To15: [0.82f, 0.82f, 0.82f, 0.5412f, 0.5166f],
            super: 1.1357f
        );

    public override float ShotInterval
    {
        get
        {
            if (IsSuper)
                return 0.05f;
            return TableLevel <= 4 ? 0.115f : 0.12f - 0.0075f * (TableLevel - 4);
        }
    }

    public override void StartEvolving(float seconds) =>
        Ship.Evolution.Drones.LaunchForShip3(Ship.EvolveStage, seconds);

    public override void EndEvolving() => Ship.Evolution.Drones.RecallForShip3();

    public override void Fire()
    {
        int level = TableLevel;
        bool hasAimedGuns = HasSkinAbility;
        if (hasAimedGuns)
            FireAimedGuns(AimedDamage[level] * SuperWingFactor, BulletSpeeds[level]);
        // At these levels, there is no outermost pair yet that the self-aiming guns could replace. They come on top of
        // the streams, which are weaker in return.
        float? weakerDamage = hasAimedGuns && level is >= 1 and <= 4 ? AimedDamage[level] : null;
        foreach (Stream stream in Volleys[level])
        {
            bool isReplaced = hasAimedGuns && stream.IsOutermost;
            if (!isReplaced)
                FireStream(stream, weakerDamage ?? stream.Damage * SuperWingFactor, BulletSpeeds[level]);
        }
    }

    /// <param name="damage">Damage of the right bullet, and usually also of the left one.</param>
    void FireStream(Stream stream, float damage, float speed)
    {
        Vector2 from = Transform.Position + MainShotOffset;
        FireBullet(from + new Vector2(stream.X, stream.Y), damage, speed, barrel: stream.Barrel, large: stream.IsLarge);
        if (stream.X == 0)
            return;
        float leftDamage = stream.LeftDamage ?? damage;
        Vector2 left = from + new Vector2(-stream.X, stream.Y);
        FireBullet(left, leftDamage, speed, barrel: stream.Barrel, large: stream.IsLarge);
    }

    void FireAimedGuns(float damage, float speed)
    {
        if (Ship3AimingSkin.ActiveInstance is not { } guns)
            return;
        foreach (Transform muzzle in guns.Muzzles)
        {
            PlayerBullet bullet = FireBullet(muzzle.Position, damage, speed, muzzle.Rotation, barrel: 3);
            bullet.Glow.Show(PlayerBulletLooks.Instance.Ship3Skin4Glow);
        }
    }

    /// <param name="damage">Damage before all factors and bonuses.</param>
    /// <param name="barrel">Decides the usual size and the drawing order.</param>
    /// <param name="large">Whether the bullet is larger than usual. In super mode, all bullets are.</param>
    public PlayerBullet FireBullet(
        Vector2 position,
        float damage,
        float speed,
        float angle = 0,
        int barrel = 0,
        bool large = false
    )
    {
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("PlayerBullet", position, angle);
        bullet.SetAlphaAndScale(1, large || IsSuper ? LargeBulletScale : BulletScales[barrel]);
        // This duration is set when the ship evolves for the first time, and never reset.
        if (Ship.Evolution.Duration > 0)
            damage *= EvolveDamageFactor;
        bullet.Initialise(
            BulletHitShape.Needle,
            CalculateDamage(damage, BulletDamageFactor),
            speed,
            sortOrder: PlayerBullet.DefaultSortingOrder - barrel
        );
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship3Sprites[Skin, ShotStrength]);
        return bullet;
    }
}
