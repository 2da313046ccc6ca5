using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 5: a continuous laser, and two side guns that fire less often. The laser burns ordinary enemies, and can also
/// hit what is around its target. With some skins, the bullets of the side guns ricochet.
/// </summary>
public sealed class Ship5Weapon(PlayerController controller) : ShipWeapon(controller, ship: 5)
{
    const float EnemyDamageFactor = 0.748125f;

    /// <summary>Damage factors against bosses, by power level.</summary>
    static readonly float[] BossPowerFactors = CreateFactorsByPower(
        levels0To2: [0.7875f, 0.63f, 0.5775f],
        levels11To15: [0.5775f, 0.5775f, 0.5775f, 0.56595f, 0.5544f],
        super: 0.40425f
    );

    /// <summary>
    /// Share of the laser's damage that each enemy beside its target takes, if there are 1, 2 or 3 of these.
    /// </summary>
    static readonly float[] SplashDamageShares = [0.7f, 0.6f, 0.5f];

    /// <summary>By evolve stage.</summary>
    static readonly float[] EvolveDamageFactors = [1, 1.15f, 1.3f, 1.3f];

    static readonly float[] LaserDamage = CreateDamageByPower(
        levels0To7: [2.178f, 4.356f, 6.534f, 8.712f, 10.89f, 13.068f, 15.246f, 17.424f],
        levels8To15: [19.602f, 21.78f, 23.958f, 26.136f, 28.314f, 30.492f, 32.75f, 35],
        super: 45.375f
    );

    static readonly float[] SideDamage = CreateDamageByPower(
        levels0To7: [0, 0, 4.5f, 5, 5.4f, 5.8f, 6.3f, 6.7f],
        levels8To15: [7.2f, 7.6f, 8.1f, 8.5f, 8.9f, 9.3f, 9.7f, 10.1f],
        super: 15
    );

    /// <summary>Share of the laser's damage that comes later, from the fire that it starts.</summary>
    const float LaserBurnShare = 0.6f;
    const float LaserBurnSeconds = 1;
    const float LaserReach = 13;

    /// <summary>Factor on the splash damage that a part of a boss takes.</summary>
    const float BossPartSplashFactor = 0.15f;

    // The laser does its damage in ticks, one for each shot.
    const float LaserTickFactor = 1 / 1.7142f;
    const float LaserTicksPerSecond = 14.2857f;

    /// <summary>The side guns fire from this power level on.</summary>
    const int MinSideGunLevel = 2;

    /// <summary>An evolved ship fires as if it had at least this power level.</summary>
    const int MinEvolvedLevel = 4;

    /// <summary>How many more times a bullet can ricochet after the first.</summary>
    const int MaxRicochets = 2;

    /// <summary>Each salvo of a side gun consists of three bullets, which fly at these speeds.</summary>
    static readonly float[] SideBulletSpeeds = [32, 26, 20];

    static readonly Collider[] SplashColliders = new Collider[128];

    public Transform? LeftSideGun;
    public Transform? RightSideGun;
    public bool CanLaserBurn = true;

    /// <summary>Whether the laser also damages what is around its target.</summary>
    public bool CanLaserSplash;

    float secondsSinceSideGuns;

    /// <summary>The power level for which the laser was last resized; null to resize it in any case.</summary>
    int? lastLaserSizeLevel;

    /// <summary>The enemy that the laser burns. It takes damage over time.</summary>
    Enemy? burningTarget;

    // Reused by each splash.
    readonly List<Enemy> splashEnemies = [];
    readonly List<Rock> splashRocks = [];

    public override ShotSound Sound => new("shot-spark", MinInterval: 0.651f, CutsOffLast: true, Volume: 0.7f);
    public override float ShotInterval => IsSuper ? 0.033333f : 0.07f;
    public override bool HasLaser => true;
    public override float DamageFactor => 0.8414f;

    /// <summary>
    /// Includes the factors of the power level and of the server. They cannot be applied when the ship fires, because
    /// its laser hits all the time.
    /// </summary>
    public override float GetFactorAgainst(Enemy target)
    {
        bool isAnyBoss = target.IsBossOrPart || target.IsMiniBoss;
        return (isAnyBoss ? BossPowerFactors[TableLevel] : EnemyDamageFactor) * ShotDamage.GetServerFactor(ShipNumber);
    }

