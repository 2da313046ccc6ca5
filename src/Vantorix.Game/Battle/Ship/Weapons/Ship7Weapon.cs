using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 7: a shower of small shots, which leave the nose one by one, and two orbs, which start sideways and curve
/// towards their targets. From evolve stage 2 on, the evolved ship also fires freezing shots.
/// </summary>
public sealed class Ship7Weapon(PlayerController controller) : ShipWeapon(controller, ship: 7)
{
    const float EvolveDamageFactor = 1.62f;

    /// <summary>Seconds for which the side guns fire orbs at a time.</summary>
    const float OrbSeconds = 0.07f;
    const float OrbSpeed = 10;
    const float EvolvedOrbSpeed = 15;
    const float SplitChance = 0.5f;
    const float SplitDamageFactor = 0.5f;
    const float FreezingShotInterval = 1.5f;

    /// <summary>Seconds over which the small shots of a volley are spread.</summary>
    const float ShowerSeconds = 0.1f;

    /// <summary>
    /// A volley: two orbs, and small shots. Some of the shots can be larger and stronger than the others.
    /// </summary>
    /// <param name="Count">Number of ordinary small shots.</param>
    /// <param name="Damage">Damage of each of them, before all factors and bonuses.</param>
    readonly record struct Volley(int Count, float Damage, float OrbDamage, int LargeCount = 0, float LargeDamage = 0);

    /// <summary>By power level.</summary>
    static readonly Volley[] Volleys =
    [
        new(Count: 1, Damage: 2.248f, OrbDamage: 1.405f),
        new(Count: 2, Damage: 1.687f, OrbDamage: 2.202f),
        new(Count: 3, Damage: 1.5f, OrbDamage: 3),
        new(Count: 4, Damage: 1.5f, OrbDamage: 4),
        new(Count: 4, Damage: 2.25f, OrbDamage: 5),
        new(Count: 5, Damage: 2.2f, OrbDamage: 6),
        new(Count: 5, Damage: 2.5f, OrbDamage: 6),
        new(Count: 6, Damage: 2.3f, OrbDamage: 6),
        new(Count: 6, Damage: 2.7f, OrbDamage: 6),
        new(Count: 7, Damage: 2.6f, OrbDamage: 6),
        new(Count: 7, Damage: 2.6f, OrbDamage: 6),
        new(Count: 7, Damage: 2.8f, OrbDamage: 7),
        new(Count: 7, Damage: 3, OrbDamage: 8),
        new(Count: 8, Damage: 3, OrbDamage: 8),
        new(Count: 6, Damage: 3, OrbDamage: 8, LargeCount: 2, LargeDamage: 4),
        new(Count: 4, Damage: 3, OrbDamage: 8, LargeCount: 4, LargeDamage: 4),
        new(Count: 5, Damage: 3, OrbDamage: 8, LargeCount: 4, LargeDamage: 4),
    ];

    /// <summary>A small shot that is fired after a delay.</summary>
    readonly record struct ShowerShot(Vector2 From, float Damage, float Speed, float Scale);

    /// <summary>Where the freezing shots of the evolved ship start.</summary>
    public Transform? FreezingShotMuzzle;

    /// <summary>Where the two trails of the freezing shot start.</summary>
    public Transform? LeftFreezingGun;
    public Transform? RightFreezingGun;

    DelayedShots<ShowerShot>? delayedShots;

    /// <summary>
    /// Seconds in the present cycle of the side guns. They fire for <see cref="OrbSeconds"/>, and then pause.
    /// </summary>
    float orbCycleSeconds;
    float secondsToFreezingShot;

    public override ShotSound Sound => new("shot-spread");
    public override float ShotInterval => 0.08f;
    public override bool HasHomingShots => true;
    public override float DamageFactor => 0.5374f;
    public override string? SmallEnemyImpact => null;
    public override string LargeEnemyImpact => HasFastOrbs ? "BlueHit" : base.LargeEnemyImpact;
    public override float[] PowerFactors { get; } =
        CreateFactorsByPower(
            levels0To2: [1, 1.05f, 1.05f],
            levels11To15: [1.05f, 1.05f, 0.9429f, 0.914613f, 0.867468f],
            super: 1.19748f
        );

    /// <summary>With skin 2, the side guns pause only half as long, and their orbs are weaker.</summary>
    bool HasFastOrbs => Skin == 2;

    public override float GetFactorAgainst(Enemy target) => target.IsBossOrPart ? 1.18f : 1.0611f;

    /// <summary>The higher the power level, the shorter the pause of the side guns.</summary>
    public override void UpdateTimers(float delta)
    {
        orbCycleSeconds += delta;
        int power = IsSuper || Ship.IsEvolved ? MaxLevel : TableLevel;
        float secondsPerMissingLevel = IsFlown && HasFastOrbs ? 0.075f : 0.15f;
        float pauseSeconds = (MaxLevel + 1 - power) * secondsPerMissingLevel;
        if (orbCycleSeconds > OrbSeconds + pauseSeconds)
            orbCycleSeconds = 0;
    }

    public override void ReleaseDelayedShots(float delta) => delayedShots?.ReleaseDueShots(delta);

    public override void Reset() => delayedShots?.Clear();

