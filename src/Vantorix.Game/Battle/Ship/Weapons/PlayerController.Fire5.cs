using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 5: a continuous laser, and side guns with a timer of their own, whose shots ricochet with some skins.
/// </summary>
public partial class PlayerController
{
    const float LaserTickFactor = 1 / 1.7142f;
    const float LaserTicksPerSecond = 14.2857f;
    const int MaxRicochets = 2;

    static readonly float[] SideSpeeds5 = [32, 26, 20];

    public int LaserPower5;

    /// <summary>Position of the enemy that the last shot hit; zero if it hit none.</summary>
    public Vector2 LaserHitPosition5;
    public Transform? LeftSideGun;
    public Transform? RightSideGun;

    Enemy? burningTarget5;

    public Vector2 FireShip5(bool isSuper)
    {
        bool evolving = Ship.IsEvolved;
        LaserHitPosition5 = Vector2.Zero;
        LaserPower5 = Math.Min(WeaponPower, SuperModePower - 1);
        if (evolving)
            LaserPower5 = Math.Max(4, LaserPower5);
        Ship.ResizeLaser5(false, false);
        if (LaserPower5 >= 2)
            FireSideGuns5(LeftSideGun, RightSideGun, LaserPower5);
        if (CastLaser5(13, 0.022f, 0.2f) is { } hit)
            StrikeWithLaser5(hit, Laser5Damage(isSuper, evolving));
        return LaserHitPosition5;
    }

    /// <summary>The factors of the power level and of the server are applied when the laser hits.</summary>
    float Laser5Damage(bool isSuper, bool evolving)
    {
        float damage =
            Ship5LaserDamage[isSuper ? SuperModePower : LaserPower5]
            * BaseDamageFactors[5]
            * (1 + DamageBonusPerUpgrade[5] * EffectiveUpgrades(5))
            * GetSkinDamageFactor(5, PlayerState.SkinOf(5));
        if (evolving)
            damage *= Ship5EvolveDamageFactors[Ship.EvolveLevel];
        if (!PlayerState.IsSurvivalMatch && !PlayerState.IsSuperLeagueMatch)
            PlayerBullet.AddTalentAndRankDamage(ref damage);
        return damage * SuperWingDamageFactor * LaserTickFactor;
    }

    void StrikeWithLaser5(CastHit hit, float damage)
    {
        if (hit.Object.Tag == "ShieldEnemy")
        {
            Enemy.TryBreakShield(hit.Object);
            return;
        }
        if (hit.Object.Get<Enemy>() is { } enemy)
            BurnWithLaser5(enemy, damage);
        else if (!HitScan.TryDamage(hit.Object, damage))
            return;
        if (CanLaser5Splash)
            SplashDamage(
                new Vector2(Transform.Position.X, hit.Point.Y),
                damage,
                LaserPower5 * 0.05f + 0.2f,
                DamageType.Beam,
                hit.Collider,
                Ship5SplashDamageShares
            );
    }

    /// <summary>
    /// Ordinary enemies take part of the damage at once and the rest over time, until the laser hits another one.
    /// </summary>
    void BurnWithLaser5(Enemy enemy, float damage)
    {
        LaserHitPosition5 = enemy.Transform.Position;
        if (!CanShip5LaserBurn || enemy.IsBossOrPart)
        {
            enemy.TakeAreaDamage(damage, 0, DamageType.Beam, 1);
            return;
        }
        enemy.TakeAreaDamage(damage * (1 - Ship5LaserBurnShare), 0, DamageType.Beam, 1);
        if (burningTarget5 != enemy && burningTarget5.IsAlive())
            burningTarget5.StopDamageOverTime();
        float damageOverTime = damage * LaserTicksPerSecond * Ship5LaserBurnShare * Ship5LaserBurnSeconds;
        enemy.ApplyDamageOverTime(damageOverTime, Ship5LaserBurnSeconds, DamageType.Beam);
        burningTarget5 = enemy;
    }

    /// <summary>Returns the first hit of a circle cast, whose radius grows with the power level.</summary>
    public CastHit? CastLaser5(float maxDist, float radiusPerLevel, float minRadius, Transform? fromT = null)
    {
        float radius = WeaponPower * radiusPerLevel + minRadius;
        Vector2 direction = fromT == null ? Transform.Up : fromT.Right;
        Vector2 start = (fromT ?? Transform).Position + direction * radius;
        return HitScan.FindFirst(start, radius, direction, maxDist);
    }

