using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 8: bullets that fly close together and are faster than those of all other ships, and two side guns. With some
/// skins, the bullets of the side guns leave a splinter when they hit.
/// </summary>
public sealed class Ship8Weapon : ShipWeapon
{
    const float EvolveDamageFactor = 1.35f;
    const float ShieldSeconds = 5;

    /// <summary>A volley consists of rows of bullets. Each row lies a little behind the previous one.</summary>
    readonly record struct Volley(float Speed, params Barrel[][] Rows);

    /// <summary>By power level. The first number is the speed of the bullets.</summary>
    static readonly Volley[] Volleys =
    [
        new(20, CreateSingleBarrel(damage: 2.56f)),
        new(25, CreateBarrelPair(0.05f, 0, damage: 1.89f)),
        new(25, CreateSingleBarrel(damage: 1.5f), CreateBarrelPair(0.1f, -0.15f, damage: 1.5f, leftDamage: 2)),
        new(30, CreateSingleBarrel(damage: 2.5f), CreateBarrelPair(0.1f, -0.15f, damage: 2.5f)),
        new(30, CreateSingleBarrel(damage: 3), CreateBarrelPair(0.1f, -0.15f, damage: 4, leftDamage: 3)),
        new(35, CreateBarrelPair(0.05f, 0, damage: 3), CreateBarrelPair(0.15f, -0.15f, damage: 3)),
        new(35, CreateBarrelPair(0.05f, 0, damage: 3.5f), CreateBarrelPair(0.15f, -0.15f, damage: 3.5f)),
        new(35, CreateBarrelPair(0.05f, 0, damage: 4), CreateBarrelPair(0.15f, -0.15f, damage: 4)),
        new(
            40,
            CreateSingleBarrel(damage: 4),
            CreateBarrelPair(0.1f, -0.15f, damage: 4),
            CreateBarrelPair(0.2f, -0.3f, damage: 4, leftDamage: 2)
        ),
        new(
            40,
            CreateSingleBarrel(damage: 3.5f),
            CreateBarrelPair(0.1f, -0.15f, damage: 4),
            CreateBarrelPair(0.2f, -0.3f, damage: 4)
        ),
        new(
            45,
            CreateBarrelPair(0.05f, 0, damage: 3),
            CreateBarrelPair(0.15f, -0.15f, damage: 3),
            CreateBarrelPair(0.25f, -0.3f, damage: 3.4f)
        ),
        new(
            45,
            CreateBarrelPair(0.05f, 0, damage: 3),
            CreateBarrelPair(0.15f, -0.15f, damage: 3),
            CreateBarrelPair(0.25f, -0.3f, damage: 3, leftDamage: 4)
        ),
        new(
            45,
            CreateBarrelPair(0.05f, 0, damage: 3.5f),
            CreateBarrelPair(0.15f, -0.15f, damage: 3.5f),
            CreateBarrelPair(0.25f, -0.3f, damage: 4)
        ),
        new(
            50,
            CreateBarrelPair(0.05f, 0, damage: 4),
            CreateBarrelPair(0.15f, -0.15f, damage: 3.5f),
            CreateBarrelPair(0.25f, -0.3f, damage: 4)
        ),
        new(
            50,
            CreateBarrelPair(0.05f, 0, damage: 5, large: true),
            CreateBarrelPair(0.15f, -0.15f, damage: 3.5f),
            CreateBarrelPair(0.25f, -0.3f, damage: 4)
        ),
        new(
            50,
            CreateBarrelPair(0.05f, 0, damage: 5, large: true),
            CreateBarrelPair(0.15f, -0.15f, damage: 4.5f, large: true),
            CreateBarrelPair(0.25f, -0.3f, damage: 4)
        ),
        new(
            60,
            CreateSingleBarrel(damage: 5),
            CreateBarrelPair(0.1f, -0.15f, damage: 5),
            CreateBarrelPair(0.2f, -0.3f, damage: 4),
            CreateBarrelPair(0.3f, -0.45f, damage: 4)
        ),
    ];

    static readonly Vector2 SideGunPosition = new(0.38f, 0.5f);

    const float SideBulletSpeed = 30;
    const int SideSortOrder = -2;

    /// <summary>Game time from which the side guns can fire again.</summary>
    double sideGunsReadyTime;

    // What the bullets of the left and of the right side gun do when they hit.
    readonly Action<PlayerBullet, GameObject> spawnLeftSplinter;
    readonly Action<PlayerBullet, GameObject> spawnRightSplinter;

    public Ship8Weapon(PlayerController controller)
        : base(controller, ship: 8)
    {
        spawnLeftSplinter = (bullet, target) => SpawnSplinter(bullet, target, side: -1);
        spawnRightSplinter = (bullet, target) => SpawnSplinter(bullet, target, side: 1);
    }

    public override ShotSound Sound => new("shot-pulse");
    public override float ShotInterval => 0.08f;
    public override float DamageFactor => 0.6f;
    public override float ShipPickupDelay => 1;
    public override string? SmallEnemyImpact => null;
    public override float[] PowerFactors { get; } =
        CreateFactorsByPower(
            levels0To2: [1, 1, 1],
            levels11To15: [1, 1, 0.9548f, 0.926156f, 0.697004f],
            super: 0.935704f
        );

