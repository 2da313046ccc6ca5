using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 4: a heavy bolt, and pairs of homing bullets. Each of these looks for a target on its own side of the ship.
/// Some skins also launch a missile from time to time.
/// </summary>
public partial class PlayerController
{
    /// <summary>Damage of the homing bullets, before all factors and bonuses.</summary>
    const float Ship4SeekerDamage = 0.8f;
    const int ShotsPerMissile = 5;

    /// <summary>A pair of homing bullets, one on each side of the ship.</summary>
    /// <param name="OffsetX">Distance from the middle of the ship.</param>
    /// <param name="OutwardAngle">Degrees between the first direction of the bullets and straight up.</param>
    readonly record struct SeekingPair(float OffsetX, float OutwardAngle);

    /// <summary>A bolt and the homing bullets beside it.</summary>
    /// <param name="BoltSize">0 to 3.</param>
    /// <param name="Damage">Damage of the bolt, before all factors and bonuses.</param>
    /// <param name="LargePairCount">How many of the pairs consist of large bullets, beginning with the first.</param>
    readonly record struct Ship4Volley(int BoltSize, float Damage, SeekingPair[] Pairs, int LargePairCount = 0);

    static readonly SeekingPair[] NoPairs = [];
    static readonly SeekingPair[] OnePair = [new(0.35f, 15)];
    static readonly SeekingPair[] TwoPairs = [new(0.35f, 15), new(0.55f, 30)];
    static readonly SeekingPair[] ThreePairs = [new(0.35f, 5), new(0.45f, 15), new(0.55f, 30)];
    static readonly SeekingPair[] FourPairs = [.. ThreePairs, new(0.65f, 45)];

    /// <summary>By power level.</summary>
    static readonly Ship4Volley[] Ship4Volleys =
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

    /// <summary>Hit shapes of the main bolt, by size.</summary>
    static readonly int[] Ship4BoltHitShapes =
    [
        BulletHitShape.Spark,
        BulletHitShape.Needle,
        BulletHitShape.Needle,
        BulletHitShape.Dart,
    ];

    public float Ship4SeekerOffsetY = 0.2f;
    public float[] Ship4BoltScales = [1 / 1.65f, 1 / 1.5f, 1 / 1.35f, 1 / 1.2f];
    public string Ship4MissileTrailTemplate = "SmokeTrail";
    public string Ship4MissileExplosionTemplate = "MissileExplosion4";
    public int ShotsToNextShip4Missile;
    public bool IsNextShip4MissileRight;

    public void FireShip4(int level)
    {
        if (level < 0 || level >= Ship4Volleys.Length)
            return;
        Ship4Volley volley = Ship4Volleys[level];
        Vector2 from = Transform.Position + MainShotOffset;
        float superFactor = level == SuperModePower ? WingDamageFactorInSuper : 1;
        FireShip4Bolt(from, volley.BoltSize, volley.Damage * superFactor);
        for (int i = 0; i < volley.Pairs.Length; i++)
        {
            SeekingPair pair = volley.Pairs[i];
            float scale = i < volley.LargePairCount ? LargeBulletScale : 1;
            Vector2 right = from + new Vector2(pair.OffsetX, Ship4SeekerOffsetY);
            Vector2 left = from + new Vector2(-pair.OffsetX, Ship4SeekerOffsetY);
            FireShip4Seeker(right, -pair.OutwardAngle, FindTargetOnRight(), scale);
            FireShip4Seeker(left, pair.OutwardAngle, FindTargetOnLeft(), scale);
        }
    }

    /// <summary>Fires a bolt, which the evolved ship splits into two halves.</summary>
    public void FireShip4Bolt(Vector2 position, int size, float baseDamage)
    {
        if (Ship.IsEvolved)
        {
            Vector2 halfOffset = new(0.25f, 0);
            float halfDamage = ShotDamage(4, baseDamage * 0.5f, Ship4MainDamageFactor);
            SpawnShip4Bolt(position - halfOffset, angle: 2, size, halfDamage);
            SpawnShip4Bolt(position + halfOffset, angle: -2, size, halfDamage);
            return;
        }
        float damage = ShotDamage(4, baseDamage, Ship4MainDamageFactor);
        SpawnShip4Bolt(position, angle: 0, size, damage);
        if (Skins.HasSpecialAbility(BattleSkins.OfShip(4)))
            LaunchShip4MissileIfDue(damage);
    }

