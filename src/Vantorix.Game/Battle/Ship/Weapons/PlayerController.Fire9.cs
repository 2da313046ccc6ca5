using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 9: a piercing laser that weakens with each target, rockets and a spray with timers of their own, and the
/// fireball of its shield wave.
/// </summary>
public partial class PlayerController
{
    const float LaserReach = 14;

    public float ship9laserWidthBase = 0.3f;
    public float ship9laserWidthMult = 0.03f;
    public float ship9laserRayRadius;

    /// <summary>Targets of the last laser cast, nearest first.</summary>
    public readonly Hit[] ship9laserHits = new Hit[64];

    // Seconds between two rocket salvos, and between two sprays, by power level.
    public float[] bullet9SubArmDuration =
    [
        4,
        3.8f,
        3.6f,
        3.4f,
        3.2f,
        3,
        2.8f,
        2.6f,
        2.4f,
        2.2f,
        2,
        1.8f,
        1.6f,
        1.4f,
        1.3f,
        1.2f,
        1,
    ];
    public float[] bullet9SubDuration =
    [
        5,
        4.9f,
        4.8f,
        4.7f,
        4.6f,
        4.5f,
        4.4f,
        4.3f,
        4.2f,
        4.1f,
        4,
        3.8f,
        3.7f,
        3.6f,
        3.5f,
        3.4f,
        3.2f,
    ];
    public int[] maxSubBullet = [4, 4, 4, 6, 6, 6, 8, 8, 8, 8, 10, 10, 10, 12, 12, 12, 14];

    /// <summary>The burning zone that rockets of some skins may leave where they hit.</summary>
    public string ship9BurningZone = "BurningZone";

    /// <summary>Start, angle and target side of the four rockets.</summary>
    static readonly (Vector2 Offset, float Angle, int Side)[] Rockets9 =
    [
        (new(-1, 0), 30, -1),
        (new(1, 0), -30, 1),
        (new(-1, -1), 120, -1),
        (new(1, -1), -120, 1),
    ];

    public void Fire9(int level)
    {
        Vector2 nose = Transform.Position + new Vector2(0, 0.7f);
        Fire9_Main(level);
        Fire9_Homing(nose);
        Fire9_Sub(nose, level);
        if (player.evolveLevel == 0)
            Fire9_ShieldWave(false);
    }

    public void Fire9_Main(int level)
    {
        float damage =
            ShotDamage(9, bullet9MainDamage[level], DMGMULT_9_MAIN)
            * (1 + GameManager.Instance.mod_DamageBeam.total)
            * SuperWingDamageFactor;
        damage = BulletController.WithDamageBonuses(damage);
        ship9laserRayRadius = ship9laserWidthBase + ship9laserWidthMult * level;
        if (player.IsEvolving)
        {
            damage *= bull9evolve_dmgMult[player.evolveLevel];
            if (player.evolveLevel >= 2)
            {
                destroyEbullDur = 0.5f;
                destroyEbullRadius = ship9laserRayRadius + 0.5f;
            }
        }
        int count = HitScan.All(Transform.Position, ship9laserRayRadius, Vector2.UnitY, LaserReach, ship9laserHits);
        for (int i = 0; i < count; i++)
        {
            if (StrikeWithLaser9(ship9laserHits[i].Object, damage))
                damage *= ship9perHitDecrMult;
        }
        player.SetLevelLaser9(level == SUPER_LEVEL_BULL);
    }

    /// <summary>Returns whether the hit weakens the laser.</summary>
    static bool StrikeWithLaser9(GameObject struck, float damage)
    {
        if (struck.Tag == "ShieldEnemy" && !Enemy.TryBreakShield(struck))
            return false;
        bool isBoss = struck.Get<Enemy>() is { isBoss: true };
        return HitScan.TryDamage(struck, isBoss ? damage * ship9dmgMultBossMain : damage);
    }

    public void Fire9_Homing(Vector2 posFire)
    {
        int level = Math.Min(levelBull, SUPER_LEVEL_BULL);
        if (secSubAimBullet9 <= bullet9SubArmDuration[level] * acidShootDelayMult)
            return;
        foreach ((Vector2 offset, float angle, int side) in Rockets9)
        {
            Transform? target = FindNearestTarget(side, TopEdge);
            Fire9_Homing_SetBull(posFire + offset, bullet9RocketDamage[level], angle, target);
        }
        secSubAimBullet9 = 0;
    }

    public void Fire9_Homing_SetBull(Vector2 posFire, float damage, float rot, Transform? target)
    {
        BulletController rocket = Pools.Spawn<BulletController>("Rocket", posFire, rot);
        rocket.SetShip9Rocket(ShotDamage(9, damage), 10, target, 5);
        if (!Skins.HasExtras(ItemManager.SkinOf(9)) || Rng.Value > ship9skin4burnChance)
            return;
        rocket.burnZoneTemplate = ship9BurningZone;
        rocket.burnZoneDps = 2 * rocket.dmg;
    }

    public void Fire9_Sub(Vector2 posFire, int level)
    {
        if (secSubBullet9 <= bullet9SubDuration[level] * acidShootDelayMult)
            return;
        for (int i = 0; i < maxSubBullet[level]; i++)
        {
            float angle = i % 2 == 0 ? Rng.Range(-45, 0) : Rng.Range(0, 45);
            Fire9_Sub_SetBull(posFire, angle, 1, Rng.Range(15, 20));
        }
        secSubBullet9 = 0;
    }

    public void Fire9_Sub_SetBull(Vector2 posFire, float rot, float dmg, float speed)
    {
        BulletController bullet = Pools.Spawn<BulletController>("BullPlayer", posFire, rot);
        bullet.setBull(BulletBox.Spark, ShotDamage(9, dmg), speed);
        bullet.SetSprite(MGBulletConfig.instance.ship9_bullSub_sprites[ItemManager.SkinOf(9), shotStrength]);
    }
}