    public override void UpdateTimers(float delta) => secondsSinceSideGuns += delta;

    /// <summary>Also called for another skin, whose beams still have their original size.</summary>
    public override void Prepare()
    {
        lastLaserSizeLevel = null;
        ResizeLasers();
    }

    /// <summary>Every size has a value for level 0, and grows by the same amount with each level.</summary>
    public override void ResizeLasers()
    {
        int level = LaserSizeLevel;
        if (level == lastLaserSizeLevel)
            return;
        lastLaserSizeLevel = level;
        float minWidth = Skin switch
        {
            0 => 0.255f,
            1 => 0.2805f,
            _ => 0.306f,
        };
        foreach (ShipBeam beam in Beams)
        {
            beam.Width = minWidth + 0.04896f * level;
            beam.MuzzleSize = 0.2f + 0.072f * level;
            beam.ImpactSize = 0.45f + 0.054f * level;
            beam.ArcRadius = level == SuperLevel ? 0.37f : 0.15f + 0.02f * level;
        }
    }

    public override void Fire()
    {
        // Super mode makes the laser stronger, but not the side guns. They keep the actual power level.
        int level = Math.Min(PowerLevel, MaxLevel);
        if (Ship.IsEvolved)
            level = Math.Max(MinEvolvedLevel, level);
        ResizeLasers();
        if (level >= MinSideGunLevel)
            FireSideGuns(SideDamage[level]);
        if (CastLaser() is { } hit)
        {
            float damage = CalculateLaserTickDamage(LaserDamage[IsSuper ? SuperLevel : level]);
            StrikeWithLaser(hit, damage, splashRadius: 0.2f + 0.05f * level);
        }
    }

    /// <summary>Returns the first thing that the laser hits. The laser grows wider with the power level.</summary>
    CastHit? CastLaser()
    {
        float radius = PowerLevel * 0.022f + 0.2f;
        Vector2 direction = Transform.Up;
        Vector2 start = Transform.Position + direction * radius;
        return ShotTargets.FindFirst(start, radius, direction, LaserReach);
    }

    /// <summary>
    /// Returns the damage of a tick. The factors of the power level and of the server are missing, because they are
    /// applied when the laser hits.
    /// </summary>
    float CalculateLaserTickDamage(float baseDamage)
    {
        float damage = baseDamage * DamageFactor * Controller.Damage.GetUpgradeFactor(ShipNumber) * SkinFactor;
        if (Ship.IsEvolved)
            damage *= EvolveDamageFactors[Ship.EvolveStage];
        return DamageBonuses.Apply(damage) * SuperWingFactor * LaserTickFactor;
    }

    /// <summary>Damages the target, and in some cases what is around it.</summary>
    void StrikeWithLaser(CastHit hit, float damage, float splashRadius)
    {
        if (hit.Object.Tag == "EnemyShield")
        {
            EnemyShield.TryBreak(hit.Object);
            return;
        }
        if (hit.Object.Get<Enemy>() is { } enemy)
            BurnWithLaser(enemy, damage);
        else if (!ShotTargets.TryDamage(hit.Object, damage))
            return;
        if (CanLaserSplash)
            SplashAround(hit, damage, splashRadius);
    }

    /// <summary>
    /// Damages an enemy. An ordinary one takes a part of the damage at once, and burns for the rest until the laser
    /// hits another enemy.
    /// </summary>
    void BurnWithLaser(Enemy enemy, float damage)
    {
        if (!CanLaserBurn || enemy.IsBossOrPart)
        {
            enemy.TakeAreaDamage(damage, DamageType.Laser);
            return;
        }
        enemy.TakeAreaDamage(damage * (1 - LaserBurnShare), DamageType.Laser);
        if (burningTarget != enemy && burningTarget.Exists())
            burningTarget.Status.StopDamageOverTime();
        float damageOverTime = damage * LaserTicksPerSecond * LaserBurnShare * LaserBurnSeconds;
        enemy.Status.ApplyDamageOverTime(damageOverTime, LaserBurnSeconds, DamageType.Laser);
        burningTarget = enemy;
    }