    void SpawnShip4Bolt(Vector2 position, float angle, int size, float damage)
    {
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("BullPlayer", position, angle);
        bullet.Initialise(Ship4BoltHitShapes[size], damage, bulletSpeed: 23);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship4MainSprites[BattleSkins.OfShip(4), ShotStrength]);
        float levelFactor = TablePower switch
        {
            0 => 1.05f,
            1 => 1.1f,
            _ => 1,
        };
        bullet.SetAlphaAndScale(1, Ship4BoltScales[size] * levelFactor);
    }

    /// <summary>Launches a missile with every fifth shot.</summary>
    void LaunchShip4MissileIfDue(float damage)
    {
        if (ShotsToNextShip4Missile > 0)
        {
            ShotsToNextShip4Missile--;
            return;
        }
        ShotsToNextShip4Missile = ShotsPerMissile - 1;
        LaunchShip4Missile(damage);
    }

    /// <summary>Launches a missile from the launcher whose turn it is. It explodes when it hits.</summary>
    void LaunchShip4Missile(float damage)
    {
        int side = IsNextShip4MissileRight ? 1 : -1;
        IsNextShip4MissileRight = !IsNextShip4MissileRight;
        Vector2 launcher = Transform.Position + new Vector2(0.7f * side, 0);
        PlayerBullet missile = Pools.Spawn<PlayerBullet>("BullPlayer", launcher);
        missile.Initialise(BulletHitShape.Missile, damage, bulletSpeed: 7, FindNearestTarget(side, TopEdge));
        missile.SetSprite(PlayerBulletLooks.Instance.Ship4MissileSprite);
        missile.AttachEffect(Ship4MissileTrailTemplate);
        missile.NextHitCallback = ExplodeShip4Missile;
        Ship4MissileSkin.ActiveInstance?.ShowFiredLauncher(right: side > 0);
    }

    static void ExplodeShip4Missile(PlayerBullet missile, GameObject target)
    {
        PlayerController controller = Instance;
        Vector2 position = missile.Transform.Position;
        GrowingExplosion blast = Pools.Spawn<GrowingExplosion>(controller.Ship4MissileExplosionTemplate, position);
        if (blast.Bullet != null)
            blast.Bullet.Damage = missile.Damage * controller.Ship4MissileBlastFactor;
    }

    public void FireShip4Seeker(Vector2 position, float angle, Transform? target, float scale)
    {
        float damage = Ship4SeekerDamage * SuperWingDamageFactor;
        if (Ship.IsEvolved)
            damage *= Ship4EvolveDamageFactors[Ship.EvolveStage];
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("BullPlayer", position, angle);
        bullet.Initialise(BulletHitShape.Missile, ShotDamage(4, damage, Ship4SeekerDamageFactor), 15, target);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship4SideSprites[BattleSkins.OfShip(4), ShotStrength]);
        if (IsSuper)
            scale = LargeBulletScale;
        if (scale != 1)
            bullet.SetAlphaAndScale(1, scale);
    }

    /// <summary>Returns the nearest live enemy, or null if there is none.</summary>
    /// <param name="side">-1 for enemies on the left of the ship, 1 for those on the right, and 0 for both.</param>
    public Enemy? FindNearestEnemy(int side, bool onlyOnScreen)
    {
        Enemy? closest = null;
        float closestSquared = float.MaxValue;
        Vector2 ship = Transform.Position;
        foreach (Enemy enemy in Battlefield.Enemies)
        {
            if (!enemy.IsTargetable || (onlyOnScreen && !enemy.IsInsideScreen))
                continue;
            Vector2 offset = enemy.Transform.Position - ship;
            bool isOnOtherSide = offset.X * side < 0;
            float distanceSquared = offset.LengthSquared();
            if (isOnOtherSide || distanceSquared >= closestSquared)
                continue;
            closest = enemy;
            closestSquared = distanceSquared;
        }
        return closest;
    }
}
