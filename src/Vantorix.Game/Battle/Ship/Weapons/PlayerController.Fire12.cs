using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 12: pairs of parallel streams, whose number grows with the power level. As a robot, the ship also fires a fan
/// of bullets on each side. While it is evolved, it throws lightning.
/// </summary>
public partial class PlayerController
{
    // Sideways offsets of the right stream of each pair.
    static readonly float[] Ship12OnePair = [0.25f];
    static readonly float[] Ship12TwoPairs = [0.25f, 0.5f];
    static readonly float[] Ship12ThreePairs = [0.25f, 0.5f, 0.7f];
    static readonly float[] Ship12FourPairs = [0.25f, 0.5f, 0.7f, 0.9f];

    /// <summary>Speed of the bullets and offsets of the pairs, by power level.</summary>
    static readonly (float Speed, float[] Pairs)[] Ship12Volleys =
    [
        (20, Ship12OnePair),
        (25, Ship12OnePair),
        (30, Ship12OnePair),
        (30, Ship12TwoPairs),
        (32, Ship12TwoPairs),
        (34, Ship12TwoPairs),
        (34, Ship12ThreePairs),
        (36, Ship12ThreePairs),
        (38, Ship12ThreePairs),
        (40, Ship12ThreePairs),
        (40, Ship12ThreePairs),
        (40, Ship12ThreePairs),
        (40, Ship12ThreePairs),
        (40, Ship12ThreePairs),
        (42, Ship12ThreePairs),
        (45, Ship12ThreePairs),
        (55, Ship12FourPairs),
    ];

    static readonly Vector2 Ship12SideGunPosition = new(0.65f, -0.1f);
    static readonly Vector2 Ship12OuterGunPosition = new(0.85f, -0.4f);

    public void FireShip12(int level)
    {
        // Firing also starts the shield. If the ship can evolve, this happens only once, and later the evolves start
        // it.
        bool startsShield = Ship.EvolveStage < 1 || !Ship.Shields.HasUsedShip12Shield;
        if (startsShield)
            Ship.Shields.ActivateShip12Shield(duration: 5.5f, forced: false);
        FireShip12SideGuns(level);
        if (level < 0 || level >= Ship12Volleys.Length)
            return;
        (float speed, float[] pairs) = Ship12Volleys[level];
        foreach (float rightOffset in pairs)
        {
            // At this level, the inner left gun is a little further out.
            float leftOffset = level == 5 && rightOffset == 0.25f ? 0.3f : rightOffset;
            FireShip12MainBullet(isLeft: false, Transform.Position + new Vector2(rightOffset, 0), speed);
            FireShip12MainBullet(isLeft: true, Transform.Position + new Vector2(-leftOffset, 0), speed);
        }
    }

    /// <summary>Against other players, the evolved ship deals 10 % more damage per evolve level.</summary>
    float Ship12MatchDamageFactor =>
        BattleManager.Instance.Mode.IsMatch && Ship.Shields.IsShip12ShieldFromEvolve
            ? 1 + 0.1f * Math.Max(0, Ship.EvolveStage)
            : 1;

    public void FireShip12MainBullet(bool isLeft, Vector2 position, float speed)
    {
        float evolveFactor = Ship.IsEvolved ? Ship12EvolveDamageFactor : 1;
        float tableDamage = ValueAtPowerOrSuper(Ship12MainDamage) * SuperWingDamageFactor * evolveFactor;
        float damage = Damage.OfShot(12, tableDamage) * Ship12MatchDamageFactor;
        string template = isLeft ? "BulletMain12Left" : "BulletMain12Right";
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>(template, position);
        bullet.Initialise(BulletHitShape.Bolt, damage, speed);
    }

    /// <summary>
    /// Fires a fan of bullets on each side while the ship is a robot, which is as long as its shield is up.
    /// </summary>
    public void FireShip12SideGuns(int level)
    {
        if (Ship.Shields.Ship12Shield is not { IsActive: true })
            return;
        int pairs = level switch
        {
            <= 6 => 2,
            <= 12 => 3,
            _ => 4,
        };
        for (int i = 1; i <= pairs; i++)
        {
            Vector2 gun = i == 4 ? Ship12OuterGunPosition : Ship12SideGunPosition;
            FireShip12SideBullet(Transform.Position + gun with { X = -gun.X }, angle: 5 * i);
            FireShip12SideBullet(Transform.Position + gun, angle: -5 * i);
        }
    }

    public void FireShip12SideBullet(Vector2 position, float angle)
    {
        // ShotDamage applies the factor of super mode. These bullets keep that of the actual power level.
        float levelFactor = ValueAtPower(Ship12PowerFactors) / Ship12PowerFactors[Power.TableLevel];
        float tableDamage = ValueAtPowerOrSuper(Ship12SideDamage) * SuperWingDamageFactor * levelFactor;
        float damage = Damage.OfShot(12, tableDamage, weaponFactor: 0.8f) * Ship12MatchDamageFactor;
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("BullPlayer", position, angle);
        bullet.Initialise(BulletHitShape.Needle, damage, bulletSpeed: 30);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship12MainSprites[BattleSkins.OfShip(12), ShotStrength.Weak]);
    }

    /// <summary>Throws a lightning chain from the evolved ship.</summary>
    public void FireShip12Lightning()
    {
        if (Ship.EvolveStage < 1)
            return;
        float damage = (Ship12LightningDamage[Ship.EvolveStage - 1] + 0.5f * Power.Level) * Ship12MatchDamageFactor;
        int jumps = Math.Clamp(Power.Level / 3, 1, 4) + 3;
        SpawnLightningChain("BullPlayer_Chain", Transform.Position, damage, jumps)?.Shoot(Transform.Position, null);
    }
}

/// <summary>Gives ship 12's main bullets the sprite for the current skin and strength.</summary>
public class Ship12BulletLook : Component
{
    public SpriteRenderer? Picture;

    protected override void OnEnable()
    {
        if (Picture == null || !PlayerController.HasInstance)
            return;
        ShotStrength strength = PlayerController.Instance.Power.ShotStrength;
        Picture.Sprite = PlayerBulletLooks.Instance.Ship12MainSprites[BattleSkins.OfShip(12), strength];
    }
}
