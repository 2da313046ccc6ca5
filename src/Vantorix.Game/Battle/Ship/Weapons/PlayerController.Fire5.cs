using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 5: a continuous laser, and two side guns that fire less often. The laser burns ordinary enemies, and can also
/// hit what is around its target. With some skins, the bullets of the side guns ricochet.
/// </summary>
public partial class PlayerController
{
    const float Ship5LaserReach = 13;

    // The laser does its damage in ticks, one for each shot.
    const float Ship5LaserTickFactor = 1 / 1.7142f;
    const float Ship5LaserTicksPerSecond = 14.2857f;

    /// <summary>How often a bullet can ricochet after its first time.</summary>
    const int MaxRicochets = 2;

    /// <summary>Each salvo of a side gun consists of three bullets, which fly at these speeds.</summary>
    static readonly float[] Ship5SideBulletSpeeds = [32, 26, 20];

    /// <summary>The power level that applies to the laser and the side guns.</summary>
    public int Ship5LaserPower;
    public Transform? LeftSideGun;
    public Transform? RightSideGun;

    /// <summary>The enemy that the laser burns. It takes damage over time.</summary>
    Enemy? ship5BurningTarget;

    // Reused by each splash.
    static readonly Collider[] CircleColliders = new Collider[128];
    readonly List<Enemy> splashEnemies = [];
    readonly List<Rock> splashRocks = [];

    public void FireShip5(bool isSuper)
    {
        Ship5LaserPower = Math.Min(Power.Level, WeaponPower.SuperLevel - 1);
        if (Ship.IsEvolved)
            Ship5LaserPower = Math.Max(4, Ship5LaserPower);
        Ship.ResizeShip5Laser(isSuper: false, forced: false);
        if (Ship5LaserPower >= 2)
            FireShip5SideGuns(Ship5LaserPower);
        if (CastShip5Laser() is { } hit)
            StrikeWithShip5Laser(hit, Ship5LaserTickDamage(isSuper));
    }

    /// <summary>Returns the first thing that the laser hits. The laser grows wider with the power level.</summary>
    CastHit? CastShip5Laser()
    {
        float radius = Power.Level * 0.022f + 0.2f;
        Vector2 direction = Transform.Up;
        Vector2 start = Transform.Position + direction * radius;
        return ShotTargets.FindFirst(start, radius, direction, Ship5LaserReach);
    }

    /// <summary>
    /// Returns the damage of a tick. The factors of the power level and of the server are missing, because they are
    /// applied when the laser hits.
    /// </summary>
    float Ship5LaserTickDamage(bool isSuper)
    {
        float damage =
            Ship5LaserDamage[isSuper ? WeaponPower.SuperLevel : Ship5LaserPower]
            * BaseDamageFactors[5]
            * (1 + DamageBonusPerUpgrade[5] * Damage.EffectiveUpgradesOf(5))
            * Damage.SkinFactor(5, BattleSkins.OfShip(5));
        if (Ship.IsEvolved)
            damage *= Ship5EvolveDamageFactors[Ship.EvolveStage];
        if (!CurrentBattle.IsSurvivalMatch && !CurrentBattle.IsSuperLeagueMatch)
            PlayerBullet.AddTalentAndRankDamage(ref damage);
        return damage * SuperWingDamageFactor * Ship5LaserTickFactor;
    }

    /// <summary>Damages the target, and in some cases what is around it.</summary>
    void StrikeWithShip5Laser(CastHit hit, float damage)
    {
        if (hit.Object.Tag == "ShieldEnemy")
        {
            EnemyShield.TryBreak(hit.Object);
            return;
        }
        if (hit.Object.Get<Enemy>() is { } enemy)
            BurnWithShip5Laser(enemy, damage);
        else if (!ShotTargets.TryDamage(hit.Object, damage))
            return;
        if (CanShip5LaserSplash)
            SplashDamage(
                center: new Vector2(Transform.Position.X, hit.Point.Y),
                damage,
                radius: Ship5LaserPower * 0.05f + 0.2f,
                DamageType.Laser,
                hit.Collider,
                Ship5SplashDamageShares
            );
    }

    /// <summary>
    /// Damages an enemy. An ordinary one takes a part of the damage at once, and burns for the rest until the laser
    /// hits another enemy.
    /// </summary>
    void BurnWithShip5Laser(Enemy enemy, float damage)
    {
        if (!CanShip5LaserBurn || enemy.IsBossOrPart)
        {
            enemy.TakeAreaDamage(damage, DamageType.Laser);
            return;
        }
        enemy.TakeAreaDamage(damage * (1 - Ship5LaserBurnShare), DamageType.Laser);
        if (ship5BurningTarget != enemy && ship5BurningTarget.Exists())
            ship5BurningTarget.Status.StopDamageOverTime();
        float damageOverTime = damage * Ship5LaserTicksPerSecond * Ship5LaserBurnShare * Ship5LaserBurnSeconds;
        enemy.Status.ApplyDamageOverTime(damageOverTime, Ship5LaserBurnSeconds, DamageType.Laser);
        ship5BurningTarget = enemy;
    }

