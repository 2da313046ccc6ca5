/*
 * Fires one volley of ship 2 per call, taking its barrels (position, angle, damage and size) from
 * a table indexed by power level. The tables are put together once, when the class is initialised,
 * and the larger volleys build on smaller ones. FireShip2 picks the row and passes each barrel on
 * to FireShip2Bullet, which bends the angle, adds the evolve damage, spawns a pooled bullet and
 * sets its size, speed, damage and sprite. Positive angles belong to the left wing and negative
 * ones to the right, so changing the sign of the factor on the angle makes the streams cross
 * instead of spread.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 2: bullets from several places along the wings. The further out a place is, the further its bullets fly apart.
/// With the later skins, the whole fan opens and closes all the time.
/// </summary>
public partial class PlayerController
{
    /// <summary>Damage of most bullets, before all factors and bonuses.</summary>
    const float Ship2Damage = 1.452f;

    /// <summary>
    /// Offsets from the ship's position. They must stay above the barrel tables: static fields are
    /// initialised from top to bottom, so a table placed higher would silently read (0, 0).
    /// </summary>
    static readonly Vector2 InnerLeft = new(-0.25f, 1);
    static readonly Vector2 InnerRight = new(0.25f, 1);
    static readonly Vector2 CenterLeft = new(-0.075f, 1);
    static readonly Vector2 CenterRight = new(0.075f, 1);
    static readonly Vector2 MiddleLeft = new(-0.65f, 0.9f);
    static readonly Vector2 MiddleRight = new(0.65f, 0.9f);
    static readonly Vector2 OuterLeft = new(-0.85f, 0.6f);
    static readonly Vector2 OuterRight = new(0.85f, 0.6f);

    /// <summary>
    /// Six barrels. Level 7 adds a middle pair to this same array, so a change here alters both
    /// levels.
    /// </summary>
    static readonly Barrel[] Ship2Level5 =
    [
        .. CreateBarrels(InnerLeft, 6.5f, 10),
        .. CreateBarrels(CenterLeft, 2.5f),
        .. CreateBarrels(CenterRight, -2.5f),
        .. CreateBarrels(InnerRight, -6.5f, -10),
    ];

    /// <summary>
    /// Ten barrels, on which levels 10 to 15 build. It has to be initialised before them, as
    /// spreading an array that is still null throws.
    /// </summary>
    static readonly Barrel[] Ship2Level9 =
    [
        .. CreateBarrels(MiddleLeft, 10, 15),
        .. CreateBarrels(InnerLeft, 5, 10),
        .. CreateBarrels(CenterLeft, 2.5f),
        .. CreateBarrels(CenterRight, -2.5f),
        .. CreateBarrels(InnerRight, -5, -10),
        .. CreateBarrels(MiddleRight, -10, -15),
    ];

    /// <summary>
    /// Adds a single straight bullet left of the centre. Level 11 balances it with one on the
    /// right, so the count goes from 10 to 11 to 12.
    /// </summary>
    static readonly Barrel[] Ship2Level10 = [.. Ship2Level9, .. CreateBarrels(CenterLeft, 0)];
    static readonly Barrel[] Ship2Level11 = [.. Ship2Level10, .. CreateBarrels(CenterRight, 0)];
    static readonly Barrel[] Ship2Wingtips = [.. CreateBarrels(OuterLeft, 15), .. CreateBarrels(OuterRight, -15)];
    /// <summary>
    /// Fourteen barrels: the twelve of level 11 and one at each wingtip. Level 12 has thirteen,
    /// because it adds the wingtips to level 10.
    /// </summary>
    static readonly Barrel[] Ship2Level13 = [.. Ship2Level11, .. Ship2Wingtips];

    /// <summary>Like the previous level, but with larger bullets in the middle.</summary>
    static readonly Barrel[] Ship2Level14 =
    [
        .. Ship2Level13.Select(static barrel =>
            barrel switch
            {
                { Angle: 0 } when IsCenter(barrel) => barrel with { Damage = 2.178f, IsLarge = true },
                { Angle: 5 or -5 } when IsInner(barrel) => barrel with { Damage = 1.815f, IsLarge = true },
                _ => barrel,
            }
        ),
    ];

    /// <summary>
    /// Enlarges all eight centre and inner barrels. The two straight ones drop from 2.178 to 1.815
    /// compared with level 14, yet the table damage of the volley rises from about 22.5 to 23.2.
    /// </summary>
    static readonly Barrel[] Ship2Level15 =
    [
        .. Ship2Level13.Select(static barrel =>
            IsCenter(barrel) || IsInner(barrel) ? barrel with { Damage = 1.815f, IsLarge = true } : barrel
        ),
    ];

    /// <summary>By power level.</summary>
    static readonly Barrel[][] Ship2Volleys =
    [
        [new(NosePosition, Angle: 0, Damage: 1.283f)],
        [new(InnerLeft, Angle: 0, Damage: 1.252f), new(InnerRight, Angle: 0, Damage: 1.252f)],
        [.. CreateBarrels(InnerLeft, 0), .. CreateBarrels(NosePosition, 0), .. CreateBarrels(InnerRight, 0)],
        [
            .. CreateBarrels(InnerLeft, 7.5f),
            .. CreateBarrels(CenterLeft, 2.5f),
            .. CreateBarrels(CenterRight, -2.5f),
            .. CreateBarrels(InnerRight, -7.5f),
        ],
        [.. CreateBarrels(InnerLeft, 5, 10), .. CreateBarrels(NosePosition, 0), .. CreateBarrels(InnerRight, -5, -10)],
        Ship2Level5,
        [
            .. CreateBarrels(InnerLeft, 6.5f, 10),
            .. CreateBarrels(MiddleLeft, 10),
            .. CreateBarrels(NosePosition, 0),
            .. CreateBarrels(InnerRight, -6.5f, -10),
            .. CreateBarrels(MiddleRight, -10),
        ],
        [.. Ship2Level5, .. CreateBarrels(MiddleLeft, 10), .. CreateBarrels(MiddleRight, -10)],
        [
            .. CreateBarrels(MiddleLeft, 10, 15),
            .. CreateBarrels(InnerLeft, 5, 10),
            .. CreateBarrels(NosePosition, 0),
            .. CreateBarrels(InnerRight, -5, -10),
            .. CreateBarrels(MiddleRight, -10, -15),
        ],
        Ship2Level9,
        Ship2Level10,
        Ship2Level11,
        [.. Ship2Level10, .. Ship2Wingtips],
        Ship2Level13,
        Ship2Level14,
        Ship2Level15,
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
        ],
    ];

    /// <summary>Speed at which the fan of the later skins opens and closes, in radians per second.</summary>
    public float Ship2SwingSpeed = 3;

    /// <summary>Factor on the angles of that fan when it is fully open.</summary>
    public float Ship2MaxSwing = 1;

    public void FireShip2(int level)
    {
        const int MinEvolvedLevel = 4;
        // An evolved ship at level 2 thus fires the five barrels of level 4 instead of three.
        // Negative levels are not raised, so the check below still rejects them.
        if (Ship.IsEvolved && level is >= 0 and < MinEvolvedLevel)
            level = MinEvolvedLevel;
        // A level without a row fires nothing instead of throwing.
        if (level < 0 || level >= Ship2Volleys.Length)
            return;
        float superFactor = level == WeaponPower.SuperLevel ? SuperMode.WingDamageFactor : 1;
        Vector2 ship = Transform.Position;
        foreach (Barrel barrel in Ship2Volleys[level])
        {
            float scale = barrel.IsLarge ? LargeBulletScale : 1;
            FireShip2Bullet(ship + barrel.Position, barrel.Angle, barrel.Damage * superFactor, scale);
        }
    }

    /// <param name="damage">Damage before all factors and bonuses.</param>
    public void FireShip2Bullet(Vector2 position, float angle, float damage, float scale)
    {
        int skin = BattleSkins.OfShip(2);
        if (Ship.IsEvolved)
        {
            // With the evolved weapon, a left barrel at 10 degrees fires at -5, across the ship's
            // path. Otherwise it fires at 2, almost straight ahead.
            angle *= HasEvolvedWeapon ? -0.5f : 0.2f;
            // Indexed by the evolve stage itself, so the table needs an entry for each stage an
            // evolved ship can have.
            damage *= Ship2EvolveDamageFactors[Ship.EvolveStage];
        }
        else if (Skins.HasSpecialAbility(skin))
        {
            // Only reached while the ship is not evolved. The sine also turns negative, so the fan
            // closes, opens again with its sides swapped and closes once more. At a speed of 3, a
            // full cycle takes about 2.1 seconds.
            angle *= Ship2MaxSwing * (float)Math.Sin(Time.Now * Ship2SwingSpeed);
        }
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("BullPlayer", position, angle);
        ScaleByPower(bullet, scale, firstLevelScale: 1.3f, scaleStep: 0.15f);
        float speed = HasEvolvedWeapon ? 21 : 14;
        bullet.Initialise(BulletHitShape.Needle, Damage.OfShot(2, damage, Ship2DamageFactor), speed);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship2Sprites[skin, Power.ShotStrength]);
        if (HasEvolvedWeapon)
            bullet.GlowForEvolveStage2();
    }

    /// <summary>
    /// The exact comparison works because barrels carry unchanged copies of these fields. A
    /// position calculated in another way might not match.
    /// </summary>
    static bool IsCenter(Barrel barrel) => barrel.Position == CenterLeft || barrel.Position == CenterRight;

    static bool IsInner(Barrel barrel) => barrel.Position == InnerLeft || barrel.Position == InnerRight;

    /// <summary>Creates one barrel for each angle, all in the same place.</summary>
    static Barrel[] CreateBarrels(Vector2 position, params float[] angles) =>
        [.. angles.Select(angle => new Barrel(position, angle, Ship2Damage))];
}
