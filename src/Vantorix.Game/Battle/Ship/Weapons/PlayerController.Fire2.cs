using System.Numerics;

namespace Vantorix.Game;

/// <summary>Ship 2: several barrels along the wings, each with its own angles.</summary>
public partial class PlayerController
{
    const float Ship2Damage = 1.452f;

    static readonly Vector2 InnerLeft = new(-0.25f, 1);
    static readonly Vector2 InnerRight = new(0.25f, 1);
    static readonly Vector2 CentreLeft = new(-0.075f, 1);
    static readonly Vector2 CentreRight = new(0.075f, 1);
    static readonly Vector2 MiddleLeft = new(-0.65f, 0.9f);
    static readonly Vector2 MiddleRight = new(0.65f, 0.9f);
    static readonly Vector2 OuterLeft = new(-0.85f, 0.6f);
    static readonly Vector2 OuterRight = new(0.85f, 0.6f);

    static readonly Barrel[] Ship2Level5 =
    [
        .. From(InnerLeft, 6.5f, 10),
        .. From(CentreLeft, 2.5f),
        .. From(CentreRight, -2.5f),
        .. From(InnerRight, -6.5f, -10),
    ];

    static readonly Barrel[] Ship2Level9 =
    [
        .. From(MiddleLeft, 10, 15),
        .. From(InnerLeft, 5, 10),
        .. From(CentreLeft, 2.5f),
        .. From(CentreRight, -2.5f),
        .. From(InnerRight, -5, -10),
        .. From(MiddleRight, -10, -15),
    ];

    static readonly Barrel[] Ship2Level10 = [.. Ship2Level9, .. From(CentreLeft, 0)];
    static readonly Barrel[] Ship2Level11 = [.. Ship2Level10, .. From(CentreRight, 0)];
    static readonly Barrel[] Ship2Wingtips = [.. From(OuterLeft, 15), .. From(OuterRight, -15)];
    static readonly Barrel[] Ship2Level13 = [.. Ship2Level11, .. Ship2Wingtips];

    static readonly Barrel[][] Ship2Volleys =
    [
        [new(Nose, 0, 1.283f)],
        [new(InnerLeft, 0, 1.252f), new(InnerRight, 0, 1.252f)],
        [.. From(InnerLeft, 0), .. From(Nose, 0), .. From(InnerRight, 0)],
        [.. From(InnerLeft, 7.5f), .. From(CentreLeft, 2.5f), .. From(CentreRight, -2.5f), .. From(InnerRight, -7.5f)],
        [.. From(InnerLeft, 5, 10), .. From(Nose, 0), .. From(InnerRight, -5, -10)],
        Ship2Level5,
        [
            .. From(InnerLeft, 6.5f, 10),
            .. From(MiddleLeft, 10),
            .. From(Nose, 0),
            .. From(InnerRight, -6.5f, -10),
            .. From(MiddleRight, -10),
        ],
        [.. Ship2Level5, .. From(MiddleLeft, 10), .. From(MiddleRight, -10)],
        [
            .. From(MiddleLeft, 10, 15),
            .. From(InnerLeft, 5, 10),
            .. From(Nose, 0),
            .. From(InnerRight, -5, -10),
            .. From(MiddleRight, -10, -15),
        ],
        Ship2Level9,
        Ship2Level10,
        Ship2Level11,
        [.. Ship2Level10, .. Ship2Wingtips],
        Ship2Level13,
        [
            .. Ship2Level13.Select(static barrel =>
                barrel switch
                {
                    { Angle: 0 } when IsCentre(barrel) => barrel with { Damage = 2.178f, Large = true },
                    { Angle: 5 or -5 } when IsInner(barrel) => barrel with { Damage = 1.815f, Large = true },
                    _ => barrel,
                }
            ),
        ],
        [
            .. Ship2Level13.Select(static barrel =>
                IsCentre(barrel) || IsInner(barrel) ? barrel with { Damage = 1.815f, Large = true } : barrel
            ),
        ],
        [
            .. From(OuterLeft, 15, 20),
            .. From(MiddleLeft, 10, 15),
            new(InnerLeft, 5, 2.52f),
            new(InnerLeft, 10, 2.52f),
            new(CentreRight, -2.5f, 2.64f),
            new(CentreLeft, 0, 2.64f),
            new(CentreLeft, 2.5f, 2.64f),
            new(InnerRight, -5, 2.64f),
            new(InnerRight, -10, 2.64f),
            new(MiddleRight, -10, 2.64f),
            .. From(MiddleRight, -15),
            .. From(OuterRight, -15, -20),
        ],
    ];

    /// <summary>
    /// How the later skins swing their fan: speed in radians per second, and the factor on its angles at full swing.
    /// </summary>
    public float ship2_skin4_rotSpeed = 3;
    public float ship2_skin4_maxRot = 1;

    public void Fire2(int level)
    {
        if (player.IsEvolving && level is >= 0 and < 4)
            level = 4;
        if (level < 0 || level >= Ship2Volleys.Length)
            return;
        float superFactor = level == SUPER_LEVEL_BULL ? dmgSuperWing : 1;
        Vector2 ship = Transform.Position;
        foreach (Barrel barrel in Ship2Volleys[level])
        {
            float scale = barrel.Large ? bullScaleSuper : 1;
            Fire2_Main(ship + barrel.At, barrel.Angle, barrel.Damage * superFactor, scale);
        }
    }

    public void Fire2_Main(Vector2 posFire, float rot, float dmg, float scale)
    {
        int skin = ItemManager.SkinOf(2);
        if (player.IsEvolving)
        {
            rot *= isEvolved ? -0.5f : 0.2f;
            dmg *= bull2evolve_dmgMult[player.evolveLevel];
        }
        else if (Skins.HasExtras(skin))
        {
            rot *= ship2_skin4_maxRot * (float)Math.Sin(Time.Now * ship2_skin4_rotSpeed);
        }
        BulletController bullet = Pools.Spawn<BulletController>("BullPlayer", posFire, rot);
        ScaleByLevel(bullet, scale, 1.3f, 0.15f);
        float speed = isEvolved ? 21 : 14;
        bullet.setBull(BulletBox.Needle, ShotDamage(2, dmg, DMGMULT_2), speed);
        bullet.SetSprite(MGBulletConfig.instance.ship2_bull_sprites[skin, shotStrength]);
        if (isEvolved)
            bullet.AttachEvolveBullet2();
    }

    static bool IsCentre(Barrel barrel) => barrel.At == CentreLeft || barrel.At == CentreRight;

    static bool IsInner(Barrel barrel) => barrel.At == InnerLeft || barrel.At == InnerRight;

    /// <summary>Creates one bullet for each angle, all from the same place.</summary>
    static Barrel[] From(Vector2 offset, params float[] angles) =>
        [.. angles.Select(angle => new Barrel(offset, angle, Ship2Damage))];
}
