using System.Numerics;

namespace Vantorix.Game;

/// <summary>Ship 1: a fan of bolts that widens with every level.</summary>
public partial class PlayerController
{
    static readonly Vector2 NosePosition = new(0, 1);

    static readonly Barrel[][] Ship1Volleys =
    [
        CreateFan(0),
        [new(new(-0.08f, 1), 0), new(new(0.08f, 1), 0)],
        [new(new(0, 1.1f), 0), new(new(-0.16f, 1), 0), new(new(0.16f, 1), 0)],
        CreateFan(2, 5),
        CreateFan(0, 2.5f, 5),
        CreateFan(2, 4, 6),
        CreateFan(0, 2.5f, 5, 7.5f),
        CreateFan(2, 4, 6, 8),
        CreateFan(0, 2.5f, 5, 7.5f, 10),
        CreateFan(2, 4, 6, 8, 10),
        CreateFan(0, 2.5f, 5, 7.5f, 10, 12.5f),
        CreateFan(1.5f, 3.5f, 5.5f, 7.5f, 9.5f, 11.5f),
        CreateFan(0, 1.5f, 3.5f, 5.5f, 7.5f, 9.5f, 11.5f),
        CreateFan(0.5f, 1.5f, 3.5f, 5.5f, 7.5f, 9.5f, 11.5f),
        Strengthen(CreateFan(0.5f, 1.5f, 3.5f, 5.5f, 7.5f, 9.5f, 11.5f), 0.5f, 3.5f),
        Strengthen(CreateFan(0.5f, 1.5f, 3.5f, 5.5f, 7.5f, 9.5f, 11.5f), 0.5f, 1.5f, 3.5f, 5.5f),
        CreateFan(0.5f, 2, 3.5f, 5, 7.5f, 10, 12.5f),
    ];

    /// <summary>Up to level 13, neighbouring levels share a volley.</summary>
    static readonly Barrel[][] Ship1EvolveVolleys =
    [
        CreateFan(1, 3),
        CreateFan(1, 3),
        CreateFan(1, 3),
        CreateFan(1, 3),
        CreateFan(1, 3, 6),
        CreateFan(1, 3, 6),
        CreateFan(1, 3, 6, 9),
        CreateFan(1, 3, 6, 9),
        CreateFan(1, 3, 6, 9, 12),
        CreateFan(1, 3, 6, 9, 12),
        CreateFan(1, 3, 6, 9, 12, 15),
        CreateFan(1, 3, 6, 9, 12, 15),
        CreateFan(1, 3, 6, 9, 12, 15, 18),
        CreateFan(1, 3, 6, 9, 12, 15, 18),
        Strengthen(CreateFan(1, 3, 6, 9, 12, 15, 18), 1, 6),
        Strengthen(CreateFan(1, 3, 6, 9, 12, 15, 18), 1, 3, 6, 9),
        CreateFan(1, 3, 6, 9, 12, 15, 18),
    ];

    const int SkinGlowEffect = 4;

    /// <summary>Effect of the bullet being spawned: 0 for none, or <see cref="SkinGlowEffect"/>.</summary>
    public int Ship1SkinEffect;

    public void FireShip1(int level) => FireVolley1(Ship1Volleys, level);

    public void FireEvolvedShip1(int level) => FireVolley1(Ship1EvolveVolleys, level);

    void FireVolley1(Barrel[][] volleys, int level)
    {
        if (level < 0 || level >= volleys.Length)
            return;
        bool isSuper = level == SuperModePower;
        Vector2 ship = Transform.Position;
        foreach (Barrel barrel in volleys[level])
        {
            float damage = isSuper ? 2 * WingDamageFactorInSuper : barrel.Damage;
            float speed = isSuper ? 16 : 14;
            float scale = barrel.IsLarge ? LargeBulletScale : 1;
            FireBolt1(ship + barrel.Position, barrel.Angle, damage, speed, scale);
        }
    }

    public PlayerBullet FireBolt1(Vector2 posFire, float rot, float dmg, float speed, float scale)
    {
        int skin = PlayerState.SkinOf(1);
        Ship1SkinEffect = 0;
        if (Skins.HasSpecialAbility(skin))
        {
            Ship1SkinEffect = Math.Abs(rot) <= 3 ? SkinGlowEffect : 0;
            rot *= 0.7f;
        }
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("BullPlayer", posFire, rot);
        ScaleByPower(bullet, scale, 1.1f, 0.05f);
        if (HasEvolvedWeapon)
        {
            dmg *= Ship1EvolveDamageFactor;
            speed = 16.8f;
        }
        float damage = ShotDamage(1, dmg);
        if (Ship1SkinEffect == SkinGlowEffect)
        {
            speed *= 1.025f;
            damage *= 1.2f;
        }
        bullet.Initialise(BulletHitShape.Bolt, damage, speed);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship1Sprites[skin, ShotStrength]);
        if (HasEvolvedWeapon)
            bullet.GlowForEvolveLevel1();
        bullet.GlowForShip1Skin(Ship1SkinEffect);
        return bullet;
    }

    /// <summary>The bolts of the first two levels are larger, and super mode makes all bolts large.</summary>
    void ScaleByPower(PlayerBullet bullet, float scale, float firstScale, float scaleStep)
    {
        int level = TablePower;
        if (IsSuper)
            scale = LargeBulletScale;
        if (level < 2)
            bullet.SetAlphaAndScale(1, firstScale - scaleStep * level);
        else if (scale != 1)
            bullet.SetAlphaAndScale(1, scale);
    }

    /// <summary>
    /// Creates a volley from the ship's nose: a pair of bullets for each angle, or a single one for an angle of 0.
    /// </summary>
    static Barrel[] CreateFan(params float[] angles) =>
        [
            .. angles.SelectMany(static angle =>
                angle == 0
                    ? [new Barrel(NosePosition, 0)]
                    : new[] { new Barrel(NosePosition, angle), new Barrel(NosePosition, -angle) }
            ),
        ];

    /// <summary>Makes the bullets at these angles larger and stronger.</summary>
    static Barrel[] Strengthen(Barrel[] fan, params float[] angles) =>
        [
            .. fan.Select(barrel =>
                angles.Contains(Math.Abs(barrel.Angle)) ? barrel with { Damage = 1.25f, IsLarge = true } : barrel
            ),
        ];
}
