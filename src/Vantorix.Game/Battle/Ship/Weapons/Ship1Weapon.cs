using System.Numerics;

namespace Vantorix.Game;

/// <summary>Ship 1: a fan of bolts that becomes wider and denser as the power level rises.</summary>
public sealed class Ship1Weapon(PlayerController controller) : ShipWeapon(controller, ship: 1)
{
    const float BoltSpeed = 14;
    const float SuperBoltSpeed = 16;
    const float EvolvedBoltSpeed = 16.8f;
    const float EvolveDamageFactor = 1.3f;

    // The ability of the later skins narrows the fan, and strengthens the bolts in its middle.
    const float AbilityAngleFactor = 0.7f;
    const float MaxStrengthenedAngle = 3;
    const float StrengthenedSpeedFactor = 1.025f;
    const float StrengthenedDamageFactor = 1.2f;

    /// <summary>By power level. The last row is for super mode.</summary>
    static readonly Barrel[][] Volleys =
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
    static readonly Barrel[][] EvolveVolleys =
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

    public override ShotSound Sound => new("shot-pulse");
    public override float ShotInterval => IsWeaponEvolved ? 0.0918f : 0.108f;
    public override bool GlowsElectrically => IsWeaponEvolved;
    public override float DamageFactor => 0.9365f;

    /// <summary>Stops the enemies from firing.</summary>
    public override void FinishEvolving(float seconds)
    {
        foreach (Enemy enemy in Battlefield.Enemies)
            enemy.Guns.ApplyEmp(seconds);
    }

    public override void Fire()
    {
        Barrel[][] volleys = IsWeaponEvolved ? EvolveVolleys : Volleys;
        Vector2 ship = Transform.Position;
        foreach (Barrel barrel in volleys[TableLevel])
        {
            float damage = IsSuper ? 2 * SuperWingFactor : barrel.Damage;
            float scale = barrel.IsLarge ? LargeBulletScale : 1;
            FireBolt(ship + barrel.Position, barrel.Angle, damage, scale);
        }
    }

    /// <param name="baseDamage">Damage before all factors and bonuses.</param>
    void FireBolt(Vector2 position, float angle, float baseDamage, float scale)
    {
        bool hasAbility = HasSkinAbility;
        bool isStrengthened = hasAbility && Math.Abs(angle) <= MaxStrengthenedAngle;
        float evolveFactor = IsWeaponEvolved ? EvolveDamageFactor : 1;
        float damage = CalculateDamage(baseDamage * evolveFactor) * (isStrengthened ? StrengthenedDamageFactor : 1);
        float speed = GetBoltSpeed() * (isStrengthened ? StrengthenedSpeedFactor : 1);
        float direction = angle * (hasAbility ? AbilityAngleFactor : 1);
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("PlayerBullet", position, direction);
        ScaleByPower(bullet, scale, scaleAtLevel0: 1.1f, scaleAtLevel1: 1.05f);
        bullet.Initialise(BulletHitShape.Bolt, damage, speed);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship1Sprites[Skin, ShotStrength]);
        if (IsWeaponEvolved)
            bullet.GlowForEvolveStage1();
        if (isStrengthened)
            bullet.Glow.Show(PlayerBulletLooks.Instance.Ship1Skin4Glow);
    }

    float GetBoltSpeed()
    {
        if (IsWeaponEvolved)
            return EvolvedBoltSpeed;
        return IsSuper ? SuperBoltSpeed : BoltSpeed;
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

    /// <summary>Strengthens the bullets that fly at one of these angles, and makes them larger.</summary>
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