    /// <summary>Damages everything in a circle except the object that has already been hit.</summary>
    /// <param name="sharesByTargetCount">
    /// Share of the damage that each target takes: the first value if there is one target, the second if there are two,
    /// and so on.
    /// </param>
    public void SplashDamage(
        Vector2 center,
        float damage,
        float radius,
        DamageType damageType,
        Collider? alreadyHit,
        float[] sharesByTargetCount
    )
    {
        splashEnemies.Clear();
        splashRocks.Clear();
        int count = ShotTargets.FindAround(center, radius, CircleColliders);
        for (int i = 0; i < count; i++)
        {
            if (CircleColliders[i] == alreadyHit)
                continue;
            if (CircleColliders[i].Get<Enemy>() is { } enemy)
                splashEnemies.Add(enemy);
            else if (CircleColliders[i].Get<Rock>() is { } rock)
                splashRocks.Add(rock);
        }
        int targetCount = splashEnemies.Count + splashRocks.Count;
        if (targetCount == 0)
            return;
        float share = 1;
        if (sharesByTargetCount.Length > 0)
            share = sharesByTargetCount[Math.Min(targetCount, sharesByTargetCount.Length) - 1];
        foreach (Enemy enemy in splashEnemies)
        {
            if (enemy is BossPart)
                share *= 0.15f;
            enemy.TakeAreaDamage(share * damage, damageType);
        }
        foreach (Rock rock in splashRocks)
            rock.TakeAreaDamage(share * damage, damageType);
    }

    /// <summary>
    /// Fires a salvo from each side gun if it is time. The pause becomes shorter as the power level rises.
    /// </summary>
    public void FireShip5SideGuns(int level)
    {
        float interval = 2 - Power.Level / 10f;
        if (SecondsSinceShip5SideGuns <= interval || LeftSideGun == null || RightSideGun == null)
            return;
        SecondsSinceShip5SideGuns = 0;
        int skin = BattleSkins.OfShip(5);
        float damage = Ship5SideDamage[level] * Damage.SkinFactor(5, skin);
        float angle = skin switch
        {
            1 => 3,
            2 => 1,
            _ => 5,
        };
        foreach (float speed in Ship5SideBulletSpeeds)
        {
            FireShip5SideBullet(LeftSideGun.Position, damage, speed, angle);
            FireShip5SideBullet(RightSideGun.Position, damage, speed, -angle);
        }
    }

    public void FireShip5SideBullet(Vector2 position, float damage, float speed, float angle)
    {
        PlayerBullet bullet = SpawnShip5SideBullet(position, damage, speed, angle);
        if (Skins.HasSpecialAbility(BattleSkins.OfShip(5)))
            MakeShip5BulletRicochet(bullet, angle, damage * 0.75f, speed, ricochetsLeft: MaxRicochets);
    }

    PlayerBullet SpawnShip5SideBullet(Vector2 position, float damage, float speed, float angle)
    {
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("BullPlayer", position, angle);
        bullet.Initialise(BulletHitShape.Spark, damage, speed);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship5SideSprites[BattleSkins.OfShip(5), Power.ShotStrength]);
        return bullet;
    }

    /// <summary>
    /// Makes a bullet ricochet: its next hit spawns a new bullet, which flies off to the other side and can ricochet in
    /// turn.
    /// </summary>
    /// <param name="damage">Damage of the new bullets, before all factors and bonuses.</param>
    public void MakeShip5BulletRicochet(
        PlayerBullet bullet,
        float angle,
        float damage,
        float speed,
        int ricochetsLeft
    ) =>
        bullet.NextHitCallback = (hittingBullet, target) =>
        {
            SoundManager.SharedInstance.PlayEffect("shot-spark", 0.4f, 0.08f, GameRandom.Range(0.6f, 0.8f));
            int side = angle < 0 ? -1 : 1;
            float ricochetAngle = target.Get<Enemy>() is { IsBossOrPart: true } ? 25 : 50;
            Vector2 start = hittingBullet.Transform.Position + new Vector2(0.6f * side, 0.4f);
            PlayerBullet next = SpawnShip5SideBullet(start, damage, speed, -side * ricochetAngle);
            if (ricochetsLeft > 0)
                MakeShip5BulletRicochet(next, -angle, damage, speed, ricochetsLeft - 1);
        };

    /// <summary>Fires a lightning chain, which the evolved ship adds to its laser.</summary>
    public void FireShip5LaserChain(Vector2 position, float baseDamage)
    {
        int jumps = Math.Clamp(Power.Level / 3, 2, 4) + (Ship.EvolveStage >= 2 ? 2 : 0);
        float damage = (Power.Level * 1.5f + baseDamage) * (IsTrial ? 2 : 1);
        SpawnLightningChain("BullPlayer_Chain", position, damage, jumps)?.Shoot(position, null);
    }
}
