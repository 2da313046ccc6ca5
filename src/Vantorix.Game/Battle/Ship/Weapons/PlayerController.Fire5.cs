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

    public int ship5levelBull;

    /// <summary>Position of the enemy that the last shot hit; zero if it hit none.</summary>
    public Vector2 ship5hitPos;
    public Transform? posFireLeft;
    public Transform? posFireRight;

    Enemy? laser5DoTTarget;

    public Vector2 Fire5(bool isSuper)
    {
        bool evolving = player.IsEvolving;
        ship5hitPos = Vector2.Zero;
        ship5levelBull = Math.Min(levelBull, SUPER_LEVEL_BULL - 1);
        if (evolving)
            ship5levelBull = Math.Max(4, ship5levelBull);
        player.SetLevelLaser5(false, false);
        if (ship5levelBull >= 2)
            Fire5_Subs(posFireLeft, posFireRight, ship5levelBull);
        if (CastLaser5Rays(13, 0.022f, 0.2f) is { } hit)
            StrikeWithLaser5(hit, Laser5Damage(isSuper, evolving));
        return ship5hitPos;
    }

    /// <summary>The factors of the power level and of the server are applied when the laser hits.</summary>
    float Laser5Damage(bool isSuper, bool evolving)
    {
        float damage =
            dmgLaserShip5[isSuper ? SUPER_LEVEL_BULL : ship5levelBull]
            * bull_baseDmgMult[5]
            * (1 + bull_upgrMultPer[5] * EffectiveUpgrades(5))
            * GetSkinDamageMult(5, ItemManager.SkinOf(5));
        if (evolving)
            damage *= bull5evolve_dmgMult[player.evolveLevel];
        if (!ItemManager.isPVPSurvival && !ItemManager.isPvpFullSkill)
            BulletController.CalculateCardDamage(ref damage);
        return damage * SuperWingDamageFactor * LaserTickFactor;
    }

    void StrikeWithLaser5(Hit hit, float damage)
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
        if (laser5splashDmgEnabled)
            SplashDamage(
                new Vector2(Transform.Position.X, hit.Point.Y),
                damage,
                ship5levelBull * 0.05f + 0.2f,
                DamageType.Beam,
                hit.Collider,
                laser5sharedDmg
            );
    }

    /// <summary>
    /// Ordinary enemies take part of the damage at once and the rest over time, until the laser hits another one.
    /// </summary>
    void BurnWithLaser5(Enemy enemy, float damage)
    {
        ship5hitPos = enemy.Transform.Position;
        if (!laser5UseDoT || enemy.boss)
        {
            enemy.TakeDamageByLaser(damage, 0, DamageType.Beam, 1);
            return;
        }
        enemy.TakeDamageByLaser(damage * (1 - laser5splashDmgPerc), 0, DamageType.Beam, 1);
        if (laser5DoTTarget != enemy && laser5DoTTarget.IsAlive())
            laser5DoTTarget.StopDoT();
        float damageOverTime = damage * LaserTicksPerSecond * laser5splashDmgPerc * laser5splashDoTDur;
        enemy.ApplyDoT(damageOverTime, laser5splashDoTDur, DamageType.Beam);
        laser5DoTTarget = enemy;
    }

    /// <summary>Returns the first hit of a circle cast, whose radius grows with the power level.</summary>
    public Hit? CastLaser5Rays(float maxDist, float radiusPerLevel, float minRadius, Transform? fromT = null)
    {
        float radius = levelBull * radiusPerLevel + minRadius;
        Vector2 direction = fromT == null ? Transform.Up : fromT.Right;
        Vector2 start = (fromT ?? Transform).Position + direction * radius;
        return HitScan.First(start, radius, direction, maxDist);
    }

    readonly List<Enemy> splashEnemies = [];
    readonly List<Stone> splashStones = [];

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
        splashStones.Clear();
        int count = HitScan.Around(pos, radius, BlastBuffer);
        for (int i = 0; i < count; i++)
        {
            if (BlastBuffer[i] == exclude)
                continue;
            if (BlastBuffer[i].Get<Enemy>() is { } enemy)
                splashEnemies.Add(enemy);
            else if (BlastBuffer[i].Get<Stone>() is { } stone)
                splashStones.Add(stone);
        }
        int targets = splashEnemies.Count + splashStones.Count;
        if (targets == 0)
            return;
        float share = sharedDamage.Length == 0 ? 1 : sharedDamage[Math.Min(targets, sharedDamage.Length) - 1];
        foreach (Enemy enemy in splashEnemies)
        {
            if (enemy is MGBaseModule)
                share *= 0.15f;
            enemy.TakeDamageByLaser(share * damage, 0, dmgType, 1);
        }
        foreach (Stone stone in splashStones)
            stone.TakeDamageByLaser(share * damage, dmgType);
    }

    public void Fire5_Subs(Transform? posFireMiniL, Transform? posFireMiniR, int level)
    {
        float interval = 2 - levelBull / 10f;
        if (secSubBullet5 <= interval || posFireMiniL == null || posFireMiniR == null)
            return;
        secSubBullet5 = 0;
        int skin = ItemManager.SkinOf(5);
        float damage = dmgSubShip5[level] * GetSkinDamageMult(5, skin);
        float angle = skin switch
        {
            1 => 3,
            2 => 1,
            _ => 5,
        };
        foreach (float speed in SideSpeeds5)
        {
            Fire5_Sub(posFireMiniL.Position, damage, speed, angle);
            Fire5_Sub(posFireMiniR.Position, damage, speed, -angle);
        }
    }

    public void Fire5_Sub(Vector2 posFire, float damage, float speed, float rot)
    {
        BulletController bullet = SpawnSideBullet5(posFire, damage, speed, rot);
        if (Skins.HasExtras(ItemManager.SkinOf(5)))
            Ship5Skin4Bounce(bullet, rot, damage * 0.75f, speed, MaxRicochets);
    }

    BulletController SpawnSideBullet5(Vector2 posFire, float damage, float speed, float rot)
    {
        BulletController bullet = Pools.Spawn<BulletController>("BullPlayer", posFire, rot);
        bullet.setBull(BulletBox.Spark, damage, speed);
        bullet.SetSprite(MGBulletConfig.instance.ship5_bullSub_sprites[ItemManager.SkinOf(5), shotStrength]);
        return bullet;
    }

    /// <summary>Makes a bullet ricochet: its next hit spawns a new bullet that flies off to the other side.</summary>
    public void Ship5Skin4Bounce(BulletController bullet, float rot, float damage, float speed, int ricochetsLeft) =>
        bullet.tempImpactCallback = (impacting, struck) =>
        {
            SoundManager.instance.PlaySoundFx("shot-spark", 0.4f, 0.08f, Rng.Range(0.6f, 0.8f));
            int side = rot < 0 ? -1 : 1;
            float angle = struck.Get<Enemy>() is { boss: true } ? 25 : 50;
            Vector2 start = impacting.Transform.Position + new Vector2(0.6f * side, 0.4f);
            BulletController next = SpawnSideBullet5(start, damage, speed, -side * angle);
            if (ricochetsLeft > 0)
                Ship5Skin4Bounce(next, -rot, damage, speed, ricochetsLeft - 1);
        };

    public void Evolve5_FireChainLaser(Vector2 posFire, float dmg)
    {
        int jumps = Math.Clamp(levelBull / 3, 2, 4) + (player.evolveLevel >= 2 ? 2 : 0);
        float damage = (levelBull * 1.5f + dmg) * (IsTrialBattle ? 2 : 1);
        SpawnChain("BullPlayer_Chain", posFire, damage, jumps)?.Shoot(posFire, null);
    }
}
