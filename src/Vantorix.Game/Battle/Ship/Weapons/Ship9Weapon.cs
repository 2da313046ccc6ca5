using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 9: a laser that pierces its targets and becomes weaker with each, and two weapons that fire less often: homing
/// rockets, and a spray of small bullets. The ship also throws fireballs, see <see cref="Ship9Fireballs"/>.
/// </summary>
public sealed class Ship9Weapon(PlayerController controller) : ShipWeapon(controller, ship: 9)
{
    const float LaserReach = 14;

    // The laser is drawn wider at each power level. The evolved ship has sizes of its own.
    const float MinLaserSize = 0.5f;
    const float LaserSizePerLevel = 0.03846f;
    const float SuperLaserSize = 1;
    const float EvolvedLaserSize = 1.5f;
    const float HighlyEvolvedLaserSize = 2;

    const float LaserDamageFactor = 0.8f;
    const float LaserBossDamageFactor = 1.5f;
    const float DamageFactorPerPierce = 0.6f;

    /// <summary>Chance that a rocket of some skins leaves a burning zone where it hits.</summary>
    const float BurnChance = 0.2f;

    /// <summary>By evolve stage.</summary>
    static readonly float[] EvolveDamageFactors = [1, 1.2f, 1.3f, 1.3f];

    static readonly CastHit[] LaserHits = new CastHit[64];

    static readonly float[] LaserDamage = CreateDamageByPower(
        levels0To7: [2.05f, 4.39f, 5.76f, 9.28f, 13.09f, 14.57f, 17.05f, 19.49f],
        levels8To15: [23.08f, 24.12f, 26.34f, 26.8f, 31.76f, 36.72f, 39.72f, 42.72f],
        super: 47.13f
    );

    static readonly float[] RocketDamage = CreateDamageByPower(
        levels0To7: [3, 3.3f, 3.6f, 3.9f, 4.2f, 4.5f, 4.8f, 5.1f],
        levels8To15: [5.4f, 5.7f, 6, 6.3f, 6.6f, 6.9f, 7, 7.1f],
        super: 7.3f
    );

    /// <summary>Seconds between two salvos of rockets, by power level.</summary>
    static readonly float[] RocketIntervals =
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
    static readonly float[] SprayIntervals =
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
    static readonly int[] SprayBulletCounts = [4, 4, 4, 6, 6, 6, 8, 8, 8, 8, 10, 10, 10, 12, 12, 12, 14];

    /// <summary>The rockets of a salvo. Each looks for a target on its own side.</summary>
    static readonly (Vector2 Offset, float Angle, int Side)[] RocketSalvo =
    [
        (new(-1, 0), 30, -1),
        (new(1, 0), -30, 1),
        (new(-1, -1), 120, -1),
        (new(1, -1), -120, 1),
    ];

    public readonly Ship9Fireballs Fireballs = new(controller);

    float secondsSinceRockets;
    float secondsSinceSpray;

    public override ShotSound Sound => new("shot-plasma", MinInterval: 0.651f, CutsOffLast: true);
    public override float ShotInterval => 0.07f;
    public override bool HasLaser => true;
    public override bool HasHomingShots => true;
    public override float DamageFactor => 0.637f;
    public override bool IsImmuneToCold => Ship.IsEvolved;
    public override bool CanIgnoreDangers => Ship.IsEvolved;
    public override bool HasPercentDamage => true;
    public override string? SmallEnemyImpact => null;
    public override string LargeEnemyImpact => "BlueHit";
    public override string FlinchEffect => "BlueHit";
    public override float[] PowerFactors { get; } =
        CreateFactorsByPower(
            levels0To2: [1, 1, 1],
            levels11To15: [1.0834f, 1, 0.9093f, 0.918393f, 0.918393f],
            super: 1.22574f
        );

    public override float GetFactorAgainst(Enemy target) => target.IsBossOrPart ? 1.1358f : 1;

    public override bool ClearsMostBullets(PlayerBullet shot) => shot.BulletType == PlayerBulletType.Ship9Fireball;

    public override void UpdateTimers(float delta)
    {
        secondsSinceRockets += delta;
        secondsSinceSpray += delta;
    }

    public override void Prepare()
    {
        UpdateLaserSize();
        Fireballs.Start(shouldRestart: true);
    }

    /// <summary>Only ships without a laser cancel the charge of a fireball.</summary>
    public override void PutAway(ShipWeapon next)
    {
        if (!next.HasLaser)
            Fireballs.CancelCharge();
    }

    public override void StartEvolving(float seconds)
    {
        Ship.Temperature.Value = ShipTemperature.Neutral;
        Fireballs.Start(shouldRestart: true);
    }

