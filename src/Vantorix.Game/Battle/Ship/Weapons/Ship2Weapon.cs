/*
 * Fires the volleys of ship 2 from tables that are built once, when the class is initialised.
 * Small arrays of barrels are spread into larger volleys, and Volleys lists these by power level.
 * Fire picks a row and places its barrels around the ship, and FireBullet adapts angle and damage
 * to evolution or skin before it spawns each bullet. Static fields are initialised from top to
 * bottom, so positions and volleys must stand above the volleys that use them. A change to one
 * volley also reaches those built from it.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 2: bullets from several places along the wings. The further out a place is, the further its bullets fly apart.
/// With the later skins, the whole fan opens and closes all the time.
/// </summary>
public sealed class Ship2Weapon(PlayerController controller) : ShipWeapon(controller, ship: 2)
{
    const float BulletDamageFactor = 0.8f;

    /// <summary>Speed at which the fan of the later skins opens and closes, in radians per second.</summary>
    const float SwingSpeed = 3;

    const float BulletSpeed = 14;
    const float EvolvedBulletSpeed = 21;

    /// <summary>An evolved ship fires at least the volley of this power level.</summary>
    const int MinEvolvedLevel = 4;

    // Evolving narrows the fan at evolve stage 1. At higher stages, the bullets of both sides cross ahead of the ship.
    const float NarrowedAngleFactor = 0.2f;
    /// <summary>
    /// The negative sign sends each bullet towards the opposite side: an angle of 10 on the left
    /// becomes -5, and -10 on the right becomes 5. Bullets with an angle of 0 still fly straight.
    /// </summary>
    const float CrossingAngleFactor = -0.5f;

    /// <summary>By evolve stage.</summary>
    static readonly float[] EvolveDamageFactors = [1, 0.9265f, 1.003f, 1.003f];

    /// <summary>Damage of most bullets, before all factors and bonuses.</summary>
    const float Damage = 1.452f;

    /// <summary>
    /// Offsets from the ship, mirrored in x for left and right. Barrels on the left have positive
    /// angles and those on the right negative ones, so that the bullets spread outwards.
    /// </summary>
    static readonly Vector2 InnerLeft = new(-0.25f, 1);
    static readonly Vector2 InnerRight = new(0.25f, 1);
    static readonly Vector2 CenterLeft = new(-0.075f, 1);
    static readonly Vector2 CenterRight = new(0.075f, 1);
    static readonly Vector2 MiddleLeft = new(-0.65f, 0.9f);
    static readonly Vector2 MiddleRight = new(0.65f, 0.9f);
    static readonly Vector2 OuterLeft = new(-0.85f, 0.6f);
    static readonly Vector2 OuterRight = new(0.85f, 0.6f);

    // The volleys, by power level.
    static readonly Barrel[] Level0 = [new(NosePosition, Angle: 0, Damage: 1.283f)];

    static readonly Barrel[] Level1 =
    [
        new(InnerLeft, Angle: 0, Damage: 1.252f),
        new(InnerRight, Angle: 0, Damage: 1.252f),
    ];

    static readonly Barrel[] Level2 =
    [
        .. CreateBarrels(InnerLeft, 0),
        .. CreateBarrels(NosePosition, 0),
        .. CreateBarrels(InnerRight, 0),
    ];

    static readonly Barrel[] Level3 =
    [
        .. CreateBarrels(InnerLeft, 7.5f),
        .. CreateBarrels(CenterLeft, 2.5f),
        .. CreateBarrels(CenterRight, -2.5f),
        .. CreateBarrels(InnerRight, -7.5f),
    ];

    static readonly Barrel[] Level4 =
    [
        .. CreateBarrels(InnerLeft, 5, 10),
        .. CreateBarrels(NosePosition, 0),
        .. CreateBarrels(InnerRight, -5, -10),
    ];

    static readonly Barrel[] Level5 =
    [
        .. CreateBarrels(InnerLeft, 6.5f, 10),
        .. CreateBarrels(CenterLeft, 2.5f),
        .. CreateBarrels(CenterRight, -2.5f),
        .. CreateBarrels(InnerRight, -6.5f, -10),
    ];

    static readonly Barrel[] Level6 =
    [
        .. CreateBarrels(InnerLeft, 6.5f, 10),
        .. CreateBarrels(MiddleLeft, 10),
        .. CreateBarrels(NosePosition, 0),
        .. CreateBarrels(InnerRight, -6.5f, -10),
        .. CreateBarrels(MiddleRight, -10),
    ];

    /// <summary>
    /// Builds on level 5 instead of level 6, so a pair in the centre takes the place of the single
    /// bullet from the nose. That makes 6 + 2 = 8 bullets.
    /// </summary>
    static readonly Barrel[] Level7 = [.. Level5, .. CreateBarrels(MiddleLeft, 10), .. CreateBarrels(MiddleRight, -10)];

    static readonly Barrel[] Level8 =
    [
        .. CreateBarrels(MiddleLeft, 10, 15),
        .. CreateBarrels(InnerLeft, 5, 10),
        .. CreateBarrels(NosePosition, 0),
        .. CreateBarrels(InnerRight, -5, -10),
        .. CreateBarrels(MiddleRight, -10, -15),
    ];

    static readonly Barrel[] Level9 =
    [
        .. CreateBarrels(MiddleLeft, 10, 15),
        .. CreateBarrels(InnerLeft, 5, 10),
        .. CreateBarrels(CenterLeft, 2.5f),
        .. CreateBarrels(CenterRight, -2.5f),
        .. CreateBarrels(InnerRight, -5, -10),
        .. CreateBarrels(MiddleRight, -10, -15),
    ];

    /// <summary>
    /// The straight bullet comes from the left of the centre only, so this volley is lopsided.
    /// Level 11 adds its counterpart.
    /// </summary>
    static readonly Barrel[] Level10 = [.. Level9, .. CreateBarrels(CenterLeft, 0)];
    static readonly Barrel[] Level11 = [.. Level10, .. CreateBarrels(CenterRight, 0)];
    static readonly Barrel[] Wingtips = [.. CreateBarrels(OuterLeft, 15), .. CreateBarrels(OuterRight, -15)];
    /// <summary>
    /// Starts from level 10, not 11, and so drops the straight bullet on the right again: 11 + 2 =
    /// 13 bullets. Level 13 brings it back and has 14.
    /// </summary>
    static readonly Barrel[] Level12 = [.. Level10, .. Wingtips];
    static readonly Barrel[] Level13 = [.. Level11, .. Wingtips];

    /// <summary>Like the previous level, but with larger bullets in the middle.</summary>
    static readonly Barrel[] Level14 =
    [
        .. Level13.Select(static barrel =>
            barrel switch
            {
                { Angle: 0 } when IsCenter(barrel) => barrel with { Damage = 2.178f, IsLarge = true },
                { Angle: 5 or -5 } when IsInner(barrel) => barrel with { Damage = 1.815f, IsLarge = true },
                _ => barrel,
            }
        ),
    ];

    /// <summary>
    /// Strengthens 8 of the 14 bullets of level 13. The two straight ones do less damage than at
    /// level 14 (1.815 instead of 2.178), but the sum of the volley still rises from 22.506 to
    /// 23.232.
    /// </summary>
    static readonly Barrel[] Level15 =
    [
        .. Level13.Select(static barrel =>
            IsCenter(barrel) || IsInner(barrel) ? barrel with { Damage = 1.815f, IsLarge = true } : barrel
        ),
    ];

    /// <summary>The sides differ: the left one has an additional bullet, and the right one does more damage.</summary>
    static readonly Barrel[] Super =
    [
        .. CreateBarrels(OuterLeft, 15, 20),
        .. CreateBarrels(MiddleLeft, 10, 15),
        new(InnerLeft, Angle: 5, Damage: 2.52f),
        new(InnerLeft, Angle: 10, Damage: 2.52f),
        new(CenterRight, Angle: -2.5f, Damage: 2.64f),
        new(CenterLeft, Angle: 0, Damage: 2.64f),
        new(CenterLeft, Angle: 2.5f, Damage: 2.64f),
        new(InnerRight, Angle: -5, Damage: 2.64f),
        new(InnerRight, Angle: -10, Damage: 2.64f),
        new(MiddleRight, Angle: -10, Damage: 2.64f),
        .. CreateBarrels(MiddleRight, -15),
        .. CreateBarrels(OuterRight, -15, -20),
    ];

    /// <summary>
    /// The position in this array is the power level, so the order matters, and index 16 is super
    /// mode. Up to level 13, a volley has one bullet more than its level. Levels 14 and 15 stay at
    /// 14 bullets and raise the damage instead, and super mode has 15.
    /// </summary>
    static readonly Barrel[][] Volleys =
    [
        Level0,
        Level1,
        Level2,
        Level3,
        Level4,
        Level5,
        Level6,
        Level7,
        Level8,
        Level9,
        Level10,
        Level11,
        Level12,
        Level13,
        Level14,
        Level15,
        Super,
    ];

    public override ShotSound Sound => new("shot-double", CutsOffLast: true, Volume: 0.57f);
    public override float ShotInterval => IsWeaponEvolved ? 0.08f : base.ShotInterval;
    public override bool GlowsElectrically => IsWeaponEvolved;
    public override float DamageFactor => 1.0022f;
    public override float[] PowerFactors { get; } =
        CreateFactorsByPower(levels0To2: [1, 1, 1], levels11To15: [1, 1, 1, 0.98f, 1], super: 1.45f);

    public override void Fire()
    {
        // An evolved ship at level 2 uses row 4, with five bullets instead of three. Higher levels
        // and the row for super mode are not affected.
        int level = Ship.IsEvolved ? Math.Max(MinEvolvedLevel, TableLevel) : TableLevel;
        float superFactor = SuperWingFactor;
        Vector2 ship = Transform.Position;
        foreach (Barrel barrel in Volleys[level])
        {
            // Only the volleys of levels 14 and 15 contain large barrels; those of super mode are
            // stronger without being marked as large.
            float scale = barrel.IsLarge ? LargeBulletScale : 1;
            FireBullet(ship + barrel.Position, barrel.Angle, barrel.Damage * superFactor, scale);
        }
    }

    /// <param name="damage">Damage before all factors and bonuses.</param>
    void FireBullet(Vector2 position, float angle, float damage, float scale)
    {
        // Evolution takes precedence over the ability of the skin, so the fan of an evolved ship
        // does not swing.
        if (Ship.IsEvolved)
        {
            // The ship can be evolved while its weapon is not. Then an angle of 10 shrinks to 2,
            // and the bullet keeps its usual speed.
            angle *= IsWeaponEvolved ? CrossingAngleFactor : NarrowedAngleFactor;
            // The table has four entries, so an evolve stage outside 0 to 3 would throw here.
            damage *= EvolveDamageFactors[Ship.EvolveStage];
        }
        else if (HasSkinAbility)
        {
            // The sine runs from 1 through 0 to -1 and back in about 2.1 seconds. At 0 all bullets
            // fly parallel, and below 0 the two sides cross.
            angle *= (float)Math.Sin(Time.Now * SwingSpeed);
        }
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("PlayerBullet", position, angle);
        ScaleByPower(bullet, scale, scaleAtLevel0: 1.3f, scaleAtLevel1: 1.15f);
        float speed = IsWeaponEvolved ? EvolvedBulletSpeed : BulletSpeed;
        bullet.Initialise(BulletHitShape.Needle, CalculateDamage(damage, BulletDamageFactor), speed);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship2Sprites[Skin, ShotStrength]);
        if (IsWeaponEvolved)
            bullet.GlowForEvolveStage2();
    }

    /// <summary>
    /// Comparing floats exactly works here because the barrels hold copies of these same fields. An
    /// offset that was calculated might not match.
    /// </summary>
    static bool IsCenter(Barrel barrel) => barrel.Position == CenterLeft || barrel.Position == CenterRight;

    static bool IsInner(Barrel barrel) => barrel.Position == InnerLeft || barrel.Position == InnerRight;

    /// <summary>Creates one barrel for each angle, all in the same place.</summary>
    static Barrel[] CreateBarrels(Vector2 position, params float[] angles) =>
        [.. angles.Select(angle => new Barrel(position, angle, Damage))];
}