    public override void StartEvolving(float seconds) => secondsToFreezingShot = FreezingShotInterval;

    public override void FireSideWeapons()
    {
        if (!IsWeaponEvolved)
            return;
        if (secondsToFreezingShot > 0)
            secondsToFreezingShot -= Time.Delta;
        else if (TryFireFreezingShot())
            secondsToFreezingShot = FreezingShotInterval;
    }

    public override void Fire()
    {
        Volley volley = Volleys[TableLevel];
        float superFactor = SuperWingFactor;
        Vector2 ship = Transform.Position;
        Vector2 nose = ship + new Vector2(0, 1.3f);
        for (int i = 0; i < volley.LargeCount + volley.Count; i++)
        {
            bool isLarge = i < volley.LargeCount;
            float damage = (isLarge ? volley.LargeDamage : volley.Damage) * superFactor;
            float scale = isLarge ? LargeBulletScale : 1;
            QueueShowerShot(nose, damage, speed: 30, delay: GameRandom.Range(0f, ShowerSeconds), scale);
        }
        Vector2 rightGun = HasFastOrbs ? new(0.6f, 0.8f) : new(0.5f, 1.1f);
        Vector2 leftGun = rightGun with { X = -rightGun.X };
        float orbDamage = volley.OrbDamage * superFactor;
        FireHomingOrb(ship + leftGun, orbDamage, angle: 90, FindTargetOnLeft());
        FireHomingOrb(ship + rightGun, orbDamage, angle: -90, FindTargetOnRight());
    }

    void QueueShowerShot(Vector2 position, float damage, float speed, float delay, float scale)
    {
        delayedShots ??= new(FireShowerShot);
        delayedShots.Add(delay, new ShowerShot(position, damage, speed, scale));
    }

    /// <summary>Fires a small shot in a random direction ahead.</summary>
    void FireShowerShot(ShowerShot shot)
    {
        float maxAngle = PowerLevel / 3 + 4;
        float angle = GameRandom.Range(-maxAngle, maxAngle);
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("PlayerBullet", shot.From, angle);
        float scale = IsSuper ? LargeBulletScale : shot.Scale;
        if (scale != 1)
            bullet.SetAlphaAndScale(1, scale);
        float damage = CalculateDamage(shot.Damage * (Ship.IsEvolved ? EvolveDamageFactor : 1));
        bullet.InitialiseWithTurnLimit(damage, shot.Speed, type: PlayerBulletType.Ship7ShowerShot);
    }

    /// <summary>Fires an orb, unless the side guns are pausing.</summary>
    void FireHomingOrb(Vector2 position, float baseDamage, float angle, Transform? target)
    {
        bool areGunsPaused = orbCycleSeconds > OrbSeconds;
        if (areGunsPaused)
            return;
        float skinFactor = HasFastOrbs ? 0.75f : 1;
        PlayerBullet orb = SpawnHomingOrb(position, CalculateDamage(baseDamage) * skinFactor, angle, target);
        orb.TargetHit.Add(SplitOrbByChance);
    }

    PlayerBullet SpawnHomingOrb(Vector2 position, float damage, float angle, Transform? target)
    {
        PlayerBullet orb = Pools.Spawn<PlayerBullet>("Ship7Orb", position, angle);
        float speed = Ship.IsEvolved ? EvolvedOrbSpeed : OrbSpeed;
        orb.InitialiseWithTurnLimit(damage, speed, target, PlayerBulletType.HomingOrb);
        return orb;
    }

    /// <summary>With some skins, an orb that hits may split into two weaker ones, which do not split again.</summary>
    void SplitOrbByChance(PlayerBullet orb)
    {
        if (!HasSkinAbility || GameRandom.Fraction > SplitChance)
            return;
        Vector2 position = orb.Transform.Position - new Vector2(0, 0.1f);
        Transform? target = ShotTargets.FindNearest(Transform, preferredSide: 0);
        float damage = orb.Damage * SplitDamageFactor;
        SpawnHomingOrb(position, damage, GameRandom.Range(120, 160), target);
        SpawnHomingOrb(position, damage, GameRandom.Range(-160, -120), target);
    }

    /// <summary>
    /// Fires a freezing shot at a random enemy. Returns false if none is high enough on the screen.
    /// </summary>
    bool TryFireFreezingShot()
    {
        int candidates = 0;
        Enemy? target = null;
        foreach (Enemy enemy in Battlefield.Enemies)
        {
            if (!enemy.IsTargetable || enemy.Transform.Position.Y <= Battlefield.FreezeProofBelowY)
                continue;
            // Reservoir sampling: every candidate has the same chance of being chosen.
            candidates++;
            if (GameRandom.Range(0, candidates) == 0)
                target = enemy;
        }
        if (target == null)
            return false;
        Vector2 start = (FreezingShotMuzzle ?? Transform).Position;
        Ship7FreezeBullet shot = Pools.Spawn<Ship7FreezeBullet>("Ship7FreezeBullet", start);
        float damage = PowerLevel * 0.5f + 5;
        shot.Bullet?.InitialiseWithTurnLimit(damage, bulletSpeed: 0, type: PlayerBulletType.HomingOrb);
        shot.Fire(target.Transform.Position);
        return true;
    }
}