    /// <summary>Gives the player a short super mode, which begins as if most of its time had already passed.</summary>
    public override void ApplyPartnerSkill(float seconds)
    {
        const float SuperModeSeconds = 10;
        Controller.SuperMode.Start(secondsPassed: SuperModeSeconds - seconds);
    }

    public override void Reset() => Fireballs.Stop();

    public override void Fire()
    {
        Vector2 nose = Transform.Position + new Vector2(0, 0.7f);
        FireLaser();
        FireRockets(nose);
        FireSpray(nose);
        if (Ship.EvolveStage == 0)
            Fireballs.Start(shouldRestart: false);
    }

    /// <summary>Damages everything in the laser, beginning with the nearest target.</summary>
    public void FireLaser()
    {
        float damage =
            CalculateDamage(LaserDamage[TableLevel], LaserDamageFactor)
            * (1 + BattleManager.Instance.Stats.LaserDamageBonus.Total)
            * SuperWingFactor;
        damage = DamageBonuses.Apply(damage);
        float radius = 0.3f + 0.03f * TableLevel;
        if (Ship.IsEvolved)
        {
            damage *= EvolveDamageFactors[Ship.EvolveStage];
            if (Ship.EvolveStage >= 2)
                Controller.ClearingBeam.Start(seconds: 0.5f, radius: radius + 0.5f);
        }
        int count = ShotTargets.FindAll(Transform.Position, radius, Vector2.UnitY, LaserReach, LaserHits);
        for (int i = 0; i < count; i++)
        {
            bool weakensLaser = StrikeWithLaser(LaserHits[i].Object, damage);
            if (weakensLaser)
                damage *= DamageFactorPerPierce;
        }
        UpdateLaserSize();
    }

    float GetLaserSize()
    {
        if (Ship.IsEvolved)
            return Ship.EvolveStage >= 2 ? HighlyEvolvedLaserSize : EvolvedLaserSize;
        return IsSuper ? SuperLaserSize : MinLaserSize + LaserSizePerLevel * PowerLevel;
    }

    void UpdateLaserSize()
    {
        float size = GetLaserSize();
        foreach (ShipBeam beam in Beams)
        {
            beam.Width = 1.24f * size;
            beam.GlowWidthFactor = IsSuper ? 1.7f : 1;
            beam.ArcRadius = IsSuper ? 0.62f : 0;
            beam.MuzzleSize = 0.9f * size;
        }
    }

    /// <summary>Damages a target. Returns whether that weakens the laser, which shields do not.</summary>
    static bool StrikeWithLaser(GameObject target, float damage)
    {
        if (target.Tag == "EnemyShield" && !EnemyShield.TryBreak(target))
            return false;
        bool isBoss = target.Get<Enemy>() is { IsBoss: true };
        return ShotTargets.TryDamage(target, isBoss ? damage * LaserBossDamageFactor : damage);
    }

    /// <summary>
    /// Fires a salvo of rockets if it is time. Super mode does not strengthen them: they keep the actual power level.
    /// </summary>
    void FireRockets(Vector2 position)
    {
        int level = Math.Min(PowerLevel, RocketDamage.Length - 1);
        if (secondsSinceRockets <= RocketIntervals[level] * AcidSlowdown)
            return;
        foreach ((Vector2 offset, float angle, int side) in RocketSalvo)
        {
            Transform? target = ShotTargets.FindNearest(Transform, side);
            FireRocket(position + offset, RocketDamage[level], angle, target);
        }
        secondsSinceRockets = 0;
    }

    void FireRocket(Vector2 position, float damage, float angle, Transform? target)
    {
        PlayerBullet rocket = Pools.Spawn<PlayerBullet>("Rocket", position, angle);
        rocket.InitialiseAsShip9Rocket(CalculateDamage(damage), bulletSpeed: 10, target, maxTurn: 5);
        if (!HasSkinAbility || GameRandom.Fraction > BurnChance)
            return;
        rocket.BurningZoneTemplate = "BurningZone";
        rocket.BurningZoneDamagePerSecond = 2 * rocket.Damage;
    }

    /// <summary>Fires a spray of bullets in random directions ahead if it is time.</summary>
    void FireSpray(Vector2 position)
    {
        int level = TableLevel;
        if (secondsSinceSpray <= SprayIntervals[level] * AcidSlowdown)
            return;
        for (int i = 0; i < SprayBulletCounts[level]; i++)
        {
            float angle = i % 2 == 0 ? GameRandom.Range(-45, 0) : GameRandom.Range(0, 45);
            FireSprayBullet(position, angle, damage: 1, speed: GameRandom.Range(15, 20));
        }
        secondsSinceSpray = 0;
    }

    void FireSprayBullet(Vector2 position, float angle, float damage, float speed)
    {
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("PlayerBullet", position, angle);
        bullet.Initialise(BulletHitShape.Spark, CalculateDamage(damage), speed);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship9SideSprites[Skin, ShotStrength]);
    }
}