    /// <summary>Damages everything around the target, but not the target itself.</summary>
    void SplashAround(CastHit hit, float damage, float radius)
    {
        splashEnemies.Clear();
        splashRocks.Clear();
        Vector2 center = new(Transform.Position.X, hit.Point.Y);
        int count = ShotTargets.FindAround(center, radius, SplashColliders);
        for (int i = 0; i < count; i++)
        {
            if (SplashColliders[i] == hit.Collider)
                continue;
            if (SplashColliders[i].Get<Enemy>() is { } enemy)
                splashEnemies.Add(enemy);
            else if (SplashColliders[i].Get<Rock>() is { } rock)
                splashRocks.Add(rock);
        }
        int targetCount = splashEnemies.Count + splashRocks.Count;
        if (targetCount == 0)
            return;
        float share = SplashDamageShares[Math.Min(targetCount, SplashDamageShares.Length) - 1];
        foreach (Enemy enemy in splashEnemies)
        {
            // This also lowers the damage of the enemies and rocks that follow.
            if (enemy is BossPart)
                share *= BossPartSplashFactor;
            enemy.TakeAreaDamage(share * damage, DamageType.Laser);
        }
        foreach (Rock rock in splashRocks)
            rock.TakeAreaDamage(share * damage, DamageType.Laser);
    }

    /// <summary>
    /// Fires a salvo from each side gun if it is time. The pause becomes shorter as the power level rises.
    /// </summary>
    /// <param name="baseDamage">Damage of a bullet without the factor of the skin.</param>
    void FireSideGuns(float baseDamage)
    {
        float interval = 2 - PowerLevel / 10f;
        if (secondsSinceSideGuns <= interval || LeftSideGun == null || RightSideGun == null)
            return;
        secondsSinceSideGuns = 0;
        float damage = baseDamage * SkinFactor;
        float angle = Skin switch
        {
            1 => 3,
            2 => 1,
            _ => 5,
        };
        foreach (float speed in SideBulletSpeeds)
        {
            FireSideBullet(LeftSideGun.Position, damage, speed, angle);
            FireSideBullet(RightSideGun.Position, damage, speed, -angle);
        }
    }

    void FireSideBullet(Vector2 position, float damage, float speed, float angle)
    {
        PlayerBullet bullet = SpawnSideBullet(position, damage, speed, angle);
        if (HasSkinAbility)
            MakeBulletRicochet(bullet, angle, damage * 0.75f, speed, ricochetsLeft: MaxRicochets);
    }

    PlayerBullet SpawnSideBullet(Vector2 position, float damage, float speed, float angle)
    {
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("PlayerBullet", position, angle);
        bullet.Initialise(BulletHitShape.Spark, damage, speed);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship5SideSprites[Skin, ShotStrength]);
        return bullet;
    }

    /// <summary>
    /// Makes a bullet ricochet: its next hit spawns a new bullet, which flies off to the other side and can ricochet in
    /// turn.
    /// </summary>
    /// <param name="damage">Damage of the new bullets, before all factors and bonuses.</param>
    void MakeBulletRicochet(PlayerBullet bullet, float angle, float damage, float speed, int ricochetsLeft) =>
        bullet.NextHitCallback = (hittingBullet, target) =>
        {
            SoundManager.Instance.PlayEffect("shot-spark", 0.4f, 0.08f, GameRandom.Range(0.6f, 0.8f));
            int side = angle < 0 ? -1 : 1;
            float ricochetAngle = target.Get<Enemy>() is { IsBossOrPart: true } ? 25 : 50;
            Vector2 start = hittingBullet.Transform.Position + new Vector2(0.6f * side, 0.4f);
            PlayerBullet next = SpawnSideBullet(start, damage, speed, -side * ricochetAngle);
            if (ricochetsLeft > 0)
                MakeBulletRicochet(next, -angle, damage, speed, ricochetsLeft - 1);
        };

    /// <summary>Fires a lightning chain, which the evolved ship adds to its laser.</summary>
    public void FireLaserChain(Vector2 position, float baseDamage)
    {
        int jumps = Math.Clamp(PowerLevel / 3, 2, 4) + (Ship.EvolveStage >= 2 ? 2 : 0);
        float damage = (PowerLevel * 1.5f + baseDamage) * (BattleManager.Instance.Mode.IsTrial ? 2 : 1);
        ChainBullet.Spawn("ChainBullet", position, damage, jumps)?.Shoot(position, null);
    }
}
