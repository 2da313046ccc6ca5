/*
 * Turns one call with a power level into ship 8's shots. Fire8 requests the shield if its
 * condition holds, looks up the volley for the level, fires one bullet per barrel through
 * Fire8_Main and then calls Fire8_Sub, which keeps its own cooldown in sideGunsReady8 and so may
 * skip a call. Both paths create their bullets in SpawnBullet8. With skins 5 and 6, a side bullet
 * also carries an impact callback, which leads through Instance to SpawnSplinter8.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 8: a tight block of the fastest bullets, and side guns whose shots split with some skins. Firing also starts a
/// short shield whenever it has recharged.
/// </summary>
public partial class PlayerController
{
    readonly record struct Block8(float Speed, params Barrel[][] Rows);

    /// <summary>
    /// Indexed by power level, 0 to 16. Each further row of a block sits 0.15 lower and its barrels
    /// 0.1 further out, which gives a wedge. leftDamage changes the left bullet of a pair alone:
    /// level 2 adds up to 1.5 + 1.5 + 2 = 5 before all factors.
    /// </summary>
    static readonly Block8[] Ship8Volleys =
    [
        new(20, SingleBarrel(0, 0, 2.56f)),
        new(25, BarrelPair(0.05f, 0, 1.89f)),
        new(25, SingleBarrel(0, 0, 1.5f), BarrelPair(0.1f, -0.15f, 1.5f, leftDamage: 2)),
        new(30, SingleBarrel(0, 0, 2.5f), BarrelPair(0.1f, -0.15f, 2.5f)),
        new(30, SingleBarrel(0, 0, 3), BarrelPair(0.1f, -0.15f, 4, leftDamage: 3)),
        new(35, BarrelPair(0.05f, 0, 3), BarrelPair(0.15f, -0.15f, 3)),
        new(35, BarrelPair(0.05f, 0, 3.5f), BarrelPair(0.15f, -0.15f, 3.5f)),
        new(35, BarrelPair(0.05f, 0, 4), BarrelPair(0.15f, -0.15f, 4)),
        new(40, SingleBarrel(0, 0, 4), BarrelPair(0.1f, -0.15f, 4), BarrelPair(0.2f, -0.3f, 4, leftDamage: 2)),
        new(40, SingleBarrel(0, 0, 3.5f), BarrelPair(0.1f, -0.15f, 4), BarrelPair(0.2f, -0.3f, 4)),
        new(45, BarrelPair(0.05f, 0, 3), BarrelPair(0.15f, -0.15f, 3), BarrelPair(0.25f, -0.3f, 3.4f)),
        new(45, BarrelPair(0.05f, 0, 3), BarrelPair(0.15f, -0.15f, 3), BarrelPair(0.25f, -0.3f, 3, leftDamage: 4)),
        new(45, BarrelPair(0.05f, 0, 3.5f), BarrelPair(0.15f, -0.15f, 3.5f), BarrelPair(0.25f, -0.3f, 4)),
        new(50, BarrelPair(0.05f, 0, 4), BarrelPair(0.15f, -0.15f, 3.5f), BarrelPair(0.25f, -0.3f, 4)),
        new(50, BarrelPair(0.05f, 0, 5, large: true), BarrelPair(0.15f, -0.15f, 3.5f), BarrelPair(0.25f, -0.3f, 4)),
        new(
            50,
            BarrelPair(0.05f, 0, 5, large: true),
            BarrelPair(0.15f, -0.15f, 4.5f, large: true),
            BarrelPair(0.25f, -0.3f, 4)
        ),
        new(
            60,
            SingleBarrel(0, 0, 5),
            BarrelPair(0.1f, -0.15f, 5),
            BarrelPair(0.2f, -0.3f, 4),
            BarrelPair(0.3f, -0.45f, 4)
        ),
    ];

    static readonly Vector2 SideGun8 = new(0.38f, 0.5f);

    const int SideSortOrder8 = -2;

    /// <summary>
    /// Enemy component of what a splitting side bullet struck last; each new split overwrites it.
    /// May be null.
    /// </summary>
    public Enemy? _bulletHitEnemy;

    /// <summary>
    /// Value of Time.Now from which the side guns may fire again; 0 means no cooldown.
    /// </summary>
    double sideGunsReady8;

    /// <summary>Whether the side guns are cooling down.</summary>
    public bool checkFire => Time.Now < sideGunsReady8;

    static Barrel[] SingleBarrel(float x, float y, float damage) => [new(new(x, y), 0, damage)];

    /// <summary>Creates a pair of barrels, the right one first.</summary>
    static Barrel[] BarrelPair(float x, float y, float damage, float leftDamage = 0, bool large = false) =>
        [new(new(x, y), 0, damage, large), new(new(-x, y), 0, leftDamage > 0 ? leftDamage : damage, large)];

    /// <summary>The bullet type decides the impact effect.</summary>
    int BulletType8 =>
        ItemManager.SkinOf(8) == 0 ? BulletController.BULLET_MAIN_8 : BulletController.BULLET_MAIN_8_SKIN;

    public void Fire8(int level)
    {
        // Below evolve level 1, each call requests the shield; from then on, only calls made while
        // shield8everActive is false. This precedes the range check, so even a level without a
        // volley requests it.
        if (player.evolveLevel < 1 || !player.shield8everActive)
            player.ActivateShield(5, false);
        if (level < 0 || level >= Ship8Volleys.Length)
            return;
        // Raises the damage of the block only, since Fire8_Sub is given the bare level.
        float superFactor = level == SUPER_LEVEL_BULL ? dmgSuperWing : 1;
        Block8 block = Ship8Volleys[level];
        foreach (Barrel[] row in block.Rows)
        {
            foreach (Barrel barrel in row)
            {
                float scale = barrel.Large ? bullScaleSuper : 1;
                Fire8_Main(Transform.Position + barrel.At, barrel.Damage * superFactor, block.Speed, scale);
            }
        }
        Fire8_Sub(level);
    }

    public void Fire8_Main(Vector2 posFire, float dmg, float speed, float scale)
    {
        float damage = ShotDamage(8, dmg * EvolveFactor8);
        BulletController bullet = SpawnBullet8(posFire, 0, damage, speed, BulletController.DEFAULT_SORTORDER);
        // Replaces the side gun sprite that SpawnBullet8 has set, so it must come after the spawn.
        bullet.SetSprite(MGBulletConfig.instance.ship8_bullMain_sprites[ItemManager.SkinOf(8), shotStrength]);
        // Super mode overrides the barrel's own size, so the whole block is large.
        if (super)
            scale = bullScaleSuper;
        if (scale != 1)
            bullet.SetScaleFade(1, scale);
    }

    float EvolveFactor8 => player.IsEvolving ? bull8evolve_dmgMult : 1;

    BulletController SpawnBullet8(Vector2 position, float angle, float damage, float speed, int sortOrder)
    {
        BulletController bullet = Pools.Spawn<BulletController>("BullPlayer", position, angle);
        bullet.setBull(BulletBox.Bolt, damage, speed, type: BulletType8, sortOrder: sortOrder);
        bullet.SetSprite(MGBulletConfig.instance.ship8_bullSub_sprites[ItemManager.SkinOf(8), shotStrength]);
        return bullet;
    }

    public void Fire8_Sub(int level)
    {
        if (checkFire)
            return;
        // Lowers the first two levels below the linear rise: level 0 gives 0.7667, level 1 gives 2
        // * 0.8833 = 1.7666, level 2 gives the full 3.
        float levelFactor = level switch
        {
            0 => 0.7667f,
            1 => 0.8833f,
            _ => 1,
        };
        float damage = (level + 1) * levelFactor;
        Vector2 ship = Transform.Position;
        Vector2 leftGun = SideGun8 with { X = -SideGun8.X };
        Fire8_Sub_SetBull(ship + SideGun8, damage, 30, SideSortOrder8, false);
        Fire8_Sub_SetBull(ship + leftGun, damage, 30, SideSortOrder8, true);
        // The cooldown shrinks from 0.8 seconds at level 0 to 0.3 at level 10 and to nothing at
        // level 16, where the side guns fire with every volley.
        sideGunsReady8 = Time.Now + 0.8 - 0.05 * level;
    }

    /// <summary>
    /// Ends the cooldown early, so that the next Fire8_Sub fires at once.
    /// </summary>
    public void EndSub() => sideGunsReady8 = 0;

    public BulletController Fire8_Sub_SetBull(Vector2 posFire, float dmg, float speed, int sortOrder, bool isLeft)
    {
        BulletController bullet = SpawnBullet8(posFire, 0, ShotDamage(8, dmg * EvolveFactor8), speed, sortOrder);
        if (ItemManager.SkinOf(8) is 5 or 6)
            bullet.tempImpactCallback = isLeft ? SplinterLeft8 : SplinterRight8;
        return bullet;
    }

    /// <summary>
    /// Static delegates that capture nothing: one per side serves all bullets, without an
    /// allocation per shot.
    /// </summary>
    static readonly Action<BulletController, GameObject> SplinterLeft8 = static (bullet, struck) =>
        Instance.SpawnSplinter8(bullet, struck, -1);
    static readonly Action<BulletController, GameObject> SplinterRight8 = static (bullet, struck) =>
        Instance.SpawnSplinter8(bullet, struck, 1);

    void SpawnSplinter8(BulletController bullet, GameObject struck, int side)
    {
        _bulletHitEnemy = struck.Get<Enemy>();
        // Bosses get a narrower angle; a struck object without an Enemy counts as an ordinary
        // target. The sign follows the side: a left bullet (-1) gives 35 or 20, a right one -35 or
        // -20.
        float angle = _bulletHitEnemy is { boss: true } ? 20 : 35;
        Vector2 start = bullet.Transform.Position + new Vector2(0.6f * side, 0.4f);
        BulletController splinter = Pools.Spawn<BulletController>("BullPlayer", start, -side * angle);
        splinter.setBull(
            BulletBox.Bolt,
            0,
            bullet.speed,
            type: BulletController.BULLET_MAIN_8_SKIN,
            sortOrder: SideSortOrder8
        );
        // Taken from the bullet's dmg at impact, without passing through ShotDamage or
        // EvolveFactor8 again: a bullet with 10 yields a splinter with 8.
        splinter.dmg = bullet.dmg * 0.8f;
        splinter.SetSprite(MGBulletConfig.instance.ship8_bullSub_sprites[ItemManager.SkinOf(8), shotStrength]);
    }
}
