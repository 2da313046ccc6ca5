using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 12: pairs of parallel streams, whose number grows with the power level. As a robot, the ship also fires a fan
/// of bullets on each side. While it is evolved, it throws lightning.
/// </summary>
public sealed class Ship12Weapon(PlayerController controller) : ShipWeapon(controller, ship: 12)
{
    const float EvolveDamageFactor = 1.2f;

    internal static readonly float[] MainDamage = CreateDamageByPower(
        levels0To7: [5, 5.5f, 6, 6.5f, 7, 7.5f, 8, 8.5f],
        levels8To15: [9, 10, 11, 12, 13, 14, 15, 16.5f],
        super: 20
    );

    static readonly float[] SideDamage = CreateDamageByPower(
        levels0To7: [1, 1.5f, 2, 2.5f, 3, 3.5f, 4, 4.5f],
        levels8To15: [5, 5.5f, 6, 6.5f, 7, 7.5f, 8, 8.5f],
        super: 10.5f
    );

    // Damage of the lightning, and seconds between two chains, by evolve stage. At stage 0, there is no lightning.
    static readonly float[] LightningDamage = [0, 3, 7, 12];
    static readonly float[] LightningIntervals = [0, 1.1f, 0.9f, 0.7f];

    /// <summary>Two streams, one on each side of the ship.</summary>
    /// <param name="RightX">Distance of the right stream from the middle of the ship.</param>
    /// <param name="LeftX">The same for the left stream.</param>
    readonly record struct StreamPair(float RightX, float LeftX)
    {
        public StreamPair(float x)
            : this(x, x) { }
    }

    static readonly StreamPair[] OnePair = [new(0.25f)];
    static readonly StreamPair[] TwoPairs = [new(0.25f), new(0.5f)];
    static readonly StreamPair[] TwoPairsWithWiderLeft = [new(RightX: 0.25f, LeftX: 0.3f), new(0.5f)];
    static readonly StreamPair[] ThreePairs = [new(0.25f), new(0.5f), new(0.7f)];
    static readonly StreamPair[] FourPairs = [new(0.25f), new(0.5f), new(0.7f), new(0.9f)];

    /// <summary>Speed of the bullets and their streams, by power level.</summary>
    static readonly (float Speed, StreamPair[] Pairs)[] Volleys =
    [
        (20, OnePair),
        (25, OnePair),
        (30, OnePair),
        (30, TwoPairs),
        (32, TwoPairs),
        (34, TwoPairsWithWiderLeft),
        (34, ThreePairs),
        (36, ThreePairs),
        (38, ThreePairs),
        (40, ThreePairs),
        (40, ThreePairs),
        (40, ThreePairs),
        (40, ThreePairs),
        (40, ThreePairs),
        (42, ThreePairs),
        (45, ThreePairs),
        (55, FourPairs),
    ];

    static readonly Vector2 SideGunPosition = new(0.65f, -0.1f);
    static readonly Vector2 OuterGunPosition = new(0.85f, -0.4f);

    const float ShieldSeconds = 5.5f;
    const float SideDamageFactor = 0.8f;

    float secondsToLightning;

    public override ShotSound Sound => new("shot-twin");
    public override string LargeEnemyImpact => "BlueHit";
    public override bool RepelsOpponentDrones => Ship.EvolveStage >= 2;
    public override float[] PowerFactors { get; } =
        CreateFactorsByPower(levels0To2: [1, 1, 1], levels11To15: [1, 1, 0.9548f, 0.926156f, 0.88f], super: 0.935704f);

    public override void FireSideWeapons()
    {
        bool hasLightning = Ship.EvolveStage > 0 && Ship.Shields.IsShip12ShieldFromEvolve;
        if (hasLightning && CountDownAndRestart(ref secondsToLightning, LightningIntervals[Ship.EvolveStage]))
            FireLightning();
    }

    public override void StartEvolving(float seconds) =>
        Ship.Shields.ActivateShip12ShieldByEvolve(seconds + ShieldAfterEvolveSeconds);

