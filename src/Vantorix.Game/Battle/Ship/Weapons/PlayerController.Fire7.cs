using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 7: a shower of small shots, which leave the nose one by one, and two orbs, which start sideways and curve
/// towards their targets. From evolve level 2 on, the evolved ship also fires freezing shots.
/// </summary>
public partial class PlayerController
{
    /// <summary>Seconds over which the small shots of a volley are spread.</summary>
    const float ShowerSeconds = 0.1f;

    /// <summary>
    /// A volley: two orbs, and small shots. Some of the shots can be larger and stronger than the others.
    /// </summary>
    /// <param name="Count">Number of ordinary small shots.</param>
    /// <param name="Damage">Damage of each of them, before all factors and bonuses.</param>
    readonly record struct Ship7Volley(
        int Count,
        float Damage,
        float OrbDamage,
        int LargeCount = 0,
        float LargeDamage = 0
    );

    /// <summary>By power level.</summary>
    static readonly Ship7Volley[] Ship7Volleys =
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

    DelayedShots<ShowerShot>? delayedShowerShots;

    /// <summary>Where the freezing shots of the evolved ship start.</summary>
    public Transform? FreezingShotMuzzle;

    public void FireShip7(int level)
    {
        if (level < 0 || level >= Ship7Volleys.Length)
            return;
        Ship7Volley volley = Ship7Volleys[level];
        float superFactor = level == WeaponPower.SuperLevel ? SuperMode.WingDamageFactor : 1;
        Vector2 ship = Transform.Position;
        Vector2 nose = ship + new Vector2(0, 1.3f);
        for (int i = 0; i < volley.LargeCount + volley.Count; i++)
        {
            bool isLarge = i < volley.LargeCount;
            float damage = (isLarge ? volley.LargeDamage : volley.Damage) * superFactor;
            float scale = isLarge ? LargeBulletScale : 1;
            QueueShowerShot(nose, damage, speed: 30, delay: GameRandom.Range(0f, ShowerSeconds), scale);
        }
        Vector2 rightGun = BattleSkins.OfShip(7) == 2 ? new(0.6f, 0.8f) : new(0.5f, 1.1f);
        Vector2 leftGun = rightGun with { X = -rightGun.X };
        float orbDamage = volley.OrbDamage * superFactor;
        FireHomingOrb(ship + leftGun, orbDamage, angle: 90, ShotTargets.FindNearest(Transform, side: -1));
        FireHomingOrb(ship + rightGun, orbDamage, angle: -90, ShotTargets.FindNearest(Transform, side: 1));
    }

    public void QueueShowerShot(Vector2 position, float damage, float speed, float delay, float scale)
    {
        delayedShowerShots ??= new(FireShowerShot);
        delayedShowerShots.Add(delay, new ShowerShot(position, damage, speed, scale));
    }

    /// <summary>Fires a small shot in a random direction ahead.</summary>
    void FireShowerShot(ShowerShot shot)
    {
        float maxAngle = Power.Level / 3 + 4;
        float angle = GameRandom.Range(-maxAngle, maxAngle);
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("BullPlayer", shot.From, angle);
        float scale = SuperMode.IsActive ? LargeBulletScale : shot.Scale;
        if (scale != 1)
            bullet.SetAlphaAndScale(1, scale);
        float damage = Damage.OfShot(7, shot.Damage * (Ship.IsEvolved ? Ship7EvolveDamageFactor : 1));
        bullet.InitialiseWithTurnLimit(damage, shot.Speed, type: PlayerBullet.Ship7ShowerShot);
    }

    /// <summary>Fires an orb, unless the side guns are pausing.</summary>
    public void FireHomingOrb(Vector2 position, float baseDamage, float angle, Transform? target)
    {
        bool arePausing = Ship7SideGunTimer > 0;
        if (arePausing)
            return;
        float skinFactor = BattleSkins.OfShip(7) == 2 ? 0.75f : 1;
        PlayerBullet orb = SpawnHomingOrb(position, Damage.OfShot(7, baseDamage) * skinFactor, angle, target);
        orb.TargetHit.Add(SplitOrbByChance);
    }

    PlayerBullet SpawnHomingOrb(Vector2 position, float damage, float angle, Transform? target)
    {
        PlayerBullet orb = Pools.Spawn<PlayerBullet>("BullPlayerNew2", position, angle);
        orb.InitialiseWithTurnLimit(damage, Ship.IsEvolved ? 15 : 10, target, PlayerBullet.HomingOrb);
        return orb;
    }

    /// <summary>With some skins, an orb that hits may split into two weaker ones, which do not split again.</summary>
    public void SplitOrbByChance(PlayerBullet orb)
    {
        if (!Skins.HasSpecialAbility(BattleSkins.OfShip(7)) || GameRandom.Fraction > Ship7DuplicateChance)
            return;
        Vector2 position = orb.Transform.Position - new Vector2(0, 0.1f);
        Transform? target = ShotTargets.FindNearest(Transform, side: 0);
        float damage = orb.Damage * Ship7DuplicateDamageFactor;
        SpawnHomingOrb(position, damage, GameRandom.Range(120, 160), target);
        SpawnHomingOrb(position, damage, GameRandom.Range(-160, -120), target);
    }

    /// <summary>
    /// Fires a freezing shot at a random enemy. Returns false if none is high enough on the screen; the caller then
    /// tries again.
    /// </summary>
    public bool TryFireFreezingShot()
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
        Ship7FreezeBullet shot = Pools.Spawn<Ship7FreezeBullet>("BullPlayer_7Evolve", start);
        float damage = Power.Level * 0.5f + 5;
        shot.Bullet?.InitialiseWithTurnLimit(damage, bulletSpeed: 0, type: PlayerBullet.HomingOrb);
        shot.Fire(target.Transform.Position);
        return true;
    }
}
