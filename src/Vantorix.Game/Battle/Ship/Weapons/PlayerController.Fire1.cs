using System.Numerics;

namespace Vantorix.Game;

/// <summary>Ship 1: a fan of bolts that becomes wider and denser as the power level rises.</summary>
public partial class PlayerController
{
    static readonly Vector2 NosePosition = new(0, 1);

    /// <summary>By power level. The last row is for super mode.</summary>
    static readonly Barrel[][] Ship1Volleys =
    [
        CreateFan(0),
        [new(new(-0.08f, 1), Angle: 0), new(new(0.08f, 1), Angle: 0)],
        [new(new(0, 1.1f), Angle: 0), new(new(-0.16f, 1), Angle: 0), new(new(0.16f, 1), Angle: 0)],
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

    /// <summary>The same for the evolved ship. Up to level 13, neighbouring levels share a volley.</summary>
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

    public void FireShip1(int level) => FireShip1Volley(Ship1Volleys, level);

    public void FireEvolvedShip1(int level) => FireShip1Volley(Ship1EvolveVolleys, level);

    void FireShip1Volley(Barrel[][] volleys, int level)
    {
        if (level < 0 || level >= volleys.Length)
            return;
        bool isSuper = level == WeaponPower.SuperLevel;
        Vector2 ship = Transform.Position;
        foreach (Barrel barrel in volleys[level])
        {
            float damage = isSuper ? 2 * SuperMode.WingDamageFactor : barrel.Damage;
            float speed = isSuper ? 16 : 14;
            float scale = barrel.IsLarge ? LargeBulletScale : 1;
            FireShip1Bolt(ship + barrel.Position, barrel.Angle, damage, speed, scale);
        }
    }

    /// <param name="baseDamage">Damage before all factors and bonuses.</param>
    public PlayerBullet FireShip1Bolt(Vector2 position, float angle, float baseDamage, float speed, float scale)
    {
        int skin = BattleSkins.OfShip(1);
        // The ability of the later skins narrows the fan, and strengthens the bolts in its middle.
        bool hasAbility = Skins.HasSpecialAbility(skin);
        bool isStrengthened = hasAbility && Math.Abs(angle) <= 3;
        if (hasAbility)
            angle *= 0.7f;
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("BullPlayer", position, angle);
        ScaleByPower(bullet, scale, firstLevelScale: 1.1f, scaleStep: 0.05f);
        if (HasEvolvedWeapon)
        {
            baseDamage *= Ship1EvolveDamageFactor;
            speed = 16.8f;
        }
        float damage = Damage.OfShot(1, baseDamage);
        if (isStrengthened)
        {
            speed *= 1.025f;
            damage *= 1.2f;
        }
        bullet.Initialise(BulletHitShape.Bolt, damage, speed);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship1Sprites[skin, Power.ShotStrength]);
        if (HasEvolvedWeapon)
            bullet.GlowForEvolveStage1();
        if (isStrengthened)
            bullet.AttachGlow(PlayerBulletLooks.Instance.Ship1Skin4Glow);
        return bullet;
    }

    /// <summary>
    /// Scales a bullet of ship 1 or 2. At the first two power levels, the ships have few bullets, so these are larger.
    /// In super mode, all bullets are large.
    /// </summary>
    /// <param name="scaleStep">
    /// How much smaller the bullets of the second power level are than those of the first.
    /// </param>
    void ScaleByPower(PlayerBullet bullet, float scale, float firstLevelScale, float scaleStep)
    {
        int level = Power.TableLevel;
        if (SuperMode.IsActive)
            scale = LargeBulletScale;
        if (level < 2)
            bullet.SetAlphaAndScale(1, firstLevelScale - scaleStep * level);
        else if (scale != 1)
            bullet.SetAlphaAndScale(1, scale);
    }

    /// <summary>
    /// Creates a volley from the ship's nose: a pair of bullets for each angle, or a single one for an angle of 0.
    /// </summary>
    static Barrel[] CreateFan(params float[] angles)
    {
        List<Barrel> fan = [];
        foreach (float angle in angles)
        {
            fan.Add(new(NosePosition, angle));
            if (angle != 0)
                fan.Add(new(NosePosition, -angle));
        }
        return [.. fan];
    }

    /// <summary>Makes those bullets of a fan larger and stronger that fly at one of these angles.</summary>
    static Barrel[] Strengthen(Barrel[] fan, params float[] angles)
    {
        for (int i = 0; i < fan.Length; i++)
        {
            if (angles.Contains(Math.Abs(fan[i].Angle)))
                fan[i] = fan[i] with { Damage = 1.25f, IsLarge = true };
        }
        return fan;
    }
}