    float EvolveFactor => Ship.IsEvolved ? EvolveDamageFactor : 1;

    /// <summary>The bullet type decides the impact effect.</summary>
    int BulletType => Skin == 0 ? PlayerBulletType.Ship8PlainBullet : PlayerBulletType.Ship8SkinBullet;

    /// <summary>Creates a row with a single barrel in the middle of the ship.</summary>
    static Barrel[] CreateSingleBarrel(float damage) => [new(Vector2.Zero, Angle: 0, damage)];

    /// <summary>Creates a row with a barrel on each side, the right one first.</summary>
    /// <param name="x">Distance from the middle of the ship.</param>
    /// <param name="leftDamage">Damage of the left barrel; null for that of the right one.</param>
    static Barrel[] CreateBarrelPair(float x, float y, float damage, float? leftDamage = null, bool large = false) =>
        [new(new(x, y), Angle: 0, damage, large), new(new(-x, y), Angle: 0, leftDamage ?? damage, large)];

    public override void StartEvolving(float seconds) =>
        Ship.Shields.ActivateShip8Shield(seconds + ShieldAfterEvolveSeconds, forced: true);

    public override void Fire()
    {
        StartShieldByFiring();
        FireVolley(Volleys[TableLevel]);
        FireSideGuns(TableLevel);
    }

    /// <summary>
    /// Starts the shield whenever it has recharged. If the ship can evolve, this happens only once, because each evolve
    /// starts the shield, too.
    /// </summary>
    void StartShieldByFiring()
    {
        if (Ship.EvolveStage < 1 || !Ship.Shields.HasUsedShip8Shield)
            Ship.Shields.ActivateShip8Shield(ShieldSeconds, forced: false);
    }

    void FireVolley(Volley volley)
    {
        float superFactor = SuperWingFactor;
        foreach (Barrel[] row in volley.Rows)
        {
            foreach (Barrel barrel in row)
            {
                float scale = barrel.IsLarge || IsSuper ? LargeBulletScale : 1;
                FireMainBullet(Transform.Position + barrel.Position, barrel.Damage * superFactor, volley.Speed, scale);
            }
        }
    }

    void FireMainBullet(Vector2 position, float baseDamage, float speed, float scale)
    {
        PlayerBullet bullet = SpawnBullet(position, baseDamage, speed, PlayerBullet.DefaultSortingOrder);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship8MainSprites[Skin, ShotStrength]);
        if (scale != 1)
            bullet.SetAlphaAndScale(1, scale);
    }

    /// <summary>Spawns a bullet of the main or a side gun. The caller sets its sprite.</summary>
    PlayerBullet SpawnBullet(Vector2 position, float baseDamage, float speed, int sortOrder)
    {
        float damage = CalculateDamage(baseDamage * EvolveFactor);
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("PlayerBullet", position);
        bullet.Initialise(BulletHitShape.Bolt, damage, speed, type: BulletType, sortOrder: sortOrder);
        return bullet;
    }

    /// <summary>Fires both side guns if it is time. The pause becomes shorter as the power level rises.</summary>
    void FireSideGuns(int level)
    {
        if (Time.Now < sideGunsReadyTime)
            return;
        float levelFactor = level switch
        {
            0 => 0.7667f,
            1 => 0.8833f,
            _ => 1,
        };
        float damage = (level + 1) * levelFactor;
        Vector2 ship = Transform.Position;
        Vector2 leftGun = SideGunPosition with { X = -SideGunPosition.X };
        FireSideBullet(ship + SideGunPosition, damage, isLeft: false);
        FireSideBullet(ship + leftGun, damage, isLeft: true);
        sideGunsReadyTime = Time.Now + 0.8 - 0.05 * level;
    }

    void FireSideBullet(Vector2 position, float baseDamage, bool isLeft)
    {
        PlayerBullet bullet = SpawnBullet(position, baseDamage, SideBulletSpeed, SideSortOrder);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship8SideSprites[Skin, ShotStrength]);
        bool leavesSplinter = Skin is 5 or 6;
        if (leavesSplinter)
            bullet.NextHitCallback = isLeft ? spawnLeftSplinter : spawnRightSplinter;
    }

    /// <summary>Spawns a weaker bullet, which flies off from the target.</summary>
    void SpawnSplinter(PlayerBullet bullet, GameObject target, int side)
    {
        float angle = target.Get<Enemy>() is { IsBossOrPart: true } ? 20 : 35;
        Vector2 start = bullet.Transform.Position + new Vector2(0.6f * side, 0.4f);
        PlayerBullet splinter = Pools.Spawn<PlayerBullet>("PlayerBullet", start, -side * angle);
        splinter.Initialise(
            BulletHitShape.Bolt,
            damage: 0,
            bullet.Speed,
            type: PlayerBulletType.Ship8SkinBullet,
            sortOrder: SideSortOrder
        );
        // The damage of the bullet already includes the player's bonuses, which the initialiser would add again.
        splinter.Damage = bullet.Damage * 0.8f;
        splinter.SetSprite(PlayerBulletLooks.Instance.Ship8SideSprites[Skin, ShotStrength]);
    }
}
