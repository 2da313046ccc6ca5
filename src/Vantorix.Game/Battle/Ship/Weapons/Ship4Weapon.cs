using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 4: a heavy bolt, and pairs of homing bullets. Each of these looks for a target on its own side of the ship.
/// Some skins also launch a missile from time to time.
/// </summary>
public sealed class Ship4Weapon(PlayerController controller) : ShipWeapon(controller, ship: 4)
{
    // These factors come on top of the damage factor of the whole weapon.
    const float BoltDamageFactor = 1.3f;
    const float HomingDamageFactor = 1.2f;

    const float BoltSpeed = 23;

    /// <summary>Damage of the homing bullets, before all factors and bonuses.</summary>
    const float HomingDamage = 0.8f;
    const float HomingSpeed = 15;
    const float HomingOffsetY = 0.2f;

    const int ShotsPerMissile = 5;
    const float MissileSpeed = 7;
    const string MissileTrail = "SmokeTrail";
    const string MissileExplosion = "Ship4MissileExplosion";

    /// <summary>Damage of the explosion, as a share of that of the missile.</summary>
    const float MissileBlastShare = 0.33f;

    /// <summary>Damage factors of the homing bullets while the ship is evolved, by evolve stage.</summary>
    static readonly float[] EvolveDamageFactors = [1, 1.272f, 1.484f, 1.484f];

    /// <summary>A pair of homing bullets, one on each side of the ship.</summary>
    /// <param name="OffsetX">Distance from the middle of the ship.</param>
    /// <param name="OutwardAngle">Degrees between the first direction of the bullets and straight up.</param>
    readonly record struct HomingPair(float OffsetX, float OutwardAngle);

    /// <summary>A bolt and the homing bullets beside it.</summary>
    /// <param name="BoltSize">Index into <see cref="BoltSizes"/>.</param>
    /// <param name="Damage">Damage of the bolt, before all factors and bonuses.</param>
    /// <param name="LargePairCount">How many of the pairs consist of large bullets, beginning with the first.</param>
    readonly record struct Volley(int BoltSize, float Damage, HomingPair[] Pairs, int LargePairCount = 0);

    static readonly HomingPair[] NoPairs = [];
    static readonly HomingPair[] OnePair = [new(0.35f, 15)];
    static readonly HomingPair[] TwoPairs = [new(0.35f, 15), new(0.55f, 30)];
    static readonly HomingPair[] ThreePairs = [new(0.35f, 5), new(0.45f, 15), new(0.55f, 30)];
    static readonly HomingPair[] FourPairs = [.. ThreePairs, new(0.65f, 45)];

    /// <summary>By power level.</summary>
    static readonly Volley[] Volleys =
    [
        new(BoltSize: 0, Damage: 1.5f, NoPairs),
        new(BoltSize: 1, Damage: 2.2f, NoPairs),
        new(BoltSize: 0, Damage: 2, OnePair),
        new(BoltSize: 1, Damage: 2, OnePair),
        new(BoltSize: 2, Damage: 3, OnePair),
        new(BoltSize: 3, Damage: 4, OnePair),
        new(BoltSize: 2, Damage: 3, TwoPairs),
        new(BoltSize: 3, Damage: 4, TwoPairs),
        new(BoltSize: 3, Damage: 5, TwoPairs),
        new(BoltSize: 2, Damage: 4, ThreePairs),
        new(BoltSize: 3, Damage: 5, ThreePairs),
        new(BoltSize: 2, Damage: 4, FourPairs),
        new(BoltSize: 3, Damage: 5, FourPairs),
        new(BoltSize: 3, Damage: 6, FourPairs),
        new(BoltSize: 3, Damage: 7, FourPairs, LargePairCount: 1),
        new(BoltSize: 3, Damage: 8, FourPairs, LargePairCount: 2),
        new(BoltSize: 3, Damage: 10, [.. FourPairs, new(0.65f, 60)]),
    ];

    /// <summary>The four sizes of the bolt. For each, its sprite is reduced by another factor.</summary>
    static readonly (BulletHitShape HitShape, float Reduction)[] BoltSizes =
    [
        (BulletHitShape.Spark, 1.65f),
        (BulletHitShape.Needle, 1.5f),
        (BulletHitShape.Needle, 1.35f),
        (BulletHitShape.Dart, 1.2f),
    ];

    int shotsToNextMissile;
    bool isNextMissileRight;