    public override void OnShip12ShieldStarted()
    {
        Ship12Transformer.Instance?.BecomeRobot();
        if (Ship.Shields.IsShip12ShieldFromEvolve)
            Ship.Shields.Ship12Lightning?.SetActive(true);
    }

    public override void OnShieldEnded()
    {
        if (Skin == 1)
            Ship.ShowMergeFlash();
        Ship12Transformer.Instance?.BecomeShip();
    }

    public override void Fire()
    {
        StartShieldByFiring();
        FireSideGuns(TableLevel);
        (float speed, StreamPair[] pairs) = Volleys[TableLevel];
        foreach (StreamPair pair in pairs)
        {
            FireMainBullet(isLeft: false, Transform.Position + new Vector2(pair.RightX, 0), speed);
            FireMainBullet(isLeft: true, Transform.Position + new Vector2(-pair.LeftX, 0), speed);
        }
    }

    /// <summary>
    /// Starts the shield whenever it has recharged. If the ship can evolve, this happens only once, because each evolve
    /// starts the shield, too.
    /// </summary>
    void StartShieldByFiring()
    {
        if (Ship.EvolveStage < 1 || !Ship.Shields.HasUsedShip12Shield)
            Ship.Shields.ActivateShip12Shield(ShieldSeconds, forced: false);
    }

    float GetValueAtPowerOrSuper(float[] table) => IsSuper ? table[SuperLevel] : GetValueAtPower(table);

    /// <summary>Against other players, the evolved ship deals 10 % more damage per evolve stage.</summary>
    float MatchDamageFactor =>
        BattleManager.Instance.Mode.ShipRules.HasMatchBonus && Ship.Shields.IsShip12ShieldFromEvolve
            ? 1 + 0.1f * Math.Max(0, Ship.EvolveStage)
            : 1;

    void FireMainBullet(bool isLeft, Vector2 position, float speed)
    {
        float evolveFactor = Ship.IsEvolved ? EvolveDamageFactor : 1;
        float tableDamage = GetValueAtPowerOrSuper(MainDamage) * SuperWingFactor * evolveFactor;
        float damage = CalculateDamage(tableDamage) * MatchDamageFactor;
        string template = isLeft ? "Ship12BulletLeft" : "Ship12BulletRight";
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>(template, position);
        bullet.Initialise(BulletHitShape.Bolt, damage, speed);
    }

    /// <summary>
    /// Fires a fan of bullets on each side while the ship is a robot, which is as long as its shield is up.
    /// </summary>
    void FireSideGuns(int level)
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
            Vector2 gun = i == 4 ? OuterGunPosition : SideGunPosition;
            FireSideBullet(Transform.Position + gun with { X = -gun.X }, angle: 5 * i);
            FireSideBullet(Transform.Position + gun, angle: -5 * i);
        }
    }

    void FireSideBullet(Vector2 position, float angle)
    {
        // In super mode, CalculateDamage multiplies by the power factor of that mode. These bullets need the one of the
        // actual power level instead, so the other is cancelled out.
        float powerFactorCorrection = GetValueAtPower(PowerFactors) / PowerFactors[TableLevel];
        float tableDamage = GetValueAtPowerOrSuper(SideDamage) * SuperWingFactor * powerFactorCorrection;
        float damage = CalculateDamage(tableDamage, SideDamageFactor) * MatchDamageFactor;
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("PlayerBullet", position, angle);
        bullet.Initialise(BulletHitShape.Needle, damage, bulletSpeed: 30);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship12MainSprites[Skin, ShotStrength.Weak]);
    }

    /// <summary>Throws a lightning chain from the evolved ship.</summary>
    void FireLightning()
    {
        float damage = (LightningDamage[Ship.EvolveStage] + 0.5f * PowerLevel) * MatchDamageFactor;
        int jumps = Math.Clamp(PowerLevel / 3, 1, 4) + 3;
        ChainBullet.Spawn("ChainBullet", Transform.Position, damage, jumps)?.Shoot(Transform.Position, null);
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
        Picture.Sprite = PlayerBulletLooks.Instance.Ship12MainSprites[BattleSkins.GetSkin(12), strength];
    }
}
