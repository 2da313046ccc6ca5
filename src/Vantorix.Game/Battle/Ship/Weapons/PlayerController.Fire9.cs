using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 9: a laser that pierces its targets and becomes weaker with each, and two weapons that fire less often: homing
/// rockets, and a spray of small bullets. The ship also throws fireballs, which have a file of their own.
/// </summary>
public partial class PlayerController
{
    /// <summary>Length of the lasers of ships 9 and 14.</summary>
    const float PiercingLaserReach = 14;

    public float Ship9MinLaserRadius = 0.3f;
    public float Ship9LaserRadiusPerPower = 0.03f;
    public float Ship9LaserRadius;

    /// <summary>Targets of the last laser cast, nearest first.</summary>
    public readonly CastHit[] Ship9LaserHits = new CastHit[64];

    /// <summary>Seconds between two salvos of rockets, by power level.</summary>
    public float[] Ship9RocketIntervals =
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

    /// <summary>Seconds between two sprays, by power level.</summary>
    public float[] Ship9SprayIntervals =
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

    /// <summary>By power level.</summary>
    public int[] Ship9SprayBulletCounts = [4, 4, 4, 6, 6, 6, 8, 8, 8, 8, 10, 10, 10, 12, 12, 12, 14];

    /// <summary>The burning zone that rockets of some skins may leave where they hit.</summary>
    public string Ship9BurningZoneTemplate = "BurningZone";

    /// <summary>The rockets of a salvo. Each looks for a target on its own side.</summary>
    static readonly (Vector2 Offset, float Angle, int Side)[] Ship9RocketSalvo =
    [
        (new(-1, 0), 30, -1),
        (new(1, 0), -30, 1),
        (new(-1, -1), 120, -1),
        (new(1, -1), -120, 1),
    ];

    public void FireShip9(int level)
    {
        Vector2 nose = Transform.Position + new Vector2(0, 0.7f);
        FireShip9Laser(level);
        FireShip9Rockets(nose);
        FireShip9Spray(nose, level);
        if (Ship.EvolveStage == 0)
            Ship9Fireballs.Start(shouldRestart: false);
    }

    /// <summary>Damages everything in the laser, beginning with the nearest target.</summary>
    public void FireShip9Laser(int level)
    {
        float damage =
            Damage.OfShot(9, Ship9MainDamage[level], Ship9MainDamageFactor)
            * (1 + BattleManager.Instance.LaserDamageBonus.Total)
            * SuperWingDamageFactor;
        damage = PlayerBullet.WithDamageBonuses(damage);
        Ship9LaserRadius = Ship9MinLaserRadius + Ship9LaserRadiusPerPower * level;
        if (Ship.IsEvolved)
        {
            damage *= Ship9EvolveDamageFactors[Ship.EvolveStage];
            if (Ship.EvolveStage >= 2)
                ClearingBeam.Start(seconds: 0.5f, radius: Ship9LaserRadius + 0.5f);
        }
        int count = ShotTargets.FindAll(
            Transform.Position,
            Ship9LaserRadius,
            Vector2.UnitY,
            PiercingLaserReach,
            Ship9LaserHits
        );
        for (int i = 0; i < count; i++)
        {
            bool weakensLaser = StrikeWithShip9Laser(Ship9LaserHits[i].Object, damage);
            if (weakensLaser)
                damage *= Ship9DamageFactorPerPierce;
        }
        Ship.ResizeShip9Laser(level == WeaponPower.SuperLevel);
    }

    /// <summary>Damages a target. Returns whether that weakens the laser, which shields do not.</summary>
    static bool StrikeWithShip9Laser(GameObject target, float damage)
    {
        if (target.Tag == "ShieldEnemy" && !EnemyShield.TryBreak(target))
            return false;
        bool isBoss = target.Get<Enemy>() is { IsBoss: true };
        return ShotTargets.TryDamage(target, isBoss ? damage * Ship9MainBossDamageFactor : damage);
    }

    /// <summary>Fires a salvo of rockets if it is time.</summary>
    public void FireShip9Rockets(Vector2 position)
    {
        int level = Math.Min(Power.Level, WeaponPower.SuperLevel);
        if (SecondsSinceShip9Rockets <= Ship9RocketIntervals[level] * AcidIntervalFactor)
            return;
        foreach ((Vector2 offset, float angle, int side) in Ship9RocketSalvo)
        {
            Transform? target = ShotTargets.FindNearest(Transform, side);
            FireShip9Rocket(position + offset, Ship9RocketDamage[level], angle, target);
        }
        SecondsSinceShip9Rockets = 0;
    }

    public void FireShip9Rocket(Vector2 position, float damage, float angle, Transform? target)
    {
        PlayerBullet rocket = Pools.Spawn<PlayerBullet>("Rocket", position, angle);
        rocket.InitialiseAsShip9Rocket(Damage.OfShot(9, damage), bulletSpeed: 10, target, maxTurn: 5);
        if (!Skins.HasSpecialAbility(BattleSkins.OfShip(9)) || GameRandom.Fraction > Ship9BurnChance)
            return;
        rocket.BurningZoneTemplate = Ship9BurningZoneTemplate;
        rocket.BurningZoneDamagePerSecond = 2 * rocket.Damage;
    }

    /// <summary>Fires a spray of bullets in random directions ahead if it is time.</summary>
    public void FireShip9Spray(Vector2 position, int level)
    {
        if (SecondsSinceShip9Spray <= Ship9SprayIntervals[level] * AcidIntervalFactor)
            return;
        for (int i = 0; i < Ship9SprayBulletCounts[level]; i++)
        {
            float angle = i % 2 == 0 ? GameRandom.Range(-45, 0) : GameRandom.Range(0, 45);
            FireShip9SprayBullet(position, angle, damage: 1, speed: GameRandom.Range(15, 20));
        }
        SecondsSinceShip9Spray = 0;
    }

    public void FireShip9SprayBullet(Vector2 position, float angle, float damage, float speed)
    {
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("BullPlayer", position, angle);
        bullet.Initialise(BulletHitShape.Spark, Damage.OfShot(9, damage), speed);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship9SideSprites[BattleSkins.OfShip(9), Power.ShotStrength]);
    }
}