    readonly List<Enemy> splashEnemies = [];
    readonly List<Rock> splashRocks = [];

    /// <summary>The more targets there are, the less damage each one takes. Parts of bosses take little.</summary>
    public void SplashDamage(
        Vector2 pos,
        float damage,
        float radius,
        DamageType dmgType,
        Collider? exclude,
        float[] sharedDamage
    )
    {
        splashEnemies.Clear();
        splashRocks.Clear();
        int count = HitScan.FindAround(pos, radius, CircleColliders);
        for (int i = 0; i < count; i++)
        {
            if (CircleColliders[i] == exclude)
                continue;
            if (CircleColliders[i].Get<Enemy>() is { } enemy)
                splashEnemies.Add(enemy);
            else if (CircleColliders[i].Get<Rock>() is { } stone)
                splashRocks.Add(stone);
        }
        int targets = splashEnemies.Count + splashRocks.Count;
        if (targets == 0)
            return;
        float share = sharedDamage.Length == 0 ? 1 : sharedDamage[Math.Min(targets, sharedDamage.Length) - 1];
        foreach (Enemy enemy in splashEnemies)
        {
            if (enemy is BossPart)
                share *= 0.15f;
            enemy.TakeAreaDamage(share * damage, 0, dmgType, 1);
        }
        foreach (Rock stone in splashRocks)
            stone.TakeAreaDamage(share * damage, dmgType);
    }

    public void FireSideGuns5(Transform? posFireMiniL, Transform? posFireMiniR, int level)
    {
        float interval = 2 - WeaponPower / 10f;
        if (SecondsSinceSideGuns5 <= interval || posFireMiniL == null || posFireMiniR == null)
            return;
        SecondsSinceSideGuns5 = 0;
        int skin = PlayerState.SkinOf(5);
        float damage = Ship5SideDamage[level] * GetSkinDamageFactor(5, skin);
        float angle = skin switch
        {
            1 => 3,
            2 => 1,
            _ => 5,
        };
        foreach (float speed in SideSpeeds5)
        {
            FireSideBullet5(posFireMiniL.Position, damage, speed, angle);
            FireSideBullet5(posFireMiniR.Position, damage, speed, -angle);
        }
    }

    public void FireSideBullet5(Vector2 posFire, float damage, float speed, float rot)
    {
        PlayerBullet bullet = SpawnSideBullet5(posFire, damage, speed, rot);
        if (Skins.HasSpecialAbility(PlayerState.SkinOf(5)))
            MakeBulletRicochet5(bullet, rot, damage * 0.75f, speed, MaxRicochets);
    }

    PlayerBullet SpawnSideBullet5(Vector2 posFire, float damage, float speed, float rot)
    {
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("BullPlayer", posFire, rot);
        bullet.Initialise(BulletHitShape.Spark, damage, speed);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship5SideSprites[PlayerState.SkinOf(5), ShotStrength]);
        return bullet;
    }

    /// <summary>Makes a bullet ricochet: its next hit spawns a new bullet that flies off to the other side.</summary>
    public void MakeBulletRicochet5(PlayerBullet bullet, float rot, float damage, float speed, int ricochetsLeft) =>
        bullet.NextHitCallback = (impacting, struck) =>
        {
            SoundManager.SharedInstance.PlayEffect("shot-spark", 0.4f, 0.08f, GameRandom.Range(0.6f, 0.8f));
            int side = rot < 0 ? -1 : 1;
            float angle = struck.Get<Enemy>() is { IsBossOrPart: true } ? 25 : 50;
            Vector2 start = impacting.Transform.Position + new Vector2(0.6f * side, 0.4f);
            PlayerBullet next = SpawnSideBullet5(start, damage, speed, -side * angle);
            if (ricochetsLeft > 0)
                MakeBulletRicochet5(next, -rot, damage, speed, ricochetsLeft - 1);
        };

    public void FireLaserChain5(Vector2 posFire, float dmg)
    {
        int jumps = Math.Clamp(WeaponPower / 3, 2, 4) + (Ship.EvolveLevel >= 2 ? 2 : 0);
        float damage = (WeaponPower * 1.5f + dmg) * (IsTrialBattle ? 2 : 1);
        SpawnLightningChain("BullPlayer_Chain", posFire, damage, jumps)?.Shoot(posFire, null);
    }
}
