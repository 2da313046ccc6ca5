using System.Numerics;

namespace Vantorix.Game;

/// <summary>Ship 1: a fan of bolts that widens with every level.</summary>
public partial class PlayerController
{
    static readonly Vector2 Nose = new(0, 1);

    static readonly Barrel[][] Ship1Volleys =
    [
        Fan(0),
        [new(new(-0.08f, 1), 0), new(new(0.08f, 1), 0)],
        [new(new(0, 1.1f), 0), new(new(-0.16f, 1), 0), new(new(0.16f, 1), 0)],
        Fan(2, 5),
        Fan(0, 2.5f, 5),
        Fan(2, 4, 6),
        Fan(0, 2.5f, 5, 7.5f),
        Fan(2, 4, 6, 8),
        Fan(0, 2.5f, 5, 7.5f, 10),
        Fan(2, 4, 6, 8, 10),
        Fan(0, 2.5f, 5, 7.5f, 10, 12.5f),
        Fan(1.5f, 3.5f, 5.5f, 7.5f, 9.5f, 11.5f),
        Fan(0, 1.5f, 3.5f, 5.5f, 7.5f, 9.5f, 11.5f),
        Fan(0.5f, 1.5f, 3.5f, 5.5f, 7.5f, 9.5f, 11.5f),
        Strengthen(Fan(0.5f, 1.5f, 3.5f, 5.5f, 7.5f, 9.5f, 11.5f), 0.5f, 3.5f),
        Strengthen(Fan(0.5f, 1.5f, 3.5f, 5.5f, 7.5f, 9.5f, 11.5f), 0.5f, 1.5f, 3.5f, 5.5f),
        Fan(0.5f, 2, 3.5f, 5, 7.5f, 10, 12.5f),
    ];

    /// <summary>Up to level 13, neighbouring levels share a volley.</summary>
    static readonly Barrel[][] Ship1EvolveVolleys =
    [
        Fan(1, 3),
        Fan(1, 3),
        Fan(1, 3),
        Fan(1, 3),
        Fan(1, 3, 6),
        Fan(1, 3, 6),
        Fan(1, 3, 6, 9),
        Fan(1, 3, 6, 9),
        Fan(1, 3, 6, 9, 12),
        Fan(1, 3, 6, 9, 12),
        Fan(1, 3, 6, 9, 12, 15),
        Fan(1, 3, 6, 9, 12, 15),
        Fan(1, 3, 6, 9, 12, 15, 18),
        Fan(1, 3, 6, 9, 12, 15, 18),
        Strengthen(Fan(1, 3, 6, 9, 12, 15, 18), 1, 6),
        Strengthen(Fan(1, 3, 6, 9, 12, 15, 18), 1, 3, 6, 9),
        Fan(1, 3, 6, 9, 12, 15, 18),
    ];

    const int SkinGlowFx = 4;

    /// <summary>Effect of the bullet being spawned: 0 for none, or <see cref="SkinGlowFx"/>.</summary>
    public int ship1skinFxId;

    public void Fire1(int level) => FireShip1(Ship1Volleys, level);

    public void FireRedEvolve(int level) => FireShip1(Ship1EvolveVolleys, level);

    void FireShip1(Barrel[][] volleys, int level)
    {
        if (level < 0 || level >= volleys.Length)
            return;
        bool isSuper = level == SUPER_LEVEL_BULL;
        Vector2 ship = Transform.Position;
        foreach (Barrel barrel in volleys[level])
        {
            float damage = isSuper ? 2 * dmgSuperWing : barrel.Damage;
            float speed = isSuper ? 16 : 14;
            float scale = barrel.Large ? bullScaleSuper : 1;
            Fire1_Main(ship + barrel.At, barrel.Angle, damage, speed, scale);
        }
    }

    public BulletController Fire1_Main(Vector2 posFire, float rot, float dmg, float speed, float scale)
    {
        int skin = ItemManager.SkinOf(1);
        ship1skinFxId = 0;
        if (Skins.HasExtras(skin))
        {
            ship1skinFxId = Math.Abs(rot) <= 3 ? SkinGlowFx : 0;
            rot *= 0.7f;
        }
        BulletController bullet = Pools.Spawn<BulletController>("BullPlayer", posFire, rot);
        ScaleByLevel(bullet, scale, 1.1f, 0.05f);
        if (isEvolved)
        {
            dmg *= bull1evolve_dmgMult;
            speed = 16.8f;
        }
        float damage = ShotDamage(1, dmg);
        if (ship1skinFxId == SkinGlowFx)
        {
            speed *= 1.025f;
            damage *= 1.2f;
        }
        bullet.setBull(BulletBox.Bolt, damage, speed);
        bullet.SetSprite(MGBulletConfig.instance.ship1_bull_sprites[skin, shotStrength]);
        if (isEvolved)
            bullet.AttachEvolveBullet1();
        bullet.AttachShip1SkinFx(ship1skinFxId);
        return bullet;
    }

    /// <summary>The bolts of the first two levels are larger, and super mode makes all bolts large.</summary>
    void ScaleByLevel(BulletController bullet, float scale, float firstScale, float scaleStep)
    {
        int level = tableLevel;
        if (super)
            scale = bullScaleSuper;
        if (level < 2)
            bullet.SetScaleFade(1, firstScale - scaleStep * level);
        else if (scale != 1)
            bullet.SetScaleFade(1, scale);
    }

    /// <summary>
    /// Creates a volley from the ship's nose: a pair of bullets for each angle, or a single one for an angle of 0.
    /// </summary>
    static Barrel[] Fan(params float[] angles) =>
        [
            .. angles.SelectMany(static angle =>
                angle == 0 ? [new Barrel(Nose, 0)] : new[] { new Barrel(Nose, angle), new Barrel(Nose, -angle) }
            ),
        ];

    /// <summary>Makes the bullets at these angles larger and stronger.</summary>
    static Barrel[] Strengthen(Barrel[] fan, params float[] angles) =>
        [
            .. fan.Select(barrel =>
                angles.Contains(Math.Abs(barrel.Angle)) ? barrel with { Damage = 1.25f, Large = true } : barrel
            ),
        ];
}