    public override ShotSound Sound => new("shot-heavy", CutsOffLast: true, Volume: 0.7f);
    public override float ShotInterval => IsSuper ? 0.12f : 0.08f;
    public override bool HasHomingShots => true;
    public override float DamageFactor => 0.5242f;
    public override float[] PowerFactors { get; } =
        CreateFactorsByPower(
            levels0To2: [0.95f, 1.1f, 0.98f],
            levels11To15: [1.15f, 1.15f, 1.15f, 1.235f, 1.235f],
            super: 2.3472f
        );

    public override void Fire()
    {
        Volley volley = Volleys[TableLevel];
        Vector2 from = Transform.Position + MainShotOffset;
        FireBolt(from, volley.BoltSize, volley.Damage * SuperWingFactor);
        for (int i = 0; i < volley.Pairs.Length; i++)
        {
            HomingPair pair = volley.Pairs[i];
            float scale = i < volley.LargePairCount || IsSuper ? LargeBulletScale : 1;
            Vector2 right = from + new Vector2(pair.OffsetX, HomingOffsetY);
            Vector2 left = from + new Vector2(-pair.OffsetX, HomingOffsetY);
            FireHomingBullet(right, -pair.OutwardAngle, FindTargetOnRight(), scale);
            FireHomingBullet(left, pair.OutwardAngle, FindTargetOnLeft(), scale);
        }
    }

    /// <summary>Fires a bolt, which the evolved ship splits into two halves.</summary>
    void FireBolt(Vector2 position, int size, float baseDamage)
    {
        if (Ship.IsEvolved)
        {
            Vector2 halfOffset = new(0.25f, 0);
            float halfDamage = CalculateDamage(baseDamage * 0.5f, BoltDamageFactor);
            SpawnBolt(position - halfOffset, angle: 2, size, halfDamage);
            SpawnBolt(position + halfOffset, angle: -2, size, halfDamage);
            return;
        }
        float damage = CalculateDamage(baseDamage, BoltDamageFactor);
        SpawnBolt(position, angle: 0, size, damage);
        if (HasSkinAbility)
            LaunchMissileIfDue(damage);
    }

    void SpawnBolt(Vector2 position, float angle, int size, float damage)
    {
        (BulletHitShape hitShape, float reduction) = BoltSizes[size];
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("PlayerBullet", position, angle);
        bullet.Initialise(hitShape, damage, BoltSpeed);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship4MainSprites[Skin, ShotStrength]);
        // The bolts of the first two power levels are a little larger, because they fly alone.
        float levelFactor = TableLevel switch
        {
            0 => 1.05f,
            1 => 1.1f,
            _ => 1,
        };
        bullet.SetAlphaAndScale(1, 1 / reduction * levelFactor);
    }

    /// <summary>Launches a missile with every fifth shot.</summary>
    void LaunchMissileIfDue(float damage)
    {
        if (shotsToNextMissile > 0)
        {
            shotsToNextMissile--;
            return;
        }
        shotsToNextMissile = ShotsPerMissile - 1;
        LaunchMissile(damage);
    }

    /// <summary>Launches a missile from the launcher whose turn it is. It explodes when it hits.</summary>
    void LaunchMissile(float damage)
    {
        int side = isNextMissileRight ? 1 : -1;
        isNextMissileRight = !isNextMissileRight;
        Vector2 launcher = Transform.Position + new Vector2(0.7f * side, 0);
        PlayerBullet missile = Pools.Spawn<PlayerBullet>("PlayerBullet", launcher);
        missile.Initialise(BulletHitShape.Missile, damage, MissileSpeed, ShotTargets.FindNearest(Transform, side));
        missile.SetSprite(PlayerBulletLooks.Instance.Ship4MissileSprite);
        missile.AttachEffect(MissileTrail);
        missile.NextHitCallback = ExplodeMissile;
        Ship4MissileSkin.ActiveInstance?.ShowFiredLauncher(right: side > 0);
    }

    static void ExplodeMissile(PlayerBullet missile, GameObject target)
    {
        GrowingExplosion blast = Pools.Spawn<GrowingExplosion>(MissileExplosion, missile.Transform.Position);
        if (blast.Bullet != null)
            blast.Bullet.Damage = missile.Damage * MissileBlastShare;
    }

    void FireHomingBullet(Vector2 position, float angle, Transform? target, float scale)
    {
        float damage = HomingDamage * SuperWingFactor;
        if (Ship.IsEvolved)
            damage *= EvolveDamageFactors[Ship.EvolveStage];
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("PlayerBullet", position, angle);
        bullet.Initialise(BulletHitShape.Missile, CalculateDamage(damage, HomingDamageFactor), HomingSpeed, target);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship4SideSprites[Skin, ShotStrength]);
        if (scale != 1)
            bullet.SetAlphaAndScale(1, scale);
    }
}
